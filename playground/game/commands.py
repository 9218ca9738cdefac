"""What the server does when a command comes. Each handler gives the reply's members and the events beside it."""
import itertools
import time

PASSERS_BY = [
    {"id": 1, "nick": "Bramble", "level": 4, "rank": 1, "gender": 1, "kind": 1, "online": True},
    {"id": 2, "nick": "Juniper", "level": 7, "rank": 3, "gender": 2, "kind": 2, "online": True},
    {"id": 3, "nick": "Pebble", "level": 2, "rank": 1, "gender": 1, "kind": 2, "online": True},
]
FAILED = {"status": False}


class Commands:
    def __init__(self, world, sessions):
        self.world, self.sessions = world, sessions
        self.message_keys = itertools.count(1)

    def run(self, session, command):
        """A command that nobody knows simply succeeds."""
        handler = getattr(self, f"do_{command.get('cmd')}", None)
        return handler(session.player, command) if handler else ({}, [])

    def refuse(self, text):
        return {**FAILED, "error": text}, []

    # Coming in, and going from place to place

    def do_enter(self, player, command):
        return {}, [player.state(), *self.surroundings(player), {"evt": "friendList", "friends": {"2": {**PASSERS_BY[1], "areaId": 3}}},
                    {"evt": "eventsInfo", "events": {"1": {"id": 1, "active": True, "finishTime": time.time() + 3600, "attrs": {"marbles": 40}}}},
                    self.message("Welcome to Rowanford and the moor!", system="log")]

    def surroundings(self, player):
        bots = {}
        for key, row in self.world["areaBots"].items():
            if row["areaId"] == player.area:
                for number in range(row["cloneCnt"]):
                    bot = int(key) * 100 + number
                    bots[str(bot)] = {"id": bot, "areaBotId": int(key), "fightId": ""}
        here = [other.player.summary() for other in self.sessions() if other.player.area == player.area]
        users = {str(user["id"]): {**user, "areaId": player.area} for user in [*PASSERS_BY, *here]}
        return [{"evt": "areaBots", "bots": bots}, {"evt": "chatUsers", "users": users}]

    def do_processLink(self, player, command):
        row = self.world["areaLinks"].get(str(command.get("id")))
        if not row or row.get("fromId", 0) not in (0, player.area):
            return self.refuse("You can't go there from here")
        if row.get("toId"):
            return self.travel(player, row["toId"], row.get("agilAmount", 0))
        if row.get("npcId"):
            return {}, [self.dialog(player, row["npcId"])]
        number = player.give(254)
        return {}, [player.item_event(number), self.message("You find a lump of iron ore.", system="drop")]

    def travel(self, player, area, effort):
        if player.rest() < effort:
            return self.refuse("You are too tired")
        player.stamina -= effort
        player.area = area
        return {}, [{"evt": "userInfo", **player.place_state()}, *self.surroundings(player)]

    def do_teleport(self, player, command):
        stone = next((item["id"] for item in player.items.values() if item["itemTplId"] == self.world["settings"]["teleportItemTplId"]), None)
        if str(command.get("areaId")) not in self.world["areas"] or not stone:
            return self.refuse("You need a road stone")
        reply, events = self.travel(player, command["areaId"], 0)
        return reply, [player.take(stone, 1), *events]

    # Talking

    def message(self, text, **more):
        return {"evt": "chatMessage", "msg": text, "msgTime": time.time(), "channel": 2, "key": f"m{next(self.message_keys)}", "lang": "en", **more}

    def do_sendChatMessage(self, player, command):
        """Everybody who may hear it does, the speaker himself included."""
        listeners = command.get("to") or []
        said = self.message(str(command.get("msg", ""))[:500], channel=command.get("channel", 2), lang=command.get("lang", "en"), kind=player.kind,
                            to=listeners, **{"from": player.nick})
        for other in self.sessions():
            near = other.player.area == player.area and not listeners
            if other.player is not player and (near or other.player.nick in listeners):
                other.push(said)
        return {}, [said]

    def do_getUserPubData(self, player, command):
        return self.find_user(player, command, lambda user: user.summary())

    def do_getUserFullPubData(self, player, command):
        return self.find_user(player, command, lambda user: user.profile())

    def find_user(self, player, command, tell):
        nick = command.get("nick")
        for other in [player, *(session.player for session in self.sessions())]:
            if other.nick == nick:
                return tell(other), []
        passer_by = next((user for user in PASSERS_BY if user["nick"] == nick), None)
        return (passer_by, []) if passer_by else self.refuse("There is nobody of this name")

    # People and their quests

    def dialog(self, player, npc):
        quests = {str(quest["questId"]): quest for quest in player.quests_of(npc)}
        return {"evt": "npcDialog", "npcId": npc, "quests": quests, "items": any(row["npcId"] == npc for row in self.world["npcItems"].values())}

    def do_processQuest(self, player, command):
        """Without an answer chosen the quest is explained; the first answer takes it, or hands it in."""
        task, row = command.get("questId"), self.world["tasks"].get(str(command.get("questId")))
        if not row:
            return self.refuse("Nobody knows of this quest")
        done = task in player.tasks and player.task_state(task)["finish"]
        text = row["finishText"] if done else row["description"]
        if not command.get("subpointId"):
            answers = ["Here you are."] if done else ["I am on my way."] if task in player.tasks else ["I'll do it.", "Not today."]
            return {"pointId": task, "text": text, "description": row["title"], "questDescription": row["description"],
                    "awards": {"1": {"awardId": 1, "itemTplId": 203, "cnt": 2}},
                    "subpoints": {str(number): {"subpointId": number, "order": number, "text": answer, "key": f"answer{number}"}
                                  for number, answer in enumerate(answers, 1)}}, []
        events = []
        if command["subpointId"] == 1 and done:
            player.finished.add(task)
            del player.tasks[task]
            events = [{"evt": "taskInfo", "taskId": task, "finished": True}, player.item_event(player.give(203, 2))]
        elif command["subpointId"] == 1 and task not in player.tasks and task not in player.finished:
            player.start_task(task)
            events = [{"evt": "taskInfo", **player.task_state(task)}]
        return {"pointId": 0, "finish": True, "text": text}, [*events, {"evt": "userInfo", "areaLinks": player.links()}]

    def do_cancelTask(self, player, command):
        if player.tasks.pop(command.get("taskId"), None) is None:
            return self.refuse("You have no such quest")
        return {}, [{"evt": "userInfo", "areaLinks": player.links()}]

    # Buying

    def do_processStore(self, player, command):
        """Without a list of things to buy it tells what is on the shelves."""
        npc = command.get("npcId")
        shelves = {key: row for key, row in self.world["npcItems"].items() if row["npcId"] == npc}
        wanted = command.get("npcItems") or []
        prices = {}
        for line in wanted:
            row, count = shelves.get(str(line.get("npcItemId"))), line.get("cnt", 0)
            if not row or not 0 < count <= 1000:
                return self.refuse("This isn't for sale")
            prices[row["moneyType"]] = prices.get(row["moneyType"], 0) + row["price"] * count
        if any(player.money[str(kind)] < price for kind, price in prices.items()):
            return self.refuse("You can't afford this")
        for kind, price in prices.items():
            player.money[str(kind)] -= price
        bought = [player.give(shelves[str(line["npcItemId"])]["itemTplId"], line["cnt"]) for line in wanted]
        events = [player.item_event(number) for number in bought] + ([{"evt": "userInfo", "money": player.money}] if bought else [])
        return {"npcItems": shelves}, events

    # Things

    def do_itemToSlots(self, player, command):
        item = player.items.get(command.get("id"))
        slot = item and self.world["slots"].get(str(self.world["itemTpls"][str(item["itemTplId"])].get("slotId")))
        if not slot:
            return self.refuse("This can't be worn")
        changed = [item]
        for other in player.items.values():
            # What is in the same hand or on the same part goes back into the bag; both hands are one mask.
            if other["place"] == "slots" and other["slot"] & slot["mask"] and other is not item:
                other.update(place={"bag": 1}, slot=0)
                changed.append(other)
        item.update(place="slots", slot=slot["mask"])
        return {}, [{"evt": "itemInfo", **thing} for thing in changed] + [{"evt": "userInfo", "parts": player.parts()}]

    def do_itemToBag(self, player, command):
        return self.move(player, command, "bag")

    def do_itemToBelt(self, player, command):
        return self.move(player, command, command.get("place") or "belt")

    def move(self, player, command, place):
        item = player.items.get(command.get("id"))
        if not item:
            return self.refuse("You don't have this")
        count = sum(item["place"].values()) if isinstance(item["place"], dict) else 1
        moved = min(count, command.get("cnt") or count)
        item.update(place={place: moved, **({"bag": count - moved} if place != "bag" and count > moved else {})}, slot=0)
        return {}, [player.item_event(item["id"]), {"evt": "userInfo", "parts": player.parts()}]

    def do_useItem(self, player, command):
        return self.use_up(player, command, 1)

    def do_dropItem(self, player, command):
        return self.use_up(player, command, max(1, command.get("cnt") or 1))

    def use_up(self, player, command, count):
        if command.get("id") not in player.items:
            return self.refuse("You don't have this")
        return {}, [player.take(command["id"], count)]

    # Lists that windows ask for

    def do_getQueuesInfo(self, player, command):
        queues = {key: {"id": int(key), "queueTplId": int(key), "teamId": 0, "place": 0, "info": {"0": 3}} for key in self.world["queueTpls"]}
        return {"queueList": queues}, []

    def do_fightList(self, player, command):
        fighters = {"1": {**PASSERS_BY[0], "team": 1, "state": 100 | 50 << 7},
                    "2": {"id": -1, "bot": True, "botTplId": 1, "nick": "Moor wolf", "level": 1, "team": 2, "state": 60}}
        return {"fights": {"f1": {"id": "f1", "title": "Bramble and the wolf", "level": 1, "started": time.time() - 40, "areaId": player.area,
                                  "arenaAreaId": player.area, "iconId": 1, "persList": fighters}}}, []

    def do_auctionQuery(self, player, command):
        lots = {}
        for number, (article, price) in enumerate(((104, 120), (116, 30), (127, 45)), 1):
            item = {"id": f"lot{number}", "itemTplId": article, "place": {"bag": 1}, "durability": 40}
            lots[str(number)] = {"id": number, "user": PASSERS_BY[number % 3], "item": item, "price": price, "buyout": price * 2, "minPrice": price + 1,
                                 "time": time.time() + 3600 * number}
        return {"lots": lots, "overflow": False}, []

    def do_assault(self, player, command):
        return {"assaults": {key: {"assaultId": int(key), "status": True} for key in self.world["assaults"]}}, []

    def do_healInfo(self, player, command):
        return {"injuries": {}, "healMult": 100, "healRank": 1, "myHealRank": 1}, []

    def do_storeCustomData(self, player, command):
        player.custom[str(command.get("key"))] = str(command.get("val"))
        return {}, []

    def do_setMode(self, player, command):
        player.mode[str(command.get("mode"))] = command.get("toggle")
        return {}, []
