"""Friends, and bands that go together: parties with their loot, and raids. Both kinds of bands work alike."""
import math

from game import chat, clock, fight, game, items, keep, life
from game.check import Refused

ASKED = 60  # seconds to answer
VOTING = 30
RANDOM, LEADER, VOTE = 1, 2, 3  # how a party shares its loot
NEED, WOULD_TAKE = 2, 3  # votes; 1 refuses

# id -> {id, kind: "party" or "raid", leader, founder: who wants it also for himself alone, members: [hero ids], dropMode, items}
bands = keep.table("bands")
asked = {}  # (what, id of who asks, id of who is asked) -> until when


def ask(player, other, what, lasts=ASKED):
    """Remembers a question, so that nobody says yes to what he wasn't asked. For a band its id asks: its leader can change."""
    asked[what, getattr(player, "id", player), other.id] = clock.now() + lasts


def answered(player, other, what):
    """Whether the other one has asked this player, and not too long ago. A question is answered once."""
    question = what, getattr(other, "id", other), player.id
    in_time = question in asked and is_open(question)
    asked.pop(question, None)
    return in_time


def is_open(question):
    """Who fights can't answer, so it waits for him."""
    battle = fight.fights.get(game.heroes[str(question[2])].fightId)
    return asked[question] > (battle.started if battle else clock.now())


def after_fight(player, battle):
    """Now he can answer what he was asked meanwhile."""
    for question, until in asked.items():
        if question[2] == player.id and until > battle.started:
            asked[question] = max(until, clock.now() + ASKED)
            clock.later(ASKED, "groups.unanswered", question[1])


def declined(player, nick, what, text):
    other = game.by_nick(nick)
    if other and answered(player, other, what):
        chat.note(other, text, "online", nick=player.nick)


# Friends

def do_sendFriendRequest(player, command):
    other = game.partner(player, command["nick"])
    if other.nick in player.friends:
        raise Refused("You are friends already")
    check_number(player), check_number(other)
    ask(player, other, "friend", lasts=math.inf)
    other.hear("friendRequest", **player.summary())


def check_number(player):
    if len(player.friends) >= game.world["settings"]["friendListMaxSize"]:
        raise Refused("{nick} has enough friends", nick=player.nick)


def do_acceptFriendRequest(player, command):
    other = game.hero(command["nick"])
    if other.nick in player.friends:
        return  # each had asked the other
    check_number(player), check_number(other)
    if not answered(player, other, "friend"):
        raise Refused("Nobody asked you")
    for one, friend in ((player, other), (other, player)):
        one.friends.append(friend.nick)
        one.hear("friendInfo", **friend.summary())


def do_declineFriendRequest(player, command):
    declined(player, command["nick"], "friend", "{nick} doesn't want to be your friend.")


def do_removeFriend(player, command):
    if command["nick"] in player.friends:
        part(player, game.hero(command["nick"]))


def part(player, other):
    for one, friend in ((player, other), (other, player)):
        one.friends.remove(friend.nick)
        one.hear("friendRemoved", nick=friend.nick)


def do_removeAllFriends(player, command):
    for nick in player.friends:
        other = game.hero(nick)
        other.friends.remove(player.nick)
        other.hear("friendRemoved", nick=player.nick)
    player.friends = []
    player.hear("friendList", friends={})


# Coming, going, and all that somebody is told then

def on_enter(player):
    player.hear("friendList", friends={str(friend.id): friend.summary() for friend in map(game.hero, player.friends)})


def state(player):
    return {band["kind"]: about(band, player) for band in bands_of(player)}


def on_come(player):
    tell_presence(player, "Online")


def on_go(player):
    tell_presence(player, "Offline")


def tell_presence(player, how):
    for nick in player.friends:
        game.hero(nick).hear(f"friend{how}", nick=player.nick)
    for band in bands_of(player):
        tell(band, f"Member{how}", but=player, nick=player.nick)


def on_change(player):
    """He is in his own party's list, too."""
    if player.online:
        for nick in player.friends:
            game.hero(nick).hear("friendInfo", **player.summary())
        for band in bands_of(player):
            tell(band, "MemberInfo", **record(band, player))


# Bands

def bands_of(player):
    return [bands[getattr(player, f"{kind}Id")] for kind in ("party", "raid") if getattr(player, f"{kind}Id")]


def members(band):
    return [game.heroes[str(number)] for number in band["members"]]


def record(band, hero):
    return {**hero.summary(), "leader": hero.id == band["leader"]}


def about(band, player):
    """The whole band, as one of it is told."""
    known = {"id": band["id"], "members": {str(hero.id): record(band, hero) for hero in members(band)}}
    if band["kind"] == "party":
        known.update(level=game.heroes[str(band["leader"])].level, dropMode=band["dropMode"], instance=False,
                     items={key: offered(item, player) for key, item in band["items"].items()})
    return known


def tell(band, evt, /, but=None, **more):
    for hero in members(band):
        if hero is not but:
            hero.hear(band["kind"] + evt, **more)


def own(player, kind, leads=True):
    """His band; most that can be done with it is for its leader."""
    band = bands.get(getattr(player, f"{kind}Id"))
    if not band:
        raise Refused("You have no {band}", band=kind)
    if leads and band["leader"] != player.id:
        raise Refused("Only the leader of the {band} may do this", band=kind)
    return band


def check_may(player, kind):
    """Some are too young, or carry what keeps others away."""
    if getattr(player, f"{kind}Id"):
        raise Refused("{nick} has a {band} already", nick=player.nick, band=kind)
    cursed = any(game.find("itemTpls", buff["itemTplId"]).get("noParty") for buff in player.buffs.values())
    if cursed or player.level < game.world["partySettings"].get("minLevel", 0):
        raise Refused("{nick} can't join a {band} now", nick=player.nick, band=kind)


def invite(player, kind, nick):
    """With his own name he founds it, and becomes its leader. One that was only meant for others ends when none comes."""
    if nick == player.nick:
        return found(player, kind, founder=player.id)
    other, settings = game.partner(player, nick), game.world["partySettings"]
    check_may(other, kind)
    if kind == "party" and abs(player.level - other.level) > settings.get("maxLevelDiff", game.LIMIT):
        raise Refused("{nick} isn't of your level", nick=nick)
    if not getattr(player, f"{kind}Id"):
        found(player, kind)
    band = own(player, kind)
    check_room(band)
    ask(band["id"], other, kind)
    clock.later(ASKED, "groups.unanswered", band["id"])
    other.hear(f"{kind}Request", **{**about(band, other), "nick": player.nick, "expireTime": ASKED})


def check_room(band):
    if len(band["members"]) >= game.world["partySettings"]["maxUserCnt" if band["kind"] == "party" else "maxRaidUserCnt"]:
        raise Refused("The {band} is full", band=band["kind"])


def due_unanswered(key):
    if key in bands:
        end_lonely(bands[key])


def end_lonely(band):
    """Nobody is left, or one who neither wanted to be alone nor waits for an answer."""
    waits = any(question[1] == band["id"] and is_open(question) for question in asked)
    if not band["members"] or len(band["members"]) == 1 and band["members"] != [band.get("founder")] and not waits:
        end(band)


def found(player, kind, founder=0):
    check_may(player, kind)
    key = f"{kind}{life.number('band')}"
    bands[key] = {"id": key, "kind": kind, "leader": player.id, "founder": founder, "members": [player.id], "dropMode": RANDOM, "items": {}}
    setattr(player, f"{kind}Id", key)
    player.hear(f"{kind}Info", **about(bands[key], player))
    chat.changed(player)


def accept(player, kind, key):
    band = bands.get(key)
    if not band or band["kind"] != kind:
        raise Refused("This {band} is no more", band=kind)
    check_may(player, kind), check_room(band)
    if not answered(player, key, kind):
        raise Refused("Nobody asked you")
    band["members"].append(player.id)
    setattr(player, f"{kind}Id", key)
    player.hear(f"{kind}Info", **about(band, player))
    tell(band, "MemberInfo", but=player, **record(band, player))
    chat.changed(player)


def decline(player, kind, key):
    band = bands.get(key)
    if band and answered(player, key, kind):
        chat.note(game.heroes[str(band["leader"])], "{nick} doesn't join your {band}.", "online", nick=player.nick, band=kind)
        end_lonely(band)


def remove(player, kind, nick):
    """Everybody may go; the leader may send others away."""
    band, other = own(player, kind, leads=nick != player.nick), game.hero(nick)
    if other.id not in band["members"]:
        raise Refused("{nick} isn't in your {band}", nick=nick, band=kind)
    tell(band, "MemberRemoved", nick=nick)
    band["members"].remove(other.id)
    out(other, kind)
    if band["members"] and band["leader"] == other.id:
        band["leader"] = band["members"][0]
        tell(band, "LeaderChanged", nick=members(band)[0].nick)
    end_lonely(band)


def out(hero, kind):
    setattr(hero, f"{kind}Id", "")
    hero.hear(f"{kind}Dissolved")
    chat.changed(hero)


def end(band):
    """What nobody has got goes to the leader."""
    leader = game.heroes[str(band["leader"])]
    for key in list(band["items"]):
        hand_out(band, key, leader)
    for hero in members(band):
        out(hero, band["kind"])
    del bands[band["id"]]


def change_leader(player, kind, nick):
    band, other = own(player, kind), game.hero(nick)
    if other.id not in band["members"]:
        raise Refused("{nick} isn't in your {band}", nick=nick, band=kind)
    band["leader"] = other.id
    tell(band, "LeaderChanged", nick=nick)


def do_sendPartyRequest(player, command):
    invite(player, "party", command["nick"])


def do_acceptPartyRequest(player, command):
    accept(player, "party", command["partyId"])


def do_declinePartyRequest(player, command):
    decline(player, "party", command["partyId"])


def do_removePartyMember(player, command):
    remove(player, "party", command["nick"])


def do_changePartyLeader(player, command):
    change_leader(player, "party", command["nick"])


def do_dissolveParty(player, command):
    end(own(player, "party"))


def do_sendRaidRequest(player, command):
    invite(player, "raid", command["nick"])


def do_acceptRaidRequest(player, command):
    accept(player, "raid", command["raidId"])


def do_declineRaidRequest(player, command):
    decline(player, "raid", command["raidId"])


def do_removeRaidMember(player, command):
    remove(player, "raid", command["nick"])


def do_changeRaidLeader(player, command):
    change_leader(player, "raid", command["nick"])


def do_dissolveRaid(player, command):
    end(own(player, "raid"))


# Loot: a thing waits in the party's bag, its place named after the way in which it is shared

def offered(item, hero):
    """As one of them sees it, with his own vote."""
    return {**{key: value for key, value in item.items() if key != "votes"}, "vote": item["votes"].get(str(hero.id), 0)}


def drop_loot(band, article, count=1):
    """The party finds something. Gives its id."""
    item = {**items.new(article, {str(band["dropMode"]): count}), "votes": {}}
    band["items"][item["id"]] = item
    if band["dropMode"] == RANDOM:
        hand_out(band, item["id"], clock.chance("loot").choice(members(band)))
    else:
        for hero in members(band):
            hero.hear("partyItemInfo", **offered(item, hero))
        if band["dropMode"] == VOTE:
            clock.later(VOTING, "groups.vote_end", band["id"], item["id"])
    return item["id"]


def find_item(band, key):
    if key not in band["items"]:
        raise Refused("Somebody has got this already")
    return band["items"][key]


def do_changePartyDropMode(player, command):
    band = own(player, "party")
    if command["dropMode"] not in (RANDOM, LEADER, VOTE):
        raise Refused("Nobody shares like this")
    band["dropMode"] = command["dropMode"]
    tell(band, "DropModeChanged", dropMode=band["dropMode"])


def do_voteForItem(player, command):
    band = own(player, "party", leads=False)
    item = find_item(band, command["itemId"])
    if str(VOTE) not in item["place"] or command["vote"] not in (1, NEED, WOULD_TAKE) or str(player.id) in item["votes"]:
        raise Refused("This isn't to be voted on")
    item["votes"][str(player.id)] = command["vote"]
    player.hear("partyItemInfo", **offered(item, player))


def due_vote_end(key, item):
    """Whoever needs it most; chance decides between equals, and when nobody wants it."""
    band = bands.get(key)
    if not band or item not in band["items"]:
        return
    votes = band["items"][item]["votes"]
    for vote in (NEED, WOULD_TAKE, None):
        wanting = [hero for hero in members(band) if vote is None or votes.get(str(hero.id)) == vote]
        if wanting:
            return hand_out(band, item, clock.chance("loot").choice(wanting))


def do_dropToPartyMember(player, command):
    band, hero = own(player, "party"), game.hero(command["nick"])
    item = find_item(band, command["itemId"])
    if str(LEADER) not in item["place"] or hero.id not in band["members"] or not 0 < command["cnt"] <= item["place"][str(LEADER)]:
        raise Refused("You can't give it like this")
    hand_out(band, item["id"], hero, command["cnt"])


def hand_out(band, key, hero, count=None):
    """All of it, or some pieces."""
    item = band["items"][key]
    (mode, there), = item["place"].items()
    count = count or there
    items.give(hero, item["itemTplId"], count)
    for member in members(band):
        chat.note(member, "{nick} gets: {thing}.", "drop", nick=hero.nick, thing=items.title(item["itemTplId"]))
    if count == there:
        del band["items"][key]
        tell(band, "ItemDrop", id=key)
    else:
        item["place"][mode] -= count
        for member in members(band):
            member.hear("partyItemInfo", **offered(item, member))
