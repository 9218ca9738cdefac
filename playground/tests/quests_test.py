import unittest

from tests.client import ServerCase, events
from tests.fight_test import blows


def talk(hero, link, quest, answer=1):
    """Goes to somebody, and gives each time the first answer. Gives the last reply."""
    dialog = events(hero.send("processLink", id=link), "npcDialog")[0]
    offer, npc = dialog["quests"][str(quest)], dialog["npcId"]
    step = hero.send("processQuest", npcId=npc, questId=quest, pointId=offer["pointId"], key=offer["key"], history=True)
    while step["pointId"]:
        choice = step["subpoints"][str(answer)]
        step = hero.send("processQuest", npcId=npc, questId=quest, pointId=step["pointId"], subpointId=choice["subpointId"], key=choice["key"])
    return step


class QuestsTest(ServerCase):
    def setUp(self):
        self.hero = self.client()
        self.hero.come_in()
        self.nick = events(self.hero.send("enter"), "userInfo")[0]["nick"]
        self.hero.change(self.nick, level=3)

    def test_a_letter(self):
        hero = self.hero
        self.assertRefused(hero.send("processQuest", npcId=4, questId=2))  # Ilse isn't here
        talk(hero, 7, 2)
        self.assertEqual(hero.hear("taskInfo")["taskId"], 2)
        self.assertRefused(hero.send("finishTask", taskId=2))
        self.assertRefused(hero.send("buyTaskGoal", taskGoalId=3))
        hero.change(self.nick, areaId=3, items={"242": 0})
        self.assertFalse(events(hero.send("processLink", id=11), "taskGoalInfo"))  # he has lost it
        hero.change(self.nick, items={"242": 1})
        met = hero.send("processLink", id=11)
        self.assertTrue(events(met, "itemDrop"))  # Ilse has it now
        self.assertTrue(events(met, "taskGoalInfo")[0]["reached"])
        self.assertTrue(events(met, "taskInfo")[0]["finish"])
        said = hero.send("processQuest", npcId=4, questId=2, pointId=1, key=events(met, "npcDialog")[0]["quests"]["2"]["key"], history=True)
        self.assertIn("bring the cat", said["text"])  # her answer, and nothing that Tomas said
        self.assertFalse(said["history"])
        self.assertTrue(events(hero.send("finishTask", taskId=2), "taskInfo")[0]["finished"])
        self.assertRefused(hero.send("finishTask", taskId=2))

    def test_who_gives_up_has_no_letter_any_more(self):
        hero = self.hero
        talk(hero, 7, 2)
        self.assertTrue(events(hero.send("cancelTask", taskId=2), "itemDrop"))

    def test_an_old_step_and_a_wrong_key_are_refused(self):
        hero = self.hero
        offer = events(hero.send("processLink", id=7), "npcDialog")[0]["quests"]["2"]
        step = hero.send("processQuest", npcId=2, questId=2, pointId=1, key=offer["key"], history=True)
        about = {"npcId": 2, "questId": 2, "pointId": step["pointId"], "subpointId": 1, "key": step["subpoints"]["1"]["key"]}
        for wrong in ({"key": "x"}, {"pointId": 7}, {"subpointId": 9}, {"subpointId": -1}, {"questId": 1}, {"npcId": 1}):
            self.assertRefused(hero.send("processQuest", **{**about, **wrong}))
        self.assertTrue(hero.send("processQuest", **about)["status"])
        self.assertRefused(hero.send("processQuest", **about))

    def test_daily_work_comes_back(self):
        hero = self.hero
        talk(hero, 10, 3)
        bought = hero.send("processStore", npcId=1, npcItems=[{"npcItemId": 28, "cnt": 2}])
        self.assertEqual(events(bought, "taskGoalInfo")[0]["count"], 2)
        self.assertRefused(hero.send("buyTaskGoal", taskGoalId=4))  # no real money
        hero.change(self.nick, money={"2": 500})
        bought = hero.send("buyTaskGoal", taskGoalId=4)
        self.assertTrue(events(bought, "taskGoalInfo")[0]["reached"])
        loaves = events(bought, "itemInfo")[0]["place"]["bag"]  # the third one has come by itself
        hero.change(self.nick, items={"202": 2})
        self.assertRefused(hero.send("finishTask", taskId=3))  # he has eaten too much
        hero.change(self.nick, items={"202": loaves})
        ended = hero.send("finishTask", taskId=3)
        self.assertEqual(events(ended, "itemInfo")[0]["place"]["bag"], loaves - 3)
        done = events(ended, "taskInfo")[0]
        self.assertEqual((done["finished"], done["finish"]), (True, True))
        hero.hear("userInfo", book=[3])  # Berta's thanks
        hero.change(self.nick, book=[15])
        self.assertEqual(events(hero.send("processLink", id=10), "npcDialog")[0]["quests"], [])
        hero.heard.clear()
        hero.forward(121)
        hero.send("ping")
        self.assertNotIn("taskInfo", [event["evt"] for event in hero.heard])  # it would open over what he does
        again = events(hero.send("processLink", id=10), "taskInfo")[0]
        self.assertEqual(again["goals"]["4"], {"taskGoalId": 4, "count": 0, "reached": False})
        self.assertTrue(events(hero.send("cancelTask", taskId=3), "taskInfo")[0]["finished"])
        self.assertRefused(hero.send("cancelTask", taskId=3))
        hero.change(self.nick, tasks={"3": "ready"})
        self.assertFalse([news for news in events(hero.send("finishTask", taskId=3), "userInfo") if "book" in news])  # he knows more by now


class NewcomerTest(ServerCase):
    def test_in_either_town_somebody_sends_him_to_the_first_quest(self):
        for kind, guide, road in ((1, 7, 1), (2, 11, 4)):
            with self.subTest(kind=kind):
                hero = self.client()
                hero.act("createGuest", kind=kind, gender=1)
                marks = events(hero.send("enter"), "userInfo")[0]["areaLinks"]
                self.assertEqual(marks[str(guide)], 3)  # he is called
                talk(hero, guide, 13)
                hero.send("processLink", id=road)
                talk(hero, 13, 13)
                self.assertTrue(hero.hear("taskInfo", taskId=13, finished=True))
                talk(hero, 13, 1)
                self.assertFalse(hero.hear("taskInfo", taskId=1)["finished"])

    def test_nobody_sends_him_where_he_has_been_or_offers_what_a_phone_cannot_show(self):
        hero = self.client()
        hero.come_in()
        nick = events(hero.send("enter"), "userInfo")[0]["nick"]
        hero.change(nick, tasks={"1": "active"})
        self.assertEqual(events(hero.send("processLink", id=7), "npcDialog")[0]["quests"], [])

    def test_the_ten_errands_can_be_done(self):
        """He knows how to forge, the auction is a shop, too, and what is optional may come last."""
        hero = self.client()
        hero.come_in()
        nick = events(hero.send("enter"), "userInfo")[0]["nick"]
        hero.change(nick, level=4, tasks={"5": "active", "7": "active"}, items={"254": 2}, money={"1": 5000}, areaId=3)
        lot = hero.send("auctionQuery", title="Red draught")["lots"][0]
        self.assertTrue(events(hero.send("auctionBuyout", lotId=lot["id"]), "taskGoalInfo")[0]["reached"])
        hero.send("useRecipe", id=1)
        hero.forward(21)
        self.assertTrue(hero.hear("taskGoalInfo", taskGoalId=17)["reached"])
        for _ in range(4):
            hero.send("attackBot", id=601), hero.send("fightReady")
            blows(hero, -1)
            hero.forward(31)
        self.assertTrue(events(hero.send("processLink", id=28), "taskGoalInfo")[0]["reached"])


if __name__ == "__main__":
    unittest.main()
