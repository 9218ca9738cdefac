import json
import unittest
import urllib.parse

import amf3
from tests.client import ServerCase, events


class AuctionTest(ServerCase):
    def setUp(self):
        self.rowan, self.guest = self.client(), self.client()
        self.rowan.rowan()
        self.guest.come_in()
        self.nick = events(self.guest.send("enter"), "userInfo")[0]["nick"]
        self.guest.change(self.nick, money={"1": 1000})

    def money(self, hero):
        return events(hero.send("enter"), "userInfo")[0]["money"]["1"]

    def sell(self, article, **more):
        item = next(item for item in events(self.rowan.send("enter"), "userInfo")[0]["items"].values() if item["itemTplId"] == article)
        self.assertTrue(self.rowan.send("auctionStart", **{"itemId": item["id"], "cnt": 1, "price": 100, "duration": 1, **more})["status"])
        return max(self.rowan.send("auctionQuery", mode="myLots")["lots"], key=lambda lot: lot["id"])

    def test_a_lot_from_the_first_bid_to_the_last(self):
        rowan, guest = self.rowan, self.guest
        before = self.money(rowan)
        lot = self.sell(104, buyout=500)
        self.assertEqual(self.money(rowan), before - 9)
        self.assertEqual((lot["time"], lot["cancel"], lot["item"]["place"]), (1, True, {"auction": 1}))
        self.assertRefused(rowan.send("auctionBid", lotId=lot["id"], price=200))
        self.assertRefused(guest.send("auctionBid", lotId=lot["id"], price=99))
        self.assertRefused(guest.send("auctionBid", lotId=lot["id"], price=1001))
        guest.send("auctionBid", lotId=lot["id"], price=150)
        self.assertEqual((self.money(guest), guest.send("auctionQuery", mode="myBids")["lots"][0]["myBid"]), (850, True))
        self.assertRefused(rowan.send("auctionCancel", lotId=lot["id"]))
        guest.forward(21)  # somebody else wants it, too
        self.assertEqual((self.money(guest), guest.send("auctionQuery", mode="myBids")["lots"][0]["bid"]), (1000, True))
        bought = guest.send("auctionBuyout", lotId=lot["id"])
        self.assertEqual((events(bought, "itemInfo")[0]["itemTplId"], self.money(guest)), (104, 500))
        self.assertEqual(self.money(rowan), before - 9 + 495)
        self.assertEqual([lot["status"] for lot in rowan.send("auctionQuery", mode="mySales")["lots"]], ["buyout"])
        self.assertEqual([lot["status"] for lot in guest.send("auctionQuery", mode="myBuyings")["lots"]], ["buyout"])
        self.assertRefused(guest.send("auctionBid", lotId=lot["id"], price=900))
        self.assertRefused(guest.send("auctionClean", mode="all"))
        guest.send("auctionClean", mode="myBuyings")
        self.assertEqual(guest.send("auctionQuery", mode="myBuyings")["lots"], [])

    def test_taken_back_and_sold(self):
        rowan = self.rowan
        lot = self.sell(103)
        self.assertRefused(self.guest.send("auctionCancel", lotId=lot["id"]))
        self.assertEqual(events(rowan.send("auctionCancel", lotId=lot["id"]), "itemInfo")[0]["place"], {"bag": 1})
        lot = next(each for each in rowan.send("auctionQuery", mode="myLots")["lots"] if each["id"] == lot["id"])
        self.assertEqual((lot["status"], lot["cancel"]), ("cancel", False))
        for wrong in ({"price": 0}, {"buyout": 50}, {"duration": 4}, {"cnt": 2}, {"itemId": "x"}):
            item = next(item for item in events(rowan.send("enter"), "userInfo")[0]["items"].values() if item["itemTplId"] == 103)
            self.assertRefused(rowan.send("auctionStart", **{"itemId": item["id"], "cnt": 1, "price": 100, "duration": 1, **wrong}))
        self.sell(102, price=35), self.sell(103, price=71)  # nobody pays more than it is worth
        before = self.money(rowan)
        rowan.forward(41)
        self.assertEqual(self.money(rowan), before)  # somebody has bid, others still may
        rowan.forward(4 * 3600)
        self.assertEqual(self.money(rowan), before + 35)

    def test_searching(self):
        everything = self.guest.send("auctionQuery", quality=[], trend=[])
        self.assertEqual((len(everything["lots"]), everything["overflow"]), (50, True))
        for order, key in (("price", lambda lot: lot["price"]), ("buyout", lambda lot: lot["buyout"])):
            lots = self.guest.send("auctionQuery", order=order)["lots"]
            self.assertEqual(lots, sorted(lots, key=key))
        title = self.guest.send("auctionQuery", title="SWORD", order="title")
        self.assertTrue(title["lots"])
        self.assertRefused(self.guest.send("auctionQuery", order="id"))
        self.assertRefused(self.guest.send("auctionQuery", mode="__class__"))


class BankTest(ServerCase):
    def test_the_bank(self):
        rowan = self.client()
        money = rowan.rowan()["money"]
        receipt = json.dumps({"orderId": "17", "productId": "rubies10"})

        def pay(receipt, signature="s"):
            form = urllib.parse.urlencode({"receipt": receipt, "signature": signature})
            return amf3.decode(rowan.request("/paymentandroid.php?uid=101", form))["status"]
        self.assertEqual([pay(receipt), pay(receipt), pay("{}"), pay("[1]"), pay(receipt, "")], ["ok", "ok", "bad", "bad", "bad"])
        bought = rowan.hear("userInfo", patience=1, money={"1": money["1"], "2": money["2"] + 1000})["money"]
        changed = events(rowan.send("exchange", amount=100), "userInfo")[0]["money"]
        self.assertEqual(changed, {"1": bought["1"] + 10000, "2": bought["2"] - 100})
        for wrong in (0, -5, 10 ** 9):
            self.assertRefused(rowan.send("exchange", amount=wrong))

    def test_gifts(self):
        hero = self.client()
        hero.come_in()
        first = events(hero.send("enter"), "userInfo")[0]
        self.assertEqual(first["dailyBonus"]["id"], 1)
        gift = hero.send("getDailyBonus")
        self.assertGreater(events(gift, "userInfo")[0]["money"]["1"], first["money"]["1"])
        self.assertEqual(events(gift, "userInfo")[-1]["dailyBonus"]["id"], 2)
        self.assertRefused(hero.send("getDailyBonus"))
        self.assertRefused(hero.send("getBonus", type="online"))
        hero.forward(3600)
        self.assertGreater(events(hero.send("getBonus", type="online"), "userInfo")[-1]["onlineBonus"]["time"], first["onlineBonus"]["time"])
        self.assertRefused(hero.send("getBonus", type="x"))


if __name__ == "__main__":
    unittest.main()
