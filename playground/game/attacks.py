"""Attacks on other players, the injuries that remain of them, curses, and healers."""
import math

from game import character, chat, clans, clock, fight, game, groups, items, quests, travel
from game.check import Refused

offers = {}  # (id of the healer, id of the patient) -> (buff ids, cost)


# Attacks

def do_assault(player, command):
    return attack(player, command, "assaults")


def do_clanAssault(player, command):
    """Only while the clans are at war."""
    if command["nick"]:
        clans.check_war(player, game.hero(command["nick"]))
    return attack(player, command, "clanAssaults")


def attack(player, command, table):
    """Without a name it tells what ways there are; with true instead of a number the first is taken for which he has the thing."""
    ways = game.world[table]
    if not command["nick"]:
        return {"assaults": {key: {"assaultId": int(key), "status": items.count_of(player, row["itemTplId"]) > 0, "restricted": ""}
                             for key, row in ways.items()}}
    other, area = game.partner(player, command["nick"]), game.find("areas", player.areaId)
    if area.get("noAssaults") or area.get("kind") and area["kind"] == other.kind:
        raise Refused("Nobody may be attacked here")
    if player.level < game.world["settings"]["minAssaultLevel"]:
        raise Refused("You are too young for this")
    fight.check_foe(player, other)
    key = command["assaultId"]
    if key is True:
        key = next((key for key, row in ways.items() if items.count_of(player, row["itemTplId"])), None)
    row = game.row(table, key)
    items.need(player, row["itemTplId"])
    items.spend(player, row["itemTplId"])
    fight.duel(player, other, assaultId=int(key), wounds=game.rows("injuries", assaultId=int(key)) if table == "assaults" else {})


def wound(battle, winner):
    """Whoever was beaten in an attack carries an injury away. Gives what the results tell of it."""
    found = {}
    if battle.wounds:
        for loser in [one for one in battle.fighters.values() if one.team != winner and one.player and not one.vurodu]:
            key = battle.chance.choice(sorted(battle.wounds))
            row = battle.wounds[key]
            lasts = battle.chance.uniform(row.get("minTime", 1800), row.get("maxTime", 7200))
            buff = items.add_buff(loser.player, row["itemTplId"], lasts, injuryId=int(key))
            others = [one.nick for one in battle.fighters.values() if one.team == winner]
            found[str(buff["id"])] = {**buff, "initNick": others[0], "targetNick": loser.nick}
    return found


def do_instantKill(player, command):
    """For money, and not too often."""
    row, settings = game.row("botTpls", command["botTplId"]), game.world["settings"]
    bot = next((bot for bot in travel.area_bots(player.areaId).values()
                if game.find("areaBots", bot["areaBotId"]).get("botTplId") == command["botTplId"] and not bot["fightId"]), None)
    if not bot or not row.get("instantKill") or row["level"] > player.attrs.get("instantKillMaxLevel", 0):
        raise Refused("This can't be done with one blow")
    if player.instantKillTime and clock.now() - player.instantKillTime < settings["instantKillCooldown"]:
        raise Refused("You have to rest before you can do this again")
    travel.check_free(player)
    player.pay({"1": game.find("levels", row["level"]).get("instantKillPrice", 0)})
    player.instantKillTime = clock.now()
    player.hear("userInfo", instantKillTime=player.instantKillTime)
    character.gain(player, exp=game.world["life"]["beasts"].get(str(command["botTplId"]), {}).get("exp", 0))
    quests.grow(player, "beast", command["botTplId"])
    travel.bots_dead(player.areaId, [bot["id"]])


def do_curse(player, command):
    scroll, other = items.own(player, command["id"]), game.partner(player, command["nick"])
    if not game.rows("curses", itemTplId=scroll["itemTplId"]):
        raise Refused("This is no curse")
    items.count_in(scroll, "bag", 1)
    items.take(player, scroll)
    items.add_buff(other, scroll["itemTplId"], 1800)
    chat.note(player, "You have put a curse on {nick}.", "crime", nick=other.nick)
    chat.note(other, "{nick} has put a curse on you.", "crime", nick=player.nick)


def state(player):
    return {"instantKillTime": player.instantKillTime}


# Healing

def heal_rank(player):
    """Whoever wears a healer's kit heals as well as the best tool that he has: splints and salves lie in his bag."""
    kind = game.world["settings"]["healerItemKindId"]
    tools = [item for item in player.items.values() if game.find("itemTpls", item["itemTplId"]).get("kindId") == kind]
    if not any(item["place"] == "slots" for item in tools):
        return 0
    best = max(game.find("itemTpls", item["itemTplId"]).get("quality", 0) for item in tools)
    return max((int(key) for key, row in game.world["healRanks"].items() if row["quality"] <= best), default=0)


def injuries(player):
    return {key: {name: buff.get(name, 0) for name in ("id", "injuryId", "itemTplId", "createTime", "expireTime")}
            for key, buff in player.buffs.items() if buff.get("injuryId")}


def do_healInfo(player, command):
    other = game.hero(command["nick"])
    return {"injuries": injuries(other), "healMult": int(other.skills()["injuryHealMult"]), "healRank": heal_rank(other),
            "myHealRank": heal_rank(player)}


def price(healer, buff):
    """What a cure costs the healer himself."""
    quality, settings = game.find("itemTpls", buff["itemTplId"]).get("quality", 0), game.world["settings"]
    hours = math.ceil((buff["expireTime"] - clock.now()) / 3600)
    whole = game.find("injuries", buff["injuryId"]).get("injuryHealK", 0) ** quality * hours * settings["injuryHealBaseCost"]
    return int(whole * healer.skills()["injuryHealMult"] / 100)


def do_healRequest(player, command):
    other, cost = game.partner(player, command["nick"]), command["cost"]
    hurt = [other.buffs.get(str(key)) for key in command["injuries"]]
    reaches = game.find("healRanks", heal_rank(player)).get("quality", 0)
    if not hurt or len(set(command["injuries"])) < len(hurt) or not all(buff and buff.get("injuryId") for buff in hurt) or cost < 0:
        raise Refused("There is nothing to heal")
    if any(game.find("itemTpls", buff["itemTplId"]).get("quality", 0) > reaches for buff in hurt):
        raise Refused("You can't heal this")
    if other.ignores(player):
        raise Refused("{nick} doesn't want to be healed.", nick=other.nick)
    player.can_pay({"1": max(0, sum(price(player, buff) for buff in hurt) - cost)})
    groups.ask(player, other, "heal")
    offers[player.id, other.id] = command["injuries"], cost
    wounds = {str(n): key for n, key in enumerate(command["injuries"], 1)}
    other.hear("healRequested", healer=player.summary(), injuries=wounds, cost=cost, expireTime=groups.ASKED)


def do_acceptHealRequest(player, command):
    """The patient pays; the healer keeps what is left of it after his own costs, and a tax on that."""
    healer = game.hero(command["nick"])
    keys, cost = offers.get((healer.id, player.id), ([], 0))
    hurt = [player.buffs[str(key)] for key in keys if str(key) in player.buffs]
    player.can_pay({"1": cost})
    gain = cost - sum(price(healer, buff) for buff in hurt)
    if gain > 0:
        gain = int(gain * (1 - int(game.world["settings"]["injuryHealTax"]) / 100))
    healer.can_pay({"1": max(0, -gain)}, player), healer.can_hold({"1": gain})
    if not groups.answered(player, healer, "heal") or not hurt:
        raise Refused("Nobody offers to heal you")
    player.earn({"1": -cost}), healer.earn({"1": gain})
    for buff in hurt:
        items.drop_buff(player, buff["id"])
    chat.note(player, "{nick} has healed you.", "prof", nick=healer.nick)
    chat.note(healer, "You have healed {nick}.", "prof", nick=player.nick)


def do_declineHealRequest(player, command):
    groups.declined(player, command["nick"], "heal", "{nick} doesn't want to be healed.")
