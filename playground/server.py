#!/usr/bin/python3
"""The playground's game server. Without arguments: server.py PACKAGE

It prints "port N" as soon as it listens, and ends with the process that started it. Log in as rowan@example.com with the
password "rowan", or make an account.

Tests steer it with requests of their own, answered in plain text:
    /control/late?seconds=5            the next answer comes late       (each takes kind=auth, command, poll or file,
    /control/error?code=500            ... is an error                   and times=3)
    /control/cut                       ... ends in the middle of a frame
    /control/drop                      ... ends in the middle, and the line with it
    /control/refuse?error=TEXT         the next account action is refused, with this text
    /control/silent, /control/speak    nothing is answered any more; everything is answered again
    /control/down?seconds=2            nobody listens for so long
    /control/event                     pushes the event, or the list of events, that comes as JSON
    /control/event?evt=guestExceeded   pushes an event with these members
    /control/player                    changes the state of whoever entered last, as JSON: {"level": 5}
    /control/config                    the game's configuration has changed since
    /control/file?name=tables/x.amf    the server has a new version of a file: the body
    /control/received?kind=command     what came in since the last question, one JSON value a line
"""
import argparse
import http.server
import json
import os
import pathlib
import sys
import threading
import time
import traceback
import urllib.parse
import zlib

import amf3
import tables
import texts
from game.accounts import Accounts, Refused
from game.commands import Commands
from game.faults import Faults
from game.session import Session

MAX_BODY = 1 << 20
GUEST = 0x80  # in a hero's flags


class Game:
    """Everything that outlives a request."""

    def __init__(self, package, language, patience):
        self.package, self.language, self.patience = package, language, patience
        self.world = tables.load()
        self.accounts, self.sessions, self.faults = Accounts(self.world), {}, Faults()
        self.commands = Commands(self.world, lambda: list(self.sessions.values()))
        self.changes = 0
        # Files that aren't in the package. "dataFiles" lists what the game brings up to date when a player logs in.
        self.files = {"tables/translation.amf": amf3.encode(texts.translation(language) or []),
                      "tables/dataFiles.amf": amf3.encode({"files": dict.fromkeys(self.wardrobe(), 1)})}

    # Files

    def file(self, name):
        """The bytes of a file that the game downloads, or None."""
        if name in self.files:
            return self.files[name]
        folder, _, table = name.partition("/")
        if folder == "tables":
            return self.read(self.package / "assets/static/tables", f"{table}?ux=0")
        if name == "config.amf":
            return amf3.encode(self.config())
        return self.read(self.package / "downloads", name)

    def wardrobe(self):
        """What heroes look like and wear: every screen shows some of it."""
        downloads = self.package / "downloads"
        paths = [path for folder in ("looks", "clothes") for path in downloads.glob(f"{folder}/*")]
        return [tables.versioned(str(path.relative_to(downloads)), downloads) for path in sorted(paths)]

    def read(self, folder, name):
        path = (folder / name).resolve()
        return path.read_bytes() if path.is_relative_to(folder.resolve()) and path.is_file() else None

    def config(self):
        """Tables are named with their versions, so that the game keeps what hasn't changed."""
        versions = {name: {"mtime": zlib.crc32(self.file(f"tables/{name}.amf") or b"") & 0x7FFFFFFF} for name in (*tables.TABLES, "dataFiles")}
        return {"settings": {"pathAmfObjects": "tables/", "timezoneOffset": 0, "langs": self.world["enum"]["langs"]}, "templates": versions,
                "changes": self.changes}

    # Account actions; each gives its answer and the account whose cookie goes with it.

    def act(self, action, form, cookie, address):
        handler = getattr(self, f"act_{action}", None)
        if not handler:
            raise Refused("The server doesn't know this action")
        return handler(form, cookie, address)

    def act_login(self, form, cookie, address):
        if "appCode" in form:
            return self.users(self.accounts.log_in_social(form["appCode"], form.get("tokenData[token]")))
        return self.users(self.accounts.log_in(form.get("email", ""), form.get("password", "")))

    def act_getUsers(self, form, cookie, address):
        return self.users(self.accounts.by_cookie(cookie))

    def act_createAccount(self, form, cookie, address):
        if "appCode" in form:
            return self.users(self.accounts.log_in_social(form["appCode"], form.get("tokenData[token]")))
        return self.users(self.accounts.create(form.get("email", ""), form.get("password", "")))

    def act_bindSocial(self, form, cookie, address):
        return {"status": True}, self.accounts.by_cookie(cookie)

    def act_enter(self, form, cookie, address):
        account = self.accounts.by_cookie(cookie)
        player = next((player for player in account.players if str(player.id) == form["uid"]), None) if "uid" in form else account.latest()
        if not player:
            raise Refused("This account has no such hero")
        return self.enter(account, player, address)

    def act_createUser(self, form, cookie, address):
        account = self.accounts.by_cookie(cookie)
        player = self.accounts.create_player(account, form.get("nick", "").strip(), number(form, "kind"), number(form, "gender"), form["shard"])
        return self.enter(account, player, address)

    def act_createGuest(self, form, cookie, address):
        return self.enter(*self.accounts.create_guest(number(form, "kind"), number(form, "gender"), form["shard"]), address)

    def act_guestPostRegister(self, form, cookie, address):
        account = self.accounts.by_cookie(cookie)
        self.accounts.check_nick(form.get("nick", "").strip())
        if "appCode" in form:
            self.accounts.bind_social(account, form["appCode"], form.get("tokenData[token]"))
        else:
            self.accounts.check_login(form.get("email", ""), form.get("password", ""))
            account.set_login(form["email"], form["password"])
        account.players[0].nick = form["nick"].strip()
        return self.enter(account, account.players[0], address)

    def users(self, account):
        users = {str(player.id): {"uid": player.id, "nick": player.nick, "level": player.level, "gender": player.gender, "kind": player.kind,
                               "rank": 2, "rank2": 1, "flags": GUEST if account.is_guest else 0, "access": 0, "loginTime": int(time.time()), "shard": player.shard, "refId": ""}
                 for player in account.players}
        return {"status": True, "email": account.email, "users": users}, account

    def enter(self, account, player, address):
        """Opens a session; an earlier one of the same hero ends."""
        player.entered = time.time()
        for key, session in list(self.sessions.items()):
            if session.player is player:
                del self.sessions[key]
                session.close({"evt": "newLogin"})
        key = self.accounts.cookie(account)
        self.sessions[key] = Session(player)
        place = f"http://{address}/"
        version = zlib.crc32(amf3.encode(self.config())) & 0x7FFFFFFF
        host, _, port = address.partition(":")
        return {"status": True, "cid": player.id, "env": 1, "host": host, "port": int(port or 80), "http": f"{place}session/{key}", "key": key[:8],
                "ccid": f"c{player.id}", "config": f"config.amf?ux={version}", "lang": self.language, "email": account.email, "info_domain": place,
                "game_domain": place, "mobile_domain": place, "init_time": time.time()}, account

    def last_session(self):
        if not self.sessions:
            raise Refused("Nobody has entered")
        return next(reversed(self.sessions.values()))


def number(form, name):
    try:
        return int(form.get(name, ""))
    except ValueError:
        return 0


class Handler(http.server.BaseHTTPRequestHandler):
    """One request on a line of its own, as the game sends them."""

    game = None
    timeout = 60

    def log_message(self, *_):
        pass

    def do_GET(self):
        self.answer(b"")

    def do_POST(self):
        size = int(self.headers.get("Content-Length") or 0)
        if not 0 <= size <= MAX_BODY:
            self.send(b"", 413)
            return
        self.answer(self.rfile.read(size))

    def answer(self, body):
        url = urllib.parse.urlsplit(self.path)
        name = urllib.parse.unquote(url.path).lstrip("/")
        query = dict(urllib.parse.parse_qsl(url.query))
        try:
            if name.startswith("control/"):
                self.control(name.removeprefix("control/"), query, body)
            elif name.endswith(".php"):
                self.account(name, query, dict(urllib.parse.parse_qsl(body.decode(), keep_blank_values=True)))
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

    def reply(self, kind, body, cookie=None):
        """Answers the game, or does what a test asked for instead."""
        faults = self.game.faults
        faults.speaking.wait()
        fault, details = faults.next(kind)
        if fault == "late":
            time.sleep(float(details.get("seconds", 5)))
        if fault == "error":
            self.send(b"", int(details.get("code", 500)))
        elif fault == "cut":
            self.send(body[:len(body) // 2], cookie=cookie)
        elif fault == "drop":
            self.send(body[:len(body) // 2], announced=len(body))
        else:
            self.send(body, cookie=cookie)

    # Requests

    def account(self, path, query, form):
        shard, _, page = path.rpartition("/")
        game, action = self.game, query.get("action", page.removesuffix(".php"))
        game.faults.note("auth", {"action": action, **query, **form})
        if page == "paymentandroid.php":
            answer = {"status": "ok" if form.get("receipt") and form.get("signature") else "bad", "transactionId": form.get("receipt", "")}
            self.reply("auth", amf3.encode(answer))
            return
        refusal = game.faults.refusals.pop(0) if game.faults.refusals else None
        cookie = dict(pair.strip().partition("=")[::2] for pair in self.headers.get("Cookie", "").split(";")).get("sid")
        account = None
        try:
            if refusal:
                raise Refused(refusal)
            answer, account = game.act(action, {**form, "shard": shard or "mobile"}, cookie, self.address())
        except Refused as refused:
            answer = {"status": False, "error": str(refused)}
        self.reply("auth", amf3.encode(answer), cookie=account and game.accounts.cookie(account))

    def address(self):
        return "{}:{}".format(*self.server.server_address)

    def session(self, key, body):
        game, session = self.game, self.game.sessions.get(key)
        if not session:
            self.send(b"", 403)
            return
        command = amf3.decode(body)
        if not isinstance(command, dict):
            self.reply("poll", session.next_events(game.patience))
            return
        game.faults.note("command", command)
        answer = session.command(command.get("seq", 0), lambda: game.commands.run(session, command))
        self.reply("command", answer)

    def give_file(self, name):
        data = self.game.file(name)
        with self.game.faults.together() as requests:
            self.game.faults.note("file", {"name": name, "found": data is not None, "together": requests})
            if data is None:
                self.send(b"", 404)
            else:
                self.reply("file", data)

    # Tests

    def control(self, order, query, body):
        game, faults, answer = self.game, self.game.faults, ""
        kind = query.pop("kind", None)
        if order in ("late", "error", "cut", "drop"):
            faults.plan(order, kind or "any", int(query.pop("times", 1)), **query)
        elif order == "refuse":
            faults.refusals.append(query.get("error", "Not today"))
        elif order == "silent":
            faults.speaking.clear()
        elif order == "speak":
            faults.speaking.set()
        elif order == "event":
            events = json.loads(body) if body else query
            game.last_session().push(*(events if isinstance(events, list) else [events]))
        elif order == "down":
            self.server.pause = float(query.get("seconds", 2))
            self.server.shutdown()  # of the loop in main(); this thread still answers
        elif order == "player":
            session = game.last_session()
            for name, value in json.loads(body).items():
                setattr(session.player, name, value)
            session.push(session.player.state())
        elif order == "config":
            game.changes += 1
        elif order == "file":
            game.files[query["name"]] = body
        elif order == "received":
            answer = "".join(json.dumps(entry, ensure_ascii=False, default=amf3.readable) + "\n" for entry in faults.take_received(kind))
        else:
            self.send(b"There is no such order\n", 404, kind="text/plain")
            return
        self.send(answer.encode(), kind="text/plain; charset=utf-8")


class Server(http.server.ThreadingHTTPServer):
    request_queue_size = 64
    block_on_close = False  # long polls may go on
    pause = 0  # seconds until it listens again, after a shutdown


def end_with_parent():
    parent = os.getppid()
    while os.getppid() == parent:
        time.sleep(0.5)
    os._exit(0)


def main():
    parser = argparse.ArgumentParser(description=__doc__, formatter_class=argparse.RawDescriptionHelpFormatter)
    parser.add_argument("package", type=pathlib.Path, help="the folder that make_package.py filled")
    parser.add_argument("--port", type=int, default=0, help="a free one unless given")
    parser.add_argument("--shards", type=pathlib.Path, help="a second package, which gets lists that lead to this server")
    parser.add_argument("--language", default="en", choices=texts.LANGUAGES)
    parser.add_argument("--patience", type=float, default=25, help="seconds that a long poll is held without news")
    options = parser.parse_args()

    Handler.game = Game(options.package, options.language, options.patience)
    server = Server(("127.0.0.1", options.port), Handler)
    if options.shards:
        texts.write_shards(options.shards / "assets", "{}:{}".format(*server.server_address))
    threading.Thread(target=end_with_parent, daemon=True).start()
    print("port", server.server_address[1], flush=True)
    while True:
        server.serve_forever(0.1)
        address = server.server_address
        server.server_close()
        time.sleep(server.pause)
        server = Server(address, Handler)


if __name__ == "__main__":
    sys.exit(main())
