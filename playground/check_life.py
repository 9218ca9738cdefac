"""What doesn't fit together in world/life.json, for check_world.py. game/life.py describes the file."""
import math
import re

# Members, wherever they stand: one id of this table, a list of them, or a dict that has them as keys
ONE = {"areaId": "areas", "bot": "botTpls", "botTplId": "botTpls", "fight": "botTpls", "itemTplId": "itemTpls", "injuryId": "injuries",
       "mount": "mountTpls", "recipe": "recipes", "beast": "botTpls", "buy": "itemTpls", "travel": "areas", "harvest": "itemTpls",
       "craft": "recipes", "talk": "npcs", "use": "itemTpls", "wear": "itemTpls", "takes": "itemTpls", "brings": "itemTpls",
       "activeFarmProf": "profs", "to": "tasks"}
MANY = {"book": "spells", "mounts": "mountTpls", "recipes": "recipes", "autoUse": "itemTpls", "looks": "looks", "partyLoot": "itemTpls",
        "events": "events", "from": "npcs", "farmPoints": "farmPoints", "skinners": "itemTpls", "edge": "itemTpls", "rune": "itemTpls"}
KEYS = {"collections": "collections", "tasks": "tasks", "drops": "itemTpls", "skin": "itemTpls", "gives": "itemTpls", "finds": "itemTpls",
        "itemEffects": "itemTpls", "beasts": "botTpls", "links": "areaLinks", "goals": "taskGoals", "talks": "tasks", "rewards": "tasks", "errands": "tasks",
        "asks": "tasks", "lessons": "tasks", "owners": "farmPoints"}
DEEDS = {"beast", "buy", "travel", "harvest", "craft", "talk", "use", "wear", "player", "learn", "collect", "battle", "rent", "bank", "never"}
STATES = {"active", "ready", "finished"}


def problems(world):
    life = world.get("life")
    if life:
        yield from ids(world, "life", life)
        for check in (people, clans, deeds, pointers, talks, blows, beasts, attributes, shops, uses, spells, bargains, things, crafts, battles):
            yield from check(world, life)


def ids(world, where, record):
    """Whatever names a row of a table."""
    for name, value in record.items() if isinstance(record, dict) else enumerate(record):
        place = f"{where} {name}"
        if name in ONE and isinstance(value, int):
            yield from missing(world, place, ONE[name], [value])
        elif name in MANY and isinstance(value, list):
            yield from missing(world, place, MANY[name], value)
        elif name in ("items", "houses"):  # an item is a record of its own, or a template with a number
            table = {"items": "itemTpls", "houses": "houses"}[name]
            yield from missing(world, place, table, [key for key in value if not isinstance(key, dict)])
        elif name in KEYS and isinstance(value, dict):
            yield from missing(world, place, KEYS[name], value)
        if isinstance(value, (dict, list)):
            yield from ids(world, place, value)


def missing(world, where, table, keys):
    for key in keys:
        if str(key) not in world[table]:
            yield f"{where}: there is no {key} in {table}"


def people(world, life):
    heroes = life["heroes"]
    named = {f"{nick}'s {name}": hero.get(name, []) for nick, hero in heroes.items() for name in ("friends", "tracks")}
    named |= {f"clan {key}'s {name}": clan.get(name, []) for key, clan in life["clans"].items() for name in ("members", "officers")}
    named |= {f"clan {key}'s leader": [clan["leader"]] for key, clan in life["clans"].items()}
    named |= {"a lot's seller": {lot["seller"] for lot in life["lots"]}, "the owner of a farm point": life["farming"]["owners"].values()}
    named |= {"the timetable": [*life["timetable"]["duel"], *life["timetable"]["arena"]["1"], *life["timetable"]["arena"]["2"]]}
    for where, nicks in named.items():
        for nick in nicks:
            if nick not in heroes:
                yield f"life: {where}: there is no {nick}"
    for nick, hero in heroes.items():
        for name in {"kind", "gender"} - hero.keys():
            yield f"life: {nick} has no {name}"
        for item in hero.get("items", []):
            if item.get("place") in ("slots", "vurodu") and not world["itemTpls"].get(str(item["itemTplId"]), {}).get("slotId"):
                yield f"life: {nick} can't wear {item['itemTplId']}"
        for key, state in hero.get("tasks", {}).items():
            if state not in STATES:
                yield f"life: {nick}'s task {key}: {state} is no state"


def clans(world, life):
    fought = {int(key) for key, row in world["farmPoints"].items() if world["farms"][str(row["farmId"])]["code"] == world["enum"]["farm"].get("clanWar")}
    for key, farm in world["farms"].items():
        if farm["maxActivePointsCnt"] < sum(world["farmPoints"][str(point)]["farmId"] == int(key) for point in fought):
            yield f"farms: a clan can win more places than {key} allows"
    belongs = {}
    for key, clan in life["clans"].items():
        for other in [*clan.get("allies", []), *filter(None, [clan.get("war")])]:
            if str(other) not in life["clans"]:
                yield f"life: clan {key}: there is no clan {other}"
        for point in set(clan.get("farmPoints", [])) - fought:
            yield f"life: clan {key}: nobody fights a war over farm point {point}"
        if not {clan["leader"], *clan.get("officers", [])} <= set(clan["members"]):
            yield f"life: clan {key}: its leaders have to be members"
        for nick in clan["members"]:
            if nick in belongs:
                yield f"life: {nick} is in the clans {belongs[nick]} and {key}"
            belongs[nick] = key


def deeds(world, life):
    for key in world["taskGoals"].keys() - life["goals"].keys():
        yield f"life: goals: nothing makes {key} grow"
    for key, goal in life["goals"].items():
        if len(goal.keys() & DEEDS) != 1 or not goal.keys() <= DEEDS | {"takes", "thanks", "brings"}:
            yield f"life: goals {key}: needs one deed that the server knows"
        if goal.get("takes") in world["settings"]["noTeleportItemTpls"] and not world["taskGoals"][key].get("noTeleport"):
            yield f"life: goals {key}: offers magic that doesn't carry {goal['takes']}"
        if "takes" in goal and not world["itemTpls"].get(str(goal["takes"]), {}).get("denyDrop"):
            yield f"life: goals {key}: {goal['takes']} could be thrown away before"


def talks(world, life):
    """Every step can be reached, and leads to others or to the end."""
    for key, moments in life["talks"].items():
        for moment, steps in moments.items():
            where = f"life: talks {key} {moment}"
            reached = {"1"} | {str(step) for row in steps.values() for step in row["answers"].values()} - {"0"}
            for step in sorted(reached ^ steps.keys()):
                yield f"{where}: " + (f"there is no step {step}" if step in reached else f"nothing leads to step {step}")
            if moment == "available" and not any(row.get("does") == "take" for row in steps.values()):
                yield f"{where}: nobody could take the quest"


def blows(world, life):
    for who, stances in life["blows"].items():
        yield from missing(world, f"life: blows {who}", "itemTpls", stances.values())


def beasts(world, life):
    """Those that can be met have something to give."""
    met = {str(row["botTplId"]) for row in world["areaBots"].values()} | {str(link["fight"]) for link in life["links"].values() if "fight" in link}
    for key in sorted(met - life["beasts"].keys()):
        yield f"life: beasts: nothing is known of {key}"


def attributes(world, life):
    """What a quest brings on top counts for something that the tables know."""
    yield from missing(world, "life: lessons", "spells", life["lessons"].values())
    for key, gains in life["rewards"].items():
        for attr in gains.keys() - world["attrs"].keys():
            yield f"life: rewards {key}: there is no {attr} in attrs"


# Dead ends: what a player is sent for, and can't have

def pointers(world, life):
    """An arrow on the map leads to what makes the goal grow."""
    for key, goal in life["goals"].items():
        hint = re.match(r"{type:(bot|areaLink), src:(\d+)", world["taskGoals"].get(key, {}).get("hilights", ""))
        if hint:
            link = world["areaLinks"].get(hint[2], {})
            shown = {"beast": int(hint[2])} if hint[1] == "bot" else {"travel": link.get("toId"), "talk": link.get("npcId")}
            if not shown.items() & goal.items() and not ("buy" in goal and link.get("group") == "store"):
                yield f"life: goals {key}: the arrow leads to something else"


def shops(world, life):
    """Each has a door, and a thing only once: the game shows both offers, and buys the dearer one."""
    doors = {world["settings"]["globalStoreNpc"]} | {row.get("npcId") for row in world["areaLinks"].values() if row["group"] == "store"}
    for npc in sorted({row["npcId"] for row in world["npcItems"].values()} - doors):
        yield f"npcItems: no link of the group store leads to the shop of {npc}"
    seen = set()
    for key, row in world["npcItems"].items():
        offer = row["npcId"], row["itemTplId"]
        if offer in seen:
            yield f"npcItems {key}: {row['npcId']} sells {row['itemTplId']} already"
        seen.add(offer)


def uses(world, life):
    """What can be used does something outside of fights, too."""
    for key, row in world["itemTpls"].items():
        if row.get("usable") and not life["itemEffects"].get(key, {}).keys() & {"hp", "mount", "recipe", "money", "items", "invis", "buff", "bot"}:
            yield f"itemTpls {key}: would be used up for nothing"


def spells(world, life):
    """Who learns one knows what he gets for his mana."""
    for row in world["spells"].values():
        article, effect = world["itemTpls"][str(row["itemTplId"])], life["itemEffects"].get(str(row["itemTplId"]), {})
        numbers = {article.get("spellManaCost", 0), *(effect[name] for name in ("damage", "hp") if name in effect)}
        if not numbers <= set(map(int, re.findall(r"\d+", article.get("effectDescription", "")))):
            yield f"itemTpls {row['itemTplId']}: doesn't tell what it does and costs"


def bargains(world, life):
    """At the auction others pay what a thing is worth. Whoever could have it for less would never have to work."""
    def worth(article):
        return world["itemTpls"].get(str(article), {}).get("price", 0)
    offers = {f"npcItems {key}": (row["itemTplId"], row["price"]) for key, row in world["npcItems"].items()
              if row["moneyType"] == 1 and not row.get("badge") and not row.get("hidden")}
    offers |= {f"life: lots {number}": (lot["item"]["itemTplId"], lot["buyout"] / lot["item"].get("cnt", 1)) for number, lot in enumerate(life["lots"])
               if lot["buyout"] and not lot["item"].get("broken")}
    for where, (article, price) in offers.items():
        if price < worth(article):
            yield f"{where}: costs {price:g}, and is worth {worth(article)}"
    prices = {}
    for article, price in offers.values():
        prices[article] = min(price, prices.get(article, price))
    for key, row in world["collections"].items():
        parts = [*row["items"], *(int(article) for article, count in row.get("activators", {}).items() for _ in range(count))]
        cost, value = sum(prices.get(part, math.inf) for part in parts), worth(row.get("targetItem")) * row.get("targetItemCnt", 1)
        if cost < value:
            yield f"collections {key}: costs {cost:g}, and its prize is worth {value}"


def things(world, life):
    """Whatever a collection, a recipe or a spell asks for comes from somewhere, and tells from where, unless the shop that is open everywhere has it."""
    had = {row["itemTplId"] for row in world["npcItems"].values() if not row.get("hidden") and ("condBuy" in row or not row.get("restricted"))}
    had |= {row["resourceTplId"] for row in world["farmSeeds"].values()} | {row["itemTplId"] for row in world["recipes"].values() if not row.get("admin")}
    had |= {int(key) for beast in life["beasts"].values() for name in ("drops", "skin") for key in beast.get(name, {})}
    had |= {int(key) for link in life["links"].values() for key in link.get("gives", {})} | set(map(int, life["timetable"]["finds"]))
    had |= {lot["item"]["itemTplId"] for lot in life["lots"]}
    had |= {int(key) for task in world["tasks"].values() for line in re.findall("Items=(.+)", task.get("impactDescription", ""))
            for key in re.findall(r"(\d+)(?::\d+)?(?:,|$)", line)}
    needed = {f"collections {key}": [*row["items"], *row.get("activators", {})] for key, row in world["collections"].items() if not row.get("adminOnly")}
    needed |= {f"recipeIngredients {key}": [row["itemTplId"]] for key, row in world["recipeIngredients"].items()}
    needed |= {f"recipes {key}": [row["activatorTplId"]] for key, row in world["recipes"].items() if "activatorTplId" in row}
    needed |= {f"spells {key}": list(row.get("upgradeCost", {})) for key, row in world["spells"].items()}
    for where, articles in needed.items():
        for article in sorted(set(map(int, articles)) - had):
            yield f"{where}: nobody has {article}"
    sold = {row["itemTplId"] for row in world["npcItems"].values() if row["npcId"] == world["settings"]["globalStoreNpc"]}
    for article in sorted({int(article) for articles in needed.values() for article in articles} - sold):
        if not world["itemTpls"].get(str(article), {}).get("description"):
            yield f"itemTpls {article}: doesn't tell where it is to be had"


def crafts(world, life):
    """Newcomers know what needs no drawing."""
    for key, row in world["recipes"].items():
        if not row.get("admin") and "activatorTplId" not in row and int(key) not in life["newcomer"].get("recipes", []):
            yield f"recipes {key}: nobody can learn this"


def battles(world, life):
    """Of each group of levels somebody is there to fight with."""
    levels = [hero.get("level", 1) for hero in life["heroes"].values() if "account" not in hero and "company" not in hero and hero.get("online", True)]
    for key, row in world["queueTpls"].items():
        for low, high in row["levelGroups"].items() if not row.get("instanceTplId") else ():
            if not any(int(low) <= level <= high for level in levels):
                yield f"queueTpls {key}: nobody of the levels {low} to {high} would come"
