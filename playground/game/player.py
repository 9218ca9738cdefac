"""A hero: plain data, and how he is told to himself and to others.

Each member has the name that it has on the wire, where it goes there. Maps have texts as keys, as everything that lasts.
"""
import base64
import copy

import amf3
from game import clock, fight_rules, game, keep

HEALS, RESTS = 300, 600  # seconds from nothing to full
LIMIT = (1 << 31) - 1
HEAD = 8192  # the mask of its slot

BLANK = {
    "id": 0, "nick": "", "kind": 1, "gender": 1, "shard": "mobile", "level": 1, "exp": 0, "honor": 0, "honor2": 0,
    "areaId": 0, "money": {"1": 0, "2": 0}, "attrs": {}, "outward": {}, "mode": {"langs": 0}, "customData": {},
    "hpT0": 0, "agilT0": 0, "instAgilT0": 0,  # since when it grows again
    "online": False, "visits": 0, "entered": 0, "registerTime": 0, "invis": False, "botTplId": 0,
    "items": {}, "buffs": {}, "mounts": [], "autoUseItemTpls": [], "houses": {}, "npcItemGroups": {},
    "book": [], "recipes": {}, "collections": {}, "dragon": {}, "instantKillTime": 0,
    "tasks": {}, "friends": [], "partyId": "", "raidId": "", "clanId": 0, "fightId": "", "fightLink": 0, "gag": {}, "kills": {}, "requests": [],
    "activeFarmProf": 0, "profChangeCnt": 0, "moneyBonus": {}, "dailyBonus": {}, "onlineBonus": {}, "userTracking": {},
}

clans = keep.table("clans")


class Player:
    def __init__(self, **data):
        vars(self).update(copy.deepcopy(BLANK), **data)

    def hear(self, evt, /, **members):
        """He gets to know of something, if he is in the game. The members of an event called "from" come in a dict."""
        game.told.setdefault(self.id, []).append({"evt": evt, **members})

    def ignores(self, other):
        """His game keeps the list here, and itself hides words, friendships and invitations."""
        try:
            return other.nick in amf3.decode(base64.b64decode(self.customData.get("ignoreList", "")))
        except (ValueError, TypeError):
            return False

    # What he is worth

    def skills(self):
        """What he can by himself, with what he wears and what works on him."""
        skills = fight_rules.skills(self.level)
        worn = [item["itemTplId"] for item in self.items.values() if item["place"] == "slots" and not item.get("broken")]
        for article in worn + [buff["itemTplId"] for buff in self.buffs.values()]:
            for name, value in game.find("itemTpls", article).get("skills", {}).items():
                skills[name] = max(0, skills.get(name, 0) + value)
        return skills

    def trend(self):
        """His class: what most of his clothes are made for."""
        trends = [game.find("itemTpls", item["itemTplId"]).get("trend", 0) for item in self.items.values() if item["place"] == "slots"]
        return max(sorted(set(trends) - {0}), key=trends.count, default=0)

    def rank(self, table="ranks", honor="honor", cap="rankCap"):
        highest = game.find("levels", self.level).get(cap, LIMIT)
        return max((row["rank"] for row in game.world[table].values() if row["honor"] <= getattr(self, honor) and row["rank"] <= highest), default=0)

    def rank2(self):
        return self.rank("ranks2", "honor2", "rank2Cap")

    # Health and stamina grow by themselves: the game works the current value out of when they were nothing and will be full.

    def hp(self):
        return int(self.max_hp() * min(1, max(0, (clock.now() - self.hpT0) / HEALS)))

    def max_hp(self):
        return int(self.skills()["maxHp"])

    def set_hp(self, hp):
        self.hpT0 = clock.now() - HEALS * min(1, max(0, hp / self.max_hp()))

    def hp_times(self):
        return {"hpT0": self.hpT0, "hpT1": self.hpT0 + HEALS}

    def stamina(self):
        return self.skills()["maxAgil"] * min(1, max(0, (clock.now() - self.agilT0) / RESTS))

    def tire(self, effort):
        self.agilT0 = clock.now() - RESTS * max(0, self.stamina() - effort) / self.skills()["maxAgil"]

    def stamina_times(self):
        return {"agilT0": self.agilT0, "agilT1": self.agilT0 + RESTS}

    # Money: {"1": coins, "2": hundredths of real money}

    def can_pay(self, price, asked=None):
        """Checks, and changes nothing. asked: whose command it is, if not his own."""
        if any(amount < 0 or self.money[kind] < amount for kind, amount in price.items()):
            raise game.Refused("You can't afford this") if asked in (None, self) else game.Refused("{nick} can't afford this", nick=self.nick)

    def can_hold(self, gain):
        if any(self.money[kind] + amount > LIMIT for kind, amount in gain.items()):
            raise game.Refused("Nobody can carry so much money")

    def pay(self, price):
        self.can_pay(price)
        self.earn({kind: -amount for kind, amount in price.items()})

    def earn(self, gain):
        """Whoever asks for it is refused before, by can_hold; what comes by itself stops at what fits."""
        for kind, amount in gain.items():
            self.money[kind] = min(LIMIT, self.money[kind] + amount)
        self.hear("userInfo", money=self.money)

    # What is told

    def looks(self):
        """As he stands there: himself, or the beast whose shape he has taken."""
        return {"botTplId": self.botTplId} if self.botTplId else {"botTplId": 0, "outward": self.outward, "gender": self.gender}

    def parts(self):
        """What can be seen of his clothes: template -> slot."""
        hidden = HEAD if self.mode.get("noHelmet") else None
        return {str(item["itemTplId"]): item["slot"] for item in self.items.values()
                if item["place"] == "slots" and item["slot"] != hidden}

    def clan(self):
        clan = clans.get(str(self.clanId), {})
        return {key: clan[key] for key in ("id", "kind", "level", "title", "icon", "picture") if key in clan}

    def summary(self):
        """As others see him."""
        gag = {**self.gag, "reason": 0} if self.gag else {}
        return {"id": self.id, "nick": self.nick, "level": self.level, "rank": self.rank(), "rank2": self.rank2(), "gender": self.gender,
                "kind": self.kind, "trend": self.trend(), "gag": gag, "clan": self.clan(), "online": self.online, "areaId": self.areaId,
                "injured": any(buff.get("injuryId") for buff in self.buffs.values()), **self.hp_times(), "maxHp": self.max_hp(),
                "partyId": self.partyId, "raidId": self.raidId, "fightId": self.fightId,
                "noAssaulted": self.level < game.world["settings"]["minAssaultLevel"]}

    def profile(self):
        """What everybody may know of him."""
        worn = {key: item for key, item in self.items.items() if item["place"] in ("slots", "vurodu")}
        return {**self.summary(), "items": worn, "buffs": self.buffs, "parts": self.parts(), "honor": self.honor, "registerTime": self.registerTime,
                "lastLoginTime": self.entered or self.registerTime, "outward": self.outward, **({"botTplId": self.botTplId} if self.botTplId else {}),
                "collections": self.collections, "skills": self.skills(), "langs": self.mode["langs"], "vurodu": self.dragon}

    def state(self):
        """Everything, as he is told when he enters; each subject adds its own."""
        about = self.summary()
        for key in ("gag", "clan", "online", "injured", "partyId", "raidId", "fightId", "noAssaulted"):
            del about[key]
        state = {**about, **self.stamina_times(), "instAgilT0": int(self.instAgilT0), "instAgilT1": int(self.instAgilT0 + RESTS), "exp": self.exp,
                 "honor": self.honor, "honor2": self.honor2, "money": self.money, "attrs": self.attrs, "skills": self.skills(), "parts": self.parts(),
                 "outward": self.outward, "invis": self.invis, "mode": self.mode, "customData": self.customData,
                 "gag": self.gag, "botTplId": self.botTplId}
        if self.visits > 1:
            state["userState"] = True
        for more in game.ask("state", self):
            state.update(more)
        return state
