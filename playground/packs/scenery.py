"""The country: ground, sky, houses and trees, for the areas, the arenas and the maps."""
import math
import random

from art import palette as p
from art.draw import Canvas

GRASS, HEATHER, SOIL, SAND, SEA = (118, 152, 78), (146, 108, 138), (172, 142, 98), (212, 192, 146), (74, 126, 150)
SKY = (126, 176, 214), (226, 236, 232)
SLATE, PLASTER, THATCH, STONE = (92, 102, 118), (232, 220, 194), (196, 160, 88), (158, 156, 150)


def patches(canvas, colour, count, size, seed, area=None, strength=40):
    """Uneven ground."""
    left, top, right, bottom = area or (0, 0, canvas.width, canvas.height)
    source = random.Random(seed)
    for _ in range(count):
        x, y, radius = source.uniform(left, right), source.uniform(top, bottom), source.uniform(size * 0.4, size)
        canvas.ellipse(x, y, radius, (*colour, strength), radius * 0.45)


def tufts(canvas, colour, count, seed, area, height=7):
    left, top, right, bottom = area
    source = random.Random(seed)
    for _ in range(count):
        x, y = source.uniform(left, right), source.uniform(top, bottom)
        for lean in (-3, 0, 3):
            canvas.line([(x, y), (x + lean, y - height + abs(lean))], 1.4, colour)


def road(canvas, points, width, colour=SOIL):
    canvas.line(points, width + 6, (*p.darker(colour, 0.2), 120))
    canvas.line(points, width, colour)
    canvas.line([(x, y - width * 0.15) for x, y in points], width * 0.4, p.lighter(colour, 0.12))


def cobbles(canvas, x, y, radius_x, radius_y, colour=STONE, seed=3):
    """A paved place."""
    canvas.ellipse(x, y, radius_x + 4, p.darker(colour, 0.25), radius_y + 3)
    canvas.ellipse(x, y, radius_x, colour, radius_y)
    source = random.Random(seed)
    for _ in range(round(radius_x * radius_y / 90)):
        angle, way = source.uniform(0, 6.3), math.sqrt(source.random()) * 0.94
        canvas.ellipse(x + math.cos(angle) * radius_x * way, y + math.sin(angle) * radius_y * way, 6,
                       p.mix(colour, source.choice((p.WHITE, p.SHADE)), 0.14), 3.6)


def object_canvas(width, height, paint):
    canvas = Canvas(width, height)
    paint(canvas)
    canvas.volume(0.2)
    canvas.rim(1.2)
    return canvas


def house(width, height, wall=PLASTER, roof=THATCH, sign=None):
    """Seen a little from above; sign(canvas) paints on 32 x 32 points over the door."""
    def paint(c):
        base, eaves = height - 6, height * 0.48
        c.rect(width * 0.1, eaves, width * 0.8, base - eaves, wall)
        for x in (0.1, 0.36, 0.62, 0.88):
            c.rect(width * x - 2, eaves, 4, base - eaves, p.WOOD)
        c.rect(width * 0.1, eaves + (base - eaves) * 0.45, width * 0.8, 3, p.WOOD)
        c.polygon([(width * 0.02, eaves + 6), (width * 0.2, 6), (width * 0.8, 6), (width * 0.98, eaves + 6)], roof)
        for row in range(1, 5):
            y = 6 + row * eaves / 5
            c.line([(width * (0.2 - row * 0.035), y), (width * (0.8 + row * 0.035), y)], 1.2, p.darker(roof, 0.25))
        c.rect(width * 0.68, 0, width * 0.09, height * 0.2, STONE)
        door = width * 0.44
        c.rect(door, base - height * 0.3, width * 0.15, height * 0.3, p.WOOD_DARK, 4)
        c.ellipse(door + width * 0.12, base - height * 0.14, 1.6, p.GOLD)
        for x in (0.2, 0.7):
            c.rect(width * x, base - height * 0.3, width * 0.12, height * 0.14, p.GOLD_LIGHT, 1)
            c.line([(width * (x + 0.06), base - height * 0.3), (width * (x + 0.06), base - height * 0.16)], 1.5, p.WOOD)
    canvas = object_canvas(width, height, paint)
    if sign:
        board = Canvas(32, 32)
        board.rect(0, 0, 32, 32, p.WOOD, 4)
        sign(board)
        board.rim(1)
        canvas.add(board, width * 0.5 - 14, height * 0.36, scale=0.9)
    return canvas


def tree(height, leaves=(88, 128, 58), berries=None, seed=1):
    width = round(height * 0.8)

    def paint(c):
        source = random.Random(seed)
        c.polygon([(width * 0.45, height), (width * 0.47, height * 0.5), (width * 0.55, height * 0.5), (width * 0.58, height)], p.WOOD)
        for _ in range(14):
            angle, way = source.uniform(0, 6.3), source.uniform(0.05, 0.3)
            c.ellipse(width / 2 + math.cos(angle) * width * way, height * 0.34 + math.sin(angle) * height * way * 0.8, height * 0.15,
                      p.mix(leaves, p.SHADE if angle < 3.1 else p.WHITE, source.uniform(0, 0.16)))
        for _ in range(12 if berries else 0):
            angle, way = source.uniform(0, 6.3), source.uniform(0.05, 0.32)
            c.ellipse(width / 2 + math.cos(angle) * width * way, height * 0.34 + math.sin(angle) * height * way * 0.8, 2.4, berries)
    return object_canvas(width, height, paint)


def rock(width, seed=1):
    height = round(width * 0.7)

    def paint(c):
        source = random.Random(seed)
        outline = [(width / 2 + math.cos(a) * width * source.uniform(0.4, 0.48), height / 2 + math.sin(a) * height * source.uniform(0.38, 0.47))
                   for a in (step * math.pi / 5 for step in range(10))]
        c.polygon(outline, STONE)
        c.polygon([outline[6], outline[7], outline[8], (width / 2, height / 2)], p.lighter(STONE, 0.25))
    return object_canvas(width, height, paint)


def fence(length):
    def paint(c):
        for x in range(4, length, 16):
            c.rect(x, 3, 5, 21, p.WOOD_LIGHT, 2)
        c.rect(0, 8, length, 3.5, p.WOOD)
        c.rect(0, 16, length, 3.5, p.WOOD)
    return object_canvas(length, 28, paint)


def boat(width, sail=p.CREAM):
    height = round(width * 1.1)

    def paint(c):
        c.line([(width * 0.48, 4), (width * 0.48, height * 0.8)], 4, p.WOOD)
        c.polygon([(width * 0.52, 8), (width * 0.92, height * 0.62), (width * 0.52, height * 0.66)], sail)
        c.polygon([(width * 0.44, 16), (width * 0.44, height * 0.64), (width * 0.14, height * 0.6)], p.darker(sail, 0.1))
        c.polygon([(0, height * 0.74), (width, height * 0.7), (width * 0.84, height * 0.96), (width * 0.16, height * 0.96)], p.WOOD_LIGHT)
        c.rect(width * 0.06, height * 0.77, width * 0.88, 3, p.WOOD_DARK)
    return object_canvas(width, height, paint)


def put(canvas, thing, x, y):
    """x and y are the middle of its foot; it throws a shadow."""
    canvas.ellipse(x + thing.width * 0.08, y - 3, thing.width * 0.46, (*p.SHADE, 70), max(5, thing.width * 0.09))
    canvas.add(thing, x - thing.width / 2, y - thing.height)


def sky(canvas, height, clouds=6, seed=2):
    canvas.rect(0, 0, canvas.width, height, SKY)
    source = random.Random(seed)
    for _ in range(clouds):
        x, y, size = source.uniform(0, canvas.width), source.uniform(height * 0.1, height * 0.6), source.uniform(24, 50)
        for step in range(5):
            canvas.ellipse(x + (step - 2) * size * 0.6, y + abs(step - 2) * 4, size * (0.7 - abs(step - 2) * 0.15), (*p.WHITE, 150), size * 0.32)


def hills(canvas, y, height, colour, seed):
    source = random.Random(seed)
    waves = [(source.uniform(120, 400), source.uniform(0, 6), source.uniform(0.3, 0.6)) for _ in range(3)]
    line = [(x, y - height * sum(part * (0.5 + 0.5 * math.sin(x / length + start)) for length, start, part in waves))
            for x in range(0, canvas.width + 20, 20)]
    canvas.polygon(line + [(canvas.width, canvas.height), (0, canvas.height)], colour)


# Areas, as large as their pictures

def rowanford():
    c = Canvas(1024, 700)
    c.rect(0, 0, 1024, 700, ((150, 178, 98), GRASS))
    patches(c, (90, 126, 60), 60, 70, 1)
    patches(c, (186, 200, 118), 40, 60, 2)
    road(c, [(560, 470), (700, 500), (860, 480), (1040, 470)], 52)
    road(c, [(540, 480), (420, 600), (400, 720)], 46)
    cobbles(c, 540, 480, 210, 110)
    tufts(c, (86, 116, 52), 130, 3, (10, 80, 1010, 690))
    put(c, house(150, 130, roof=SLATE), 90, 250)
    put(c, house(140, 124), 440, 250)
    put(c, house(120, 110, roof=p.RED_DARK), 850, 200)
    trees = [(30, 420, 120), (250, 200, 130), (560, 210, 110), (720, 180, 120), (980, 300, 130), (140, 640, 130), (700, 680, 120), (900, 660, 110)]
    for number, (x, y, height) in enumerate(trees):
        put(c, tree(height, berries=p.RED, seed=number), x, y)
    put(c, fence(180), 250, 660)

    def well(w):
        w.ellipse(35, 52, 30, STONE, 16)
        w.ellipse(35, 50, 22, p.SHADE, 10)
        w.line([(10, 50), (10, 12)], 4, p.WOOD)
        w.line([(60, 50), (60, 12)], 4, p.WOOD)
        w.polygon([(2, 16), (35, 0), (68, 16)], p.RED_DARK)
    put(c, object_canvas(70, 72, well), 540, 470)
    return c


def moor():
    c = Canvas(1024, 700)
    c.rect(0, 0, 1024, 700, ((150, 146, 100), (128, 138, 84)))
    patches(c, HEATHER, 110, 70, 4, strength=90)
    patches(c, (178, 128, 168), 70, 34, 5, strength=110)
    c.ellipse(860, 480, 120, (84, 96, 78), 66)
    c.ellipse(860, 478, 100, (92, 112, 104), 52)
    patches(c, (126, 146, 120), 14, 30, 6, (790, 450, 930, 510))
    road(c, [(-20, 560), (240, 540), (520, 560), (800, 610), (1040, 600)], 44)
    tufts(c, (104, 78, 100), 260, 7, (10, 60, 1010, 690), 9)
    for number, (x, y, size) in enumerate([(90, 160, 70), (420, 140, 50), (600, 110, 80), (930, 180, 60), (540, 660, 50), (300, 470, 40)]):
        put(c, rock(size, number), x, y)
    for number, (x, y) in enumerate([(220, 130), (960, 680), (700, 170)]):
        put(c, tree(90, (120, 124, 70), seed=number + 20), x, y)
    return c


def harbour():
    c = Canvas(1024, 700)
    c.rect(0, 0, 1024, 700, ((160, 160, 128), (140, 148, 112)))
    c.rect(0, 0, 1024, 240, ((112, 166, 186), SEA))
    for row in range(12):
        for column in range(10):
            x, y = column * 110 + row % 3 * 36, 14 + row * 18
            c.line([(x, y), (x + 14, y - 3), (x + 28, y)], 1.6, (*p.WHITE, 90))
    c.rect(0, 240, 1024, 34, p.darker(STONE, 0.35))
    c.rect(0, 232, 1024, 20, STONE)
    patches(c, (120, 126, 100), 60, 60, 8, (0, 280, 1024, 700))
    cobbles(c, 520, 500, 260, 110, (150, 154, 164), 9)
    road(c, [(-20, 560), (200, 540), (320, 520)], 46)
    for x, y, width in ((200, 200, 120), (480, 170, 90), (800, 215, 140)):
        c.ellipse(x, y - 6, width * 0.5, (*p.SHADE, 60), 8)
        c.add(boat(width), x - width / 2, y - width * 1.1)
    put(c, house(150, 130, STONE, SLATE), 120, 400)
    put(c, house(130, 116, STONE, SLATE), 900, 380)
    put(c, house(120, 108, PLASTER, SLATE), 300, 360)

    def barrels(b):
        for x, y in ((4, 16), (26, 18), (15, 2)):
            b.rect(x, y, 20, 24, p.WOOD_LIGHT, 5)
            b.rect(x, y + 5, 20, 2.5, p.IRON)
            b.rect(x, y + 16, 20, 2.5, p.IRON)
    put(c, object_canvas(50, 46, barrels), 760, 420)
    put(c, fence(160), 180, 670)
    return c


def inn():
    c = Canvas(480, 320)
    c.rect(0, 0, 480, 320, (p.WOOD, p.WOOD_DARK))
    for x in range(0, 480, 40):
        c.rect(x, 0, 3, 150, p.WOOD_DARK)
    c.polygon([(0, 150), (480, 150), (480, 320), (0, 320)], (150, 108, 70))
    for x in range(-200, 700, 50):
        c.line([(240 + (x - 240) * 0.7, 150), (x, 320)], 1.4, (112, 76, 46))
    c.rect(190, 40, 100, 112, STONE, 6)
    c.rect(210, 70, 60, 80, p.SHADE, 20)
    for x, height in ((226, 34), (240, 50), (254, 30)):
        c.polygon([(x - 10, 150), (x, 150 - height), (x + 10, 150)], p.ORANGE)
        c.polygon([(x - 5, 150), (x, 150 - height * 0.6), (x + 5, 150)], p.GOLD_LIGHT)
    for x in (40, 370):
        c.rect(x, 50, 60, 50, p.GOLD_LIGHT, 3)
        c.line([(x + 30, 50), (x + 30, 100)], 3, p.WOOD_DARK)
    for x, y in ((90, 250), (390, 240)):
        c.ellipse(x, y + 10, 54, (*p.SHADE, 90), 20)
        c.ellipse(x, y, 52, p.WOOD_LIGHT, 22)
        c.ellipse(x, y - 3, 50, (170, 124, 80), 20)
        c.rect(x - 20, y - 18, 10, 13, p.GOLD, 3)
        c.rect(x + 8, y - 14, 10, 13, p.GOLD, 3)
    return c


AREAS = {"rowanford": rowanford, "moor": moor, "harbour": harbour, "inn": inn}
