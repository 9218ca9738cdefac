"""The server and its tables with the rows of world/extra: worlds that no player should see."""
import json
import unittest

import tables
from files import lay_over
from tests.client import ServerCase

EXTRA = tables.WORLD / "extra"


def world_with(name):
    world = tables.load()
    lay_over(world, json.loads((EXTRA / f"{name}.json").read_text()))
    return world


class HolesTest(ServerCase):
    options = ["--rows", EXTRA / "holes.json"]

    def test_every_hole_is_one(self):
        world, whole = world_with("holes"), tables.load()
        for name, rows in json.loads((EXTRA / "holes.json").read_text()).items():
            for key, row in rows.items():
                with self.subTest(table=name, row=key):
                    self.assertIn(key, whole[name])
                    self.assertEqual(key in world[name], row is not None)

    def test_the_game_goes_on(self):
        rowan = self.client()
        self.assertTrue(rowan.rowan()["items"])
        for command in ({"cmd": "processLink", "id": 7}, {"cmd": "processStore", "npcId": 1}, {"cmd": "getQueuesInfo"}, {"cmd": "auctionQuery"},
                        {"cmd": "useRecipe", "id": 1}, {"cmd": "processLink", "id": 1}, {"cmd": "fightList"}):
            reply = rowan.send(**command)
            self.assertNotEqual(reply.get("error"), "Something went wrong on the server", command)


class CrowdsTest(ServerCase):
    options = ["--rows", EXTRA / "crowds.json"]

    def test_there_is_more_of_everything(self):
        world = world_with("crowds")
        self.assertEqual([len(world[name]) for name in ("recipes", "farmPoints", "tasks", "collections", "reputations")], [300, 400, 1500, 200, 60])
        self.assertGreaterEqual(sum(row["npcId"] == world["settings"]["globalStoreNpc"] for row in world["npcItems"].values()), 3000)

    def test_the_shop_opens(self):
        rowan = self.client()
        rowan.rowan()
        self.assertGreaterEqual(len(rowan.send("processStore", npcId=1)["npcItems"]), 3000)


if __name__ == "__main__":
    unittest.main()
