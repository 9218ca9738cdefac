"""Landscapes: sky, hills, trees, houses and roads, put together to places of any size."""
import math
import random

from art import signs
from art.draw import Canvas
from art.palette import (BLUE, CREAM, GOLD, GOLD_DARK, GOLD_LIGHT, IRON, PARCHMENT_LIGHT, RED, RED_DARK, SHADE, STEEL,
                         VIOLET, WHITE, WOOD, WOOD_DARK, WOOD_LIGHT, darker, lighter, mix)

GRASS = (124, 164, 78)
MOOR = (142, 134, 96)
LEAVES = (72, 122, 54)
NEEDLES = (50, 92, 66)
EARTH = (196, 164, 112)
WATER = (86, 144, 176)
DAY = ((118, 174, 216), (226, 238, 236))
DUSK = ((92, 84, 140), (244, 186, 130))
MIST = ((142, 158, 176), (222, 222, 214))


def sky(c, colours=DAY, seed=1, horizon=None):
    chance = random.Random(seed)
    horizon = horizon or c.height
    c.rect(0, 0, c.width, horizon, colours)
    for _ in range(c.width // 160 + 2):
        x, y = chance.uniform(0, c.width), chance.uniform(0.05, 0.55) * horizon
        size = chance.uniform(0.04, 0.08) * c.height
        for shift, radius in ((-1.6, 0.7), (-0.6, 1), (0.6, 0.9), (1.6, 0.6)):
            cloud = mix(mix(*colours, y / horizon), WHITE, 0.55)
            c.ellipse(x + shift * size, y - radius * size * 0.3, radius * size * 1.2, cloud, radius * size * 0.7)


def hills(c, top, height, colour, seed=1, bottom=None):
    """A wavy edge, and the land below it."""
    chance = random.Random(seed)
    waves = [(chance.uniform(0.6, 1) / n, chance.uniform(1, 2) * n, chance.uniform(0, 6)) for n in (1, 2, 4)]
    step = max(c.width // 80, 2)

    def rise(x):
        return sum(size * math.sin(often * math.pi * x / c.width + start) for size, often, start in waves)

    edge = [(x, top + height * 0.4 * rise(x)) for x in range(-step, c.width + 2 * step, step)]
    bottom = bottom or c.height
    c.polygon(edge + [(c.width + step, bottom), (-step, bottom)], (lighter(colour, 0.14), darker(colour, 0.2)))


def peaks(c, top, height, colour, seed=1):
    """Mountains with snow."""
    chance = random.Random(seed)
    x = -height
    while x < c.width + height:
        tall, wide = height * chance.uniform(0.6, 1), height * chance.uniform(0.8, 1.3)
        tip = top + height - tall
        c.polygon([(x - wide, top + height), (x, tip), (x + wide, top + height)], (lighter(colour), colour))
        c.polygon([(x, tip), (x + wide, top + height), (x + wide * 0.2, top + height)], darker(colour, 0.25))
        c.polygon([(x, tip), (x + wide * 0.24, tip + tall * 0.24), (x + wide * 0.05, tip + tall * 0.17),
                   (x - wide * 0.08, tip + tall * 0.27), (x - wide * 0.22, tip + tall * 0.22)], WHITE)
        x += wide * chance.uniform(0.7, 1.2)


def road(c, points, near, far=None, colour=EARTH):
    """From the viewer into the distance: each point with a width between near and far."""
    far = far or near * 0.2
    smooth = curve(points)
    left, right = [], []
    for i, (x, y) in enumerate(smooth):
        half = (near + (far - near) * (i / (len(smooth) - 1)) ** 0.7) / 2
        (x0, y0), (x1, y1) = smooth[max(i - 1, 0)], smooth[min(i + 1, len(smooth) - 1)]
        long = math.hypot(x1 - x0, y1 - y0) or 1
        dx, dy = -(y1 - y0) / long * half, (x1 - x0) / long * half
        left.append((x + dx, y + dy))
        right.append((x - dx, y - dy))
    c.polygon(left + right[::-1], darker(colour, 0.25))
    inner = [((a * 9 + b) / 10, (d * 9 + e) / 10) for (a, d), (b, e) in zip(left, right)]
    outer = [((a + b * 9) / 10, (d + e * 9) / 10) for (a, d), (b, e) in zip(left, right)]
    c.polygon(inner + outer[::-1], colour)


def curve(points, steps=12):
    """A smooth line through all points."""
    ends = [points[0], *points, points[-1]]
    smooth = []
    for a, b, c, d in zip(ends, ends[1:], ends[2:], ends[3:]):
        for i in range(steps):
            t = i / steps
            smooth.append(tuple(0.5 * (2 * q + (r - p) * t + (2 * p - 5 * q + 4 * r - s) * t * t
                                       + (3 * q - p - 3 * r + s) * t ** 3) for p, q, r, s in zip(a, b, c, d)))
    return smooth + [points[-1]]


def tree(c, x, y, size, colour=LEAVES):
    """x and y are the foot of the trunk."""
    c.ellipse(x, y, size * 0.36, SHADE + (60,), size * 0.07)
    c.polygon([(x - size * 0.07, y), (x - size * 0.04, y - size * 0.5), (x + size * 0.04, y - size * 0.5),
               (x + size * 0.07, y)], WOOD)
    for dx, dy, radius, shade in ((-0.2, 0.5, 0.2, 0.2), (0.2, 0.52, 0.2, 0.25), (0, 0.62, 0.26, 0.1),
                                  (-0.08, 0.72, 0.18, -1)):
        face = darker(colour, shade) if shade > 0 else lighter(colour, 0.16)
        c.ellipse(x + dx * size, y - dy * size, radius * size, face, radius * size * 0.9)


def pine(c, x, y, size, colour=NEEDLES):
    c.ellipse(x, y, size * 0.26, SHADE + (60,), size * 0.06)
    c.rect(x - size * 0.04, y - size * 0.16, size * 0.08, size * 0.16, WOOD_DARK)
    for i in range(4):
        foot, wide = y - size * (0.12 + i * 0.2), size * (0.26 - i * 0.05)
        c.polygon([(x, foot - size * 0.34), (x + wide, foot), (x - wide, foot)], lighter(colour, i * 0.07))


def bush(c, x, y, size, colour=LEAVES, flowers=None):
    c.ellipse(x, y - size * 0.25, size * 0.5, darker(colour, 0.15), size * 0.3)
    c.ellipse(x - size * 0.1, y - size * 0.33, size * 0.36, lighter(colour, 0.1), size * 0.22)
    if flowers:
        for i in range(7):
            c.ellipse(x + size * 0.42 * math.sin(i * 2.4), y - size * (0.3 + 0.18 * math.cos(i * 1.7)), size * 0.05,
                      flowers)


def rock(c, x, y, size, colour=STEEL):
    c.polygon([(x - size * 0.5, y), (x - size * 0.35, y - size * 0.4), (x + size * 0.05, y - size * 0.55),
               (x + size * 0.4, y - size * 0.3), (x + size * 0.5, y)], darker(colour, 0.15))
    c.polygon([(x - size * 0.35, y - size * 0.4), (x + size * 0.05, y - size * 0.55), (x, y - size * 0.2),
               (x - size * 0.25, y - size * 0.12)], lighter(colour, 0.25))


def cottage(c, x, y, size, wall=PARCHMENT_LIGHT, roof=(170, 78, 56)):
    """A half-timbered house; x and y are the middle of its foot."""
    w, h = size * 0.5, size * 0.46
    c.ellipse(x, y, w * 1.15, SHADE + (60,), size * 0.06)
    c.rect(x - w, y - h, 2 * w, h, (wall, darker(wall, 0.2)))
    beam = size * 0.035
    for dx in (-1, -0.34, 0.34, 1):
        c.rect(x + dx * w - (beam if dx > 0 else 0), y - h, beam, h, WOOD)
    c.rect(x - w, y - h * 0.55, 2 * w, beam, WOOD)
    c.polygon([(x - w * 1.18, y - h), (x - w * 0.72, y - size), (x + w * 0.72, y - size), (x + w * 1.18, y - h)],
              (lighter(roof, 0.15), darker(roof, 0.15)))
    for i in range(1, 4):
        across = w * (0.72 + 0.46 * i / 4)
        c.line([(x - across, y - size + (size - h) * i / 4), (x + across, y - size + (size - h) * i / 4)], size * 0.012,
               darker(roof, 0.35))
    c.rect(x + w * 0.36, y - size * 1.1, size * 0.12, size * 0.2, IRON)
    c.rect(x - size * 0.08, y - h * 0.62, size * 0.16, h * 0.62, WOOD_DARK, size * 0.04)
    for dx in (-0.67, 0.67):
        c.rect(x + dx * w - size * 0.07, y - h * 0.5, size * 0.14, size * 0.14, WOOD)
        c.rect(x + dx * w - size * 0.05, y - h * 0.46, size * 0.1, size * 0.1, GOLD_LIGHT)


def keep(c, x, y, size, wall=(170, 168, 160), flag=RED):
    """A castle: a broad wall with a gate between two towers."""
    for dx, wide, tall in ((0, 0.7, 0.46), (-0.42, 0.26, 0.8), (0.42, 0.26, 0.8), (0.06, 0.22, 1)):
        left, top = x + (dx - wide / 2) * size, y - tall * size
        c.rect(left, top, wide * size, tall * size, (lighter(wall, 0.1), darker(wall, 0.25)))
        tooth = wide * size / 5
        for i in range(0, 5, 2):
            c.rect(left + i * tooth, top - tooth * 0.9, tooth, tooth, lighter(wall, 0.1))
        if tall > 0.5:
            c.rect(x + dx * size - size * 0.015, top + size * 0.12, size * 0.03, size * 0.09, SHADE)
        if tall == 1:
            c.line([(x + dx * size, top), (x + dx * size, top - size * 0.28)], size * 0.014, WOOD)
            c.polygon([(x + dx * size, top - size * 0.28), (x + (dx + 0.2) * size, top - size * 0.21),
                       (x + dx * size, top - size * 0.14)], flag)
    c.rect(x - size * 0.09, y - size * 0.24, size * 0.18, size * 0.24, WOOD_DARK, size * 0.07)


def ship(c, x, y, size, sail=CREAM):
    c.polygon([(x - size * 0.5, y - size * 0.16), (x + size * 0.55, y - size * 0.2), (x + size * 0.36, y),
               (x - size * 0.34, y)],
              (WOOD_LIGHT, WOOD))
    c.line([(x, y - size * 0.16), (x, y - size)], size * 0.03, WOOD)
    c.polygon([(x - size * 0.03, y - size * 0.94), (x - size * 0.03, y - size * 0.26),
               (x - size * 0.42, y - size * 0.28)], sail)
    c.polygon([(x + size * 0.04, y - size * 0.94), (x + size * 0.04, y - size * 0.26),
               (x + size * 0.4, y - size * 0.32)],
              darker(sail, 0.1))


def ripples(c, top, bottom, seed=1):
    chance = random.Random(seed)
    for _ in range(int(c.width * (bottom - top) / 2600) + 8):
        y = chance.uniform(top + 3, bottom - 3)
        x, long = chance.uniform(0, c.width), (6 + 22 * (y - top) / (bottom - top)) * c.width / 900
        c.line([(x, y), (x + long, y)], 1.4 * max(c.width / 900, 0.5), WHITE + (90,))


def tufts(c, top, colour=GRASS, seed=1):
    chance = random.Random(seed)
    for _ in range(int(c.width * (c.height - top) / 1600)):
        y = chance.uniform(top, c.height)
        x, size = chance.uniform(0, c.width), (2 + 6 * (y - top) / max(c.height - top, 1)) * max(c.width / 1000, 0.5)
        for dx in (-0.5, 0, 0.5):
            c.line([(x, y), (x + dx * size, y - size)], size * 0.16, darker(colour, chance.uniform(0.1, 0.45)))


# Places. What stands low in the picture is nearer and larger.

def town(c):
    w, h = c.width, c.height
    sky(c, DAY, 3, h * 0.5)
    peaks(c, h * 0.2, h * 0.22, (128, 148, 172), 4)
    hills(c, h * 0.4, h * 0.1, lighter(GRASS, 0.2), 2)
    keep(c, w * 0.72, h * 0.44, h * 0.26)
    hills(c, h * 0.47, h * 0.05, GRASS, 5)
    road(c, [(w * 0.46, h * 1.05), (w * 0.5, h * 0.8), (w * 0.62, h * 0.62), (w * 0.72, h * 0.45)], w * 0.3, w * 0.02)
    tufts(c, h * 0.55, GRASS, 6)
    for x, y, size, roof in ((0.1, 0.56, 0.2, (150, 96, 60)), (0.3, 0.53, 0.17, (170, 78, 56)),
                             (0.9, 0.58, 0.21, (110, 96, 120)),
                             (0.14, 0.8, 0.34, (170, 78, 56)), (0.87, 0.86, 0.36, (150, 96, 60))):
        cottage(c, w * x, h * y, h * size, roof=roof)
    for x, y, size in ((0.42, 0.56, 0.17), (0.01, 0.66, 0.26), (0.99, 0.68, 0.28), (0.3, 0.9, 0.2)):
        tree(c, w * x, h * y, h * size)


def moor(c):
    w, h = c.width, c.height
    sky(c, MIST, 8, h * 0.5)
    hills(c, h * 0.36, h * 0.14, (142, 148, 150), 7)
    hills(c, h * 0.44, h * 0.1, (150, 140, 130), 9)
    hills(c, h * 0.52, h * 0.06, MOOR, 10)
    road(c, [(w * 0.3, h * 1.05), (w * 0.42, h * 0.82), (w * 0.3, h * 0.66), (w * 0.5, h * 0.53)], w * 0.2, w * 0.012)
    tufts(c, h * 0.58, MOOR, 11)
    chance = random.Random(12)
    places = sorted((chance.uniform(0.56, 1), chance.uniform(0, 1)) for _ in range(26))
    for y, x in places:
        size = h * 0.13 * (y - 0.4) * 2
        draw = chance.choice((lambda: bush(c, w * x, h * y, size, (126, 108, 92), (190, 120, 190)),
                              lambda: bush(c, w * x, h * y, size, (112, 122, 78), (206, 140, 200)),
                              lambda: rock(c, w * x, h * y, size)))
        draw()
    for x, y, size in ((0.08, 0.62, 0.3), (0.16, 0.58, 0.2), (0.93, 0.66, 0.36)):
        pine(c, w * x, h * y, h * size)


def harbour(c):
    w, h = c.width, c.height
    sky(c, DUSK, 14, h * 0.42)
    peaks(c, h * 0.24, h * 0.18, (126, 118, 150), 15)
    c.rect(0, h * 0.41, w, h * 0.35, (mix(WATER, DUSK[1], 0.4), WATER))
    ripples(c, h * 0.42, h * 0.74, 16)
    for x, y, size in ((0.3, 0.5, 0.2), (0.66, 0.6, 0.34)):
        ship(c, w * x, h * y, h * size)
    hills(c, h * 0.74, h * 0.03, (168, 156, 136), 17)
    road(c, [(w * 0.5, h * 1.05), (w * 0.52, h * 0.9), (w * 0.5, h * 0.74)], w * 0.4, w * 0.16, (190, 176, 156))
    for y in (0.6, 0.66, 0.72):
        for side in (-1, 1):
            c.rect(w * (0.5 + side * (y - 0.48) * 0.28 - 0.005), h * (y - 0.04), w * 0.01, h * 0.1, WOOD_DARK, 2)
    c.polygon([(w * 0.47, h * 0.58), (w * 0.53, h * 0.58), (w * 0.57, h * 0.76), (w * 0.43, h * 0.76)], WOOD_LIGHT)
    for i in range(8):
        y, half = 0.58 + i * 0.0225, 0.03 + i * 0.005
        c.line([(w * (0.5 - half), h * y), (w * (0.5 + half), h * y)], max(w * 0.002, 0.5), WOOD)
    for x, y, size, roof in ((0.09, 0.76, 0.3, (82, 98, 124)), (0.27, 0.77, 0.22, (96, 90, 110)),
                             (0.9, 0.8, 0.36, (82, 98, 124))):
        cottage(c, w * x, h * y, h * size, (222, 222, 214), roof)


def arena(c, sand=EARTH, colours=DUSK):
    w, h = c.width, c.height
    sky(c, colours, 20, h * 0.4)
    c.ellipse(w / 2, h * 0.5, w * 0.62, (160, 140, 120), h * 0.3)
    for i, shade in enumerate((0.1, 0.25, 0.4)):
        c.ellipse(w / 2, h * (0.52 + i * 0.05), w * (0.58 - i * 0.02), darker((160, 140, 120), shade), h * 0.26)
    hills(c, h * 0.6, h * 0.02, sand, 21)
    for x in (0.08, 0.36, 0.64, 0.92):
        c.rect(w * x - 2, h * 0.16, max(w * 0.008, 2), h * 0.46, WOOD_DARK)
        c.polygon([(w * x, h * 0.18), (w * (x + 0.07), h * 0.18), (w * (x + 0.07), h * 0.4),
                   (w * (x + 0.035), h * 0.36),
                   (w * x, h * 0.4)], RED if x < 0.5 else BLUE)


def hall(c):
    """A hero stands before it: stone, pillars and a carpet."""
    w, h = c.width, c.height
    c.rect(0, 0, w, h, ((126, 108, 90), (170, 146, 116)))
    for row in range(9):
        for column in range(-1, 9):
            x, y = column * w / 7 + (row % 2) * w / 14, row * h * 0.082
            c.rect(x + 1, y + 1, w / 7 - 2, h * 0.082 - 2,
                   mix((150, 130, 108), (132, 112, 92), (row * 5 + column * 3) % 7 / 7), 2)
    c.rect(0, h * 0.74, w, h * 0.26, ((118, 88, 62), (158, 122, 86)))
    c.polygon([(w * 0.38, h * 0.74), (w * 0.62, h * 0.74), (w * 0.82, h), (w * 0.18, h)], (150, 44, 38))
    c.line([(w * 0.395, h * 0.74), (w * 0.21, h)], 3, GOLD)
    c.line([(w * 0.605, h * 0.74), (w * 0.79, h)], 3, GOLD)
    c.rect(w * 0.36, h * 0.1, w * 0.28, h * 0.5, SHADE, w * 0.14)
    c.rect(w * 0.375, h * 0.115, w * 0.25, h * 0.47, DAY, w * 0.125)
    c.rect(w * 0.495, h * 0.11, 4, h * 0.48, SHADE)
    c.rect(w * 0.375, h * 0.33, w * 0.25, 4, SHADE)
    for x in (0.1, 0.9):
        c.rect(w * x - w * 0.06, 0, w * 0.12, h * 0.8, ((190, 172, 146), (150, 130, 106)))
        c.rect(w * x - w * 0.03, 0, w * 0.03, h * 0.78, lighter((190, 172, 146), 0.3))
        c.rect(w * x - w * 0.08, h * 0.76, w * 0.16, h * 0.05, (140, 120, 98), 3)
    for x, cloth in ((0.25, RED_DARK), (0.75, (40, 70, 120))):
        c.polygon([(w * (x - 0.06), h * 0.1), (w * (x + 0.06), h * 0.1), (w * (x + 0.06), h * 0.46), (w * x, h * 0.4),
                   (w * (x - 0.06), h * 0.46)], cloth)
        c.polygon(signs.star_points(w * x, h * 0.22, w * 0.035, w * 0.015), GOLD)


def paddock(c):
    w, h = c.width, c.height
    sky(c, DUSK, 30, h * 0.5)
    hills(c, h * 0.4, h * 0.12, lighter(GRASS, 0.25), 31)
    cottage(c, w * 0.8, h * 0.56, h * 0.3, (206, 168, 120), (150, 96, 60))
    tree(c, w * 0.14, h * 0.56, h * 0.36)
    hills(c, h * 0.54, h * 0.03, GRASS, 32)
    for y in (0.5, 0.55):
        c.rect(0, h * y, w, h * 0.016, WOOD_LIGHT)
    for i in range(9):
        c.rect(w * i / 8 - 4, h * 0.47, 8, h * 0.13, WOOD, 2)
    tufts(c, h * 0.62, GRASS, 33)


def fells(c):
    w, h = c.width, c.height
    sky(c, DAY, 50, h * 0.6)
    peaks(c, h * 0.1, h * 0.46, (122, 132, 150), 51)
    hills(c, h * 0.5, h * 0.1, (132, 150, 116), 52)
    hills(c, h * 0.62, h * 0.06, (116, 142, 92), 53)
    road(c, [(w * 0.6, h * 1.05), (w * 0.5, h * 0.84), (w * 0.62, h * 0.72), (w * 0.54, h * 0.62)], w * 0.16, w * 0.01)
    tufts(c, h * 0.68, (116, 142, 92), 54)
    for x, y, size in ((0.06, 0.8, 0.4), (0.2, 0.7, 0.28), (0.82, 0.74, 0.34), (0.94, 0.9, 0.46)):
        pine(c, w * x, h * y, h * size)


def cave(c):
    w, h = c.width, c.height
    c.rect(0, 0, w, h, ((38, 36, 50), (84, 76, 84)))
    chance = random.Random(60)
    for i in range(16):
        x, long = w * i / 15, h * chance.uniform(0.12, 0.42)
        c.polygon([(x - w * 0.045, 0), (x + w * 0.045, 0), (x, long)], ((30, 28, 40), (70, 64, 76)))
    hills(c, h * 0.7, h * 0.05, (78, 72, 82), 61)
    c.ellipse(w * 0.62, h * 0.86, w * 0.2, (56, 112, 132), h * 0.07)
    for x, y, size, colour in ((0.16, 0.8, 0.3, (96, 206, 220)), (0.34, 0.72, 0.2, VIOLET), (0.88, 0.78, 0.34, (96, 206, 220))):
        c.ellipse(w * x, h * (y - size * 0.4), h * size * 0.9, colour + (40,), h * size * 0.7)
        for dx, tall in ((-0.2, 0.6), (0.2, 0.7), (0, 1)):
            left = w * x + h * size * dx
            c.polygon([(left - h * size * 0.12, h * y), (left - h * size * 0.12, h * (y - size * tall * 0.8)), (left, h * (y - size * tall)),
                       (left + h * size * 0.12, h * (y - size * tall * 0.8)), (left + h * size * 0.12, h * y)], (lighter(colour, 0.5), colour))


def island(c):
    w, h = c.width, c.height
    sky(c, DAY, 70, h * 0.46)
    c.rect(0, h * 0.45, w, h * 0.55, (mix(WATER, DAY[1], 0.4), WATER))
    ripples(c, h * 0.47, h, 71)
    c.ellipse(w * 0.56, h * 0.74, w * 0.34, (212, 192, 146), h * 0.13)
    c.ellipse(w * 0.56, h * 0.7, w * 0.28, GRASS, h * 0.1)
    x, foot, size = w * 0.66, h * 0.7, h * 0.56
    c.polygon([(x - size * 0.13, foot), (x - size * 0.08, foot - size * 0.8), (x + size * 0.08, foot - size * 0.8), (x + size * 0.13, foot)], CREAM)
    for step in (0.1, 0.4, 0.66):
        c.rect(x - size * (0.12 - step * 0.05), foot - size * (step + 0.12), size * (0.24 - step * 0.1), size * 0.1, RED)
    c.rect(x - size * 0.06, foot - size * 0.92, size * 0.12, size * 0.12, GOLD_LIGHT)
    c.polygon([(x - size * 0.1, foot - size * 0.92), (x, foot - size), (x + size * 0.1, foot - size * 0.92)], RED_DARK)
    tree(c, w * 0.4, h * 0.72, h * 0.34)
    ship(c, w * 0.14, h * 0.72, h * 0.34)


def chapel(c):
    w, h = c.width, c.height
    c.rect(0, 0, w, h, ((74, 78, 96), (126, 130, 138)))
    for i in range(5):
        x = w * (0.1 + i * 0.2)
        c.rect(x - w * 0.05, h * 0.12, w * 0.1, h * 0.46, SHADE, w * 0.05)
        c.rect(x - w * 0.04, h * 0.15, w * 0.08, h * 0.42, ((140, 190, 212), (74, 106, 150)), w * 0.04)
        c.rect(x - w * 0.003, h * 0.14, w * 0.006, h * 0.44, SHADE)
    for x in (0, 0.2, 0.4, 0.6, 0.8, 1):
        c.rect(w * x - w * 0.02, 0, w * 0.04, h * 0.78, ((196, 194, 188), (140, 140, 142)))
        c.rect(w * x - w * 0.03, h * 0.72, w * 0.06, h * 0.06, (170, 168, 164), 2)
    c.rect(0, h * 0.74, w, h * 0.26, ((104, 160, 176), (52, 96, 116)))
    ripples(c, h * 0.76, h, 80)


# The maps

def country(c):
    """Parchment with sea, mountains, woods and roads between the places of the world."""
    w, h = c.width, c.height
    c.rect(0, 0, w, h, (170, 200, 200))
    ripples(c, 0, h, 40)
    chance = random.Random(41)
    coast = [(w * 0.5 + w * 0.45 * (1 + chance.uniform(-0.09, 0.05)) * math.cos(a / 36 * math.tau),
              h * 0.5 + h * 0.44 * (1 + chance.uniform(-0.1, 0.06)) * math.sin(a / 36 * math.tau)) for a in range(36)]
    coast = curve(coast + coast[:1], 6)
    c.polygon([(x + 4, y + 10) for x, y in coast], (122, 152, 156))
    c.polygon(coast, PARCHMENT_LIGHT)
    c.polygon([(w / 2 + (x - w / 2) * 0.985, h / 2 + (y - h / 2) * 0.98) for x, y in coast], (222, 206, 152))
    for x, y, size, colour in ((0.3, 0.4, 0.2, (150, 186, 96)), (0.5, 0.64, 0.2, (186, 150, 130)),
                               (0.74, 0.42, 0.16, (150, 186, 110))):
        for step in range(10):
            c.ellipse(w * x, h * y, w * size * (1 - step * 0.08), colour + (22,), h * size * (1 - step * 0.08))
    road(c, [(w * 0.236, h * 0.42), (w * 0.493, h * 0.52), (w * 0.743, h * 0.38)], 12, 12, WOOD_LIGHT)
    symbols = [("peak", 0.2 + i * 0.045, 0.2 + 0.04 * (i % 3)) for i in range(9)]
    symbols += [("pine", chance.uniform(0.56, 0.9), chance.uniform(0.6, 0.78)) for _ in range(34)]
    symbols += [("tree", chance.uniform(0.14, 0.4), chance.uniform(0.5, 0.74)) for _ in range(26)]
    symbols += [("bush", chance.uniform(0.42, 0.58), chance.uniform(0.56, 0.72)) for _ in range(14)]
    for kind, x, y in sorted(symbols, key=lambda item: item[2]):
        x, y = w * x, h * y
        if kind == "peak":
            c.polygon([(x - 60, y + 60), (x, y - 44), (x + 60, y + 60)], ((230, 226, 216), (150, 138, 124)))
            c.polygon([(x, y - 44), (x + 60, y + 60), (x + 14, y + 60)], (128, 114, 100))
        else:
            {"pine": pine, "tree": tree, "bush": bush}[kind](c, x, y, 46 if kind != "bush" else 34)
    cottage(c, w * 0.22, h * 0.4, 62)
    keep(c, w * 0.25, h * 0.38, 84)
    cottage(c, w * 0.76, h * 0.36, 62, (222, 222, 214), (82, 98, 124))
    ship(c, w * 0.95, h * 0.3, 70)
    ship(c, w * 0.06, h * 0.84, 60)


def islands(c):
    """The sea east of the country."""
    w, h = c.width, c.height
    c.rect(0, 0, w, h, (170, 200, 200))
    ripples(c, 0, h, 90)
    chance = random.Random(91)
    for x, y, wide, high in ((0.46, 0.36, 0.2, 0.14), (0.76, 0.66, 0.12, 0.1), (0.22, 0.74, 0.1, 0.07), (0.8, 0.2, 0.07, 0.05)):
        coast = [(w * (x + wide * chance.uniform(0.88, 1.05) * math.cos(a / 20 * math.tau)),
                  h * (y + high * chance.uniform(0.86, 1.06) * math.sin(a / 20 * math.tau))) for a in range(20)]
        coast = curve(coast + coast[:1], 6)
        c.polygon([(a + 4, b + 9) for a, b in coast], (122, 152, 156))
        c.polygon(coast, PARCHMENT_LIGHT)
        c.polygon([(w * x + (a - w * x) * 0.93, h * y + (b - h * y) * 0.91) for a, b in coast], (196, 206, 136))
        for _ in range(int(wide * 50)):
            tree(c, w * (x + chance.uniform(-0.6, 0.6) * wide), h * (y + chance.uniform(-0.1, 0.6) * high), 42)
    cottage(c, w * 0.46, h * 0.33, 60, (222, 222, 214), (170, 78, 56))
    c.rect(0, 0, w * 0.03, h, PARCHMENT_LIGHT)
    for x, y in ((0.14, 0.4), (0.64, 0.86), (0.62, 0.12)):
        ship(c, w * x, h * y, 66)


def country_front(c):
    """Lies over the map: a frame and a compass."""
    w, h = c.width, c.height
    for inset, thickness, colour in ((0, 14, WOOD), (14, 4, GOLD), (22, 2, WOOD_LIGHT)):
        wide, high = w - 2 * inset, h - 2 * inset
        for y in (inset, h - inset - thickness):
            c.rect(inset, y, wide, thickness, colour)
        for x in (inset, w - inset - thickness):
            c.rect(x, inset, thickness, high, colour)
    x, y = w * 0.92, h * 0.86
    c.ring(x, y, 50, 4, WOOD)
    c.polygon(signs.star_points(x, y, 44, 14, 4), WOOD_LIGHT)
    c.polygon(signs.spin(signs.star_points(x, y, 30, 10, 4), 45, (x, y)), GOLD_DARK)
    c.polygon([(x, y - 64), (x + 10, y - 12), (x, y), (x - 10, y - 12)], RED)


def splash(c):
    town(c)
    w, h = c.width, c.height
    c.rect(0, 0, w, h, ((30, 20, 14, 130), (30, 20, 14, 0)))
    title = Canvas(w, h)
    title.text(w / 2, h * 0.22, "VESKO", 130, (CREAM, GOLD))
    title.rim(4)
    c.add(title)
