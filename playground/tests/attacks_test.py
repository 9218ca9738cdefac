"""Attacks, injuries and healers; and the queues for battles."""
import unittest

from tests.client import ServerCase, events


class AttacksTest(ServerCase):
    def setUp(self):
        self.rowan, self.guest = self.client(), self.client()
        self.rowan.rowan()
        self.guest.come_in()
        self.nick = events(self.guest.send("enter"), "userInfo")[0]["nick"]
        self.guest.change(self.nick, level=5, areaId=2)
        self.guest.change(self.nick, hp=1000)
        self.rowan.change("Rowan", areaId=2, items={"214": 2, "213": 1}, attrs={"instantKillMaxLevel": 3})
        self.rowan.change("Rowan", hp=1000)
        self.rowan.poll(), self.guest.poll()

    def injure(self):
        """Rowan attacks the guest, who loses."""
        self.assertRefused(self.rowan.send("assault", nick="Rowan", assaultId=1))
        self.assertRefused(self.rowan.send("assault", nick=self.nick, assaultId=77))
        began = self.rowan.send("assault", nick=self.nick, assaultId=True)
        self.assertEqual(events(began, "fightState")[0]["assaultId"], 1)
        self.rowan.send("fightReady"), self.guest.send("fightReady")
        foe = events(self.guest.send("enter"), "fightState")[0]["persSelf"]["id"]
        self.rowan.control(f"fighter?id={foe}", {"hp": 1})
        for _ in range(20):
            self.guest.send("completeTurn")
            self.rowan.send("castSpell", srcType=6, srcId=1, targetId=foe)
        self.assertTrue(self.rowan.hear("fightResults")["appliedInjuries"])
        return self.guest.hear("addBuff")

    def test_an_injury_and_its_cure(self):
        self.assertEqual(self.rowan.send("assault")["assaults"]["1"]["status"], True)
        injury = self.injure()
        self.assertGreater(injury["injuryId"], 0)
        known = self.rowan.send("healInfo", nick=self.nick)["injuries"]
        self.assertEqual([wound["id"] for wound in known.values()], [injury["id"]])
        self.assertRefused(self.rowan.send("healInfo", nick="Nobody"))
        self.assertRefused(self.rowan.send("healRequest", nick=self.nick, injuries=[injury["id"]], cost=50))  # he has no tools
        self.rowan.change("Rowan", items={"147": 1}, money={"1": 100000})
        kit = next(item for item in events(self.rowan.send("enter"), "userInfo")[0]["items"].values() if item["itemTplId"] == 147)
        self.rowan.send("itemToSlots", id=kit["id"])
        self.guest.change(self.nick, money={"1": 5000})
        for wrong in ({"injuries": []}, {"injuries": [999]}, {"cost": -1}):
            self.assertRefused(self.rowan.send("healRequest", **{"nick": self.nick, "injuries": [injury["id"]], "cost": 3000, **wrong}))
        self.assertRefused(self.guest.send("acceptHealRequest", nick="Rowan"))
        self.rowan.send("healRequest", nick=self.nick, injuries=[injury["id"]], cost=3000)
        self.assertTrue(self.guest.send("declineHealRequest", nick="Rowan")["status"])
        self.assertRefused(self.guest.send("acceptHealRequest", nick="Rowan"))
        asked = self.rowan.send("healRequest", nick=self.nick, injuries=[injury["id"]], cost=3000)
        self.assertTrue(asked["status"], asked)
        self.assertEqual(self.guest.hear("healRequested")["cost"], 3000)
        cured = self.guest.send("acceptHealRequest", nick="Rowan")
        self.assertEqual((events(cured, "dropBuff")[0]["id"], events(cured, "userInfo")[0]["money"]["1"]), (injury["id"], 2000))

    def test_one_blow_and_a_curse(self):
        self.assertRefused(self.rowan.send("instantKill", botTplId=3))
        killed = self.rowan.send("instantKill", botTplId=1)
        self.assertTrue(events(killed, "areaBotsDead"))
        self.assertRefused(self.rowan.send("instantKill", botTplId=1))
        scroll = next(item for item in events(self.rowan.send("enter"), "userInfo")[0]["items"].values() if item["itemTplId"] == 213)
        self.assertRefused(self.rowan.send("curse", id=scroll["id"], nick="Nobody"))
        self.assertTrue(events(self.rowan.send("curse", id=scroll["id"], nick=self.nick), "itemDrop"))
        self.assertEqual(self.guest.hear("addBuff")["itemTplId"], 213)
        self.assertRefused(self.rowan.send("curse", id=scroll["id"], nick=self.nick))


class QueuesTest(ServerCase):
    def test_a_battle(self):
        heroes = [self.client(), self.client()]
        for hero in heroes:
            hero.come_in()
            hero.nick = events(hero.send("enter"), "userInfo")[0]["nick"]
            hero.change(hero.nick, level=6)
            hero.change(hero.nick, hp=1000)
        one, other = heroes
        queues = one.send("getQueuesInfo")["queueList"]
        self.assertEqual(queues["2"]["teamInfo"]["5"], {"1": 0, "2": 0})
        self.assertRefused(one.send("queueJoin", queueTplId=2))
        self.assertRefused(one.send("queueJoin", queueTplId=99))
        self.assertEqual(events(one.send("queueJoin", queueTplId=2, team=1), "queueUpdated")[0]["teamId"], 1)
        self.assertRefused(one.send("queueJoin", queueTplId=2, team=2))
        self.assertTrue(events(one.send("queueDecline", id=2), "queueDeclined"))
        one.send("queueJoin", queueTplId=2, team=1), other.send("queueJoin", queueTplId=2, team=2)
        one.heard.clear()
        one.forward(181)
        one.hear("queueDeclined", id=2)
        self.assertGreater(one.hear("queueInfo", id=2)["startTime"], queues["2"]["startTime"])
        state = one.hear("fightState")
        self.assertIn(other.nick, [fighter["nick"] for fighter in state["persList"].values()])
        numbers = [fighter["id"] for fighter in state["persList"].values()]
        for number in numbers:
            one.control(f"fighter?id={number}", {"hp": 1})
        for _ in range(10):
            one.forward(15)
            for hero in heroes:
                for number in numbers:
                    hero.send("castSpell", srcType=6, srcId=1, targetId=number)
        self.assertEqual(one.hear("processResults")["type"], "bg")

    def test_an_instance(self):
        hero = self.client()
        hero.rowan()
        hero.send("queueJoin", queueTplId=3)
        self.assertRefused(hero.send("acceptQueueRequest", id=3))
        hero.forward(21)
        hero.hear("queueRequest", id=3)
        opened = hero.send("acceptQueueRequest", id=3)
        self.assertTrue(events(opened, "queueDeclined"))
        hero.send("queueJoin", queueTplId=3)
        hero.forward(21)
        hero.hear("queueRequest", id=3)
        hero.heard.clear()
        hero.forward(61)
        hero.hear("queueDeclined", id=3)


if __name__ == "__main__":
    unittest.main()
