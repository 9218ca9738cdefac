"""The world in the players' language."""
import http.client
import json
import re
import unittest

import words
from tests.client import ServerCase, events
from tests.fight_test import blows


class WordsTest(unittest.TestCase):
    def test_translations_keep_values_marks_and_links(self):
        """A place may be left out where the language has one word for all that could stand there."""
        marks = re.compile(r"%s|</?b>|\{sys|#\w+")
        places = re.compile(r"\{(\w+)\}")
        for english, others in json.loads((words.HERE / "words.json").read_text()).items():
            for other in others:
                with self.subTest(english):
                    self.assertTrue(other.strip())
                    self.assertEqual(marks.findall(other), marks.findall(english))
                    self.assertEqual({*places.findall(other)} | {"band"}, {*places.findall(english)} | {"band"})


class GermanTest(ServerCase):
    options = ["--language", "de"]

    def test_people_refusals_and_tables(self):
        hero = self.client()
        hero.come_in(), hero.send("enter")
        offer = events(hero.send("processLink", id=7), "npcDialog")[0]["quests"]["13"]
        self.assertEqual(offer["title"], "Jemand, der zählen kann")
        talk = hero.send("processQuest", npcId=2, questId=13, pointId=1, key=offer["key"], history=True)
        self.assertEqual(talk["subpoints"]["1"]["text"], "Ich gehe zu ihm.")
        self.assertEqual(hero.send("tradeStart", nick="Flint")["error"], "Flint ist nicht im Spiel")
        self.assertIn("Ebereschenfurt".encode(), hero.request("/tables/areas.amf", method="GET"))

    def test_pages(self):
        hero = self.client()
        for page, text in {"levels": "<dt>Stufe 2<dd>Stufe 2, 100 Erfahrung", "bot/2": "Graue Mutter", "clan/Die%20Ebereschenwache": "<dt>Juniper"}.items():
            with self.subTest(page):
                self.assertIn(text, hero.request(f"/pages/{page}", method="GET").decode())
        hero.come_in(), hero.send("enter")
        fight = events(hero.send("attackBot", id=501), "fightState")[0]["id"]
        blows(hero, -1)
        self.assertIn("<dt>Huhn", hero.request(f"/pages/fight/{fight}", method="GET").decode())
        for page in ("nothing", "fight/f99", "bot/99", "clan/Nobody"):
            with self.subTest(page), self.assertRaises(http.client.HTTPException):
                hero.request(f"/pages/{page}", method="GET")


if __name__ == "__main__":
    unittest.main()
