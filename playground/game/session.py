"""One character's stay in the game: answers by number, and events that wait for the long poll."""
import itertools
import struct
import threading
import time

import amf3

event_ids = itertools.count(1)


def frame(value):
    """A value of a reply's body, behind its length."""
    data = amf3.encode(value)
    return struct.pack(">I", len(data)) + data


def with_events(reply, events):
    """Events are numbered, and handled in that order."""
    numbered = {str(next(event_ids)): event for event in events}
    return {"time": time.time(), **reply, **({"events": numbered} if numbered else {})}


class Session:
    def __init__(self, player):
        self.player = player
        self.answers, self.waiting = {}, []
        self.busy = threading.Lock()  # commands are handled one after another
        self.news = threading.Condition()
        self.poll, self.closed = 0, False

    def command(self, number, answer):
        """answer() gives the reply's members and events. A command that comes again gets the answer it had."""
        with self.busy:
            if number not in self.answers:
                reply, events = answer()
                self.answers[number] = frame(with_events({"seq": number, "status": True, **reply}, events))
            return self.answers[number]

    def push(self, *events):
        with self.news:
            self.waiting += events
            self.news.notify_all()

    def close(self, *events):
        """Tells the poll a last time; nothing is pushed any more."""
        with self.news:
            self.waiting += events
            self.closed = True
            self.news.notify_all()

    def next_events(self, patience):
        """The long poll: one frame of events, or nothing after a while. A newer poll ends an older one."""
        with self.news:
            self.poll += 1
            mine = self.poll
            self.news.notify_all()
            self.news.wait_for(lambda: self.waiting or self.closed or self.poll != mine, patience)
            if self.poll != mine or not self.waiting:
                return b""
            events, self.waiting = self.waiting, []
            return frame(with_events({}, events))
