"""A character: everything that the game is told about it."""
import itertools
import time

WORN = {"101": "rightHand", "112": "body", "113": "trousers", "114": "boot", "121": "ring1", "127": "amulet", "141": "bag1"}
CARRIED = {"102": 1, "103": 1, "104": 1, "111": 1, "115": 1, "116": 1, "123": 1, "145": 1, "202": 5, "203": 4, "211": 2, "212": 1, "213": 1, "214": 2,
           "217": 3, "221": 1, "222": 1, "231": 1, "251": 6, "254": 5, "255": 3, "257": 1, "258": 1, "261": 30, "262": 1, "263": 1}
SKILLS = {"maxHp": 100, "strength": 12, "agility": 8, "intellect": 6, "defence": 9, "maxMana": 10, "fire": 4, "life": 2, "bagSize": 40,
          "beltSize": 10, "beltSize2": 5, "moroksBeltSize": 5, "maxAgil": 100, "maxInstAgil": 20, "agilCostMult": 100, "teleportCostMult": 100,
          "injuryHealMult": 100}

item_ids = itertools.count(1000)


class Player:
    def __init__(self, world, number, nick, kind, gender, shard, level):
        self.world, self.id, self.nick, self.kind, self.gender, self.shard = world, number, nick, kind, gender, shard
        self.level, self.exp = level, world["levels"][str(level)]["exp"] + 10
        self.entered = 0  # when he last came into the game
        self.area = world["kinds"][str(kind)]["startArea"]
        self.money = {"1": 5000, "2": 50}
        self.stamina, self.rested = SKILLS["maxAgil"], time.time()
        self.items, self.custom, self.bought = {}, {}, {}
        self.tasks = {}  # task id -> {goal id: count}
        self.finished = set()
        self.mode = {"langs": 2}
        for article, slot in WORN.items():
            self.give(int(article), place="slots", slot=world["enum"]["slotMask"][slot])
        for article, count in CARRIED.items():
            self.give(int(article), count)
        self.items[self.give(201, 6)]["place"] = {"bag": 3, "belt": 3}
        if level > 1:
            self.start_task(1)

    # Things

    def give(self, article, count=1, place=None, slot=0):
        """Gives the id of the item: what lies in stacks grows, everything else is one by one."""
        row = self.world["itemTpls"][str(article)]
        stack = next((item for item in self.items.values() if item["itemTplId"] == article and isinstance(item["place"], dict)), None)
        if stack and row.get("stacked") and not place:
            stack["place"]["bag"] = stack["place"].get("bag", 0) + count
            return stack["id"]
        number = str(next(item_ids))
        now = time.time()
        self.items[number] = {
            "id": number, "itemTplId": article, "slot": slot, "place": place or {"bag": count}, "createTime": now,
            "expireTime": now + row["validity"] if "validity" in row else 0, "durability": row.get("maxDurability", 0)}
        return number

    def take(self, number, count):
        """Takes pieces out of the bag; gives the event that tells of it."""
        item = self.items[number]
        if isinstance(item["place"], dict) and sum(item["place"].values()) > count:
            item["place"]["bag"] = item["place"].get("bag", 0) - count
            return self.item_event(number)
        del self.items[number]
        return {"evt": "itemDrop", "id": number}

    def item_event(self, number):
        return {"evt": "itemInfo", **self.items[number]}

    # Strength for travelling comes back in ten minutes.

    def rest(self):
        now = time.time()
        self.stamina = min(SKILLS["maxAgil"], self.stamina + (now - self.rested) * SKILLS["maxAgil"] / 600)
        self.rested = now
        return self.stamina

    def stamina_times(self):
        """The game works the current value out of when it was nothing and when it will be complete."""
        full = SKILLS["maxAgil"]
        empty_at = self.rested - self.rest() / full * 600
        return {"agilT0": empty_at, "agilT1": empty_at + 600}

    # Quests

    def start_task(self, task):
        goals = [int(key) for key, row in self.world["taskGoals"].items() if row["taskId"] == task]
        self.tasks[task] = dict.fromkeys(goals, 0)

    def task_state(self, task):
        goals = {str(goal): {"taskGoalId": goal, "count": count, "reached": count >= self.needed(goal)} for goal, count in self.tasks[task].items()}
        return {"taskId": task, "finish": all(goal["reached"] for goal in goals.values()), "assignTime": time.time() - 60, "goals": goals}

    def needed(self, goal):
        return self.world["taskGoals"][str(goal)].get("goalCounterHint", 1)

    # What is told

    def links(self):
        """The ways and people of the area; the value is what somebody has to say."""
        result = {}
        for key, row in self.world["areaLinks"].items():
            if row.get("fromId") == self.area:
                quests = self.quests_of(row.get("npcId")) if row["group"] == "npc" else []
                result[key] = max((quest["status"] for quest in quests), default=0)
        return result

    def quests_of(self, npc):
        """What somebody offers, or waits for."""
        status = self.world["enum"]["questStatus"]
        quests = []
        for key, row in self.world["tasks"].items():
            task = int(key)
            if row["npc"] != npc or task in self.finished:
                continue
            state = "available" if task not in self.tasks else "goalReached" if self.task_state(task)["finish"] else "active"
            quests.append({"questId": task, "title": row["title"], "description": row["description"], "status": status[state], "key": f"quest{task}"})
        return quests

    def place_state(self):
        return {"areaId": self.area, "areaLinks": self.links(), **self.stamina_times()}

    def looks(self):
        looks = [int(key) for key, row in self.world["looks"].items() if row["gender"] == self.gender]
        return {"looks": [looks[0], looks[2], looks[4]], "hairColor": 0, "skinTint": 1}

    def parts(self):
        """Worn things: template -> slot."""
        return {str(item["itemTplId"]): item["slot"] for item in self.items.values() if item["place"] == "slots"}

    def summary(self):
        """As others see him."""
        return {"id": self.id, "nick": self.nick, "level": self.level, "rank": 2, "rank2": 1, "gender": self.gender, "kind": self.kind, "trend": 1,
                "online": True, "areaId": self.area, "maxHp": SKILLS["maxHp"], "hpT0": 0, "hpT1": 1}

    def profile(self):
        return {**self.summary(), "items": self.items, "parts": self.parts(), "honor": 120, "registerTime": time.time() - 86400 * 30,
                "lastLoginTime": time.time(), "skills": SKILLS, "langs": self.mode["langs"], "outward": self.looks(), "buffs": self.buffs(),
                "collections": {"1": 1}}

    def buffs(self):
        now = time.time()
        return {"1": {"id": 1, "itemTplId": 201, "createTime": now, "expireTime": now + 1800}}

    def state(self):
        """Everything, as the game is told when it begins."""
        now = time.time()
        return {
            "evt": "userInfo", **{name: value for name, value in self.summary().items() if name != "online"}, **self.place_state(),
            "exp": self.exp, "honor": 120, "honor2": 30, "skills": SKILLS, "money": self.money, "outward": self.looks(), "parts": self.parts(),
            "instAgilT0": 0, "instAgilT1": 1, "items": self.items, "book": [1, 3, 4], "buffs": self.buffs(),
            "attrs": {"repRowanford": 60, "repHarbour": 20, "gardening": 30, "mining": 5, "smithing": 12, "fireMastery": 20, "lifeMastery": 60,
                      "addBelt": 1, "marbles": 40, "marblesGoal": 30},
            "tasks": {"active": {str(task): self.task_state(task) for task in self.tasks},
                      "finished": {str(task): {"taskId": task, "finished": True} for task in self.finished}},
            "dailyBonus": {"id": 1, "time": now - 10}, "onlineBonus": {"id": 1, "time": now + 600}, "activeFarmProf": 1, "profChangeCnt": 0,
            "recipes": {"1": {"id": 1, "process": 0, "cooldown": 0}}, "collections": {"1": 0}, "mounts": [1], "autoUseItemTpls": [201],
            "npcItemGroups": self.bought, "calendar": {"1": {"id": 1, "next": now + 3600, "inProgress": True, "areas": [1, 3]}},
            "farmPoints": {}, "moneyBonus": {"bonus": 10, "expireTime": now + 86400}, "mode": self.mode, "userState": True,
            "instantKillTime": 0, "houses": {"1": {"rent": now + 86400, "bought": 0, "size": 40}}, "customData": self.custom,
        }
