"""The character window: empty places for each thing worn, cells, frames and marks."""
from art import signs as s, things as t
from art.interface import disc, pointer
from art.palette import BLUE, GOLD, GREEN, GREEN_DARK, RED, RED_DARK, VIOLET, WHITE, WOOD, WOOD_DARK
from art.recipes import cell, counter_plate, frame, hoop, icon, picture, round_button

# What belongs into an empty place, shown as a pale shape
BIG_PLACES = {
    "accessory": t.feather, "amulet": t.amulet, "body": t.armour, "boot": t.boot, "brace": t.bracer, "chain": t.chain,
    "glove": t.glove, "head": t.helmet, "lefthand": t.shield, "righthand": t.sword, "mountBag": t.backpack,
    "mountBridle": t.bridle, "mountCollar": t.collar, "mountSaddle": t.saddle, "mountSeal": t.seal,
    "mountWeapon": t.axe, "regal1": t.medal, "regal2": t.crown, "shoulder": t.shoulder, "trousers": t.trousers,
    "vuroduAccessory": t.feather, "vuroduAmulet": t.amulet, "vuroduBrace": t.bracer, "vuroduChain": t.chain,
    "vuroduMask": t.mask, "vuroduWeapon": t.claws,
}
SMALL_PLACES = {"bag_01": t.bag, "belt_02": t.belt, "belt_03": t.potion, "ear_02": t.earring, "mech": t.pistons,
                "morok1": t.mask, "morok2": t.cloak, "ring_01": t.ring, "tool": t.pickaxe}


def man(c):
    c.ellipse(16, 7.5, 6, WHITE)
    c.rect(7, 14.5, 18, 17, WHITE, 6)


def venus(c, colour=(232, 116, 160)):
    c.ring(16, 11, 9.5, 4, colour)
    c.line([(16, 20), (16, 30)], 4, colour)
    c.line([(11, 25), (21, 25)], 4, colour)


def mars(c, colour=BLUE):
    c.ring(12.5, 19.5, 9.5, 4, colour)
    c.line([(19.5, 12.5), (27, 5)], 4, colour)
    c.line([(19, 4.5), (27.5, 4.5), (27.5, 13)], 4, colour)


def veil(c):
    """Lies over a thing and takes the colour that the game gives it: a frame, so that the thing keeps its own."""
    left, right = 4, c.width - 4
    c.rect(2, 2, c.width - 4, c.height - 4, WHITE + (24,), 4)
    c.line([(left, left), (right, left), (right, right), (left, right), (left, left)], 3, WHITE)


HERO = {
    **{name: icon(48, mark, faded=True, share=0.9) for name, mark in BIG_PLACES.items()},
    **{name: icon(30, mark, faded=True, share=0.94) for name, mark in SMALL_PLACES.items()},
    "avatarCircleSmall": picture(54, 54, hoop(GOLD, 6, WOOD_DARK)),
    "avatarMaskSmall": picture(46, 46, disc(WHITE)),
    "bigArrowDown": icon(32, (s.arrow, 90, GOLD)),
    "bigArrowRight": picture(25, 32, pointer([(2, 10), (11, 10), (11, 3), (23, 16), (11, 29), (11, 22), (2, 22)],
                                             GOLD)),
    "bigPlus": icon(32, s.plus),
    "bigEpicIcon": icon(48, t.dragon, on=round_button(VIOLET)),
    "bigPveIcon": icon(48, t.paw, on=round_button((206, 150, 70))),
    "bigPvpIcon": icon(48, t.swords, on=round_button(RED)),
    "cellBgGreen": picture(56, 56, cell((150, 184, 88), GREEN_DARK)),
    "cellBgRed": picture(56, 56, cell((206, 120, 100), RED_DARK)),
    "cellBig": picture(60, 60, cell()),
    "cellLong": picture(120, 60, cell()),
    "cellSmall": picture(36, 36, cell()),
    "cellButtonInfo": icon(20, (s.label, "i", WHITE, 30), on=round_button(BLUE)),
    "infoIcon": icon(20, (s.label, "i", WHITE, 30), on=round_button(BLUE)),
    "frameBig": picture(60, 60, frame(GOLD, 4)),
    "frameSmall": picture(42, 42, frame(WOOD, 3)),
    "genderFemale": icon(20, venus),
    "genderMale": icon(20, mars),
    "selectGenderFemale": picture(54, 54, hoop((232, 116, 160), 5)),
    "selectGenderMale": picture(54, 54, hoop(BLUE, 5)),
    "item_info_counter_back": picture(40, 16, counter_plate(WOOD_DARK)),
    "item_info_counter_back_good": picture(40, 16, counter_plate(GREEN_DARK)),
    "item_info_overlay": picture(56, 56, veil),
    "item_info_overlay_41_41": picture(41, 41, veil),
    "man_green": icon(18, (s.disc, GREEN), man),
    "plus": icon(20, s.plus),
    "tabClanDuels": icon(48, t.banner, share=0.9),
    "tabEvents": icon(48, s.bell, share=0.9),
    "tabSkull": icon(48, t.skull, share=0.9),
    "userinfo_v": icon(20, s.check),
    "userinfo_x": icon(20, s.cross),
}

PICTURES = {"userInfo/" + name: recipe for name, recipe in HERO.items()}
