import unittest

import check_world
import tables


class CheckWorldTest(unittest.TestCase):
    def test_the_world_holds_together(self):
        self.assertEqual(list(check_world.problems(tables.load())), [])

    def test_finds_what_is_broken(self):
        def drop(world, table, key):
            del world[table][key]

        for expected, damage in {
            "no 31 in itemTpls": lambda w: w["npcItems"]["1"].update(itemTplId=31),
            "unknown field tittle": lambda w: w["areas"]["1"].update(tittle="Town"),
            "title is missing": lambda w: w["areas"]["1"].pop("title"),
            "is of the wrong type": lambda w: w["areas"]["1"].update(mapId="1"),
            "more than 32 bits": lambda w: w["itemTpls"]["101"].update(price=1 << 31),
            "no 9 in enum.moneyType": lambda w: w["npcItems"]["1"].update(moneyType=9),
            "same mask": lambda w: w["enum"]["slotMask"].update(ring2=w["enum"]["slotMask"]["ring1"]),
            "no row for dual": lambda w: drop(w, "slots", "3"),
            "weapon type 3": lambda w: drop(w, "skeletons", "4"),
            "bit for itself": lambda w: w["chatChannels"]["2"].update(bit=1),
            "every standType needs a row": lambda w: drop(w, "stands", "3"),
            "no way leads to area 6": lambda w: drop(w, "areaLinks", "26"),
            "its area has no zone well": lambda w: w["areaBots"]["1"].update(zone="well"),
            "no room to walk": lambda w: w["zones"]["moor"][0].update(fills=["10", "00"]),
            "no area object 99": lambda w: w["areaLinks"]["8"].update(clientData="{type:swf, src:99}"),
            "farmSeeds 3: nobody would see it": lambda w: w["farmSeeds"]["3"].pop("clientData"),
            "no front movie": lambda w: w["areaLinks"]["27"].update(clientData="{type:map, src:1}"),
            "no 77 in botTpls": lambda w: w["taskGoals"]["1"].update(hilights="{type:bot, src:77}"),
            "ready has to be 2": lambda w: w["enum"]["farmPointState"].update(ready=1),
            "cond.never is no condition": lambda w: w["itemTpls"]["201"].update(spellRestrict={"func": "cond.never"}),
            "gold=3 is no reward": lambda w: w["tasks"]["1"].update(impactDescription="gold=3"),
            "no page /pages/nowhere": lambda w: w["profs"]["1"].update(link="/pages/nowhere"),
            "nothing for 'Atlantis'": lambda w: w["areas"]["1"].update(title="Atlantis"),
            # What only the server knows
            "no 999 in itemTpls": lambda w: w["life"]["heroes"]["Rowan"]["items"].append({"itemTplId": 999}),
            "no 998 in itemTpls": lambda w: w["life"]["beasts"]["1"]["drops"].update({"998": 5}),
            "there is no Nobody": lambda w: w["life"]["clans"]["1"]["members"].append("Nobody"),
            "Rowan is in the clans 1 and 2": lambda w: w["life"]["clans"]["2"]["members"].append("Rowan"),
            "nothing makes 5 grow": lambda w: drop(w["life"], "goals", "5"),
            "magic that doesn't carry 242": lambda w: w["taskGoals"]["3"].pop("noTeleport"),
            "242 could be thrown away": lambda w: w["itemTpls"]["242"].pop("denyDrop"),
            "there is no step 9": lambda w: w["life"]["talks"]["1"]["active"]["1"]["answers"].update({"Well.": 9}),
            "nothing leads to step 4": lambda w: w["life"]["talks"]["1"]["available"].update({"4": {"says": "Hm.", "answers": {}}}),
            "nothing is known of 1": lambda w: drop(w["life"], "beasts", "1"),
            # Dead ends
            "goals 9: the arrow leads": lambda w: w["taskGoals"]["9"].update(hilights="{type:areaLink, src:12, id:12}"),
            "leads to the shop of 6": lambda w: drop(w, "areaLinks", "37"),
            "npcItems 3: 1 sells 101 already": lambda w: w["npcItems"]["3"].update(itemTplId=101),
            "itemTpls 301: doesn't tell what it does": lambda w: w["life"]["itemEffects"]["301"].update(damage=15),
            "itemTpls 236: doesn't tell where": lambda w: w["itemTpls"]["236"].pop("description"),
            "itemTpls 201: would be used up": lambda w: drop(w["life"]["itemEffects"], "201", "hp"),
            "npcItems 50: costs 10, and is worth 400": lambda w: w["npcItems"]["50"].update(price=10),
            "collections 16: costs 5, and its prize": lambda w: (w["npcItems"]["104"].update(price=2), w["npcItems"]["105"].update(price=3)),
            "nobody has 603": lambda w: drop(w["life"]["beasts"]["6"], "drops", "603"),
            "recipes 1: nobody can learn": lambda w: drop(w["life"], "newcomer", "recipes"),
            "nobody of the levels 11 to 20": lambda w: [w["life"]["heroes"][nick].update(level=1) for nick in ("Kestrel", "Teasel")],
        }.items():
            with self.subTest(expected):
                world = tables.load()
                damage(world)
                found = "\n".join(check_world.problems(world))
                self.assertIn(expected, found)


if __name__ == "__main__":
    unittest.main()
