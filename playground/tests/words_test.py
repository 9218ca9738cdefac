"""The world in the players' language."""
import json
import re
import unittest

import words
from tests.client import ServerCase, events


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


if __name__ == "__main__":
    unittest.main()
