import http.client
import json
import pathlib
import random
import threading
import time
import unittest

import amf3
from tests.client import Client, ServerCase, events


class ServerTest(ServerCase):
    @classmethod
    def start(cls):
        (cls.package / "downloads/note.txt").write_text("hello")
        (cls.package / "secret.txt").write_text("no")
        cls.options = ["--shards", cls.package / "second", "--patience", "0.3"]
        super().start()

    def setUp(self):
        self.client = Client(self.port)
        self.client.control("received")

    def test_the_list_of_servers_leads_here(self):
        path = pathlib.Path(self.folder.name) / "second/assets/static/shards/shards_en.amf"
        self.assertEqual(amf3.decode(path.read_bytes())["mobile"]["game_domain"], f"127.0.0.1:{self.port}")

    def test_accounts(self):
        refused = self.client.act("login", email="rowan@example.com", password="guess")
        self.assertEqual((refused["status"], bool(refused["error"]), self.client.cookie), (False, True, None))
        self.assertFalse(self.client.act("enter")["status"])

        self.assertEqual(self.client.act("createAccount", email="new@example.com", password="secret")["users"], [])
        entered = self.client.act("createUser", nick="Newcomer", kind=2, gender=2)
        self.assertTrue(entered["status"])
        self.assertEqual(entered["game_domain"], f"http://127.0.0.1:{self.port}/")
        self.assertFalse(self.client.act("createAccount", email="new@example.com", password="secret")["status"])

        again = Client(self.port)
        self.assertFalse(self.client.act("createUser", nick="newcomer", kind=2, gender=2)["status"])
        users = again.act("login", email="New@example.com", password="secret")["users"]
        self.assertEqual([user["nick"] for user in users.values()], ["Newcomer"])
        first, = users
        self.assertEqual(again.act("createUser", nick="Second", kind=2, gender=2)["cid"], int(first) + 1)
        self.assertTrue(again.act("enter", uid=first)["status"])
        self.assertEqual(again.act("enter")["cid"], int(first))

    def test_a_guest_becomes_a_player(self):
        self.assertTrue(self.client.act("createGuest", kind=1, gender=1)["status"])
        self.assertEqual(self.client.act("getUsers")["users"].popitem()[1]["flags"], 0x80)
        self.assertFalse(self.client.act("guestPostRegister", nick="Rowan", email="free@example.com", password="secret")["status"])
        self.assertTrue(self.client.act("guestPostRegister", nick="Settled", email="settled@example.com", password="secret")["status"])
        self.assertEqual(Client(self.port).act("login", email="settled@example.com", password="secret")["users"].popitem()[1]["nick"], "Settled")

    def test_it_can_be_down_for_a_while(self):
        self.client.request("/control/down?seconds=1")
        time.sleep(0.2)
        self.assertRaises(ConnectionRefusedError, self.client.request, "/control/received")
        time.sleep(1.3)
        self.client.request("/control/received")

    def test_secrets_stay_secret(self):
        self.client.act("login", email="rowan@example.com", password="rowan")
        self.client.act("login", appCode="fb", **{"tokenData[token]": "t0ken"})
        self.client.request("/paymentandroid.php?uid=1", "receipt=r1&signature=s1gned")
        log = self.client.control("received")
        self.assertEqual(len(log.splitlines()), 3)
        for secret in ('"rowan"', 't0ken', 's1gned'):
            self.assertNotIn(secret, log)

    def test_the_first_command_brings_the_whole_state(self):
        self.client.come_in()
        reply = self.client.send("enter")
        state, = events(reply, "userInfo")
        self.assertEqual((reply["seq"], reply["status"], state["nick"], state["areaId"]), (1, True, f"Guest{state['id']}", 1))
        self.assertTrue(events(reply, "areaBots")[0]["bots"])

    def test_a_repeated_command_gets_its_first_answer(self):
        self.client.come_in()
        first = self.client.send("processStore", npcId=1, npcItems=[{"npcItemId": 27, "cnt": 2}])
        self.assertTrue(events(first, "itemInfo"))
        self.assertEqual(self.client.send("processStore", number=1, npcId=1, npcItems=[{"npcItemId": 27, "cnt": 2}]), first)
        self.client.act("enter")  # begins to count anew
        self.assertNotEqual(self.client.send("ping", number=1), first)

    def test_walking(self):
        self.client.come_in()
        self.assertFalse(self.client.send("processLink", id=3)["status"])  # starts on the moor
        moor = self.client.send("processLink", id=1)
        self.assertEqual(events(moor, "userInfo")[0]["areaId"], 2)
        self.assertIn("3", events(moor, "userInfo")[0]["areaLinks"])
        self.assertTrue(self.client.send("processLink", id=2)["status"])

    def test_shopping(self):
        self.client.come_in()
        money = events(self.client.send("enter"), "userInfo")[0]["money"]["1"]
        sold = self.client.send("processStore", npcId=1, npcItems=[{"npcItemId": 1, "cnt": 1}])
        self.assertEqual(events(sold, "userInfo")[0]["money"]["1"], money - 40)
        self.assertFalse(self.client.send("processStore", npcId=1, npcItems=[{"npcItemId": 1, "cnt": 1000}])["status"])
        self.assertFalse(self.client.send("processStore", npcId=1, npcItems=[{"npcItemId": 1, "cnt": -1}])["status"])

    def test_a_quest_from_beginning_to_end(self):
        self.client.come_in()
        self.client.control("player", {"level": 3})
        offer = events(self.client.send("processLink", id=7), "npcDialog")[0]["quests"]["2"]
        step = self.client.send("processQuest", npcId=2, questId=2, pointId=offer["pointId"], key=offer["key"], history=True)
        answer = step["subpoints"]["1"]
        taken = self.client.send("processQuest", npcId=2, questId=2, pointId=step["pointId"], subpointId=1, key=answer["key"])
        self.assertEqual(events(taken, "taskInfo")[0]["taskId"], 2)

    def test_the_poll_waits_for_news(self):
        self.client.come_in()
        self.assertEqual(self.client.poll(), [])
        threading.Timer(0.05, lambda: self.client.control("event", json.dumps({"evt": "notification", "notificationId": 2}))).start()
        frame, = self.client.poll()
        self.assertEqual(events(frame, "notification")[0]["notificationId"], 2)

    def test_others_hear_the_chat_and_a_second_login_ends_the_first(self):
        self.client.come_in()
        other = Client(self.port)
        other.act("createGuest", kind=1, gender=2)
        other.send("sendChatMessage", msg="Hello!", channel=2)
        self.assertEqual(self.client.hear("chatMessage")["msg"], "Hello!")
        former, elsewhere = self.client.session, Client(self.port)
        elsewhere.cookie = self.client.cookie
        waiting = threading.Timer(0.05, elsewhere.act, ["enter"])
        waiting.start()
        self.client.hear("newLogin")
        waiting.join()
        with self.assertRaises(http.client.HTTPException):
            self.client.request(former, b"\0")

    def test_faults_on_order(self):
        self.client.come_in()
        self.client.control("late?seconds=0.3&kind=command")
        started = time.monotonic()
        self.client.send("ping")
        self.assertGreaterEqual(time.monotonic() - started, 0.3)

        self.client.control("error?code=500&kind=command&times=2")
        for _ in range(2):
            self.assertRaises(http.client.HTTPException, self.client.send, "ping", 2)
        self.assertEqual(self.client.send("ping", 2)["seq"], 2)

        self.client.control("cut?kind=command")
        with self.assertRaises(amf3.Amf3Error):
            self.client.send("ping")
        self.client.control("drop?kind=command")
        self.assertRaises(http.client.IncompleteRead, self.client.send, "ping")

        self.client.control("refuse?error=Closed")
        self.assertEqual(self.client.act("enter")["error"], "Closed")
        self.assertTrue(self.client.act("enter")["status"])

        self.client.control("silent")
        with self.assertRaises(TimeoutError):
            self.client.request("/note.txt", method="GET", timeout=0.2)
        self.client.control("speak")
        self.assertEqual(self.client.request("/note.txt", method="GET"), b"hello")

    def test_any_bytes(self):
        self.client.come_in()
        chance = random.Random(3)
        whole = amf3.encode({"cmd": "processLink", "seq": 7, "id": 1, "teleport": False})
        bodies = [b"", b"\1", b"\x0a" * 5000, whole[:-3], amf3.encode([1]), amf3.encode({"cmd": {}, "seq": "x"}), amf3.encode({"cmd": "enter", "seq": 2.5})]
        for _ in range(100):
            broken = bytearray(whole)
            broken[chance.randrange(2, len(whole) - 20)] = chance.randrange(256)
            bodies.append(bytes(broken))
        for body in bodies:
            self.client.request(self.client.session, body)
        self.assertTrue(self.client.send("enter", number=1000)["status"])

    def test_faults_of_one_command(self):
        self.client.come_in()
        self.client.control("refuse?cmd=getQueuesInfo&error=Closed")
        self.client.control("error?cmd=auctionQuery")
        self.assertTrue(self.client.send("ping")["status"])
        self.assertEqual(self.client.send("getQueuesInfo")["error"], "Closed")
        self.assertTrue(self.client.send("getQueuesInfo")["status"])
        self.assertRaises(http.client.HTTPException, self.client.send, "auctionQuery")

    def test_crowds_and_floods(self):
        self.client.come_in(), self.client.send("enter")
        self.client.heard.clear()
        self.client.control("event?every=0.001&times=50", {"evt": "notification", "notificationId": 3})
        for _ in range(50):
            self.client.hear("notification", notificationId=3)
        self.client.control("crowd?count=500")
        self.client.forward(60)
        self.assertGreater(len(events(self.client.send("enter"), "chatUsers")[0]["users"]), 500)
        self.client.control("crowd?count=0")
        self.assertLess(len(events(self.client.send("enter"), "chatUsers")[0]["users"]), 100)

    def test_files(self):
        name = self.client.come_in()["config"]
        config = amf3.decode(self.client.request(f"/{name}", method="GET"))
        self.assertIn("areas", config["templates"])
        self.assertEqual(self.client.request("/note.txt?ux=5", method="GET"), b"hello")
        for path in ("/nothing.txt", "/../secret.txt", "/%2e%2e/secret.txt", "/tables/../../../../secret.txt"):
            with self.assertRaises(http.client.HTTPException):
                self.client.request(path, method="GET")


if __name__ == "__main__":
    unittest.main()
