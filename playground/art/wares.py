"""More things: what grows, swims and burns, and what mages and druids carry. 32 x 32 points, like art.things."""
import math

from art import signs, things as t
from art.draw import Canvas
from art.palette import (CREAM, CYAN, GOLD, GOLD_LIGHT, GREEN, GREEN_DARK, IRON, ORANGE, RED, SHADE, SILVER, STEEL, WHITE, WOOD, WOOD_DARK,
                         WOOD_LIGHT, darker, lighter)


# From the garden

def leaves(c, x=16, y=11, colour=GREEN):
    for lean in (-7, -2.5, 2.5, 7):
        c.line([(x, y), (x + lean, y - 9 + abs(lean) * 0.4)], 2.6, colour)


def root(c, colour=ORANGE, wide=8, tip=WHITE):
    leaves(c)
    c.ellipse(16, 18, wide, colour, 8)
    c.polygon([(16 - wide * 0.7, 22), (16 + wide * 0.7, 22), (16, 31)], tip if tip != WHITE else colour)


def stalks(c, colour=GREEN, foot=CREAM):
    for x, lean in ((11, -4), (16, 0), (21, 4)):
        c.line([(x, 29), (x + lean * 0.4, 16)], 4.4, foot)
        c.line([(x + lean * 0.4, 17), (x + lean * 1.6, 4)], 4, colour)


def onion(c, colour=(214, 160, 92)):
    c.polygon([(13, 12), (16, 2), (19, 12)], darker(colour, 0.2))
    c.ellipse(16, 19, 11, colour, 10)
    for x in (10.5, 16, 21.5):
        c.line([(16, 9.5), (x, 19), (16, 28.5)], 1, darker(colour, 0.25))


def cabbage(c, colour=(152, 196, 104)):
    c.ellipse(16, 18, 14, darker(colour, 0.25), 12)
    for x, y, radius in ((10, 18, 7.5), (22, 18, 7.5), (16, 14, 8.5)):
        c.ellipse(x, y, radius, colour)
    for x in (10, 16, 22):
        c.line([(16, 27), (x, 12)], 1.2, lighter(colour, 0.5))


def pumpkin(c, colour=ORANGE):
    c.rect(14, 3, 4, 7, GREEN_DARK, 1)
    for x, wide in ((7.5, 6), (24.5, 6), (12, 7), (20, 7), (16, 6.5)):
        c.ellipse(x, 18.5, wide, darker(colour, abs(x - 16) * 0.025), 10.5)


def pods(c, colour=(120, 176, 70), seed=(176, 216, 110)):
    for top in (6, 15):
        pod = [(3, top + 4), (10, top), (22, top + 1), (29, top + 7), (20, top + 10), (9, top + 9)]
        c.polygon(pod, colour)
        for x in (9, 14.5, 20):
            c.ellipse(x, top + 5.2, 2.7, seed)


def sprig(c, colour=GREEN_DARK, flower=None):
    c.line([(16, 30), (16, 5)], 1.8, WOOD_LIGHT)
    for y in range(7, 26, 5):
        for side in (-1, 1):
            c.ellipse(16 + side * 5, y + 2, 4.4, colour, 2)
    if flower:
        c.ellipse(16, 5, 3.6, flower)


def sunflower(c):
    c.line([(16, 31), (16, 14)], 2.4, GREEN_DARK)
    c.polygon(signs.star_points(16, 12, 11.5, 7, 12), GOLD)
    c.ellipse(16, 12, 6, WOOD_DARK)


# From the water

def fish(c, colour=SILVER):
    c.polygon([(22, 16), (31, 8), (29, 16), (31, 24)], darker(colour, 0.2))
    c.ellipse(13.5, 16, 12, colour, 7)
    c.ellipse(13.5, 19, 10, lighter(colour, 0.5), 3.4)
    c.polygon([(11, 10), (18, 4), (19, 10)], darker(colour, 0.2))
    c.ellipse(6.5, 14.5, 1.4, SHADE)


def net(c, thread=CREAM, rim=WOOD_LIGHT):
    for step in range(5):
        x = 5 + step * 5.5
        c.line([(x, 8), (16 + (x - 16) * 0.3, 29)], 1, thread)
        c.line([(5 + step * 2.2, 9 + step * 4.6), (27 - step * 2.2, 9 + step * 4.6)], 1, thread)
    c.ring(16, 8, 12, 2.6, rim, 180, 360)
    c.line([(4, 8), (28, 8)], 2.6, rim)


def rod(c):
    c.line([(4, 29), (25, 4)], 2.6, WOOD_LIGHT)
    c.line([(25, 4), (27, 20)], 1, WHITE)
    c.ring(25.5, 22, 2.4, 1.2, STEEL, -30, 200)


def worms(c, colour=(214, 130, 120)):
    for x, y in ((8, 8), (7, 17), (9, 26)):
        c.line([(x + step * 2.6, y + math.sin(step * 1.3) * 2.6) for step in range(7)], 2.8, colour)


def bowl(c, soup=ORANGE):
    c.line([(21, 12), (29, 2)], 2.2, STEEL)
    c.polygon([(2, 14), (30, 14), (24, 28), (8, 28)], WOOD_LIGHT)
    c.ellipse(16, 14, 14, WOOD_LIGHT, 4.4)
    c.ellipse(16, 14, 11.6, soup, 3)
    for x in (9, 15):
        c.line([(x, 9), (x + 2, 6), (x, 3)], 1.6, WHITE)


def coals(c):
    for x, y, radius in ((9, 22, 7), (23, 22, 7.4), (16, 12, 7.6)):
        c.polygon([(x - radius, y), (x - radius * 0.4, y - radius), (x + radius * 0.7, y - radius * 0.8), (x + radius, y + radius * 0.3),
                   (x + radius * 0.2, y + radius), (x - radius * 0.7, y + radius * 0.7)], (66, 62, 66))
        c.polygon([(x - radius * 0.4, y - radius), (x + radius * 0.7, y - radius * 0.8), (x, y)], (112, 108, 114))


def meat(c):
    for x, y in ((3.6, 25.6), (6.8, 28.8)):
        c.ellipse(x, y, 3, CREAM)
    c.line([(5, 27), (14, 18)], 3.8, CREAM)
    c.ellipse(19, 13, 10.5, (186, 82, 66), 9)
    c.ellipse(21, 11, 6, (216, 130, 104), 4.6)


# For mages, druids, smiths and miners

def staff(c, wood=WOOD_LIGHT, top=None):
    c.line([(6, 30), (22, 7)], 3, wood)
    if top:
        c.ellipse(24, 5.5, 5, top)
        c.ellipse(22.6, 4.2, 1.4, WHITE)
    else:
        c.ellipse(22.6, 6.4, 3, darker(wood))


def crook(c, wood=WOOD_LIGHT):
    c.line([(8, 30), (18, 11)], 3, wood)
    c.ring(22, 10, 6, 3, wood, 150, 400)


def thorns(c):
    staff(c, WOOD)
    for x, y, side in ((11, 23, -1), (14, 18.5, 1), (18, 13, -1), (21, 9, 1)):
        c.polygon([(x - 1.5, y), (x + 1.5, y), (x + side * 6, y - 4)], GREEN)


def pointed_hat(c, cloth=(76, 72, 150)):
    c.ellipse(16, 25, 14.5, darker(cloth, 0.2), 4.6)
    c.polygon([(6.5, 24), (13, 8), (22, 2), (20, 10), (25.5, 24)], cloth)
    c.rect(7, 20.5, 18.4, 3, GOLD)


def hood(c, cloth=(96, 116, 70)):
    for side in (-1, 1):
        c.line([(16 + side * 6, 10), (16 + side * 12, 3)], 2, CREAM)
        c.line([(16 + side * 9, 6.5), (16 + side * 13.5, 8)], 1.6, CREAM)
    c.polygon([(5, 29), (7, 13), (16, 5), (25, 13), (27, 29)], cloth)
    c.ellipse(16, 19, 6, SHADE, 8)


def candle(c):
    c.rect(12, 12, 8, 18, CREAM, 2)
    c.ellipse(16, 7.5, 3, ORANGE, 5)
    c.ellipse(16, 8.6, 1.4, GOLD_LIGHT, 2.6)


def barrel(c, wood=WOOD_LIGHT, mark=RED):
    c.rect(7, 4, 18, 25, wood, 6)
    for y in (8, 22):
        c.rect(6.4, y, 19.2, 2.4, IRON)
    c.ellipse(16, 16.5, 4, mark)


def fires(c):
    for x, size in ((8, 0.62), (24, 0.62), (16, 0.8)):
        part = Canvas(32, 32)
        t.flame(part, RED if size < 0.7 else ORANGE)
        c.add(part, x - 16 * size, 31 - 31 * size, scale=size)


def rivets(c):
    for x, y in ((9, 9), (21, 8), (15, 17), (8, 25), (23, 23)):
        c.rect(x - 1.3, y, 2.6, 7, STEEL)
        c.ellipse(x, y, 3.6, SILVER, 2.6)


def splint(c):
    for x in (10, 20):
        c.rect(x - 1.6, 3, 3.6, 27, WOOD_LIGHT, 1)
    for y in (8, 15, 22):
        c.rect(6, y, 20, 3.4, CREAM, 1.5)


def crate(c):
    c.rect(4, 8, 24, 21, WOOD_LIGHT, 1)
    for y in (8, 15, 22):
        c.rect(4, y, 24, 1.4, WOOD)
    c.line([(6, 27), (26, 10)], 2.4, WOOD)
    for x in (10, 16, 22):
        c.rect(x - 1.8, 3, 3.6, 6, RED, 1)


def dagger(c):
    c.polygon([(7, 23), (24, 4), (27, 3), (26, 7), (10, 26)], SILVER)
    c.line([(5, 19), (14, 28)], 2.6, GOLD)
    c.line([(8.5, 24.5), (4, 29)], 3.2, WOOD_DARK)


def hilt(c):
    c.rect(13.6, 10, 4.8, 18, WOOD, 2)
    for y in (13, 17, 21):
        c.rect(13.6, y, 4.8, 1.4, GOLD)
    c.rect(4, 6.5, 24, 4.4, GOLD, 2)
    c.ellipse(16, 28, 3.4, GOLD)


def fang(c):
    c.polygon([(9, 4), (23, 4), (22, 14), (14, 30), (12, 16)], CREAM)
    c.rect(7, 2, 18, 5, (196, 92, 88), 2.4)


# Found, and kept

def button(c, colour=GOLD):
    c.ellipse(16, 16, 12, colour)
    c.ring(16, 16, 9.4, 1.4, darker(colour, 0.25))
    for x, y in ((13, 13), (19, 13), (13, 19), (19, 19)):
        c.ellipse(x, y, 1.5, SHADE)


def pebble(c, colour=STEEL, pattern=None):
    c.ellipse(16, 18, 13, colour, 10)
    if pattern == "stripes":
        for x in (9, 15, 21):
            c.line([(x, 10), (x + 4, 26)], 2, lighter(colour, 0.6))
    elif pattern == "dots":
        for x, y in ((9, 15), (15, 12), (21, 16), (12, 21), (18, 22), (24, 20)):
            c.ellipse(x, y, 1.3, darker(colour, 0.5))
    elif pattern == "hole":
        c.drop(lambda d: d.ellipse(17, 17, 3.6, WHITE))


def egg(c, colour=(206, 96, 70)):
    c.ellipse(16, 18, 10.5, colour, 12.5)
    c.polygon([(16, 3), (23, 10), (9, 10)], colour)
    for x, y in ((12, 13), (19, 16), (13, 22), (20, 24)):
        c.ellipse(x, y, 2, lighter(colour, 0.5), 2.6)


def nest(c):
    for step in range(9):
        c.line([(4 + step, 20 + step % 3 * 3), (28 - step, 22 + step % 2 * 4)], 1.6, WOOD_LIGHT if step % 2 else WOOD)
    for x in (11, 16.5, 22):
        c.ellipse(x, 17, 3.8, (176, 214, 222), 5)


def key_ring(c):
    c.ring(16, 10, 8, 2.4, GOLD)
    for x, lean in ((10, -3), (16, 0), (22, 3)):
        c.line([(x, 17), (x + lean, 28)], 2.2, SILVER)
        c.rect(x + lean, 25, 4, 2, SILVER)


def vane(c):
    c.line([(16, 30), (16, 13)], 2.2, IRON)
    c.line([(4, 20), (28, 20)], 1.8, IRON)
    c.ellipse(15, 10, 6, GOLD, 4.4)
    c.polygon([(18, 8), (27, 2), (25, 12)], GOLD)
    c.polygon([(9, 10), (5, 8), (9, 6.5)], ORANGE)
    c.ellipse(10, 5.6, 3, GOLD)


def rainbow(c):
    t.marble(c, WHITE)
    for radius, colour in ((9, RED), (7, GOLD), (5, GREEN), (3, CYAN)):
        c.ring(16, 18, radius, 2, colour, 180, 360)
