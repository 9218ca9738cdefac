import unittest

from tests.client import ServerCase, events

HALL, DOOR = 2, "16"


class ClansTest(ServerCase):
    def setUp(self):
        self.rowan = self.client()
        self.state = self.rowan.rowan()

    def test_joining_and_being_sent_away(self):
        guest = self.client()
        guest.come_in()
        state = events(guest.send("enter"), "userInfo")[0]
        nick = state["nick"]
        self.assertNotIn(DOOR, state["areaLinks"])
        self.assertRefused(guest.send("sendClanRequest", nick="Rowan"))
        self.assertRefused(self.rowan.send("sendClanRequest", nick=nick))  # too young
        guest.change(nick, level=5, money={"1": 1500})
        self.rowan.send("sendClanRequest", nick=nick)
        self.assertTrue(guest.send("declineClanRequest", clanId=self.state["clan"]["id"])["status"])
        self.assertRefused(guest.send("acceptClanRequest", clanId=self.state["clan"]["id"]))
        self.rowan.send("sendClanRequest", nick=nick)
        self.rowan.send("sendClanRequest", nick=nick)
        leader = guest.hear("clanRequest")["leader"]
        guest.forward(600)
        self.assertEqual(leader["clan"]["id"], self.state["clan"]["id"])
        self.assertRefused(guest.send("acceptClanRequest", clanId=99))
        joined = events(guest.send("acceptClanRequest", clanId=leader["clan"]["id"]), "userInfo")[-1]
        self.assertEqual((joined["money"]["1"], joined["clanAccess"]["access"]), (500, False))
        self.assertIn(DOOR, joined["areaLinks"])
        self.rowan.hear("clanMemberInfo", nick=nick)
        self.assertRefused(self.rowan.send("removeClanMember", nick=nick))
        self.assertTrue(guest.other("Juniper", "removeClanMember", nick=nick)["status"])
        guest.hear("clanDissolved")
        self.assertNotIn(DOOR, guest.hear("userInfo")["areaLinks"])
        self.rowan.hear("clanMemberRemoved", nick=nick)

    def test_money_and_taxes(self):
        clan, own = self.state["clan"]["money"], self.state["money"]
        given = self.rowan.send("moneyToClan", game=100, real=0)
        self.assertEqual(events(given, "clanInfo")[0]["money"]["1"], clan["1"] + 100)
        self.assertEqual(events(given, "userInfo")[0]["money"]["1"], own["1"] - 100)
        for wrong in ((0, 0), (-1, 0), (10 ** 9, 0)):
            self.assertRefused(self.rowan.send("moneyToClan", game=wrong[0], real=wrong[1]))
            self.assertRefused(self.rowan.send("moneyFromClan", game=wrong[0], real=wrong[1]))
        taken = self.rowan.send("moneyFromClan", game=100, real=0)
        self.assertEqual(events(taken, "userInfo")[0]["money"]["1"], own["1"])
        paid = events(self.rowan.send("payClanTax"), "clanInfo")[0]
        self.assertGreater(paid["dissolveTime"], self.state["clan"]["dissolveTime"])
        self.assertRefused(self.rowan.send("payClanTax"))

    def test_the_chest(self):
        rowan = self.rowan
        rowan.change("Rowan", areaId=1, items={"104": 1, "254": 5})
        things = {item["itemTplId"]: item for item in events(rowan.send("enter"), "userInfo")[0]["items"].values()}
        put = rowan.send("itemToChest", id=things[254]["id"], cnt=2, houseId=HALL)
        kept = events(put, "clanItemInfo")[0]
        self.assertEqual((events(put, "itemInfo")[0]["place"], list(kept["place"].values())[-1] >= 2), ({"bag": 3}, True))
        chest, = kept["place"]
        self.assertRefused(rowan.send("itemToBag", id=kept["id"], place=chest, cnt=99, houseId=HALL))
        self.assertTrue(events(rowan.send("itemToBag", id=kept["id"], place=chest, cnt=2, houseId=HALL), "itemInfo"))
        put = rowan.send("itemToChest", id=things[104]["id"], cnt=1, houseId=HALL)
        sword = events(put, "clanItemInfo")[0]
        self.assertEqual((sword["clanItem"], events(put, "itemDrop")[0]["id"]), (self.state["clan"]["id"], things[104]["id"]))
        back = rowan.send("itemToBag", id=sword["id"], place=chest, cnt=1, houseId=HALL)
        self.assertEqual((events(back, "clanItemDrop")[0]["id"], events(back, "itemInfo")[0]["clanItem"]), (sword["id"], self.state["clan"]["id"]))

    def test_a_war(self):
        self.rowan.control("lively?on=1")
        self.rowan.forward(601)
        self.assertIn("Thistledowns", self.rowan.hear("chatMessage", system="clan")["msg"])
        self.rowan.hear("clanWarDeclared")
        self.assertIn("declaredWar", events(self.rowan.send("enter"), "userInfo")[0]["clan"])
        self.rowan.forward(301)
        foe = self.rowan.hear("clanWarStarted")["oppClan"]
        self.assertEqual(self.rowan.hear("farmPointUpdated", id=31)["owner"]["nick"], "Juniper")  # for the clan
        self.assertEqual(events(self.rowan.send("enter"), "userInfo")[0]["clan"]["inWar"]["id"], foe["id"])
        self.rowan.change("Rowan", areaId=2, items={"215": 1})
        self.rowan.change("Rowan", hp=1000)
        self.assertTrue(self.rowan.send("clanAssault")["assaults"]["1"]["status"])
        self.assertRefused(self.rowan.send("clanAssault", nick="Pebble", assaultId=1))  # no foe
        attack = self.rowan.send("clanAssault", nick="Thistle", assaultId=1)
        self.assertTrue(attack["status"], attack)
        self.rowan.forward(901)
        self.rowan.hear("farmPointUpdated", id=31, state=0)
        self.rowan.hear("clanWarFinished")
        self.rowan.control("lively?on=0")


if __name__ == "__main__":
    unittest.main()
