"""Who is there, who hears what, and who answers a command.

A subject of the game is a file in this folder. To add one, write its name into SUBJECTS; then the game finds in it by name

    do_auctionBid(player, command)   what answers a command: returns the reply's members, or nothing for the status alone
    due_end(lot)                     what clock.later(20, "auction.end", lot) asks for
    state(player)                    what userInfo tells of the subject when he enters
    on_enter(player)                 he has entered: tells him the subject's lists
    on_arrive(player)                he has come into an area, also by entering
    on_leave(player)                 he is about to leave his area, also by going offline
    on_change(player)                something that others see of him in their lists is new: his level, class, clan, wounds or silence

A command comes checked against commands.txt, so each member is there and of its kind. All of a handler's checks come before
its first change: raise Refused("a text for the player") leaves everything as it was; Late("") is for taps that came too late,
and opens no window. What somebody gets to know is told on the way, the player himself too:

    player.hear("itemDrop", id=item["id"])

All that is told within one command, one thing due or one order reaches each hero in one frame. Only one of them runs at a time,
so nothing here needs a lock. What lasts lies in tables of keep.py, with texts as keys.
"""
import contextlib
import importlib
import pathlib
import sys
import threading
import traceback

from game import check, clock, keep
from game.check import Late, Refused
from game.player import LIMIT, Player
from words import say

SUBJECTS = ["enter", "travel", "chat", "groups", "news", "items", "shops", "character", "quests", "clans", "trade", "auction", "farming",
            "crafts", "attacks", "queues", "fight", "casts", "spoils", "company"]

world = {}  # the tables
subjects = []
heroes = keep.table("heroes", lambda data: Player(**data))  # by id
sessions = {}  # id of a hero who is in the game -> his Session
companions = {}  # id of a hero whom the server plays -> what hears for him, see company.py
told = {}  # id of a hero -> events that wait for the end of this turn
lock = threading.RLock()


def start(tables):
    world.update(tables)
    subjects[:] = [importlib.import_module(f"game.{name}") for name in SUBJECTS]
    check.read((pathlib.Path(__file__).parent / "commands.txt").read_text())


# Turns

@contextlib.contextmanager
def turn():
    """Nothing else happens meanwhile, and what was told goes out at its end."""
    with lock:
        try:
            yield
        finally:
            deliver()
            keep.changed.set()


def deliver():
    """Telling a companion makes him think of an answer, not give it."""
    while told:
        number, events = told.popitem()
        if number in sessions:
            sessions[number].push(events)
        elif number in companions:
            companions[number].hear(events)


def answer(player, command):
    """Does what a command says. Gives the reply's members."""
    name = command.get("cmd")
    try:
        command = check.command(command)
        handler = next((getattr(subject, f"do_{name}") for subject in subjects if hasattr(subject, f"do_{name}")), None)
        if not handler:
            raise Refused("The server doesn't know this command")
        reply = handler(player, command) or {}
        return {"status": True, "evt": name, **reply}
    except Late:
        return {"status": False, "evt": name}
    except Refused as refused:
        return {"status": False, "evt": name, "error": str(refused)}
    except Exception:
        traceback.print_exc()
        return {"status": False, "evt": name, "error": say("Something went wrong on the server")}


def do_due(name, arguments):
    """Something that was planned, as "auction.end"."""
    subject, _, what = name.partition(".")
    with turn():
        try:
            getattr(sys.modules[f"game.{subject}"], f"due_{what}")(*arguments)
        except Exception:
            traceback.print_exc()


def go_on():
    """Does what is due, for ever."""
    while True:
        clock.wait()
        with lock:
            entry = clock.take_due(clock.now())
            if entry:
                do_due(*entry[2:])


def ask(hook, player):
    """Each subject's answer to state, on_enter, on_arrive or on_leave, in their order."""
    return [getattr(subject, hook)(player) for subject in subjects if hasattr(subject, hook)]


# Rows of the tables

def row(table, key):
    """For what a player asks for: he is refused what the table lacks."""
    if str(key) not in world[table]:
        raise Refused("There is no such thing")
    return world[table][str(key)]


def find(table, key):
    """For what he has already: it may be newer than the table."""
    return world[table].get(str(key), {})


def rows(table, **members):
    """id -> row of all rows with these members."""
    return {key: row for key, row in world[table].items() if all(row.get(name) == value for name, value in members.items())}


def code(group, name):
    """The number of a name in the enumerations."""
    return world["enum"].get(group, {}).get(name) or world["fightConst"].get(group, {}).get(name, 0)


# People

def by_nick(nick):
    return next((hero for hero in heroes.values() if hero.nick == nick), None)


def hero(nick):
    """The one whom a command names."""
    found = by_nick(nick)
    if not found:
        raise Refused("There is nobody of this name")
    return found


def partner(player, nick):
    """Somebody else, who can answer."""
    other = hero(nick)
    if other is player:
        raise Refused("That is you")
    if not other.online:
        raise Refused("{nick} isn't in the game", nick=nick)
    return other


def near(area):
    """Who is in this area now."""
    return [hero for hero in heroes.values() if hero.areaId == area and hero.online]


def everybody():
    return [hero for hero in heroes.values() if hero.online]


def idle():
    """Those who are only there for the looks: nobody plays them, and they don't fight now."""
    return [hero for hero in everybody() if hero.id not in sessions and hero.id not in companions and not hero.fightId]
