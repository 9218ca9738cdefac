"""Pictures that the world's tables name: items, creatures, people, places. They are downloaded, not packed.

Every name in the tables gets a picture. One that isn't listed here shows a question mark, so that new rows can
be played with at once.
"""
import re
from dataclasses import replace

from art import people as p, scenery, signs as s, things as t, wares as w
from art.interface import mark
from art.login import flag
from art.palette import (BLUE, BLUE_DARK, CREAM, CYAN, GOLD, GOLD_LIGHT, GREEN, GREEN_DARK, IRON, ORANGE, PARCHMENT_DARK, RED,
                         RED_DARK, SHADE, SILVER, STEEL, VIOLET, WHITE, WOOD, WOOD_DARK, WOOD_LIGHT)
from art.people import Look
from art.recipes import icon, picture
from tables import WORLD

BRONZE = (198, 124, 66)


# Signs that only the tables ask for

def anchor(c):
    c.ring(16, 6, 4.5, 2.6, STEEL)
    c.line([(16, 10), (16, 28)], 3.4, STEEL)
    c.line([(9, 13), (23, 13)], 3, STEEL)
    c.ring(16, 17, 12, 3.6, STEEL, 15, 165)


def broken_sword(c):
    t.sword(c)
    c.drop(lambda d: d.polygon([(8, 9), (14, 13), (17, 9), (24, 14), (24, 10), (17, 5), (14, 9), (8, 5)], WHITE))


def comb(c):
    c.rect(3, 7, 26, 7, WOOD_LIGHT, 2)
    for x in range(4, 28, 4):
        c.rect(x, 13, 2.4, 13, WOOD_LIGHT, 1)


def laurel(c):
    for side in (-1, 1):
        for i in range(6):
            degrees = 40 + i * 24
            leaf = [(16 + side * 11, 12), (16 + side * 14, 16), (16 + side * 11, 20), (16 + side * 9, 16)]
            c.polygon(s.spin(leaf, side * (90 - degrees)), GREEN)
    c.polygon(s.star_points(16, 16, 6, 2.6), GOLD)


def letter_on(c, letter, colour):
    c.rect(2, 2, 28, 28, colour, 6)
    c.text(16, 16, letter, 28, WHITE)


def grin(c, mood):
    """The faces that can be sent in the chat."""
    s.disc(c, {"angry": (232, 110, 70), "cry": (150, 180, 220), "sad": (150, 180, 220), "sick": (168, 200, 110)}.get(mood, GOLD))
    for x in (10.5, 21.5):
        if mood in ("sleepy", "tired", "laugh") or (mood == "wink" and x > 16):
            c.line([(x - 3, 13), (x + 3, 13)], 2, SHADE)
        elif mood == "cool":
            c.rect(x - 4.6, 9.5, 9.2, 6, SHADE, 2)
        else:
            c.ellipse(x, 12.5, 2, SHADE, 2.8)
    if mood in ("love", "shy", "blush"):
        for x in (7, 25):
            c.ellipse(x, 18.5, 3, (236, 120, 110), 2)
    if mood in ("cry", "laugh"):
        for x in (7.5, 24.5):
            c.ellipse(x, 18, 1.8, CYAN, 3)
    if mood == "angry":
        c.line([(7, 7.5), (13, 10)], 2, SHADE)
        c.line([(25, 7.5), (19, 10)], 2, SHADE)
    if mood in ("sad", "angry", "cry", "sick", "tired"):
        c.ring(16, 28, 7, 2.2, SHADE, 215, 325)
    elif mood in ("surprised", "dizzy"):
        c.ellipse(16, 22, 3, SHADE, 4)
    elif mood in ("grin", "laugh"):
        c.polygon([(8, 17.5), (24, 17.5), (21, 24), (16, 26), (11, 24)], WHITE)
    elif mood in ("sleepy", "kiss"):
        c.ellipse(16, 22, 2, RED if mood == "kiss" else SHADE, 1.6)
    elif mood == "tongue":
        c.line([(9, 20), (23, 20)], 2, SHADE)
        c.rect(15, 20, 6, 7, RED, 3)
    else:
        c.ring(16, 15, 9, 2.2, SHADE, 25, 155)


# Smileys that are no faces
SIGNS = {"beer": t.cup, "bread": t.bread, "cat": (t.mask, IRON, True), "devil": (t.mask, RED, True), "dog": t.paw, "dragon": t.dragon, "fire": t.flame,
         "flower": w.sunflower, "gift": t.chest, "hen": p.hen, "hero": t.cup_of_victory, "king": t.crown, "knight": t.helmet, "moon": (s.disc, SILVER),
         "pirate": t.skull, "shield": t.shield, "star": s.star, "sun": (s.star, GOLD, 12, 0.66), "sword": t.sword, "wizard": w.pointed_hat, "wolf": p.wolf,
         "angel": t.wings}

ITEMS = {
    "amulet": t.amulet, "ash": (t.heap, IRON, ORANGE), "axe": t.axe, "bag": t.bag, "bandage": t.bandage,
    "bay_whistle": (t.whistle, WOOD_LIGHT), "belt": t.belt, "blue_marble": (t.marble, BLUE),
    "blue_potion": (t.potion, BLUE), "boots": t.boot, "bracer": t.bracer, "bread": t.bread,
    "cap": (t.helmet, WOOD_LIGHT), "carrots": t.carrot, "challenge": t.glove, "chest": t.chest,
    "curse_scroll": (t.scroll, VIOLET), "dragon_chain": (t.chain, IRON), "dragon_claws": t.claws,
    "dragon_rage": t.dragon, "drawing": t.map_, "dung": (t.heap, WOOD), "earring": t.earring,
    "essence": (t.orb, VIOLET), "feather": t.feather, "fire_rune": (t.stone, STEEL, ORANGE), "firebolt": t.flame,
    "fox_mask": (t.mask, ORANGE, True), "gloves": t.glove, "great_firebolt": (t.flame, RED),
    "green_marble": (t.marble, GREEN), "gust": t.gust, "harbour_seal": (t.seal, BLUE),
    "healer_kit": (t.backpack, CREAM), "healing_light": (s.sparkles, GOLD_LIGHT), "iron_bar": t.bar_of_metal,
    "jet_earring": (t.earring, SILVER, IRON), "letter": s.letter, "long_sword": (t.sword, STEEL, WOOD),
    "mail": t.armour, "marble_jar": (t.jar, BLUE), "mist_cloak": t.cloak, "moon_thread": t.thread, "necklace": t.chain,
    "ore": t.ore, "owl_mask": (t.mask, (190, 160, 120), True), "pelt": t.pelt, "pickaxe": t.pickaxe,
    "pouch": (t.bag, RED_DARK), "red_marble": (t.marble, RED), "red_potion": t.potion, "ring": t.ring, "robe": t.robe,
    "rope_belt": (t.belt, PARCHMENT_DARK), "saddle": t.saddle, "seal": t.seal, "seeds": t.seeds, "shell": t.shell,
    "shield": t.shield, "shoulders": t.shoulder, "sickle": t.sickle, "silver_ring": (t.ring, SILVER, BLUE),
    "standard": t.banner, "sword": t.sword, "tea": t.cup, "teleport_stone": (t.stone, BLUE_DARK, CYAN),
    "trousers": t.trousers, "whetstone": (t.bar_of_metal, (150, 140, 130)), "white_whistle": (t.whistle, CREAM),
    "wolfskin": (t.pelt, IRON),
    # Of the three classes
    "antler_hood": w.hood, "archmage_robe": (t.robe, RED_DARK), "bark_shoulders": (t.shoulder, WOOD_LIGHT), "crook": w.crook,
    "fur_boots": (t.boot, CREAM), "gauntlets": (t.glove, STEEL), "greatsword": (t.sword, SILVER, RED_DARK),
    "moss_coat": (t.robe, GREEN_DARK), "plate": (t.armour, SILVER), "pointed_hat": w.pointed_hat, "silk_gloves": (t.glove, CYAN),
    "staff": w.staff, "star_robe": (t.robe, BLUE_DARK), "star_staff": (w.staff, WOOD_LIGHT, CYAN), "thorn_staff": w.thorns,
    "tower_shield": (t.shield, RED_DARK, SILVER), "watchman_helmet": t.helmet, "watchman_mail": (t.armour, (112, 124, 150)),
    # For dragons, horses and work
    "air_essence": (t.orb, WHITE), "earth_essence": (t.orb, WOOD_LIGHT), "egg": w.egg, "fire_essence": (t.orb, ORANGE),
    "life_essence": (t.orb, GREEN), "training_bell": s.bell, "water_essence": (t.orb, BLUE),
    "bell_collar": t.collar, "bridle": t.bridle, "claws": t.claws, "rod": w.rod, "saddle_bag": t.backpack, "silk_net": (w.net, CYAN),
    "silver_sickle": t.sickle, "steel_pickaxe": t.pickaxe, "willow_net": w.net, "wing_ribbon": t.wings,
    # To use
    "crate": w.crate, "curse_blue": (t.scroll, BLUE), "curse_cyan": (t.scroll, CYAN), "curse_green": (t.scroll, GREEN),
    "curse_orange": (t.scroll, ORANGE), "curse_red": (t.scroll, RED_DARK), "dagger": w.dagger, "dust": (t.heap, VIOLET, WHITE),
    "fang": w.fang, "fine_whetstone": (t.bar_of_metal, CYAN), "fire_flask": (t.potion, ORANGE), "gold_potion": (t.potion, GOLD),
    "great_standard": (t.banner, RED_DARK), "healing_scroll": (t.scroll, WHITE), "hilt": w.hilt, "ice_rune": (t.stone, STEEL, WHITE),
    "paw": t.paw, "salve": (t.jar, GREEN), "skull": t.skull, "soup": w.bowl, "splint": w.splint, "storm_rod": (w.staff, IRON, GOLD_LIGHT),
    "sun_thread": (t.thread, GOLD), "white_glove": (t.glove, WHITE), "wolf_draught": (t.potion, STEEL),
    # What grows and swims, and what it needs
    "beans": (w.pods, (150, 90, 110), (206, 150, 160)), "beetroot": (w.root, (142, 40, 70)), "cabbage": w.cabbage, "carp": (w.fish, GOLD),
    "dark_seeds": (t.seeds, (96, 70, 52)), "dough": (t.heap, GOLD_LIGHT), "dragon_dung": (t.heap, ORANGE), "leaf": t.leaf,
    "leek": w.stalks, "meat": w.meat, "mould": (t.heap, WOOD_DARK), "onion": w.onion, "parsnip": (w.root, CREAM, 6), "peas": w.pods,
    "pumpkin": w.pumpkin, "radish": (w.root, RED), "rhubarb": (w.stalks, GREEN, RED), "sunflower": w.sunflower, "thyme": (w.sprig, GREEN_DARK, VIOLET),
    "trout": w.fish, "turnip": (w.root, (206, 170, 206)), "worms": w.worms,
    # From the mine and the forge
    "banner": t.banner, "blue_crystal": t.crystal, "candle": w.candle, "charcoal": w.coals, "leather": (t.pelt, WOOD_LIGHT),
    "moonstone": (t.gem, WHITE), "oil": (t.jar, GOLD), "powder": w.barrel, "purple_crystal": (t.crystal, VIOLET),
    "red_crystal": (t.crystal, RED), "rivets": w.rivets, "silver_ore": (t.ore, SILVER), "steel_bar": (t.bar_of_metal, SILVER),
    # Spells
    "burning_blade": (t.sword, ORANGE, RED), "ember_shower": (s.sparkles, ORANGE), "ember_storm": (s.sparkles, RED), "fire_wall": w.fires,
    "frost": (s.star, CYAN, 6, 0.3), "heat_haze": (t.wave, ORANGE), "phoenix": (t.wings, ORANGE), "roaring_firebolt": (t.flame, VIOLET),
    "second_breath": (t.gust, GREEN), "smoke": (t.gust, STEEL), "stone_skin": (t.shield, WOOD_LIGHT, STEEL), "sun_firebolt": (s.star, GOLD, 12, 0.6),
    "whirlwind": (s.circling, WHITE),
    # To collect, and what it is swapped for
    **{f"{name}_marble": (t.marble, colour) for name, colour in (("black", IRON), ("orange", ORANGE), ("violet", VIOLET), ("white", CREAM), ("yellow", GOLD))},
    **{f"{name}_feather": (t.feather, colour) for name, colour in (("gull", WHITE), ("owl", WOOD_LIGHT), ("raven", IRON), ("swan", CREAM))},
    **{f"{name}_shell": (t.shell, colour) for name, colour in (("fan", ORANGE), ("pearl", WHITE), ("razor", STEEL), ("spiral", VIOLET))},
    **{f"{name}_button": (w.button, colour) for name, colour in (("brass", GOLD), ("glass", CYAN), ("horn", CREAM), ("wooden", WOOD_LIGHT))},
    **{f"{name}_key": (s.key, colour) for name, colour in (("crooked", IRON), ("golden", GOLD), ("rusty", BRONZE), ("tiny", SILVER))},
    "holey_stone": (w.pebble, STEEL, "hole"), "round_stone": w.pebble, "speckled_stone": (w.pebble, SILVER, "dots"),
    "striped_stone": (w.pebble, IRON, "stripes"), "worry_stone": (w.pebble, GREEN),
    "beach_bag": (t.bag, CYAN), "button_coat": (t.robe, ORANGE), "feather_crown": t.crown, "key_ring": w.key_ring, "master_key": (s.key, CYAN),
    "nest": w.nest, "rainbow_marble": w.rainbow, "shell_horn": (t.shell, GOLD), "vane": w.vane,
}

SMALL = {
    "anchor": anchor, "anvil": t.anvil, "armour": t.armour, "bag": t.bag, "banner": t.banner,
    "broken_sword": broken_sword, "carrot": t.carrot, "coins": t.coins, "crystal_blue": t.crystal, "crystal_purple": (t.crystal, VIOLET),
    "crystal_red": (t.crystal, RED), "face": t.person, "feather": t.feather, "fish": w.fish, "key": s.key, "leaf": t.leaf, "paw": t.paw,
    "fb": (letter_on, "f", (72, 100, 168)), "gem": t.gem, "hair": comb, "laurel": laurel, "letter": s.letter,
    "mouth": (s.bubble, CREAM, "!"), "pickaxe": t.pickaxe, "potion": t.potion, "ring": t.ring, "sack": t.bag,
    "scroll": t.scroll, "skin": t.hand, "skull": t.skull, "sun": (s.star, GOLD, 12, 0.66), "sword": t.sword,
    "tw": (letter_on, "t", (84, 172, 238)),
}

CREATURES = {
    "ember": (p.ember, (90, 60, 50)), "ember_drake": (t.dragon, (110, 80, 60)),
    "moss": ((p.ember, GREEN), (84, 74, 50)), "moss_drake": ((t.dragon, (104, 134, 66)), (100, 92, 66)),
    "tide": ((p.ember, CYAN), (50, 66, 90)), "tide_drake": ((t.dragon, (62, 116, 178)), (96, 110, 120)),
    "grey_wolf": ((p.wolf, (176, 176, 180)), (90, 96, 110)), "hen": (p.hen, (120, 150, 90)),
    "shade": (p.shade, (60, 66, 90)), "troll": (p.troll, (110, 100, 80)),
    "wild_drake": ((t.dragon, (84, 134, 70)), (90, 104, 90)), "wolf": (p.wolf, (112, 104, 92)),
    "bay_horse": (t.horse, (140, 160, 110)), "white_horse": ((t.horse, (226, 222, 214)), (110, 140, 160)),
}
HELD = {"berta": t.cup, "ilse": t.book, "joss": t.pickaxe, "marta": t.bag, "marbles": t.marble, "moss": t.leaf, "ned": w.rod, "oswin": t.hammer,
        "tomas": t.scroll}
SOMEBODY = Look(hair=WOOD_DARK, clothes=(120, 110, 100))

DAMAGE = {"air": t.gust, "earth": (t.heap, WOOD_LIGHT), "fire": t.flame, "life": t.heart, "physical": t.sword,
          "water": t.wave}
METALS = (BRONZE, SILVER, GOLD, CYAN, VIOLET)

HAIR = {"man_hair1": (86, 56, 34), "man_hair2": (196, 140, 70), "woman_hair1": (140, 74, 40),
        "woman_hair2": (48, 40, 52)}

PLACES = {"rowanford": scenery.town, "moor": scenery.moor, "harbour": scenery.harbour, "country": scenery.country,
          "country_front": scenery.country_front, "islands": scenery.islands, "islands_front": scenery.country_front,
          "ring": scenery.arena, "bridge": scenery.harbour, "chapel": scenery.chapel, "fells": scenery.fells,
          "cave": scenery.cave, "island": scenery.island}

ARMS = {"guard": (GREEN_DARK, t.leaf), "lanterns": (BLUE_DARK, (s.star, GOLD, 12, 0.66)), "thistle": (VIOLET, w.sunflower), "walkers": (WOOD, t.boot)}


# Folders: each answers the recipe for a name

def item(name):
    if name.endswith("_wide"):
        sign = ITEMS.get(name.removesuffix("_wide"), s.question)
        return picture(112, 56, mark(t.turned(70, *(sign if isinstance(sign, tuple) else (sign,))), share=1.1))
    return icon(56, ITEMS.get(name, s.question), share=0.9)


def creature(name):
    if name in p.SCOUNDRELS:
        return picture(70, 70, p.avatar(p.SCOUNDRELS[name], (96, 92, 84)))
    sign, back = CREATURES.get(name, (t.paw, WOOD))
    return picture(70, 70, p.creature(sign, back=back))


def somebody(name):
    who = name.removesuffix("_icon")
    look, tool = p.FOLK.get(who, SOMEBODY), HELD.get(who)
    if name.endswith("_icon"):
        return picture(50, 50, p.avatar(look, PARCHMENT_DARK))
    return picture(250, 400, p.portrait(look, tool))


def look_part(name):
    """What can be chosen in the mirror: faces, hair and skin."""
    woman, number = name.startswith("woman"), name[-1]
    look = (p.WOMEN if woman else p.MEN)[1 if number == "2" else 0]
    if name in HAIR:
        look = replace(look, hair=HAIR[name])
    return picture(56, 56, p.avatar(look, PARCHMENT_DARK))


def rank(name):
    metal = METALS[(int(name[-1]) - 1) % len(METALS)] if name[-1].isdigit() else GOLD
    return icon(28, (t.shield, RED_DARK if name.startswith("rank") else BLUE_DARK, metal))


def medal(name):
    return icon(32, (t.medal, METALS[(int(name[-1]) - 1) % len(METALS)] if name[-1].isdigit() else GOLD))


def place(name):
    # In double size, these maps are as large as a texture can be.
    size = (1024, 1000) if name.startswith(("country", "islands")) else (230, 100)
    return picture(*size, PLACES.get(name, scenery.moor))


def queue(name):
    scene = PLACES.get(name.removesuffix("_small"), scenery.arena)
    size = (58, 58) if name.endswith("_small") else (400, 200)
    return picture(*size, scene, lambda c: c.keep(lambda d: d.rect(0, 0, c.width, c.height, WHITE, 5)))


def small_sign(name):
    if name.startswith("flag_"):
        return picture(28, 20, flag(name.removeprefix("flag_")))
    return icon(32, SMALL.get(name, s.question))


def coat_of_arms(name):
    size = 96 if name.endswith("_big") else 32
    field, sign = ARMS.get(name.removesuffix("_big"), (STEEL, s.star))
    return picture(size, size, mark((t.shield, field, GOLD)), mark(sign, y=0.46, share=0.5))


FOLDERS = {
    "images/items": item, "images/bots": creature, "images/mounts": creature, "images/npcs": somebody,
    "images/looks": look_part, "images/ranks": rank, "images/medals": medal, "images/maps": place,
    "images/queues": queue, "images/icons": small_sign,
    "images/badges": lambda name: icon(20, ITEMS[name]),
    "images/damage": lambda name: icon(32, DAMAGE.get(name, s.question)),
    "images/gifts": lambda name: icon(56, t.heart if name == "heart" else t.leaf),
    "images/chat": lambda name: picture(230, 100, PLACES.get(name, scenery.town)),
    "images/panels": lambda name: picture(140, 190, mark(t.chest, y=0.7, share=0.9), mark(t.gem, y=0.3, share=0.5)),
    "shared/images/u/clan": coat_of_arms,
    "shared/images/smiles": lambda name: icon(24, SIGNS.get(name, (grin, name))),
}


def names():
    """All pictures that the tables name."""
    text = "".join(path.read_text() for path in sorted(WORLD.glob("*.json")))
    return sorted(set(re.findall(r'"((?:shared/)?images/[^"?]+\.png)', text)))


def recipe(name):
    folder, _, file = name.rpartition("/")
    return FOLDERS.get(folder, small_sign)(file.removesuffix(".png"))
