"""The country: ground, sky, houses and trees, for the areas and the arenas."""
import math
import random

from art import palette as p
from art.draw import Canvas
from art.scenery import curve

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
    points = curve(points)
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
            c.ellipse(width / 2 + math.cos(angle) * width * way, height * 0.4 + math.sin(angle) * height * way * 0.7, height * 0.15,
                      p.mix(leaves, p.SHADE if angle < 3.1 else p.WHITE, source.uniform(0, 0.16)))
        for _ in range(12 if berries else 0):
            angle, way = source.uniform(0, 6.3), source.uniform(0.05, 0.32)
            c.ellipse(width / 2 + math.cos(angle) * width * way, height * 0.4 + math.sin(angle) * height * way * 0.7, 2.4, berries)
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
            canvas.ellipse(x + (step - 2) * size * 0.6, y + abs(step - 2) * 4, size * (0.7 - abs(step - 2) * 0.15), (232, 242, 246), size * 0.32)


def hills(canvas, y, height, colour, seed):
    source = random.Random(seed)
    waves = [(source.uniform(120, 400), source.uniform(0, 6), source.uniform(0.3, 0.6)) for _ in range(3)]
    line = [(x, y - height * sum(part * (0.5 + 0.5 * math.sin(x / length + start)) for length, start, part in waves))
            for x in range(0, canvas.width + 20, 20)]
    canvas.polygon(line + [(canvas.width, canvas.height), (0, canvas.height)], colour)
