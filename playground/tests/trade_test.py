import base64
import unittest

import amf3
from tests.client import ServerCase, events


class TradeTest(ServerCase):
    def setUp(self):
        self.rowan, self.guest = self.client(), self.client()
        self.rowan.rowan()
        self.guest.come_in()
        self.nick = events(self.guest.send("enter"), "userInfo")[0]["nick"]

    def belongings(self, hero):
        state = events(hero.send("enter"), "userInfo")[0]
        things = {}
        for item in state["items"].values():
            count = sum(item["place"].values()) if isinstance(item["place"], dict) else 1
            things[item["itemTplId"]] = things.get(item["itemTplId"], 0) + count
        return state["money"]["1"], things

    def test_things_and_money_change_hands(self):
        rowan, guest = self.rowan, self.guest
        self.assertRefused(rowan.send("tradeStart", nick=self.nick))  # too young
        guest.change(self.nick, level=3, money={"1": 300})
        self.assertRefused(rowan.send("tradeStart", nick="Rowan"))
        self.assertRefused(rowan.send("tradeAddItem", id="1", cnt=1))
        before = [self.belongings(hero) for hero in (rowan, guest)]

        self.assertTrue(events(rowan.send("tradeStart", nick=self.nick), "tradeInfo")[0]["ready"])
        asked = guest.hear("tradeInfo")
        self.assertEqual((asked["ready"], asked["opp"]["user"]["nick"]), (False, "Rowan"))
        self.assertFalse(events(guest.send("enter"), "tradeInfo")[0]["ready"])  # he hasn't answered
        ore = next(item for item in events(rowan.send("enter"), "userInfo")[0]["items"].values() if item["itemTplId"] == 254)
        self.assertRefused(rowan.send("tradeAddItem", id=ore["id"], cnt=6))
        self.assertEqual(events(rowan.send("tradeAddItem", id=ore["id"], cnt=3), "itemInfo")[0]["place"], {"bag": 2, "trade": 3})
        self.assertEqual(guest.hear("tradeOppItemInfo")["place"], {"trade": 3})
        self.assertRefused(guest.send("tradeSetMoney", amount=301))
        self.assertRefused(guest.send("tradeSetMoney", amount=-5))
        guest.send("tradeSetMoney", amount=300)
        rowan.hear("tradeOppMoney", amount=300)
        self.assertTrue(events(guest.send("enter"), "tradeInfo")[0]["ready"])
        self.assertRefused(guest.send("tradeConfirm"))  # the duty comes on top
        guest.send("tradeSetMoney", amount=200), guest.send("tradeSetNote", text="{sys}<i>fair?</i>")
        rowan.hear("tradeOppNote", text="{sys}<i>fair?</i>")
        guest.send("tradeConfirm")
        rowan.hear("tradeOppConfirm")
        rowan.send("tradeRemoveItem", id=ore["id"])
        guest.hear("tradeOppItemDrop", id=ore["id"])
        rowan.send("tradeAddItem", id=ore["id"], cnt=2)
        rowan.send("tradeConfirm")
        self.assertEqual(self.belongings(rowan), before[0])  # the guest has to agree again
        self.assertTrue(events(guest.send("tradeConfirm"), "tradeClose"))
        rowan.hear("tradeClose")
        for late in ({"cmd": "tradeRemoveItem", "id": ore["id"]}, {"cmd": "tradeCancel"}):
            self.assertTrue(rowan.send(**late)["status"])

        after = [self.belongings(hero) for hero in (rowan, guest)]
        self.assertEqual([after[0][0] - before[0][0], after[1][0] - before[1][0]], [200 - 1, -200 - 2])
        self.assertEqual([after[0][1][254] - before[0][1][254], after[1][1][254]], [-2, 2])
        for article in before[0][1]:
            self.assertEqual(sum(side[1].get(article, 0) for side in after), sum(side[1].get(article, 0) for side in before))

    def test_nothing_is_lost_when_somebody_goes(self):
        rowan, guest = self.rowan, self.guest
        guest.change(self.nick, level=3)
        rowan.send("tradeStart", nick=self.nick)
        ore = next(item for item in events(rowan.send("enter"), "userInfo")[0]["items"].values() if item["itemTplId"] == 255)
        rowan.send("tradeAddItem", id=ore["id"], cnt=1)
        rowan.send("tradeConfirm"), rowan.send("tradeCancel")
        guest.hear("tradeOppCancel")
        guest.change(self.nick, areaId=2)
        guest.send("attackBot", id=101)
        self.assertEqual(rowan.hear("itemInfo", place={"bag": 3})["id"], ore["id"])
        rowan.hear("tradeClose")
        self.assertTrue(rowan.send("tradeCancel")["status"])

    def test_whoever_cannot_pay_is_named(self):
        rowan, guest = self.rowan, self.guest
        guest.change(self.nick, level=3, money={"1": 100})
        rowan.send("tradeStart", nick=self.nick)
        guest.send("tradeSetMoney", amount=90), guest.send("tradeConfirm")
        guest.change(self.nick, money={"1": 50})
        refusal = rowan.send("tradeConfirm")
        self.assertRefused(refusal)
        self.assertIn(self.nick, refusal["error"])
        rowan.send("tradeCancel")

    def test_the_ignored_ask_in_vain(self):
        """The game keeps whom he ignores among its own settings."""
        rowan, guest = self.rowan, self.guest
        guest.change(self.nick, level=3)
        for ignored, answer in (({self.nick: True}, False), ({}, True)):
            rowan.send("storeCustomData", key="ignoreList", val=base64.b64encode(amf3.encode(ignored)).decode())
            self.assertEqual(guest.send("tradeStart", nick="Rowan")["status"], answer)
        guest.send("tradeCancel")


if __name__ == "__main__":
    unittest.main()
