"""The heroes whom the server plays. Each hears what a player's game would hear, and answers a moment later with the same commands:
what works with them works between two players.

A companion is a class of his name with a method for each event that he cares for. It returns the command that he answers with.
"""
from game import clock, game

THINKS = 2  # seconds


def begin():
    """Those of life.json's heroes who have a class here."""
    for nick, record in game.world["life"]["heroes"].items():
        hero = game.by_nick(nick)
        if hero and record.get("company") in globals():
            game.companions[hero.id] = globals()[record["company"]](hero)


def due_act(number, command):
    game.answer(game.heroes[str(number)], command)


class Companion:
    def __init__(self, hero):
        self.hero = hero

    def hear(self, events):
        for event in events:
            answer = getattr(self, f"on_{event['evt']}", lambda event: None)(event)
            if answer:
                self.say(**answer)

    def say(self, cmd, after=THINKS, **members):
        clock.later(after, "company.act", self.hero.id, {"cmd": cmd, **members})

    # In a fight everybody strikes when it is his turn.

    def on_fightState(self, event):
        return {"cmd": "fightReady"}

    def on_oppNew(self, event):
        if event["persId"] == self.hero.id:
            self.foe = event["id"]

    def on_attackNow(self, event):
        if event["persId"] == self.hero.id:
            return {"cmd": "castSpell", "srcType": game.code("spellSrcType", "personal"), "srcId": "1", "targetId": self.foe}


class Juniper(Companion):
    """Says yes to everything."""

    def on_friendRequest(self, event):
        return {"cmd": "acceptFriendRequest", "nick": event["nick"]}

    def on_partyRequest(self, event):
        return {"cmd": "acceptPartyRequest", "partyId": event["id"]}

    def on_raidRequest(self, event):
        return {"cmd": "acceptRaidRequest", "raidId": event["id"]}

    def on_clanRequest(self, event):
        return {"cmd": "acceptClanRequest", "clanId": event["leader"]["clan"]["id"]}

    def on_healRequested(self, event):
        return {"cmd": "acceptHealRequest", "nick": event["healer"]["nick"]}

    def on_partyItemInfo(self, event):
        return {"cmd": "voteForItem", "itemId": event["id"], "vote": 2} if not event["vote"] and "3" in event["place"] else None

    def on_chatMessage(self, event):
        """Answers who speaks to her alone."""
        sender = event.get("from")
        if event["channel"] == game.code("chatChannel", "user") and sender != self.hero.nick:
            return {"cmd": "sendChatMessage", "msg": "Yes. Of course. When do we start?", "to": [sender], "channel": event["channel"], "lang": event["lang"]}


class Bramble(Companion):
    """Says no to everything."""

    def on_friendRequest(self, event):
        return {"cmd": "declineFriendRequest", "nick": event["nick"]}

    def on_partyRequest(self, event):
        return {"cmd": "declinePartyRequest", "partyId": event["id"]}

    def on_raidRequest(self, event):
        return {"cmd": "declineRaidRequest", "raidId": event["id"]}

    def on_clanRequest(self, event):
        return {"cmd": "declineClanRequest", "clanId": event["leader"]["clan"]["id"]}

    def on_healRequested(self, event):
        return {"cmd": "declineHealRequest", "nick": event["healer"]["nick"]}

    def on_partyItemInfo(self, event):
        return {"cmd": "voteForItem", "itemId": event["id"], "vote": 1} if not event["vote"] and "3" in event["place"] else None
