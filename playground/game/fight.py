"""Fights: who stands against whom, whose turn it is, and what everybody sees of it.

A fight consists of duels; who has no opponent waits. A hero steers one fighter: himself, or his dragon. He sees his own duel, the one
of whom he watches, and his targets. Fights end with the server.
"""
import random

from game import attacks, casts, chat, clock, fight_rules, fighter, game, groups, items, life, quests, spoils, trade, travel
from game.check import Late, Refused
from words import say

fights = {}  # id -> Fight


class Fight:
    def __init__(self, title, area, level, by, **about):
        """by: whose chance it is. about: members of fightState, as noUnbind, and
        then(fight, winner): what follows it; side: whom others join unless they say it; trial: nothing is won or lost;
        wounds: rows of injuries, of which the losers get one."""
        self.id = f"f{life.number('fight')}"
        self.title, self.areaId, self.level, self.started = title, area, level, clock.now()
        self.then, self.side, self.trial = about.pop("then", None), about.pop("side", 1), about.pop("trial", False)
        self.wounds = about.pop("wounds", {})
        self.about = {"pvp": False, "closed": False, "noUnbind": False, "noVuroduSwitch": False, "vars": {}, **about}
        self.chance = random.Random(clock.chance(f"fights of {by}").random())
        self.fighters, self.beasts, self.turns, self.over = {}, 0, 0, False
        fights[self.id] = self

    def head(self):
        return {"id": self.id, "title": self.title, "level": self.level, "areaId": self.areaId, "areaArenaId": self.areaId, **self.about}

    def next_number(self):
        self.beasts += 1
        return -self.beasts

    def seats(self):
        """The fighters whom heroes steer, those who left excepted."""
        return [one.dragon if one.steers else one for one in self.fighters.values() if one.player and not one.vurodu and not one.left]


# Beginning and joining

def begin(fight):
    """Everybody who is in it by now gets to know."""
    for one in list(fight.fighters.values()):
        enter(fight, one)
    pair_up(fight)
    clock.later(3, "fight.overview", fight.id)


def enter(fight, one):
    if one.player and not one.vurodu:
        trade.stop(one.player)
        one.player.fightId = fight.id
        one.ready = by_itself(one)
        one.player.hear("fightState", **state_for(fight, one))
        clock.later(15, "fight.start", fight.id, one.id)
        chat.changed(one.player, himself=False)
        travel.tell_trackers(one.player)


def state_for(fight, one):
    """The fight as it stands, for the hero himself."""
    state = {**fight.head(), "persList": {str(n): other.row() for n, other in enumerate(fight.fighters.values(), 1)}, "persSelf": one.own()}
    if one.steers:
        state["persVurodu"] = one.dragon.own()
    if one.dragon:
        state["vurodu"] = one.dragon.full()
    return state


def on_enter(player):
    """Back after a lost line."""
    if player.fightId in fights:
        one = fights[player.fightId].fighters[player.id]
        if not one.left:
            player.hear("fightState", **state_for(fights[player.fightId], one))


def join(fight, player, team):
    """One more, who finds an opponent as soon as he is ready."""
    one = fight.fighters[player.id] = fighter.hero(player, team, before=fight.fighters.get(player.id))
    tell_all(fight, "persListChange", **one.full(), but=player)
    enter(fight, one)
    pair_up(fight)  # whom nobody plays is ready at once


def check_fit(player):
    if player.fightId:
        raise Refused("You are in a fight already")
    if player.hp() < player.max_hp() / 10:
        raise Refused("You are too weak to fight")


def do_attackBot(player, command):
    check_fit(player)
    bot = travel.area_bots(player.areaId).get(str(command["id"]))
    if not bot:
        raise Refused("It has gone")
    if bot["fightId"]:
        return do_attack(player, {"fightId": bot["fightId"], "team": 0, "assaultId": 0})
    hunt(player, game.row("areaBots", bot["areaBotId"])["botTplId"], bot)


def hunt(player, template, bot=None, link=0):
    """Against one beast: of the area, or one that only he sees."""
    check_fit(player)
    row = game.row("botTpls", template)
    fight = Fight(say("{one} and {other}", one=player.nick, other=row["title"]), player.areaId, row["level"], player.nick)
    fight.fighters[player.id] = fighter.hero(player, 1)
    foe = fighter.beast(fight.next_number(), 2, template, bot["id"] if bot else 0)
    fight.fighters[foe.id] = foe
    if bot:
        bot["fightId"] = fight.id
        travel.tell_bot(player.areaId, bot)
    player.fightLink = link
    begin(fight)
    if link:
        quests.tell_links(player)


def do_attackUser(player, command):
    """A friendly duel, if one may say so: nobody is injured."""
    other = game.partner(player, command["nick"])
    check_foe(player, other)
    duel(player, other)


def check_foe(player, other):
    check_fit(player)
    if other.areaId != player.areaId or other.fightId:
        raise Refused("{nick} can't be attacked now", nick=other.nick)
    if other.level < game.world["settings"]["minAssaultLevel"]:
        raise Refused("{nick} is too young for this", nick=other.nick)


def duel(player, other, **about):
    title, level = say("{one} and {other}", one=player.nick, other=other.nick), max(player.level, other.level)
    fight = Fight(title, player.areaId, level, player.nick, pvp=True, **about)
    fight.fighters = {player.id: fighter.hero(player, 1), other.id: fighter.hero(other, 2)}
    begin(fight)
    return fight


def do_fightList(player, command):
    """Of his area."""
    return {"fights": {fight.id: {**fight.head(), "started": fight.started, "arenaAreaId": fight.areaId, "iconId": 2 if fight.about["pvp"] else 1,
                                  "persList": {str(n): one.row() for n, one in enumerate(fight.fighters.values(), 1)}}
                       for fight in fights.values() if fight.areaId == player.areaId}}


def do_attack(player, command):
    """Joins one side; 0 is the side against the beast, or that of the owner of a place."""
    check_fit(player)
    fight = fights.get(command["fightId"])
    if not fight or fight.areaId != player.areaId:
        raise Refused("This fight is over")
    if fight.about["closed"] or command["team"] not in (0, 1, 2):
        raise Refused("Nobody else may join")
    if command["assaultId"]:
        item = game.row("assaults", command["assaultId"])["itemTplId"]
        items.need(player, item)
        items.spend(player, item)
    join(fight, player, command["team"] or fight.side)


def do_startTestFight(player, command):
    """He steers a dragon, to see how it fights."""
    check_fit(player)
    row = game.row("botTpls", command["botTplId"])
    if row.get("groupId") != game.world["settings"]["userVuroduGroupId"]:
        raise Refused("This is no dragon for you")
    fight = Fight(say("A trial"), player.areaId, row["level"], player.nick, closed=True, trial=True)
    me = fight.fighters[player.id] = fighter.hero(player, 1)
    me.dragon, me.steers = fighter.beast(fight.next_number(), 1, command["botTplId"]), True
    vars(me.dragon).update(player=player, vurodu=1, ownerId=me.id, ready=False)
    foe = fighter.beast(fight.next_number(), 2, command["botTplId"])
    for one in (me.dragon, foe):
        one.hp = one.maxHp = one.maxHp // 2  # a trial is short
    fight.fighters.update({me.dragon.id: me.dragon, foe.id: foe})
    begin(fight)


# What is seen

def tell_all(fight, evt, /, but=None, **members):
    for seat in fight.seats():
        if seat.player is not but:
            seat.player.hear(evt, **members)


def in_sight(fight, seat):
    """Everybody whom this one sees from near."""
    seen = [fight.fighters[seat.player.id], seat, seat.opp, seat.dragon, seat.watched, seat.watched and seat.watched.opp, *seat.targets.values()]
    return {one.id for one in seen if one}


def show(fight, who, evt, /, **members):
    """To all who see one of these fighters."""
    for seat in fight.seats():
        if in_sight(fight, seat) & {one.id for one in who if one}:
            seat.player.hear(evt, **members)


def tell_turn(seat, one):
    """Whose turn it is, from his side."""
    stands = {"nextStands": one.next_stands()} if one is seat else {}
    seat.player.hear("attackNow" if one.active else "attackWait", persId=one.id, remained=one.remained(), **stands)


def tell_pairs(fight):
    """Each hears of his own new opponent, and of the one of whom he watches."""
    for seat in fight.seats():
        pair = seat.opp.id if seat.opp else 0, seat.watched.opp.id if seat.watched and seat.watched.opp else 0
        before = getattr(seat, "pair", (0, 0))
        if seat.ready and pair != getattr(seat, "pair", None):
            for one, now, last in zip((seat, seat.watched), pair, before):
                if now and now != last:
                    seat.player.hear("oppNew", **{**one.opp.full(), "persId": one.id})
                    tell_turn(seat, one)
            if not pair[0]:
                tell_turn(seat, seat)
            seat.player.hear("pairChange", oppId=pair[0], obsOppId=pair[1])
            seat.pair = pair


# Pairs and turns

def do_fightReady(player, command):
    fight, seat = seat_of(player)
    make_ready(fight, seat)


def due_start(key, number):
    """Whoever takes too long to come is there now."""
    if key in fights:
        one = fights[key].fighters[number]
        make_ready(fights[key], one.dragon if one.steers else one)


def make_ready(fight, one):
    if not one.ready:
        one.ready = True
        pair_up(fight)


def pair_up(fight):
    """Those without an opponent get one."""
    sides = [[one for one in fight.fighters.values() if one.team == team and one.free] for team in (1, 2)]
    for one, other in zip(*sides):
        one.opp, other.opp = other, one
        first, second = (one, other) if one.player or not other.player else (other, one)
        if one.player and other.player and fight.chance.random() < 0.5:
            first, second = second, first
        second.active = False  # he may have struck down another one in his turn
        give_turn(fight, first)
    tell_pairs(fight)


def give_turn(fight, one):
    fight.turns += 1
    one.active, one.turn, one.until = True, fight.turns, clock.now() + fight_rules.TURN
    if by_itself(one):
        clock.later(fight_rules.ANSWER, "fight.move", fight.id, one.id, one.turn)
    else:
        clock.later(fight_rules.TURN, "fight.time_out", fight.id, one.id, one.turn)


def end_turn(fight, one):
    """The other may strike, and what lasts for rounds goes on."""
    one.active, one.until = False, 0
    other = one.opp
    if not other:
        return
    other.round += 1
    show(fight, [one, other], "newRound", persId=other.id, round=other.round)
    for effect in [effect for effect in other.effects.values() if 0 < effect.get("dropRound", 0) <= other.round]:
        casts.drop_effect(fight, other, effect)
    back = fight_rules.mana(other)
    if back > 0:
        other.mp += back
        show(fight, [other], "mana", targetId=other.id, mp=back)
    give_turn(fight, other)
    for seat in fight.seats():
        for seen in (seat, seat.watched):
            if seen in (one, other):
                tell_turn(seat, seen)


def due_time_out(key, number, turn):
    if key in fights:
        one = fights[key].fighters[number]
        if one.active and one.turn == turn:
            end_turn(fights[key], one)


def do_completeTurn(player, command):
    fight, seat = seat_of(player)
    if not seat.active:
        raise Late()
    end_turn(fight, seat)


def by_itself(one):
    """Beasts, dragons that nobody steers, heroes who are only there for the looks, and those whose player has gone."""
    if one.player and not one.vurodu:
        return not one.player.online or one.player.id not in game.sessions and one.player.id not in game.companions
    return not one.player or not one.player.fightId or not fights[one.player.fightId].fighters[one.ownerId].steers


def due_move(key, number, turn):
    """A beast strikes from any stance."""
    fight = fights.get(key)
    one = fight and fight.fighters[number]
    if one and one.active and one.turn == turn:
        if one.stunned:
            end_turn(fight, one)
        else:
            casts.strike(fight, one, fight.chance.choice((fight_rules.ATTACK, fight_rules.DEFEND)))


def due_overview(key):
    """How all the others fare."""
    if key in fights:
        states = {str(one.id): one.state() for one in fights[key].fighters.values()}
        tell_all(fights[key], "persListState", **states)
        clock.later(3, "fight.overview", key)


def seat_of(player):
    fight = fights.get(player.fightId)
    one = fight and fight.fighters[player.id]
    if not fight or one.left or fight.over:
        raise Late()
    return fight, one.dragon if one.steers else one


def team_of(player):
    return fights[player.fightId].fighters[player.id].team


def in_use(player, item):
    """He has used pieces of it. They leave his bag at the end."""
    return player.fightId in fights and any(key == item for key, place in fights[player.fightId].fighters[player.id].used)


# Falling, rising, leaving

def fall(fight, one):
    """His opponent looks for another."""
    one.mp, one.active = 0, False
    if one.opp:
        one.opp.active, one.opp.opp, one.opp = False, None, None
    if beaten(fight, one.team):
        if not any(may_rise(other) for other in fight.fighters.values() if other.team == one.team):
            return finish(fight, 3 - one.team)
        clock.later(15, "fight.give_up", fight.id, one.team)
    pair_up(fight)


def beaten(fight, team):
    return all(one.out for one in fight.fighters.values() if one.team == team)


def may_rise(one):
    return one.player and not one.vurodu and not one.left and not by_itself(one) and one.count(fighter.ashes()) > 0


def due_give_up(key, team):
    """Nobody has risen again."""
    fight = fights.get(key)
    if fight and beaten(fight, team):
        finish(fight, 3 - team)


def rise(fight, one):
    """Back on his own feet; his dragon goes on by itself."""
    if not one.dead or not may_rise(one):
        raise Late()
    ash = fighter.ashes()["itemTplId"]
    one.use(next(key for key, (article, count) in one.sources("bag").items() if article == ash and count > 0), "bag")
    one.player.hear("spellCountChange", itemTplId=ash, cnt=-1)
    part = game.world["life"]["itemEffects"].get(str(ash), {}).get("resurrect", 50)
    if one.steers:  # and sees whom he has seen before
        one.watched, one.targets, one.pair = one.dragon.watched, one.dragon.targets, (0, one.dragon.pair[1])
    one.hp, one.ready, one.steers = max(1, one.maxHp * part // 100), True, False
    tell_all(fight, "resurrect", targetId=one.id, hp=one.hp)  # also who has killed him, and sees him no more
    pair_up(fight)
    return {"cnt": -1}


def do_fightUnbind(player, command):
    """Dead men may go, if their dragon is dead too. What they get is told at the end."""
    fight, seat = seat_of(player)
    one = fight.fighters[player.id]
    if not one.dead or fight.about["noUnbind"] or one.dragon and not one.dragon.dead:
        raise Refused("You can't leave now")
    one.left = True
    leave(fight, one)
    player.hear("fightResults", **spoils.results(fight, one, 0, finish=False))
    tell_all(fight, "persListRemove", id=one.id)


def leave(fight, one):
    """He is his own man again."""
    player, link = one.player, one.player.fightLink
    player.fightId, player.fightLink = "", 0
    player.set_hp(one.hp)
    player.hear("userInfo", **player.hp_times())
    groups.after_fight(player, fight)
    if link:
        quests.tell_links(player)
    chat.changed(player)
    travel.tell_trackers(player)


# Watching and targets

def do_fightSetObserve(player, command):
    """0 ends it."""
    fight, seat = seat_of(player)
    if not command["persId"]:
        seat.watched = None
        seat.pair = (seat.opp.id if seat.opp else 0, 0)
        return {"persId": 0}
    watched = fight.fighters.get(command["persId"])
    if not watched:
        raise Late()
    watch(seat, watched)
    return {"persId": watched.id}


def watch(seat, watched):
    seat.watched = watched
    seat.pair = seat.opp.id if seat.opp else 0, watched.opp.id if watched.opp else 0
    seat.player.hear("obsNew", **{**watched.full(), "pairState": {"opp": watched.opp.full()} if watched.opp else {}})


def do_fightSetTarget(player, command):
    """One friend and one foe; 0 drops it."""
    fight, seat = seat_of(player)
    target = fight.fighters.get(command["persId"])
    if command["persId"] and (not target or target.team != command["team"]):
        raise Late()
    seat.targets[command["team"]] = target
    if target:
        player.hear("trgNew", **{**target.full(), "persId": target.id})


# Dragons

def do_summonVurodu(player, command):
    fight, seat = seat_of(player)
    one = fight.fighters[player.id]
    if not player.dragon or one.dragon or one.dead:
        raise Refused("Your dragon doesn't come")
    one.dragon = fighter.dragon(fight.next_number(), one)
    fight.fighters[one.dragon.id] = one.dragon
    tell_all(fight, "persListChange", but=player, **one.dragon.full())
    if not player.mode.get("noAutoObsVurodu"):
        watch(one, one.dragon)
    pair_up(fight)
    return {"vuroduPersId": one.dragon.id, "vurodu": one.dragon.full()}


def do_fightSwitchToVurodu(player, command):
    """Dead himself, he fights on as his dragon."""
    fight, seat = seat_of(player)
    one = fight.fighters[player.id]
    if not one.dead or not one.dragon or one.dragon.dead or one.steers or fight.about["noVuroduSwitch"]:
        raise Refused("You can't steer your dragon now")
    one.steers, dragon = True, one.dragon
    dragon.pair = dragon.opp.id if dragon.opp else 0, 0
    if dragon.active:
        give_turn(fight, dragon)
    player.hear("persVuroduInfo", **{**dragon.own(), "ready": True})


# The end

def finish(fight, winner):
    """Now things and experience change hands."""
    fight.over = True
    del fights[fight.id]
    spoils.report(fight)
    spoils.share(fight, winner)
    fight.injured = attacks.wound(fight, winner)
    beasts = [one for one in fight.fighters.values() if one.areaBot]
    for one in [one for one in fight.fighters.values() if one.player and not one.vurodu]:
        if not one.left:
            one.player.hear("fightFinish", winnerTeam=winner)
        found = spoils.results(fight, one, winner, finish=True)
        if not one.left:
            leave(fight, one)
        one.player.hear("fightResults", **found)
    dead = [one.areaBot for one in beasts if one.dead]
    if dead:
        travel.bots_dead(fight.areaId, dead)
    for one in beasts:
        if not one.dead:
            bot = travel.area_bots(fight.areaId)[str(one.areaBot)]
            bot["fightId"] = ""
            travel.tell_bot(fight.areaId, bot)
    if fight.then:
        fight.then(fight, winner)
