import unittest

from tests.client import ServerCase, events

PERSONAL, BELT, BOOK = 6, 3, 1


def blows(client, foe):
    """Strikes until it is over. Gives every cast that was seen, as (who, what it did)."""
    seen = []
    client.heard.clear()
    while True:
        client.send("castSpell", srcType=PERSONAL, srcId=1, targetId=foe)
        client.forward(2.1)
        client.poll()
        for event in client.heard:
            if event["evt"] == "cast":
                seen.append((event["persId"], [(part["evt"], part.get("hp")) for part in (event["events"] or {}).values()]))
            if event["evt"] == "fightResults":
                return seen, event
        client.heard.clear()


class FightTest(ServerCase):
    def setUp(self):
        self.client().forward(40)  # so that all beasts are back

    def on_the_moor(self):
        client = self.client()
        client.come_in()
        client.nick = events(client.send("enter"), "userInfo")[0]["nick"]
        client.send("processLink", id=1)
        client.heard.clear()
        return client

    def hunt(self, client, bot=101):
        bots = client.send("attackBot", id=bot)
        self.assertEqual([event["evt"] for event in bots["events"].values()][:2], ["areaBots", "fightState"])
        ready = client.send("fightReady")
        self.assertEqual([event["evt"] for event in ready["events"].values()], ["oppNew", "attackNow", "pairChange"])
        return events(bots, "fightState")[0]

    def test_a_newcomer_beats_a_wolf(self):
        hero = self.on_the_moor()
        state = self.hunt(hero)
        self.assertEqual(state["persSelf"]["nick"], hero.nick)
        self.assertRefused(hero.send("processLink", id=2))  # not out of a fight
        wrong = hero.send("castSpell", srcType=PERSONAL, srcId=1, targetId=-7)
        self.assertEqual((wrong["status"], wrong.get("error")), (False, None))  # too late taps open no window
        _, result = blows(hero, -1)
        self.assertEqual((result["winnerTeam"], result["finish"], result["killCnt"]), (1, True, 1))
        hero.hear("areaBotsDead")
        hero.forward(31)
        self.assertEqual(list(hero.hear("areaBots")["bots"]), ["101"])
        self.assertRefused(hero.send("skin", id=7))
        self.assertTrue(hero.send("skin", id=1)["items"])

    def test_chance_can_be_had_again(self):
        hero, fights = self.client(), []
        hero.rowan()
        hero.change("Rowan", areaId=2)
        for bot in (102, 103):
            hero.control("seed?value=7")
            hero.change("Rowan", hp=1000)
            self.hunt(hero, bot)
            fights.append(blows(hero, -1)[0])
        self.assertEqual(*fights)

    def test_two_heroes_fight_the_same_beast_and_one_comes_back_after_a_lost_line(self):
        one, other = self.on_the_moor(), self.on_the_moor()
        state = self.hunt(one, 201)
        other.poll()
        self.assertEqual(other.hear("areaBots")["bots"]["201"]["fightId"], state["id"])
        listed = other.send("fightList")["fights"]
        self.assertIn(state["id"], listed)
        self.assertTrue(other.send("attack", fightId=state["id"], team=0)["status"])
        self.assertEqual(one.hear("persListChange")["nick"], other.nick)
        ready = other.send("fightReady")
        self.assertEqual([event["evt"] for event in ready["events"].values()], ["attackWait", "pairChange"])
        again = events(one.send("enter"), "fightState")[0]
        self.assertEqual((again["persSelf"]["ready"], again["persSelf"]["pairState"]["opp"]["id"]), (True, -1))

    def test_things_of_the_belt_are_used_up_at_the_end(self):
        hero = self.client()
        hero.rowan()
        hero.change("Rowan", areaId=2)
        potion = next(item for item in events(hero.send("enter"), "userInfo")[0]["items"].values() if item["itemTplId"] == 201)
        hero.heard.clear()
        self.hunt(hero, 102)
        drunk = hero.send("castSpell", srcType=BELT, srcId=potion["id"], targetId=101)
        self.assertEqual((drunk["cnt"], events(drunk, "itemInfo")), (-1, []))
        blows(hero, -1)
        self.assertEqual(events({"events": dict(enumerate(hero.heard))}, "itemInfo")[0]["place"], {"bag": 3, "belt": 2})


if __name__ == "__main__":
    unittest.main()
