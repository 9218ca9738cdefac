"""Everybody who fights: bundles of movements and pictures, and what can be put on them."""
import functools
from multiprocessing import Pool

from art import palette as p
from art.people import SCOUNDRELS
from packs import beasts, people, wardrobe
from packs.baf import write_actions
from packs.bundles import multiplied, sheet, texture, write_bundle
from packs.rigs import Key, Rig, frames


def write_figure(path, rig, actions, pictures, decorated=()):
    """pictures: part -> picture of the figure's own."""
    prefix = path.stem
    own = {part.name: f"{prefix}_{part.name}.png" for part in rig.parts if part.name in pictures}
    page, listing = sheet({name: pictures[part] for part, name in own.items()}, "skin.pvr.ccz")
    return write_bundle(path, {"actions.baf": write_actions(rig, actions, own, decorated), "skin.pvr.ccz": texture(multiplied(page)),
                               "skin.pvr.plist": listing})


def write_clothes(path, pictures):
    """pictures: what comes behind the bundle's name in theirs -> picture."""
    named = {f"{path.stem}_{name}.png": picture for name, picture in pictures.items()}
    page, listing = sheet(named, "atlas.pvr.ccz")
    return write_bundle(path, {"atlas.pvr.ccz": texture(multiplied(page)), "atlas.pvr.plist": listing})


def movements(actions):
    return {name: frames(keys) for name, keys in actions.items()}


SHADOW = functools.partial(beasts.shadow, 70, 14)


def hero(path):
    """Heroes own nothing but their shadow: looks and clothes come in bundles of their own."""
    return write_figure(path, people.RIG, movements(people.ACTIONS), {"shadow": SHADOW()}, people.DECORATED)


def dressed(skin, heads, *outfits):
    """part of the rig -> picture, everything painted on top of each other."""
    result = {"shadow": SHADOW()}
    for part in people.RIG.parts:
        base = part.name[:-1] if part.name[:-1] in people.COVERED else part.name
        layers = [outfit[base] for outfit in ({**skin, "head": heads[0]}, *outfits) if base in outfit]
        if layers:
            picture = layers[0].copy()
            for layer in layers[1:]:
                picture.alpha_composite(layer)
            result[part.name] = picture
    return result


def person(look, clothes=(), colour=None, weapon=None, hair=True):
    """look: "man" or "woman". clothes: names in the wardrobe, or outfits."""
    body, heads = wardrobe.look(f"{look}_skin") if colour is None else people.skin(colour)
    faces, hairs = wardrobe.look(f"{look}_face1")[1], wardrobe.look(f"{look}_hair1")[1]
    outfits = [wardrobe.CLOTHES[piece]() if isinstance(piece, str) else piece for piece in clothes]
    outfits = [{part: picture[0] if part == "head" else picture for part, picture in outfit.items()} for outfit in outfits]
    result = dressed(body, heads, {"head": faces[0]}, *([{"head": hairs[0]}] if hair else []), *outfits)
    if weapon:
        result["weapon1"] = wardrobe.held(wardrobe.WEAPONS[weapon])
    return result


def neighbour(look, robed=False, weapon=None):
    """Somebody as his portrait shows him."""
    dress = wardrobe.gown(look.clothes, look.trim) if robed else wardrobe.shirt(look.clothes, p.darker(look.clothes, 0.4))
    return person("woman" if look.woman else "man", [dress, "boots", {"head": people.neighbour(look)}], weapon=weapon, hair=False)


PEOPLE = {
    "thief": lambda: neighbour(SCOUNDRELS["thief"], weapon="sword"),
    "troll": lambda: person("man", [wardrobe.shirt(p.WOOD, p.WOOD_DARK, sleeves=0.3)], (118, 142, 96), "axe"),
    "shade": lambda: person("woman", ["robe"], (150, 160, 220)),
}
GHOSTS = {"man": "male_default_body", "woman": "female_default_body"}
PALE = {"coat": (206, 208, 214), "belly": (226, 228, 232)}
BEAST_GHOSTS = {"beast": beasts.WOLF._replace(**PALE), "dragon": beasts.EMBER._replace(**PALE, wings=(216, 218, 224))}
BEASTS = {"wolf": beasts.WOLF, "grey_wolf": beasts.GREY_WOLF, "ember": beasts.EMBER, "ember_drake": beasts.EMBER_DRAKE,
          "tide": beasts.TIDE, "tide_drake": beasts.TIDE_DRAKE, "moss": beasts.MOSS, "moss_drake": beasts.MOSS_DRAKE,
          "wild_drake": beasts.WILD_DRAKE}
HORSES = {"bay_horse": beasts.HORSE, "white_horse": beasts.WHITE_HORSE}

SLUMPED = {"body": -42, "head": -26, "armr": 34, "arml": 44}
RIDERS = {**people.ACTIONS, "die": [Key(0, people.STAND), Key(12, {"body": 8}), Key(22, SLUMPED), Key(28, SLUMPED)]}
RIDING = {"legr": 62, "shinr": -66, "legl": 62, "shinl": -66}


def rider_rig(horse):
    """The far half of the rider, the horse, and the near half."""
    seat = {"": (0, horse.depth * 0.5 + 4)}
    rider = [part._replace(parent="horse_barrel", at=(part.at[0] + seat[""][0], part.at[1] + seat[""][1])) if not part.parent else part
             for part in people.RIG.parts if part.name != "shadow"]
    middle = next(number for number, part in enumerate(rider) if part.name == "shinr")
    mount = beasts.rig(horse, "horse_")
    return Rig(mount.height, [mount.parts[0], *rider[:middle], *mount.parts[1:], *rider[middle:]])


def riding(horse_keys, rider_keys):
    """The horse carries the rider about; he moves only from the hips up."""
    horse, rider = frames(horse_keys), frames(rider_keys)
    result = []
    for index in range(max(len(horse), len(rider))):
        (carried, _), (pose, marks) = horse[min(index, len(horse) - 1)], rider[min(index, len(rider) - 1)]
        moves = {name: angle for name, angle in pose.items() if name not in ("x", "y", "turn") and not name.startswith(("leg", "shin", "foot"))}
        whole = {name: value for name, value in carried.items() if name in ("x", "y", "turn")}
        legs = {f"horse_{name}": value for name, value in carried.items() if name not in whole}
        result.append(({**moves, **RIDING, **whole, **legs}, marks if index < len(rider) else 0))
    return result


def mounted(path, horse, extra=()):
    actions = {name: riding(beasts.ACTIONS[name], RIDERS[name]) for name in RIDERS}
    return write_figure(path, rider_rig(horse), actions, {**beasts.pictures(horse, "horse_"), **dict(extra)}, people.DECORATED)


def hen(path):
    return write_figure(path, beasts.HEN_RIG, movements(beasts.ACTIONS), beasts.hen_pictures())


def beast(path, kind):
    return write_figure(path, beasts.rig(kind), movements(beasts.ACTIONS), beasts.pictures(kind))


def bot(path, name):
    return write_figure(path, people.ARMED, movements(people.ACTIONS), PEOPLE[name]())


def ghost(path, who):
    return write_figure(path, people.RIG, movements(people.ACTIONS), person(who, [GHOSTS[who]]))


def ghost_rider(path):
    return mounted(path, beasts.HORSE, {part: picture for part, picture in person("man", [GHOSTS["man"]]).items() if part != "shadow"})


def clothes(path, name):
    pictures = {}
    for part, picture in wardrobe.CLOTHES[name]().items():
        for number, variant in enumerate(picture if isinstance(picture, list) else [picture]):
            pictures[f"{part}_{number:02}"] = variant
    return write_clothes(path, pictures)


def weapon(path, name):
    hand = "weapon2" if name in wardrobe.SHIELDS else "weapon1"
    return write_clothes(path, {f"{hand}_00": wardrobe.held(wardrobe.WEAPONS[name])})


def look(path, name):
    body, heads = wardrobe.look(name)
    return write_clothes(path, {**{f"{part}_00": picture for part, picture in body.items()},
                                **{f"head_{number:02}": picture for number, picture in enumerate(heads)}})


def build(out):
    arena, served = out / "assets/static/data/arena", out / "downloads"
    jobs = [(hero, served / f"figures/{who}{hands}.tar") for who in ("man", "woman") for hands in ("", "_two_handed")]
    jobs += [(ghost, arena / f"ghost_{who}.tar", who) for who in GHOSTS] + [(ghost_rider, arena / "ghost_man_mount.tar")]
    jobs += [(beast, arena / f"ghost_{name}.tar", kind) for name, kind in BEAST_GHOSTS.items()]
    jobs += [(beast, served / f"figures/{name}.tar", kind) for name, kind in BEASTS.items()] + [(hen, served / "figures/hen.tar")]
    jobs += [(bot, served / f"figures/{name}.tar", name) for name in PEOPLE]
    jobs += [(mounted, served / f"figures/{name}{variant}.tar", horse) for name, horse in HORSES.items()
             for variant in ("", "_woman", "_stable", "_stable_woman")]
    jobs += [(clothes, (arena if "default" in name else served / "clothes") / f"{name}.tar", name) for name in wardrobe.CLOTHES]
    jobs += [(weapon, served / f"clothes/{name}.tar", name) for name in wardrobe.WEAPONS]
    jobs += [(look, served / f"looks/{who}_{kind}.tar", f"{who}_{kind}") for who in ("man", "woman")
             for kind in ("face1", "face2", "hair1", "hair2", "skin")]
    with Pool() as pool:
        return [job.get() for job in [pool.apply_async(make, arguments) for make, *arguments in jobs]]
