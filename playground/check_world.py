#!/usr/bin/python3
"""Finds what doesn't fit together in the world's tables: check_world.py [PACKAGE]

With the package's folder it also looks for every picture, movie and pack that a table names.
"""
import pathlib
import re
import sys

import check_life
import words
from tables import TABLES, load


def problems(world, package=None):
    """Every fault as a line of text."""
    for table in TABLES.values():
        yield from check_table(world, table, package)
    for check in (slots, parts, skeletons, channels, conditions, fights, ghosts, areas, links, area_bots, area_strings, seeds, goals, rewards, pages, names, translations, check_life.problems):
        yield from check(world)


def check_table(world, table, package):
    rows = world[table.name]
    if not table.fields:
        return
    if table.form == "one":
        rows = {"": rows}
    for key, row in rows.items():
        where = f"{table.name} {key}".strip()
        if table.form == "rows" and not re.fullmatch("[0-9]+", key):
            yield f"{where}: the key isn't a number"
        for name in row:
            if name != "id" and name not in table.fields and not any(f.retina == name for f in table.fields.values()):
                yield f"{where}: unknown field {name}"
        for field in table.fields.values():
            if field.name in row:
                yield from check_value(world, f"{where}: {field.name}", field, row[field.name], package)
            elif field.required:
                yield f"{where}: {field.name} is missing"


TYPES = {"long": int, "num": (int, float), "flag": bool, "text": str, "words": (str, list), "file": str, "colour": str, "tree": dict}


def check_value(world, where, field, value, package):
    if field.type in ("map", "texts", "counts", "nums"):
        for key, item in value.items() if isinstance(value, dict) else enumerate(value):
            reference = key if field.type in ("counts", "nums") else item
            if field.target and not exists(world, field.target, reference):
                yield f"{where}: there is no {reference} in {field.target}"
            if not isinstance(item, {"texts": str, "nums": (int, float)}.get(field.type, int)):
                yield f"{where}: {item!r} is of the wrong type"
        return
    by_name = field.target in TABLES and TABLES[field.target].form == "text"
    expected = str if by_name else TYPES[field.type]
    if not isinstance(value, expected) or isinstance(value, bool) != (expected is bool):
        yield f"{where}: {value!r} is of the wrong type"
    elif field.type == "tree":
        yield from check_condition(where, value)
    elif expected is int and not -(1 << 31) <= value < 1 << 31:
        yield f"{where}: {value} needs more than 32 bits"
    elif field.type == "colour" and not re.fullmatch("#?[0-9A-F]{6}", value):
        yield f"{where}: {value} is no colour"
    elif field.type == "file" and package and not any((package / place / value).is_file() for place in ("assets", "downloads")):
        yield f"{where}: there is no file {value}"
    elif field.target and value and not exists(world, field.target, value):
        yield f"{where}: there is no {value} in {field.target}"


CONDITIONS = set("""
    cond.allyArea cond.cand cond.cfalse cond.clanInWar cond.cnot cond.cor cond.ctrue cond.enemyArea cond.eq cond.err cond.eventIsActive
    cond.ge cond.gender cond.gt cond.le cond.lt cond.ne cond.persActivator cond.persActivatorOpp cond.persActivatorTeam cond.persActive
    cond.persActiveMountWeapon cond.persAlive cond.persAreaId cond.persAssaultFight cond.persBot cond.persBotGroupId cond.persBotTplId
    cond.persBotTplIdInTeam cond.persNoOpp cond.persNotClosableFight cond.persPvPFight cond.persSpellGroup cond.persTournamentFight
    cond.persVurodu cond.random cond.range cond.recipeLearned cond.set cond.taskFinished cond.taskGoalInProgress cond.userAdmin
    cond.userHasMount context.activator value.add value.addArr value.attr value.bagItemCnt value.collectionsItemCnt value.const value.div
    value.floor value.gender value.getVar value.kind value.level value.mul value.mulArr value.neg value.persAbsMP value.persGetFightVar
    value.persHP value.persSpellCnt value.persSpellUsedCnt value.random value.rank value.rank2 value.setVar value.slotItemCnt value.sub
    """.split())


def check_condition(where, tree):
    """A tree of functions and their arguments; whatever is no dictionary or list is a constant."""
    if isinstance(tree, dict) and tree.get("func") not in CONDITIONS:
        yield f"{where}: {tree.get('func')} is no condition"
    for name, part in tree.items() if isinstance(tree, dict) else enumerate(tree):
        if isinstance(part, (dict, list)):
            yield from check_condition(where, part)


def exists(world, target, value):
    table, _, group = target.partition(".")
    return value in world[table].get(group, {}).values() if group else str(value) in world[table]


def slots(world):
    masks = world["enum"]["slotMask"]
    if len(set(masks.values())) != len(masks):
        yield "enum slotMask: two slots have the same mask"
    if (masks.get("rightHand"), masks.get("leftHand"), masks.get("dual")) != (2, 4, 7):
        yield "enum slotMask: rightHand, leftHand and dual have to be 2, 4 and 7"
    rows = {row["mask"]: row for row in world["slots"].values() if "mask" in row}
    for key, row in world["slots"].items():
        if sum(mask in row for mask in ("mask", "vuroduMask", "mountMask")) != 1:
            yield f"slots {key}: belongs to either hero, dragon or mount"
    for name in masks.keys() - {name for name, mask in masks.items() if mask in rows}:
        yield f"slots: no row for {name}"
    if not rows.get(masks.get("body"), {}).get("parts"):
        yield "slots: body covers no parts, so nobody would wear a shirt"
    for group, field in (("vuroduSlotMask", "vuroduMask"), ("mountSlotMask", "mountMask")):
        if sorted(world["enum"][group].values()) != sorted(row[field] for row in world["slots"].values() if field in row):
            yield f"slots: {field} has to name each {group} once"


def parts(world):
    masks = world["enum"]["partMask"]
    if any(mask.bit_count() != 1 or mask >= 1 << 28 for mask in masks.values()) or len(set(masks.values())) != len(masks):
        yield "enum partMask: every part needs one of 28 bits for itself"
    if sorted(row["code"] for row in world["parts"].values()) != sorted(masks.values()):
        yield "parts: every part needs one row"
    for key, row in world["slots"].items():
        if row.get("parts", 0) & ~sum(masks.values()):
            yield f"slots {key}: covers a part that doesn't exist"


def skeletons(world):
    """A figure for whatever somebody can hold in his hands."""
    masks = {key: row.get("mask") for key, row in world["slots"].items()}
    held = {2: {0}, 4: {0}, 7: {0}}
    for row in world["itemTpls"].values():
        mask = masks.get(str(row.get("slotId")))
        if mask in held:
            held[mask].add(row.get("weaponType", 0))
    needed = {right | left for right in held[2] for left in held[4]} | held[7]
    for name, gender in world["enum"]["gender"].items():
        present = {row["type"] for row in world["skeletons"].values() if row["gender"] == gender}
        for kind in sorted(needed - present):
            yield f"skeletons: {name} has none for the weapon type {kind}"


def channels(world):
    rows = world["chatChannels"].values()
    bits = [row["bit"] for row in rows]
    if any(bit.bit_count() != 1 for bit in bits) or len(set(bits)) != len(bits):
        yield "chatChannels: every channel needs a bit for itself"
    for name in ("user", "area", "clan", "fightTeam"):
        if world["enum"]["chatChannel"].get(name) not in {row["channel"] for row in rows}:
            yield f"chatChannels: no row for {name}"


def conditions(world):
    """Whatever is used in a fight needs a condition: without one the game takes it for forbidden."""
    for key, row in world["itemTpls"].items():
        if row.get("fightUsable") and not row.get("spellRestrict"):
            yield f"itemTpls {key}: nobody could use it in a fight without a spellRestrict"


def fights(world):
    constants = world["fightConst"]
    if not constants["standType"].keys() >= {"attack", "defend", "magic"}:
        yield "fightConst standType: attack, defend and magic are parts of picture names"
    if not constants["spellVuroduPersonalId"].keys() >= {"attack", "bite", "magic"}:
        yield "fightConst spellVuroduPersonalId: attack, bite and magic are parts of picture names"
    for table, field, group in (("stands", "type", "standType"), ("dmgTypes", "code", "dmgType")):
        if {row[field] for row in world[table].values()} != set(constants[group].values()):
            yield f"{table}: every {group} needs a row"
    for key, row in world["dmgTypes"].items():
        if key != str(row["code"]):
            yield f"dmgTypes {key}: has the code {row['code']}"


def ghosts(world):
    """Who stands in for a beast until it is loaded: a figure of the package."""
    for key, row in world["botTpls"].items():
        if row.get("fightPreloader") not in ("male", "female", "beast", "dragon"):
            yield f"botTpls {key}: there is no ghost {row.get('fightPreloader')}"


def links(world):
    roads = [row for row in world["areaLinks"].values() if row.get("toId")]
    entered = {row.get("instanceTplId") for row in world["queueTpls"].values()}
    for key, area in world["areas"].items():
        if int(key) not in {road["toId"] for road in roads} and area.get("instanceTplId") not in entered - {None}:
            yield f"areaLinks: no way leads to area {key}"
        if not {int(key), 0} & {road.get("fromId", 0) for road in roads}:
            yield f"areaLinks: no way leads out of area {key}"


def areas(world):
    for key, row in world["areas"].items():
        if not row.get("areaBack") and not row.get("swf"):
            yield f"areas {key}: has neither a picture nor a map movie"


def area_bots(world):
    for key, row in world["areaBots"].items():
        yield from check_zone(world, f"areaBots {key}", world["areas"].get(str(row["areaId"]), {}), row["zone"])


def check_zone(world, where, area, name):
    zones = world["zones"].get(pathlib.Path(area.get("zones", "")).stem, [])
    zone = next((zone for zone in zones if zone["name"] == name), None)
    if not zone:
        yield f"{where}: its area has no zone {name}"
    elif any(len(row) != len(zone["fills"]) for row in zone["fills"]):
        yield f"{where}: the cells of {name} make no square"
    elif sum(row.count("1") for row in zone["fills"]) < 2:
        yield f"{where}: {name} leaves no room to walk"


def blocks(text):
    """The blocks of an area string or of a goal's targets, each as a dict."""
    for block in re.findall(r"{([^}]*)}", text):
        yield {key.strip(): value.strip() for key, _, value in (pair.partition(":") for pair in block.split(","))}


def area_strings(world):
    for table in ("areaLinks", "farmPoints", "farmPointGroups"):
        for key, row in world[table].items():
            area = world["areas"].get(str(row.get("fromId") or row.get("areaId")), {})
            for block in blocks(row.get("clientData", "")):
                yield from check_block(world, f"{table} {key}: clientData", area, block)


def check_block(world, where, area, block):
    source, kind = block.get("src"), block.get("type")
    if kind not in ("swf", "bot", "map", "button"):
        yield f"{where}: {kind} is nothing that stands on a map"
    if kind == "swf" and source not in world["areaObjects"]:
        yield f"{where}: there is no area object {source}"
    if kind == "bot" and source not in world["botTpls"]:
        yield f"{where}: there is no bot {source}"
    if kind == "bot" and "zone" in block:
        yield from check_zone(world, where, world["subareas"].get(block.get("sub"), area), block["zone"])
    if "magic" in block and not world["itemTpls"].get(block["magic"], {}).get("spellView1Android"):
        yield f"{where}: {block['magic']} has no video"
    if kind == "map" and not {"areaFrontSwf", "swf"} & area.keys():
        yield f"{where}: the area has no front movie with pictures of its own"
    if "sub" in block and block["sub"] not in world["subareas"]:
        yield f"{where}: there is no sub-area {block['sub']}"


def seeds(world):
    """A field has no pictures of what grows in it: the seeds bring them."""
    fields = {row["farmId"] for row in world["farmPointGroups"].values() if "type:swf" in row.get("clientData", "")}
    for key, row in world["farmSeeds"].items():
        if row["farmId"] in fields and not row.get("clientData"):
            yield f"farmSeeds {key}: nobody would see it grow in a field"


# What a goal points to, and the table of what it names there
TARGETS = {"bot": "botTpls", "areaLink": "areaLinks", "farmSeed": "farmSeeds"}
WINDOWS = {"findInBag": "itemTpls", "enterToBattle": "queueTpls", "buyInStore": "itemTpls", "buyInAuction": "itemTpls", "buyInPresentStore": "giftTpls",
           "craftItem": "recipes", "selectFarmProfession": "profs", "collectItem": "collections", "buyOrRentChest": "houses", "learnSpell": "spells"}


def goals(world):
    for key, row in world["taskGoals"].items():
        for block in blocks(row.get("hilights", "")):
            where, kind = f"taskGoals {key}: hilights", block.get("type")
            table = WINDOWS.get(block.get("subType")) if kind == "interface" else TARGETS.get(kind)
            if not table:
                yield f"{where}: nothing is called {block.get('subType', kind)}"
                continue
            named = block.get("id", "").split("/") if kind == "interface" else [block.get("src")]
            for number in filter(None, named):
                if number not in world[table]:
                    yield f"{where}: there is no {number} in {table}"


REWARDS = {"exp": int, "expnorm": float, "honor": int, "honornorm": float, "honor2": int, "honor2norm": float, "money": int, "text": str}


def rewards(world):
    """What a quest gives, one line for each kind of thing."""
    for key, row in world["tasks"].items():
        for field in ("impactDescription", "additionalImpactDescription"):
            for line in filter(None, row.get(field, "").split("\n")):
                name, _, value = line.partition("=")
                if name in ("obligatedItems", "selectableItems"):
                    for item in value.split(","):
                        if item.partition(":")[0] not in world["itemTpls"]:
                            yield f"tasks {key}: {field}: there is no {item} in itemTpls"
                elif name not in REWARDS or REWARDS[name] is not str and not re.fullmatch(r"\d+" if REWARDS[name] is int else r"\d+(\.\d+)?", value):
                    yield f"tasks {key}: {field}: {line} is no reward"


def pages(world):
    """Links lead to pages that exist, or that the server makes: about one clan, fight or shared picture."""
    made = {"/pages/clan/%s", "/pages/fight/%s", "/pages/shared/%s"} | {f"/pages/{name}" for name in world["pages"]}
    for table in TABLES.values():
        rows = world[table.name]
        for key, row in {"": rows}.items() if table.form == "one" else rows.items():
            for name, value in row.items() if isinstance(row, dict) else ():
                if isinstance(value, str) and value.startswith("/pages/") and value not in made:
                    yield f"{table.name} {key}: {name}: there is no page {value}"


def names(world):
    """Values and names that the game relies on."""
    needed = {
        "gender": {"male": 1, "female": 2}, "kind": {"rozed": 1}, "moneyType": {"game": 1, "real": 2},
        "farmPointState": {"ready": 2}, "farm": {"clanWar": None}, "chatChannel": {"user": 1},
        "questStatus": dict.fromkeys(
            ("available", "availableReusable", "availableTalk", "goalReached", "goalReachedReusable", "inFight")),
    }
    for group, items in needed.items():
        for name, value in items.items():
            found = world["enum"].get(group, {}).get(name)
            if found is None or value not in (None, found):
                yield f"enum {group}: {name} has to be {value or 'there'}"
    if "life" not in world["fightConst"]["dmgType"]:
        yield "fightConst dmgType: life is missing"
    for table in ("trends", "farms"):
        for key, row in world[table].items():
            if key != str(row["code"]):
                yield f"{table} {key}: has the code {row['code']}"


def translations(world):
    """What nobody has translated would be read in English by all."""
    for text in words.untranslated(world):
        yield f"words.json: nothing for {text!r}"


def main():
    faults = list(problems(load(), pathlib.Path(sys.argv[1]) if len(sys.argv) > 1 else None))
    print("\n".join(faults) if faults else "The world holds together.")
    sys.exit(bool(faults))


if __name__ == "__main__":
    main()
