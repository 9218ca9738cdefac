"""The game's lines: when they rest, and when they break. What moves the world's time on leaves theirs alone.

A test can hold the clock. Then nothing happens but in steps, see follow(), and each run brings the same: requests are answered
one after the other, and news go out between two steps. A line goes by the game's port.
"""
import heapq
import itertools
import math
import queue
import threading
import time

from game import clock

alarms, numbers = [], itertools.count()  # [time, number, function], as a heap
resting = {}  # line -> its condition, and whether it may go on
woken = set()
idle = queue.SimpleQueue()  # lines that have come to rest, or to their end


def now():
    return time.monotonic() if clock.held is None else clock.held


def alarm(seconds, do):
    """Calls do() then."""
    if clock.held is None:
        timer = threading.Timer(seconds, do)
        timer.daemon = True
        timer.start()
    else:
        heapq.heappush(alarms, [now() + seconds, next(numbers), do])


def rest(line, condition, is_over, seconds=math.inf):
    """Holds an answer back until this comes true, or for so long. Its condition is locked."""
    if clock.held is None:
        condition.wait_for(is_over, None if seconds == math.inf else seconds)
        return
    until = now() + seconds

    def may_go_on():
        return is_over() or now() >= until
    if may_go_on():
        return
    resting[line] = condition, may_go_on
    idle.put(line)
    condition.wait_for(lambda: line in woken)
    woken.remove(line)
    condition.notify_all()


def wait_for(line):
    """Until it is idle."""
    while idle.get() != line:
        continue


def wake():
    """Sends those on their way that may go on, with all the news that there are. Tells who still rests."""
    for line, (condition, may_go_on) in list(resting.items()):
        with condition:
            if may_go_on():
                del resting[line]
                woken.add(line)
                condition.notify_all()
                condition.wait_for(lambda: line not in woken)
    return list(resting)


def follow(steps, answers, lock, do):
    """Each line that comes in is a time of day, to which all goes on. The answer names the game's lines that rest then."""
    for step in steps:
        end = float(step)
        with lock:
            while alarms and alarms[0][0] <= end:
                clock.held, _, ring = heapq.heappop(alarms)
                ring()
            clock.run_until(end + clock.state["ahead"], do)
            clock.held = end
        print(*wake(), file=answers, flush=True)
