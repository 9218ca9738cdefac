import unittest

from tests.client import ServerCase, events

PERSONAL, BELT, BAG, BOOK = 6, 3, 2, 1
FIGHT_TEAM = 8


def blows(client, foe):
    """Strikes until it is over. Gives every cast that was seen, as (who, what it did)."""
    seen = []
    client.heard.clear()
    for _ in range(200):
        client.send("castSpell", srcType=PERSONAL, srcId=1, targetId=foe)
        client.forward(2.1)
        client.poll()
        for event in client.heard:
            if event["evt"] == "cast":
                seen.append((event["persId"], [(part["evt"], part.get("hp")) for part in (event["events"] or {}).values()]))
            if event["evt"] == "fightResults":
                return seen, event
        client.heard.clear()
    raise AssertionError("nobody falls")


class FightCase(ServerCase):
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


class FightTest(FightCase):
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

    def test_a_sickle_skins_what_it_has_beaten(self):
        hero = self.client()
        things = {item["itemTplId"]: item["id"] for item in hero.rowan()["items"].values()}
        sickle = things[145]
        self.assertTrue(hero.send("itemToSlots", id=sickle)["status"])
        hero.change("Rowan", areaId=2)
        hero.change("Rowan", hp=1000)
        self.hunt(hero, 201)
        hero.control("fighter?id=-1", {"hp": 1})
        _, result = blows(hero, -1)
        self.assertEqual((result["toolItemId"], list(result["awards"])), (sickle, ["2"]))
        hero.send("itemToBag", id=sickle, place="slots", cnt=1)
        self.assertRefused(hero.send("skin", id=1))
        hero.send("itemToSlots", id=sickle)
        self.assertEqual(sorted(hero.send("skin", id=1)["items"].values()), [3, 3])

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
        self.assertRefused(hero.send("castSpell", srcType=BELT, srcId=potion["id"], targetId=101))  # it would be wasted
        hero.control("fighter?id=101", {"hp": 50})
        drunk = hero.send("castSpell", srcType=BELT, srcId=potion["id"], targetId=101)
        self.assertEqual((drunk["cnt"], events(drunk, "itemInfo")), (-1, []))
        self.assertRefused(hero.send("itemToBag", id=potion["id"], place="belt", cnt=3))
        self.assertEqual(events(hero.send("enter"), "fightState")[0]["persSelf"]["spellUsedCnt"], {"201": 1})
        hero.heard.clear()
        blows(hero, -1)
        self.assertEqual(events({"events": dict(enumerate(hero.heard))}, "itemInfo")[0]["place"], {"bag": 3, "belt": 2})

    def test_a_draught_from_the_bag(self):
        hero = self.on_the_moor()
        hero.change(hero.nick, items={"201": 2, "202": 3})
        things = {item["itemTplId"]: item["id"] for item in events(hero.send("enter"), "userInfo")[0]["items"].values()}
        self.hunt(hero)
        me = events(hero.send("enter"), "fightState")[0]["persSelf"]["id"]
        hero.control(f"fighter?id={me}", {"hp": 20})
        self.assertFalse(hero.send("useItem", id=things[202], place="bag")["status"])  # nobody eats in a fight
        drunk = hero.send("useItem", id=things[201], place="bag")
        self.assertEqual(events(events(drunk, "cast")[0], "heal")[0]["hp"], 40)
        self.assertEqual(events(drunk, "itemInfo")[0]["place"], {"bag": 1})
        hero.change(hero.nick, items={"203": 1})
        blue = next(item["id"] for item in events(hero.send("enter"), "userInfo")[0]["items"].values() if item["itemTplId"] == 203)
        hero.control(f"fighter?id={me}", {"hp": 20, "mp": 0})
        self.assertTrue(hero.send("castSpell", srcType=BAG, srcId=blue, targetId=me)["status"])
        self.assertFalse(hero.send("useItem", id=things[201], place="bag")["status"])  # dark for a round
        blows(hero, -1)
        left = {item["itemTplId"]: item["place"] for item in events(hero.send("enter"), "userInfo")[0]["items"].values()}
        self.assertEqual((left[201], left[202]), ({"bag": 1}, {"bag": 3}))

    def test_a_duel_of_two_heroes_whom_a_third_watches(self):
        one, other, third = (self.on_the_moor() for _ in range(3))
        self.assertRefused(one.send("attackUser", nick=other.nick))  # too young
        for hero in (one, other):
            hero.change(hero.nick, level=5)
            hero.change(hero.nick, hp=1000)
        state = events(one.send("attackUser", nick=other.nick), "fightState")[0]
        self.assertTrue(state["pvp"])
        one.send("fightReady")
        other.send("fightReady")
        foes = {hero: hero.hear("oppNew")["id"] for hero in (one, other)}
        turns = {hero: bool(self.heard(hero, "attackNow")) for hero in (one, other)}
        self.assertEqual(sorted(turns.values()), [False, True])
        first, second = sorted(turns, key=turns.get, reverse=True)
        self.assertFalse(second.send("castSpell", srcType=PERSONAL, srcId=1, targetId=foes[second])["status"])
        second.change(second.nick, items={"205": 1})
        flask = next(item["id"] for item in events(second.send("enter"), "userInfo")[0]["items"].values() if item["itemTplId"] == 205)
        self.assertEqual(second.send("castSpell", srcType=BAG, srcId=flask, targetId=foes[second])["cnt"], -1)  # at hand in any turn
        first.forward(10)
        for hero in (first, second):  # back after a lost line
            self.assertEqual(round(events(hero.send("enter"), "fightState")[0]["persSelf"]["pairState"]["remained"]), 20)
        self.assertTrue(first.send("completeTurn")["status"])
        self.assertFalse(first.send("completeTurn")["status"])
        second.hear("newRound")
        second.hear("attackNow", persId=foes[first])
        first.forward(31)
        self.assertTrue(first.hear("attackNow", persId=foes[second]))  # the other one was too slow

        side = 2 if second is other else 1
        third.send("attack", fightId=state["id"], team=3 - side)
        third.send("fightReady")
        third.send("sendChatMessage", msg="We two", channel=FIGHT_TEAM)
        self.assertEqual([bool(self.heard(hero, "chatMessage")) for hero in (first, second)], [True, False])
        self.assertFalse(third.send("fightSetObserve", persId=-9)["status"])
        self.assertEqual(events(third.send("fightSetObserve", persId=foes[second]), "obsNew")[0]["pairState"]["opp"]["id"], foes[first])
        self.assertEqual(events(third.send("fightSetTarget", persId=foes[first], team=side), "trgNew")[0]["nick"], second.nick)
        self.assertTrue(third.send("fightSetTarget", persId=0, team=side)["status"])
        first.send("castSpell", srcType=PERSONAL, srcId=2, targetId=foes[first])
        self.assertEqual(third.hear("cast")["targetId"], foes[first])
        third.hear("attackWait", persId=foes[second])
        self.assertEqual(third.send("fightSetObserve", persId=0)["persId"], 0)
        self.assertRefused(third.send("fightUnbind"))
        one.control(f"fighter?id={foes[first]}", {"hp": 1})
        second.send("completeTurn")
        for _ in range(20):  # somebody may dodge
            first.send("castSpell", srcType=PERSONAL, srcId=1, targetId=foes[first])
            second.send("completeTurn")
        self.assertEqual(second.hear("fightResults")["deathCnt"], 1)

    def test_the_turn_after_a_rising_is_a_whole_one_for_both(self):
        heroes = [self.on_the_moor() for _ in range(2)]
        for hero in heroes:
            hero.change(hero.nick, level=5, items={"216": 1})
            hero.change(hero.nick, hp=1000)
        heroes[0].control("seed?value=1")  # who has risen begins
        state = events(heroes[0].send("attackUser", nick=heroes[1].nick), "fightState")[0]["persSelf"]
        rise = next(iter(state["spells"][str(PERSONAL)]))
        for hero in heroes:
            hero.send("fightReady")
        first, second = sorted(heroes, key=lambda hero: bool(self.heard(hero, "attackNow")), reverse=True)
        foe = first.hear("oppNew")["id"]
        while not self.heard(first, "cast") or not any(part.get("death") for part in self.heard(first, "cast")[-1]["events"].values()):
            first.control(f"fighter?id={foe}", {"hp": 1})
            first.forward(10)
            first.send("castSpell", srcType=PERSONAL, srcId=1, targetId=foe)
            second.send("completeTurn")
        for hero in heroes:
            hero.poll()
            hero.heard.clear()
        second.send("castSpell", srcType=PERSONAL, srcId=rise, targetId=foe)
        turns = [(evt, round(event["remained"])) for hero in (first, second) for evt in ("attackNow", "attackWait") for event in self.heard(hero, evt)]
        self.assertEqual(turns, [("attackWait", 30), ("attackNow", 30)])

    def test_whom_nobody_plays_fights_as_soon_as_he_joins(self):
        hero = self.on_the_moor()
        about = {"fightId": hero.other("Quill", "attackUser", nick="Violet")["events"][0]["id"], "assaultId": 0}
        hero.send("attack", team=1, **about)
        hero.send("fightReady")
        self.assertFalse(self.heard(hero, "oppNew"))
        hero.other("Cedar", "attack", team=2, **about)
        self.assertEqual(hero.hear("oppNew")["nick"], "Cedar")

    def heard(self, hero, name):
        hero.poll()
        return [event for event in hero.heard if event["evt"] == name]

    def test_a_dragon_fights_on_when_its_master_has_fallen(self):
        rowan = self.client()
        rowan.rowan()
        rowan.change("Rowan", areaId=2, items={"216": 1})
        rowan.change("Rowan", hp=1000)
        other = self.on_the_moor()
        other.send("attack", fightId=self.hunt(rowan, 401)["id"], team=0)
        called = rowan.send("summonVurodu")
        dragon = called["vuroduPersId"]
        self.assertEqual((called["vurodu"]["ownerId"], events(called, "obsNew")[0]["id"]), (101, dragon))
        self.assertRefused(rowan.send("summonVurodu"))
        self.assertRefused(rowan.send("fightSwitchToVurodu"))
        rowan.control("fighter?id=101", {"hp": 1})
        rowan.send("completeTurn")
        rowan.forward(6)
        rowan.heard.clear()
        self.assertRefused(rowan.send("fightUnbind"))  # the dragon stays
        steered = events(rowan.send("fightSwitchToVurodu"), "persVuroduInfo")[0]
        self.assertEqual((steered["id"], steered["ready"], steered["pairState"]["opp"]["id"]), (dragon, True, -1))
        again = events(rowan.send("enter"), "fightState")[0]
        self.assertEqual((again["persVurodu"]["id"], again["persSelf"]["switchedToVurodu"]), (dragon, True))
        rowan.send("fightSetObserve", persId=-1)
        rowan.send("fightSetTarget", persId=-1, team=2)
        resurrect = next(iter(again["persSelf"]["spells"]["6"]))
        risen = rowan.send("castSpell", srcType=PERSONAL, srcId=resurrect, targetId=101)
        self.assertGreater(events(risen, "resurrect")[0]["hp"], 1)
        self.assertEqual(events(risen, "spellCountChange")[0]["cnt"], -1)
        other.hear("resurrect", targetId=101)  # who isn't near him, and would take him for dead
        again = events(rowan.send("enter"), "fightState")[0]["persSelf"]
        self.assertEqual((again["pairState"]["obs"]["id"], again["pairState"]["trg"]), (-1, [-1]))
        self.assertEqual([source["cnt"] for source in again["spells"][str(BAG)].values() if source["itemTplId"] == 216], [0])
        rowan.control("fighter?id=-1", {"hp": 1})
        rowan.forward(60)
        self.assertEqual(rowan.hear("fightResults")["winnerTeam"], 1)
        self.assertNotIn(216, [item["itemTplId"] for item in events(rowan.send("enter"), "userInfo")[0]["items"].values()])


class LeavingTest(FightCase):
    """What would be in the way of the others."""

    def test_a_trial_as_a_dragon(self):
        rowan = self.client()
        rowan.rowan()
        rowan.change("Rowan", hp=1000)
        self.assertRefused(rowan.send("startTestFight", botTplId=1))
        fight = events(rowan.send("startTestFight", botTplId=21), "fightState")[0]
        self.assertEqual((fight["persSelf"]["switchedToVurodu"], fight["persVurodu"]["botTplId"]), (True, 21))
        rowan.send("fightReady")
        potion = next(iter(fight["persSelf"]["spells"][str(BELT)]))
        rowan.control("fighter?id=101", {"hp": 50})
        self.assertTrue(rowan.send("castSpell", srcType=BELT, srcId=potion, targetId=101)["status"])
        rowan.control("fighter?id=-2", {"hp": 1})
        _, result = blows(rowan, -2)
        self.assertEqual((result["winnerTeam"], result["exp"]), (1, 0))
        self.assertIn(potion, [event["id"] for event in rowan.heard if event["evt"] == "itemInfo"])  # he has it still

    def test_a_dead_man_may_leave(self):
        rowan = self.client()
        rowan.rowan()
        rowan.change("Rowan", areaId=2)
        rowan.change("Rowan", hp=1000)
        other = self.on_the_moor()
        fight = self.hunt(rowan, 401)["id"]
        other.send("attack", fightId=fight, team=0)
        potion = next(key for key, source in events(rowan.send("enter"), "fightState")[0]["persSelf"]["spells"][str(BELT)].items()
                      if source["itemTplId"] == 201)
        rowan.control("fighter?id=101", {"hp": 1})
        rowan.send("castSpell", srcType=BELT, srcId=potion, targetId=101)
        rowan.control("fighter?id=101", {"hp": 1})
        rowan.send("completeTurn")
        for _ in range(5):
            rowan.forward(3)
            rowan.send("completeTurn")
        left = rowan.send("fightUnbind")
        self.assertFalse(events(left, "fightResults")[0]["finish"])
        self.assertEqual(other.hear("persListRemove")["id"], 101)
        self.assertTrue(rowan.send("processLink", id=2)["status"])

        rowan.change("Rowan", areaId=2, hp=1000)  # and may come back, with what he has left
        again = events(rowan.send("attack", fightId=fight, team=0), "fightState")[0]["persSelf"]
        self.assertEqual((again["spellUsedCnt"], again["spells"][str(BELT)][potion]["cnt"]), ({"201": 1}, 2))
        gust = {"srcType": BOOK, "srcId": 304, "targetId": -1}
        self.assertFalse(rowan.send("castSpell", **gust)["status"])  # he isn't there yet
        rowan.send("fightReady")
        self.assertTrue(events(rowan.send("castSpell", **gust), "cast"))  # from the reserve, at somebody else's opponent
        other.control("fighter?id=-1", {"hp": 1})
        blows(other, -1)
        self.assertGreater(rowan.hear("fightResults", finish=True)["dmg"], 0)


class SpellsTest(ServerCase):
    rows = {"life": {"itemEffects": {"301": {"damage": 1}, "303": {"buff": 60, "costs": {"1": 0.5}, "immune": 4, "skills": {"agility": -1000}},
                                     "231": {"mount": 1}, "201": {"hp": 40}}},
            "botTpls": {"4": {"skills": {"maxHp": 100000, "strength": 10}}}, "mountTpls": {"1": {"skills": {"mountMaxHp": 1}}}}

    def test_a_rider_and_his_spells(self):
        hero = self.client()
        state = hero.rowan()
        whistle = next(item["id"] for item in state["items"].values() if item["itemTplId"] == 231)
        self.assertTrue(hero.send("useItem", id=whistle, place="bag")["status"])
        hero.change("Rowan", areaId=2)
        hero.change("Rowan", hp=1000)
        me = events(hero.send("attackBot", id=401), "fightState")[0]["persSelf"]
        self.assertEqual((me["mount"]["hp"], [effect["type"] for effect in me["effects"].values()]), (1, ["mounts"]))
        hero.send("fightReady")
        self.assertFalse(hero.send("castSpell", srcType=BOOK, srcId=303, targetId=101)["status"])  # nothing to heal
        hero.control("fighter?id=101", {"hp": 50})
        blessed = hero.send("castSpell", srcType=BOOK, srcId=303, targetId=101)
        self.assertEqual((events(blessed, "spellCost")[0]["k"], events(blessed, "cast")[0]["mastery"]), (0.5, 1))
        effect, = events(events(blessed, "cast")[0], "effAdd")
        self.assertEqual(effect["immuns"], 4)
        hero.control("fighter?id=101", {"mp": 1})  # for half the price
        self.assertEqual(events(hero.send("castSpell", srcType=BOOK, srcId=301, targetId=-1), "cast")[0]["mp"], -1)
        hero.send("completeTurn")
        hero.forward(3)
        blow = hero.hear("cast", persId=-1)["events"]
        self.assertEqual([(event["evt"], event.get("mountHp"), event.get("mountDeath")) for event in blow.values()],
                         [("damage", -1, True), ("effDrop", None, True)])
        hero.forward(60)
        self.assertEqual(hero.hear("spellCost")["k"], 1)
        hero.hear("effDrop", id=effect["id"])

    def test_a_rod_lasts_as_long_as_its_charges(self):
        hero = self.on_the_hunt()
        hero.change("Rowan", items={"209": 2})
        rods = {item["charge"]: item["id"] for item in events(hero.send("enter"), "userInfo")[0]["items"].values() if item["itemTplId"] == 209}
        self.assertEqual(sorted(rods), [6, 10])  # a new one is full
        struck = hero.send("castSpell", srcType=BAG, srcId=rods[6], targetId=-1)
        self.assertEqual((struck["cnt"], events(struck, "itemInfo")), (0, []))
        rods = {item["charge"] for item in events(hero.send("enter"), "userInfo")[0]["items"].values() if item["itemTplId"] == 209}
        self.assertEqual(rods, {5, 10})

    def on_the_hunt(self):
        hero = self.client()
        hero.rowan()
        hero.change("Rowan", areaId=2)
        hero.change("Rowan", hp=1000)
        hero.send("attackBot", id=401), hero.send("fightReady")
        return hero

    def test_a_spell_rests_as_long_as_it_says(self):
        hero, casts = self.on_the_hunt(), []
        for _ in range(3):
            hero.control("fighter?id=101", {"mp": 10, "hp": 100})
            casts.append(hero.send("castSpell", srcType=BOOK, srcId=301, targetId=-1)["status"])
            hero.send("completeTurn")
            hero.forward(3)
        self.assertEqual(casts, [True, False, True])

    def test_spells_that_come_back(self):
        hero = self.on_the_hunt()
        for _ in range(200):
            hero.control("fighter?id=101", {"mp": 10, "hp": 100})
            for cast in events(hero.send("castSpell", srcType=BOOK, srcId=301, targetId=-1), "cast"):
                if "reflect" in cast:
                    self.assertEqual(events(cast, "damage")[0]["targetId"], 101)
                    return
            hero.send("completeTurn")
            hero.forward(3)
        self.fail("none has come back")


if __name__ == "__main__":
    unittest.main()
