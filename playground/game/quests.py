"""People, what they say, and the quests that they give.

What makes a goal grow and how the talks go stands in world/life.json, the reward in the texts of the table tasks.
"""
import re

from game import character, chat, clock, game, items, travel
from game.check import Refused
from words import say

talks = {}  # hero id -> (npc, quest, step) of the talk that he is in


# What somebody has to say

def quests_of(player, npc):
    """Quest id -> state, of all that this person offers him or waits for."""
    found = {}
    for key, row in game.world["tasks"].items():
        task = player.tasks.get(key)
        if task and not task["finished"] and row["npc"] == npc:
            found[key] = "goalReached" if task["finish"] else "active"
        elif task and not task["finished"] and thanks(task, npc):
            found[key] = "active"
        elif not task and offered_by(npc, key, row) and may_take(player, key, row):
            found[key] = "available"
    return found


def offered_by(npc, key, row):
    """Most people have their own quests; with an errand others send him."""
    errand = game.world["life"]["errands"].get(key)
    return npc in errand["from"] if errand else npc == row["npc"]


def may_take(player, key, row):
    """He plays on a phone. Nobody sends him to a quest that he has found by himself."""
    errand = game.world["life"]["errands"].get(key)
    return row.get("level", 0) <= player.level and not row.get("hiddenMobile") and not (row.get("clan") and not player.clanId) \
        and not (errand and str(errand["to"]) in player.tasks)


def status(key, state):
    reusable = game.row("tasks", key).get("period") and state != "active"
    return game.code("questStatus", state + ("Reusable" if reusable else ""))


def status_at(player, key, link):
    """What the map shows at somebody's head. Who would send him on an errand calls him."""
    if player.fightId and player.fightLink == key:
        return game.code("questStatus", "inFight")
    quests = quests_of(player, link["npcId"]) if link.get("npcId") else {}
    if any(state == "available" and key in game.world["life"]["errands"] for key, state in quests.items()):
        return game.code("questStatus", "availableTalk")
    return max((status(key, state) for key, state in quests.items()), default=0)


def thanks(task, npc):
    """What somebody says to whom he was sent to, and who has been there."""
    deeds = [deed_of(goal) for goal in task["goals"].values() if goal["reached"]]
    return next((deed["thanks"] for deed in deeds if "thanks" in deed and deed.get("talk") == npc), "")


def offers(player, npc):
    return {key: {"questId": int(key), "title": game.row("tasks", key)["title"], "status": status(key, state), "pointId": 1, "key": f"q{key}"}
            for key, state in quests_of(player, npc).items()}


def meet(player, npc, shop=False):
    """He goes to somebody, to talk or to buy."""
    if not shop:
        for key, state in quests_of(player, npc).items():
            if state == "available" and game.row("tasks", key).get("autoOpenNew"):
                take(player, key)
        grow(player, "talk", npc)
    player.hear("npcDialog", npcId=npc, quests=offers(player, npc), items=shop)


# Talks

def asks(key):
    """What somebody says who has this quest for him."""
    return game.world["life"]["asks"].get(key) or game.row("tasks", key)["description"]


def steps(player, npc, key, state):
    """As life.json has them, or what the table says."""
    if key in player.tasks and thanks(player.tasks[key], npc):
        return {"1": {"says": thanks(player.tasks[key], npc), "answers": {say("Good-bye."): 0}}}
    row, talk = game.row("tasks", key), game.world["life"]["talks"].get(key, {}).get(state)
    if talk:
        return talk
    if state == "available":
        return {"1": {"says": asks(key), "answers": {say("I'll do it."): 2, say("Not today."): 0}},
                "2": {"says": say("Come back when it is done."), "does": "take", "answers": {say("I am on my way."): 0}}}
    if state == "active":
        return {"1": {"says": asks(key), "answers": {say("I am on my way."): 0}}}
    return {"1": {"says": row["finishText"], "does": "finish", "answers": {say("Good-bye."): 0}}}


def do_processQuest(player, command):
    """Without an answer chosen a talk begins. Each answer has a key, and belongs to the step that he is in."""
    npc, key = command["npcId"], str(command["questId"])
    state = quests_of(player, npc).get(key)
    if not any(row.get("npcId") == npc for row in game.rows("areaLinks", fromId=player.areaId).values()):
        raise Refused("Nobody of this name is here")
    if not command["subpointId"]:
        if not state or command["key"] not in ("", f"q{key}"):
            raise Refused("Nobody here knows of this quest")
        now = talk_on(player, npc, key, state, "1")
        return {**now, "history": history(player, npc, key, now)}
    talk = talks.get(player.id)
    answers = talk and list(talk[3][talk[2]]["answers"].items())
    number = command["subpointId"]
    if not talk or talk[:2] != (npc, key) or int(talk[2]) != command["pointId"] or not 0 < number <= len(answers) \
            or command["key"] != answer_key(talk[2], number):
        raise Refused("The talk has gone on since")
    following = answers[number - 1][1]
    if following:
        return talk_on(player, npc, key, state, str(following), talk[3])
    del talks[player.id]
    return {"pointId": 0, "quests": offers(player, npc)}


def talk_on(player, npc, key, state, step, talk=None):
    """Somebody says something; with some steps he gives or takes."""
    talk = talk or steps(player, npc, key, state)
    point = talk[step]
    if point.get("does") == "take" and key not in player.tasks:
        take(player, key)
        for article, count in point.get("gives", {}).items():
            items.give(player, int(article), count)
    if point.get("does") == "finish" and state == "goalReached" and not choices(key, "impactDescription"):
        finish(player, key)
    talks[player.id] = npc, key, step, talk
    answers = {str(n): {"subpointId": n, "order": n, "text": text, "key": answer_key(step, n)} for n, text in enumerate(point["answers"], 1)}
    return {"pointId": int(step), "text": point["says"], "subpoints": answers}


def answer_key(step, number):
    return f"a{step}.{number}"


def history(player, npc, key, now):
    """What was said when he took it, unless somebody else did, nobody asked him, or it is said again now."""
    row, first = game.row("tasks", key), steps(player, npc, key, "available")["1"]
    if key not in player.tasks or key in game.world["life"]["errands"] or row["npc"] != npc or row.get("autoOpenNew") or first["says"] == now["text"]:
        return {}
    return {"1": {"npcId": npc, "text": first["says"]}, "2": {"npcId": 0, "text": next(iter(first["answers"]))}}


# Goals

def take(player, key):
    row, now = game.find("tasks", key), clock.now()
    goals = {goal: {"taskGoalId": int(goal), "count": 0, "reached": False} for goal in game.rows("taskGoals", taskId=int(key))}
    task = player.tasks[key] = {"taskId": int(key), "finish": not goals, "finished": False, "assignTime": now, "goals": goals}
    if row.get("validity"):
        task["expireTime"] = now + row["validity"]
        clock.later(row["validity"], "quests.expiry", player.id, key, now)
    tell(player, task)


def tell(player, task):
    player.hear("taskInfo", **task)
    tell_links(player)


def tell_links(player):
    player.hear("userInfo", areaLinks=travel.links(player))


def grow(player, deed, what, count=1):
    """Something was done: "beast", "buy", "travel", "harvest", "craft", "talk", "use", "wear", "player"; see life.py."""
    for task in player.tasks.values():
        left = [goal for goal in task["goals"].values() if not goal["reached"] and not task["finished"]]
        duty = min((goal for goal in left if not about(goal).get("optional")), key=lambda goal: about(goal).get("order", 0), default=None)
        for goal in left:
            wanted = deed_of(goal)
            early = deed == "talk" and goal is not duty and not about(goal).get("optional")  # nobody is told of what isn't done yet
            if wanted.get(deed) == what and not early and ("takes" not in wanted or items.count_of(player, wanted["takes"])):
                reach(player, task, goal, goal["count"] + count)


def about(goal):
    return game.find("taskGoals", goal["taskGoalId"])


def deed_of(goal):
    """What makes it grow."""
    return game.world["life"]["goals"].get(str(goal["taskGoalId"]), {})


def reach(player, task, goal, count):
    needed = about(goal).get("goalCounterHint", 1)
    goal.update(count=min(count, needed), reached=count >= needed)
    player.hear("taskGoalInfo", **goal)
    if goal["reached"]:
        take_back(player, goal)
    if all(goal["reached"] or about(goal).get("optional") for goal in task["goals"].values()):
        task["finish"] = True
        tell(player, task)


def fulfil(player, task, goal):
    """Others do it for him. What he has to bring and hasn't got yet comes to him."""
    for article, count in brought([goal]).items():
        items.give(player, article, count - goal["count"])
    reach(player, task, goal, game.LIMIT)


def brought(goals):
    """Item template -> how many of them whoever gave him the quest gets in the end."""
    return {deed_of(goal)["brings"]: about(goal).get("goalCounterHint", 1) for goal in goals if "brings" in deed_of(goal)}


def take_back(player, goal):
    """What he carried only for this goal."""
    article = deed_of(goal).get("takes")
    if article:
        items.spend(player, article, items.count_of(player, article))


def own(player, key):
    task = player.tasks.get(str(key))
    if not task or task["finished"]:
        raise Refused("You have no such quest")
    return task


def do_buyTaskGoal(player, command):
    """What can't be done on a phone, or has to do with the shop's stars, is free."""
    row = game.row("taskGoals", command["taskGoalId"])
    task = own(player, row["taskId"])
    goal = task["goals"].get(str(command["taskGoalId"]))
    if not goal or goal["reached"]:
        raise Refused("This is done already")
    if not row.get("notAvailableMobile") and "action:rate" not in row.get("additionalParams", "").replace(" ", ""):
        if not row.get("price") or not row.get("moneyType"):
            raise Refused("You have to do this yourself")
        player.pay({str(row["moneyType"]): row["price"]})
    fulfil(player, task, goal)


def do_cancelTask(player, command):
    own(player, command["taskId"])
    if not game.find("tasks", command["taskId"]).get("cancelable"):
        raise Refused("You have given your word")
    drop(player, str(command["taskId"]))


def drop(player, key):
    for goal in player.tasks.pop(key)["goals"].values():
        take_back(player, goal)
    player.hear("taskInfo", taskId=int(key), finished=True)
    tell_links(player)


def due_expiry(number, key, taken):
    player = game.heroes[str(number)]
    task = player.tasks.get(key)
    if task and not task["finished"] and task["assignTime"] == taken:
        drop(player, key)
        chat.note(player, "You are too late for the quest \"{quest}\".", "task", quest=game.find("tasks", key).get("title"))


# Rewards: "exp=100\nmoney=250\nobligatedItems=501:2,502\nselectableItems=601,602"

def award(key, field):
    return dict(re.findall(r"^(\w+)=(.+)$", game.find("tasks", key).get(field, ""), re.M))


def reward_items(text):
    pairs = (entry.strip().partition(":")[::2] for entry in text.split(",") if entry.strip())
    return {int(article): int(count or 1) for article, count in pairs}


def choices(key, field):
    return reward_items(award(key, field).get("selectableItems", ""))


def do_finishTask(player, command):
    key = str(command["taskId"])
    if not own(player, key)["finish"]:
        raise Refused("You haven't done it yet")
    finish(player, key, command["awardId"], command["additionalAwardId"], command["sellItems"])


def finish(player, key, chosen=0, additional=0, sell=False):
    """The second award is for those who have reached all goals, the optional ones too."""
    row, task = game.row("tasks", key), player.tasks[key]
    fields = ["impactDescription"]
    if row.get("additionalImpactDescription") and all(goal["reached"] for goal in task["goals"].values()):
        fields.append("additionalImpactDescription")
    gain, things = {}, {}
    for field, choice in zip(fields, (chosen, additional)):
        text, offered = award(key, field), choices(key, field)
        if choice and choice not in offered or offered and not choice:
            raise Refused("Choose your reward")
        for name in ("exp", "honor", "honor2"):
            norm = game.find("levels", player.level).get(f"{name}Norm", 0)
            gain[name] = gain.get(name, 0) + int(text.get(name, 0)) + int(float(text.get(f"{name}norm", 0)) * norm)
        gain["money"] = gain.get("money", 0) + int(text.get("money", 0))
        for article, count in [*reward_items(text.get("obligatedItems", "")).items(), *([(choice, offered[choice])] if choice else [])]:
            things[article] = things.get(article, 0) + count
    if sell:
        for article, count in list(things.items()):
            thing = game.find("itemTpls", article)
            if not thing.get("denyDrop") and thing.get("price"):
                gain["money"] += max(1, int(game.world["settings"]["refundRate"] * thing["price"] * things.pop(article)))
    player.can_hold({"1": gain["money"]})
    handed = brought(task["goals"].values())
    for article, count in handed.items():
        items.need(player, article, count)
    for article, count in handed.items():
        items.spend(player, article, count)
    period = row.get("period")
    task.update(finished=True, assignTime=clock.now() + (period or 0))
    for article, count in things.items():
        items.give(player, article, count)
    character.gain(player, **gain)
    character.add_attrs(player, game.world["life"].get("rewards", {}).get(key, {}))
    lesson = game.world["life"].get("lessons", {}).get(key)
    if lesson and not character.knows(player, lesson):
        character.teach(player, lesson)
    tell(player, task)
    if period:
        clock.later(period, "quests.again", player.id, key)


def due_again(number, key):
    """A daily quest is offered once more. Nobody takes it for him."""
    player = game.heroes[str(number)]
    if player.tasks.get(key, {}).get("finished"):
        del player.tasks[key]
        tell_links(player)


def bring_to(player, key, state):
    """At once, as if he had done it: "active", "ready" or "finished"."""
    take(player, key)
    if state == "ready":
        for goal in player.tasks[key]["goals"].values():
            fulfil(player, player.tasks[key], goal)
    elif state == "finished":
        player.tasks[key].update(finished=True, finish=True)
        tell(player, player.tasks[key])


def state(player):
    done = {True: {}, False: {}}
    for key, task in player.tasks.items():
        done[task["finished"]][key] = task
    return {"tasks": {"active": done[False], "finished": done[True], "notActual": {}}}
