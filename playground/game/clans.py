"""Clans: who belongs to them, what they own together, and their wars over the places that everybody wants."""
import math

from game import chat, clock, farming, game, groups, items, keep, life, travel
from game.check import Refused

RIGHTS = ("access", "chest_out_items", "chest_out_real", "chest_out_money")

# id -> {id, title, icon, picture, kind, level, leader: hero id, officers, members: [hero ids], money, items, houses, dissolveTime,
#        allies: [ids], holds: [farmPoint ids], war: {foe: id, begun, lasts}}
clans = keep.table("clans")


def begin():
    for key, record in game.world["life"].get("clans", {}).items():
        if key in clans:
            clans[key]["title"] = record["title"]  # the world may speak another language now
            continue
        about = {name: record.get(name, "") for name in ("title", "icon", "picture")}
        people = {name: [game.hero(nick).id for nick in record.get(name, [])] for name in ("members", "officers")}
        clan = clans[key] = {"id": int(key), **about, **people, "kind": record["kind"], "level": record.get("level", 1),
                             "leader": game.hero(record["leader"]).id, "money": {"1": 0, "2": 0, **record.get("money", {})}, "items": {},
                             "allies": record.get("allies", []), "war": {},
                             "houses": {str(house): {"rent": 0, "bought": clock.now(), "size": 0} for house in record.get("houses", [])},
                             "dissolveTime": clock.now() + record.get("taxIn", 86400 * 30), "holds": record.get("farmPoints", [])}
        for thing in record.get("items", []):
            chest = game.row("houses", game.world["clanSettings"]["mainHouseId"])["chest"]
            item = life.make_item({**thing, "place": chest})
            clan["items"][item["id"]] = item
        for number in clan["members"]:
            game.heroes[str(number)].clanId = int(key)


def own(player):
    if not player.clanId:
        raise Refused("You have no clan")
    return clans[str(player.clanId)]


def members(clan):
    return [game.heroes[str(number)] for number in clan["members"]]


def rights(player):
    clan = clans[str(player.clanId)]
    return {right: player.id == clan["leader"] or player.id in clan["officers"] for right in RIGHTS}


def check_right(player, right):
    if not rights(player)[right]:
        raise Refused("Your clan doesn't allow you this")


def tell(clan, evt, /, but=None, **more):
    for hero in members(clan):
        if hero is not but:
            hero.hear(evt, **more)


def record(clan, hero):
    return {**hero.summary(), "leader": hero.id == clan["leader"]}


# What is told on entering, and when somebody comes, moves or goes

def badge(clan):
    return {name: clan[name] for name in ("id", "title", "icon", "level", "kind")}


def ally(key):
    clan = clans[str(key)]
    foe = clans.get(str(clan["war"].get("foe")))
    people = {str(hero.id): record(clan, hero) for hero in members(clan)}
    return {**badge(clan), "clanAllianceId": 1, "inWar": badge(foe) if foe else {}, "members": people}


def state(player):
    if not player.clanId:
        return {}
    clan = clans[str(player.clanId)]
    about = {"id": clan["id"], "title": clan["title"], "icon": clan["icon"], "picture": clan["picture"], "dissolveTime": clan["dissolveTime"],
             "items": clan["items"], "houses": clan["houses"], "money": clan["money"], "clanChestSize": 0, "clanWars": {}, "clanDuels": 0,
             "members": {str(hero.id): record(clan, hero) for hero in members(clan)}, "alliance": {str(key): ally(key) for key in clan["allies"]}}
    if clan["war"]:
        about["inWar" if clan["war"]["begun"] else "declaredWar"] = opponent(clan["war"]["foe"])
        fought = {key: farming.shown(farming.places[key]) for key in war_points() if farming.places.get(key, {}).get("state")}
        about["farmPoints"] = {key: place for key, place in fought.items() if place["owner"].get("clan", {}).get("id") == clan["id"]}
        about["areaFarmPoints"] = {key: place for key, place in fought.items() if game.row("farmPoints", key)["areaId"] == player.areaId}
    return {"clan": about, "clanAccess": rights(player)}


def friends_of(clan):
    """Members, and those of allied clans."""
    return [hero for key in (clan["id"], *clan["allies"]) for hero in members(clans[str(key)])]


def tell_presence(player, evt, /, **more):
    if player.clanId:
        for hero in friends_of(clans[str(player.clanId)]):
            if hero is not player:
                hero.hear(evt, nick=player.nick, clanId=player.clanId, **more)


def on_come(player):
    tell_presence(player, "clanMemberOnline", areaId=player.areaId)


def on_go(player):
    tell_presence(player, "clanMemberOffline")


def on_arrive(player):
    tell_presence(player, "clanMemberUpdated", areaId=player.areaId)


def on_change(player):
    if player.clanId and player.online:
        tell(clans[str(player.clanId)], "clanMemberInfo", **record(clans[str(player.clanId)], player))


# Joining and leaving

def do_sendClanRequest(player, command):
    clan, other, settings = own(player), game.partner(player, command["nick"]), game.world["settings"]
    check_right(player, "access")
    if other.clanId or other.level < settings["joinClanLevel"] or other.kind != clan["kind"]:
        raise Refused("{nick} can't join your clan", nick=other.nick)
    groups.ask(player, other, f"clan {clan['id']}", lasts=math.inf)
    other.hear("clanRequest", leader=player.summary())


def inviter(player, key):
    """Who of this clan has asked him."""
    return next((hero for hero in members(clans.get(str(key), {"members": []})) if (f"clan {key}", hero.id, player.id) in groups.asked), None)


def do_acceptClanRequest(player, command):
    key, cost = command["clanId"], {"1": int(game.world["clanSettings"]["joinCost"])}
    asker = inviter(player, key)
    if player.clanId or not asker:
        raise Refused("Nobody asked you")
    player.can_pay(cost)
    groups.answered(player, asker, f"clan {key}")
    clan = clans[str(key)]
    clan["members"].append(player.id)
    player.clanId = key
    player.earn({"1": -cost["1"]})
    player.hear("userInfo", **state(player), money=player.money, areaLinks=travel.links(player))
    game.ask("on_change", player)


def do_declineClanRequest(player, command):
    asker = inviter(player, command["clanId"])
    if asker:
        groups.declined(player, asker.nick, f"clan {command['clanId']}", "{nick} doesn't join your clan.")


def do_removeClanMember(player, command):
    """No window does this: it is for the company."""
    clan, other = own(player), game.hero(command["nick"])
    if player.id not in game.companions or player.id != clan["leader"] or other.id not in clan["members"] or other is player:
        raise Refused("You can't send anybody away")
    tell(clan, "clanMemberRemoved", nick=other.nick)
    clan["members"].remove(other.id)
    clan["officers"] = [number for number in clan["officers"] if number != other.id]
    other.clanId = 0
    other.hear("clanDissolved")
    other.hear("userInfo", areaLinks=travel.links(other))
    game.ask("on_change", other)


# Money

def tell_money(clan, player):
    tell(clan, "clanInfo", dissolveTime=clan["dissolveTime"], money=clan["money"])


def do_payClanTax(player, command):
    """It can be paid from one interval before the end on."""
    clan, settings = own(player), game.world["clanSettings"]
    if clock.now() < clan["dissolveTime"] - settings["taxInterval"]:
        raise Refused("The tax is paid already")
    player.pay({"1": settings["taxAmount"]})
    clan["dissolveTime"] += settings["taxInterval"]
    tell_money(clan, player)


def amounts(command):
    if min(command["game"], command["real"]) < 0 or not command["game"] + command["real"]:
        raise Refused("This is no amount")
    return {"1": command["game"], "2": command["real"]}


def do_moneyToClan(player, command):
    clan, gift = own(player), amounts(command)
    if any(clan["money"][kind] + amount > game.LIMIT for kind, amount in gift.items()):
        raise Refused("The clan's chest can't hold so much money")
    player.pay(gift)
    clan["money"] = {kind: clan["money"][kind] + amount for kind, amount in gift.items()}
    tell_money(clan, player)


def do_moneyFromClan(player, command):
    clan, wish = own(player), amounts(command)
    for kind, right in (("1", "chest_out_money"), ("2", "chest_out_real")):
        if wish[kind]:
            check_right(player, right)
    if any(clan["money"][kind] < amount for kind, amount in wish.items()):
        raise Refused("Your clan hasn't got so much")
    player.can_hold(wish)
    clan["money"] = {kind: clan["money"][kind] - amount for kind, amount in wish.items()}
    player.earn(wish)
    tell_money(clan, player)


# The chest. Single things are marked, so that they come back one day

def room(player, key):
    clan, row = own(player), game.row("houses", key)
    if str(key) not in clan["houses"]:
        raise Refused("This house belongs to another clan")
    return clan, row


def put_in(player, command):
    clan, row = room(player, command["houseId"])
    item, chest = items.own(player, command["id"]), row["chest"]
    items.check_kind(item, row)
    count = items.count_in(item, "bag", command["cnt"])
    stacked = game.find("itemTpls", item["itemTplId"]).get("stacked")
    same = next((other for other in clan["items"].values() if stacked and items.alike(other, item)), None)
    items.check_room(clan["items"], same or {"place": {}}, chest, row["chestSize"] + clan["houses"][str(command["houseId"])]["size"])
    part = items.take(player, item, count)
    if same:
        same["place"][chest] = min(game.LIMIT, same["place"].get(chest, 0) + count)
    else:
        same = clan["items"][part["id"]] = {**part, "place": {chest: count}, **({} if stacked else {"clanItem": clan["id"]})}
    tell(clan, "clanItemInfo", **same)


def take_out(player, command):
    clan, row = room(player, command["houseId"])
    check_right(player, "chest_out_items")
    item = clan["items"].get(command["id"])
    if not item or command["place"] != row["chest"]:
        raise Refused("This doesn't lie there")
    count = items.count_in(item, row["chest"], command["cnt"])
    items.check_room(player.items, item, "bag", player.skills()["bagSize"])
    left = items.pieces(item, row["chest"]) - count
    part = {**item, "place": {"bag": count}, "id": item["id"] if not left else str(life.number("item"))}
    if left:
        item["place"][row["chest"]] = left
        tell(clan, "clanItemInfo", **item)
    else:
        del clan["items"][item["id"]]
        tell(clan, "clanItemDrop", id=item["id"])
    items.add(player, part)


# War: declared, then fought over places until time is up

def opponent(key):
    clan = clans[str(key)]
    return {**badge(clan), "members": {str(hero.id): record(clan, hero) for hero in members(clan)}, "money": {"1": 0, "2": 0}}


def check_war(player, other):
    war = clans[str(player.clanId)]["war"] if player.clanId else {}
    if not war.get("begun") or war["foe"] != other.clanId:
        raise Refused("Your clans aren't at war")


def war_points():
    return [key for key, row in game.world["farmPoints"].items() if row["farmId"] in farming.war_farms()]


def note(group, text, **values):
    for hero in members(group):
        chat.note(hero, text, "clan", **values)


def declare(one, other, begins, lasts):
    start = clock.now() + begins
    note(one, "Your clan declares war on {clan}. It begins in {minutes} min., over the crystals.", clan=other["title"], minutes=begins // 60)
    note(other, "{clan} declare war on your clan. It begins in {minutes} min., over the crystals.", clan=one["title"], minutes=begins // 60)
    for clan, foe in ((one, other), (other, one)):
        clan["war"] = {"foe": foe["id"], "begun": False, "lasts": lasts}
        tell(clan, "clanWarDeclared", initClanData=opponent(one["id"]), targetClanData=opponent(other["id"]), clanWarStartTime=start)
    clock.later(begins, "clans.war_start", str(one["id"]), str(other["id"]))


def due_war_start(key, foe):
    one, other = clans[key], clans[foe]
    until = clock.now() + one["war"]["lasts"]
    for clan, against in ((one, other), (other, one)):
        clan["war"]["begun"] = True
        note(clan, "The war against {clan} has begun.", clan=against["title"])
        allies = {str(key): ally(key) for key in clan["allies"]}
        tell(clan, "clanWarStarted", clanWarFinishTime=until, oppClan=opponent(against["id"]), alliance=allies, alliancer=0)
        for point in clan["holds"]:
            farming.hold(str(point), members(clan)[0])
    clock.later(one["war"]["lasts"] / 4, "clans.war_attack", foe, key)
    clock.later(one["war"]["lasts"], "clans.war_end", key, foe)


def due_war_attack(key, foe):
    """Somebody of this clan wants a place of the other."""
    clan, other = clans[key], clans[foe]
    if clan["war"]:
        places = {point: farming.places[point] for point in war_points() if point in farming.places}
        held = [point for point, place in places.items() if place["owner"] in other["members"] and not place["fightId"]]
        free = [hero for hero in game.idle() if hero.clanId == clan["id"]]
        if held and free:
            farming.raid(free[0], held[0])
        clock.later(clan["war"]["lasts"] / 4, "clans.war_attack", key, foe)


def due_war_end(key, foe):
    """Whoever holds more has won."""
    one, other = clans[key], clans[foe]
    held = {clan["id"]: sum(farming.places.get(point, {}).get("owner") in clan["members"] for point in war_points()) for clan in (one, other)}
    winner = max((one, other), key=lambda clan: held[clan["id"]])
    for point in war_points():
        if farming.places.get(point, {}).get("state"):
            farming.give_up(point)
    for clan in (one, other):
        clan["war"] = {}
        note(clan, "The war is over. {clan} have won.", clan=winner["title"])
        tell(clan, "clanWarFinished", winner=opponent(winner["id"]), alliancer=0)
