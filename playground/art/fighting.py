"""Pictures of the fight: buttons, plates, numbers that fly up, and what announces its end."""
from art import signs as s, things as t
from art.draw import Canvas
from art.interface import mark, pointer
from art.palette import (BLUE, CREAM, CYAN, GOLD, GOLD_LIGHT, IRON, PARCHMENT, RED, SHADE, STEEL, VIOLET, WHITE, WOOD,
                         WOOD_DARK, darker, lighter)
from art.recipes import hoop, icon, picture, plaque, ribbon, round_button, square_button


def number(text, colour):
    def paint(c):
        part = Canvas(c.width, c.height)
        part.text(c.width / 2, c.height * 0.47, text, c.height * 0.92, (lighter(colour, 0.55), colour))
        part.rim(1.3)
        c.add(part)
    return paint


def fangs(c):
    for side in (-1, 1):
        c.polygon([(16 + side * x, y) for x, y in ((1, 3), (13, 3), (13, 9), (10, 10), (8, 22), (5, 10), (1, 9))],
                  CREAM)
        c.polygon([(16 + side * x, y) for x, y in ((1, 29), (11, 29), (11, 25), (5, 24), (3.4, 17), (1, 24))], CREAM)


def crest(centre, feathers):
    """Stands above the ribbon with the result."""
    def paint(c):
        x = c.width / 2
        for i in range(6):
            for side in (-1, 1):
                c.line([(x + side * 26, 50 + i * 4), (x + side * (70 - i * 2), 30 + i * 8),
                        (x + side * (132 - i * 14), 14 + i * 12)],
                       10, darker(feathers, i * 0.05))
        c.volume(0.2)
        c.rim(1.4)
        mark(centre, share=0.98)(c)
    return paint


def cap(c):
    """The left end of the mana bar; mirrored, it is the right one."""
    c.polygon([(1.5, 12), (6, 1.5), (12, 1.5), (12, 22.5), (6, 22.5)], GOLD)
    c.rim(1)


def team_plate(face, edge):
    """A row of the team list, pointed at its inner end."""
    def paint(c):
        w, h = c.width, c.height
        for inset, colour in ((0, SHADE), (1, edge), (2.4, face)):
            c.polygon([(inset, inset), (w - 8 - inset, inset), (w - inset * 1.4, h / 2), (w - 8 - inset, h - inset),
                       (inset, h - inset)], colour)
    return paint


NUMBER_COLOURS = {"c": CYAN, "g": (122, 204, 70), "r": (240, 70, 50), "w": (246, 240, 226), "y": (255, 214, 70)}
CHARACTERS = {**{str(digit): str(digit) for digit in range(10)}, "minus": "−", "plus": "+"}

BUTTON_SIGNS = {"attack": (RED, t.swords), "defend": (BLUE, t.shield), "magic": (VIOLET, s.lightning),
                "skip": (STEEL, s.hourglass), "vurodu_attack": ((176, 96, 40), (t.claw_marks, CREAM)),
                "vurodu_bite": ((176, 96, 40), fangs), "vurodu_magic": ((176, 96, 40), t.flame)}

FIGHT = {
    **{f"nums/{prefix}{letter}{name}": picture(*size, number(text, colour))
       for prefix, size in (("", (18, 26)), ("s_", (12, 18)))
       for letter, colour in NUMBER_COLOURS.items() for name, text in CHARACTERS.items()},
    **{f"buttons/btn_{name}": icon(72, sign, on=round_button(colour), share=0.68)
       for name, (colour, sign) in BUTTON_SIGNS.items()},
    "buttons/stanceAttack": icon(44, t.sword, on=round_button(RED)),
    "buttons/stanceGuard": icon(44, t.shield, on=round_button(BLUE)),
    "buttons/stanceMagic": icon(44, s.lightning, on=round_button(VIOLET)),
    "ButtonPanelLeft": picture(130, 30, square_button((214, 178, 112))),
    "FighterInfoBackground": picture(130, 56, team_plate(PARCHMENT, WOOD)),
    "FighterInfoBackgroundSelected": picture(130, 56, team_plate((255, 222, 132), RED)),
    "arrowEffPanel": picture(12, 24, pointer([(1.5, 3), (10.5, 12), (1.5, 21)], GOLD)),
    "back_stance_hint": picture(110, 44, plaque(WOOD_DARK, WOOD)),
    "back_switch_hint": picture(130, 28, plaque(WOOD_DARK, WOOD)),
    "btn_attack_hint": picture(150, 44, plaque(WOOD_DARK, WOOD)),
    "btn_spell": picture(56, 56, hoop(GOLD, 7)),
    "btn_spell_mask": picture(56, 56, lambda c: c.ellipse(28, 28, 27, WHITE)),
    "button_player_2": picture(40, 48, square_button((214, 178, 112))),
    "fight_manabar_left": picture(12, 24, cap),
    "icon_watch": icon(24, s.eye),
    "loseHeader": picture(300, 90, crest(t.skull, IRON)),
    "mount_damage": icon(24, t.horse),
    "obsAvatarBg": picture(142, 88, plaque(PARCHMENT, WOOD)),
    "obsAvatarCloseBtn": icon(24, (s.cross, CREAM), on=square_button((196, 78, 56)), share=0.62),
    "player_watch": icon(24, s.eye),
    "ribbonGreen": picture(430, 60, ribbon((92, 146, 54), 18, raised=True)),
    "ribbonRed": picture(430, 60, ribbon((166, 42, 34), 18, raised=True)),
    "selectedFighterInfoBg": picture(142, 136, plaque(PARCHMENT, WOOD)),
    "shield": icon(24, t.shield),
    "vurodu": icon(24, t.dragon),
    "winHeader": picture(300, 90, crest(t.cup_of_victory, GOLD_LIGHT)),
}

PICTURES = {"fight/" + name: recipe for name, recipe in FIGHT.items()}
