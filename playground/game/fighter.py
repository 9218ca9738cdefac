"""One of those who fight: a hero, a beast or a dragon. What the others see of him, and what he sees himself."""
from game import clock, fight_rules, game, items, life

# What counts for the whole fight, also for who leaves it and comes back
RECORD = ("used", "learned", "casts", "round", "cooldowns", "dragon", "dmg", "kills", "killed", "deaths")
BODIES = {"body": "derm", "leftHand": "body", "rightHand": "body"}


class Fighter:
    def __init__(self, number, team, nick, level, skills, **more):
        self.id, self.team, self.nick, self.level, self.skills = number, team, nick, level, dict(skills)
        self.maxHp = self.hp = int(skills.get("maxHp", 1))
        self.maxMp = int(skills.get("maxMana", 0))
        self.mp = self.maxMp // 2
        self.player, self.botTplId, self.vurodu, self.ownerId, self.areaBot = None, 0, 0, 0, 0
        self.kind, self.gender = 0, 1
        self.opp, self.active, self.ready, self.round, self.stance, self.until = None, False, False, 0, 0, 0
        self.effects, self.cooldowns, self.costs, self.mount = {}, {}, {}, {}
        self.watched, self.targets, self.dragon, self.steers = None, {}, None, False
        self.dmg, self.kills, self.deaths, self.killed, self.used, self.left = 0, 0, 0, [], {}, False
        self.learned, self.casts = {}, {}  # attr -> points; template -> how often he has used it
        vars(self).update(more)

    @property
    def dead(self):
        return self.hp <= 0

    @property
    def out(self):
        """He does nothing more in this fight, unless he rises or steers."""
        return self.dead or self.left or self.steers

    @property
    def stunned(self):
        return any(effect["type"] == "stuns" for effect in self.effects.values())

    @property
    def free(self):
        """He waits for an opponent."""
        return self.ready and not self.dead and not self.opp and not self.left

    def remained(self):
        """So long the turn lasts, whoever of the two has it."""
        return max(0, max(one.until for one in (self, self.opp) if one) - clock.now())

    # What is told of him

    def row(self):
        """From afar."""
        about = {"id": self.id, "team": self.team, "nick": self.nick, "level": self.level, "kind": self.kind, "dead": int(self.dead),
                 "state": self.state()}
        if self.botTplId:
            about.update(bot=1, botTplId=self.botTplId)
        if self.vurodu:
            about.update(vurodu=1, ownerId=self.ownerId)
        if self.player and not self.vurodu:
            about.update(rank=self.player.rank(), rank2=self.player.rank2(), clan=self.player.clan())
        return about

    def state(self):
        """Health and mana in hundredths."""
        return -(-100 * self.hp // self.maxHp) | (100 * self.mp // self.maxMp if self.maxMp else 0) << 7

    def full(self):
        """From near."""
        about = {**self.row(), "gender": self.gender, "hp": self.hp, "maxHp": self.maxHp, "mp": self.mp, "maxMp": self.maxMp, "ready": self.ready,
                 "active": int(self.active), "round": self.round, "stand": self.stance, "effects": self.effects, "sounds": BODIES}
        del about["state"]
        if self.mount:
            about["mount"] = {key: self.mount[key] for key in ("id", "hp", "weapon")}
        if self.player and not self.vurodu:
            about.update(outward=self.player.outward, parts=self.player.parts(), botTplId=self.player.botTplId)
        return about

    def own(self):
        """What only his player knows."""
        return {**self.full(), "haveVurodu": bool(self.player.dragon), "summonedVuroduId": self.dragon.id if self.dragon else 0,
                "switchedToVurodu": self.steers, "spells": self.spells(), "spellCosts": self.costs, "spellCd": self.cooldowns,
                "spellUsedCnt": self.casts, "nextStands": self.next_stands(), "dmg": self.dmg, "statKilledUsers": self.kills,
                "pairState": self.pair_state()}

    def next_stands(self):
        """Source of a blow -> the stance that it is struck from."""
        return {str(stance): stance for stance in (fight_rules.ATTACK, fight_rules.DEFEND, fight_rules.MAGIC)}

    def pair_state(self):
        state = {"active": self.active, "remained": self.remained()}
        if self.opp:
            state["opp"] = self.opp.full()
        if self.watched:
            state["obs"] = {**self.watched.full(), "pairState": {"opp": self.watched.opp.full()} if self.watched.opp else {}}
        if any(self.targets.values()):
            state["trg"] = [target.id for target in self.targets.values() if target]
        return state

    # What he can cast

    def spells(self):
        """Kind of source -> source -> what it is."""
        sources = {}
        for name, code in game.world["fightConst"]["spellSrcType"].items():
            found = self.sources(name)
            if found:
                sources[str(code)] = {key: {"srcType": code, "srcId": int(key), "itemTplId": article, "cnt": count}
                                      for key, (article, count) in found.items()}
        return sources

    def sources(self, name):
        """Source -> (template, pieces) of the book, the bag, a belt, or what he can by himself. 0 pieces: all used up."""
        if name == "book":
            articles = [game.find("spells", spell).get("itemTplId", 0) for spell in self.player.book]
            return {str(article): (article, 1) for article in articles}
        if name == "personal":
            rows = game.world["personalSpells"].values()
            return {str(row["code"]): (row["itemTplId"], self.count(row)) for row in rows if self.count(row)}
        return {key: (item["itemTplId"], items.pieces(item, name) - self.used.get((key, name), 0)) for key, item in self.player.items.items()
                if items.pieces(item, name) and game.find("itemTpls", item["itemTplId"]).get("fightUsable")}

    def count(self, row):
        """To rise again somebody needs the thing that does it."""
        if row.get("code") != game.code("spellPersonalId", "resurrect"):
            return 1
        return sum(count for article, count in self.sources("bag").values() if article == row["itemTplId"])

    def use(self, key, place, pieces=1):
        """So many less. They leave his bag at the end."""
        self.used[key, place] = self.used.get((key, place), 0) + pieces


def ashes():
    """How somebody rises again: a row of personalSpells."""
    return next(iter(game.rows("personalSpells", code=game.code("spellPersonalId", "resurrect")).values()), {"itemTplId": 0})


def hero(player, team, before=None):
    """He comes with the health that he has. before: himself, when he had left this fight."""
    fighter = Fighter(player.id, team, player.nick, player.level, player.skills(), player=player, kind=player.kind, gender=player.gender,
                      **({name: getattr(before, name) for name in RECORD} if before else {}))
    fighter.hp = max(1, player.hp())
    ride = next((row for row in [game.find("itemTpls", buff["itemTplId"]) for buff in player.buffs.values()] if row.get("mountId")), None)
    if ride:
        harness = [game.find("itemTpls", item["itemTplId"]) for item in player.items.values() if item["place"] == f"mount_{ride['mountId']}"]
        strength = int(sum(row.get("skills", {}).get("mountMaxHp", 0) for row in [game.find("mountTpls", ride["mountId"]), *harness])) or 50
        number = life.number("effect")
        armed = any(row.get("skills", {}).get("strength") for row in harness)
        fighter.mount = {"id": ride["mountId"], "hp": strength, "weapon": armed, "effect": number}
        fighter.effects[str(number)] = {"id": number, "targetId": player.id, "itemTplId": ride["id"], "type": "mounts"}
    return fighter


def beast(number, team, bot, area_bot=0):
    row = game.find("botTpls", bot)
    return Fighter(number, team, row.get("title", "Somebody"), row.get("level", 1), row.get("skills", {}), botTplId=bot, gender=row.get("gender", 1),
                   areaBot=area_bot, ready=True)


def dragon(number, owner):
    """His master's, who may steer it when he is dead himself."""
    about = owner.player.dragon
    row = game.find("botTpls", about["botTplId"])
    return Fighter(number, owner.team, about["nick"] or row.get("title", ""), row.get("level", 1), about["skills"], botTplId=about["botTplId"],
                   gender=row.get("gender", 1), vurodu=1, ownerId=owner.id, player=owner.player, ready=True)
