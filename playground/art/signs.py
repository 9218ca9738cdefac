"""Signs: arrows, marks and letters, each drawn on a canvas of 32 x 32 points."""
import math

from art.palette import (BLUE, CREAM, GOLD, GOLD_DARK, GREEN, INK, IRON, ORANGE, RED, SHADE, SILVER, STEEL, WHITE, WOOD,
                         lighter)


def spin(points, degrees, middle=(16, 16)):
    """Points turned clockwise about the middle."""
    cos, sin = math.cos(math.radians(degrees)), math.sin(math.radians(degrees))
    x0, y0 = middle
    return [(x0 + (x - x0) * cos - (y - y0) * sin, y0 + (x - x0) * sin + (y - y0) * cos) for x, y in points]


def star_points(x, y, outer, inner, tips=5):
    return [(x + radius * math.sin(math.pi * i / tips), y - radius * math.cos(math.pi * i / tips))
            for i in range(2 * tips) for radius in [outer if i % 2 == 0 else inner]]


def arrow(c, degrees=0, colour=GOLD):
    """0 points right, 90 down."""
    c.polygon(spin([(29, 16), (16, 3), (16, 10.5), (3, 10.5), (3, 21.5), (16, 21.5), (16, 29)], degrees), colour)


def chevron(c, degrees=0, colour=GOLD):
    c.line(spin([(11, 5), (22, 16), (11, 27)], degrees), 6, colour)


def triangle(c, degrees=0, colour=GOLD):
    c.polygon(spin([(27, 16), (8, 4), (8, 28)], degrees), colour)


def check(c, colour=GREEN):
    c.line([(6, 17), (13, 24.5), (26, 8)], 6, colour)


def cross(c, colour=RED):
    c.line([(7, 7), (25, 25)], 6, colour)
    c.line([(25, 7), (7, 25)], 6, colour)


def plus(c, colour=GREEN):
    c.rect(12.5, 4, 7, 24, colour, 1.5)
    c.rect(4, 12.5, 24, 7, colour, 1.5)


def minus(c, colour=RED):
    c.rect(4, 12.5, 24, 7, colour, 1.5)


def exclamation(c, colour=GOLD):
    c.polygon([(11, 3), (21, 3), (18.5, 20), (13.5, 20)], colour)
    c.ellipse(16, 26, 3.6, colour)


def question(c, colour=GOLD):
    c.text(16, 16, "?", 33, colour)


def label(c, text, colour=CREAM, size=22):
    c.text(16, 16, text, size, colour)


def star(c, colour=GOLD, tips=5, sharp=0.45):
    c.polygon(star_points(16, 17, 15, 15 * sharp, tips), colour)


def disc(c, colour=GOLD, radius=14):
    c.ellipse(16, 16, radius, colour)


def circling(c, colour=GREEN):
    """Two arrows that chase each other."""
    for turn in (0, 180):
        c.ring(16, 16, 12, 4.5, colour, 20 + turn, 150 + turn)
        c.polygon(spin([(20, 6), (9, 10), (19, 15.5)], turn + 180), colour)


def exchange(c):
    for shift, degrees, colour in ((-6, 0, GREEN), (6, 180, ORANGE)):
        c.polygon([(x, y + shift) for x, y in
                   spin([(29, 16), (21, 9), (21, 13), (3, 13), (3, 19), (21, 19), (21, 23)], degrees)], colour)


def eye(c, colour=BLUE, closed=False):
    lid = [(16 + 14 * math.cos(math.radians(a)) * 1.0, 16 - 9 * math.sin(math.radians(a))) for a in range(0, 361, 15)]
    c.polygon(lid, CREAM)
    if closed:
        c.line([(3, 16), (16, 22), (29, 16)], 3, WOOD)
        return
    c.ellipse(16, 16, 6.5, colour)
    c.ellipse(16, 16, 3, SHADE)
    c.ellipse(18, 14, 1.4, WHITE)


def smile(c, colour=GOLD):
    c.ellipse(16, 16, 14, colour)
    c.ellipse(11, 12, 2, SHADE, 2.8)
    c.ellipse(21, 12, 2, SHADE, 2.8)
    c.ring(16, 15, 9, 2.2, SHADE, 20, 160)


def bubble(c, colour=CREAM, text=""):
    """A speech balloon."""
    c.ellipse(16, 13.5, 14, colour, 10.5)
    c.polygon([(8, 20), (15, 23), (6, 30)], colour)
    if text:
        c.text(16, 13.5, text, 17, INK)
        return
    for x in (10, 16, 22):
        c.ellipse(x, 13.5, 1.8, INK)


def magnifier(c):
    c.line([(19, 19), (28, 28)], 5, WOOD)
    c.ellipse(12.5, 12.5, 10, GOLD)
    c.ellipse(12.5, 12.5, 7.2, (184, 224, 240))
    c.ring(12.5, 12.5, 5.5, 1.6, WHITE, 180, 260)


def gear(c, colour=STEEL, teeth=8):
    for i in range(teeth):
        c.polygon(spin([(13, 1.5), (19, 1.5), (20.5, 8), (11.5, 8)], 360 * i / teeth), colour)
    c.ellipse(16, 16, 10.5, colour)
    c.ellipse(16, 16, 4.5, SHADE)


def bulb(c):
    c.ellipse(16, 12, 10, (255, 224, 96))
    c.polygon([(10, 18), (22, 18), (20, 24), (12, 24)], (255, 224, 96))
    c.rect(12, 23.5, 8, 6, STEEL, 2)
    c.ring(16, 12, 7, 1.6, WHITE, 190, 260)


def lock(c, colour=GOLD, open_=False):
    c.ring(16 if not open_ else 22, 12, 8, 3.4, SILVER, 180, 360)
    for x in (9.7, 22.3) if not open_ else (15.7,):
        c.rect(x - 1.7, 11, 3.4, 7, SILVER)
    c.rect(5, 15, 22, 14, colour, 3)
    c.ellipse(16, 20.5, 2.6, SHADE)
    c.rect(15, 21, 2, 5, SHADE)


def key(c, colour=GOLD):
    c.ring(10, 10, 8, 4, colour)
    c.line([(15, 15), (27, 27)], 4, colour)
    c.line([(22, 22), (26, 18)], 3.4, colour)
    c.line([(26, 26), (29, 23)], 3.4, colour)


def clock(c):
    c.ellipse(16, 17, 13.5, GOLD)
    c.ellipse(16, 17, 10.5, CREAM)
    c.rect(13.5, 0.5, 5, 4, GOLD, 1)
    c.line([(16, 17), (16, 9.5)], 2.2, SHADE)
    c.line([(16, 17), (21, 19.5)], 2.2, RED)


def hourglass(c):
    c.polygon([(8, 5), (24, 5), (17.5, 16), (24, 27), (8, 27), (14.5, 16)], (206, 232, 240))
    c.polygon([(11, 9.5), (21, 9.5), (16, 16)], ORANGE)
    c.polygon([(9.5, 27), (22.5, 27), (16, 20)], ORANGE)
    c.rect(5, 2, 22, 4, WOOD, 1.5)
    c.rect(5, 26, 22, 4, WOOD, 1.5)


def letter(c):
    c.rect(2, 7, 28, 19, CREAM, 2)
    c.line([(4, 9), (16, 18), (28, 9)], 1.8, WOOD)
    c.ellipse(16, 19, 3.6, RED)


def trash(c):
    c.polygon([(6, 10), (26, 10), (24, 29), (8, 29)], STEEL)
    c.rect(4, 6, 24, 4, IRON, 1.5)
    c.rect(12.5, 3, 7, 4, IRON, 1.5)
    for x in (11.5, 16, 20.5):
        c.line([(x, 14), (x, 25)], 1.6, IRON)


def bell(c):
    c.ellipse(16, 27, 3.4, GOLD_DARK)
    c.ellipse(16, 12, 9, GOLD)
    c.polygon([(7, 11), (25, 11), (28, 25), (4, 25)], GOLD)


def lightning(c, colour=(255, 224, 96)):
    c.polygon([(19, 1), (6, 18), (14, 18), (11, 31), (26, 12), (17.5, 12)], colour)


def sparkles(c, colour=(200, 236, 255)):
    for x, y, size in ((12, 18, 11), (24, 8, 7), (25, 25, 5)):
        c.polygon(star_points(x, y, size, size * 0.28, 4), colour)


def broom(c):
    c.line([(27, 4), (16, 17)], 3, WOOD)
    c.polygon([(12, 13), (20, 20), (13, 30), (2, 21)], GOLD)
    for x in (5, 8, 11):
        c.line([(x, 23 + (x - 5) * 0.7), (x + 6, 16 + (x - 5) * 0.7)], 0.9, GOLD_DARK)


def grid(c, colour=GOLD):
    """Everything at once."""
    for i, x in enumerate((3, 17.5)):
        for j, y in enumerate((3, 17.5)):
            c.rect(x, y, 11.5, 11.5, colour if (i + j) % 2 == 0 else lighter(colour), 2)


def pencil(c):
    c.polygon([(4, 28), (6, 20), (12, 26)], CREAM)
    c.polygon([(6, 20), (21, 5), (27, 11), (12, 26)], GOLD)
    c.polygon([(21, 5), (24, 2), (30, 8), (27, 11)], RED)
    c.polygon([(4, 28), (5, 24.5), (7.5, 27)], SHADE)
