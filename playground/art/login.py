"""The login screen: its board, flags, and what a new hero chooses between."""
from dataclasses import replace

from art import skins, things as t
from art.interface import mark
from art.palette import BLUE_DARK, GOLD, GOLD_DARK, PARCHMENT, RED_DARK, SILVER, STEEL, WHITE, WOOD
from art.people import MEN, WOMEN, avatar
from art.recipes import glow, hoop, picture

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


def emblem(sign, colour, chosen):
    """The arms of an empire; the chosen one shines."""
    def paint(c):
        if chosen:
            glow((255, 230, 140))(c)
        c.polygon([(95, 8), (165, 24), (160, 100), (95, 162), (30, 100), (25, 24)], GOLD if chosen else STEEL)
        c.polygon([(95, 17), (156, 31), (152, 96), (95, 150), (38, 96), (34, 31)], colour)
        mark(sign, y=0.46, share=0.58)(c)
        if not chosen:
            c.image.putalpha(c.image.getchannel("A").point(lambda value: value * 0.75))
    return paint


def somebody(look, chosen):
    def paint(c):
        avatar(look, (230, 200, 130) if chosen else (150, 150, 150))(c)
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
    "logo": picture(100, 60, mark(t.shield, share=1), mark(t.swords, share=0.66, y=0.48)),
    **{f"logo_{name}_{state}": picture(190, 170, emblem(sign, colour, state == "selected"))
       for name, sign, colour in (("korim", t.flame, RED_DARK), ("brenn", t.crystal, BLUE_DARK))
       for state in ("selected", "unselected")},
    **{f"logo_{name}_{state}": picture(130, 130, somebody(replace(look, clothes=WOOD, trim=PARCHMENT),
                                                          state == "selected"))
       for name, look in (("man", MEN[0]), ("woman", WOMEN[0])) for state in ("selected", "unselected")},
}


def board_tiles():
    """The board, cut so that it can be as high as a page needs."""
    return dict(skins.tiles((45, 610, 45), (HEAD + 5, 30, 45), [[f"{LOGIN}back_window_{suffix}" for suffix in line]
                                                           for line in skins.SUFFIXES], board))
