"""Time, what is due, and chance.

What comes later is data, found by its name like a command: clock.later(20, "auction.end", "7") calls due_end("7") in
game/auction.py. So it outlives the server, and tests can move the time on.

A test can also hold the clock, see follow(): then the server and its game go on together, step by step.
"""
import heapq
import itertools
import math
import random
import threading
import time

from game import keep

state = keep.table("clock")
state.update(ahead=0, number=0, due=[])  # due: [time, number, name, arguments], as a heap
moment = None  # the time stands still while tests move it on
held = None  # the time of day by which a test goes on
alarms, numbers = [], itertools.count()  # [time, number, function], as a heap
resting = {}  # the game's port of a line -> its condition, and whether it may go on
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


# Lines break and rest by a time that nobody moves on

def line_time():
    return time.monotonic() if held is None else held


def alarm(seconds, do):
    """Calls do() then."""
    if held is None:
        timer = threading.Timer(seconds, do)
        timer.daemon = True
        timer.start()
    else:
        heapq.heappush(alarms, [held + seconds, next(numbers), do])


def rest(line, condition, is_over, seconds=math.inf):
    """Holds a request back until this comes true, or for so long. Its condition is locked; line: the game's port."""
    if held is None:
        condition.wait_for(is_over, None if seconds == math.inf else seconds)
        return
    until = held + seconds
    resting[line] = condition, lambda: is_over() or held >= until
    condition.wait_for(resting[line][1])
    del resting[line]


def resting_lines():
    """Those on which nothing is to be expected now; the others are woken."""
    lines = []
    for line, (condition, may_go_on) in list(resting.items()):
        with condition:
            if may_go_on():
                condition.notify_all()
            else:
                lines.append(line)
    return lines


def follow(steps, answers, lock, do):
    """Each line of steps is a time of day, to which all goes on. The answer to it names the lines that rest then."""
    global held
    for step in steps:
        end = float(step)
        with lock:
            while alarms and alarms[0][0] <= end:
                held, _, ring = heapq.heappop(alarms)
                ring()
            held = end
            run_until(end + state["ahead"], do)
        print(*resting_lines(), file=answers, flush=True)


def chance(name):
    """The random numbers of this name: the same seed and the same questions bring the same answers."""
    if name not in chances:
        chances[name] = random.Random(f"{seed} {name}")
    return chances[name]


def begin_anew(value):
    global seed
    seed = str(value)
    chances.clear()
