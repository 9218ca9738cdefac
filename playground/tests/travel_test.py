import unittest

from tests.client import ServerCase, events


class TravelTest(ServerCase):
    def test_roads_cost_strength_and_stones(self):
        rowan = self.client()
        before = rowan.rowan()
        self.assertRefused(rowan.send("processLink", id=3))  # begins on the moor
        self.assertRefused(rowan.send("processLink", id=999))
        moor = events(rowan.send("processLink", id=1, teleport=False), "userInfo")[0]
        self.assertEqual((moor["areaId"], moor["areaLinks"]["13"] > 0), (2, True))
        self.assertGreater(moor["agilT1"], before["agilT1"])
        self.assertRefused(rowan.send("teleport", areaId=1, cost=0, path=[1]))  # leads elsewhere
        self.assertRefused(rowan.send("teleport", areaId=9, cost=0, path=[2]))

    def test_stones_and_letters(self):
        rowan, stone, letter = self.client(), 211, 242
        rowan.rowan()
        rowan.change("Rowan", areaId=1, items={str(stone): 2, str(letter): 0})
        money = events(rowan.send("enter"), "userInfo")[0]["money"]["1"]
        self.assertRefused(rowan.send("teleport", areaId=2, cost=18, path=[1]))  # the game has another price
        self.assertTrue(rowan.send("teleport", areaId=2, cost=21, path=[1])["status"])  # it may round
        here = events(rowan.send("enter"), "userInfo")[0]
        self.assertEqual((here["areaId"], here["money"]["1"]), (2, money - 20))
        self.assertEqual([item["place"] for item in here["items"].values() if item["itemTplId"] == stone], [{"bag": 1}])
        rowan.change("Rowan", items={str(letter): 1})
        self.assertRefused(rowan.send("processLink", id=2, teleport=True))
        rowan.change("Rowan", items={str(letter): 0})

    def test_others_see_who_comes_and_goes(self):
        one, other = self.client(), self.client()
        one.come_in(), other.come_in()
        nick = events(one.send("enter"), "userInfo")[0]["nick"]
        other.send("enter")
        users = {user["nick"] for user in other.hear("chatUsers")["users"].values()}
        self.assertTrue({nick, "Juniper"} <= users)
        one.send("processLink", id=1)
        self.assertEqual(len(other.hear("chatUsersDiff", usersIn=[])["usersOut"]), 1)
        one.send("processLink", id=2)
        self.assertEqual(other.hear("chatUsersDiff", usersOut=[])["usersIn"].popitem()[1]["nick"], nick)

    def test_whoever_digs_too_much_is_asked(self):
        hero = self.client()
        hero.come_in()
        hero.send("processLink", id=1)
        self.assertTrue(events(hero.send("processLink", id=14), "itemInfo"))
        first, second = (events(hero.send("processLink", id=14), "actionDialog")[0] for _ in range(2))
        self.assertEqual((first.get("confirmationId"), second["confirmationId"]), (None, 1))
        self.assertTrue(hero.send("processAction", token="nothing")["status"])
        self.assertTrue(events(hero.send("processAction", token=first["token"]), "userAction")[0]["action"]["title"])
        hero.heard.clear()
        hero.forward(4)
        self.assertEqual(hero.hear("itemInfo")["place"], {"bag": 2})
        self.assertRefused(hero.send("processLink", id=8))  # not from here

    def test_pursuits(self):
        rowan = self.client()
        self.assertEqual({track["target"]["nick"] for track in rowan.rowan()["userTracking"].values()}, {"Pebble", "Thistle"})
        rowan.other("Pebble", "processLink", id=2)
        self.assertEqual(rowan.hear("userTrackingUpdated")["areaId"], 1)
        rowan.forward(86400)
        rowan.hear("userTrackingFinished", nick="Pebble")


if __name__ == "__main__":
    unittest.main()
