"""Blows, spells and things that are used in fights, and what they do to whom."""
from game import clock, conditions, fight, fight_rules, game, life
from game.check import Late, Refused


def do_castSpell(player, command, rests=True):
    """A blow, a spell of the book, or a thing from a belt or the bag. Things are at hand in everybody's turn. rests: the next ones wait."""
    battle, seat = fight.seat_of(player)
    sources = {code: name for name, code in game.world["fightConst"]["spellSrcType"].items()}
    name, key = sources.get(command["srcType"]), command["srcId"]
    if name == "personal" and key == str(game.code("spellPersonalId", "resurrect")) and battle.fighters[player.id].dead:
        return fight.rise(battle, battle.fighters[player.id])
    waits = seat.free and name != "personal"  # in reserve he can help others, or harm them
    is_thing = name not in ("personal", "book")
    if not name or seat.dead or not is_thing and (seat.stunned or not (seat.active or waits)):
        raise Late()
    if name == "personal":
        if key not in seat.next_stands() or command["targetId"] != seat.opp.id:
            raise Late()
        strike(battle, seat, int(key))
        return {}
    caster = battle.fighters[player.id]
    article, count = caster.sources(name).get(key, (0, 0))
    row, target = game.find("itemTpls", article), battle.fighters.get(command["targetId"])
    if row.get("spellVurodu"):
        caster = seat if seat.vurodu else None
    groups = row.get("spellGroup", {})
    if count < 1 or not caster or not target or not may_reach(row, caster, seat, target) or fight_rules.cost(row, caster) > caster.mp \
            or any(caster.cooldowns.get(group, 0) > seat.round for group in groups) or player.level < row.get("level", 0) \
            or any(effect.get("immuns", 0) & row.get("spellDmgType", 0) for effect in target.effects.values()) \
            or not conditions.holds(row.get("spellRestrict"), player, as_seen(battle, caster)):
        raise Late()
    if is_thing and is_wasted(article, target):
        raise Refused("Nothing would happen")
    if rests:
        caster.cooldowns.update({group: seat.round + rounds for group, rounds in groups.items()})
    is_used_up = is_thing and not discharge(player.items[key])
    if is_thing:
        caster.use(key, name, int(is_used_up))
    foe = seat.opp
    cast(battle, caster, target, article)
    if foe and row.get("spellFinishTurn") and seat.active and seat.opp is foe:
        fight.end_turn(battle, seat)
    return {"cnt": -1 if is_used_up else 0}


def discharge(item):
    """Takes a charge of a thing that has more of them. The last one takes the thing along. He hears of it after the fight."""
    if item.get("charge", 0) < 2:
        return False
    item["charge"] -= 1
    return True


def drink(player, key):
    """What he taps in his bag while he fights. Like all that he uses it leaves the bag at the end, but he hears at once what is left."""
    do_castSpell(player, {"srcType": game.code("spellSrcType", "bag"), "srcId": key, "targetId": player.id}, rests=False)
    item, used = player.items[key], fight.fights[player.fightId].fighters[player.id].used
    player.hear("itemInfo", **{**item, "place": {place: count - used.get((key, place), 0) for place, count in item["place"].items()}})


def is_wasted(article, target):
    """It would only fill up what is full."""
    full = {"hp": target.hp >= target.maxHp, "mp": target.mp >= target.maxMp}
    what = game.world["life"]["itemEffects"].get(str(article))
    return bool(what) and all(full.get(part) for part in what)


def as_seen(battle, one):
    """What the conditions of spells ask for."""
    return {**vars(one), "dead": one.dead, "stun": one.stunned, **battle.about, "tournament": bool(battle.about["vars"].get("round"))}


def may_reach(row, caster, seat, target):
    kind = {code: name for name, code in game.world["fightConst"]["spellTargetType"].items()}.get(row.get("spellTargetType"))
    return not target.dead and {"self": target is caster, "opp": target is seat.opp, "ally": target.team == caster.team,
                                "enemy": target.team != caster.team}.get(kind, False)


def strike(battle, one, stance):
    """A blow ends the turn."""
    one.stance = stance
    foe = one.opp
    play(battle, one, foe, blow_of(one, stance), fight_rules.blow(battle.chance, one, foe, stance))
    if one.opp is foe:
        fight.end_turn(battle, one)


def blow_of(one, stance):
    """The template that shows how it looks."""
    blows = game.world["life"].get("blows", {})
    return blows.get("dragon" if one.vurodu else "hero" if one.player else "beast", {}).get(str(stance), 0)


def cast(battle, caster, target, article):
    row, what = game.find("itemTpls", article), game.world["life"]["itemEffects"].get(str(article), {})
    cost, result = -fight_rules.cost(row, caster), {}
    caster.mp += cost
    if "damage" in what:
        result = {**fight_rules.spell(battle.chance, what["damage"], caster, target), "dmgType": row.get("spellDmgType", 1)}
    play(battle, caster, target, article, result, cost, what)


def play(battle, caster, target, article, result, mp=0, what={}):
    """Everybody near sees the cast, with all that came of it."""
    caster.casts[str(article)] = caster.casts.get(str(article), 0) + 1
    victim = caster if "reflect" in result else target
    events = []
    if "hp" in result:
        events += hurt(battle, caster, victim, {key: value for key, value in result.items() if key != "reflect"})
    if "hp" in what:
        events.append({"evt": "heal", "targetId": target.id, "hp": add_hp(target, what["hp"])})
    if "mp" in what:
        gain = min(what["mp"], target.maxMp - target.mp)
        target.mp += gain
        events.append({"evt": "mana", "targetId": target.id, "mp": gain})
    if "stun" in what and not target.dead:
        events.append({"evt": "effAdd", **add_effect(target, article, "stuns", target.round + what["stun"] + 1)})
    if "buff" in what:
        events.append({"evt": "effAdd", **bless(battle, target, article, what)})
    growth, helps = {}, mp < 0 and not result  # a spell that heals or protects
    kind = game.find("itemTpls", article).get("spellDmgType") if helps else result.get("dmgType")
    school = "vuroduExp" if caster.vurodu else game.find("dmgTypes", kind).get("attr")
    if caster.player and school and (helps or result.get("hp") and victim is not caster):
        growth = {"vuroduExp": 1} if caster.vurodu else {"mastery": 1, "dmgType": kind}
        caster.learned[school] = caster.learned.get(school, 0) + 1
    flags = {key: True for key in ("dodge", "reflect") if key in result}
    fight.show(battle, [caster, target], "cast", persId=caster.id, targetId=target.id, itemTplId=article, stand=caster.stance, mp=mp,
               dmg=caster.dmg, statKilledUsers=caster.kills, events=events, **growth, **flags)
    if victim.dead:
        fight.fall(battle, victim)


def hurt(battle, striker, target, result):
    """Takes the health, and counts. Gives the events that belong to it."""
    damage, more = -result["hp"], []
    if target.mount:
        part = min(fight_rules.mount_part(damage), target.mount["hp"])
        damage -= part
        target.mount["hp"] -= part
        result["mountHp"] = -part
        if not target.mount["hp"]:
            result["mountDeath"] = True
            effect = target.effects.pop(str(target.mount["effect"]))
            more = [{"evt": "effDrop", "targetId": target.id, "id": effect["id"], "mountDeath": True}]
            target.mount = {}
    damage = min(damage, target.hp)
    target.hp -= damage
    if striker is not target:
        striker.dmg += damage
    if target.dead:
        result["death"] = True
        target.deaths += 1
        if striker.team != target.team:
            striker.killed.append(target)
            striker.kills += bool(target.player and not target.vurodu)
    return [{"evt": "damage", "targetId": target.id, "dmgType": 1, **result, "hp": -damage}, *more]


def add_hp(one, hp):
    gain = min(hp, one.maxHp - one.hp) if not one.dead else 0
    one.hp += gain
    return gain


def add_effect(one, article, kind, until, **more):
    number = life.number("effect")
    effect = one.effects[str(number)] = {"id": number, "targetId": one.id, "itemTplId": article, "type": kind, "dropRound": until, "expireTime": 0,
                                         "immuns": 0, **more}
    return effect


def bless(battle, one, article, what):
    """For a while he has other skills, some spells cost him more or less, and some can't touch him."""
    change(one, what.get("skills", {}), what.get("costs", {}))
    effect = add_effect(one, article, "", 0, expireTime=clock.now() + what["buff"], immuns=what.get("immune", 0))
    clock.later(what["buff"], "casts.fade", battle.id, one.id, effect["id"])
    return effect


def change(one, skills, costs):
    for name, amount in skills.items():
        one.skills[name] = one.skills.get(name, 0) + amount
    for group, factor in costs.items():
        one.costs[group] = factor
        if one.player:
            one.player.hear("spellCost", groupId=int(group), k=factor)


def due_fade(key, number, effect):
    if key in fight.fights and str(effect) in fight.fights[key].fighters[number].effects:
        one = fight.fights[key].fighters[number]
        what = game.world["life"]["itemEffects"].get(str(one.effects[str(effect)]["itemTplId"]), {})
        change(one, {name: -amount for name, amount in what.get("skills", {}).items()}, dict.fromkeys(what.get("costs", {}), 1))
        drop_effect(fight.fights[key], one, one.effects[str(effect)])


def drop_effect(battle, one, effect):
    del one.effects[str(effect["id"])]
    fight.show(battle, [one], "effDrop", targetId=one.id, id=effect["id"])
