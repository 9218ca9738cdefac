"""One hero's line to the game: answers by number, and frames of events that wait for the long poll."""
import itertools
import secrets
import struct
import threading

import amf3
from game import clock, enter, game

event_ids = itertools.count(1)


def frame(members, events=()):
    """A value of an answer's body, behind its length."""
    data = amf3.encode({"time": clock.now(), **members, **({"events": numbered(events)} if events else {})})
    return struct.pack(">I", len(data)) + data


def numbered(events):
    """One counter for all, as the game handles them in that order: also those that belong to another event."""
    result = {}
    for event in events:
        number = str(next(event_ids))
        result[number] = {**event, "events": numbered(event["events"])} if isinstance(event.get("events"), list) else event
    return result


class Session:
    def __init__(self, player):
        self.player, self.key = player, secrets.token_hex(16)
        self.answers, self.frames = {}, []
        self.news = threading.Condition()
        self.poll, self.closed, self.seen, self.told = 0, False, clock.line_time(), 0

    def command(self, command, refusal=None):
        """A command that comes again gets the answer it had. refusal: a text, when a test wants one."""
        self.seen = clock.line_time()
        number = command.get("seq", 0)
        if type(number) is not int:
            return frame({"status": False, "error": "A command needs a number"})
        with game.turn():
            enter.come(self.player)  # whoever was thought gone is back
            if number not in self.answers:
                before = self.take()  # no event overtakes another
                reply = {"status": False, "evt": str(command.get("cmd")), "error": refusal} if refusal else game.answer(self.player, command)
                self.answers[number] = before + frame({"seq": number, **reply}, game.told.pop(self.player.id, ()))
            return self.answers[number]

    def push(self, events):
        with self.news:
            self.frames.append(frame({}, events))
            self.news.notify_all()

    def take(self):
        with self.news:
            frames, self.frames = b"".join(self.frames), []
            return frames

    def close(self):
        """The poll hears it a last time."""
        self.push([{"evt": "newLogin"}])
        with self.news:
            self.closed = True
            self.news.notify_all()

    def next_events(self, line, patience):
        """The long poll: frames of events, or nothing after a while. A newer poll ends an older one.

        In a crowd there is always something new: then it comes a few times a second, together."""
        with self.news:
            self.poll += 1
            mine = self.poll
            self.news.notify_all()
            clock.rest(line, self.news, lambda: self.frames or self.closed or self.poll != mine, patience)
            if clock.held is None:  # or each step tells all that it brings
                self.news.wait_for(lambda: self.closed or self.poll != mine, max(0, self.told + patience / 250 - clock.line_time()))
            self.seen = self.told = clock.line_time()
            return self.take() if self.poll == mine else b""
