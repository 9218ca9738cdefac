"""The movies that an area is made of: its ground, what stands on it, and the creatures that walk about."""
import math
from functools import partial
from multiprocessing import Pool
from typing import NamedTuple

from PIL import Image, ImageDraw, ImageFilter

from art import palette as p, scenery as landscapes
from art.draw import Canvas
from art.people import FOLK, SCOUNDRELS
from art.recipes import frame
from packs import beasts, figures, grounds, people, scenery
from packs.rigs import frames
from swf import Movie, Timeline

HOLD = 3  # frames of the movie for each drawn one
OVERLAY = 13  # the blend mode of a part that shines through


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

class Shade(NamedTuple):
    """A player's part of a picture: all but an ellipse is darker, and a flag stands in it."""
    part: str
    middle: tuple
    size: tuple
    flag: tuple
    blend: int = 0


SHADES = {
    "rowanford": [Shade("market", (700, 480), (330, 230), (850, 400))],
    "harbour": [Shade("quay", (680, 500), (340, 200), (860, 420))],
    "fells": [Shade("high", (380, 470), (480, 300), (450, 420)), Shade("low", (1140, 440), (480, 320), (1250, 380), blend=OVERLAY)],
}


def area(path, name):
    """The ground, as one picture."""
    ground = grounds.AREAS[name]()
    movie = Movie(ground.width, ground.height)
    movie.export("Loc", sprite(movie, (picture(movie, ground, 0, 0), "back")))
    return movie.save(path)


def front(path, name):
    """What lies over the ground: the shade around the player's part, a flag, and pictures to press."""
    size = (grounds.WIDTH, 700)
    movie = Movie(*size)
    layers = [(maps(movie, size, SHADES[name]), "maps")] if name in SHADES else []
    movie.export("Loc", sprite(movie, *layers, (objects(movie, PRESSED[name]), "objects")))
    return movie.save(path)


def shared(path, name):
    """One movie for several areas, with ground and all that lies over it."""
    ground = grounds.SHARED[name]()
    movie, size = Movie(ground.width, ground.height), (ground.width, ground.height)
    movie.export("Loc", sprite(movie, (picture(movie, ground, 0, 0), "back"), (maps(movie, size, SHADES[name]), "maps"),
                               (objects(movie, PRESSED[name]), "objects")))
    return movie.save(path)


def maps(movie, size, shades):
    mark, parts = movie.polygon([(0, 0), (1, 0), (1, 1)], (0, 0, 0, 0)), []
    for part, (x, y), (across, down), flag, blend in shades:
        light = Image.new("L", size, 96)
        ImageDraw.Draw(light).ellipse([x - across, y - down, x + across, y + down], 0)
        shade = Image.new("RGBA", size)
        shade.putalpha(light.filter(ImageFilter.GaussianBlur(40)))
        parts.append((sprite(movie, (picture(movie, shade, -x, -y), "back", {"blend": blend}),
                             (sprite(movie, (mark, "")), "flag", {"x": flag[0] - x, "y": flag[1] - y})), part, {"x": x, "y": y}))
    return sprite(movie, *parts)


def objects(movie, pressed):
    """Buttons named object1, object2 and so on; each is a picture, the one while it is pressed, and a place."""
    placed = []
    for number, (up, down, (x, y)) in enumerate(pressed, 1):
        up, down = up(), down()
        button = movie.button(movie.picture(up, -up.width / 2, 2 - up.height), movie.picture(down, -down.width / 2, 2 - down.height))
        placed.append((button, f"object{number}", {"x": x, "y": y}))
    return sprite(movie, *placed)


def signpost(board=p.WOOD_LIGHT):
    def paint(c):
        c.rect(27, 14, 6, 58, p.WOOD)
        c.polygon([(6, 10), (46, 10), (56, 19), (46, 28), (6, 28)], board)
        c.polygon([(52, 34), (18, 34), (9, 41), (18, 48), (52, 48)], p.darker(board, 0.15))
    return scenery.object_canvas(60, 74, paint).render()[0]


def shaft(lamp=p.GOLD_DARK):
    """The way into a mine."""
    def paint(c):
        for x, y, radius in ((30, 66, 28), (110, 68, 30), (70, 44, 44)):
            c.ellipse(x, y, radius, scenery.STONE)
        c.rect(40, 40, 60, 60, p.SHADE, 8)
        for x in (36, 96):
            c.rect(x, 40, 9, 60, p.WOOD_LIGHT, 2)
        c.rect(30, 34, 81, 10, p.WOOD_LIGHT, 2)
        c.ellipse(70, 52, 6, lamp, 7)
        for x in (56, 80):
            c.line([(x, 98), (70 + (x - 70) * 0.3, 70)], 2, p.IRON)
    return scenery.object_canvas(140, 100, paint).render()[0]


POST = signpost, partial(signpost, p.GOLD)
# Where the screen's own buttons leave them free.
PRESSED = {
    "rowanford": [(*POST, (1065, 502))],
    "harbour": [(*POST, (220, 592))],
    "moor": [(shaft, partial(shaft, p.GOLD_LIGHT), (680, 120))],
    "fells": [(*POST, (36, 560)), (*POST, (1385, 430))],
}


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


def labelled(path, states):
    """One frame for each state of what grows there: label -> picture."""
    movie, clip = Movie(120, 80), Timeline()
    for label, canvas in states.items():
        thing = picture(movie, canvas)
        clip.place(thing, 1, "obj")
        clip.place(thing, 2, "selector")
        clip.label(label)
        clip.show()
    movie.export("object", movie.sprite(clip))
    return movie.save(path)


def garden(path):
    return labelled(path, {"empty": bed(), "grow": bed(8), "grow1": bed(16), "ready": bed(24, p.GREEN), "dead": bed(14, (150, 130, 80), True)})


def tea(path):
    """Only what the tea's own pictures differ in; an empty bed is the garden's."""
    return labelled(path, {"grow": bed(10, p.GREEN_DARK), "grow1": bed(15, p.GREEN_DARK), "ready": bed(15, p.CYAN),
                           "dead": bed(12, (120, 100, 80), True)})


def pond(path):
    """Where nets are laid out."""
    def water(fish=0, floats=False, colour=(92, 148, 168)):
        def paint(c):
            c.ellipse(60, 36, 58, p.darker(colour, 0.3), 32)
            c.ellipse(60, 35, 53, colour, 27)
            for x, y in ((34, 26), (74, 22), (56, 48)):
                c.line([(x, y), (x + 10, y - 2), (x + 18, y)], 1.3, (*p.WHITE, 130))
            if floats:
                for step in range(9):
                    angle = step * math.pi / 8
                    c.ellipse(60 - math.cos(angle) * 40, 30 + math.sin(angle) * 20, 2.6, p.RED if step % 2 else p.CREAM)
            for number in range(fish):
                x, y = 34 + number * 19, 32 + number % 2 * 10
                c.ellipse(x, y, 7, p.SILVER, 3.4)
                c.polygon([(x - 6, y), (x - 12, y - 4), (x - 12, y + 4)], p.SILVER)
        return scenery.object_canvas(120, 70, paint)
    return labelled(path, {"empty": water(), "net": water(floats=True), "grow": water(1, True), "ready": water(4, True),
                           "dead": water(colour=(104, 116, 84))})


def ore(path):
    """A vein: closed, being dug at, and with its ore lying free."""
    def vein(lumps, opened=True):
        canvas = scenery.rock(80, 44)
        if opened:
            canvas.polygon([(20, 44), (26, 18), (44, 12), (60, 24), (60, 44)], p.darker(scenery.STONE, 0.5))
        for x, y in lumps:
            canvas.polygon([(x, y - 6), (x + 6, y), (x, y + 6), (x - 6, y)], p.ORANGE)
        return canvas
    return labelled(path, {"empty": vein([(34, 20), (48, 32)], False), "grow": vein([(40, 28)]),
                           "ready": vein([(26, 34), (36, 24), (44, 38), (54, 28), (50, 18)])})


def ridges(path):
    """A garden with three beds, each with a button of its own over it."""
    movie, clip = Movie(260, 160), Timeline()
    places = (20, 20), (110, 24), (66, 66)
    ground, plain, chosen = Canvas(240, 130), bed(), bed(4)
    ground.ellipse(120, 66, 118, (128, 112, 74), 62)
    ground.rim()
    for x, y in places:
        ground.add(plain, x, y)
    field = picture(movie, ground, 0, 0)
    clip.place(field, 1, "obj")
    clip.place(field, 2, "selector")
    button = movie.button(movie.picture(plain.render()[0]), movie.picture(chosen.render()[0]))
    for place, (x, y) in enumerate(places, 1):
        clip.place(button, place + 2, f"ridge{place}", x=x, y=y)
    clip.show()
    movie.export("object", movie.sprite(clip))
    return movie.save(path)


def boat():
    return scenery.boat(110)


def cave_mouth():
    canvas = Canvas(150, 100)
    for number, (x, size) in enumerate(((36, 70), (112, 76), (74, 100))):
        stone = scenery.rock(size, number + 80)
        canvas.add(stone, x - size / 2, 100 - stone.height)
    canvas.rect(54, 54, 42, 46, p.SHADE, 20)
    return canvas


def forge():
    def sign(c):
        c.rect(5, 11, 22, 5, p.STEEL, 1)
        c.polygon([(11, 16), (21, 16), (24, 26), (8, 26)], p.STEEL)
        c.ellipse(16, 7, 3, p.ORANGE)
    return scenery.house(130, 112, scenery.STONE, p.IRON, sign)


def clan_hall():
    def sign(c):
        c.polygon([(6, 5), (26, 5), (26, 20), (16, 28), (6, 20)], p.BLUE)
        c.polygon([(6, 5), (16, 5), (16, 28), (6, 20)], p.GOLD)
    return scenery.house(170, 150, scenery.STONE, p.BLUE_DARK, sign)


def workshop():
    def sign(c):
        c.polygon([(5, 10), (27, 10), (22, 18), (20, 26), (12, 26), (10, 18)], p.SILVER)
    return scenery.house(140, 120, scenery.STONE, p.WOOD, sign)


def fountain(path):
    """Its water rises once and falls back."""
    movie, clip = Movie(160, 160), Timeline()
    for step in range(16):
        height = math.sin(math.pi * step / 15)

        def paint(c):
            c.ellipse(60, 92, 56, scenery.STONE, 24)
            c.ellipse(60, 88, 47, (92, 158, 186), 17)
            for drop in range(-3, 4):
                top = 84 - height * (70 - abs(drop) * 14)
                c.line([(60, 88), (60 + drop * 6 * height, top), (60 + drop * 11 * height, 88)], 2.4, (*p.CYAN, 200))
            c.rect(54, 66, 12, 24, scenery.STONE, 4)
        clip.place(picture(movie, scenery.object_canvas(120, 118, paint)), 1)
        clip.show(HOLD)
    basin = movie.polygon([(-58, -52), (58, -52), (58, 0), (-58, 0)], p.WHITE)
    movie.export("object", sprite(movie, (movie.sprite(clip), "obj"), (sprite(movie, (basin, "")), "selector")))
    return movie.save(path)


OBJECTS = {make.__name__: make for make in (shop, inn, cairn, boat, cave_mouth, clan_hall, forge, workshop)} | {"strongroom": chest_house}

# People and beasts on the map

SMALL = 0.5
ROBED = {"berta", "ilse", "marta", "marbles", "moss", "tomas"}


CREATURES = {name: (beasts.rig(kind), lambda kind=kind: beasts.pictures(kind), beasts) for name, kind in figures.BEASTS.items()
             if name in ("wolf", "grey_wolf", "wild_drake")}  # the tame dragons only fight
CREATURES |= {name: (people.ARMED, make, people) for name, make in figures.PEOPLE.items()}
CREATURES["wrestler"] = (people.RIG, lambda: figures.neighbour(SCOUNDRELS["wrestler"]), people)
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
    movie, pictures = Movie(160, 160), figures.neighbour(FOLK[name], name in ROBED)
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
    """The hair or the hood covers the face."""
    result, inside = head.copy(), head.getchannel("A").filter(ImageFilter.MinFilter(3))
    inside.paste(0, (0, 45, *head.size))  # the neck
    result.paste(head.getpixel((20, 22)), mask=inside)
    return result


def preloader(path):
    shown, border = Canvas(620, 420), Canvas(620, 420)
    landscapes.harbour(shown)
    frame(p.WOOD, 6)(border)
    shown.add(border)
    movie = Movie(620, 420)
    movie.export("object", sprite(movie, (movie.picture(shown.render()[0]), "")))
    return movie.save(path)


def build(out):
    movies = out / "downloads/movies"
    jobs = [(area, movies / f"areas/{name}.swf", name) for name in grounds.AREAS]
    jobs += [(shared, movies / f"areas/{name}.swf", name) for name in grounds.SHARED]
    jobs += [(front, movies / f"areas/{name}_front.swf", name) for name in PRESSED if name in grounds.AREAS]
    jobs += [(preloader, movies / "preloaders/ships.swf")]
    jobs += [(creature, movies / f"bots/{name}.swf", name) for name in CREATURES]
    jobs += [(villager, movies / f"objects/{name}.swf", name) for name in FOLK]
    jobs += [(make, movies / f"objects/{make.__name__}.swf") for make in (portal, fountain, garden, ridges, tea, pond, ore)]
    jobs += [(drawn_object, movies / f"objects/{name}.swf", name) for name in OBJECTS]
    with Pool() as pool:
        return [job.get() for job in [pool.apply_async(make, arguments) for make, *arguments in jobs]]


def drawn_object(path, name):
    return scenery_object(path, OBJECTS[name]())
