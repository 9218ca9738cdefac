"""What the game shows of others and of the map stays true: each change is told to all who see it."""
import unittest

from tests.client import ServerCase, events


class NewsTest(ServerCase):
    def setUp(self):
        self.rowan = self.client()
        self.rowan.rowan()
        self.rowan.heard.clear()

    def told(self, evt):
        """All events of this kind since the last question."""
        self.rowan.poll()
        heard, self.rowan.heard = self.rowan.heard, []
        return [event for event in heard if event["evt"] == evt]

    def test_a_beaten_wolf_fights_no_more(self):
        self.rowan.change("Rowan", areaId=2)
        self.rowan.change("Rowan", hp=1000)
        attacked = self.rowan.send("processLink", id=15)
        self.assertEqual(events(attacked, "userInfo")[-1]["areaLinks"]["15"], 7)
        self.rowan.send("fightReady")
        while not self.rowan.send("processLink", id=13)["status"]:  # till he is free
            self.rowan.control("fighter?id=-1", {"hp": 1})
            self.rowan.send("castSpell", srcType=6, srcId=1, targetId=-1)
            self.rowan.forward(2.1)
        marks = [event["areaLinks"]["15"] for event in self.told("userInfo") if "areaLinks" in event]
        self.assertEqual(marks[-1], 0)

    def test_every_list_knows_her_new_level_and_class(self):
        """Juniper is Rowan's friend, near him, and with him in a clan, a party and a raid."""
        for kind in ("Party", "Raid"):
            self.rowan.send(f"send{kind}Request", nick="Juniper")
        self.rowan.forward(3)
        self.told("partyMemberInfo")
        self.rowan.change("Juniper", exp=100000, items={"171": 1, "172": 1})
        things = self.rowan.other("Juniper", "enter")["events"][0]["items"].values()
        for item in [item for item in things if item["itemTplId"] in (171, 172)]:
            self.assertTrue(self.rowan.other("Juniper", "itemToSlots", id=item["id"])["status"])
        level = self.rowan.send("getUserPubData", nick="Juniper")["level"]
        self.assertGreater(level, 7)
        for evt in ("friendInfo", "partyMemberInfo", "raidMemberInfo", "clanMemberInfo"):
            with self.subTest(evt):
                last = [event for event in self.rowan.heard if event["evt"] == evt][-1]
                self.assertEqual((last["level"], last["trend"]), (level, 2))

    def test_the_pursued_fights(self):
        self.rowan.change("Pebble", hp=1000)
        self.assertTrue(self.rowan.other("Pebble", "attackBot", id=102)["status"])
        self.assertEqual([news["fight"] for news in self.told("userTrackingUpdated")], [True])
        self.rowan.forward(600)
        self.assertFalse(self.told("userTrackingUpdated")[-1]["fight"])

    def test_either_side_is_asked_into_a_clan(self):
        self.rowan.control("lively?on=1")
        for kind, clan in ((1, 1), (2, 4)):
            guest = self.client()
            guest.act("createGuest", kind=kind, gender=1)
            guest.change(events(guest.send("enter"), "userInfo")[0]["nick"], level=5)
            for _ in range(20):
                guest.forward(30), guest.send("ping")
            self.assertEqual(guest.hear("clanRequest")["leader"]["clan"]["id"], clan)

    def test_bruises_heal(self):
        guest = self.client()
        guest.come_in(), guest.send("enter"), guest.send("processLink", id=1)
        guest.heard.clear()
        guest.forward(10800)
        guest.poll()
        known = [user["injured"] for event in guest.heard if event["evt"] == "chatUsersDiff" and event["usersIn"]
                 for user in event["usersIn"].values() if user["nick"] == "Pebble"]
        self.assertFalse(known[-1])


if __name__ == "__main__":
    unittest.main()
