"""How strong somebody is, and what a blow does. All formulas of the fights are here.

A duel of equals takes ten blows from each, about a minute; a wolf loses against somebody new.
"""
TURN = 30  # seconds to strike
ANSWER = 2  # seconds that beasts think about it

ATTACK, DEFEND, MAGIC = 1, 2, 3  # the stances to strike from


def skills(level):
    """What a hero has by himself."""
    return {"maxHp": 60 + 12 * level, "strength": 6 + 2 * level, "agility": 4 + level, "intellect": 4 + level, "defence": 2 + level,
            "maxMana": 8 + level, "fire": 0, "life": 0, "bagSize": 40, "beltSize": 10, "beltSize2": 0, "moroksBeltSize": 0,
            "maxAgil": 100, "maxInstAgil": 20, "agilCostMult": 100, "teleportCostMult": 100, "injuryHealMult": 100}


def blow(chance, striker, target, stance):
    """What happens to the target: members of a "damage", or {"dodge": True}."""
    if chance.random() < min(0.25, target.skills.get("agility", 0) / 200):
        return {"dodge": True}
    power = (2 + striker.skills.get("strength", 1) * 0.75) * chance.uniform(0.85, 1.15) * (1.2 if stance == ATTACK else 1)
    return hit(chance, power, target)


def spell(chance, power, caster, target):
    """Now and then it comes back to the caster; the clever resist a part of it."""
    power += caster.skills.get("intellect", 0) / 2
    if chance.random() < 0.05:
        return {"reflect": True, **hit(chance, power, caster)}
    result = hit(chance, power, target)
    if chance.random() < min(0.3, target.skills.get("intellect", 0) / 40):
        result["resist"] = -result["hp"] // 3
        result["hp"] += result["resist"]
    return result


def hit(chance, power, target):
    result = {}
    if chance.random() < 0.1:
        power *= 1.8
        result["crit"] = True
    elif target.stance == DEFEND and chance.random() < 0.3:
        power *= 0.5
        result["block"] = True
    armour = int(target.skills.get("defence", 0) / 4 * (1.2 if target.stance == DEFEND else 1))
    if armour >= power / 3:
        result["armor"] = armour
    return {"hp": -max(1, round(power - armour)), **result}


def cost(row, caster):
    """Mana for a spell; some groups of them may be cheaper for him, or dearer."""
    result = row.get("spellManaCost", 0)
    for group in row.get("spellGroup", {}):
        result *= caster.costs.get(group, 1)
    return int(result + 0.5)


def mana(fighter):
    """What comes back at the beginning of a turn."""
    return min(fighter.maxMp - fighter.mp, 3 if fighter.stance == MAGIC else 1)


def mount_part(damage):
    """How much of a blow a mount takes for its rider."""
    return damage // 3


def reward(fight, fighter, beasts):
    """For one who has won. beasts: the rows of life.json of those who were killed. Whoever joined others shares with them."""
    friends = sum(1 for other in fight.fighters.values() if other.team == fighter.team and other.player and not other.vurodu)
    gain = {name: sum(beast.get(name, 0) for beast in beasts) // friends for name in ("exp", "money", "honor")}
    for other in fight.fighters.values():
        if other.team != fighter.team and other.player and not other.vurodu:
            gain["exp"] += 5 * other.level
            gain["honor"] += 2 * other.level
    return gain
