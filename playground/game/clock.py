"""Time, what is due, and chance.

What comes later is data, found by its name like a command: clock.later(20, "auction.end", "7") calls due_end("7") in
game/auction.py. So it outlives the server, and tests can move the time on.

A test can also hold the clock, see lines.py.
"""
import heapq
import random
import time

from game import keep

state = keep.table("clock")
state.update(ahead=0, number=0, due=[])  # due: [time, number, name, arguments], as a heap
moment = None  # the time stands still while tests move it on
held = None  # the time of day, while a test holds the clock
seed = "1"
chances = {}


def now():
    """In seconds, as the game's own clock counts."""
    return (time.time() if held is None else held) + state["ahead"] if moment is None else moment


def later(seconds, name, *arguments):
    state["number"] += 1
    heapq.heappush(state["due"], [now() + seconds, state["number"], name, list(arguments)])


def wait():
    """Until something is due, or for a moment."""
    if not state["due"] or state["due"][0][0] > now():
        time.sleep(0.02)


def take_due(until):
    """The next thing that is due by then, as [time, number, name, arguments], or None."""
    return heapq.heappop(state["due"]) if state["due"] and state["due"][0][0] <= until else None


def forward(seconds, do):
    """Moves the time on; do(name, arguments) is called for all that falls due, at its own time."""
    try:
        run_until(now() + seconds, do)
    finally:
        state["ahead"] += seconds


def run_until(end, do):
    global moment
    moment = now()
    try:
        while entry := take_due(end):
            moment = max(moment, entry[0])
            do(*entry[2:])
    finally:
        moment = None


def chance(name):
    """The random numbers of this name: the same seed and the same questions bring the same answers."""
    if name not in chances:
        chances[name] = random.Random(f"{seed} {name}")
    return chances[name]


def begin_anew(value):
    global seed
    seed = str(value)
    chances.clear()
