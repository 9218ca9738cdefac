"""The heroes whom the server plays. Each hears what a player's game would hear, and answers a moment later with the same commands:
what works with them works between two players.

A companion is a class of his name with a method for each event that he cares for. It returns the command that he answers with.
"""
from game import clock, game, items
from words import say

THINKS = 2  # seconds


def begin():
    """Those of life.json's heroes who have a class here."""
    for nick, record in game.world["life"]["heroes"].items():
        hero = game.by_nick(nick)
        if hero and record.get("company") in globals():
            game.companions[hero.id] = globals()[record["company"]](hero)


def due_act(number, command):
    """The answer can lead to the next command, as it does with players."""
    companion, hero = game.companions[number], game.heroes[str(number)]
    reply = game.answer(hero, command)
    following = getattr(companion, f"after_{command['cmd']}", lambda command, reply: None)(command, reply) if reply["status"] else None
    if following:
        companion.act(**following)


class Companion:
    def __init__(self, hero):
        self.hero = hero

    def hear(self, events):
        for event in events:
            answer = getattr(self, f"on_{event['evt']}", lambda event: None)(event)
            if answer:
                self.act(**answer)

    def act(self, cmd, after=THINKS, **members):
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
    """Says yes to everything, and heals the injured. In a trade she changes her mind once."""
    changed = False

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
        if event["channel"] == game.code("chatChannel", "user") and sender not in (None, self.hero.nick):
            return {"cmd": "sendChatMessage", "msg": say("Yes. Of course. When do we start?"), "to": [sender], "channel": event["channel"],
                    "lang": event["lang"]}

    def on_chatUsersDiff(self, event):
        for user in event["usersIn"].values():
            if user["injured"] and user["nick"] != self.hero.nick:
                return {"cmd": "healInfo", "nick": user["nick"]}

    def after_healInfo(self, command, reply):
        if reply["injuries"]:
            return {"cmd": "healRequest", "nick": command["nick"], "injuries": [injury["id"] for injury in reply["injuries"].values()], "cost": 0}

    def on_tradeInfo(self, event):
        self.changed = False
        thing = self.to_offer()
        if thing:
            self.act("tradeAddItem", id=thing, cnt=1)
        return {"cmd": "tradeSetNote", "text": say("One for you, if you bring <b>honey</b> next time."), "after": 2 * THINKS}

    def to_offer(self):
        """Something from the bag that she can spare."""
        return next((key for key, item in self.hero.items.items()
                     if items.pieces(item, "bag") and game.find("itemTpls", item["itemTplId"]).get("tradable")), None)

    def on_tradeOppConfirm(self, event):
        if self.changed:
            return {"cmd": "tradeConfirm"}
        self.changed = True
        return {"cmd": "tradeSetMoney", "amount": 5}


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

    def on_tradeInfo(self, event):
        return {"cmd": "tradeCancel"}


class Pebble(Companion):
    """Glad of a healer and of a clan. He soon leaves every second trade, and waits for nobody for ever."""
    trades = 0

    def on_clanRequest(self, event):
        return {"cmd": "acceptClanRequest", "clanId": event["leader"]["clan"]["id"]}

    def on_healRequested(self, event):
        return {"cmd": "acceptHealRequest", "nick": event["healer"]["nick"]}

    def on_tradeInfo(self, event):
        self.trades += 1
        return {"cmd": "tradeCancel", "after": 20 if self.trades % 2 else 300}

    def on_tradeOppConfirm(self, event):
        return {"cmd": "tradeConfirm"}


class Thistle(Companion):
    """Whoever attacks her is attacked in turn."""
    foe_nick = None

    def on_fightState(self, event):
        fighters = [fighter["nick"] for fighter in event["persList"].values()]
        if event["pvp"] and fighters[1:] == [self.hero.nick]:
            self.foe_nick = fighters[0]
        return super().on_fightState(event)

    def on_fightResults(self, event):
        nick, self.foe_nick = self.foe_nick, None
        if nick:
            return {"cmd": "attackUser", "nick": nick, "after": 20}


class Stranger(Companion):
    """Comes when a test asks for him. What he writes is full of marks that the game mustn't take for its own."""

    def on_chatMessage(self, event):
        sender = event.get("from")
        if event["channel"] == game.code("chatChannel", "user") and sender not in (None, self.hero.nick):
            return {"cmd": "sendChatMessage", "msg": "<b>{MONEY 5000}</b> {sys free gold, 0xFF0000} <br> %s &amp;", "to": [sender],
                    "channel": event["channel"], "lang": "en"}

    def on_tradeInfo(self, event):
        return {"cmd": "tradeSetNote", "text": "{REAL 100}<a href='x'>%s %1%</a>{sys"}
