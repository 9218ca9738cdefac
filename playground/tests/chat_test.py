import unittest

from tests.client import ServerCase, events

USER, AREA, TRADE, CLAN = 1, 2, 3, 4


class ChatTest(ServerCase):
    def setUp(self):
        self.heroes = []
        for _ in range(2):
            hero = self.client()
            hero.come_in()
            hero.nick = events(hero.send("enter"), "userInfo")[0]["nick"]
            self.heroes.append(hero)

    def heard(self, hero, text):
        hero.poll()
        return [event for event in hero.heard if event["evt"] == "chatMessage" and event["msg"] == text]

    def test_who_hears_what(self):
        one, other = self.heroes
        said = events(one.send("sendChatMessage", msg="<b>Hello</b> & {sys x}", to=[], channel=AREA, lang="en"), "chatMessage")[0]
        self.assertEqual((said["msg"], said["from"]), ("<b>Hello</b> & {sys x}", one.nick))
        self.assertTrue(self.heard(other, said["msg"]))
        other.send("processLink", id=1)
        one.send("sendChatMessage", msg="here", channel=AREA)
        one.send("sendChatMessage", msg="anywhere", channel=TRADE, lang="de")
        one.send("sendChatMessage", msg="psst", channel=USER, to=[other.nick])
        self.assertEqual([bool(self.heard(other, text)) for text in ("here", "anywhere", "psst")], [False, True, True])
        self.assertEqual(list(self.heard(other, "psst")[0]["to"].values()), [f"{other.nick}:1"])
        other.send("setMode", mode="langs", toggle=2)
        one.send("sendChatMessage", msg="Guten Tag", channel=TRADE, lang="de")
        other.send("setMode", mode="chatPersonal", toggle=True)
        one.send("sendChatMessage", msg="Good day", channel=TRADE, lang="en")
        one.send("sendChatMessage", msg="You!", channel=TRADE, lang="en", to=[other.nick])
        self.assertEqual([bool(self.heard(other, text)) for text in ("Guten Tag", "Good day", "You!")], [False, False, True])
        for wrong in ({"msg": " ", "channel": AREA}, {"msg": "x", "channel": 9}, {"msg": "x", "channel": CLAN}, {"msg": "x", "channel": USER, "to": ["Nobody"]},
                      {"msg": "x", "channel": [1]}, {"msg": 5, "channel": AREA}):
            self.assertRefused(one.send("sendChatMessage", **wrong))

    def test_silence(self):
        one, other = self.heroes
        one.change(one.nick, gag={"period": 60, "reason": "Shouting"})
        self.assertEqual(one.hear("gagSet")["reason"], "Shouting")
        self.assertRefused(one.send("sendChatMessage", msg="But", channel=AREA))
        one.forward(61)
        one.hear("gagUnset")
        self.assertTrue(one.send("sendChatMessage", msg="But", channel=AREA)["status"])

    def test_records_of_others(self):
        one, other = self.heroes
        self.assertEqual(one.send("getUserPubData", nick=other.nick)["online"], True)
        self.assertEqual(one.send("getUserPubData", nick="Flint")["online"], False)
        self.assertTrue(one.send("getUserFullPubData", nick="Juniper")["items"])
        self.assertTrue(one.send("complain", type="rude", msg="x", channel=AREA, msgTime=5.5, key="m1", lang="en", **{"from": other.nick})["status"])
        for command in ("getUserPubData", "getUserFullPubData"):
            self.assertRefused(one.send(command, nick="Nobody"))
        self.assertRefused(one.send("complain", **{"from": "Nobody"}))


if __name__ == "__main__":
    unittest.main()
