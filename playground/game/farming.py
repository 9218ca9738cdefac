"""Beds, ponds and mines: one works at a place until he has gathered, or until somebody takes it from him.

Each change is told with the whole place, as the game forgets what isn't in it.
"""
from game import character, clans, clock, fight, fighter, game, items, keep, quests, travel
from game.check import Refused
from words import say

WITHERS = 300  # seconds after it was ripe

places = keep.table("places")  # farmPoint id -> what goes on there; see BLANK. "net" is an item of the owner's, in the place "net"
BLANK = {"state": 0, "processTime": 0, "seedId": 0, "botTplId": 0, "seedCnt": 0, "watered": False, "wateringTime": 0, "improveId": 0,
         "improveTime": 0, "net": None, "products": {}, "owner": 0, "pretender": 0, "fightId": ""}


def begin():
    """The others have sown already, and go on with it."""
    for key, nick in game.world["life"].get("farming", {}).get("owners", {}).items():
        due_tend(key, game.hero(nick).id)


def due_tend(key, number):
    """Each day, as long as nobody has taken the place from him."""
    row, place = game.find("farmPoints", key), places.setdefault(key, {**BLANK, "products": {}})
    seeds = [int(seed) for seed, about in game.rows("farmSeeds", farmId=row.get("farmId")).items() if fits(about, row)]
    if seeds and int(row["farmId"]) not in war_farms() and place["owner"] in (0, number) and not place["fightId"]:
        place.update(state=game.code("farmPointState", "grow"), owner=number, seedId=seeds[0], seedCnt=5, watered=True,
                     processTime=int(clock.now() + 86400))
        tell(key)
    clock.later(86400, "farming.tend", key, number)


def war_farms():
    """The kinds of places over which clans fight."""
    return [int(key) for key in game.rows("farms", code=game.code("farm", "clanWar"))]


# What is told

def shown(place):
    about = {key: value for key, value in place.items() if key != "net"}
    people = {who: game.heroes[str(place[who])].summary() if place[who] else {} for who in ("owner", "pretender")}
    return {**about, **people, "netItemId": place["net"] or ""}


def holders(key, owner):
    """Whose place this is: in a war his whole clan's."""
    hero = game.heroes.get(str(owner))
    clan = hero and clans.clans.get(str(hero.clanId))
    if clan and clan["war"].get("begun") and game.find("farmPoints", key).get("farmId") in war_farms():
        return clans.members(clan)
    return [hero] if hero else []


def tell(key, before=0):
    """To who works there, or did before, and to all who are in the area."""
    place, area = places[key], game.row("farmPoints", key)["areaId"]
    for hero in holders(key, place["owner"] or before):
        hero.hear("farmPointUpdated", **shown(place), id=int(key))
    for hero in game.near(area):
        hero.hear("areaFarmPointUpdated", **shown(place), id=int(key))


def on_arrive(player):
    here = game.rows("farmPoints", areaId=player.areaId)
    player.hear("areaFarmPointsInfo", farmPoints={key: shown(places[key]) for key in here if key in places})


def state(player):
    return {"farmPoints": {key: shown(place) for key, place in places.items() if player in holders(key, place["owner"])},
            "activeFarmProf": player.activeFarmProf, "profChangeCnt": player.profChangeCnt}


# Who may do what

def find(player, key):
    """A place where he stands, with its kind."""
    row = game.row("farmPoints", key)
    if row["areaId"] != player.areaId:
        raise Refused("You aren't there")
    return places.setdefault(str(key), {**BLANK, "products": {}}), row, game.row("farms", row["farmId"])


def own(player, key):
    place, row, farm = find(player, key)
    if place["owner"] != player.id:
        raise Refused("This isn't your place")
    return place, row, farm


def check_skill(player, farm, row, *qualities):
    """His profession, and his mastery of it."""
    if player.activeFarmProf != farm["profId"]:
        raise Refused("You have another profession")
    reputation = game.find("reputations", game.row("profs", farm["profId"]).get("reputationId"))
    points = player.attrs.get(reputation.get("attr"), 0)
    ranks = game.rows("reputationRanks", reputationId=reputation.get("id")).values()
    reached = max((rank["quality"] for rank in ranks if rank["attrValue"] <= points), default=0)
    if max(game.find("farmPointTypes", row.get("farmPointTypeId")).get("quality", 0), *qualities) > reached:
        raise Refused("You don't know enough of this trade")


def check_tool(player, farm, needed, text):
    tool = next((item for item in player.items.values() if item["place"] == "slots" and item["slot"] == game.code("slotMask", "tool")), None)
    if needed and not (tool and game.rows("farmTools", itemTplId=tool["itemTplId"], farmId=farm.get("toolFarmId") or farm["id"])):
        raise Refused(text or "You need another tool")
    return tool if needed else None


def fits(thing, row):
    """A seed, net or improvement for this kind of place."""
    return thing["farmId"] == row["farmId"] and thing.get("farmPointTypeId", 0) in (0, row.get("farmPointTypeId"))


def fitting(table, key, row):
    if not fits(game.row(table, key), row):
        raise Refused("This doesn't fit here")
    return game.row(table, key)


def check_free_place(player, farm):
    used = sum(place["owner"] == player.id and (place["state"] > 0 or place["net"] is not None) for place in places.values())
    most = game.find("farms", game.row("profs", farm["profId"]).get("maxActivePointsFarmId")).get("maxActivePointsCnt", 1)
    if used >= most:
        raise Refused("You have enough to do already")


# Sowing

def do_startFarming(player, command):
    """On his own or a free place; somebody else's has to be won first."""
    key, count = str(command["farmPointId"]), command["seedCnt"]
    place, row, farm = find(player, key)
    seed = fitting("farmSeeds", command["seedId"], row)
    check_skill(player, farm, row, seed.get("quality", 0))
    check_tool(player, farm, farm.get("needToolOnStart"), farm.get("needToolOnStartMsg"))
    if count < 1 or count > 100:
        raise Refused("So much doesn't fit here")
    items.need(player, seed["itemTplId"], count)
    foreign = place["owner"] not in (0, player.id)
    if place["fightId"] or foreign and not command["attack"] or not foreign and place["state"]:
        raise Refused("Somebody works here")
    if not (place["net"] and not foreign):
        check_free_place(player, farm)
    if farm.get("needNet") and (foreign or not place["net"]):
        raise Refused("You need a net first")
    guards = game.rows("farmBots", farmId=row["farmId"], farmPointTypeId=row.get("farmPointTypeId")) if farm.get("farmBots") else {}
    guard = next(iter(guards.values()), None)
    if foreign or guard:
        fight_for(player, key, guard, lambda: sow_won(player, key, command["seedId"], count))
    else:
        sow(player, key, command["seedId"], count)


def sow(player, key, seed, count):
    place, row = places[key], game.row("farmSeeds", seed)
    items.spend(player, row["itemTplId"], count)
    duration = row.get("duration", 60)
    place.update(state=game.code("farmPointState", "grow"), seedId=seed, seedCnt=count, owner=player.id, processTime=int(clock.now() + duration),
                 watered=False, wateringTime=int(clock.now() + duration / 3) if game.find("farms", row["farmId"]).get("watering") else 0)
    clock.later(duration, "farming.ripe", key, place["processTime"])
    tell(key)


def due_ripe(key, time):
    """Dry plants wither."""
    place = places[key]
    if place["processTime"] != time or place["state"] != game.code("farmPointState", "grow"):
        return
    if place["wateringTime"] and not place["watered"]:
        return wither(key)
    seed = game.find("farmSeeds", place["seedId"])
    more = 2 if place["improveTime"] > clock.now() else 1
    place.update(state=game.code("farmPointState", "ready"), products={str(seed["resourceTplId"]): place["seedCnt"] * more},
                 processTime=int(clock.now() + WITHERS))
    clock.later(WITHERS, "farming.wither", key, place["processTime"])
    tell(key)


def due_wither(key, time):
    if places[key]["processTime"] == time and places[key]["state"] == game.code("farmPointState", "ready"):
        wither(key)


def wither(key):
    places[key].update(state=game.code("farmPointState", "dead"), products={}, processTime=int(clock.now()))
    tell(key)


def do_waterFarmPoint(player, command):
    place, row, farm = own(player, command["farmPointId"])
    if place["state"] != game.code("farmPointState", "grow") or place["watered"] or not place["wateringTime"] or place["wateringTime"] > clock.now():
        raise Refused("There is nothing to water")
    place["watered"] = True
    tell(str(command["farmPointId"]))


def do_improveFarmPoint(player, command):
    place, row, farm = find(player, command["farmPointId"])
    better = fitting("farmImproves", command["improveId"], row)
    if not farm.get("improvement") or place["owner"] not in (0, player.id) or place["improveTime"] > clock.now():
        raise Refused("This place can't be made better now")
    check_skill(player, farm, row, better.get("quality", 0))
    items.need(player, better["itemTplId"])
    items.spend(player, better["itemTplId"])
    place.update(improveId=command["improveId"], improveTime=clock.now() + farm["improvementDuration"])
    tell(str(command["farmPointId"]))


def do_setNetOnFarmPoint(player, command):
    """Without an item the net comes back."""
    key = str(command["farmPointId"])
    if not command["itemId"]:
        place, row, farm = own(player, key)
        if not place["net"] or place["state"]:
            raise Refused("There is no net that you could take")
        items.move(player, player.items[place["net"]], 1, "net", "bag")
        place["net"] = None
        clear(key)
        return
    place, row, farm = find(player, key)
    item = items.own(player, command["itemId"])
    items.count_in(item, "bag", 1)
    nets = game.rows("farmNets", itemTplId=item["itemTplId"]).values()
    torn = game.find("itemTpls", item["itemTplId"]).get("maxDurability") and not item["durability"]
    if torn or not any(fits(net, row) for net in nets) \
            or place["net"] or place["state"] or place["owner"] not in (0, player.id):
        raise Refused("This net doesn't fit here")
    check_skill(player, farm, row, game.find("itemTpls", item["itemTplId"]).get("quality", 0)), check_free_place(player, farm)
    items.move(player, item, 1, "bag", "net")
    place.update(net=item["id"], owner=player.id)
    tell(key)


def lose_net(place):
    owner = game.heroes.get(str(place["owner"]))
    if place["net"]:
        items.take(owner, owner.items[place["net"]], 1, "net")
        place["net"] = None


def clear(key):
    """Nobody works here any more. A net stays, and keeps the place."""
    place = places[key]
    place.update(state=0, seedId=0, seedCnt=0, products={}, processTime=0, watered=False, wateringTime=0, botTplId=0)
    owner = place["owner"]
    if not place["net"]:
        place["owner"] = 0
    tell(key, before=owner)


def do_gatherFarmPoint(player, command):
    """What is ripe; cleanup clears away what has withered."""
    key = str(command["farmPointId"])
    place, row, farm = own(player, key)
    if place["state"] != game.code("farmPointState", "dead" if command["cleanup"] else "ready"):
        raise Refused("There is nothing to gather")
    if command["cleanup"]:
        return clear(key)
    tool = check_tool(player, farm, farm.get("needToolOnGather"), farm.get("needToolOnGatherMsg"))
    found, count = {}, sum(place["products"].values())
    for article, number in place["products"].items():
        for item in items.give(player, int(article), number):
            found[item["id"]] = found.get(item["id"], 0) + number
        quests.grow(player, "harvest", int(article), number)
    damaged = {}
    if tool:
        tool["durability"] = max(0, tool["durability"] - 1)
        player.hear("itemInfo", **tool)
        damaged[tool["id"]] = 1
    attr = game.find("reputations", game.row("profs", farm["profId"]).get("reputationId")).get("attr")
    learned = {attr: count} if attr else {}
    player.hear("processResults", type="farmPointGather", id=key, exp=count, dropItems=found, damagedItems=damaged, attrs=learned)
    character.gain(player, exp=count)
    character.add_attrs(player, learned)
    clear(key)


# Fighting for a place

def sow_won(player, key, seed, count):
    """If he still has what he wanted to sow."""
    if items.count_of(player, game.row("farmSeeds", seed)["itemTplId"]) >= count:
        sow(player, key, seed, count)


def fight_for(player, key, guard, then):
    """Against its guard, or its owner; when he is away, his dog stands there. Others may help the owner."""
    place = places[key]
    owner = game.heroes.get(str(place["owner"]))
    fight.check_fit(player)
    battle = fight.Fight(say("For a place to work"), player.areaId, player.level, player.nick, side=2, pvp=bool(owner),
                         then=lambda battle, winner: won(player, key, then, winner))
    battle.fighters[player.id] = fighter.hero(player, 1)
    if owner and owner.online and owner.areaId == player.areaId and not owner.fightId:
        battle.fighters[owner.id] = fighter.hero(owner, 2)
    else:
        foe = fighter.beast(battle.next_number(), 2, guard["botTplId"] if guard else game.world["life"].get("farming", {}).get("dog", 1))
        battle.fighters[foe.id] = foe
    place.update(fightId=battle.id, pretender=player.id)
    if owner:
        owner.hear("farmPointAttacked", id=int(key), pretender=player.summary())
    tell(key)
    fight.begin(battle)


def won(player, key, then, winner):
    """The winner has the place."""
    place = places[key]
    place.update(fightId="", pretender=0)
    if winner == 1:
        lose_net(place)
        clear(key)
        then()
    else:
        tell(key)


def do_defendFarmPoint(player, command):
    """There for the money alone, and into the fight on the owner's side."""
    place, row = places.get(str(command["farmPointId"]), BLANK), game.row("farmPoints", command["farmPointId"])
    if place["fightId"] not in fight.fights:
        raise Refused("Nobody fights there")
    fight.check_fit(player)
    if row["areaId"] != player.areaId:
        price = travel.way(player, row["areaId"], command["path"], command["cost"])
        player.pay({"1": price})
        travel.arrive(player, row["areaId"])
    fight.join(fight.fights[place["fightId"]], player, 2)


def do_changeActiveFarmProf(player, command):
    """The first changes are free."""
    settings = game.world["settings"]
    if game.row("profs", command["id"])["type"] != "farm" or command["id"] == player.activeFarmProf:
        raise Refused("You can't change to this profession")
    if player.profChangeCnt >= settings["freeProfChangeCnt"]:
        player.pay({"1": settings["profChangePrice"]})
    player.activeFarmProf, player.profChangeCnt = command["id"], player.profChangeCnt + 1
    player.hear("userInfo", activeFarmProf=player.activeFarmProf, profChangeCnt=player.profChangeCnt, money=player.money)


# In a clan war places are held, not sown

def hold(key, hero):
    places.setdefault(key, {**BLANK, "products": {}}).update(state=game.code("farmPointState", "grow"), owner=hero.id, processTime=0)
    tell(key)


def raid(hero, key):
    """Somebody of the other clan attacks, wherever he was before."""
    area = game.row("farmPoints", key)["areaId"]
    if hero.areaId != area:
        travel.arrive(hero, area)
    hero.set_hp(hero.max_hp())
    fight_for(hero, key, None, lambda: hold(key, hero))


def give_up(key):
    """The war is over: nobody has it any more."""
    lose_net(places[key])
    places[key].update(pretender=0, fightId="")
    clear(key)
