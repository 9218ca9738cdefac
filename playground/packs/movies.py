"""The movies that an area is made of: its ground, what stands on it, and the creatures that walk about."""
import math
from multiprocessing import Pool

from PIL import Image, ImageDraw, ImageFilter

from art import palette as p
from art.draw import Canvas
from packs import beasts, figures, people, scenery, wardrobe
from packs.rigs import frames
from swf import Movie, Timeline

HOLD = 3  # frames of the movie for each drawn one


def sprite(movie, *placed):
    """One frame; each placed thing is (character, name) or has a place behind."""
    clip = Timeline()
    for depth, (character, name, *place) in enumerate(placed, 1):
        clip.place(character, depth, name, **(place[0] if place else {}))
    clip.show()
    return movie.sprite(clip)


def picture(movie, canvas, x=None, y=None):
    """A sprite of one bitmap that stands on its foot, unless its corner is given."""
    image = canvas.render()[0] if isinstance(canvas, Canvas) else canvas
    x, y = (-image.width / 2, -image.height) if x is None else (x, y)
    return sprite(movie, (movie.picture(image, x, y), ""))


# Areas

def area(path, name):
    """The ground, as one picture."""
    ground = scenery.AREAS[name]()
    movie = Movie(ground.width, ground.height)
    movie.export("Loc", sprite(movie, (picture(movie, ground, 0, 0), "back")))
    return movie.save(path)


FRONTS = {
    # the player's part of the picture, its middle and size, the flag, and the signpost of the first road
    "rowanford": ("market", (540, 480), (330, 230), (690, 400), (965, 500)),
    "harbour": ("quay", (520, 500), (340, 200), (700, 420), (60, 590)),
}


def front(path, name):
    """What lies over the ground: the shade around the player's part, a flag, and roads to press."""
    part, middle, size, flag, post = FRONTS[name]
    movie = Movie(1024, 700)
    light = Image.new("L", (1024, 700), 96)
    ImageDraw.Draw(light).ellipse([middle[0] - size[0], middle[1] - size[1], middle[0] + size[0], middle[1] + size[1]], 0)
    shade = Image.new("RGBA", light.size)
    shade.putalpha(light.filter(ImageFilter.GaussianBlur(40)))
    back = picture(movie, shade, -middle[0], -middle[1])
    mark = movie.polygon([(0, 0), (1, 0), (1, 1)], (0, 0, 0, 0))
    area_part = sprite(movie, (back, "back"), (sprite(movie, (mark, "")), "flag", {"x": flag[0] - middle[0], "y": flag[1] - middle[1]}))
    maps = sprite(movie, (area_part, part, {"x": middle[0], "y": middle[1]}))
    button = movie.button(movie.picture(signpost(p.WOOD_LIGHT), -30, -72), movie.picture(signpost(p.GOLD), -30, -72))
    objects = sprite(movie, (button, "object1", {"x": post[0], "y": post[1]}))
    movie.export("Loc", sprite(movie, (maps, "maps"), (objects, "objects")))
    return movie.save(path)


def signpost(board):
    def paint(c):
        c.rect(27, 14, 6, 58, p.WOOD)
        c.polygon([(6, 10), (46, 10), (56, 19), (46, 28), (6, 28)], board)
        c.polygon([(52, 34), (18, 34), (9, 41), (18, 48), (52, 48)], p.darker(board, 0.15))
    return scenery.object_canvas(60, 74, paint).render()[0]


# Scenery

def scenery_object(path, canvas):
    """A thing that can be pressed wherever it is drawn."""
    movie = Movie(200, 200)
    thing = picture(movie, canvas)
    movie.export("object", sprite(movie, (thing, "obj"), (thing, "selector")))
    return movie.save(path)


def cairn():
    canvas = Canvas(110, 90)
    for number, (x, y, size) in enumerate([(20, 88, 50), (60, 88, 60), (95, 88, 40), (38, 62, 50), (74, 60, 46), (56, 36, 40)]):
        stone = scenery.rock(size, number + 30)
        canvas.add(stone, x - size / 2, y - stone.height)
    return canvas


def chest_house():
    def sign(c):
        c.rect(5, 12, 22, 14, p.WOOD_LIGHT, 2)
        c.rect(5, 16, 22, 3, p.GOLD)
        c.rect(13, 14, 6, 7, p.GOLD, 1)
    return scenery.house(130, 116, scenery.STONE, scenery.SLATE, sign)


def shop():
    def sign(c):
        c.polygon([(16, 5), (26, 14), (22, 27), (10, 27), (6, 14)], p.GOLD)
        c.ellipse(16, 17, 4, p.RED)
    return scenery.house(140, 126, roof=p.GREEN_DARK, sign=sign)


def inn():
    def sign(c):
        c.rect(8, 8, 13, 18, p.GOLD, 2)
        c.ring(21, 17, 5, 2.5, p.GOLD)
        c.ellipse(14.5, 8, 7, p.WHITE, 3)
    return scenery.house(170, 140, roof=p.RED_DARK, sign=sign)


def portal(path):
    """Two spirals that turn within an arch of stone."""
    movie = Movie(200, 200)
    arch = Canvas(110, 130)
    arch.rect(4, 4, 102, 124, scenery.STONE, 50)
    for step in range(9):
        angle = math.pi * step / 8
        arch.line([(55 - 36 * math.cos(angle), 55 - 36 * math.sin(angle)), (55 - 50 * math.cos(angle), 55 - 50 * math.sin(angle))], 2, p.darker(scenery.STONE))
    arch.volume(0.25)
    arch.rim()
    light = Canvas(120, 120)
    light.ellipse(60, 60, 58, p.BLUE_DARK)
    for step in range(60):
        angle = step * 0.22
        for side in (0, math.pi):
            light.ellipse(60 + math.cos(angle + side) * step * 0.9, 60 + math.sin(angle + side) * step * 0.9, 2 + step * 0.06, (*p.CYAN, 190))
    spiral = movie.picture(light.render()[0], -60, -60)
    turning = Timeline()
    for step in range(30):
        turning.place(spiral, 1, turned=step * 6)
        turning.show()
    outline = [(-36 * math.cos(math.pi * step / 12), -75 - 36 * math.sin(math.pi * step / 12)) for step in range(13)]
    opening = movie.polygon([*outline, (36, -6), (-36, -6)], p.BLACK)
    clip = Timeline()
    clip.place(movie.picture(arch.render()[0], -55, -130), 1)
    clip.place(opening, 2, mask_to=3)
    clip.place(movie.sprite(turning), 3, x=0, y=-62)
    clip.show()
    selector = picture(movie, arch)
    movie.export("object", sprite(movie, (movie.sprite(clip), "obj"), (selector, "selector")))
    return movie.save(path)


def bed(plants=0, colour=p.GREEN, withered=False):
    def paint(c):
        c.ellipse(45, 42, 44, (120, 84, 54), 16)
        for row in range(3):
            c.ellipse(45, 34 + row * 8, 36, (96, 64, 40), 2.6)
        for number in range(plants and 7):
            x, y = 16 + number * 10, 36 + number % 3 * 7
            for lean in (-4, 0, 4):
                top = y - plants + abs(lean)
                c.line([(x, y), (x + lean, top + (plants if withered else 0) * 0.6)], 2.4, colour)
            if plants > 16 and not withered:
                c.ellipse(x, y, 3.2, p.ORANGE)
    return scenery.object_canvas(90, 60, paint)


def net(c):
    for x in range(10, 90, 12):
        c.line([(x, 8), (x, 52)], 1.2, p.CREAM)
    for y in range(10, 54, 10):
        c.line([(8, y), (84, y)], 1.2, p.CREAM)


def garden(path):
    """One frame for each state of what grows there."""
    netted = bed()
    net(netted)
    states = {"empty": bed(), "net": netted, "grow": bed(8), "grow1": bed(16), "ready": bed(24, p.GREEN), "dead": bed(14, (150, 130, 80), True)}
    movie, clip = Movie(120, 80), Timeline()
    for label, canvas in states.items():
        thing = picture(movie, canvas)
        clip.place(thing, 1, "obj")
        clip.place(thing, 2, "selector")
        clip.label(label)
        clip.show()
    movie.export("object", movie.sprite(clip))
    return movie.save(path)


def ridges(path):
    """A garden with three beds, each a button of its own."""
    movie = Movie(260, 160)
    ground = Canvas(240, 130)
    ground.ellipse(120, 66, 118, (128, 112, 74), 62)
    ground.rim()
    beds, clip = bed(), Timeline()
    field = picture(movie, ground, 0, 0)
    clip.place(field, 1, "obj")
    clip.place(field, 2, "selector")
    button = movie.button(movie.picture(beds.render()[0]), movie.picture(bed(4).render()[0]))
    for place, (x, y) in enumerate(((20, 20), (110, 24), (66, 66)), 1):
        clip.place(button, place + 2, f"ridge{place}", x=x, y=y)
    clip.show()
    movie.export("object", movie.sprite(clip))
    return movie.save(path)


def ore():
    canvas = scenery.rock(80, 44)
    for x, y in ((26, 26), (44, 20), (52, 36), (34, 40)):
        canvas.polygon([(x, y - 5), (x + 5, y), (x, y + 5), (x - 5, y)], p.ORANGE)
    return canvas


OBJECTS = {"shop": shop, "inn": inn, "strongroom": chest_house, "cairn": cairn, "ore": ore}

# People and beasts on the map

SMALL = 0.5
VILLAGERS = {
    "marta": lambda: figures.person("woman", ["female_default_body", "boots", {"head": people.hair((190, 110, 50), True, True)}]),
    "tomas": lambda: figures.person("man", ["robe", "boots", {"head": people.hair((220, 220, 216))}]),
    "berta": lambda: figures.person("woman", [wardrobe.shirt(p.RED_DARK, p.CREAM), "boots"]),
    "ilse": lambda: figures.person("woman", [wardrobe.shirt(p.BLUE_DARK, p.IRON), "boots", {"head": people.cap(p.BLUE_DARK, p.GOLD)}]),
    "joss": lambda: figures.person("man", [wardrobe.shirt(p.GREEN_DARK, wardrobe.WOOL), "boots", {"head": people.cap(p.WOOD_LIGHT)}]),
}
CREATURES = {name: (beasts.rig(kind), lambda kind=kind: beasts.pictures(kind), beasts) for name, kind in figures.BEASTS.items()}
CREATURES |= {name: (people.ARMED, make, people) for name, make in figures.PEOPLE.items()}
CREATURES["hen"] = (beasts.HEN_RIG, beasts.hen_pictures, beasts)
SIZES = {"troll": 0.68, "hen": 0.55, "grey_wolf": 0.5, "wolf": 0.45}


def film(movie, rig, pictures, keys, scale, step):
    """A sprite that shows every so many frames of a movement."""
    clip, size = Timeline(), (round(320 * scale), round(250 * scale))
    feet = size[0] / 2, size[1] - 14 * scale
    for pose, _ in frames(keys)[:-1:step]:
        drawn = rig.draw(pose, pictures, size, feet, scale)
        left, top, right, bottom = drawn.getbbox()
        clip.place(movie.picture(drawn.crop((left, top, right, bottom)), left - feet[0], top - feet[1]), 1)
        clip.show(HOLD)
    return movie.sprite(clip)


def villager(path, name):
    movie, pictures = Movie(160, 160), VILLAGERS[name]()
    body = film(movie, people.RIG, pictures, people.ACTIONS["idle"], SMALL, 9)
    movie.export("object", sprite(movie, (body, "obj"), (body, "selector")))
    return movie.save(path)


def creature(path, name):
    """Seen from the front and from behind; the game mirrors it for the other two directions."""
    rig, make, moves = CREATURES[name]
    movie, pictures, scale = Movie(160, 160), make(), SIZES.get(name, SMALL)
    behind = {part: picture for part, picture in pictures.items()}
    if moves is people:
        behind["head"] = back_of_head(pictures["head"])
    clips = []
    for view, shown in (("down", pictures), ("up", behind)):
        clips.append((film(movie, rig, shown, moves.ACTIONS["idle"], scale, 8), f"idle{view}"))
        clips.append((film(movie, rig, shown, moves.WALK, scale, 2), f"move{view}"))
    touched = movie.polygon([(-30, -60), (30, -60), (30, 4), (-30, 4)], p.WHITE)
    movie.export("Bot", sprite(movie, (sprite(movie, (touched, "")), "selector"), *clips))
    return movie.save(path)


def back_of_head(head):
    """Nothing but hair."""
    plain = Canvas(*head.size)
    plain.ellipse(31, 30, 17, p.WOOD, 19)
    return people.finish(plain)


def preloader(path):
    canvas = scenery.harbour()
    shown = canvas.render()[0].crop((100, 0, 720, 420))
    movie = Movie(620, 420)
    movie.export("object", sprite(movie, (picture(movie, shown, 0, 0), "")))
    return movie.save(path)


def build(out):
    movies = out / "downloads/movies"
    jobs = [(area, movies / f"areas/{name}.swf", name) for name in scenery.AREAS]
    jobs += [(front, movies / f"areas/{name}_front.swf", name) for name in FRONTS]
    jobs += [(preloader, movies / "preloaders/harbour.swf")]
    jobs += [(creature, movies / f"bots/{name}.swf", name) for name in CREATURES]
    jobs += [(villager, movies / f"objects/{name}.swf", name) for name in VILLAGERS]
    jobs += [(make, movies / f"objects/{make.__name__}.swf") for make in (portal, garden, ridges)]
    jobs += [(drawn_object, movies / f"objects/{name}.swf", name) for name in OBJECTS]
    with Pool() as pool:
        return [job.get() for job in [pool.apply_async(make, arguments) for make, *arguments in jobs]]


def drawn_object(path, name):
    return scenery_object(path, OBJECTS[name]())
