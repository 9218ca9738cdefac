"""A server of one's own, and clients that speak with it as the game does."""
import http.client
import json
import pathlib
import struct
import subprocess
import sys
import tempfile
import time
import unittest
import urllib.parse

import amf3

SERVER = pathlib.Path(__file__).parents[1] / "server.py"
STRICT = SERVER.parent / "tests/strict.py"


class Client:
    """A line for each request, commands with numbers."""

    def __init__(self, port):
        self.port, self.number, self.cookie, self.session = port, 0, None, None
        self.heard = []  # events, in their order; those of the last reply are in it, too

    def request(self, path, body=None, method="POST", timeout=10):
        line = http.client.HTTPConnection("127.0.0.1", self.port, timeout=timeout)
        line.request(method, path, body, {"Cookie": f"sid={self.cookie}"} if self.cookie else {})
        try:
            response = line.getresponse()
            data = response.read()
        finally:
            line.close()
        if response.getheader("Set-Cookie"):
            self.cookie = response.getheader("Set-Cookie").partition("=")[2].partition(";")[0]
        if response.status != 200:
            raise http.client.HTTPException(response.status)
        return data

    def act(self, action, **form):
        answer = amf3.decode(self.request(f"/auth.php?action={action}&output=amf", urllib.parse.urlencode(form)))
        if "http" in answer:
            self.session, self.number = urllib.parse.urlsplit(answer["http"]).path, 0
        return answer

    def come_in(self):
        """As somebody new, in the first town."""
        return self.act("createGuest", kind=1, gender=1)

    def rowan(self):
        """As the one who has everything. Gives his state."""
        self.act("login", email="rowan@example.com", password="rowan")
        self.act("enter", uid=101)
        return events(self.send("enter"), "userInfo")[0]

    def send(self, cmd, number=None, **members):
        """Gives the reply; what came before it has been heard then."""
        self.number = number or self.number + 1
        *_, frame = self.frames(self.request(self.session, amf3.encode({"cmd": cmd, "seq": self.number, **members})))
        return frame

    def poll(self):
        return self.frames(self.request(self.session, b"\0"))

    def frames(self, body):
        result = []
        while body:
            size, = struct.unpack_from(">I", body)
            result.append(amf3.decode(body[4:4 + size]))
            self.heard += result[-1].get("events", {}).values()
            body = body[4 + size:]
        return result

    def hear(self, name, patience=5, **members):
        """The next event of this name, with these members; it and all before it are done with then."""
        until = time.monotonic() + patience
        while True:
            for index, event in enumerate(self.heard):
                if event["evt"] == name and all(event.get(key) == value for key, value in members.items()):
                    del self.heard[:index + 1]
                    return event
            if time.monotonic() > until:
                raise AssertionError(f"no {name} came, only {[event['evt'] for event in self.heard]}")
            self.poll()

    # Orders

    def control(self, order, body=None):
        return self.request(f"/control/{order}", json.dumps(body) if isinstance(body, (dict, list)) else body, timeout=60).decode()

    def forward(self, seconds):
        self.control(f"clock?forward={seconds}")

    def other(self, nick, cmd, /, **members):
        """Somebody else does something; gives the reply."""
        return json.loads(self.control(f"as?nick={urllib.parse.quote(nick)}", {"cmd": cmd, **members}))

    def change(self, nick, /, **changes):
        self.control(f"player?nick={urllib.parse.quote(nick)}", changes)


def events(frame, name):
    return [event for event in (frame.get("events") or {}).values() if event["evt"] == name]


class ServerCase(unittest.TestCase):
    """Each class has a server for itself."""

    program = STRICT
    options = ()
    rows = {}  # laid over the tables

    @classmethod
    def setUpClass(cls):
        cls.folder = tempfile.TemporaryDirectory()
        cls.package = pathlib.Path(cls.folder.name)
        (cls.package / "downloads").mkdir()
        if cls.rows:
            (cls.package / "rows.json").write_text(json.dumps(cls.rows))
            cls.options = [*cls.options, "--rows", cls.package / "rows.json"]
        cls.start()

    @classmethod
    def start(cls):
        cls.server = subprocess.Popen([sys.executable, cls.program, cls.package, "--patience", "0.1", *cls.options], stdout=subprocess.PIPE, text=True)
        cls.port = int(cls.server.stdout.readline().split()[1])

    @classmethod
    def stop(cls):
        cls.server.kill()
        cls.server.wait()
        cls.server.stdout.close()

    @classmethod
    def tearDownClass(cls):
        cls.stop()
        cls.folder.cleanup()

    def client(self):
        return Client(self.port)

    def assertRefused(self, reply):
        self.assertEqual((reply["status"], bool(reply["error"]), reply.get("events")), (False, True, None))
