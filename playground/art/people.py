"""Faces and figures, and the creatures that one meets."""
from dataclasses import dataclass

from art.draw import Canvas
from art.palette import (BLUE, BLUE_DARK, CREAM, CYAN, GOLD, GOLD_LIGHT, ORANGE, RED, RED_DARK, SHADE, SILVER, SKIN,
                         WHITE, WOOD, WOOD_DARK, WOOD_LIGHT, darker, lighter)
from art.recipes import symbol


@dataclass
class Look:
    woman: bool = False
    skin: tuple = SKIN
    hair: tuple = WOOD
    style: str = "short"  # short, long, bun, bald, hood, tail
    beard: str = ""  # full, moustache
    eyes: tuple = (74, 120, 90)
    clothes: tuple = BLUE
    trim: tuple = GOLD


def head(look):
    """A face on a canvas of 100 x 100 points, its chin at (50, 80)."""
    c = Canvas(100, 100)
    hair, skin = look.hair, look.skin
    if look.style == "long":
        c.ellipse(50, 46, 33, hair, 36)
        c.rect(17, 46, 66, 44, hair, 12)
    if look.style == "bun":
        c.ellipse(50, 12, 11, hair)
    if look.style == "tail":
        c.ellipse(74, 34, 12, hair)
        c.polygon([(74, 30), (90, 52), (82, 88), (72, 60)], hair)
    if look.style == "hood":
        c.ellipse(50, 46, 36, look.clothes, 42)
        c.ellipse(50, 51, 29, darker(look.clothes, 0.6), 34)
    c.rect(40, 66, 20, 26, darker(skin, 0.18), 5)
    for side in (-1, 1):
        if look.style not in ("long", "hood"):
            c.ellipse(50 + side * 26, 50, 5, darker(skin, 0.1), 7)
    c.ellipse(50, 47, 26, skin, 31)
    c.polygon([(25, 52), (75, 52), (62, 77), (50, 81), (38, 77)], skin)
    for side in (-1, 1):
        c.ellipse(50 + side * 17, 61, 6, (232, 140, 110, 70), 4)
        c.ellipse(50 + side * 11, 50, 5.4, WHITE, 3.8 if not look.woman else 4.4)
        c.ellipse(50 + side * 11, 50, 3, look.eyes)
        c.ellipse(50 + side * 11, 50, 1.6, SHADE)
        brow, thickness = (40.5, 1.8) if look.woman else (42, 3)
        c.line([(50 + side * 5.5, brow), (50 + side * 11, brow - 1.6), (50 + side * 17, brow + 0.8)], thickness,
               darker(hair if look.style != "bald" else WOOD, 0.3))
        if look.woman:
            c.line([(50 + side * 6, 47.5), (50 + side * 11, 45.4), (50 + side * 17.5, 48.5)], 1.5, SHADE)
    c.line([(50, 50), (48, 59.5), (51.5, 60.5)], 1.6, darker(skin, 0.4))
    if look.beard == "full":
        c.polygon([(25, 54), (34, 63), (50, 61), (66, 63), (75, 54), (68, 80), (50, 92), (32, 80)], hair)
    if look.beard:
        c.polygon([(50, 62), (62, 67), (50, 66.5), (38, 67)], darker(hair, 0.2))
    c.line([(44, 69.5), (50, 71), (56, 69.5)], 3 if look.woman else 2,
           (190, 70, 66) if look.woman else darker(skin, 0.55))
    if look.style not in ("bald", "hood"):
        fringe = [(23, 50), (22, 34), (30, 20), (44, 13), (60, 13), (72, 22), (78, 36), (77, 50)]
        part = [(71, 38), (60, 31), (47, 34), (36, 28), (30, 38)] if look.woman else [(70, 34), (52, 27), (34, 31)]
        c.polygon(fringe + part, hair)
        c.line([(34, 22), (46, 17), (58, 18)], 2.4, lighter(hair, 0.35))
    return c


def avatar(look, back=(126, 150, 160)):
    """Head and shoulders in a round picture."""
    def paint(c):
        scale = c.width / 100
        c.ellipse(c.width / 2, c.height / 2, c.width / 2, (lighter(back), darker(back, 0.4)))
        part = Canvas(100, 100)
        part.ellipse(50, 104, 45, look.clothes, 24)
        part.polygon([(34, 82), (66, 82), (50, 98)], look.trim)
        part.add(head(look))
        part.volume(0.25)
        part.rim(1.6)
        c.add(part, 0, 3 * scale, scale=scale)
        c.keep(lambda d: d.ellipse(c.width / 2, c.height / 2, c.width / 2, WHITE))
        c.ring(c.width / 2, c.height / 2, c.width / 2, 1.2, SHADE)
    return paint


def portrait(look, tool=None):
    """Somebody who stands before you, 250 x 400, with what he holds in both hands. His feet fade out: windows don't hide his end."""
    def paint(c):
        cloth, dark = look.clothes, darker(look.clothes, 0.3)
        c.polygon([(70, 190), (180, 190), (204, 400), (46, 400)], cloth)
        c.polygon([(112, 190), (138, 190), (150, 400), (100, 400)], dark)
        c.ellipse(125, 190, 66, cloth, 32)
        c.rect(70, 246, 110, 14, WOOD, 5)
        c.rect(114, 242, 22, 22, GOLD, 4)
        c.polygon([(96, 164), (154, 164), (125, 216)], look.trim)
        for side in (-1, 1):
            sleeve = [(125 + side * x, y) for x, y in ((50, 196), (62, 262), (58, 300), (30, 318))]
            c.line(sleeve, 36, darker(cloth, 0.25))
            c.line(sleeve, 32, darker(cloth, 0.08))
            c.line([(125 + side * 36, 303), (125 + side * 31, 333)], 8, look.trim)
        if tool:
            c.add(symbol(tool), 88, 262, scale=2.05)
        for side in (-1, 1):
            c.ellipse(125 + side * 20, 319, 13, lighter(look.skin, 0.1), 11)
            for y in (312, 319, 326):
                c.line([(125 + side * 18, y), (125 + side * 7, y - 1)], 6, lighter(look.skin, 0.2))
        c.add(head(look), 45, 8, scale=1.6)
        c.volume(0.22)
        c.rim(2)
        c.keep(lambda d: (d.rect(0, 0, 250, 340, WHITE), d.rect(0, 340, 250, 60, (WHITE + (255,), WHITE + (0,)))))
    return paint


# Creatures, on a canvas of 32 x 32 points

def wolf(c, fur=(128, 116, 108)):
    c.polygon([(5, 1), (12, 9), (20, 9), (27, 1), (28, 15), (31, 20), (24, 23), (19, 31), (13, 31), (8, 23), (1, 20),
               (4, 15)], fur)
    c.polygon([(16, 13), (21, 22), (18.5, 30), (13.5, 30), (11, 22)], lighter(fur, 0.5))
    for side in (-1, 1):
        c.polygon([(16 + side * x, y) for x, y in ((4, 15), (9, 12.5), (8.5, 16.5))], GOLD_LIGHT)
        c.polygon([(16 + side * x, y) for x, y in ((6, 8), (10, 4), (10, 10))], darker(fur, 0.5))
        c.polygon([(16 + side * x, y) for x, y in ((1, 27), (3.4, 26.5), (2, 30))], WHITE)
    c.ellipse(16, 24, 2.8, SHADE, 2)


def troll(c, skin=(124, 152, 92)):
    c.polygon([(1, 9), (8, 12), (8, 19)], skin)
    c.polygon([(31, 9), (24, 12), (24, 19)], skin)
    c.ellipse(16, 14, 11, skin, 12)
    c.rect(6, 15, 20, 15, skin, 6)
    c.rect(7.5, 9.5, 17, 3.4, darker(skin, 0.4), 1.5)
    for side in (-1, 1):
        c.ellipse(16 + side * 4.6, 14.5, 2.2, GOLD_LIGHT, 1.7)
        c.ellipse(16 + side * 4.6, 14.5, 0.9, SHADE)
        c.polygon([(16 + side * x, y) for x, y in ((4, 26), (7, 26), (6, 19.5))], CREAM)
    c.ellipse(16, 19.5, 3.6, darker(skin, 0.15), 2.8)
    c.line([(9, 26), (23, 26)], 1.8, SHADE)


def hen(c, feathers=CREAM):
    c.polygon([(1, 8), (8, 12), (13, 15), (7, 24)], darker(feathers, 0.25))
    c.ellipse(14, 20, 10.5, feathers, 8.5)
    c.polygon([(17, 16), (19, 6), (25, 6), (25, 17), (22, 22)], feathers)
    c.ellipse(22, 7.5, 4.4, feathers)
    for x in (19, 22, 25):
        c.ellipse(x, 2.8, 1.8, RED, 2.2)
    c.polygon([(26, 6.5), (31, 8.5), (26, 10)], ORANGE)
    c.ellipse(25.4, 12, 1.4, RED, 2)
    c.ellipse(23.4, 7, 0.9, SHADE)
    c.ellipse(12, 19, 5.4, darker(feathers, 0.16), 4)
    for x in (12, 17):
        c.line([(x, 28), (x, 31)], 1.4, ORANGE)


def shade(c, mist=(120, 130, 170)):
    c.polygon([(4, 31), (5, 12), (10, 4), (16, 2), (22, 4), (27, 12), (28, 31), (23, 26), (19.5, 31), (16, 26),
               (12.5, 31),
               (9, 26)], mist)
    c.ellipse(16, 13, 7.5, SHADE, 8)
    for x in (13, 19):
        c.ellipse(x, 12, 1.9, CYAN, 2.4)


def ember(c, fire=ORANGE):
    c.polygon([(16, 0.5), (19, 8), (25, 5), (25, 12), (30, 17), (27, 26), (20, 31), (12, 31), (5, 26), (2, 17), (7, 12),
               (8, 5),
               (13, 8)], fire)
    c.polygon([(16, 11), (23, 18), (21, 27), (16, 29.5), (11, 27), (9, 18)], GOLD_LIGHT)
    for side in (-1, 1):
        c.polygon([(16 + side * x, y) for x, y in ((1.5, 20), (6, 17.5), (5.4, 21.5))], SHADE)
    c.polygon([(12, 25), (20, 25), (16, 28)], RED_DARK)


def creature(*layers, back=(112, 104, 92)):
    """A creature's head in a round picture."""
    def paint(c):
        x = c.width / 2
        c.ellipse(x, x, x, (lighter(back), darker(back, 0.5)))
        c.add(symbol(*layers), c.width * 0.09, c.width * 0.09, scale=c.width * 0.82 / 36)
        c.ring(x, x, x, 1.2, SHADE)
    return paint


MEN = (Look(style="short", hair=(86, 56, 34)),
       Look(style="short", hair=(50, 42, 40), beard="full", eyes=(70, 96, 140)))
WOMEN = (Look(woman=True, style="long", hair=(140, 74, 40)),
         Look(woman=True, style="bun", hair=(60, 46, 44), eyes=(80, 130, 170)))

# Who lives in the world's towns, in portraits and on the map
FOLK = {
    "berta": Look(woman=True, style="bun", hair=(160, 96, 52), clothes=(170, 90, 70), trim=CREAM),
    "ilse": Look(woman=True, style="long", hair=(216, 208, 190), clothes=(70, 96, 140), trim=SILVER),
    "joss": Look(hair=(196, 130, 60), beard="full", clothes=(92, 110, 84)),
    "marta": Look(woman=True, style="tail", hair=(96, 60, 44), clothes=(112, 146, 84)),
    "marbles": Look(style="hood", clothes=(60, 70, 130), beard="moustache", hair=WOOD_DARK),
    "moss": Look(woman=True, style="bun", hair=(206, 204, 198), clothes=(84, 110, 62), trim=WOOD_LIGHT),
    "ned": Look(hair=(190, 186, 176), beard="full", clothes=(180, 140, 60), trim=BLUE_DARK),
    "oswin": Look(style="bald", hair=WOOD_DARK, beard="moustache", clothes=(86, 80, 78), trim=ORANGE),
    "tomas": Look(style="bald", hair=(206, 202, 194), beard="full", clothes=(120, 92, 130)),
}
SCOUNDRELS = {"thief": Look(style="hood", clothes=(74, 72, 84), beard="moustache", hair=WOOD_DARK),
              "wrestler": Look(woman=True, style="tail", clothes=(180, 150, 100), hair=(96, 60, 44))}

# Heroes in their round portraits: a bare head, on which the looks lie that they have chosen. With every ten levels
# their clothes grow richer. 1 comes from the south, 2 from the north

HERO_NECKS, HERO_SIZE = {False: (33, 50), True: (33, 52)}, 1  # by woman
HERO_SKINS = {False: (240, 196, 158), True: (248, 210, 178)}


def bare_head(canvas, x, y, size, colour):
    """(x, y): the lower end of its neck."""
    canvas.line([(x, y), (x, y - 10 * size)], 9 * size, darker(colour, 0.15))
    canvas.ellipse(x + 2 * size, y - 24 * size, 15 * size, colour, 17 * size)
    canvas.ellipse(x - 4 * size, y - 22 * size, 3 * size, darker(colour, 0.2), 4 * size)


def hero(woman, clothes, trim, back, age):
    def paint(c):
        x, y = HERO_NECKS[woman]
        c.ellipse(35, 35, 35, (lighter(back), darker(back, 0.4)))
        bust = Canvas(70, 70)
        bust.ellipse(x, y + 21, 26 if woman else 31, clothes, 23)
        for row in range(age):
            bust.ring(x, y - 10, 14 + row * 4.5, 1.8, trim, 45, 135)
        bust.volume(0.25)
        bust.rim(1)
        head = Canvas(70, 70)
        bare_head(head, x, y, HERO_SIZE, HERO_SKINS[woman])
        head.volume(0.3)
        head.rim(0.9)
        for part in (bust, head):
            c.add(part)
        c.keep(lambda d: d.ellipse(35, 35, 35, WHITE))
    return paint


HEROES = {f"static/data/gui/avatar/{gender}_kind{kind}_{age}.png": (70, 70, hero(woman, clothes, trim, back, age))
          for gender, woman in (("male", False), ("female", True))
          for kind, clothes, trim, back in ((1, RED_DARK, GOLD, (190, 130, 90)), (2, BLUE_DARK, SILVER, (110, 146, 176)))
          for age in (1, 2, 3, 4)}
