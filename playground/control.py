"""Orders by which tests steer the server. Each is a request of its own, /control/ORDER?name=value, answered in plain text.

    late?seconds=5            the next answer comes late       (each takes kind=auth, command, poll or file, times=3,
    error?code=500            ... is an error                   and cmd=useRecipe for one command alone)
    cut                       ... ends in the middle of a frame
    drop                      ... ends in the middle, and the line with it
    refuse?error=TEXT         the next account action is refused, with this text; with cmd=useRecipe the next such command
    calm                      the faults that still wait for their request are forgotten
    silent, speak             nothing is answered any more; everything is answered again
    down?seconds=2            nobody listens for so long
    received?kind=command     what came in since the last question, one JSON value a line

    clock?forward=600         moves the time on; all that falls due happens in its order
    seed?value=7              chance begins anew
    as?nick=Juniper           a command as JSON: she, or any hero, does it. Answers the reply, as JSON
    player?nick=Rowan         JSON changes him as play would, and tells him: {"exp": 1500, "money": {"1": 0}, "items": {"201": 3},
                              "areaId": 3, "gag": {"period": 60}, "outward": {...}, "tasks": {"2": "ready"}}.
                              Any id is taken. Without nick: who entered last
    fighter?id=-1             JSON changes hp and mp of a fighter: {"hp": 1}
    event                     pushes the event, or the list of events, that comes as JSON
    event?evt=guestExceeded   pushes an event with these members
    event?every=0.025&times=200   pushes them again and again
    loot?item=202&count=5     the party of whoever entered last finds so many pieces
    lively?on=1               things happen by themselves, by the timetable in world/life.json; on=0 ends it
    crowd?count=500           so many strangers come to the area of whoever entered last; 0: they leave
    stranger?area=2           somebody comes whose name and words are full of marks; without area to the first town
    entry                     what he would hear if he came in now, as a list of events in AMF3; nothing while news are on their way to him
    diary                     his last commands and events, a line each
    say                       what the world's English text, the body, is in the players' language
    config                    the game's configuration has changed since
    file?name=tables/x.amf    the server has a new version of a file: the body
"""
import json

import amf3
from game import character, chat, clock, company, enter, fight, game, groups, items, life, lines, news, quests, travel
from game.check import Refused
from words import say


def obey(server, order, query, body):
    """Gives the answer. server: what server.py's requests share, as faults and files."""
    handler = globals().get(f"order_{order}")
    if not handler:
        raise LookupError(order)
    return handler(server, query, body) or ""


# What goes wrong on the line

def plan(order):
    def handler(server, query, body):
        kind, times = query.pop("kind", "any"), int(query.pop("times", 1))
        server.faults.plan(order, kind, query.pop("cmd", None), times, **query)
    return handler


order_late, order_error, order_cut, order_drop = map(plan, ("late", "error", "cut", "drop"))


def order_refuse(server, query, body):
    plan("refuse")(server, {"kind": "auth", "error": "Not today", **query}, body)


def order_silent(server, query, body):
    server.faults.be_silent(True)


def order_calm(server, query, body):
    server.faults.forget()


def order_speak(server, query, body):
    server.faults.be_silent(False)


def order_received(server, query, body):
    entries = server.faults.take_received(query.get("kind"))
    return "".join(json.dumps(entry, ensure_ascii=False, default=amf3.readable) + "\n" for entry in entries)


def order_config(server, query, body):
    server.files.changes += 1


def order_file(server, query, body):
    server.files.made[query["name"]] = body


# The world

def order_clock(server, query, body):
    with game.lock:
        clock.forward(float(query["forward"]), game.do_due)
        for session in game.sessions.values():
            session.push([])


def order_say(server, query, body):
    return say(body.decode())


def order_seed(server, query, body):
    with game.lock:
        clock.begin_anew(query["value"])


def order_as(server, query, body):
    """What he hears goes to himself, too."""
    with game.turn():
        hero = game.hero(query["nick"])
        reply = game.answer(hero, json.loads(body))
        return json.dumps({**reply, "events": game.told.get(hero.id, [])}, ensure_ascii=False)


def order_entry(server, query, body):
    session = server.session_of(query.get("nick"))
    with game.lock:
        if not session.is_quiet():
            return b""
        enter.tell_all(session.player)
        events = game.told.pop(session.player.id)
        game.told.clear()
        return amf3.encode(events)


def order_diary(server, query, body):
    """Numbers and short texts say enough."""
    def short(members):
        return " ".join(f"{key}={value}" if isinstance(value, (int, float, str)) else key for key, value in members.items())
    return "".join(f"{time:.1f} {how} {short(what)[:200]}\n" for time, how, what in list(server.session_of(query.get("nick")).diary))


def order_fighter(server, query, body):
    """In the fight that began last, of those with such a fighter."""
    with game.turn():
        found = [one for one in fight.fights.values() if int(query["id"]) in one.fighters]
        if not found:
            raise Refused("There is no such fighter")
        one = found[-1].fighters[int(query["id"])]
        for name, value in json.loads(body).items():
            setattr(one, name, value)
        fight.show(found[-1], [one], "viewChange", **one.full())


def order_loot(server, query, body):
    with game.turn():
        band = groups.own(server.session_of(None).player, "party", leads=False)
        groups.drop_loot(band, int(query["item"]), int(query.get("count", 1)))


def order_lively(server, query, body):
    with game.turn():
        news.make_lively(query.get("on", "1") != "0")


def order_crowd(server, query, body):
    """They only stand there, and aren't kept."""
    with game.turn():
        area, count = server.session_of(None).player.areaId, int(query["count"])
        for hero in [hero for hero in game.heroes.values() if hero.nick.startswith("Stranger no. ")]:
            enter.go(hero)
            del game.heroes[str(hero.id)]
        for number in range(1, count + 1):
            about = {"kind": 1 + number % 2, "gender": 1 + number % 3 % 2, "level": 1 + number % 20, "areaId": area, "online": True}
            game.ask("on_come", life.make_hero(f"Stranger no. {number}", about))


def order_stranger(server, query, body):
    with game.turn():
        hero = life.make_hero("<b>{sys Stranger, 0xFF0000}", {"kind": 1, "gender": 1, "level": 3, "areaId": int(query.get("area", 1)), "online": True})
        game.companions[hero.id] = company.Stranger(hero)
        game.ask("on_come", hero)


def order_event(server, query, body):
    every, times = float(query.pop("every", 0)), int(query.pop("times", 1))
    session = server.session_of(query.pop("nick", None))
    events = json.loads(body) if body else query
    events = events if isinstance(events, list) else [events]

    def push(left):
        with game.lock:
            session.push(events)
        if left > 1:
            lines.alarm(every, lambda: push(left - 1))
    push(times)


# A hero, by whatever play could have done to him

def order_player(server, query, body):
    with game.turn():
        hero = game.hero(query["nick"]) if "nick" in query else server.session_of(None).player
        for name, value in json.loads(body).items():
            change = globals().get(f"change_{name}")
            if change:
                change(hero, value)
            elif hasattr(hero, name):
                setattr(hero, name, value)
                hero.hear("userInfo", **{name: value})
            else:
                raise Refused(f"A hero has no {name}")


def change_exp(hero, value):
    character.gain(hero, exp=value - hero.exp)


def change_level(hero, value):
    hero.level, hero.exp = value, game.find("levels", value).get("exp", hero.exp)
    hero.hear("userInfo", level=hero.level, exp=hero.exp, skills=hero.skills(), rank=hero.rank(), rank2=hero.rank2())
    game.ask("on_change", hero)


def change_money(hero, value):
    hero.money.update(value)
    hero.hear("userInfo", money=hero.money)


def change_items(hero, value):
    """So many pieces of each kind lie in his bag then."""
    for article, count in value.items():
        have = items.count_of(hero, int(article))
        if count < have:
            items.spend(hero, int(article), have - count)
        elif count > have:
            items.give(hero, int(article), count - have)


def change_areaId(hero, value):
    travel.arrive(hero, value)


def change_attrs(hero, value):
    character.add_attrs(hero, {name: amount - hero.attrs.get(name, 0) for name, amount in value.items()})


def change_gag(hero, value):
    chat.gag(hero, value.get("period", 60), value.get("reason", "by order"), value.get("author", "the watch"))


def change_hp(hero, value):
    hero.set_hp(value)
    hero.hear("userInfo", **hero.hp_times())


def change_agilT0(hero, value):
    hero.agilT0 = value
    hero.hear("userInfo", **hero.stamina_times())


def change_tasks(hero, value):
    """{"2": "active"}, "ready" or "finished"."""
    for key, state in value.items():
        quests.bring_to(hero, key, state)
