"""Things that a hero owns, wears, swings or meets, each drawn on a canvas of 32 x 32 points."""
import math

from art.draw import Canvas
from art.palette import (BLUE, BLUE_DARK, CREAM, CYAN, GOLD, GOLD_DARK, GOLD_LIGHT, GREEN, INK, IRON, ORANGE, PARCHMENT,
                         RED, SHADE, SILVER, SKIN, STEEL, VIOLET, WHITE, WOOD, WOOD_DARK, WOOD_LIGHT, darker, lighter)
from art.signs import spin, star_points


def turned(degrees, paint, *arguments):
    """The same thing, turned clockwise."""
    def draw(c):
        part = Canvas(32, 32)
        paint(part, *arguments)
        c.add(part, 1.6, 1.6, degrees, 0.9)
    return draw


# Weapons and tools

def sword(c, blade=SILVER, guard=GOLD):
    c.polygon([(16, 1), (18.8, 5), (18.8, 21), (13.2, 21), (13.2, 5)], blade)
    c.polygon([(16, 1), (16, 21), (13.2, 21), (13.2, 5)], lighter(blade, 0.6))
    c.rect(8.5, 20, 15, 3.2, guard, 1.5)
    c.rect(14.3, 23, 3.4, 6, WOOD)
    c.ellipse(16, 29.5, 2.2, guard)


def swords(c):
    turned(-40, sword)(c)
    turned(40, sword)(c)


def axe(c, blade=SILVER, double=False):
    c.line([(16, 4), (16, 30)], 3.2, WOOD_LIGHT)
    for side in (1, -1) if double else (1,):
        c.polygon([(16 + side * x, y) for x, y in ((1, 5), (7, 3.5), (12, 1), (13, 10), (12, 19), (7, 15), (1, 13.5))],
                  blade)
        c.line([(16 + side * 12, 2), (16 + side * 13, 10), (16 + side * 12, 18)], 1.4, lighter(blade, 0.7))


def shield(c, face=BLUE, emblem=GOLD):
    def outline(edge):
        return [(16, 2 + edge), (27 - edge, 5 + edge), (26.5 - edge, 18), (16, 30 - edge * 1.4), (5.5 + edge, 18),
                (5 + edge, 5 + edge)]
    c.polygon(outline(0), SILVER)
    c.polygon(outline(2.4), face)
    c.polygon([(16, 4.4), (16, 26.8), (7.9, 18), (7.4, 7.4)], lighter(face, 0.2))
    c.polygon(star_points(16, 14.5, 6, 2.6), emblem)


def hammer(c, head=STEEL):
    c.line([(16, 10), (16, 30)], 3.6, WOOD_LIGHT)
    c.rect(5, 2.5, 22, 10, head, 2)
    c.rect(5, 2.5, 5, 10, lighter(head), 2)


def pickaxe(c):
    c.line([(16, 6), (16, 30)], 3.4, WOOD_LIGHT)
    c.polygon([(1, 13), (8, 5), (16, 2.5), (24, 5), (31, 13), (23, 9), (16, 8), (9, 9)], STEEL)


def sickle(c):
    c.ring(17, 13, 11, 4, SILVER, 130, 360)
    c.line([(9.5, 20), (5, 29)], 4, WOOD_LIGHT)


def pistons(c):
    """A small clockwork."""
    for x, y, r in ((11, 20, 8), (22, 10, 6.5)):
        for i in range(8):
            c.polygon(spin([(x - 1.6, y - r - 1.8), (x + 1.6, y - r - 1.8), (x + 2.2, y), (x - 2.2, y)], 45 * i,
                           (x, y)),
                      GOLD)
        c.ellipse(x, y, r - 0.6, GOLD)
        c.ellipse(x, y, r * 0.4, SHADE)


# Clothes and jewels

def helmet(c, metal=STEEL):
    c.ellipse(16, 14, 12, metal)
    c.rect(4, 14, 24, 11, metal, 2)
    c.rect(7, 15, 18, 4, SHADE, 1)
    c.rect(14.3, 4, 3.4, 22, GOLD)
    c.rect(10, 19, 12, 8, darker(metal, 0.15), 1)
    c.rect(14.3, 15, 3.4, 13, GOLD)


def armour(c, metal=STEEL):
    c.polygon([(9, 3), (12.5, 3), (16, 6.5), (19.5, 3), (23, 3), (29, 8), (26, 14), (23, 13), (23, 29), (9, 29),
               (9, 13),
               (6, 14), (3, 8)], metal)
    c.polygon([(16, 9), (22, 13), (20, 20), (16, 22), (12, 20), (10, 13)], lighter(metal))
    c.rect(9, 23.5, 14, 3, WOOD)
    c.rect(14, 23, 4, 4, GOLD, 1)


def robe(c, cloth=VIOLET):
    c.polygon([(11, 3), (21, 3), (30, 16), (25, 19), (22, 14), (25, 29), (7, 29), (10, 14), (7, 19), (2, 16)], cloth)
    c.polygon([(13, 3), (19, 3), (17.5, 29), (14.5, 29)], GOLD)


def shoulder(c, metal=STEEL):
    c.ellipse(16, 18, 13, metal, 12)
    c.rect(2, 19, 28, 12, metal, 3)
    for y in (17, 22, 27):
        c.ring(16, y + 8, 13.5, 1.4, darker(metal, 0.5), 200, 340)
    c.ellipse(16, 9, 3, GOLD)


def glove(c, leather=WOOD_LIGHT):
    c.rect(9, 18, 14, 11, darker(leather, 0.2), 2)
    c.rect(8, 9, 16, 13, leather, 4)
    for x in (8.2, 12.1, 16, 19.9):
        c.rect(x, 3, 3.6, 11, leather, 1.8)
    c.line([(24, 16), (28, 11)], 4.4, leather)


def boot(c, leather=WOOD_LIGHT):
    c.polygon([(8, 3), (18, 3), (18, 17), (28, 21), (29, 27), (8, 27)], leather)
    c.rect(7, 3, 12, 4.5, lighter(leather), 1)
    c.rect(8, 26, 21, 3, WOOD_DARK, 1)


def trousers(c, cloth=(104, 110, 140)):
    c.polygon([(7, 3), (25, 3), (27, 29), (18.5, 29), (16, 13), (13.5, 29), (5, 29)], cloth)
    c.rect(7, 3, 18, 4, WOOD)
    c.rect(14, 2.5, 4, 5, GOLD, 1)


def belt(c, leather=WOOD_LIGHT):
    c.ellipse(16, 16, 14, leather, 9)
    c.ellipse(16, 13, 11, darker(leather, 0.6), 5)
    c.rect(11, 17, 10, 8.5, GOLD, 1.5)
    c.rect(13.2, 19.2, 5.6, 4.2, leather)


def bracer(c, metal=GOLD):
    c.polygon([(7, 5), (25, 5), (22, 27), (10, 27)], metal)
    c.rect(6.5, 4, 19, 3.6, lighter(metal), 1)
    c.rect(9, 24.5, 14, 3.6, lighter(metal), 1)
    c.polygon(star_points(16, 15.5, 5, 2.2, 4), RED)


def ring(c, metal=GOLD, gem=RED):
    c.ring(16, 20, 10, 3.4, metal)
    c.polygon([(16, 1.5), (22, 6), (16, 13), (10, 6)], gem)
    c.polygon([(16, 1.5), (16, 6), (10, 6)], lighter(gem, 0.6))


def amulet(c, gem=GREEN, metal=GOLD):
    c.ring(16, 6, 13, 2, metal, 10, 170)
    c.ellipse(16, 22, 7.5, metal)
    c.ellipse(16, 22, 4.8, gem)
    c.ellipse(14.4, 20.4, 1.4, lighter(gem, 0.7))


def chain(c, metal=GOLD):
    for x, y in ((5, 7), (9, 14.5), (16, 18.5), (23, 14.5), (27, 7)):
        c.ring(x, y, 4.4, 1.8, metal)
    c.polygon([(16, 21), (20, 26), (16, 31), (12, 26)], CYAN)


def earring(c, metal=GOLD, gem=CYAN):
    c.ring(16, 9, 7, 2.2, metal)
    c.polygon([(16, 14), (21, 23), (16, 30), (11, 23)], gem)
    c.polygon([(16, 14), (16, 23), (11, 23)], lighter(gem, 0.6))


def mask(c, face=CREAM, ears=False):
    if ears:
        c.polygon([(5, 1), (14, 8), (5, 13)], face)
        c.polygon([(27, 1), (18, 8), (27, 13)], face)
    c.polygon([(4, 8), (16, 5), (28, 8), (26, 20), (16, 30), (6, 20)], face)
    c.polygon([(7.5, 13), (14, 15), (13, 18), (8.5, 17)], SHADE)
    c.polygon([(24.5, 13), (18, 15), (19, 18), (23.5, 17)], SHADE)
    c.polygon([(16, 18), (18, 22), (14, 22)], RED)


def cloak(c, cloth=(112, 128, 150)):
    c.polygon([(11, 4), (21, 4), (28, 28), (21, 26), (16, 29), (11, 26), (4, 28)], cloth)
    c.ellipse(16, 8, 7, darker(cloth, 0.2), 6)
    c.ellipse(16, 9.5, 4, SHADE, 4)


def medal(c, metal=GOLD, ribbon=RED):
    c.polygon([(8, 1), (15, 1), (18, 14), (13, 16)], ribbon)
    c.polygon([(24, 1), (17, 1), (14, 14), (19, 16)], darker(ribbon, 0.25))
    c.ellipse(16, 21, 9, metal)
    c.polygon(star_points(16, 21, 6.4, 2.8), lighter(metal, 0.7))


def crown(c, metal=GOLD):
    c.polygon([(4, 26), (2, 8), (9.5, 16), (16, 4), (22.5, 16), (30, 8), (28, 26)], metal)
    c.rect(4, 22.5, 24, 5, darker(metal, 0.3), 1)
    for x, gem in ((9, RED), (16, CYAN), (23, RED)):
        c.ellipse(x, 25, 1.7, gem)


def wings(c, colour=CREAM):
    for side in (1, -1):
        c.polygon([(16 + side * x, y) for x, y in ((1, 20), (3, 10), (9, 4), (15, 2), (13.5, 9), (14, 13), (11, 15),
                                                   (11, 19), (7, 20), (6, 24))], colour)


# Goods

def coin(c, metal=GOLD, mark=""):
    c.ellipse(16, 16, 14, darker(metal, 0.35))
    c.ellipse(16, 16, 11.5, metal)
    c.ring(16, 16, 10, 1.6, lighter(metal, 0.7), 180, 290)
    if mark:
        c.text(16, 16, mark, 17, darker(metal, 0.6))
    else:
        c.polygon(star_points(16, 16, 6.5, 3), darker(metal, 0.35))


def coins(c, metal=GOLD):
    for x, y in ((10, 25), (10, 21), (10, 17), (22, 25), (22, 21), (16, 11)):
        c.ellipse(x, y + 1.6, 8.5, darker(metal, 0.5), 4.2)
        c.ellipse(x, y, 8.5, metal, 4.2)
        c.ellipse(x, y, 5.5, lighter(metal, 0.4), 2.4)


def gem(c, colour=RED):
    c.polygon([(9, 4), (23, 4), (30, 12), (16, 30), (2, 12)], colour)
    c.polygon([(9, 4), (11, 12), (2, 12)], lighter(colour, 0.3))
    c.polygon([(9, 4), (23, 4), (21, 12), (11, 12)], lighter(colour, 0.6))
    c.polygon([(11, 12), (21, 12), (16, 30)], lighter(colour, 0.2))
    c.polygon([(23, 4), (30, 12), (21, 12)], darker(colour, 0.1))


def crystal(c, colour=BLUE):
    for points in ([(16, 1), (21, 8), (21, 29), (11, 29), (11, 8)], [(6, 13), (9.5, 17), (9.5, 29), (3, 29), (3, 17)],
                   [(26, 11), (29, 16), (29, 29), (22, 29), (22, 16)]):
        c.polygon(points, colour)
        left = [(min(x, points[0][0]), y) for x, y in points]
        c.polygon(left, lighter(colour, 0.5))


def bag(c, cloth=WOOD_LIGHT, tie=GOLD):
    c.polygon([(11, 9), (21, 9), (29, 20), (27, 29), (5, 29), (3, 20)], cloth)
    c.ellipse(16, 21.5, 13, cloth, 8.5)
    c.polygon([(8, 2), (24, 2), (20, 9), (12, 9)], lighter(cloth, 0.2))
    c.rect(10, 8, 12, 3, tie, 1.5)
    c.ellipse(11, 20, 3, lighter(cloth, 0.35), 5)


def backpack(c, leather=WOOD_LIGHT):
    c.ring(16, 6, 5, 2.4, darker(leather, 0.3), 180, 360)
    c.rect(4, 6, 24, 24, leather, 6)
    c.rect(4, 6, 24, 12, lighter(leather, 0.25), 6)
    c.rect(8, 20, 16, 9, darker(leather, 0.25), 2)
    for x in (9, 20):
        c.rect(x, 12, 3.4, 10, WOOD_DARK)
        c.rect(x - 0.5, 17, 4.4, 3.4, GOLD, 0.8)


def chest(c, opened=False):
    if opened:
        c.polygon([(4, 3), (28, 3), (30, 13), (2, 13)], WOOD)
        c.ellipse(16, 14, 12.5, GOLD_LIGHT, 5)
    else:
        c.rect(2, 4, 28, 15, WOOD_LIGHT, 6)
    c.rect(2, 14, 28, 15, WOOD_LIGHT, 1)
    for x in (4, 24.6):
        c.rect(x, 14 if opened else 5, 3.4, 24 if not opened else 15, GOLD_DARK)
    c.rect(2, 13.5, 28, 2.6, GOLD)
    c.rect(12.5, 12, 7, 8, GOLD, 1.5)
    c.ellipse(16, 15.6, 1.5, SHADE)


def scroll(c, seal=RED):
    c.rect(6, 5, 20, 22, PARCHMENT)
    for y in (10, 13.5, 17):
        c.rect(9, y, 14, 1.3, INK)
    for y in (2, 25):
        c.rect(3, y, 26, 5, lighter(PARCHMENT, 0.5), 2.5)
        c.ellipse(4.5, y + 2.5, 2.4, WOOD)
        c.ellipse(27.5, y + 2.5, 2.4, WOOD)
    c.ellipse(21.5, 21, 3.2, seal)


def book(c, cover=RED, mark=GOLD):
    c.rect(4, 3, 24, 26, darker(cover, 0.3), 2)
    c.rect(7, 24, 20, 4, CREAM)
    c.rect(6, 3, 22, 21.5, cover, 2)
    c.rect(6, 3, 3.4, 21.5, darker(cover, 0.2))
    c.polygon(star_points(18, 13, 6, 2.7), mark)


def potion(c, liquid=RED):
    c.rect(12.5, 4, 7, 9, (206, 226, 232))
    c.ellipse(16, 20, 10.5, (206, 226, 232))
    c.ellipse(16, 20.5, 8.6, liquid)
    c.rect(8, 12, 16, 5, (206, 226, 232, 120))
    c.rect(12, 1.5, 8, 4.5, WOOD_LIGHT, 1)
    c.ellipse(12.5, 18, 2, lighter(liquid, 0.7), 3)


def jar(c, filling=ORANGE):
    c.rect(6, 7, 20, 23, (206, 226, 232), 5)
    c.rect(8, 14, 16, 14, filling, 4)
    c.rect(7, 3, 18, 5, WOOD, 1.5)


def bread(c):
    c.ellipse(16, 18, 14, (206, 146, 72), 9)
    for x in (9, 15, 21):
        c.line([(x, 13), (x + 3, 19)], 2.2, (246, 214, 150))


def cup(c):
    c.ring(24, 17, 5.5, 2.6, CREAM, 270, 450)
    c.polygon([(5, 11), (25, 11), (22, 27), (8, 27)], CREAM)
    c.ellipse(15, 11, 10, (156, 92, 46), 3)
    for x in (11, 18):
        c.line([(x, 8), (x + 2, 5), (x, 2)], 1.6, WHITE)


def carrot(c):
    for x in (11, 16, 21):
        c.line([(16, 10), (x, 2)], 2.4, GREEN)
    c.polygon([(10, 9), (22, 9), (16, 31)], ORANGE)


def bandage(c):
    c.ellipse(13, 16, 11, CREAM)
    c.ellipse(13, 16, 4, (206, 190, 160))
    c.rect(13, 20.5, 17, 6.5, CREAM, 1)
    c.rect(9, 6.5, 3.4, 8, RED, 0.5)
    c.rect(6.7, 8.8, 8, 3.4, RED, 0.5)


def feather(c, colour=CREAM):
    c.polygon([(28, 2), (29, 10), (20, 22), (11, 24), (10, 18), (17, 7)], colour)
    c.line([(27, 4), (12, 21), (4, 30)], 1.5, WOOD)


def ore(c, colour=STEEL):
    c.polygon([(3, 26), (7, 13), (15, 7), (25, 10), (30, 22), (26, 28), (8, 29)], colour)
    c.polygon([(7, 13), (15, 7), (16, 17), (9, 20)], lighter(colour))
    for x, y in ((13, 23), (21, 16), (24, 23)):
        c.polygon(star_points(x, y, 3, 1.4, 4), GOLD_LIGHT)


def bar_of_metal(c, metal=STEEL):
    c.polygon([(2, 25), (7, 13), (27, 13), (30, 25)], metal)
    c.polygon([(7, 13), (10, 8), (24, 8), (27, 13)], lighter(metal, 0.6))


def pelt(c, fur=(150, 128, 106)):
    c.polygon([(13, 2), (19, 2), (21, 8), (30, 6), (25, 14), (26, 22), (30, 29), (20, 25), (16, 31), (12, 25), (2, 29),
               (6, 22), (7, 14), (2, 6), (11, 8)], fur)
    c.ellipse(16, 16, 4, lighter(fur), 7)


def seeds(c, colour=(206, 166, 90)):
    for x, y, lean in ((9, 12, -30), (20, 9, 20), (15, 20, 0), (25, 20, 40), (7, 24, 15)):
        c.polygon(spin([(x, y - 5), (x + 3, y), (x, y + 5), (x - 3, y)], lean, (x, y)), colour)


def thread(c, colour=(200, 214, 240)):
    c.rect(7, 3, 18, 4, WOOD_LIGHT, 1.5)
    c.rect(7, 25, 18, 4, WOOD_LIGHT, 1.5)
    c.rect(9, 7, 14, 18, colour, 2)
    for y in range(9, 25, 3):
        c.line([(9, y + 1.5), (23, y)], 0.8, darker(colour, 0.4))


def shell(c, colour=(244, 190, 170)):
    c.polygon([(16, 28), (3, 16), (5, 8), (11, 4), (16, 3), (21, 4), (27, 8), (29, 16)], colour)
    for x in (6, 11, 16, 21, 26):
        c.line([(16, 27), (x, 7)], 1, darker(colour, 0.4))
    c.rect(12, 26, 8, 4, darker(colour, 0.2), 1)


def heap(c, colour=IRON, sparks=None):
    c.polygon([(2, 28), (9, 16), (14, 18), (18, 9), (24, 18), (30, 28)], colour)
    c.polygon([(9, 16), (14, 18), (11, 28), (2, 28)], lighter(colour, 0.25))
    for x, y in ((16, 24), (22, 22), (18, 15), (9, 9), (25, 7), (16, 3)) if sparks else ():
        c.ellipse(x, y, 1.7, sparks)


def marble(c, colour=BLUE):
    c.ellipse(16, 16, 12.5, colour)
    c.ring(18, 18, 9, 3, lighter(colour, 0.45), 200, 330)
    c.ellipse(11.5, 10.5, 3, lighter(colour, 0.85))


def orb(c, colour=CYAN):
    c.rect(8, 25, 16, 4.5, GOLD_DARK, 2)
    marble(c, colour)


def stone(c, colour=STEEL, rune=CYAN):
    c.polygon([(7, 5), (18, 2), (27, 9), (28, 22), (19, 30), (7, 27), (3, 15)], colour)
    c.line([(12, 9), (12, 23)], 2.2, rune)
    c.line([(12, 10), (20, 15), (12, 17), (20, 23)], 2.2, rune)


def whistle(c, colour=GOLD):
    c.rect(12, 8, 18, 8, colour, 2)
    c.ellipse(12, 18, 9, colour)
    c.ellipse(12, 18, 4, SHADE)


def flag(c, cloth=RED, emblem=None):
    c.line([(7, 3), (7, 30)], 2.6, WOOD_LIGHT)
    c.polygon([(8, 4), (29, 4), (23, 11.5), (29, 19), (8, 19)], cloth)
    if emblem:
        c.polygon(star_points(15, 11.5, 5.5, 2.4), emblem)


def banner(c, cloth=BLUE, emblem=GOLD):
    c.rect(4, 2, 24, 3, WOOD_LIGHT, 1.5)
    c.polygon([(6, 5), (26, 5), (26, 29), (16, 22), (6, 29)], cloth)
    c.polygon(star_points(16, 13, 6.5, 3), emblem)


def cup_of_victory(c, metal=GOLD):
    c.ring(16, 9, 13, 2.6, metal, 0, 180)
    c.polygon([(7, 3), (25, 3), (22, 16), (18, 19), (14, 19), (10, 16)], metal)
    c.rect(14.4, 18, 3.2, 7, metal)
    c.rect(9, 24, 14, 5, darker(metal, 0.35), 1)


def house(c, wall=PARCHMENT, roof=RED):
    c.rect(6, 14, 20, 15, wall)
    c.polygon([(16, 2), (30, 15), (2, 15)], roof)
    c.rect(13, 19, 6, 10, WOOD)


def tower(c, wall=STEEL):
    c.rect(8, 9, 16, 21, wall)
    for x in (6, 13.3, 20.6):
        c.rect(x, 3, 5.4, 7, wall)
    c.rect(6, 7.5, 20, 4, wall)
    c.rect(13, 20, 6, 10, SHADE, 3)
    c.rect(14.6, 13, 2.8, 4, SHADE)


def door(c, out=True):
    c.rect(4, 2, 17, 28, WOOD_DARK, 1)
    c.polygon([(6, 4), (15, 7), (15, 30), (6, 28)], WOOD_LIGHT)
    c.ellipse(13, 18, 1.3, GOLD)
    if out:
        c.polygon([(31, 16), (23, 9), (23, 13), (17, 13), (17, 19), (23, 19), (23, 23)], GREEN)


def portal(c, colour=CYAN):
    c.ellipse(16, 16, 12, BLUE_DARK, 15)
    for i, radius in enumerate((13.5, 10, 6.5, 3.2)):
        c.ring(16, 16, radius, 2.2, lighter(colour, i * 0.2), 40 * i, 40 * i + 260)


def map_(c):
    c.polygon([(2, 7), (11, 3), (21, 7), (30, 3), (30, 25), (21, 29), (11, 25), (2, 29)], PARCHMENT)
    c.polygon([(11, 3), (21, 7), (21, 29), (11, 25)], lighter(PARCHMENT, 0.4))
    c.line([(6, 23), (10, 17), (16, 19), (20, 12)], 1.8, WOOD)
    c.line([(21, 8), (26, 13)], 2.6, RED)
    c.line([(26, 8), (21, 13)], 2.6, RED)


def scales(c):
    c.line([(16, 4), (16, 28)], 2.6, GOLD)
    c.line([(4, 8), (28, 8)], 2.4, GOLD)
    c.rect(9, 27, 14, 3, GOLD_DARK, 1)
    for x in (6, 26):
        c.line([(x, 8), (x - 4, 18)], 0.9, GOLD_DARK)
        c.line([(x, 8), (x + 4, 18)], 0.9, GOLD_DARK)
        c.ring(x, 16, 5.5, 5.5, GOLD, 10, 170)


def anvil(c):
    c.polygon([(2, 9), (30, 9), (30, 14), (21, 17), (20, 22), (25, 28), (7, 28), (12, 22), (11, 17), (2, 12)], IRON)
    c.rect(9, 7, 21, 3, STEEL)


def gavel(c):
    """For what is sold to the highest bidder."""
    c.line([(14, 14), (27, 27)], 3.6, WOOD_LIGHT)
    c.polygon(spin([(4, 5), (22, 5), (22, 15), (4, 15)], -45, (13, 10)), WOOD)
    c.polygon(spin([(4, 5), (7, 5), (7, 15), (4, 15)], -45, (13, 10)), GOLD)
    c.polygon(spin([(19, 5), (22, 5), (22, 15), (19, 15)], -45, (13, 10)), GOLD)
    c.rect(2, 27, 16, 3.4, WOOD_DARK, 1)


# Living things and their traces

def heart(c, colour=RED):
    c.ellipse(9.8, 11.5, 7.6, colour)
    c.ellipse(22.2, 11.5, 7.6, colour)
    c.polygon([(3.2, 15), (16, 29.5), (28.8, 15), (16, 8)], colour)
    c.ellipse(9.5, 9.5, 2.4, lighter(colour, 0.7))


def drop(c, colour=RED):
    c.ellipse(16, 20, 9.5, colour)
    c.polygon([(16, 1), (24, 15), (8, 15)], colour)
    c.ellipse(12.5, 20, 2, lighter(colour, 0.7), 3.4)


def flame(c, colour=ORANGE):
    c.polygon([(16, 1), (20, 8), (25, 12), (27, 20), (23, 28), (16, 31), (9, 28), (5, 20), (8, 13), (11, 15), (13, 8)],
              colour)
    c.polygon([(17, 13), (21, 20), (20, 27), (16, 29), (12, 27), (11, 21), (14, 21)], GOLD_LIGHT)


def wave(c, colour=BLUE):
    for i, y in enumerate((8, 16, 24)):
        points = [(x, y + 2.6 * math.sin(x * 0.6 + i)) for x in range(3, 30, 2)]
        c.line(points, 4, lighter(colour, 0.2 * i))


def gust(c, colour=(214, 232, 240)):
    for y, end, radius in ((9, 21, 4.5), (16, 25, 4), (23, 18, 3.6)):
        c.line([(3, y), (end, y)], 2.8, colour)
        c.ring(end, y - radius + 1.4, radius, 2.8, colour, 270, 450)


def leaf(c, colour=GREEN):
    c.polygon([(28, 3), (27, 16), (19, 25), (9, 25), (6, 17), (13, 8)], colour)
    c.line([(25, 6), (11, 20), (4, 29)], 1.6, darker(colour, 0.4))


def skull(c, bone=CREAM):
    c.ellipse(16, 13, 12.5, bone, 11.5)
    c.rect(9.5, 19, 13, 10, bone, 2)
    c.ellipse(11, 14, 3.6, SHADE, 4)
    c.ellipse(21, 14, 3.6, SHADE, 4)
    c.polygon([(16, 17.5), (18, 21.5), (14, 21.5)], SHADE)
    for x in (12.6, 16, 19.4):
        c.rect(x - 0.5, 24, 1, 5, SHADE)


def paw(c, colour=WOOD_LIGHT):
    c.ellipse(16, 21.5, 8.5, colour, 7)
    for x, y in ((5.5, 14), (12, 7.5), (20, 7.5), (26.5, 14)):
        c.ellipse(x, y, 3.4, colour, 4.4)


def claws(c, colour=CREAM):
    for x in (7, 16, 25):
        c.polygon([(x - 3.4, 3), (x + 3.4, 3), (x + 1, 18), (x - 3, 29), (x - 1.6, 16)], colour)


def claw_marks(c, colour=RED):
    for shift in (-8, 0, 8):
        c.polygon([(20 + shift, 2), (22 + shift, 4), (15 + shift, 17), (9 + shift, 30), (12 + shift, 15)], colour)


def horse(c, coat=(150, 92, 52)):
    c.polygon([(19, 1), (21, 6), (25, 10), (29, 19), (27, 23), (23, 22), (19, 18), (18, 22), (21, 31), (5, 31), (6, 19),
               (11, 9), (16, 5)], coat)
    c.polygon([(16, 3), (10, 9), (5, 19), (4, 29), (9, 22), (12, 13), (17, 7)], WOOD_DARK)
    c.ellipse(20.5, 11, 1.4, SHADE)
    c.line([(19, 17), (25, 13.5)], 1.4, RED)


def dragon(c, scales_=(176, 52, 44)):
    c.polygon([(6, 2), (14, 7), (20, 7), (30, 15), (29, 20), (20, 19), (25, 25), (17, 23), (16, 31), (4, 31), (5, 18),
               (9, 11)], scales_)
    c.polygon([(6, 2), (14, 7), (10, 10)], CREAM)
    c.polygon([(15, 10.5), (20, 12), (16, 14)], GOLD_LIGHT)
    for y in (14, 19, 24):
        c.polygon([(6.5, y), (1, y + 1.5), (5.6, y + 4)], darker(scales_, 0.3))
    for x in (23, 26):
        c.polygon([(x, 19), (x + 2, 19.4), (x + 1, 22)], WHITE)


def saddle(c):
    c.polygon([(3, 8), (9, 12), (21, 12), (28, 5), (30, 10), (25, 21), (7, 21)], WOOD_LIGHT)
    c.polygon([(11, 20), (20, 20), (18, 27), (13, 27)], WOOD)
    c.ring(15.5, 27, 3.6, 1.6, SILVER)


def bridle(c):
    c.ring(16, 14, 11, 2.8, WOOD_LIGHT)
    c.line([(6, 14), (26, 14)], 2.6, WOOD_LIGHT)
    for x in (5, 27):
        c.ring(x, 14, 3.4, 1.6, SILVER)
    c.line([(5, 17), (10, 29), (22, 29), (27, 17)], 1.8, WOOD)


def collar(c):
    c.ring(16, 14, 13, 5, RED)
    for degrees in range(20, 180, 35):
        x, y = 16 + 10.6 * math.cos(math.radians(degrees)), 14 + 10.6 * math.sin(math.radians(degrees))
        c.polygon(spin([(x - 1.8, y), (x + 1.8, y), (x, y + 5)], degrees - 90, (x, y)), SILVER)


def seal(c, wax=RED):
    c.polygon(star_points(16, 16, 15, 12.4, 11), wax)
    c.ellipse(16, 16, 9.4, darker(wax, 0.25))
    c.polygon(star_points(16, 16, 6.5, 3), lighter(wax, 0.4))


def hand(c, skin=SKIN):
    c.rect(9, 13, 14, 14, skin, 4)
    for x, y in ((9, 6), (12.8, 3.5), (16.6, 4), (20.2, 7)):
        c.rect(x, y, 3.2, 13, skin, 1.6)
    c.line([(9.5, 21), (4.5, 15)], 3.6, skin)


def person(c, clothes=BLUE, hair=WOOD, woman=False):
    """Head and shoulders."""
    c.ellipse(16, 29, 13, clothes, 11)
    c.rect(13, 15, 6, 7, darker(SKIN, 0.1))
    if woman:
        c.ellipse(16, 12, 9, hair, 10)
        c.rect(7, 12, 18, 9, hair, 3)
    else:
        c.ellipse(16, 9, 8, hair)
    c.ellipse(16, 11, 6.6, SKIN, 7.6)
    c.ring(16, 9.5, 7.6, 4.2, hair, 190, 350)


def people(c, count=2):
    places = [(-1, 7, GREEN), (15, 7, RED)] if count == 2 else [(-1, 1, BLUE), (15, 1, RED), (7, 13, GREEN)]
    for x, y, clothes in places:
        part = Canvas(32, 32)
        person(part, clothes)
        part.rim(1.6)
        c.add(part, x, y, scale=0.58)


def handshake(c):
    c.line([(2, 12), (14, 17)], 7, BLUE)
    c.line([(30, 12), (18, 17)], 7, RED)
    c.line([(10, 15), (17, 19)], 6.4, SKIN)
    c.line([(22, 15), (15, 20)], 6.4, darker(SKIN, 0.15))
    for x in (13, 16, 19):
        c.line([(x, 18), (x - 1.5, 22)], 2.6, SKIN)
