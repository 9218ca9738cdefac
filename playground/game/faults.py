"""What tests tell the server to do wrong, and what they want to know of it afterwards."""
import contextlib
import threading

from game import lines

SECRETS = {"auth": ("password", "token", "tokenData[token]", "signature"), "enter": ("key", "urbanAirshipToken", "udid")}


class Faults:
    """A fault waits for the next request of its kind, "auth", "command", "poll", "file" or "any"; or for one command by its name."""

    def __init__(self):
        self.lock = threading.Lock()
        self.planned, self.received = [], []
        self.requests = 0
        self.silent, self.speech = False, threading.Condition()

    def plan(self, name, kind="any", cmd=None, times=1, **details):
        with self.lock:
            self.planned += [(name, kind, cmd, details)] * times

    def forget(self):
        with self.lock:
            self.planned = []

    def next(self, kind, cmd, names):
        """The fault for this request, as (name, details); (None, {}) when all is well."""
        with self.lock:
            for index, (name, wanted, command, details) in enumerate(self.planned):
                if name in names and (command == cmd if command else wanted in (kind, "any")):
                    del self.planned[index]
                    return name, details
        return None, {}

    def hold_back(self, line, seconds=0):
        """An answer comes late, or when the server speaks again."""
        with self.speech:
            lines.rest(line, self.speech, lambda: False, seconds)
            lines.rest(line, self.speech, lambda: not self.silent)

    def be_silent(self, on):
        with self.speech:
            self.silent = on
            self.speech.notify_all()

    def refusal(self, kind, cmd=None):
        """The text by which a test wants this refused, or None."""
        return self.next(kind, cmd, ("refuse",))[1].get("error")

    @contextlib.contextmanager
    def together(self):
        """How many requests for files are under way, this one included."""
        with self.lock:
            self.requests += 1
            requests = self.requests
        try:
            yield requests
        finally:
            with self.lock:
                self.requests -= 1

    def note(self, kind, what):
        """Keeps what came in, without anything secret."""
        secrets = SECRETS.get(what.get("cmd", kind) if isinstance(what.get("cmd", kind), str) else kind, ())
        with self.lock:
            self.received.append((kind, {name: "***" if name in secrets else value for name, value in what.items()}))

    def take_received(self, kind=None):
        with self.lock:
            taken = [what for known, what in self.received if kind in (None, known)]
            self.received = [(known, what) for known, what in self.received if kind not in (None, known)]
            return taken
