"""Animals and dragons: how they are built, drawn and move."""
import math
from typing import NamedTuple

from art import palette as p
from art.draw import Canvas
from packs.rigs import CENTRE, CHARGE, CONTACT, EFFECT, GUARD, NAMED_CHARGE, Key, Part, Rig


class Beast(NamedTuple):
    """Lengths in points; coat and belly are colours."""
    coat: tuple
    belly: tuple
    length: float = 62
    depth: float = 26
    leg: float = 40
    neck: float = 22
    head: float = 24
    rise: float = 35  # of the neck, in degrees above the back
    tail: float = 34
    mane: tuple = None
    horns: tuple = None
    wings: tuple = None
    hooves: tuple = None

    def scaled(self, factor):
        return self._replace(**{name: getattr(self, name) * factor for name in ("length", "depth", "leg", "neck", "head", "tail")})


WOLF = Beast((122, 112, 104), (176, 168, 156), depth=29, leg=35).scaled(1.5)
GREY_WOLF = WOLF._replace(coat=(168, 172, 180), belly=(214, 216, 222), mane=(196, 200, 208)).scaled(1.13)
HORSE = Beast((150, 92, 52), (176, 118, 74), 92, 38, 76, 50, 40, 52, 56, mane=(66, 40, 26), hooves=p.WOOD_DARK)
WHITE_HORSE = HORSE._replace(coat=(232, 228, 220), belly=(246, 244, 240), mane=(206, 200, 190))
EMBER = Beast((190, 64, 44), (236, 178, 92), 78, 38, 40, 44, 36, 58, 84, horns=p.CREAM, wings=(226, 112, 52))
EMBER_DRAKE = EMBER._replace(coat=(160, 40, 44), wings=(214, 86, 50)).scaled(1.3)
TIDE = EMBER._replace(coat=(62, 116, 178), belly=(196, 220, 226), wings=(120, 180, 216))
TIDE_DRAKE = TIDE._replace(coat=(44, 84, 150), wings=(92, 152, 206)).scaled(1.3)
MOSS = EMBER._replace(coat=(108, 136, 70), belly=(214, 206, 150), wings=(160, 176, 96))
MOSS_DRAKE = MOSS._replace(coat=(84, 104, 56), wings=(136, 146, 80)).scaled(1.3)
WILD_DRAKE = EMBER._replace(coat=(70, 120, 130), belly=(190, 210, 180), wings=(96, 160, 170)).scaled(1.2)


def rig(beast, prefix=""):
    """Facing right, like everybody."""
    b, upper, lower = beast, beast.leg * 0.52, beast.leg * 0.5
    back, front = -b.length * 0.36, b.length * 0.36
    thick = b.depth * 0.5

    def leg(name, x, rest, bend):
        return [Part(name, "", (x, -b.depth * 0.12), picture_size(upper, thick), (thick, thick), rest),
                Part(f"{name}_low", name, (0, -upper), picture_size(lower, thick), (thick, thick), bend)]

    wings = lambda name, x: [Part(name, "barrel", (x, b.depth * 0.42), (round(b.length * 1.3), round(b.length * 1.1)),
                                  (round(b.length * 1.2), round(b.length)), 0)] if b.wings else []
    parts = [Part("shadow", "ground", (0, 0), (round(b.length * 1.5), 16), (round(b.length * 0.75), 8))]
    parts += leg("hind_far", back + 8, -8, 14) + leg("fore_far", front + 4, 6, -4) + wings("wing_far", 8)
    parts += [
        Part("tail", "barrel", (-b.length * 0.46, b.depth * 0.2), picture_size(b.tail, thick), (thick, thick), -52),
        Part("neck", "barrel", (b.length * 0.38, b.depth * 0.16), picture_size(b.neck, b.depth * 0.7), (b.depth * 0.7, b.depth * 0.7), 90 + b.rise),
        Part("barrel", "", (0, 0), (round(b.length + 16), round(b.depth + 16)), (b.length / 2 + 8, b.depth / 2 + 8)),
        Part("head", "neck", (0, -b.neck), (round(b.head * 2.2), round(b.head * 2)), (b.head * 0.7, b.head), -90 - b.rise),
    ] + leg("hind", back, 6, 10) + leg("fore", front, -4, -2) + wings("wing", 0)
    return Rig(b.leg, [part._replace(name=prefix + part.name, parent=part.parent if part.parent in ("", "ground") else prefix + part.parent) for part in parts])


def picture_size(reach, thickness):
    return round(thickness * 2), round(reach + thickness * 2)


def pictures(beast, prefix=""):
    b = beast
    far = {name: p.darker(colour, 0.25) for name, colour in (("coat", b.coat), ("wings", b.wings)) if colour}
    thick = b.depth * 0.5
    result = {"shadow": shadow(b.length * 1.5)}
    for name, coat in (("hind_far", far["coat"]), ("fore_far", far["coat"]), ("hind", b.coat), ("fore", b.coat)):
        width = b.depth * (0.42 if "hind" in name else 0.34)
        result[name] = limb(b.leg * 0.52, thick, coat, width, width * 0.66, goes_on=True)
        result[f"{name}_low"] = limb(b.leg * 0.5, thick, coat, width * 0.6, width * 0.5, b.hooves or p.darker(coat))
    result["tail"] = limb(b.tail, thick, b.coat, b.depth * 0.3, b.depth * 0.1, b.horns) if b.wings else brush(b)
    result["neck"] = limb(b.neck, b.depth * 0.7, b.coat, b.depth * 0.84, b.depth * 0.56, goes_on=True, mane=b.mane)
    result["barrel"] = barrel(b)
    result["head"] = head(b)
    if b.wings:
        result |= {"wing_far": wing(b, far["wings"]), "wing": wing(b, b.wings)}
    return {prefix + name: picture for name, picture in result.items()}


def finish(canvas, joined=None, light=0.3, line=0.9):
    """joined(canvas) draws where the next part goes on: there the body has no line."""
    canvas.volume(light)
    if not line:
        return canvas.render()[0]
    if joined:
        bare, seam = canvas.image.copy(), Canvas(canvas.width, canvas.height)
        joined(seam)
    canvas.rim(line)
    if joined:
        canvas.image.paste(bare, mask=seam.image.getchannel("A"))
    return canvas.render()[0]


def shadow(width, height=16):
    canvas = Canvas(round(width), height)
    for step in range(4):
        canvas.ellipse(width / 2, height / 2, width / 2 - 1 - step * width * 0.07, (*p.SHADE, 46), height / 2 - 1 - step)
    return canvas.render()[0]


def limb(reach, joint, colour, width, end_width, tip=None, goes_on=False, mane=None):
    canvas = Canvas(*picture_size(reach, joint))
    if mane:
        canvas.ellipse(joint + width * 0.34, joint + reach * 0.55, width * 0.24, mane, reach * 0.62)
    canvas.polygon([(joint - width / 2, joint), (joint + width / 2, joint), (joint + end_width / 2, joint + reach),
                    (joint - end_width / 2, joint + reach)], colour)
    canvas.ellipse(joint, joint, width / 2, colour)
    canvas.ellipse(joint, joint + reach, end_width / 2, tip or colour)
    if tip:
        canvas.ellipse(joint + end_width * 0.3, joint + reach + end_width * 0.16, end_width * 0.75, tip, end_width * 0.4)

    def joined(seam):
        seam.rect(0, 0, canvas.width, joint, p.SHADE)
        seam.rect(0, joint + reach, canvas.width, canvas.height if goes_on else 0, p.SHADE)
    return finish(canvas, joined, 0.1)


def brush(b):
    """A tail of hair, thickest in its middle."""
    joint, colour = b.depth * 0.5, b.mane or b.coat
    canvas = Canvas(*picture_size(b.tail, joint))
    canvas.polygon([(joint - b.depth * 0.16, joint - b.depth * 0.1), (joint + b.depth * 0.16, joint - b.depth * 0.1),
                    (joint + b.depth * 0.2, joint + b.tail * 0.4), (joint - b.depth * 0.2, joint + b.tail * 0.4)], colour)
    canvas.ellipse(joint, joint + b.tail * 0.52, b.depth * 0.23, colour, b.tail * 0.5)
    canvas.polygon([(joint - b.depth * 0.19, joint + b.tail * 0.74), (joint + b.depth * 0.19, joint + b.tail * 0.74),
                    (joint, joint + b.tail * 1.12)], colour)
    return finish(canvas, lambda seam: seam.rect(0, 0, canvas.width, joint, p.SHADE), 0.1)


def barrel(b):
    canvas = Canvas(round(b.length + 16), round(b.depth + 16))
    x, y = canvas.width / 2, canvas.height / 2
    canvas.ellipse(x, y, b.length / 2, b.coat, b.depth * 0.44)
    canvas.ellipse(x + b.length * 0.26, y, b.depth * 0.5, b.coat)
    canvas.ellipse(x - b.length * 0.28, y + 1, b.depth * 0.46, b.coat)
    canvas.ellipse(x, y + b.depth * 0.26, b.length * 0.36, b.belly, b.depth * 0.15)

    def joined(seam):
        seam.ellipse(x + b.length * 0.38 + b.depth * 0.3, y - b.depth * 0.3, b.depth * 0.4, p.SHADE)
        seam.ellipse(x - b.length * 0.5, y - b.depth * 0.2, b.depth * 0.14, p.SHADE)
    return finish(canvas, joined)


def head(b):
    size = b.head
    canvas = Canvas(round(size * 2.2), round(size * 2))
    x, y = size * 0.7, size
    if b.horns:
        canvas.polygon([(x - 2, y - size * 0.3), (x - size * 0.66, y - size * 0.85), (x + size * 0.2, y - size * 0.4)], b.horns)
    else:
        canvas.polygon([(x - size * 0.25, y - size * 0.3), (x - size * 0.1, y - size * 0.85), (x + size * 0.2, y - size * 0.35)], b.coat)
    if b.mane:
        canvas.ellipse(x - size * 0.14, y - size * 0.12, size * 0.4, b.mane, size * 0.42)
    canvas.ellipse(x, y, size * 0.42, b.coat)
    canvas.polygon([(x, y - size * 0.38), (x + size * 1.0, y - size * 0.02), (x + size * 1.0, y + size * 0.26), (x, y + size * 0.42)], b.coat)
    canvas.ellipse(x + size * 0.98, y + size * 0.11, size * 0.16, b.belly)
    canvas.ellipse(x + size * 1.08, y + size * 0.02, size * 0.06, p.SHADE)
    canvas.line([(x + size * 0.45, y + size * 0.26), (x + size * 1.04, y + size * 0.17)], 1.2, p.darker(b.coat))
    canvas.ellipse(x + size * 0.24, y - size * 0.12, size * 0.11, p.SHADE if b.hooves else p.GOLD_LIGHT, size * 0.09)
    canvas.ellipse(x + size * 0.28, y - size * 0.14, size * (0.03 if b.hooves else 0.05), p.WHITE if b.hooves else p.SHADE)
    if not b.hooves:
        canvas.line([(x + size * 0.1, y - size * 0.25), (x + size * 0.38, y - size * 0.17)], size * 0.07, p.darker(b.coat, 0.45))
    back, down = math.cos(math.radians(b.rise)), math.sin(math.radians(b.rise))
    return finish(canvas, lambda seam: seam.ellipse(x - back * size * 0.44, y + down * size * 0.44, b.depth * 0.26, p.SHADE))


def wing(b, colour):
    width, height = round(b.length * 1.3), round(b.length * 1.1)
    canvas = Canvas(width, height)
    x, y = b.length * 1.2, b.length
    tips = [(-1.12, -0.28), (-0.95, 0.02), (-0.62, -0.1), (-0.42, 0.04)]
    canvas.polygon([(x, y), (x - b.length * 0.28, y - b.length * 0.85)] + [(x + dx * b.length, y + dy * b.length) for dx, dy in tips], colour)
    for dx, dy in tips[:3]:
        canvas.line([(x - b.length * 0.28, y - b.length * 0.85), (x + dx * b.length, y + dy * b.length)], 1.6, p.darker(colour))
    canvas.line([(x, y), (x - b.length * 0.28, y - b.length * 0.85)], 4, p.darker(colour, 0.2))
    return finish(canvas)


# A hen has two legs less than the others, and moves like them.

HEN = Beast((238, 230, 212), (250, 246, 234), 40, 34, 22, 14, 16, 70, 26, mane=p.RED)
HEN_RIG = Rig(HEN.leg, [part for part in rig(HEN).parts if part.name not in ("hind", "hind_low", "fore_far", "fore_far_low")])


def hen_pictures():
    result = pictures(HEN._replace(mane=None))
    for name in ("hind_far", "hind_far_low", "fore", "fore_low"):
        result[name] = limb(HEN.leg * 0.5, HEN.depth * 0.5, p.ORANGE, 4, 3)
    result["tail"] = limb(HEN.tail, HEN.depth * 0.5, p.darker(HEN.coat, 0.2), 10, 18)
    canvas = Canvas(round(HEN.head * 2.2), round(HEN.head * 2))
    x, y = HEN.head * 0.7, HEN.head
    for step in range(3):
        canvas.ellipse(x - 3 + step * 4, y - 9 + abs(step - 1) * 1.5, 3, p.RED)
    canvas.ellipse(x, y, 8, HEN.coat)
    canvas.polygon([(x + 6, y - 3), (x + 15, y + 1), (x + 6, y + 4)], p.ORANGE)
    canvas.ellipse(x + 6, y + 7, 2.4, p.RED, 3.4)
    canvas.ellipse(x + 3, y - 2, 1.6, p.SHADE)
    result["head"] = finish(canvas)
    return result


# Movements

STAND = {}
CROUCH = {"y": -6, "hind": 26, "hind_low": -34, "hind_far": 26, "hind_far_low": -34, "fore": -20, "fore_low": 24, "fore_far": -20,
          "fore_far_low": 24, "neck": -10, "wing": -20, "wing_far": -20}
REAR = {"turn": 32, "y": 10, "hind": -28, "hind_far": -28, "fore": 44, "fore_low": -50, "fore_far": 30, "fore_far_low": -50,
        "neck": 6, "wing": 30, "wing_far": 30}
LEAP = {"x": 34, "y": 14, "fore": 50, "fore_far": 42, "hind": -40, "hind_far": -46, "neck": -20, "head": 16, "wing": -40, "wing_far": -40}
DEAD = {"turn": -6, "y": -24, "hind": 70, "hind_far": 66, "fore": 60, "fore_far": 66, "hind_low": 10, "neck": -50, "head": 30, "wing": -70, "wing_far": -60}


def bite(back, hit):
    return [Key(0, STAND, CHARGE | NAMED_CHARGE), Key(8, back), Key(12, hit, CONTACT | EFFECT), Key(15, hit), Key(25, STAND)]


ACTIONS = {
    "idle": [Key(0, STAND), Key(20, {"neck": -4, "tail": 14, "y": -1, "wing": 8, "wing_far": 8}), Key(40, STAND)],
    "userinfo": [Key(0, STAND), Key(20, {"neck": 6, "tail": 14}), Key(40, STAND)],
    "stun": [Key(0, STAND), Key(6, {"neck": 20, "x": -8}), Key(14, {**CROUCH, "neck": -40})],
    "stun_loop": [Key(0, {**CROUCH, "neck": -40}), Key(13, {**CROUCH, "neck": -30}), Key(26, {**CROUCH, "neck": -40})],
    "body_rest": [Key(0, DEAD), Key(1, DEAD)],
    "enter": [Key(0, {**LEAP, "x": -110}), Key(9, {**CROUCH, "x": 0}, CENTRE), Key(18, STAND)],
    "escape": [Key(0, STAND), Key(5, CROUCH), Key(20, {**LEAP, "x": -200})],
    "attack": bite(CROUCH, LEAP), "attack_1": bite(CROUCH, LEAP),
    "attack_2": bite({**CROUCH, "neck": 24}, {"x": 16, "neck": -36, "head": 20, "y": -3}),
    "attack_3": bite(REAR, {**LEAP, "turn": -8}),
    "spell": [Key(0, STAND, CHARGE | NAMED_CHARGE), Key(10, REAR), Key(16, REAR, EFFECT), Key(19, {"neck": -30, "head": 16, "x": 6}, CONTACT), Key(28, STAND)],
    "spell_7": [Key(0, STAND, CHARGE | NAMED_CHARGE), Key(12, {"neck": 26, "head": 30}), Key(18, {"neck": 26, "head": 34}, CONTACT | EFFECT), Key(28, STAND)],
    "wound_1": [Key(0, STAND), Key(4, {"x": -10, "neck": 22, "turn": 6}), Key(16, STAND)],
    "wound_2": [Key(0, STAND), Key(4, {**CROUCH, "x": -6, "neck": -30}), Key(16, STAND)],
    "block": [Key(0, STAND), Key(5, {**CROUCH, "head": -20}, GUARD), Key(16, STAND)],
    "dodge": [Key(0, STAND), Key(6, {**CROUCH, "x": -28}, GUARD), Key(18, STAND)],
    "reserve": [Key(0, STAND), Key(10, CROUCH)],
    "reserve_loop": [Key(0, CROUCH), Key(14, {**CROUCH, "tail": 20}), Key(28, CROUCH)],
    "die": [Key(0, STAND), Key(8, {"turn": 14, "neck": 30, "x": -8}), Key(20, DEAD), Key(28, DEAD)],
    "mount_die": [Key(0, STAND), Key(8, {"turn": 14, "neck": 30, "x": -8}), Key(20, DEAD), Key(28, DEAD)],
}
WALK = [Key(0, {"hind": 24, "fore": -24, "hind_far": -24, "fore_far": 24}), Key(7, {"hind": -24, "fore": 24, "hind_far": 24, "fore_far": -24, "neck": -4}),
        Key(14, {"hind": 24, "fore": -24, "hind_far": -24, "fore_far": 24})]
