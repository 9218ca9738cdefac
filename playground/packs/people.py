"""People: their joints, how they move, and what they look like with and without clothes."""
import math

from art import palette as p
from art.draw import Canvas
from art.people import HERO_NECKS, HERO_SIZE, bare_head
from packs.beasts import finish
from packs.rigs import CENTRE, CHARGE, CONTACT, EFFECT, GUARD, NAMED_CHARGE, Key, Part, Rig

WEAPON = (150, 150)  # its middle is where the hand holds it

# The right side is the near one. "l" and "r" tell the two of a pair apart. Sleeves and trousers lie over what comes out of them.
RIG = Rig(80, [
    Part("shadow", "ground", (0, 0), (70, 14), (35, 7)),
    Part("forearml", "arml", (0, -25), (24, 38), (12, 8), 22),
    Part("arml", "body", (5, 37), (24, 40), (12, 10), 14),
    Part("handl", "forearml", (0, -23), (16, 18), (8, 5)),
    Part("weapon2", "handl", (0, -5), WEAPON, (75, 75), 0, True),
    Part("shoulderl", "body", (5, 37), (28, 24), (14, 11), 14),
    Part("shinl", "legl", (0, -36), (26, 48), (13, 8), -14),
    Part("footl", "shinl", (0, -35), (32, 30), (11, 19), 4),
    Part("legl", "", (4, 0), (26, 54), (13, 9), 10),
    Part("shinr", "legr", (0, -36), (26, 48), (13, 8), -8),
    Part("footr", "shinr", (0, -35), (32, 30), (11, 19), 14),
    Part("legr", "", (-3, 0), (26, 54), (13, 9), -6),
    Part("hip", "", (0, 0), (64, 86), (32, 14)),
    Part("body", "", (0, 4), (48, 60), (24, 54)),
    Part("head", "body", (2, 46), (64, 66), (30, 54)),
    Part("forearmr", "armr", (0, -25), (24, 38), (12, 8), 26),
    Part("armr", "body", (-4, 36), (24, 40), (12, 10), -10),
    Part("weapon1", "handr", (0, -5), WEAPON, (75, 75), 0, True),
    Part("handr", "forearmr", (0, -23), (16, 18), (8, 5)),
    Part("shoulderr", "body", (-4, 36), (28, 24), (14, 11), -10),
])
# For those whose weapon is part of them: only what is put into a hand is laid out by its middle.
ARMED = Rig(RIG.height, [part._replace(centred=False) for part in RIG.parts])
SIZES = {part.name.removesuffix("l").removesuffix("r") if part.name[-1] in "lr" else part.name: part for part in RIG.parts}
COVERED = ("body", "hip", "arm", "forearm", "hand", "leg", "shin", "foot", "head", "shoulder")
DECORATED = [part.name for part in RIG.parts if part.name != "shadow"]

# Movements

STAND = {}
READY = {"legl": 14, "shinl": -14, "legr": -16, "shinr": -6, "body": -4, "armr": 20, "forearmr": 40, "arml": 30,
         "forearml": 40, "y": -3}
BREATH = {**STAND, "body": -1.5, "armr": 3, "arml": 3, "y": -1}
KNEEL = {"legl": 74, "shinl": -78, "legr": -14, "shinr": -76, "y": -34, "body": -10, "head": -10, "armr": 20, "arml": 10}
FALL = {"turn": 46, "y": -38, "x": -22, "legl": 34, "shinl": -14, "legr": 44, "shinr": -30, "armr": 30, "arml": 50}
DEAD = {"turn": 88, "y": -68, "x": -40, "armr": 6, "forearmr": -20, "arml": -10, "forearml": -16, "head": 12, "legl": -8, "legr": 6}


def blow(back, hit):
    """Swings back, strikes, and returns."""
    return [Key(0, READY, CHARGE | NAMED_CHARGE), Key(8, {**READY, **back, "x": -6}),
            Key(12, {**READY, **hit, "x": 18}, CONTACT | EFFECT), Key(16, {**READY, **hit, "x": 16}), Key(25, STAND)]


def spell(raised):
    return [Key(0, STAND, CHARGE | NAMED_CHARGE), Key(10, {**STAND, **raised, "head": 10}), Key(16, {**STAND, **raised, "x": 3}, EFFECT),
            Key(18, {**STAND, "armr": 70, "arml": 80, "forearmr": 10, "forearml": 10, "body": -8}, CONTACT), Key(28, STAND)]


def still(pose, count=2):
    return [Key(0, pose), Key(count - 1, pose)]


ACTIONS = {
    "idle": [Key(0, STAND), Key(22, BREATH), Key(45, STAND)],
    "userinfo": [Key(0, STAND), Key(26, {**BREATH, "head": 4}), Key(52, STAND)],
    "stun": [Key(0, STAND), Key(8, {"body": 14, "head": 16, "arml": 30, "armr": -20, "x": -6}), Key(16, {"body": -16, "head": -20, "y": -4})],
    "stun_loop": [Key(0, {"body": -16, "head": -20, "y": -4}), Key(14, {"body": -10, "head": -10, "y": -4, "x": 2}),
                  Key(28, {"body": -16, "head": -20, "y": -4})],
    "body_rest": still(DEAD),
    "enter": [Key(0, {**READY, "x": -90, "y": 30}), Key(9, {**READY, "x": 0, "y": -14}, CENTRE), Key(18, STAND)],
    "escape": [Key(0, STAND), Key(6, {**READY, "body": 10, "y": -8}), Key(20, {**READY, "x": -190, "y": 24})],
    "attack": blow({"armr": 150, "forearmr": 50, "body": 10}, {"armr": 62, "forearmr": -10, "body": -18}),
    "attack_1": blow({"armr": 150, "forearmr": 50, "body": 10}, {"armr": 62, "forearmr": -10, "body": -18}),
    "attack_2": blow({"armr": -50, "forearmr": 30, "body": 8}, {"armr": 90, "forearmr": -20, "body": -14}),
    "attack_3": blow({"armr": 160, "arml": 150, "forearmr": 20, "forearml": 20, "body": 16, "y": 10},
                     {"armr": 50, "arml": 60, "forearmr": 0, "forearml": 0, "body": -26, "y": -12}),
    "spell": spell({"armr": 140, "forearmr": 10, "arml": 40}),
    "spell_7": spell({"armr": 150, "arml": 150, "forearmr": 0, "forearml": 0}),
    "wound_1": [Key(0, STAND), Key(4, {"body": 16, "head": 14, "armr": 30, "arml": 40, "x": -8}), Key(16, STAND)],
    "wound_2": [Key(0, STAND), Key(4, {"body": -30, "head": -16, "armr": 50, "arml": 40, "y": -8, "x": -4}), Key(18, STAND)],
    "block": [Key(0, READY), Key(5, {**READY, "arml": 80, "forearml": 60, "body": 4}, GUARD), Key(10, {**READY, "arml": 76, "forearml": 58, "x": -4}),
              Key(18, STAND)],
    "dodge": [Key(0, READY), Key(6, {**READY, "body": 30, "head": -10, "x": -24, "y": -10}, GUARD), Key(18, STAND)],
    "reserve": [Key(0, STAND), Key(12, {**STAND, "armr": 40, "forearmr": 60, "arml": 40, "forearml": 60})],
    "reserve_loop": still({**STAND, "armr": 40, "forearmr": 60, "arml": 40, "forearml": 60}),
    "die": [Key(0, STAND), Key(8, KNEEL), Key(13, KNEEL), Key(18, FALL), Key(24, DEAD), Key(30, DEAD)],
    "mount_die": [Key(0, {**READY, "y": 40}), Key(12, KNEEL), Key(22, STAND)],
}
WALK = [Key(0, {"legl": 22, "legr": -22, "shinl": 6, "armr": 18, "arml": -18}), Key(8, {"legl": -22, "legr": 22, "shinr": 6, "armr": -18, "arml": 18}),
        Key(16, {"legl": 22, "legr": -22, "shinl": 6, "armr": 18, "arml": -18})]

# Looks

LIMBS = {"arm": (26, 11), "forearm": (24, 9), "leg": (37, 14), "shin": (36, 11)}  # length and thickness


def new(part):
    return Canvas(*SIZES[part].size)


def limb(part, colour, thicker=0, cuff=None, length=1.0):
    """A tube between two joints; cuff colours its lower end. Where the next part goes on, it has no line."""
    canvas = new(part)
    x, y = SIZES[part].joint
    reach, thickness = LIMBS[part]
    thickness += thicker
    end = y + reach * length
    canvas.line([(x, y), (x, end)], thickness, colour)
    if length < 1 or cuff:
        canvas.drop(lambda c: c.rect(0, end, c.width, c.height, p.SHADE))
    if cuff:
        canvas.rect(x - thickness / 2 - 0.5, end - 4, thickness + 1, 4, cuff, 1)

    def joined(seam):
        seam.rect(0, 0, canvas.width, y, p.SHADE)
        seam.rect(0, end, canvas.width, 0 if length < 1 or cuff else canvas.height, p.SHADE)
    return finish(canvas, joined, 0.1)


def torso(colour, width=26, belt=None, details=None):
    canvas = new("body")
    x, y = SIZES["body"].joint
    outline = [(x - width * 0.42, y + 3), (x + width * 0.42, y + 3), (x + width * 0.55, y - 36), (x + width * 0.3, y - 45),
               (x - width * 0.3, y - 45), (x - width * 0.58, y - 36)]
    canvas.polygon(outline, colour)
    if details:
        details(canvas, x, y)
        canvas.keep(lambda c: c.polygon(outline, p.SHADE))
    if belt:
        canvas.rect(x - width * 0.46, y - 3, width * 0.92, 6, belt)
    return finish(canvas, light=0.2)


def hips(colour, skirt=0, trim=None):
    """skirt: how far it reaches below the hips."""
    canvas = new("hip")
    x, y = SIZES["hip"].joint
    foot, wide = y + 8 + skirt, 12 + skirt / 7
    canvas.polygon([(x - 11, y - 8), (x + 11, y - 8), (x + wide, foot), (x - wide, foot)], colour)
    for fold in (-0.45, 0.1, 0.55) if skirt > 20 else ():
        canvas.line([(x + wide * fold * 0.8, y + 14), (x + wide * fold, foot - 2)], 1.2, p.darker(colour, 0.3))
    if trim:
        canvas.rect(x - wide, foot - 4, 2 * wide, 4, trim)
    return finish(canvas, None if skirt else lambda seam: seam.rect(0, y, canvas.width, canvas.height, p.SHADE), 0.1)


def foot(colour, shaft=None):
    """shaft: the colour of a boot's upper end."""
    canvas = new("foot")
    x, y = SIZES["foot"].joint
    canvas.polygon([(x - 6, y - 5), (x + 6, y - 5), (x + 8, y + 1), (x + 15, y + 3), (x + 18, y + 6), (x + 18, y + 9), (x - 7, y + 9)], colour)
    if not shaft:
        return finish(canvas, lambda seam: seam.rect(0, 0, canvas.width, y - 3, p.SHADE), 0.15)
    canvas.rect(x - 7, y - 15, 14, 15, colour, 1)
    canvas.rect(x - 7.5, y - 16, 15, 4, shaft, 1)
    canvas.rect(x - 7, y + 7, 25, 2.5, p.SHADE, 1)
    return finish(canvas, light=0.15)


def hand(colour, thicker=0):
    """A fist with its thumb in front."""
    canvas = new("hand")
    x, y = SIZES["hand"].joint
    canvas.ellipse(x, y + 4, 5 + thicker / 2, colour, 6 + thicker / 2)
    canvas.line([(x + 3, y + 1), (x + 5, y + 5)], 3.4, colour)
    return finish(canvas, lambda seam: seam.rect(0, 0, canvas.width, y, p.SHADE), 0.1)


def shoulder(colour, edge=p.GOLD):
    canvas = new("shoulder")
    x, y = SIZES["shoulder"].joint
    canvas.ellipse(x, y, 11, edge, 9)
    canvas.ellipse(x, y - 1, 9, colour, 7.5)
    return finish(canvas)


def skin(colour, woman=False):
    """part -> picture, and "head" in its three variants."""
    pictures = {part: limb(part, colour) for part in LIMBS}
    pictures |= {"hand": hand(colour), "foot": foot(colour), "hip": hips(colour), "body": torso(colour, 23 if woman else 26)}
    return pictures, on_head(lambda canvas, x, y, size: bare_head(canvas, x, y, size, colour), woman)


def on_head(paint, woman=False, line=0.9):
    """Pictures 0 and 1 are worn by the figure, 2 is the portrait."""
    small = new("head")
    paint(small, *SIZES["head"].joint, 1)
    portrait = Canvas(100, 90)
    # The frame of a portrait shows 38 x 50 points of it: from `cut` on, at `place`.
    cut, place = ((44, 34), (15, 5)) if woman else ((50, 20), (17, 0))
    neck = HERO_NECKS[woman]
    paint(portrait, neck[0] - place[0] + cut[0], neck[1] - place[1] + cut[1], HERO_SIZE)
    small, portrait = finish(small, line=line), finish(portrait, line=line)
    return [small, small, portrait]


def face(merry=False, woman=False):
    def paint(canvas, x, y, size):
        for eye in (4, 12):
            canvas.ellipse(x + eye * size, y - 25.5 * size, 2.8 * size, p.WHITE, 3 * size)
            canvas.ellipse(x + (eye + 0.7) * size, y - 25.3 * size, 1.8 * size, (60, 80, 110) if woman else (70, 50, 34), 2.3 * size)
            canvas.line([(x + (eye - 2.6) * size, y - 28.4 * size), (x + eye * size, y - 29.2 * size), (x + (eye + 2.8) * size, y - 28.2 * size)], 1 * size, p.SHADE)
            canvas.line([(x + (eye - 3) * size, y - 32 * size), (x + (eye + 3) * size, y - 32.6 * size)], (1 if woman else 1.7) * size, p.WOOD_DARK)
        canvas.line([(x + 9.5 * size, y - 24 * size), (x + 11.5 * size, y - 19.5 * size), (x + 9 * size, y - 19 * size)], 1 * size, (186, 126, 96))
        lips = (196, 74, 74) if woman else (156, 88, 70)
        if merry:
            canvas.ring(x + 8 * size, y - 18 * size, 4.6 * size, 1.6 * size, lips, 20, 160)
        else:
            canvas.line([(x + 5.5 * size, y - 14 * size), (x + 8 * size, y - 13.4 * size), (x + 11 * size, y - 14.2 * size)], 1.5 * size, lips)
    return on_head(paint, woman, line=0)


def hair(colour, length=0, woman=False):
    """Nearly white in the portrait, where the game paints it."""
    return on_head(hairstyle(colour, length), woman)[:2] + on_head(hairstyle((240, 236, 230), length), woman)[2:]


def hairstyle(colour, length):
    """length: from the ear down."""
    def paint(canvas, x, y, size):
        if length:
            end = y + (length - 28) * size
            canvas.polygon([(x - 16 * size, y - 28 * size), (x - 4 * size, y - 28 * size), (x - 6 * size, end), (x - 13 * size, end + 2 * size),
                            (x - 19 * size, end - 2 * size)], colour)
        canvas.polygon([(x + math.cos(angle) * 17 * size + 1 * size, y - 26 * size - math.sin(angle) * 17.5 * size)
                        for angle in (step * math.pi / 12 for step in range(2, 15))] + [(x - 6 * size, y - 26 * size), (x + 1 * size, y - 33 * size)], colour)
    return paint


def cap(colour, crest=None):
    def paint(canvas, x, y, size):
        canvas.polygon([(x + 2 * size + math.cos(step * math.pi / 12) * 18 * size, y - 30 * size - math.sin(step * math.pi / 12) * 16 * size)
                        for step in range(13)], colour)
        canvas.rect(x - 17 * size, y - 33.5 * size, 38 * size, 4.5 * size, crest or p.darker(colour), 2 * size)
    return on_head(paint)


def pointed_hat(colour, band=p.GOLD):
    def paint(canvas, x, y, size):
        canvas.ellipse(x + 2 * size, y - 33 * size, 24 * size, p.darker(colour, 0.2), 5 * size)
        canvas.polygon([(x - 13 * size, y - 34 * size), (x - 6 * size, y - 50 * size), (x - 12 * size, y - 54 * size), (x + 6 * size, y - 52 * size),
                        (x + 17 * size, y - 34 * size)], colour)
        canvas.rect(x - 13 * size, y - 38 * size, 30 * size, 4 * size, band)
    return on_head(paint)


def neighbour(look):
    """The head of somebody from the towns, as his portrait has it."""
    def paint(canvas, x, y, size):
        if look.style == "bun":
            canvas.ellipse(x - 11 * size, y - 43 * size, 7 * size, look.hair)
        if look.style == "tail":
            canvas.polygon([(x - 12 * size, y - 34 * size), (x - 22 * size, y - 28 * size), (x - 22 * size, y - 2 * size), (x - 12 * size, y - 18 * size)],
                           look.hair)
        if look.beard == "full":
            canvas.polygon([(x - 6 * size, y - 22 * size), (x + 3 * size, y - 18 * size), (x + 16 * size, y - 18 * size), (x + 16 * size, y - 8 * size),
                            (x + 9 * size, y - 1 * size), (x, y - 5 * size)], look.hair)
            canvas.line([(x + 7 * size, y - 13 * size), (x + 13 * size, y - 13.5 * size)], 1.6 * size, (150, 80, 66))
        elif look.beard:
            canvas.line([(x + 4 * size, y - 16 * size), (x + 10 * size, y - 18 * size), (x + 16 * size, y - 16 * size)], 3 * size, look.hair)
        if look.style not in ("bald", "hood"):
            hairstyle(look.hair, 34 if look.style == "long" else 0)(canvas, x, y, size)
        if look.style == "hood":
            hood(canvas, x, y, size, look.clothes)
    return on_head(paint, look.woman)


def hood(canvas, x, y, size, colour):
    canvas.polygon([(x + 2 * size + math.cos(step * math.pi / 12) * 19 * size, y - 26 * size - math.sin(step * math.pi / 12) * 19 * size)
                    for step in range(13)] + [(x - 18 * size, y - 4 * size), (x - 8 * size, y - 6 * size), (x - 8 * size, y - 24 * size)], colour)


def antlers(colour):
    """A hood with two short antlers."""
    def paint(canvas, x, y, size):
        for side in (-1, 1):
            canvas.line([(x + (2 + side * 8) * size, y - 40 * size), (x + (2 + side * 15) * size, y - 52 * size)], 2.4 * size, p.CREAM)
            canvas.line([(x + (2 + side * 11) * size, y - 46 * size), (x + (2 + side * 18) * size, y - 45 * size)], 2 * size, p.CREAM)
        hood(canvas, x, y, size, colour)
    return on_head(paint)
