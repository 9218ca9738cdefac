"""Conditions of the tables, as {"func": "cond.ge", "a.0": {...}, "a.1": {...}}: who may buy, see or cast something."""
from game import game


def holds(tree, player, fighter=None):
    """An empty condition always holds. fighter: who he is in a fight, as a dict of values."""
    return not tree or bool(value(tree, player, fighter or {}))


def value(tree, player, fighter):
    if not isinstance(tree, dict) or "func" not in tree:
        return 0
    names = sorted((key for key in tree if key != "func"), key=lambda key: int(key.rpartition(".")[2] or 0) if "." in key else 0)
    parts = [tree[key] for key in names]

    def number(index):
        return value(parts[index], player, fighter)

    def each():
        return (value(part, player, fighter) for part in parts[0])
    function = FUNCTIONS.get(".".join(tree["func"].split(".")[:2]))
    return float(function(player, fighter, parts, number, each)) if function else 0


def count(player, article, place):
    return sum(item["place"].get(place, 0) if isinstance(item["place"], dict) else item["place"] == place
               for item in player.items.values() if item["itemTplId"] == article)


# Each gets the player, the fighter, the arguments as they stand, the value of one of them, and those of a list.
FUNCTIONS = {
    "context.activator": lambda p, f, a, n, e: n(0),
    "value.const": lambda p, f, a, n, e: a[0],
    "value.vconst": lambda p, f, a, n, e: a[0],
    "value.add": lambda p, f, a, n, e: n(0) + n(1),
    "value.sub": lambda p, f, a, n, e: n(0) - n(1),
    "value.mul": lambda p, f, a, n, e: n(0) * n(1),
    "value.level": lambda p, f, a, n, e: p.level,
    "value.kind": lambda p, f, a, n, e: p.kind,
    "value.gender": lambda p, f, a, n, e: p.gender,
    "value.rank": lambda p, f, a, n, e: p.rank(),
    "value.rank2": lambda p, f, a, n, e: p.rank2(),
    "value.attr": lambda p, f, a, n, e: p.attrs.get(a[0], 0),
    "value.bagItemCnt": lambda p, f, a, n, e: count(p, a[0], "bag"),
    "value.slotItemCnt": lambda p, f, a, n, e: count(p, a[0], "slots"),
    "value.persHP": lambda p, f, a, n, e: f["hp"] / f["maxHp"] if f else p.hp() / p.max_hp(),
    "value.persAbsMP": lambda p, f, a, n, e: f.get("mp", 0),
    "cond.ctrue": lambda p, f, a, n, e: True,
    "cond.cand": lambda p, f, a, n, e: all(e()),
    "cond.cor": lambda p, f, a, n, e: any(e()),
    "cond.cnot": lambda p, f, a, n, e: not n(0),
    "cond.eq": lambda p, f, a, n, e: n(0) == n(1),
    "cond.ne": lambda p, f, a, n, e: n(0) != n(1),
    "cond.lt": lambda p, f, a, n, e: n(0) < n(1),
    "cond.le": lambda p, f, a, n, e: n(0) <= n(1),
    "cond.gt": lambda p, f, a, n, e: n(0) > n(1),
    "cond.ge": lambda p, f, a, n, e: n(0) >= n(1),
    "cond.range": lambda p, f, a, n, e: n(1) <= n(0) <= n(2),
    "cond.gender": lambda p, f, a, n, e: a[0] == p.gender,
    "cond.persAreaId": lambda p, f, a, n, e: a[0] == p.areaId,
    "cond.persActive": lambda p, f, a, n, e: f.get("active") and not f.get("stun"),
    "cond.persNoOpp": lambda p, f, a, n, e: not f.get("opp"),
    "cond.persAlive": lambda p, f, a, n, e: not f.get("dead"),
    "cond.persVurodu": lambda p, f, a, n, e: bool(f.get("vurodu") if f else p.dragon),
    "cond.persPvPFight": lambda p, f, a, n, e: f.get("pvp", False),
    "cond.persTournamentFight": lambda p, f, a, n, e: f.get("tournament", False),
    "cond.persNotClosableFight": lambda p, f, a, n, e: f.get("noUnbind", False),
    "cond.taskFinished": lambda p, f, a, n, e: bool(p.tasks.get(str(a[0]), {}).get("finished")),
    "cond.taskGoalInProgress": lambda p, f, a, n, e: any(str(a[0]) in task["goals"] and not task["goals"][str(a[0])]["reached"]
                                                         for task in p.tasks.values()),
    "cond.recipeLearned": lambda p, f, a, n, e: str(a[0]) in p.recipes,
    "cond.userHasMount": lambda p, f, a, n, e: a[0] in p.mounts,
    "cond.clanInWar": lambda p, f, a, n, e: bool(game.keep.table("clans").get(str(p.clanId), {}).get("war")),
}
