"""The login screen: its board, flags, and what a new hero chooses between."""
from dataclasses import replace

from art import skins, things as t
from art.interface import mark
from art.palette import (BLUE_DARK, CREAM, GOLD, GOLD_DARK, PARCHMENT, PARCHMENT_DARK, PARCHMENT_LIGHT, RED_DARK, SILVER, STEEL,
                         WHITE, WOOD_DARK)
from art.people import MEN, WOMEN, head
from art.recipes import hoop, picture

LOGIN = "static/data/login/"
HEAD = 80  # of the board

BANDS = {"de": [(40, 40, 40), (206, 40, 40), (250, 200, 60)], "ru": [WHITE, (40, 80, 170), (206, 40, 40)]}


def flag(language):
    def paint(c):
        w, h = c.width, c.height
        if language in BANDS:
            for i, colour in enumerate(BANDS[language]):
                c.rect(0, h * i / 3, w, h / 3 + 0.1, colour)
        else:
            c.rect(0, 0, w, h, (30, 50, 120))
            for thickness, colour in ((5, WHITE), (2, (206, 40, 40))):
                c.line([(0, 0), (w, h)], thickness, colour)
                c.line([(w, 0), (0, h)], thickness, colour)
            for thickness, colour in ((7, WHITE), (4, (206, 40, 40))):
                c.rect(w / 2 - thickness / 2, 0, thickness, h, colour)
                c.rect(0, h / 2 - thickness / 2, w, thickness, colour)
        c.keep(lambda d: d.rect(1, 1, w - 2, h - 2, WHITE, 3))
        c.rim(1)
    return paint


def nameplate(y, height, width=1):
    """Dark wood for the caption that the game writes there; width: its share of the picture's."""
    def paint(c):
        left = c.width * (1 - width) / 2
        c.rect(left, y, c.width * width, height, GOLD_DARK, 4)
        c.rect(left + 1.5, y + 1.5, c.width * width - 3, height - 3, WOOD_DARK, 3)
    return paint


def emblem(sign, colour, chosen):
    """The arms of an empire over its name, on a card as wide as what the game takes for a tap on it."""
    def paint(c):
        c.rect(2, 16, c.width - 4, 128, GOLD if chosen else PARCHMENT_DARK, 10)
        c.rect(5, 19, c.width - 10, 122, CREAM if chosen else PARCHMENT_LIGHT, 8)
        c.polygon([(95, 26), (159, 40), (154, 106), (95, 152), (36, 106), (31, 40)], GOLD if chosen else STEEL)
        c.polygon([(95, 35), (150, 47), (146, 102), (95, 141), (44, 102), (40, 47)], colour)
        mark(sign, y=0.35, share=0.28)(c)
        nameplate(82, 32, 0.82)(c)
        if not chosen:
            c.image.putalpha(c.image.getchannel("A").point(lambda value: value * 0.75))
    return paint


def somebody(look, chosen):
    """A round picture with a plate for the caption below the chin."""
    def paint(c):
        middle = c.width / 2
        c.ellipse(middle, middle, middle, (230, 200, 130) if chosen else (150, 150, 150))
        c.ellipse(middle, 106, 52, look.clothes)
        c.add(head(look), middle - 45, -6, scale=0.9)
        c.polygon([(middle - 22, 84), (middle + 22, 84), (middle, 112)], look.trim)
        nameplate(66, 22)(c)
        c.keep(lambda d: d.ellipse(middle, middle, middle, WHITE))
        hoop(GOLD if chosen else STEEL, 9 if chosen else 6)(c)
    return paint


def board(c):
    """The large window behind all login pages, with metal corners. Logo and title stand on the wood above the page."""
    w, h = c.width, c.height
    skins.window(head=HEAD)(c)
    for x, y in ((0, 0), (w, 0), (0, h), (w, h)):
        right, down = (1 if x == 0 else -1), (1 if y == 0 else -1)
        c.polygon([(x + right * a, y + down * b) for a, b in ((2, 2), (42, 2), (30, 12), (12, 12), (12, 30), (2, 42))],
                  GOLD)
        c.polygon([(x + right * a, y + down * b) for a, b in ((4, 4), (34, 4), (27, 9), (9, 9), (9, 27), (4, 34))],
                  GOLD_DARK)
        c.ellipse(x + right * 9, y + down * 9, 3, SILVER)


PICTURES = {
    **{f"flag_{language}": picture(28, 20, flag(language)) for language in ("de", "en", "ru")},
    "logo": picture(100, 60, mark(t.shield, x=0.62, share=1), mark(t.swords, x=0.62, share=0.66, y=0.48)),
    **{f"logo_{name}_{state}": picture(190, 170, emblem(sign, colour, state == "selected"))
       for name, sign, colour in (("korim", t.flame, RED_DARK), ("brenn", t.crystal, BLUE_DARK))
       for state in ("selected", "unselected")},
    **{f"logo_{name}_{state}": picture(130, 130, somebody(replace(look, clothes=BLUE_DARK, trim=PARCHMENT),
                                                          state == "selected"))
       for name, look in (("man", MEN[0]), ("woman", WOMEN[0])) for state in ("selected", "unselected")},
}


def board_tiles():
    """The board, cut so that it can be as high as a page needs."""
    return dict(skins.tiles((45, 610, 45), (HEAD + 5, 30, 45), [[f"{LOGIN}back_window_{suffix}" for suffix in line]
                                                           for line in skins.SUFFIXES], board))
