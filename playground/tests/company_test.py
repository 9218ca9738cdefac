"""The company answers as players would, and a lively world asks for attention now and then."""
import unittest

from tests.client import ServerCase, events


class CompanyTest(ServerCase):
    def setUp(self):
        self.rowan = self.client()
        self.rowan.rowan()

    def test_juniper_trades_and_changes_her_mind(self):
        rowan = self.rowan
        rowan.send("tradeStart", nick="Juniper")
        rowan.forward(5)
        thing = rowan.hear("tradeOppItemInfo")
        self.assertIn("honey", rowan.hear("tradeOppNote")["text"])
        rowan.send("tradeConfirm")
        rowan.forward(3)
        rowan.hear("tradeOppMoney")
        rowan.send("tradeConfirm")
        rowan.forward(3)
        self.assertEqual(rowan.hear("itemInfo")["itemTplId"], thing["itemTplId"])
        rowan.hear("tradeClose")
        rowan.send("tradeStart", nick="Bramble")
        rowan.forward(3)
        self.assertIn("Bramble", rowan.hear("chatMessage", system="money")["msg"])
        rowan.hear("tradeClose")

    def test_talk_and_attacks(self):
        rowan = self.rowan
        rowan.send("sendChatMessage", msg="Hi", channel=1, to=["Juniper"])
        rowan.forward(3)
        rowan.hear("chatMessage", **{"from": "Juniper"})
        rowan.change("Rowan", areaId=2)
        rowan.change("Rowan", hp=1000)
        foe = rowan.other("Thistle", "ping") and events(rowan.send("attackUser", nick="Thistle"), "fightState")[0]
        rowan.send("fightReady")
        rowan.forward(900)  # he does nothing, she strikes
        self.assertEqual(rowan.hear("fightResults", fightId=foe["id"])["winnerTeam"], 2)

    def test_a_lively_world(self):
        guest = self.client()
        guest.come_in()
        nick = events(guest.send("enter"), "userInfo")[0]["nick"]
        guest.control("lively?on=1")
        guest.heard.clear()
        guest.forward(300)
        guest.poll()
        asked = {"partyRequest", "raidRequest", "friendRequest", "clanRequest", "tradeInfo", "notification"}
        self.assertFalse(asked & {event["evt"] for event in guest.heard})  # level 1 is left in peace
        guest.hear("eventUpdated", active=False)
        calendar = guest.hear("calendarDiff")["calendarIn"]
        self.assertEqual([(key, entry["inProgress"]) for key, entry in calendar.items()], [("2", True), ("1", False), ("5", False)])
        self.assertEqual(calendar["1"]["next"] - calendar["2"]["next"], 180)
        guest.change(nick, level=5)
        guest.heard.clear()
        guest.forward(900)
        guest.poll()
        self.assertEqual(asked - {event["evt"] for event in guest.heard}, set())
        thrown = [event["attrs"]["marbles"] for event in guest.heard if event["evt"] == "eventUpdated" and "marbles" in event.get("attrs", ())]
        self.assertTrue(0 < max(thrown) <= 100)
        self.assertTrue([event for event in guest.heard if event["evt"] == "itemInfo"])
        guest.heard.clear()
        guest.forward(3000)
        guest.poll()
        self.assertLessEqual(len([event for event in guest.heard if event["evt"] in asked]), 10)  # all have asked once: now he has some peace
        guest.control("lively?on=0")
        guest.forward(3600)
        guest.poll()
        guest.heard.clear()
        guest.forward(3600)
        guest.poll()
        self.assertEqual({event["evt"] for event in guest.heard} - {"areaBots", "areaBotsDead", "persListState", "queueInfo"}, set())


if __name__ == "__main__":
    unittest.main()
