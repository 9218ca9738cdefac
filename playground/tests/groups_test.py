import unittest

from tests.client import ServerCase, events
from tests.fight_test import blows


class GroupsTest(ServerCase):
    def setUp(self):
        self.one, self.other = self.heroes = [self.client(), self.client()]
        for hero in self.heroes:
            hero.come_in()
            hero.nick = events(hero.send("enter"), "userInfo")[0]["nick"]
            hero.heard.clear()

    def test_friends(self):
        one, other = self.heroes
        self.assertRefused(one.send("acceptFriendRequest", nick=other.nick))
        self.assertRefused(one.send("sendFriendRequest", nick=one.nick))
        self.assertRefused(one.send("sendFriendRequest", nick="Flint"))  # not in the game
        one.send("sendFriendRequest", nick=other.nick)
        self.assertEqual(other.hear("friendRequest")["nick"], one.nick)
        other.send("declineFriendRequest", nick=one.nick)
        self.assertIn("doesn't want", one.hear("chatMessage")["msg"])
        self.assertRefused(other.send("acceptFriendRequest", nick=one.nick))
        one.send("sendFriendRequest", nick=other.nick)
        one.forward(600)  # he doesn't have to hurry
        self.assertEqual(events(other.send("acceptFriendRequest", nick=one.nick), "friendInfo")[0]["nick"], one.nick)
        one.hear("friendInfo", nick=other.nick)
        self.assertRefused(one.send("sendFriendRequest", nick=other.nick))
        other.send("removeFriend", nick=one.nick)
        one.hear("friendRemoved", nick=other.nick)
        one.send("sendFriendRequest", nick="Juniper")
        one.forward(3)
        one.hear("friendInfo", nick="Juniper")
        self.assertEqual(events(one.send("removeAllFriends"), "friendList")[0]["friends"], [])

    def test_who_ask_each_other_are_friends_once(self):
        one, other = self.heroes
        one.send("sendFriendRequest", nick=other.nick), other.send("sendFriendRequest", nick=one.nick)
        for hero, nick in ((other, one.nick), (one, other.nick)):
            self.assertTrue(hero.send("acceptFriendRequest", nick=nick)["status"])
        self.assertEqual(len(events(one.send("enter"), "friendList")[0]["friends"]), 1)

    def test_an_invitation_is_the_partys_not_its_leaders(self):
        one, other = self.heroes
        party = events(one.send("sendPartyRequest", nick=one.nick), "partyInfo")[0]["id"]
        one.send("sendPartyRequest", nick="Juniper")
        one.forward(3)
        one.send("sendPartyRequest", nick=other.nick)
        self.assertTrue(one.send("changePartyLeader", nick="Juniper")["status"])
        self.assertTrue(other.send("acceptPartyRequest", partyId=party)["status"])
        one.other("Juniper", "dissolveParty")

    def test_who_invites_in_vain_is_free_again(self):
        """Also when nobody answers. A fight is no answer: who comes out of it has his minute still."""
        one, other = self.heroes
        ask = {"nick": other.nick}
        for answer in ("declines", "is silent", "comes and goes"):
            with self.subTest(answer):
                party = events(one.send("sendPartyRequest", **ask), "partyInfo")[0]["id"]
                one.heard.clear()
                if answer == "declines":
                    other.send("declinePartyRequest", partyId=party)
                elif answer == "comes and goes":
                    other.send("acceptPartyRequest", partyId=party), other.send("removePartyMember", nick=other.nick)
                else:
                    one.forward(61)
                one.hear("partyDissolved")
        self.assertRefused(one.send("sendPartyRequest", nick="Kestrel"))  # too old, and no reason to found one
        party = events(one.send("sendPartyRequest", **ask), "partyInfo")[0]["id"]
        other.send("attackBot", id=502)
        one.forward(61)
        blows(other, -1)
        self.assertTrue(other.send("acceptPartyRequest", partyId=party)["status"])
        self.assertTrue(one.send("dissolveParty")["status"])

    def test_a_raid(self):
        one, other = self.heroes
        raid = events(one.send("sendRaidRequest", nick=one.nick), "raidInfo")[0]
        one.send("sendRaidRequest", nick=other.nick)
        self.assertEqual(other.hear("raidRequest")["expireTime"], 60)
        self.assertEqual(len(events(other.send("acceptRaidRequest", raidId=raid["id"]), "raidInfo")[0]["members"]), 2)
        one.hear("raidMemberInfo", nick=other.nick)
        self.assertRefused(other.send("removeRaidMember", nick=one.nick))
        self.assertRefused(other.send("dissolveRaid"))
        self.assertTrue(one.send("changeRaidLeader", nick=other.nick)["status"])
        other.hear("raidLeaderChanged", nick=other.nick)
        other.send("dissolveRaid")
        one.hear("raidDissolved")

    def test_who_leads(self):
        one, other = self.heroes
        for kind in ("Party", "Raid"):
            band = events(one.send(f"send{kind}Request", nick=one.nick), f"{kind.lower()}Info")[0]["id"]
            ask = {f"{kind.lower()}Id": band}
            one.send(f"send{kind}Request", nick=other.nick)
            self.assertTrue(other.send(f"decline{kind}Request", **ask)["status"])
            self.assertRefused(other.send(f"accept{kind}Request", **ask))
            one.send(f"send{kind}Request", nick=other.nick), other.send(f"accept{kind}Request", **ask)
            self.assertRefused(one.send(f"change{kind}Leader", nick="Juniper"))
            self.assertRefused(other.send(f"dissolve{kind}"))
            self.assertTrue(one.send(f"change{kind}Leader", nick=other.nick)["status"])
            one.hear(f"{kind.lower()}LeaderChanged", nick=other.nick)
            self.assertRefused(one.send(f"remove{kind}Member", nick=other.nick))
            other.send(f"remove{kind}Member", nick=one.nick)
            one.hear(f"{kind.lower()}Dissolved")
            other.hear(f"{kind.lower()}Dissolved")  # he is alone

    def test_a_party_shares_its_loot(self):
        one, other = self.heroes
        self.assertRefused(one.send("changePartyDropMode", dropMode=3))
        party = events(one.send("sendPartyRequest", nick=one.nick), "partyInfo")[0]
        self.assertRefused(one.send("sendPartyRequest", nick=one.nick))
        self.assertRefused(other.send("acceptPartyRequest", partyId=party["id"]))
        one.send("sendPartyRequest", nick="Bramble"), one.send("sendPartyRequest", nick=other.nick)
        self.assertEqual(other.hear("partyRequest")["nick"], one.nick)
        other.send("acceptPartyRequest", partyId=party["id"])
        one.forward(3)
        self.assertIn("Bramble", one.hear("chatMessage")["msg"])

        self.assertRefused(one.send("changePartyDropMode", dropMode=4))
        one.send("changePartyDropMode", dropMode=3)
        other.hear("partyDropModeChanged", dropMode=3)
        offer = self.fight()
        self.assertEqual((offer["place"], offer["vote"]), ({"3": 1}, 0))
        self.assertEqual(events(other.send("voteForItem", itemId=offer["id"], vote=2), "partyItemInfo")[0]["vote"], 2)
        one.send("voteForItem", itemId=offer["id"], vote=3)
        self.assertRefused(one.send("voteForItem", itemId=offer["id"], vote=2))
        other.heard.clear()
        one.forward(31)
        self.assertEqual(other.hear("itemInfo")["itemTplId"], offer["itemTplId"])
        one.hear("partyItemDrop", id=offer["id"])

        one.send("changePartyDropMode", dropMode=2)
        offer = self.fight()
        self.assertRefused(one.send("dropToPartyMember", itemId=offer["id"], cnt=2, nick=other.nick))
        self.assertTrue(one.send("dropToPartyMember", itemId=offer["id"], cnt=1, nick=other.nick)["status"])
        other.hear("itemInfo")
        one.send("removePartyMember", nick=one.nick)
        other.hear("partyMemberRemoved", nick=one.nick)
        other.hear("partyLeaderChanged", nick=other.nick)
        one.hear("partyDissolved")

    def fight(self):
        """Beats a hen. Gives what the party has found."""
        self.one.heard.clear()
        self.one.send("attackBot", id=501)
        self.one.send("fightReady")
        while not any(event["evt"] == "fightResults" for event in self.one.heard):
            self.one.send("castSpell", srcType=6, srcId=1, targetId=-1)
            self.one.forward(2.1)
            self.one.poll()
        self.other.heard.clear()
        return self.one.hear("partyItemInfo")


if __name__ == "__main__":
    unittest.main()
