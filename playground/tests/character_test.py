import unittest

from tests.client import ServerCase, events


class CharacterTest(ServerCase):
    def setUp(self):
        self.rowan = self.client()
        self.state = self.rowan.rowan()

    def change(self, **changes):
        self.rowan.change("Rowan", **changes)
        self.rowan.poll()
        self.rowan.heard.clear()

    def test_levels(self):
        self.rowan.heard.clear()
        self.rowan.change("Rowan", exp=1500)
        news = self.rowan.hear("userInfo")
        self.assertEqual((news["level"], news["money"]["1"]), (6, self.state["money"]["1"] + 600))

    def test_a_dragon(self):
        self.assertRefused(self.rowan.send("vuroduRename", nick=""))
        before = self.state["money"]["2"]
        self.assertEqual(events(self.rowan.send("vuroduRename", nick="Soot"), "vuroduInfo")[0]["nick"], "Soot")
        self.assertLess(events(self.rowan.send("enter"), "userInfo")[0]["money"]["2"], before)
        self.assertRefused(self.rowan.send("vuroduLevelUp", botTplId=23))
        other = self.client()
        other.come_in()
        nick = events(other.send("enter"), "userInfo")[0]["nick"]
        self.assertRefused(other.send("vuroduLevelUp", botTplId=21))
        other.change(nick, level=5, items={"233": 1})
        chosen = other.send("vuroduLevelUp", botTplId=21)
        self.assertEqual((events(chosen, "vuroduInfo")[0]["botTplId"], len(events(chosen, "itemDrop"))), (21, 1))
        self.assertTrue(events(other.send("vuroduRename", nick="Ash"), "vuroduInfo"))

    def test_spells(self):
        self.assertRefused(self.rowan.send("learnSpell", spellId=1))
        self.change(attrs={"fireMastery": 0})
        self.assertRefused(self.rowan.send("learnSpell", spellId=2))
        self.change(attrs={"fireMastery": 60}, items={"222": 2})
        self.assertEqual(events(self.rowan.send("learnSpell", spellId=2), "userInfo")[0]["book"], [2, 3, 4])

    def test_collections(self):
        self.assertRefused(self.rowan.send("exchangeCollection", id=1))
        self.change(items={"257": 1, "261": 2})
        done = self.rowan.send("exchangeCollection", id=2)
        self.assertEqual([item["place"] for item in events(done, "itemInfo")], [{"bag": 1}] * 3)
        self.assertEqual(events(done, "userInfo")[0]["collections"]["2"], 1)
        self.change(items={"262": 2, "263": 2, "264": 2})
        self.assertGreater(events(self.rowan.send("exchangeCollection", id=1), "userInfo")[0]["moneyBonus"]["expireTime"], 0)
        self.assertRefused(self.rowan.send("exchangeCollection", id=1))


if __name__ == "__main__":
    unittest.main()
