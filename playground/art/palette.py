"""The colours of the game: parchment, wood and gold, and a few strong ones for what must be told apart."""

SHADE = (43, 27, 17)
INK = (73, 51, 26)
WOOD_DARK = (56, 38, 26)
WOOD = (92, 64, 41)
WOOD_LIGHT = (134, 98, 62)

CREAM = (255, 247, 215)
PARCHMENT_LIGHT = (240, 222, 180)
PARCHMENT = (226, 203, 154)
PARCHMENT_DARK = (205, 177, 124)

GOLD_LIGHT = (255, 226, 134)
GOLD = (232, 178, 72)
GOLD_DARK = (158, 108, 38)

WHITE = (255, 255, 255)
BLACK = (0, 0, 0)
SILVER = (206, 212, 220)
STEEL = (140, 152, 166)
IRON = (84, 92, 104)
RED = (206, 58, 44)
RED_DARK = (126, 30, 26)
ORANGE = (240, 138, 40)
GREEN = (112, 168, 56)
GREEN_DARK = (58, 98, 32)
BLUE = (66, 132, 206)
BLUE_DARK = (32, 70, 124)
CYAN = (96, 206, 220)
VIOLET = (146, 84, 196)
SKIN = (240, 196, 158)


def mix(first, second, share):
    """share 0 is the first colour, 1 the second."""
    return tuple(round(a + (b - a) * share) for a, b in zip(first, second))


def lighter(colour, share=0.35):
    return mix(colour, WHITE[:len(colour)], share)


def darker(colour, share=0.35):
    return mix(colour, SHADE[:len(colour)], share)
