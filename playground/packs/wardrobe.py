"""What people wear and hold. An outfit is the pictures of the parts that it covers."""
from art import palette as p
from art.draw import Canvas
from art.people import HERO_SKINS
from packs.people import WEAPON, antlers, cap, face, finish, foot, hair, hand, hips, limb, pointed_hat, shoulder, skin, torso

LEATHER, WOOL, GREEN = (132, 92, 58), (98, 104, 132), (104, 132, 78)


def rings(canvas, x, y):
    for row in range(9):
        for column in range(-3, 4):
            canvas.ring(x + column * 4.6 + row % 2 * 2.3, y - 2 - row * 4.6, 2.4, 0.9, p.lighter(p.STEEL, 0.5))


def lacing(canvas, x, y):
    canvas.polygon([(x - 4, y - 45), (x + 6, y - 45), (x + 1, y - 30)], p.CREAM)
    canvas.line([(x + 1, y - 30), (x + 1, y - 4)], 1.2, p.WOOD_DARK)


def ribs(canvas, x, y):
    """The edges of a breastplate."""
    canvas.line([(x, y - 42), (x, y - 6)], 1.4, p.WHITE)
    for row in range(3):
        canvas.line([(x - 11, y - 14 - row * 8), (x, y - 10 - row * 8), (x + 11, y - 14 - row * 8)], 1, p.darker(p.SILVER))


def gown(cloth, trim):
    """Reaches down to the feet."""
    return {"body": torso(cloth, 30, trim, lacing), "arm": limb("arm", cloth, 5), "forearm": limb("forearm", cloth, 6, trim, 0.9),
            "hip": hips(cloth, 56, trim), "leg": limb("leg", cloth, 4), "shin": limb("shin", cloth, 4, trim, 0.8)}


def shirt(colour, trousers=None, belt=LEATHER, sleeves=0.8):
    """trousers None: only the upper half."""
    outfit = {"body": torso(colour, 29, belt, lacing), "arm": limb("arm", colour, 3, length=sleeves)}
    if trousers:
        outfit |= {"hip": hips(trousers), "leg": limb("leg", trousers, 2), "shin": limb("shin", trousers, 2, length=0.9)}
    return outfit


CLOTHES = {
    "mail": lambda: {"body": torso(p.STEEL, 31, LEATHER, rings), "arm": limb("arm", p.STEEL, 4, p.GOLD_DARK, 0.7),
                     "hip": hips(p.STEEL, 8), "leg": limb("leg", LEATHER, 2), "shin": limb("shin", LEATHER, 2)},
    "robe": lambda: gown(p.VIOLET, p.GOLD),
    "trousers": lambda: {"hip": hips(WOOL), "leg": limb("leg", WOOL, 3), "shin": limb("shin", WOOL, 3, p.darker(WOOL), 0.9)},
    "boots": lambda: {"foot": foot(p.WOOD, p.WOOD_LIGHT)},
    "gloves": lambda: {"hand": hand(LEATHER, 2), "forearm": limb("forearm", LEATHER, 3, length=1.0)},
    "shoulders": lambda: {"shoulder": shoulder(p.STEEL)},
    "cap": lambda: {"head": cap(p.STEEL, p.GOLD_DARK)},
    "watchman_mail": lambda: {**CLOTHES["mail"](), "body": torso((112, 124, 150), 31, LEATHER, rings)},
    "plate": lambda: {"body": torso(p.SILVER, 33, p.GOLD, ribs), "arm": limb("arm", p.SILVER, 5, p.GOLD, 0.8), "hip": hips(p.SILVER, 6),
                      "leg": limb("leg", p.SILVER, 4), "shin": limb("shin", p.SILVER, 4, p.GOLD)},
    "star_robe": lambda: gown(p.BLUE_DARK, p.SILVER), "archmage_robe": lambda: gown(p.RED_DARK, p.GOLD),
    "moss_coat": lambda: gown((84, 110, 62), LEATHER),
    "gauntlets": lambda: {"hand": hand(p.STEEL, 3), "forearm": limb("forearm", p.STEEL, 4, p.GOLD)},
    "silk_gloves": lambda: {"hand": hand(p.CYAN, 1), "forearm": limb("forearm", p.CYAN, 2)},
    "fur_boots": lambda: {"foot": foot(LEATHER, p.CREAM)}, "bark_shoulders": lambda: {"shoulder": shoulder(p.WOOD, GREEN)},
    "watchman_helmet": lambda: {"head": cap((112, 124, 150), p.SILVER)}, "pointed_hat": lambda: {"head": pointed_hat((76, 72, 150))},
    "antler_hood": lambda: {"head": antlers((96, 116, 70))},
    "male_default_body": lambda: shirt(p.PARCHMENT_DARK, WOOL),
    "female_default_body": lambda: {**shirt(p.PARCHMENT_LIGHT, belt=p.RED), "hip": hips(GREEN, 34)},
}


def held(paint):
    """A weapon; the hand holds it in the middle of the picture, and it points forwards."""
    canvas = Canvas(*WEAPON)
    paint(canvas, WEAPON[0] / 2, WEAPON[1] / 2)
    return finish(canvas)


def sword(blade, length, guard=p.GOLD):
    def paint(canvas, x, y):
        canvas.polygon([(x + 5, y - 3), (x + length - 7, y - 3), (x + length, y), (x + length - 7, y + 3), (x + 5, y + 3)], blade)
        canvas.line([(x + 6, y - 0.5), (x + length - 8, y - 0.5)], 1, p.WHITE)
        canvas.rect(x + 3, y - 8, 4, 16, guard, 2)
        canvas.rect(x - 8, y - 2, 12, 4, p.WOOD, 2)
    return paint


def staff(wood, top=None):
    def paint(canvas, x, y):
        canvas.line([(x - 50, y), (x + 50, y)], 4.5, wood)
        canvas.ellipse(x + 54, y, 7, top or p.darker(wood))
        if top:
            canvas.ellipse(x + 52, y - 2, 2, p.WHITE)
    return paint


def crook(canvas, x, y):
    canvas.line([(x - 40, y), (x + 46, y)], 4, p.WOOD_LIGHT)
    canvas.ring(x + 46, y - 9, 11, 4, p.WOOD_LIGHT, -100, 90)


def axe(canvas, x, y):
    canvas.line([(x - 24, y), (x + 54, y)], 4.5, p.WOOD_LIGHT)
    canvas.polygon([(x + 38, y - 2), (x + 34, y - 20), (x + 46, y - 25), (x + 58, y - 20), (x + 52, y - 2)], p.SILVER)
    canvas.polygon([(x + 40, y + 2), (x + 38, y + 10), (x + 52, y + 10), (x + 52, y + 2)], p.STEEL)


def tower_shield(canvas, x, y):
    canvas.rect(x - 23, y - 38, 46, 76, p.STEEL, 8)
    canvas.rect(x - 20, y - 35, 40, 70, p.RED_DARK, 6)
    canvas.rect(x - 2, y - 35, 4, 70, p.SILVER)
    canvas.ellipse(x, y, 8, p.GOLD)


def shield(canvas, x, y):
    """Seen from the front; the hand is behind it."""
    canvas.ellipse(x, y, 25, p.STEEL, 30)
    canvas.ellipse(x, y, 22, p.WOOD_LIGHT, 27)
    canvas.rect(x - 2, y - 27, 4, 54, p.WOOD)
    canvas.ellipse(x, y, 7, p.STEEL)


WEAPONS = {"sword": sword(p.SILVER, 46), "long_sword": sword((206, 222, 240), 62, p.BLUE), "axe": axe, "shield": shield,
           "greatsword": sword((206, 222, 240), 74, p.RED_DARK), "staff": staff(p.WOOD_LIGHT), "star_staff": staff(p.WOOD_LIGHT, p.CYAN),
           "thorn_staff": staff(p.WOOD, GREEN), "crook": crook, "tower_shield": tower_shield}
SHIELDS = {"shield", "tower_shield"}

HAIR = {"man_hair1": ((110, 70, 40), 0), "man_hair2": ((210, 170, 90), 34), "woman_hair1": ((150, 80, 40), 20),
        "woman_hair2": ((70, 46, 34), 40)}


def look(name):
    """part -> picture, and the three variants of the head."""
    who, kind = name.split("_")
    woman = who == "woman"
    if kind == "skin":
        return skin(HERO_SKINS[woman], woman)
    return {}, face(kind.endswith("2"), woman) if kind.startswith("face") else hair(*HAIR[name], woman)
