"""Farming and crafts."""
import unittest

from tests.client import ServerCase, events

BED, MINE = 4, 5


class FarmingTest(ServerCase):
    def setUp(self):
        self.rowan = self.client()
        self.rowan.rowan()
        self.change(areaId=2, items={"251": 10, "145": 1})

    def change(self, **changes):
        self.rowan.change("Rowan", **changes)
        self.rowan.poll()
        self.rowan.heard.clear()

    def sow(self, **more):
        return self.rowan.send("startFarming", **{"farmPointId": BED, "seedId": 1, "seedCnt": 2, **more})

    def test_carrots(self):
        rowan = self.rowan
        for wrong in ({"seedCnt": 0}, {"seedCnt": -1}, {"seedCnt": 11}, {"seedId": 2}, {"farmPointId": MINE}, {"farmPointId": 99}):
            self.assertRefused(self.sow(**wrong))
        sown = self.sow()
        place = events(sown, "farmPointUpdated")[0]
        self.assertEqual((place["id"], place["owner"]["nick"], events(sown, "itemInfo")[0]["place"]), (BED, "Rowan", {"bag": 8}))
        self.assertRefused(self.sow())
        self.assertRefused(rowan.send("waterFarmPoint", farmPointId=BED))
        rowan.forward(place["wateringTime"] - place["processTime"] + 61)
        self.assertTrue(events(rowan.send("waterFarmPoint", farmPointId=BED), "areaFarmPointUpdated")[0]["watered"])
        self.assertRefused(rowan.send("gatherFarmPoint", farmPointId=BED, cleanup=False))
        rowan.forward(120)
        rowan.hear("farmPointUpdated", products={"252": 2})
        got = rowan.send("gatherFarmPoint", farmPointId=BED, cleanup=False)
        self.assertEqual(list(events(got, "processResults")[0]["dropItems"].values()), [2])
        self.assertEqual((events(got, "addAttr")[0]["gardening"], events(got, "farmPointUpdated")[-1]["state"]), (2, 0))

        self.sow()
        rowan.forward(121)  # nobody has watered it
        self.assertRefused(rowan.send("gatherFarmPoint", farmPointId=BED, cleanup=False))
        self.assertTrue(rowan.send("gatherFarmPoint", farmPointId=BED, cleanup=True)["status"])

    def test_a_ripe_bed_is_one_of_three(self):
        rowan, beds = self.rowan, (BED, 3)
        for bed in beds:
            place = events(self.sow(farmPointId=bed), "farmPointUpdated")[0]
        rowan.forward(place["processTime"] - place["wateringTime"])
        for bed in beds:
            rowan.send("waterFarmPoint", farmPointId=bed)
        rowan.forward(121)
        rowan.hear("farmPointUpdated", id=beds[-1], products={"252": 2})  # ripe
        self.change(areaId=4)
        self.assertTrue(self.sow(farmPointId=23)["status"])
        self.change(areaId=2)
        self.assertRefused(self.sow(farmPointId=2))
        for bed in beds:
            self.assertTrue(rowan.send("gatherFarmPoint", farmPointId=bed, cleanup=False)["status"])

    def test_making_a_place_better(self):
        self.assertRefused(self.rowan.send("improveFarmPoint", farmPointId=3, improveId=2))  # he has none of it
        better = self.rowan.send("improveFarmPoint", farmPointId=3, improveId=1)
        self.assertEqual(events(better, "areaFarmPointUpdated")[0]["improveId"], 1)
        self.assertRefused(self.rowan.send("improveFarmPoint", farmPointId=3, improveId=1))

    def test_fishing(self):
        rowan = self.rowan
        rowan.send("changeActiveFarmProf", id=4)
        self.change(areaId=7, items={"441": 1, "443": 2, "150": 1}, attrs={"fishing": 50})
        things = {item["itemTplId"]: item["id"] for item in events(rowan.send("enter"), "userInfo")[0]["items"].values() if "bag" in item["place"]}
        bait = {"farmPointId": 21, "seedId": 41, "seedCnt": 2}
        self.assertRefused(rowan.send("startFarming", **bait))  # without a net
        self.assertRefused(rowan.send("setNetOnFarmPoint", farmPointId=21, itemId=things[443]))
        laid = rowan.send("setNetOnFarmPoint", farmPointId=21, itemId=things[441])
        self.assertEqual((events(laid, "itemInfo")[0]["place"], events(laid, "farmPointUpdated")[0]["netItemId"]), ({"net": 1}, things[441]))
        self.assertRefused(rowan.send("setNetOnFarmPoint", farmPointId=21, itemId=things[441]))
        self.assertTrue(rowan.send("startFarming", **bait)["status"])
        self.assertRefused(rowan.send("setNetOnFarmPoint", farmPointId=21))  # while something is in it
        rowan.forward(61)
        self.assertRefused(rowan.send("gatherFarmPoint", farmPointId=21))
        rowan.send("itemToSlots", id=things[150])
        self.assertTrue(rowan.send("gatherFarmPoint", farmPointId=21)["status"])
        back = rowan.send("setNetOnFarmPoint", farmPointId=21)
        self.assertEqual((events(back, "itemInfo")[0]["itemTplId"], events(back, "farmPointUpdated")[0]["netItemId"]), (441, ""))
        rowan.send("changeActiveFarmProf", id=1)

    def test_somebody_elses_place(self):
        guest = self.client()
        guest.come_in()
        nick = events(guest.send("enter"), "userInfo")[0]["nick"]
        guest.change(nick, areaId=2, items={"251": 5}, level=9)
        guest.change(nick, hp=1000)
        self.assertRefused(guest.send("startFarming", farmPointId=2, seedId=1, seedCnt=1))  # no gardener
        self.assertRefused(guest.send("changeActiveFarmProf", id=3))
        self.assertEqual(events(guest.send("changeActiveFarmProf", id=1), "userInfo")[0]["profChangeCnt"], 1)
        self.sow(farmPointId=2)
        self.change(areaId=1)
        self.assertRefused(guest.send("startFarming", farmPointId=2, seedId=1, seedCnt=1))
        battle = events(guest.send("startFarming", farmPointId=2, seedId=1, seedCnt=1, attack=True), "fightState")[0]
        self.assertEqual(self.rowan.hear("farmPointAttacked")["pretender"]["nick"], nick)
        self.assertRefused(self.rowan.send("defendFarmPoint", farmPointId=3))
        self.assertRefused(self.rowan.send("defendFarmPoint", farmPointId=2, cost=0, path=[1]))
        defended = self.rowan.send("defendFarmPoint", farmPointId=2, cost=20, path=[1])
        self.assertEqual(events(defended, "fightState")[0]["id"], battle["id"])
        self.rowan.control("fighter?id=101", {"hp": 1})
        guest.send("fightReady")
        guest.control("fighter?id=-1", {"hp": 1})
        for _ in range(20):
            guest.send("castSpell", srcType=6, srcId=1, targetId=-1), guest.send("castSpell", srcType=6, srcId=1, targetId=101)
            self.rowan.send("completeTurn")
            guest.forward(2.1)
        self.assertEqual(guest.hear("farmPointUpdated", seedCnt=1)["owner"]["nick"], nick)
        self.assertTrue(battle["id"])


class CraftsTest(ServerCase):
    def test_a_bar_of_iron(self):
        rowan = self.client()
        rowan.rowan()
        self.assertRefused(rowan.send("useRecipe", id=2))
        self.assertRefused(rowan.send("finishRecipe", id=1))
        begun = rowan.send("useRecipe", id=1)
        self.assertGreater(begun["process"], begun["time"])
        self.assertRefused(rowan.send("useRecipe", id=1))
        rowan.forward(31)
        self.assertEqual(rowan.hear("itemInfo", itemTplId=255)["place"], {"bag": 4})
        rowan.hear("recipeUpdated", id=1, process=0)
        rowan.forward(6)
        rowan.send("useRecipe", id=1)
        self.assertTrue(events(rowan.send("finishRecipe", id=1), "itemInfo"))


if __name__ == "__main__":
    unittest.main()
