"""What becomes of a hero: levels, ranks, reputations, his dragon, his spells and his collections."""
from game import chat, game


def gain(player, exp=0, honor=0, honor2=0, money=0):
    """Past a threshold he rises."""
    level, ranks = player.level, (player.rank(), player.rank2())
    player.exp, player.honor = min(game.LIMIT, player.exp + exp), min(game.LIMIT, player.honor + honor)
    player.honor2 = min(game.LIMIT, player.honor2 + honor2)
    while str(player.level + 1) in game.world["levels"] and player.exp >= game.world["levels"][str(player.level + 1)]["exp"]:
        player.level += 1
        money += game.world["levels"][str(player.level)].get("money", 0)
    news = {"exp": player.exp}
    if honor:
        news["honor"] = player.honor
    if honor2:
        news["honor2"] = player.honor2
    if money:
        player.money["1"] = min(game.LIMIT, player.money["1"] + money)
        news["money"] = player.money
    if player.level > level:
        news.update(level=player.level, skills=player.skills())
    for name, before, now in zip(("rank", "rank2"), ranks, (player.rank(), player.rank2())):
        if before != now:
            news[name] = now
    player.hear("userInfo", **news)
    if player.level > level or ranks != (player.rank(), player.rank2()):
        chat.changed(player)


def add_attrs(player, attrs):
    """Reputations and masteries grow, now and then they shrink."""
    changes = {name: max(-player.attrs.get(name, 0), min(game.LIMIT - player.attrs.get(name, 0), amount)) for name, amount in attrs.items()}
    changes = {name: amount for name, amount in changes.items() if amount}
    for name, amount in changes.items():
        player.attrs[name] = player.attrs.get(name, 0) + amount
    if changes:
        player.hear("addAttr", **changes)


def count_kills(player, beasts, users):
    """Every fifth brings a word of praise."""
    for name, count in (("killedBots", beasts), ("killedUsers", users)):
        before = player.kills.get(name, 0)
        player.kills[name] = before + count
        if before // 5 < (before + count) // 5:
            player.hear("bonusInfo", type=name, noMoney=True)


def hatch(player, botTplId, nick="", trend=0):
    """He has a dragon now, or his has grown into this one."""
    player.dragon = {"nick": nick, **player.dragon, "botTplId": botTplId, "trend": trend, "hpT0": 0, "hpT1": 1}
    player.dragon["skills"] = dragon_skills(player)
    player.hear("vuroduInfo", **player.dragon)


def dragon_skills(player):
    skills = dict(game.find("botTpls", player.dragon["botTplId"]).get("skills", {}))
    for item in player.items.values():
        if item["place"] == "vurodu":
            for name, value in game.find("itemTpls", item["itemTplId"]).get("skills", {}).items():
                skills[name] = skills.get(name, 0) + value
    return skills


def do_getUserFullPubData(player, command):
    return game.hero(command["nick"]).profile()
