"""How strong somebody is, and what a blow does. All formulas of the fights are here."""


def skills(level):
    """What a hero has by himself."""
    return {"maxHp": 60 + 12 * level, "strength": 6 + 2 * level, "agility": 4 + level, "intellect": 4 + level, "defence": 2 + level,
            "maxMana": 8 + level, "fire": 0, "life": 0, "bagSize": 40, "beltSize": 10, "beltSize2": 0, "moroksBeltSize": 0,
            "maxAgil": 100, "maxInstAgil": 20, "agilCostMult": 100, "teleportCostMult": 100, "injuryHealMult": 100}
