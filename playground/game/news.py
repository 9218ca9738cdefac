"""What happens without anybody's doing. Some of it only while the world is lively, by the timetable in world/life.json.

Each thing that repeats plans itself anew, as long as the world is lively.
"""
from game import chat, clock, clans, farming, fight, fighter, game, items, keep, trade, travel
from words import say

EVENT = 180  # seconds that one lasts

# lively: since when, or 0; event: the one that is on, until it ends; the values of its counters; whose next request is planned
mood = keep.table("mood")
mood.update(lively=0, event=0, past=0, ends=0, values={}, asking=[])


def make_lively(on):
    """Begins all that repeats, once."""
    if on and not mood["lively"]:
        mood["lively"] = clock.now()
        for name, after in (("event", 10), ("find", 120), ("hunt", 20), ("arena", 600), ("stroll", 60), ("war", 600)):
            clock.later(after, f"news.{name}", mood["lively"])
        mood["asking"] = list(game.sessions)
        for number in mood["asking"]:
            clock.later(plan().get("first", 90), "news.request", mood["lively"], number)
    elif not on:
        mood["lively"] = 0


def plan():
    return game.world["life"].get("timetable", {})


def again(since, after, name, *more):
    if mood["lively"] == since:
        clock.later(after, f"news.{name}", since, *more)


def playing():
    """Those who sit before a screen."""
    return [game.heroes[str(number)] for number in game.sessions if game.heroes[str(number)].online]


# Events of the world

def on_enter(player):
    player.hear("eventsInfo", events={str(mood["event"]): event()})
    if mood["lively"] and player.id in game.sessions and player.id not in mood["asking"]:
        mood["asking"].append(player.id)
        clock.later(plan().get("first", 90), "news.request", mood["lively"], player.id)


def event():
    return {"id": mood["event"], "active": True, "finishTime": mood["ends"], "attrs": mood["values"]}


def limits(event):
    """What counts in it -> where that ends."""
    found = {}
    for row in game.rows("eventCounters", eventId=event).values():
        for name in filter(None, (row.get("attr"), row.get("attr2"))):
            found[name] = min(found.get(name, game.LIMIT), int(row.get("maxValue", 100)))
    return dict(sorted(found.items()))


def rotation():
    return [key for key in plan().get("events") or map(int, game.world["events"]) if key != mood["past"]]


def next_event():
    """One after the other, the last of them only once. Its counters begin anew."""
    order = rotation()
    following = order[(order.index(mood["event"]) + 1) % len(order)] if mood["event"] in order else order[0]
    if mood["event"] == order[-1] and not mood["past"]:
        mood["past"] = mood["event"]
    mood.update(event=following, ends=clock.now() + EVENT, values=dict.fromkeys(limits(following), 0))


def due_event(since):
    """The counters go on; when it is over the next one begins."""
    if mood["lively"] != since:
        return
    if not mood["event"]:
        next_event()
    if clock.now() >= mood["ends"]:
        for player in playing():
            player.hear("eventUpdated", id=mood["event"], active=False)
        next_event()
        for player in playing():
            player.hear("calendarDiff", calendarIn=calendar(), calendarOut=dict.fromkeys(past_groups(), 1))
    mood["values"] = {name: min(most, mood["values"][name] + max(1, most // 20)) for name, most in limits(mood["event"]).items()}
    for player in playing():
        player.hear("eventUpdated", **event())
    again(since, 10, "event")


def group_of(event):
    return game.find("events", event).get("eventGroupId", 0)


def calendar():
    """Of each kind of event, when the next one begins, and where."""
    areas, order, entries = [int(key) for key in game.world["areas"]][:2], rotation(), {}
    now = order.index(mood["event"]) if mood["event"] in order else 0
    for number, event in enumerate(order[now:] + order[:now]):
        entries.setdefault(str(group_of(event)), {"id": group_of(event), "next": int(mood["ends"] + EVENT * (number - 1)),
                                                  "inProgress": event == mood["event"], "areas": areas})
    return entries


def past_groups():
    """Those that don't happen any more."""
    return {str(group_of(mood["past"]))} - calendar().keys() if mood["past"] else ()


def state(player):
    if not mood["event"]:
        next_event()
    return {"calendar": calendar()}


# One by one, things that ask for somebody's attention

def due_request(since, number):
    """Each kind once, then one of them now and then. A kind that can't happen to him now gives way to the next."""
    player = game.heroes[str(number)]
    mood["asking"].remove(number)
    if mood["lively"] != since or not player.online:
        return
    kinds = plan().get("requests", list(KINDS))
    if player.level >= 2 and not player.fightId:
        for kind in sorted(kinds, key=lambda kind: player.requests.index(kind) if kind in player.requests else -1):
            player.requests = [*(other for other in player.requests if other != kind), kind]  # the latest is the last
            if KINDS[kind](player):
                break
    mood["asking"].append(number)
    again(since, plan().get("first", 90) if set(kinds) - set(player.requests) else plan().get("then", 300), "request", number)


def asks(who, cmd, **members):
    """One of the company does something; whether it could be done."""
    hero = game.by_nick(who)
    return bool(hero and game.answer(hero, {"cmd": cmd, **members})["status"])


def tell_news(player, kind, text):
    key = next((int(key) for key, row in game.world["notifications"].items() if row["type"] == kind), 0)
    player.hear("notification", notificationId=key, description=text)
    return True


def thank(player):
    """Somebody whom he has helped remembers it."""
    helped = [game.find("tasks", key).get("npc") for key, task in player.tasks.items() if task["finished"]]
    if helped:
        items.give(player, 203, 2)
        who = game.find("npcs", helped[-1]).get("title", "?")
        return tell_news(player, "quest", "{QUESTITEM 203, 2}" + say("{who} still speaks of your help. Thank you.", who=who))


def attack_place(player):
    place = next((key for key, place in farming.places.items() if place["owner"] == player.id and place["state"] and not place["fightId"]), None)
    pebble = game.by_nick("Pebble")
    if place and not pebble.fightId:
        farming.raid(pebble, place)
        return True


KINDS = {
    "party": lambda player: asks("Juniper", "sendPartyRequest", nick=player.nick),
    "raid": lambda player: asks("Juniper", "sendRaidRequest", nick=player.nick),
    "friend": lambda player: asks("Pebble", "sendFriendRequest", nick=player.nick),
    "clan": lambda player: any(asks(game.heroes[str(clan["leader"])].nick, "sendClanRequest", nick=player.nick) for clan in clans.clans.values()),
    "heal": lambda player: any(buff.get("injuryId") for buff in player.buffs.values())
    and asks("Juniper", "healRequest", nick=player.nick, injuries=[buff["id"] for buff in player.buffs.values() if buff.get("injuryId")], cost=0),
    "trade": lambda player: player.id not in trade.trades and asks("Pebble", "tradeStart", nick=player.nick),
    "quest": thank,
    "news": lambda player: tell_news(player, "info", clock.chance("news").choice(plan().get("news") or [say("The ferry is late again.")])),
    "farm": attack_place,
}


# Small things

def due_find(since):
    """Something is found, or wears out."""
    chance, finds = clock.chance("finds"), plan().get("finds", {"254": 1})
    for player in playing():
        worn = [item for item in player.items.values() if item["place"] == "slots" and item["durability"] > 1]
        if worn and chance.random() < 0.3:
            item = chance.choice(worn)
            item["durability"] -= 1
            player.hear("itemInfo", **item)
        else:
            article = int(chance.choices(list(finds), list(finds.values()))[0])
            items.give(player, article)
            chat.note(player, "You find: {thing}.", "drop", thing=items.title(article))
    again(since, 300, "find")


# The others live, too

def due_hunt(since):
    """One of them fights with a beast of his area."""
    chance = clock.chance("hunts")
    hunters = [(hero, bot) for hero in game.idle() for bot in travel.area_bots(hero.areaId).values() if not bot["fightId"]]
    if hunters:
        hero, bot = chance.choice(hunters)
        hero.set_hp(hero.max_hp())
        fight.hunt(hero, game.row("areaBots", bot["areaBotId"])["botTplId"], bot)
    again(since, 60, "hunt")


def due_stroll(since):
    """Bramble travels. Every fifth minute he is away."""
    bramble, minute = game.by_nick("Bramble"), int((clock.now() - since) // 60)
    if bramble and bramble.online and minute % 5 == 4:
        game.ask("on_leave", bramble)
        bramble.online = False
        game.ask("on_go", bramble)
    elif bramble and not bramble.online:
        bramble.online = True
        game.ask("on_come", bramble)
    elif bramble:
        roads = [key for key, row in game.rows("areaLinks", fromId=bramble.areaId).items() if row.get("toId")]
        game.answer(bramble, {"cmd": "processLink", "id": int(clock.chance("strolls").choice(roads))})
    again(since, 60, "stroll")


def due_arena(since):
    """Six against six on the moor, whom anybody may join, and a duel of two that is closed."""
    people = plan().get("arena", {})
    sides = [[hero for hero in map(game.by_nick, people.get(team, [])) if hero and not hero.fightId] for team in ("1", "2")]
    if all(sides):
        melee(sides, say("Six against six"))
    pair = [hero for hero in map(game.by_nick, plan().get("duel", [])) if hero and not hero.fightId]
    if len(pair) == 2:
        melee([pair[:1], pair[1:]], say("{one} and {other}", one=pair[0].nick, other=pair[1].nick), closed=True)
    again(since, 600, "arena")


def melee(sides, title, **about):
    moor = next((int(key) for key, row in game.world["areas"].items() if not row.get("kind")), 1)
    fought = fight.Fight(title, moor, sides[0][0].level, title, pvp=True, **about)
    for team, side in enumerate(sides, 1):
        for hero in side:
            hero.set_hp(hero.max_hp())
            fought.fighters[hero.id] = fighter.hero(hero, team)
    fight.begin(fought)


def due_war(since):
    """Declared, and fought a little later; each hour."""
    foes = [(clan, clans.clans.get(str(game.world["life"]["clans"][key].get("war")))) for key, clan in clans.clans.items()
            if key in game.world["life"].get("clans", {}) and game.world["life"]["clans"][key].get("war")]
    for one, other in foes[:1]:
        if other and not one["war"] and not other["war"]:
            clans.declare(one, other, begins=300, lasts=900)
    again(since, 3600, "war")
