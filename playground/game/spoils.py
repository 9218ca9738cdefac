"""What a fight leaves behind: experience, loot, damaged clothes, and beasts to skin."""
from game import character, clock, fight_rules, game, groups, items, quests
from game.check import Refused

reports = {}  # fight id -> what its page tells: {title, fighters: [(who, what he did)]}; of the last hundred fights
skins = {}  # hero id -> what he may still skin: {n: beast}, and "tool": the id of the one that he had in the fight


def report(battle):
    reports[battle.id] = {"title": battle.title, "fighters": [(one.nick, {"damage": one.dmg, "killed": len(one.killed)})
                                                              for one in battle.fighters.values()]}
    if len(reports) > 100:
        del reports[next(iter(reports))]


def share(battle, winner):
    """A party finds something on top, which it has to share."""
    battle.shared, finds = {}, game.world["life"].get("partyLoot", [])
    winners = [one.player.partyId for one in battle.fighters.values() if one.player and one.team == winner and one.player.partyId]
    for key in dict.fromkeys(winners) if finds and not battle.trial else ():
        battle.shared[key] = {groups.drop_loot(groups.bands[key], battle.chance.choice(finds)): 1}


def results(battle, one, winner, finish):
    """What he has gained and lost; with finish it is given and taken."""
    player = one.player
    me = one.dragon if one.steers else one  # whose blows he has seen counted
    found = {"fightId": battle.id, "fightTitle": battle.title, "finish": finish, "areaId": battle.areaId, "pvp": battle.about["pvp"],
             "winnerTeam": winner, "team": one.team, "dmg": me.dmg, "killCnt": len(me.killed), "deathCnt": one.deaths, "exp": 0, "honor": 0,
             "money": 0}
    if not finish:
        return found
    if battle.trial:  # what he used is still there
        for item in [player.items[key] for key, place in one.used if key in player.items]:
            player.hear("itemInfo", **item)
        return found
    for (key, place), count in one.used.items():
        if key in player.items:
            items.take(player, player.items[key], min(count, items.pieces(player.items[key], place)), place)
    if one.deaths:
        found["damagedItems"] = wear_out(battle, player)
    found.update(injuries={key: wound for key, wound in battle.injured.items() if wound["targetNick"] == one.nick},
                 appliedInjuries={key: wound for key, wound in battle.injured.items() if wound["initNick"] == one.nick})
    if one.team == winner:
        foes = [other for other in battle.fighters.values() if other.team != one.team and other.botTplId and other.dead and not other.vurodu]
        life_rows = [game.world["life"]["beasts"].get(str(foe.botTplId), {}) for foe in foes]
        gain = fight_rules.reward(battle, one, life_rows)
        found.update(gain)
        found.update(dropItems=loot(battle, player, life_rows), partyItems=battle.shared.get(player.partyId, {}))
        skinned = [foe.botTplId for foe, row in zip(foes, life_rows) if row.get("skin")]
        if skinned:
            found.update(skinnerProducts={str(n): bot for n, bot in enumerate(skinned, 1)}, skinnerProductsTime=clock.now() + 60,
                         toolItemId=skinner(player))
            skins[player.id] = {**found["skinnerProducts"], "tool": found["toolItemId"]}
        found["awards"] = {str(foe.botTplId): row["award"] for foe, row in zip(foes, life_rows) if "award" in row}
        character.gain(player, **gain)
        for foe in foes:
            quests.grow(player, "beast", foe.botTplId)
        if one.dragon:  # it learns by looking on, too
            one.dragon.learned["vuroduExp"] = one.dragon.learned.get("vuroduExp", 0) + sum(foe.level for foe in foes)
        character.count_kills(player, len(foes), one.kills)
        if one.kills:
            quests.grow(player, "player", True, one.kills)
    found["attrs"] = {**one.learned, **(one.dragon.learned if one.dragon else {})}
    character.add_attrs(player, found["attrs"])
    return found


def skinner(player):
    """The blade in his belt that is good for skinning, or nothing: then his hands will do."""
    return next((key for key, item in player.items.items()
                 if item["place"] == "slots" and item["itemTplId"] in game.world["life"]["skinners"]), "")


def loot(battle, player, beasts):
    """Item id -> count of what the beasts had with them."""
    found = {}
    for row in beasts:
        for article, percent in row.get("drops", {}).items():
            if battle.chance.randrange(100) < percent:
                for item in items.give(player, int(article)):
                    found[item["id"]] = found.get(item["id"], 0) + 1
    return found


def wear_out(battle, player):
    """Dying costs one of his clothes some of its strength. Without any it can't be worn."""
    worn = [item for item in player.items.values() if item["place"] == "slots" and item["durability"] > 0]
    if not worn:
        return {}
    item = battle.chance.choice(worn)
    item["durability"] -= 1
    if not item["durability"]:
        item.update(place={"bag": 1}, slot=0)
    player.hear("itemInfo", **item)
    if not item["durability"]:
        items.tell_clothes(player)
    return {item["id"]: 1}


def do_skin(player, command):
    """What is left of a beast. The tool of the fight brings a piece more of each kind, and has to be there."""
    left, key = skins.get(player.id, {}), str(command["id"])
    if key not in left:
        raise Refused("There is nothing left to skin")
    if left["tool"] != "" and left["tool"] != skinner(player):
        raise Refused("Take the tool in hand that you had in the fight")
    found, more = {}, int(left["tool"] != "")
    for article, count in game.world["life"]["beasts"][str(left.pop(key))]["skin"].items():
        for item in items.give(player, int(article), count + more):
            found[item["id"]] = found.get(item["id"], 0) + count + more
    return {"items": found}
