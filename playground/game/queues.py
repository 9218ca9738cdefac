"""Waiting for arenas and battles, which begin together every few minutes, and for instances, which open for one."""
from game import character, clock, fight, fighter, game, keep, quests, travel
from game.check import Refused

EVERY = 180  # seconds between two beginnings
OPENS = 20  # seconds until an instance is open
ANSWER = 60

queues = keep.table("queues")  # queueTpl id -> {"startTime": 0 for instances, "waiting": {hero id: team}}
open_now = {}  # (queue id, hero id) -> until when an instance waits for him


def begin():
    if not queues:
        clock.later(30, "queues.others")
    for key, row in game.world["queueTpls"].items():
        if key not in queues:
            queues[key] = {"startTime": 0 if row.get("instanceTplId") else clock.now() + EVERY, "waiting": {}}
            if not row.get("instanceTplId"):
                clock.later(EVERY, "queues.start", key)


# What is told

def group_of(row, level):
    """The lowest level of the group, or None when nobody of this level may join. An instance is for his own level."""
    if row.get("instanceTplId"):
        return str(level)
    return next((low for low, high in row["levelGroups"].items() if int(low) <= level <= high), None)


def shown(key, player):
    """Who waits, by group and by team or side."""
    row, queue = game.world["queueTpls"][key], queues[key]
    groups = [str(player.level)] if row.get("instanceTplId") else list(row["levelGroups"])
    teams = [team for team in game.rows("queueTeams", queueTplId=int(key))]
    sides = teams or (list(game.world["kinds"]) if row.get("kind") else [])
    count = {group: dict.fromkeys(sides, 0) if sides else 0 for group in groups}
    for number, team in queue["waiting"].items():
        hero = game.heroes[number]
        group = group_of(row, hero.level)
        if group in count and sides:
            count[group][str(team) if teams else str(hero.kind)] += 1
        elif group in count:
            count[group] += 1
    about = {"id": int(key), "queueTplId": int(key), "teamId": queue["waiting"].get(str(player.id), 0)}
    about["teamInfo" if teams else "kindInfo" if sides else "info"] = count
    return {**about, **({"startTime": queue["startTime"]} if queue["startTime"] else {})}


def do_getQueuesInfo(player, command):
    return {"queueList": {key: shown(key, player) for key in queues if key in game.world["queueTpls"]}}


def state(player):
    return {"queueList": {key: shown(key, player) for key, queue in queues.items() if str(player.id) in queue["waiting"]}}


def tell(key):
    """Everybody sees how many wait, and until when."""
    for hero in (hero for hero in game.everybody() if hero.id in game.sessions):
        known = shown(key, hero)
        hero.hear("queueInfo", id=int(key), **{name: known[name] for name in ("info", "teamInfo", "kindInfo", "startTime") if name in known})


# Joining and leaving

def do_queueJoin(player, command):
    key, team = str(command["queueTplId"]), command["team"]
    row, teams = game.row("queueTpls", key), game.rows("queueTeams", queueTplId=command["queueTplId"])
    least = game.find("instanceTpls", row.get("instanceTplId")).get("minLevel", 0)
    if row.get("notAvailableMobile") or group_of(row, player.level) is None or player.level < least:
        raise Refused("You can't join this")
    if str(player.id) in queues[key]["waiting"] or bool(teams) != bool(team) or teams and str(team) not in teams:
        raise Refused("Choose a side first" if teams and not team else "You can't join like this")
    travel.check_free(player)
    join(player, key, team)
    if row.get("instanceTplId"):
        clock.later(OPENS, "queues.open", key, player.id)


def join(player, key, team):
    queues[key]["waiting"][str(player.id)] = team
    player.hear("queueUpdated", **shown(key, player))
    tell(key)


def leave(player, key):
    open_now.pop((key, player.id), None)
    if queues[key]["waiting"].pop(str(player.id), None) is not None:
        player.hear("queueDeclined", id=int(key))
        tell(key)


def do_queueDecline(player, command):
    if str(command["id"]) in queues:
        leave(player, str(command["id"]))


def on_go(player):
    for key in queues:
        leave(player, key)


def due_others():
    """The others want to fight, too: where a player waits, and everywhere in a lively world."""
    chance, idle = clock.chance("queues"), game.idle()
    for key, row in game.world["queueTpls"].items():
        waiting = queues[key]["waiting"]
        fitting = [hero for hero in idle if group_of(row, hero.level) and str(hero.id) not in waiting]
        wanted = keep.table("mood")["lively"] or any(int(number) in game.sessions for number in waiting)
        if wanted and fitting and not row.get("instanceTplId") and len(waiting) < 12:
            teams = [int(team) for team in game.rows("queueTeams", queueTplId=int(key))]
            join(chance.choice(fitting), key, chance.choice(teams) if teams else 0)
    clock.later(30, "queues.others")


# Beginning

def due_start(key):
    """Each group fights among itself; where too few have come, they wait for the next time."""
    row, queue = game.find("queueTpls", key), queues[key]
    if not row:
        return
    queue["startTime"] = clock.now() + EVERY
    groups = {}
    for number, team in queue["waiting"].items():
        hero = game.heroes[number]
        groups.setdefault(group_of(row, hero.level), []).append((hero, team))
    for members in groups.values():
        sides = divide(key, members)
        if all(sides):
            battle(key, row, sides)
        else:
            for hero, team in members:
                hero.hear("queueUpdated", **shown(key, hero))
    tell(key)
    clock.later(EVERY, "queues.start", key)


def divide(key, members):
    """Two sides, of those who aren't fighting elsewhere."""
    free = [(hero, team) for hero, team in members if not hero.fightId]
    teams = [int(team) for team in game.rows("queueTeams", queueTplId=int(key))]
    if teams:
        return [[hero for hero, team in free if team == wanted] for wanted in teams[:2]]
    half = len(free) // 2
    return [hero for hero, _ in free[:half]], [hero for hero, _ in free[half:2 * half]]


def battle(key, row, sides):
    heroes = [hero for side in sides for hero in side]
    for hero in heroes:
        leave(hero, key)
    if not any(hero.id in game.sessions for hero in heroes):
        return  # nobody would see it
    bound = {"noUnbind": True} if game.rows("queueTeams", queueTplId=int(key)) else {"vars": {"tournament": 1, "round": 1}}
    fought = fight.Fight(row["title"], heroes[0].areaId, heroes[0].level, row["title"], pvp=True, closed=True, **bound,
                         then=lambda fought, winner: reward(fought, row, winner))
    for team, side in enumerate(sides, 1):
        for hero in side:
            fought.fighters[hero.id] = fighter.hero(hero, team)
    fight.begin(fought)


def reward(fought, row, winner):
    for one in fought.fighters.values():
        if one.player and not one.vurodu:
            won = one.team == winner
            gain = {"exp": 20 if won else 5, "honor": 10 if won else 2}
            one.player.hear("processResults", type="bg", id=fought.id, bgTplId=row["bgTplId"], winner=won, **gain)
            character.gain(one.player, **gain)
            quests.grow(one.player, "battle", True)


# Instances

def due_open(key, number):
    player = game.heroes[str(number)]
    if str(number) in queues[key]["waiting"]:
        open_now[key, number] = clock.now() + ANSWER
        player.hear("queueRequest", id=int(key), expireTime=open_now[key, number])
        clock.later(ANSWER, "queues.closed", key, number)


def due_closed(key, number):
    if open_now.get((key, number), clock.now() + 1) <= clock.now():
        leave(game.heroes[str(number)], key)


def do_acceptQueueRequest(player, command):
    key = str(command["id"])
    if open_now.get((key, player.id), 0) < clock.now():
        raise Refused("It is closed again")
    travel.check_free(player)
    area = next((area for area, row in game.rows("areas", instanceTplId=game.row("queueTpls", key)["instanceTplId"]).items()), None)
    leave(player, key)
    if area:
        travel.arrive(player, int(area))


def do_declineQueueRequest(player, command):
    do_queueDecline(player, command)
