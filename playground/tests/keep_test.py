"""What lasts when the server is stopped at any moment."""
import json
import time
import unittest

from tests.client import ServerCase, events


class KeepTest(ServerCase):
    @classmethod
    def start(cls):
        cls.kept = cls.package / "kept/world.json"
        cls.options = ["--keep", cls.kept]
        super().start()

    def again(self):
        """The server is killed, and begins anew."""
        self.stop()
        type(self).start()

    def test_heroes_outlive_the_server(self):
        hero, other = self.client(), self.client()
        hero.act("createAccount", email="new@example.com", password="secret")
        hero.act("createUser", nick="Keeper", kind=1, gender=1)
        hero.change("Keeper", level=5, items={"254": 7}, money={"1": 777}, areaId=2)
        hero.change("Keeper", hp=1000)
        hero.send("storeCustomData", key="chat", val="CQEB")
        hero.send("sendFriendRequest", nick="Juniper")
        hero.forward(3)
        other.rowan()
        ore = next(item for item in events(hero.send("enter"), "userInfo")[0]["items"].values() if item["itemTplId"] == 254)
        hero.send("tradeStart", nick="Rowan"), hero.send("tradeAddItem", id=ore["id"], cnt=2)
        hero.send("auctionStart", itemId=ore["id"], cnt=3, price=10, duration=3)
        time.sleep(1)
        self.assertNotIn("secret", self.kept.read_text())
        self.again()

        back = self.client()
        back.cookie = hero.cookie
        self.assertTrue(back.act("enter")["status"])
        reply = back.send("enter")
        state = events(reply, "userInfo")[0]
        self.assertEqual((state["nick"], state["level"], state["areaId"], state["customData"], state["userState"]), ("Keeper", 5, 2, {"chat": "CQEB"}, True))
        self.assertEqual(next(item for item in state["items"].values() if item["itemTplId"] == 254)["place"], {"bag": 4})
        self.assertEqual([friend["nick"] for friend in events(reply, "friendList")[0]["friends"].values()], ["Juniper"])
        self.assertEqual([lot["price"] for lot in back.send("auctionQuery", mode="myLots")["lots"]], [10])
        self.assertFalse(self.client().act("login", email="new@example.com", password="guess")["status"])
        self.assertTrue(self.client().act("login", email="new@example.com", password="secret")["status"])

        back.send("attackBot", id=101)
        time.sleep(1)
        self.again()
        back.port = self.port
        back.act("enter")
        self.assertEqual(events(back.send("enter"), "fightState"), [])
        self.assertTrue(back.send("processLink", id=2)["status"])

    def test_a_broken_file_is_set_aside_and_older_worlds_are_mended(self):
        time.sleep(1)
        kept = json.loads(self.kept.read_text())
        rowan = kept["heroes"]["101"]
        thing = next(iter(rowan["items"].values()))
        thing["itemTplId"] = 99999
        rowan["areaId"] = 77
        del kept["queues"]["2"]
        self.stop()
        self.kept.write_text(json.dumps(kept))
        type(self).start()
        state = self.client().rowan()
        self.assertEqual((state["areaId"], thing["id"] in state["items"]), (1, False))
        self.assertTrue(self.client().other("Rowan", "queueJoin", queueTplId=2, team=1)["status"])

        self.stop()
        self.kept.write_text(json.dumps(kept)[:-50])
        type(self).start()
        self.assertEqual(self.client().rowan()["areaId"], 1)
        self.assertTrue(list(self.kept.parent.glob("*.unreadable")))

    def test_nothing_is_kept_by_half(self):
        rowan = self.client()
        total = self.coins(rowan)
        for lasts in (0.05, 0.5, 1.1):
            rowan = self.client()
            self.assertEqual(self.coins(rowan), total)
            until = time.monotonic() + lasts
            while time.monotonic() < until:
                rowan.send("moneyToClan", game=7, real=0), rowan.send("moneyFromClan", game=3, real=0)
            self.again()
        self.assertEqual(self.coins(self.client()), total)

    def coins(self, rowan):
        """His own, and those of his clan."""
        state = rowan.rowan()
        return state["money"]["1"] + state["clan"]["money"]["1"]


if __name__ == "__main__":
    unittest.main()
