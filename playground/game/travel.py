"""Going from area to area, what stands there, and the beasts that walk about."""
from game import chat, clock, fight, game, items, life, quests
from game.check import Refused
from words import say

bots = {}  # area id -> {bot id: {id, areaBotId, fightId}}, the living ones
digs = {}  # hero id -> when he has dug last, and how often he was asked
questions = {}  # token -> (hero id, link id)


# Arriving

def links(player):
    """What can be gone to or talked to; the value says whether somebody has a quest for him, or waits for one."""
    return {key: quests.status_at(player, int(key), row) for key, row in game.rows("areaLinks", fromId=player.areaId).items()
            if row.get("kind", 0) in (0, player.kind) and (player.clanId or not row.get("clanChest"))}


def arrive(player, area):
    game.ask("on_leave", player)
    player.areaId = area
    player.hear("userInfo", money=player.money, areaId=area, areaLinks=links(player), **player.stamina_times())
    game.ask("on_arrive", player)
    quests.grow(player, "travel", area)


def on_arrive(player):
    player.hear("areaBots", bots=area_bots(player.areaId))
    tell_trackers(player)


def on_go(player):
    tell_trackers(player)


def state(player):
    tracks = {str(n): tracking(nick, until) for n, (nick, until) in enumerate(player.userTracking.items()) if until > clock.now()}
    return {"areaId": player.areaId, "areaLinks": links(player), "userTracking": tracks}


# Roads

def check_free(player):
    if player.fightId:
        raise Refused("You are in a fight")


def do_processLink(player, command):
    """A road, somebody to talk to, or something to do."""
    check_free(player)
    key, link = str(command["id"]), game.find("areaLinks", command["id"])
    if not link or link.get("fromId", 0) not in (0, player.areaId) or link.get("kind", 0) not in (0, player.kind):
        raise Refused("You can't go there from here")
    if link.get("toId"):
        if command["teleport"]:
            by_stone(player, link["toId"], fare(player, link.get("cost", 0)))
        else:
            walk(player, link)
    elif link.get("npcId"):
        quests.meet(player, link["npcId"], shop=link["group"] == "store")
    else:
        do_there(player, key)


def walk(player, link):
    effort = link.get("agilAmount", 0) * int(player.skills()["agilCostMult"]) // 100
    if int(player.stamina()) < effort:
        raise Refused("You are too tired")
    if items.overfull(player):
        raise Refused("Your bag is too heavy")
    player.tire(effort)
    arrive(player, link["toId"])


def do_teleport(player, command):
    check_free(player)
    if player.level < game.world["settings"]["minTeleportLevel"]:
        raise Refused("You are too young for this")
    by_stone(player, command["areaId"], way(player, command["areaId"], command["path"], command["cost"]))


def by_stone(player, area, price):
    """It takes nobody who carries a sealed letter."""
    for item in player.items.values():
        if item["itemTplId"] in game.world["settings"]["noTeleportItemTpls"] or game.find("itemTpls", item["itemTplId"]).get("noTeleport"):
            raise Refused("Magic doesn't carry this: {thing}", thing=items.title(item["itemTplId"]))
    stone = game.world["settings"]["teleportItemTplId"]
    items.need(player, stone)
    player.pay({"1": price})
    items.spend(player, stone)
    arrive(player, area)


def way(player, area, path, cost):
    """Checks the way that the game has found, and gives what it costs."""
    game.row("areas", area)
    here = player.areaId
    for key in path:
        link = game.row("areaLinks", key)
        if link.get("fromId") != here or link.get("kind", 0) not in (0, player.kind):
            raise Refused("These roads don't meet")
        here = link.get("toId")
    price = fare(player, cheapest(player, area))
    if not path or here != area or abs(price - cost) > 1:
        raise Refused("The way has changed. Look at the map again")
    return price


def fare(player, cost):
    percent = player.skills()["teleportCostMult"]
    return int(cost * percent / 100) if percent > 0 else cost


def cheapest(player, area):
    """The price of the cheapest roads that lead there."""
    prices, waiting = {player.areaId: 0}, [player.areaId]
    while waiting:
        here = waiting.pop(0)
        for link in game.rows("areaLinks", fromId=here).values():
            price = prices[here] + link.get("cost", 0)
            if link.get("toId") and link.get("cost") and link.get("kind", 0) in (0, player.kind) and price < prices.get(link["toId"], price + 1):
                prices[link["toId"]] = price
                waiting.append(link["toId"])
    if area not in prices:
        raise Refused("No road leads there")
    return prices[area]


# Things to do at a link, see "links" in world/life.json

def do_there(player, key):
    what = game.world["life"]["links"].get(key)
    if not what:
        raise Refused("There is nothing to do here")
    if "fight" in what:
        return fight.hunt(player, what["fight"], link=int(key))
    last, asked = digs.get(player.id, (0, 0))
    if what.get("asks") and clock.now() - last < 60:
        token = str(life.number("question"))
        questions[token] = player.id, key
        digs[player.id] = last, asked + 1
        question = say("You searched here a moment ago. Once more?")
        player.hear("actionDialog", title=question, token=token, **({"confirmationId": 1} if asked % 2 else {}))
    else:
        find(player, key)


def find(player, key):
    digs[player.id] = clock.now(), digs.get(player.id, (0, 0))[1]
    for article, count in game.world["life"]["links"][key]["gives"].items():
        items.give(player, int(article), count)
        chat.note(player, "You find: {thing}.", "drop", thing=items.title(article))


def do_processAction(player, command):
    """He says yes. It takes a moment."""
    asked, key = questions.get(command["token"], (0, ""))
    if asked != player.id:
        return
    check_free(player)
    del questions[command["token"]]
    player.hear("userAction", action={"title": say("You search"), "finishTime": clock.now() + 3})
    clock.later(3, "travel.dug", player.id, key)


def due_dug(number, key):
    player = game.heroes[str(number)]
    player.hear("userAction", action={})
    find(player, key)


# Beasts

def area_bots(area):
    if area not in bots:
        bots[area] = {str(int(key) * 100 + number): {"id": int(key) * 100 + number, "areaBotId": int(key), "fightId": ""}
                      for key, row in game.rows("areaBots", areaId=area).items() for number in range(1, row.get("cloneCnt", 1) + 1)}
    return bots[area]


def tell_bot(area, bot):
    for hero in game.near(area):
        hero.hear("areaBots", bots={str(bot["id"]): bot})


def bots_dead(area, numbers):
    """Others come after a while."""
    for number in numbers:
        bot = area_bots(area).pop(str(number))
        if not game.find("botTpls", game.find("areaBots", bot["areaBotId"]).get("botTplId")).get("noRespawn"):
            clock.later(30, "travel.new_bot", area, {**bot, "fightId": ""})
    for hero in game.near(area):
        hero.hear("areaBotsDead", areaId=area, ids=numbers)


def due_new_bot(area, bot):
    area_bots(area)[str(bot["id"])] = bot
    tell_bot(area, bot)


# Pursuits: who follows somebody hears where he is

def tracking(nick, until):
    target = game.by_nick(nick)
    return {"target": target.summary(), "finishTime": until, "areaId": target.areaId, "fight": bool(target.fightId), "online": target.online}


def tell_trackers(player):
    for hero in game.everybody():
        until = hero.userTracking.get(player.nick, 0)
        if until > clock.now():
            hero.hear("userTrackingUpdated", **tracking(player.nick, until))


def track(player, nick, seconds):
    player.userTracking[nick] = clock.now() + seconds
    clock.later(seconds, "travel.track_end", player.id, nick)


def due_track_end(number, nick):
    player = game.heroes[str(number)]
    if player.userTracking.get(nick, clock.now() + 1) <= clock.now():
        del player.userTracking[nick]
        player.hear("userTrackingFinished", nick=nick)
