"""Talking, and who is there to listen."""
from game import clock, fight, game, life
from game.check import Refused
from words import say

LONGEST = 500


def message(text, channel, **more):
    return {"msg": text[:LONGEST], "msgTime": clock.now(), "channel": game.code("chatChannel", channel), "key": f"m{life.number('message')}", **more}


def note(player, text, kind, **values):
    """The game itself speaks, to him alone, so every tab shows it. kind: a code of msgTypes, by which he may switch it off; values stand
    for the text's {places}."""
    player.hear("chatMessage", **message(say(text, **values), "user", system=kind))


def do_sendChatMessage(player, command):
    names = {code: name for name, code in game.world["enum"]["chatChannel"].items()}
    channel, text = names.get(command["channel"]), command["msg"][:LONGEST]
    if not channel or channel == "system" or not text.strip():
        raise Refused("There is nothing to say")
    if player.gag and player.gag["time"] > clock.now() and channel != "clan":
        raise Refused("You are silent for a while: {reason}", reason=player.gag["reason"])
    named = [hero for hero in map(game.by_nick, dict.fromkeys(command["to"])) if hero]
    if channel == "user" and not [hero for hero in named if hero.online]:
        raise Refused("Nobody of this name is in the game")
    if channel in GROUPS and not getattr(player, GROUPS[channel]):
        raise Refused("There is nobody who could hear you")
    said = message(text, channel, kind=player.kind, lang=command["lang"], to={str(hero.id): f"{hero.nick}:{hero.kind}" for hero in named},
                   **{"from": player.nick})
    for hero in game.everybody():
        if hero is player or hero in named and channel == "user" or hears(hero, player, channel, command["lang"], hero in named):
            hero.hear("chatMessage", **said)


GROUPS = {"clan": "clanId", "party": "partyId", "raid": "raidId", "fight": "fightId", "fightTeam": "fightId"}


def hears(hero, speaker, channel, lang, named):
    if channel == "user":
        return False
    if channel in GROUPS:
        group = GROUPS[channel]
        return getattr(hero, group) == getattr(speaker, group) and (channel != "fightTeam" or fight.team_of(hero) == fight.team_of(speaker))
    if channel == "area" and hero.areaId != speaker.areaId:
        return False
    spoken = game.code("langs", lang)
    return named or not hero.mode.get("chatPersonal") and not (spoken and hero.mode["langs"] and not spoken & hero.mode["langs"])


def do_complain(player, command):
    if not game.by_nick(command["from"]):
        raise Refused("There is nobody of this name")


# Who is here

def on_arrive(player):
    player.hear("chatUsers", users={str(hero.id): hero.summary() for hero in game.near(player.areaId)})
    changed(player, himself=False)


def on_come(player):
    changed(player, himself=False)


def on_leave(player):
    for hero in game.near(player.areaId):
        if hero is not player:
            hero.hear("chatUsersDiff", usersIn={}, usersOut=[player.id])


def on_change(player):
    changed(player)


def changed(player, himself=True):
    """He has come, or something about him is new."""
    if player.online:
        summary = player.summary()
        for hero in game.near(player.areaId):
            if hero is not player or himself:
                hero.hear("chatUsersDiff", usersIn={str(player.id): summary}, usersOut=[])


def do_getUserPubData(player, command):
    return game.hero(command["nick"]).summary()


# Silence

def gag(player, period, reason, author):
    player.gag = {"period": period, "reason": reason, "author": author, "time": clock.now() + period}
    clock.later(period, "chat.gag_end", player.id)
    player.hear("gagSet", **player.gag)
    game.ask("on_change", player)


def due_gag_end(number):
    player = game.heroes[str(number)]
    if player.gag and player.gag["time"] <= clock.now():
        reason, player.gag = player.gag["reason"], {}
        player.hear("gagUnset", reason=reason, author="")
        game.ask("on_change", player)
