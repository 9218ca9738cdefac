"""One hero's line to the game: answers by number, and frames of events that wait for the long poll."""
import collections
import itertools
import secrets
import struct
import threading

import amf3
from game import clock, enter, game, lines


class Session:
    def __init__(self, player):
        self.player, self.key = player, secrets.token_hex(16)
        self.answers, self.frames, self.event_ids = {}, [], itertools.count(1)
        self.diary = collections.deque(maxlen=60)  # the last commands and events, for whoever looks for a fault
        self.news = threading.Condition()
        self.waiting = 0  # the poll that has come and found nothing new
        self.poll, self.closed, self.seen, self.told = 0, False, lines.now(), 0

    def frame(self, members, events=()):
        """A value of an answer's body, behind its length."""
        data = amf3.encode({"time": clock.now(), **members, **({"events": self.numbered(events)} if events else {})})
        return struct.pack(">I", len(data)) + data

    def numbered(self, events):
        """One counter for all, as the game handles them in that order: also those that belong to another event."""
        result = {}
        for event in events:
            number = str(next(self.event_ids))
            result[number] = {**event, "events": self.numbered(event["events"])} if isinstance(event.get("events"), list) else event
        return result

    def command(self, command, refusal=None):
        """A command that comes again gets the answer it had. refusal: a text, when a test wants one."""
        self.seen = lines.now()
        number = command.get("seq", 0)
        if type(number) is not int:
            return self.frame({"status": False, "error": "A command needs a number"})
        with game.turn():
            enter.come(self.player)  # whoever was thought gone is back
            if number not in self.answers:
                self.diary.append((clock.now(), "asks", command))
                before = self.take()  # no event overtakes another
                reply = {"status": False, "evt": str(command.get("cmd")), "error": refusal} if refusal else game.answer(self.player, command)
                events = game.told.pop(self.player.id, ())
                self.diary += [(clock.now(), "hears", event) for event in (reply, *events)]
                self.answers[number] = before + self.frame({"seq": number, **reply}, events)
                self.answers.pop(number - 20, None)  # nobody asks so late again
            return self.answers[number]

    def push(self, events):
        with self.news:
            self.diary += [(clock.now(), "hears", event) for event in events]
            self.frames.append(self.frame({}, events))
            self.news.notify_all()

    def is_quiet(self):
        """He knows all that he was told, and waits for more."""
        with self.news:
            return self.waiting == self.poll and not self.frames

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
            self.waiting = mine
            lines.rest(line, self.news, lambda: self.frames or self.closed or self.poll != mine, patience)
            self.waiting = 0 if self.waiting == mine else self.waiting
            if clock.held is None:  # or each step tells all that it brings
                self.news.wait_for(lambda: self.closed or self.poll != mine, max(0, self.told + patience / 250 - lines.now()))
            self.seen = self.told = lines.now()
            return self.take() if self.poll == mine else b""
