"""The places where fights are shown: planes behind each other, from the sky to what stands in front."""
from multiprocessing import Pool
from xml.sax.saxutils import quoteattr

from art import palette as p
from art.draw import Canvas
from packs import grounds, scenery
from packs.bundles import sheet, texture, write_bundle

LIFT = 70  # how high the near pair stands above the lower edge, which the fight's buttons cover
WIDTH, HEIGHT = 1060, 374 + LIFT
MARGIN = 40  # the planes slide when the view moves
FLOOR, FLOOR_MARGIN = 200 + LIFT, 290  # it leans, too, when the view turns to the other duel


def plane(height, paint, margin=MARGIN):
    canvas = Canvas(WIDTH + 2 * margin, height)
    paint(canvas)
    return canvas


def floor(colour, spots, seed, tufts=None):
    def paint(c):
        c.rect(0, 0, c.width, c.height, (p.darker(colour, 0.12), p.lighter(colour, 0.08)))
        scenery.patches(c, spots, c.width // 16, 90, seed, strength=50)
        for inset in (0, 14, 28):
            c.ellipse(c.width / 2, c.height * 0.62, 440 - inset * 2, (*scenery.SOIL, 60), 66 - inset * 0.5)
        if tufts:
            scenery.tufts(c, tufts, c.width // 10, seed, (0, 16, c.width, c.height), 9)
    return plane(FLOOR, paint, FLOOR_MARGIN)


def standing(thing):
    """With its shadow."""
    canvas = Canvas(round(thing.width * 1.2), thing.height + 8)
    scenery.put(canvas, thing, canvas.width / 2, canvas.height - 4)
    return canvas


def town():
    def houses(c):
        for number, x in enumerate(range(70, 1140, 190)):
            roof = (scenery.SLATE, scenery.THATCH, p.RED_DARK)[number % 3]
            c.add(scenery.house(160, 128, roof=roof), x - 60, c.height - 128)

    return [
        ("sky", plane(HEIGHT, lambda c: scenery.sky(c, HEIGHT)), 0),
        ("bg2", plane(120, lambda c: scenery.hills(c, 110, 80, (120, 150, 110), 3)), 90),
        ("bg1", plane(140, houses), 38),
        ("floor", floor(scenery.GRASS, (90, 126, 60), 5, (86, 116, 52)), None),
        ("objects", scenery.tree(120, berries=p.RED), (90, 286)), ("objects", scenery.tree(130, berries=p.RED, seed=2), (970, 284)),
        ("objects", scenery.fence(180), (520, 280)), ("objects", scenery.rock(70, 3), (60, 392 + LIFT)),
    ]


def moor():
    return [
        ("sky", plane(HEIGHT, lambda c: scenery.sky(c, HEIGHT, 9, 5)), 0),
        ("bg2", plane(150, lambda c: scenery.hills(c, 130, 110, (138, 140, 158), 6)), 60),
        ("bg1", plane(100, lambda c: scenery.hills(c, 84, 60, scenery.HEATHER, 8)), 96),
        ("floor", floor((136, 140, 90), scenery.HEATHER, 9, (104, 78, 100)), None),
        ("objects", scenery.rock(90, 4), (150, 284)), ("objects", scenery.tree(100, (120, 124, 70), seed=5), (900, 286)),
        ("objects", scenery.rock(60, 6), (700, 282)), ("objects", scenery.rock(80, 7), (1000, 394 + LIFT)),
    ]


def cave():
    def wall(c):
        c.rect(0, 0, c.width, c.height, ((34, 32, 46), (76, 70, 84)))
        for x in range(-20, c.width, 70):
            drop = 40 + x * 31 % 90
            c.polygon([(x - 40, 0), (x + 40, 0), (x + 4, drop), (x - 4, drop)], ((28, 26, 38), (62, 58, 72)))

    return [
        ("sky", plane(HEIGHT, wall), 0),
        ("bg2", plane(130, lambda c: scenery.hills(c, 110, 90, (58, 54, 70), 23)), 80),
        ("floor", floor((104, 98, 108), (70, 66, 80), 21), None),
        ("objects", grounds.crystal(90, p.CYAN), (120, 286)), ("objects", grounds.crystal(70, p.VIOLET), (930, 284)),
        ("objects", scenery.rock(90, 24), (560, 280)), ("objects", scenery.rock(70, 25), (1000, 392 + LIFT)),
    ]


def shore():
    return [
        ("sky", plane(HEIGHT, lambda c: scenery.sky(c, HEIGHT, 8, 26)), 0),
        ("bg2", plane(120, lambda c: grounds.sea(c, 0, 120)), 110),
        ("floor", floor(scenery.SAND, (190, 166, 116), 27), None),
        ("objects", grounds.lighthouse(190), (930, 290)), ("objects", scenery.boat(120), (140, 284)),
        ("objects", scenery.rock(70, 28), (420, 280)), ("objects", scenery.rock(90, 29), (60, 394 + LIFT)),
    ]


ARENAS = {"town": town, "moor": moor, "cave": cave, "shore": shore}


def write(path, layers):
    """A layer: its kind, its picture, and either its top edge or where the middle of its foot stands."""
    pictures, lines = {}, []
    for number, (kind, canvas, place) in enumerate(layers):
        canvas = standing(canvas) if kind == "objects" else canvas
        name = f"{path.stem}_{kind}{number}.png"
        pictures[name] = canvas.render()[0]
        if isinstance(place, int):
            x, y, anchor = -MARGIN, place, (0, 0)
        else:
            # The floor leans about the middle of its lower edge, everything else stands on its foot.
            x, y = place or (WIDTH // 2, HEIGHT)
            anchor = -canvas.width // 2, -canvas.height
        values = {"file": name, "x": x, "y": y, "anchorX": anchor[0], "anchorY": anchor[1], "type": kind}
        lines.append(f"  <Layer {' '.join(f'{key}={quoteattr(str(value))}' for key, value in values.items())}/>")
    page, listing = sheet(pictures, "arena.c4bpp.pvr.ccz")
    description = "\n".join([f'<Arena width="{WIDTH}" height="{HEIGHT}">', *lines, "</Arena>", ""])
    return write_bundle(path, {"arena.c4bpp.pvr.ccz": texture(page), "arena.c4bpp.pvr.plist": listing, "arena.xml": description.encode()})


def arena(path):
    return write(path, ARENAS[path.stem]())


def build(out):
    with Pool() as pool:
        return pool.map(arena, [out / f"downloads/arenas/{name}.tar" for name in ARENAS])
