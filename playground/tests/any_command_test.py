"""A few players who press everything, also what their game would never send."""
import os
import random
import traceback
import unittest
from unittest import mock

import tables
from game import check, clock, game
from tests.strict import server

STEPS, SEED = int(os.environ.get("STEPS", 2000)), int(os.environ.get("SEED", 5))
HEROES = ["Rowan", "Juniper", "Bramble", "Pebble"]
JUNK = [None, True, -1, 0, 1, 2, 3, 101, 2**31 - 1, -2**31, 2**40, 10**400, 1.5, float("nan"), float("inf"), "", "1", "\0", "a'; --",
        "{1} %s <b>", "ж" * 5000, b"\0\xff", [], [[]] * 101, {}, {"cnt": -5}, [{"npcItemId": 1, "key": "", "cnt": -3}], {"1": {"2": []}}]
COUNTS = ("cnt", "price", "buyout", "cost", "amount", "game", "real", "seedCnt")


class AnyCommandTest(unittest.TestCase):
    def setUp(self):
        clock.begin_anew("anything")
        game.start(tables.load())
        server.settle()
        self.heroes = [game.by_nick(nick) for nick in HEROES]
        self.known = {}  # name of a member -> the values that the server has told under it
        self.chance = random.Random(SEED)
        for hero in self.heroes:
            hero.level, hero.money = 12, {"1": 100000, "2": 10000}
            self.learn(hero.state())

    def learn(self, told, name=""):
        """What came from the server goes back to it."""
        if isinstance(told, dict):
            for key, value in told.items():
                self.learn(value, key)
                self.learn(key, "id")
        elif isinstance(told, list):
            for value in told:
                self.learn(value, name)
        else:
            told = int(told) if isinstance(told, str) and told.removeprefix("-").isdecimal() else told
            values = self.known.setdefault(name, [])
            if told not in values[-200:]:
                values.append(told)

    def value(self, member):
        """Mostly something that there is, as play needs luck enough."""
        kind, chance = check.fields[self.cmd].get(member, "long"), self.chance
        if chance.random() < 0.02:
            return chance.choice(JUNK)
        if member == "nick":
            return chance.choice(self.heroes).nick
        if member in COUNTS:
            return chance.choice([0, 1, 1, 1, 2, 2, 10, 100, 5000, -1, 2**31 - 1])
        if kind in ("flag", "choice"):
            return chance.random() < 0.5
        if kind in ("longs", "texts"):
            return [chance.randrange(12)] if chance.random() < 0.3 else []
        if kind == "lines":
            line = {"npcItemId": int(chance.choice(list(game.world["npcItems"]))), "key": self.value("key"), "cnt": self.value("cnt")}
            return [line] * chance.choice([0, 1, 1, 2])
        if kind == "id" and self.hero.items and chance.random() < 0.8:
            return chance.choice(list(self.hero.items))
        if kind == "text":
            return chance.choice(self.known.get(member, [])[-20:] + ["", "bag", "belt", "online", "langs", "myLots", "Hello"])
        rows = [key for key in game.world.get(member.removesuffix("Id") + "s", {}) if key.isdecimal()] if member.endswith("Id") else []
        numbers = [value for value in self.known.get(member, [])[-100:] if type(value) is int]
        return int(chance.choice(chance.choice([rows or numbers, numbers, range(10)]) or [0]))

    def sound(self):
        for hero in game.heroes.values():
            self.assertTrue(all(0 <= amount < 2**31 for amount in hero.money.values()), (hero.nick, hero.money))
            for item in hero.items.values():
                counts = item["place"].values() if isinstance(item["place"], dict) else [1]
                self.assertTrue(counts and all(count > 0 for count in counts), item)

    def test_whatever_comes_in(self):
        faults = []
        with mock.patch.object(traceback, "print_exc", lambda: faults.append(traceback.format_exc())):
            for _ in range(STEPS):
                self.hero = self.chance.choice(self.heroes)
                self.cmd = self.chance.choice(list(check.fields))
                members = {member: self.value(member) for member in check.fields[self.cmd] if self.chance.random() < 0.95}
                reply = game.answer(self.hero, {"cmd": self.cmd, **members})  # which is strict
                self.assertEqual(faults, [], (self.hero.nick, self.cmd, members))
                self.learn([reply, *game.told.get(self.hero.id, [])])
                self.sound()
                game.deliver()
                if self.chance.random() < 0.1:
                    clock.forward(self.chance.choice([1, 1, 5, 5, 20, 700]), game.do_due)
                    self.assertEqual(faults, [])


if __name__ == "__main__":
    unittest.main()
