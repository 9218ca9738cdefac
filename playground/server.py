#!/usr/bin/python3
"""The playground's game server. Without arguments: server.py PACKAGE

It prints "port N" as soon as it listens, and ends with the process that started it. Log in as rowan@example.com with the
password "rowan", or make an account. control.py lists the orders by which tests steer it.

This file only knows HTTP. The game itself is in game/, and begins with game/game.py.
"""
import argparse
import http.server
import json
import os
import pathlib
import random
import sys
import threading
import time
import traceback
import urllib.parse

import amf3
import control
import tables
import texts
import words
from files import Files, lay_over
from game import accounts, auction, clans, clock, company, farming, game, keep, life, lines, news, queues, shops
from game.check import Refused
from game.faults import Faults

MAX_BODY = 1 << 20


class Handler(http.server.BaseHTTPRequestHandler):
    """One request on a line of its own, as the game sends them."""

    files, faults, language, patience = None, None, "en", 25
    timeout = 60
    wbufsize = -1  # an answer goes out in one piece, not half of it after a pause

    def log_message(self, *_):
        pass

    def do_GET(self):
        self.answer(b"")

    def do_POST(self):
        size = self.headers.get("Content-Length") or "0"
        if not size.isdecimal() or int(size) > MAX_BODY:
            self.send(b"", 413)
            return
        self.answer(self.rfile.read(int(size)))

    def answer(self, body):
        url = urllib.parse.urlsplit(self.path)
        name = urllib.parse.unquote(url.path).lstrip("/")
        query = dict(urllib.parse.parse_qsl(url.query))
        try:
            if name.startswith("control/"):
                self.control(name.removeprefix("control/"), query, body)
            elif name.endswith(".php"):
                self.account(name, query, dict(urllib.parse.parse_qsl(body.decode(errors="replace"), keep_blank_values=True)))
            elif name.startswith("session/"):
                self.session(name.removeprefix("session/"), body)
            else:
                self.give_file(name)
        except (BrokenPipeError, ConnectionResetError):
            pass
        except Exception:
            traceback.print_exc()
            self.send(b"", 500)

    # Answers

    def send(self, body, code=200, cookie=None, kind="application/octet-stream", announced=None):
        self.send_response(code)
        self.send_header("Content-Type", kind)
        self.send_header("Content-Length", str(len(body) if announced is None else announced))
        if cookie:
            self.send_header("Set-Cookie", f"sid={cookie}; path=/")
        self.end_headers()
        self.wfile.write(body)

    def reply(self, kind, body, cookie=None, cmd=None, content="application/octet-stream"):
        """Answers the game, or does what a test asked for instead."""
        self.faults.hold_back(self.client_address[1])
        faults = ("late", "error", "cut", "drop") if body else ("late", "error")  # nobody notices half of nothing
        fault, details = self.faults.next(kind, cmd, faults)
        if fault == "late":
            self.faults.hold_back(self.client_address[1], float(details.get("seconds", 5)))
        if fault == "error":
            self.send(b"", int(details.get("code", 500)))
        elif fault == "cut":
            self.send(body[:len(body) // 2], cookie=cookie)
        elif fault == "drop":
            self.send(body[:len(body) // 2], announced=len(body))
        else:
            self.send(body, cookie=cookie, kind=content)

    # Requests

    def account(self, path, query, form):
        shard, _, page = path.rpartition("/")
        action = query.get("action", page.removesuffix(".php"))
        self.faults.note("auth", {"action": action, **query, **form})
        if page == "paymentandroid.php":
            with game.turn():
                valid = shops.credit(query.get("uid"), form.get("receipt", ""), form.get("signature"))
            self.reply("auth", amf3.encode({"status": "ok" if valid else "bad", "transactionId": form.get("receipt", "")}))
            return
        sent = dict(pair.strip().partition("=")[::2] for pair in self.headers.get("Cookie", "").split(";")).get("sid")
        refusal, cookie = self.faults.refusal("auth"), None
        with game.turn():
            try:
                if refusal:
                    raise Refused(refusal)
                answer, key = accounts.act(action, {**form, "shard": shard or "mobile"}, sent)
                cookie = accounts.cookie(key, sent)
            except Refused as refused:
                answer = {"status": False, "error": str(refused)}
        if "cid" in answer:
            answer.update(self.addresses(answer["cid"]))
        self.reply("auth", amf3.encode(answer), cookie=cookie)

    def addresses(self, hero):
        """Where a hero who has come in finds the game."""
        host, port = self.server.server_address
        place = f"http://{host}:{port}/"
        return {"host": host, "port": port, "http": f"{place}session/{game.sessions[hero].key}", "config": self.files.config_name(),
                "lang": self.language, "info_domain": place, "game_domain": place, "mobile_domain": place}

    def session(self, key, body):
        session = next((session for session in list(game.sessions.values()) if session.key == key), None)
        if not session:
            self.send(b"", 403)
            return
        if body == b"\0":
            self.reply("poll", session.next_events(self.client_address[1], self.patience))
            return
        try:
            command = amf3.decode(body)
        except (amf3.Amf3Error, RecursionError):
            command = None
        command = command if isinstance(command, dict) else {}
        self.faults.note("command", command)
        cmd = command.get("cmd")
        self.reply("command", session.command(command, self.faults.refusal("command", cmd)), cmd=cmd)

    def give_file(self, name):
        data = self.files.find(name)
        with self.faults.together() as requests:
            self.faults.note("file", {"name": name, "found": data is not None, "together": requests})
            if data is None:
                self.send(b"", 404)
            else:
                self.reply("file", data, content="text/html; charset=utf-8" if name.startswith("pages/") else "application/octet-stream")

    # Tests

    def control(self, order, query, body):
        if order == "down":
            lines.idle.put(self.client_address[1])
            self.server.close()  # this thread still answers
            lines.alarm(float(query.get("seconds", 2)), lambda: Server(self.server.server_address).open())
            self.send(b"")
            return
        try:
            answer = control.obey(self, order, query, body)
            self.send(answer if isinstance(answer, bytes) else answer.encode(), kind="text/plain; charset=utf-8")
        except LookupError:
            self.send(b"There is no such order\n", 404, kind="text/plain")
        except Refused as refused:
            self.send(f"{refused}\n".encode(), 400, kind="text/plain; charset=utf-8")

    def session_of(self, nick):
        """Of this hero, or of whoever entered last."""
        heroes = [session for session in game.sessions.values() if nick in (None, session.player.nick)]
        if not heroes:
            raise Refused("Nobody has entered")
        return max(heroes, key=lambda session: session.player.entered)


class Server(http.server.ThreadingHTTPServer):
    request_queue_size = 64
    block_on_close = False  # long polls may go on

    def __init__(self, address):
        super().__init__(address, Handler)

    def process_request(self, request, address):
        super().process_request(request, address)
        if clock.held is not None:
            lines.wait_for(address[1])

    def process_request_thread(self, request, address):
        super().process_request_thread(request, address)
        if clock.held is not None:
            lines.idle.put(address[1])

    def open(self):
        threading.Thread(target=self.serve_forever, args=(0.1,), daemon=True).start()

    def close(self):
        self.shutdown()
        self.server_close()


def end_with_parent():
    parent = os.getppid()
    while os.getppid() == parent:
        time.sleep(0.5)
    os._exit(0)


def settle(kept=False):
    """Brings life to the world, or what has come since it was kept."""
    if kept:
        life.mend()
    life.settle()
    for subject in (clans, queues, company) if kept else (clans, queues, company, auction, farming):
        subject.begin()


def main():
    parser = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
    parser.add_argument("package", type=pathlib.Path, help="the folder that make_package.py filled")
    parser.add_argument("--port", type=int, default=0, help="a free one unless given")
    parser.add_argument("--shards", type=pathlib.Path, help="a second package, which gets lists that lead to this server")
    parser.add_argument("--language", default="en", choices=texts.LANGUAGES)
    parser.add_argument("--patience", type=float, default=25, help="seconds that a long poll is held without news")
    parser.add_argument("--keep", type=pathlib.Path, help="the file in which heroes and all that lasts outlive the server")
    parser.add_argument("--steps", type=float, metavar="TIME", help="the clock stands at this time of day, and follows the lines that come in")
    parser.add_argument("--lively", action="store_true", help="things happen by themselves")
    parser.add_argument("--rows", type=pathlib.Path, action="append", default=[], help="JSON with other rows for the tables, as in world/extra")
    parser.add_argument("--seed", default="1", help='of chance; "new" for another one each time')
    options = parser.parse_args()

    clock.held = options.steps
    world = tables.load()
    for path in options.rows:
        lay_over(world, json.loads(path.read_text()))
    words.speak(options.language, world)
    clock.begin_anew(random.randrange(1 << 30) if options.seed == "new" else options.seed)
    game.start(world)
    settle(kept=options.keep and keep.read(options.keep))
    if options.keep:
        keep.go_on_writing(options.keep, game.lock)
    if options.lively:
        news.make_lively(True)
    Handler.files, Handler.faults = Files(options.package, options.language, world, changed=options.rows or options.language != "en"), Faults()
    Handler.language, Handler.patience = options.language, options.patience
    server = Server(("127.0.0.1", options.port))
    server.open()
    if options.shards:
        texts.write_shards(options.shards / "assets", "{}:{}".format(*server.server_address))
    threading.Thread(target=end_with_parent, daemon=True).start()
    print("port", server.server_address[1], flush=True)
    if options.steps:
        lines.follow(sys.stdin, sys.stdout, game.lock, game.do_due)
    else:
        game.go_on()


if __name__ == "__main__":
    sys.exit(main())
