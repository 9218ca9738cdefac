import unittest

from tests.client import ServerCase, events


class ItemsTest(ServerCase):
    def setUp(self):
        self.rowan = self.client()
        self.state = self.rowan.rowan()

    def item(self, article, place="bag"):
        """As the player has it now."""
        items = events(self.rowan.send("enter"), "userInfo")[0]["items"].values()
        return next((item for item in items if item["itemTplId"] == article and place in item["place"]), None)

    def change(self, **changes):
        self.rowan.change("Rowan", **changes)
        self.rowan.poll()
        self.rowan.heard.clear()

    def money(self):
        return events(self.rowan.send("enter"), "userInfo")[0]["money"]

    def test_wearing(self):
        sword, axe, gloves = self.item(101, "slots"), self.item(103), self.item(115)
        worn = self.rowan.send("itemToSlots", id=axe["id"])
        self.assertEqual([(item["id"], item["place"]) for item in events(worn, "itemInfo")], [(sword["id"], {"bag": 1}), (axe["id"], "slots")])
        self.assertIn("103", events(worn, "userInfo")[0]["parts"])
        self.assertFalse(events(worn, "chatMessage"))
        guarded = self.rowan.send("itemToSlots", id=self.item(102)["id"])
        self.assertEqual([line["channel"] for line in events(guarded, "chatMessage")], [1])  # his other hand is empty now; every tab shows it
        self.rowan.send("itemToSlots", id=axe["id"])
        self.assertRefused(self.rowan.send("itemToSlots", id=gloves["id"]))  # broken
        self.assertEqual(events(self.rowan.send("itemToSlots", id=gloves["id"], repair=True), "itemInfo")[0]["durability"], 40)
        self.assertRefused(self.rowan.send("itemToSlots", id=self.item(202)["id"]))
        self.assertRefused(self.rowan.send("itemToSlots", id="nothing"))
        off = self.rowan.send("itemToBag", id=axe["id"], place="slots", cnt=1, houseId=0)
        self.assertNotIn("103", events(off, "userInfo")[0]["parts"])
        self.assertRefused(self.rowan.send("itemToBag", id=axe["id"], place="slots", cnt=1, houseId=0))

    def test_a_helmet_that_nobody_shall_see(self):
        self.change(items={"162": 1})
        worn = self.rowan.send("itemToSlots", id=self.item(162)["id"])
        self.assertIn("162", events(worn, "userInfo")[0]["parts"])
        for hidden in (True, False):
            shown = events(self.rowan.send("setMode", mode="noHelmet", toggle=hidden), "userInfo")[0]["parts"]
            self.assertEqual(("162" in shown, "112" in shown), (not hidden, True))

    def test_belts(self):
        potion = self.item(201)
        self.assertEqual(events(self.rowan.send("itemToBelt", id=potion["id"], place="belt", cnt=2), "itemInfo")[0]["place"], {"bag": 1, "belt": 5})
        for wrong in ({"cnt": 2}, {"cnt": 0}, {"cnt": -1}, {"cnt": 1, "place": "moroksBelt"}, {"cnt": 1, "place": "pocket"}):
            self.assertRefused(self.rowan.send("itemToBelt", **{"id": potion["id"], "place": "belt", **wrong}))
        self.assertRefused(self.rowan.send("itemToMoroksBelt", id=potion["id"], cnt=1))
        dust = self.item(206)
        self.assertEqual(events(self.rowan.send("itemToMoroksBelt", id=dust["id"], cnt=1), "itemInfo")[0]["place"], {"bag": 1, "moroksBelt": 3})
        self.change(items={"203": 50})
        self.assertRefused(self.rowan.send("itemToBelt", id=self.item(203)["id"], place="belt", cnt=50))
        self.assertEqual(events(self.rowan.send("itemToBag", id=potion["id"], place="belt", cnt=5), "itemInfo")[0]["place"], {"bag": 6})

    def test_using(self):
        self.change(hp=10, items={"202": 5, "212": 1, "254": 5})
        bread = self.item(202)
        eaten = self.rowan.send("useItem", id=bread["id"], place="bag")
        self.assertEqual((events(eaten, "itemInfo")[0]["place"], "hpT0" in events(eaten, "userInfo")[0]), ({"bag": 4}, True))
        self.change(hp=1000)
        self.assertRefused(self.rowan.send("useItem", id=bread["id"], place="bag"))  # he has no need of it
        cloak = self.rowan.send("useItem", id=self.item(212)["id"], place="bag")
        self.assertTrue(events(cloak, "userInfo")[0]["invis"])
        buff = events(cloak, "addBuff")[0]
        self.assertRefused(self.rowan.send("useItem", id=self.item(254)["id"], place="bag"))
        self.assertTrue(events(self.rowan.send("dropBuff", id=buff["id"]), "dropBuff"))
        self.assertRefused(self.rowan.send("dropBuff", id=buff["id"]))
        self.assertTrue(events(self.rowan.send("useItem", id=self.item(258)["id"], place="bag"), "userInfo")[0]["recipes"]["2"])

    def test_a_second_soup_only_lasts_longer(self):
        self.change(items={"207": 2})
        soups = [self.rowan.send("useItem", id=self.item(207)["id"], place="bag") for _ in range(2)]
        self.assertEqual(*(events(soup, "userInfo")[-1]["skills"]["maxHp"] for soup in soups))
        self.rowan.send("dropBuff", id=events(soups[1], "addBuff")[0]["id"])

    def test_a_draught_makes_him_a_wolf_for_a_minute(self):
        self.change(items={"210": 1})
        self.assertEqual(events(self.rowan.send("useItem", id=self.item(210)["id"], place="bag"), "userInfo")[0]["botTplId"], 1)
        self.rowan.heard.clear()
        self.rowan.forward(61)
        self.assertEqual(self.rowan.hear("userInfo", botTplId=0)["gender"], 1)

    def test_a_broken_thing_is_worth_less(self):
        cap = self.item(111)
        self.assertEqual(events(self.rowan.send("repairItem", id=cap["id"]), "itemInfo")[0]["durability"], 20)
        money = self.money()["1"]
        self.rowan.send("dropItem", id=cap["id"], place="bag", cnt=1)
        self.assertEqual(self.money()["1"], money + 1)

    def test_selling(self):
        before = self.money()["1"]
        ore = self.item(254)
        self.assertRefused(self.rowan.send("dropItem", id=ore["id"], place="bag", cnt=6))
        sold = self.rowan.send("dropItem", id=ore["id"], place="bag", cnt=5)
        self.assertEqual((events(sold, "itemDrop")[0]["id"], events(sold, "userInfo")[0]["money"]["1"]), (ore["id"], before + 6))
        self.assertRefused(self.rowan.send("dropItem", id=self.item(104)["id"], place="bag", cnt=1, destruct=True))

    def test_repairing_and_improving(self):
        shield = self.item(102)
        self.assertEqual(events(self.rowan.send("repairItem", id=shield["id"]), "itemInfo")[0]["durability"], 40)
        self.assertRefused(self.rowan.send("repairItem", id=shield["id"]))
        sword = self.item(104)
        self.change(items={"221": 2})
        better = self.rowan.send("enchantItem", itemId=sword["id"], enchants=[221, 222])
        info = next(item for item in events(better, "itemInfo") if item["id"] == sword["id"])["enchantsInfo"]
        self.assertEqual((info["enchants"], info["quality"]), ({"edge": 221, "rune": 222}, 0))  # else the game hides them
        for wrong in ({"enchants": [221]}, {"enchants": [223]}, {"enchants": []}, {"enchants2": [221]}):
            self.assertRefused(self.rowan.send("enchantItem", itemId=sword["id"], **wrong))
        before = self.money()["1"]
        self.assertTrue(self.rowan.send("removeEnchant", itemId=sword["id"], row=1, enchantSlot="rune")["status"])
        self.assertEqual(self.money()["1"], before - 15)
        self.assertRefused(self.rowan.send("removeEnchant", itemId=sword["id"], row=1, enchantSlot="rune"))

    def test_rooms(self):
        bars = self.item(255)
        self.assertRefused(self.rowan.send("rentHouse", id=1))  # he isn't there
        self.change(areaId=3)
        self.rowan.forward(86401)  # until his rent runs out
        self.assertRefused(self.rowan.send("itemToChest", id=bars["id"], cnt=1, houseId=1))
        self.assertGreater(events(self.rowan.send("rentHouse", id=1), "userInfo")[-1]["houses"]["1"]["rent"], 0)
        self.assertRefused(self.rowan.send("rentHouse", id=1))
        self.assertEqual(events(self.rowan.send("itemToChest", id=bars["id"], cnt=2, houseId=1), "itemInfo")[0]["place"], {"bag": 1, "chest1": 2})
        self.assertEqual(events(self.rowan.send("itemToBag", id=bars["id"], place="chest1", cnt=1, houseId=1), "itemInfo")[0]["place"], {"bag": 2, "chest1": 1})
        self.rowan.forward(86401)
        self.assertEqual(self.rowan.hear("userInfo", patience=1, houses={"1": {"rent": 0, "bought": 0, "size": 0}})["houses"]["1"]["rent"], 0)
        self.assertTrue(self.rowan.send("rentHouse", id=1, buy=True)["status"])
        self.assertRefused(self.rowan.send("rentHouse", id=1, buy=True))
        self.change(areaId=1)

    def test_what_is_used_by_itself(self):
        for wrong in (254, 999):
            self.assertRefused(self.rowan.send("setAutoUse", itemTplId=wrong))
        self.assertEqual(events(self.rowan.send("unsetAutoUse", itemTplId=201), "userInfo")[0]["autoUseItemTpls"], [])
        self.assertEqual(events(self.rowan.send("setAutoUse", itemTplId=201), "userInfo")[0]["autoUseItemTpls"], [201])


class ShopsTest(ServerCase):
    def test_buying(self):
        hero = self.client()
        hero.rowan()
        money = events(hero.send("enter"), "userInfo")[0]["money"]
        self.assertEqual(hero.send("processStore", npcId=1)["npcItems"]["27"]["key"], "")
        bought = hero.send("processStore", npcId=1, npcItems=[{"npcItemId": 27, "cnt": 3}, {"npcItemId": 1, "cnt": 2}])
        self.assertEqual(events(bought, "userInfo")[0]["money"], {"1": money["1"] - 95, "2": money["2"]})
        self.assertEqual(len(events(bought, "itemInfo")), 3)
        wrongs = [{"cnt": 0}, {"cnt": -3}, {"cnt": 2 ** 31 - 1}, {"cnt": 2 ** 40}, {"cnt": 1.5}, {"npcItemId": 42}, {"npcItemId": 999}, {"key": "guess"}]
        for wrong in wrongs:
            self.assertRefused(hero.send("processStore", npcId=1, npcItems=[{"npcItemId": 27, "cnt": 1, **wrong}]))
        self.assertRefused(hero.send("processStore", npcId=99))
        shelves = hero.send("processStore", npcId=4)["npcItems"]
        self.assertRefused(hero.send("processStore", npcId=4, npcItems=[{"npcItemId": 51, "cnt": 1}]))
        paid = hero.send("processStore", npcId=4, npcItems=[{"npcItemId": 51, "cnt": 1, "key": shelves["51"]["key"]}])
        self.assertEqual(events(paid, "itemInfo")[0]["place"], {"bag": 18})  # shells are a money of their own
        self.assertEqual(events(hero.send("enter"), "userInfo")[0]["money"]["1"], money["1"] - 95)

    def test_some_things_are_only_for_those_who_helped(self):
        hero = self.client()
        hero.rowan()
        self.assertIn("A letter for the harbour", hero.send("processStore", npcId=4)["npcItems"]["146"]["restricted"])
        hero.change("Rowan", tasks={"2": "finished"})
        self.assertEqual(hero.send("processStore", npcId=4)["npcItems"]["146"]["restricted"], "")


if __name__ == "__main__":
    unittest.main()
