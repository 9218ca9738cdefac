"""What becomes of a hero: levels, ranks, reputations, his dragon, his spells and his collections."""
from game import clock, game, items, quests
from game.check import Refused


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
        game.ask("on_change", player)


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


def state(player):
    return {"book": player.book, "collections": player.collections}


def on_enter(player):
    if player.dragon:
        player.hear("vuroduInfo", **player.dragon)


# The dragon grows into the next one of its line

def do_vuroduLevelUp(player, command):
    template, settings = game.row("botTpls", command["botTplId"]), game.world["vuroduSettings"]
    if player.dragon:
        now = game.find("botTpls", player.dragon["botTplId"])
        line = {name: now.get(name) for name in ("gender", "dmgType")}
        if next(iter(game.rows("botTpls", level=now.get("level", 0) + 1, **line)), "") != str(command["botTplId"]):
            raise Refused("Your dragon can't become this one")
        rank = next(iter(game.rows("vuroduRanks", level=template["level"]).values()), None)
        if not rank or player.level < template["level"] or player.attrs.get("vuroduExp", 0) < rank["exp"]:
            raise Refused("Your dragon isn't ready to grow")
        essence = game.row("dmgTypes", template["dmgType"])["substanceItemTplId"]
        items.need(player, essence, rank["essences"])
    else:
        rank = next(iter(game.rows("vuroduRanks", firstLevel=True).values()))
        if template.get("groupId") != settings["groupId"] or template["level"] != rank["level"]:
            raise Refused("This dragon can't be chosen")
        if player.level < settings["minUserLevel"]:
            raise Refused("You may choose a dragon at level {level}", level=settings["minUserLevel"])
        essence = 0
    items.need(player, rank["itemTplId"], 1 + (essence == rank["itemTplId"]) * rank["essences"])
    items.spend(player, rank["itemTplId"])
    if essence:
        items.spend(player, essence, rank["essences"])
    hatch(player, command["botTplId"])


def do_vuroduRename(player, command):
    """The first name is free."""
    nick = command["nick"].strip()
    if not player.dragon or not 0 < len(nick) <= 20:
        raise Refused("A dragon's name has 1 to 20 letters")
    if player.dragon["nick"]:
        player.pay({"2": game.world["settings"]["vuroduRenamePrice"]})
    player.dragon["nick"] = nick
    player.hear("vuroduInfo", nick=nick)


# Spells

def mastery(player, school):
    """His rank in a school of magic."""
    points = player.attrs.get(game.row("dmgTypes", school).get("attr"), 0)
    return max((row["rank"] for row in game.world["spellRanks"].values() if row.get("attr", 0) <= points), default=0)


def do_learnSpell(player, command):
    """The next rank takes the place of the one that he knows."""
    spell, key = game.row("spells", command["spellId"]), command["spellId"]
    known = next((number for number in player.book if game.find("spells", number).get("nextSpellId") == key), None)
    if not known and (spell.get("firstSpellId", key) != key or knows(player, key)):
        raise Refused("You can't learn this spell now")
    needed = next(iter(game.rows("spellRanks", rank=spell["rank"]).values()), {})
    if mastery(player, spell["dmgType"]) < spell["rank"] or known and player.level < needed.get("level", 0):
        raise Refused("You don't know enough of this school")
    for article, count in spell.get("upgradeCost", {}).items():
        items.need(player, int(article), count)
    for article, count in spell.get("upgradeCost", {}).items():
        items.spend(player, int(article), count)
    teach(player, key, known)


def knows(player, key):
    """This spell, or one of its other ranks."""
    line = game.find("spells", key).get("firstSpellId", key)
    return any(game.find("spells", number).get("firstSpellId", number) == line for number in player.book)


def teach(player, key, known=None):
    """known: the rank that it takes the place of."""
    player.book = [key if number == known else number for number in player.book] if known else [*player.book, key]
    player.hear("userInfo", book=player.book)
    quests.grow(player, "learn", True)


# Collections

def do_exchangeCollection(player, command):
    """One of each thing, and what it needs besides, from the bag or from what other collections brought."""
    row, key = game.row("collections", command["id"]), str(command["id"])
    settings, things = game.world["paymentSettings"], row["items"]
    discount = settings.get("discountCollection") == command["id"]
    if row.get("adminOnly") or discount and player.moneyBonus.get("expireTime", 0) > clock.now():
        raise Refused("This collection can't be completed now")
    needed = {article: 1 for article in (things.values() if isinstance(things, dict) else things)}
    for article, count in row.get("activators", {}).items():
        needed[int(article)] = needed.get(int(article), 0) + count
    for article, count in needed.items():
        if items.count_of(player, article) + items.count_of(player, article, "collections") < count:
            raise Refused("Something is missing in this collection")
    for article, count in needed.items():
        from_bag = min(count, items.count_of(player, article))
        items.spend(player, article, from_bag)
        items.spend(player, article, count - from_bag, "collections")
    if discount:
        player.moneyBonus = {"bonus": settings["discountValue"], "expireTime": clock.now() + 86400}
        player.hear("userInfo", moneyBonus=player.moneyBonus)
    if row.get("targetItem"):
        items.give(player, row["targetItem"], row.get("targetItemCnt", 1))
    if settings.get("bonusCollection") == command["id"]:
        items.give(player, settings["bonusItemTplId"])
    player.collections[key] = player.collections.get(key, 0) + 1
    player.hear("userInfo", collections=player.collections)
    quests.grow(player, "collect", True)
