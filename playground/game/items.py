"""Things: what lies where, what is worn, used, sold, repaired, improved and kept in houses.

An item counts its pieces by place: {"bag": 3, "belt": 2}. Worn, its place is one text ("slots", "vurodu", "mount_1") and its slot the
mask that it covers.
"""
import math

from game import casts, character, chat, clans, clock, effects, fight, game, life, quests
from game.check import Refused

BELTS = {"belt": "beltSize", "belt2": "beltSize2", "moroksBelt": "moroksBeltSize"}  # and the skill that says how much they hold
MANY = 1000  # the most of something that doesn't lie in stacks, at once
OWN = ("id", "place", "slot", "createTime")  # where two pieces of one kind may differ, and still lie in one stack


# Things come and go. Each of these tells the player.

def new(article, place):
    row, now = game.find("itemTpls", article), clock.now()
    return {"id": str(life.number("item")), "itemTplId": article, "slot": 0, "place": place, "createTime": now,
            "expireTime": now + row["validity"] if row.get("validity") else 0, "durability": row.get("maxDurability", 0), "charge": row.get("maxCharge", 0)}


def give(player, article, count=1, place="bag"):
    """Gives the items that he has now, or has more of."""
    stacked = game.find("itemTpls", article).get("stacked")
    return [add(player, new(article, {place: count if stacked else 1}), place) for _ in range(1 if stacked else count)]


def add(player, item, place="bag"):
    """Puts a thing from elsewhere to his others: what lies in stacks joins one of its kind."""
    if game.find("itemTpls", item["itemTplId"]).get("stacked"):
        same = next((other for other in player.items.values() if isinstance(other["place"], dict) and alike(other, item)), None)
        if same:
            same["place"][place] = min(game.LIMIT, same["place"].get(place, 0) + pieces(item, place))
            item = same
    player.items[item["id"]] = item
    watch(player, item)
    player.hear("itemInfo", **item)
    return item


def watch(player, item):
    """Some things last only for a while."""
    if item["expireTime"]:
        clock.later(item["expireTime"] - clock.now(), "items.expiry", player.id, item["id"])


def alike(one, other):
    return {**one, **dict.fromkeys(OWN)} == {**other, **dict.fromkeys(OWN)}


def take(player, item, count=1, place="bag"):
    """Takes pieces away; gives them as an item of their own."""
    part = {**item, "id": str(life.number("item")), "place": {place: count}, "slot": 0}
    left = {} if isinstance(item["place"], str) else {**item["place"], place: item["place"].get(place, 0) - count}
    item["place"] = {name: number for name, number in left.items() if number}
    if item["place"]:
        player.hear("itemInfo", **item)
    else:
        part["id"] = item["id"]
        del player.items[item["id"]]
        player.hear("itemDrop", id=item["id"])
    return part


def due_expiry(number, key):
    player = game.heroes[str(number)]
    item = player.items.get(key)
    if item and 0 < item["expireTime"] <= clock.now():
        worn = item["place"] == "slots"
        del player.items[key]
        player.hear("itemDrop", id=key)
        if worn:
            tell_clothes(player)


# Looking

def title(article):
    return game.find("itemTpls", article).get("title", "?")


def own(player, key):
    if key not in player.items:
        raise Refused("You don't have this")
    if fight.in_use(player, key):
        raise Refused("You are using this in a fight")
    return player.items[key]


def pieces(item, place):
    return item["place"].get(place, 0) if isinstance(item["place"], dict) else int(item["place"] == place)


def count_in(item, place, count):
    """So many pieces lie there, or the player is refused."""
    if not 0 < count <= pieces(item, place):
        raise Refused("You don't have so many of them there")
    return count


def count_of(player, article, place="bag"):
    return sum(pieces(item, place) for item in player.items.values() if item["itemTplId"] == article)


def need(player, article, count=1, place="bag"):
    """Checks that he has so many of a kind."""
    if count_of(player, article, place) < count:
        raise Refused("You need {count} x {thing}", count=count, thing=title(article))


def spend(player, article, count=1, place="bag"):
    """Takes so many of a kind, from as many stacks as it needs."""
    for item in list(player.items.values()):
        if count and item["itemTplId"] == article and pieces(item, place):
            taken = min(count, pieces(item, place))
            take(player, item, taken, place)
            count -= taken


def cells(items, place):
    """How many cells of a bag or chest are taken."""
    return sum(pieces(item, place) > 0 and not game.find("itemTpls", item["itemTplId"]).get("noWeight") for item in items.values())


def overfull(player):
    return cells(player.items, "bag") > player.skills()["bagSize"]


def check_room(items, item, place, size):
    """Another piece of what lies there already needs no cell of its own."""
    if not pieces(item, place) and cells(items, place) >= size:
        raise Refused("There is no room left")


def check_level(player, row):
    if row.get("level", 0) > player.level or player.level > row.get("maxLevel", game.LIMIT):
        raise Refused("This isn't for your level")


# From place to place

def move(player, item, count, origin, target):
    if isinstance(item["place"], str):
        item["place"] = {target: 1}
    else:
        item["place"][origin] -= count
        item["place"][target] = item["place"].get(target, 0) + count
        item["place"] = {name: number for name, number in item["place"].items() if number}
    item["slot"] = 0
    player.hear("itemInfo", **item)


def do_itemToBag(player, command):
    """From a belt, a chest, or from himself, his dragon or a mount."""
    if command["houseId"] and house(player, command["houseId"]).get("clan"):
        return clans.take_out(player, command)
    item, place = own(player, command["id"]), command["place"]
    if place == "bag" or place in ("trade", "collections", "net") or place.startswith("chest") != bool(command["houseId"]):
        raise Refused("This doesn't lie there")
    if command["houseId"] and place != rented(player, command["houseId"])["chest"]:
        raise Refused("This lies in another room")
    count = count_in(item, place, command["cnt"])
    check_room(player.items, item, "bag", player.skills()["bagSize"])
    move(player, item, count, place, "bag")
    if not item["slot"] and place not in BELTS and not command["houseId"]:
        tell_clothes(player, place)


def do_itemToBelt(player, command):
    to_belt(player, command, command["place"], "toBelt")


def do_itemToMoroksBelt(player, command):
    to_belt(player, command, "moroksBelt", "morok")


def to_belt(player, command, belt, flag):
    item = own(player, command["id"])
    row = game.find("itemTpls", item["itemTplId"])
    if not row.get(flag) or belt not in BELTS or (belt == "moroksBelt") != (flag == "morok"):
        raise Refused("This doesn't fit into a belt")
    check_level(player, row)
    count = count_in(item, "bag", command["cnt"])
    load = sum(pieces(other, belt) * game.find("itemTpls", other["itemTplId"]).get("weight", 0) for other in player.items.values())
    if load + count * row.get("weight", 0) > player.skills()[BELTS[belt]]:
        raise Refused("The belt is full")
    move(player, item, count, "bag", belt)


# Wearing

def do_itemToSlots(player, command):
    """Also on the dragon and on a mount. What covers the same slot goes back into the bag."""
    item = own(player, command["id"])
    row = game.find("itemTpls", item["itemTplId"])
    place, mask = where_worn(player, row, command["mountId"])
    if not pieces(item, "bag"):
        raise Refused("This doesn't lie in your bag")
    check_level(player, row)
    price = {"1": row.get("repairCost", 0)} if command["repair"] else {}
    if not price and row.get("maxDurability") and item["durability"] <= 0:
        raise Refused("This is broken. It has to be repaired first")
    player.can_pay(price)
    replaced = [other for other in player.items.values() if other["place"] == place and other["slot"] & mask]
    if cells(player.items, "bag") - 1 + len(replaced) > max(player.skills()["bagSize"], cells(player.items, "bag")):
        raise Refused("There is no room in your bag for what you take off")
    if price:
        player.pay(price)
        item["durability"] = full_durability(item)
    for other in replaced:
        if other["slot"] & ~mask:  # a shield takes a two-handed axe away, and a hand stays empty
            chat.note(player, "For this you take off: {thing}.", "wear", thing=title(other["itemTplId"]))
        move(player, other, 1, place, "bag")
    if item.get("bindOnEquip"):
        item.update(bindOnEquip=False, tradable=False)
    item.update(place=place, slot=mask)
    player.hear("itemInfo", **item)
    tell_clothes(player, place)
    quests.grow(player, "wear", item["itemTplId"])


def where_worn(player, row, mount):
    """The place that a thing is worn in, and the mask of its slot there."""
    slot = game.find("slots", row.get("slotId"))
    if mount and slot.get("mountMask"):
        kind = game.row("mountTpls", mount)
        if mount not in player.mounts:
            raise Refused("You have no such mount")
        if row.get("mountGroupId", 0) not in (0, kind.get("groupId", 0)) or row.get("quality", 0) > kind.get("quality", 0):
            raise Refused("This doesn't fit this mount")
        return f"mount_{mount}", slot["mountMask"]
    if slot.get("mask"):
        return "slots", slot["mask"]
    if slot.get("vuroduMask"):
        if not player.dragon:
            raise Refused("You have no dragon")
        return "vurodu", slot["vuroduMask"]
    raise Refused("This is worn by a mount" if slot else "This can't be worn")


def tell_clothes(player, place="slots"):
    """His looks, strength and class follow from what he wears."""
    if place == "slots":
        if player.skills()["beltSize2"] and not player.attrs.get("addBelt"):
            character.add_attrs(player, {"addBelt": 1})
        player.hear("userInfo", parts=player.parts(), skills=player.skills(), trend=player.trend())
        game.ask("on_change", player)
    elif place == "vurodu":
        player.dragon["skills"] = character.dragon_skills(player)
        player.hear("vuroduInfo", skills=player.dragon["skills"])


# Using

def do_useItem(player, command):
    if player.fightId:
        return casts.drink(player, command["id"])
    item, place = own(player, command["id"]), command["place"] or "bag"
    row = game.find("itemTpls", item["itemTplId"])
    if not row.get("usable") or isinstance(item["place"], str):
        raise Refused("This can't be used")
    check_level(player, row)
    count_in(item, place, 1)
    effects.check(player, item["itemTplId"])
    if not row.get("mountId"):  # a whistle can be blown again tomorrow
        take(player, item, 1, place)
    effects.work(player, item["itemTplId"])
    quests.grow(player, "use", item["itemTplId"])


def add_buff(player, article, lasts, **more):
    """Something works on him for a while."""
    key, now = life.number("buff"), clock.now()
    buff = player.buffs[str(key)] = {"id": key, "itemTplId": article, "createTime": now, "expireTime": now + lasts, **more}
    clock.later(lasts, "items.buff_end", player.id, key)
    player.hear("addBuff", **buff)
    if game.find("itemTpls", article).get("skills"):
        player.hear("userInfo", skills=player.skills())
    if "injuryId" in more:
        game.ask("on_change", player)
    return buff


def drop_buff(player, key):
    buff = player.buffs.pop(str(key))
    player.hear("dropBuff", id=key)
    effects.end(player, buff["itemTplId"])
    if game.find("itemTpls", buff["itemTplId"]).get("skills"):
        player.hear("userInfo", skills=player.skills())
    if buff.get("injuryId"):
        game.ask("on_change", player)


def due_buff_end(number, key):
    if str(key) in game.heroes[str(number)].buffs:
        drop_buff(game.heroes[str(number)], key)


def buff_price(player, buff):
    """What it costs to be rid of it now; an injury by the hours that it still hurts."""
    row = game.find("itemTpls", buff["itemTplId"])
    if not buff.get("injuryId"):
        return row.get("dropPrice", 0)
    settings, hours = game.world["settings"], math.ceil((buff["expireTime"] - clock.now()) / 3600)
    price = int(game.find("injuries", buff["injuryId"]).get("injuryHealK", 0) ** row.get("quality", 0) * settings["injuryHealBaseCost"] * hours)
    return int(price * player.skills()["injuryHealMult"] / 100)


def do_dropBuff(player, command):
    buff = player.buffs.get(str(command["id"]))
    if not buff or buff.get("denyDrop"):
        raise Refused("You can't get rid of this")
    player.pay({"1": buff_price(player, buff)})
    drop_buff(player, command["id"])


def do_setAutoUse(player, command):
    row = game.row("itemTpls", command["itemTplId"])
    if not (row.get("autoUseGroupId") or row.get("autoCharge")) or not count_of(player, command["itemTplId"]):
        raise Refused("This can't be used automatically")
    if command["itemTplId"] not in player.autoUseItemTpls:
        player.autoUseItemTpls.append(command["itemTplId"])
    player.hear("userInfo", autoUseItemTpls=player.autoUseItemTpls)


def do_unsetAutoUse(player, command):
    if command["itemTplId"] in player.autoUseItemTpls:
        player.autoUseItemTpls.remove(command["itemTplId"])
    player.hear("userInfo", autoUseItemTpls=player.autoUseItemTpls)


# Selling, throwing away, repairing

def do_dropItem(player, command):
    """For money; destroyed, a thing brings none."""
    item, place = own(player, command["id"]), command["place"] or "bag"
    row = game.find("itemTpls", item["itemTplId"])
    if row.get("denyDrop") if not command["destruct"] else not row.get("canDestruct"):
        raise Refused("You can't part with this")
    if place in ("trade", "collections", "net") or place.startswith("chest"):
        raise Refused("This isn't at hand")
    count = count_in(item, place, command["cnt"])
    gain = {"1": 0 if command["destruct"] or not row.get("price") else max(1, int(worth(item) * game.world["settings"]["refundRate"] * count))}
    player.can_hold(gain)
    take(player, item, count, place)
    if isinstance(item["place"], str) or place in ("slots", "vurodu"):
        tell_clothes(player, place)
    if gain["1"]:
        player.earn(gain)


def worth(item):
    return game.find("itemTpls", item["itemTplId"]).get("price", 0) * (game.world["settings"]["brokenItemMult"] ** 4 if item.get("broken") else 1)


def full_durability(item):
    whole = game.find("itemTpls", item["itemTplId"]).get("maxDurability", 0)
    return int(whole * game.world["settings"]["brokenItemMult"]) if item.get("broken") else whole


def do_repairItem(player, command):
    item = own(player, command["id"])
    if item["durability"] >= full_durability(item):
        raise Refused("There is nothing to repair")
    player.pay({"1": game.find("itemTpls", item["itemTplId"]).get("repairCost", 0)})
    item["durability"] = full_durability(item)
    player.hear("itemInfo", **item)


# Improving: metas go into the slots of a thing, two-handed weapons have two rows of them

def do_enchantItem(player, command):
    item = own(player, command["itemId"])
    row = game.find("itemTpls", item["itemTplId"])
    group = game.find("enchantSlotGroups", row.get("enchantSlotGroupId")).get("slots", [])
    info = enchants(item)
    rows = {"enchants": command["enchants"], "enchants2": command["enchants2"]}
    metas = rows["enchants"] + rows["enchants2"]
    if not metas or rows["enchants2"] and row.get("weaponType") != game.code("weaponType", "doubleHand"):
        raise Refused("There is nothing to put in")
    for name, articles in rows.items():
        taken = {slot for slot, meta in info[name].items() if meta}
        for article in articles:
            meta = game.row("itemTpls", article)
            if meta.get("enchantSlot") not in group or meta["enchantSlot"] in taken or meta.get("level", 0) > row.get("level", 0):
                raise Refused("This meta doesn't fit")
            if any(player.attrs.get(attr, 0) < value for attr, value in meta.get("enchantAttrRequirements", {}).items()):
                raise Refused("You don't know enough to put this in")
            taken.add(meta["enchantSlot"])
    for article in set(metas):
        need(player, article, metas.count(article))
    for name, articles in rows.items():
        for article in articles:
            spend(player, article)
            info[name][game.find("itemTpls", article)["enchantSlot"]] = article
    tell_enchants(player, item, info)


def do_removeEnchant(player, command):
    """The meta is lost, and its removal costs money."""
    item = own(player, command["itemId"])
    info, name = enchants(item), {1: "enchants", 2: "enchants2"}.get(command["row"])
    article = info.get(name, {}).get(command["enchantSlot"]) if name else None
    if not article:
        raise Refused("There is no meta in this slot")
    player.pay({"1": int(game.find("itemTpls", article).get("price", 0) * game.world["settings"]["removeEnchantRefundRate"])})
    del info[name][command["enchantSlot"]]
    tell_enchants(player, item, info)


def enchants(item):
    """With another quality than 0 the game hides what is in the slots."""
    info = item.get("enchantsInfo", {})
    return {"enchants": dict(info.get("enchants", {})), "enchants2": dict(info.get("enchants2", {})), "quality": 0}


def tell_enchants(player, item, info):
    item["enchantsInfo"] = info
    player.hear("itemInfo", **item)
    if item["place"] == "slots":
        tell_clothes(player)


# Houses

def house(player, key):
    row = game.row("houses", key)
    if row.get("areaId") != player.areaId:
        raise Refused("You aren't there")
    return row


def rented(player, key):
    """His room there, or he is refused."""
    row, own = house(player, key), player.houses.get(str(key), {})
    if not own.get("bought") and own.get("rent", 0) <= clock.now():
        raise Refused("You have to rent this room first")
    return row


def do_itemToChest(player, command):
    if house(player, command["houseId"]).get("clan"):
        return clans.put_in(player, command)
    item, row = own(player, command["id"]), rented(player, command["houseId"])
    check_kind(item, row)
    count = count_in(item, "bag", command["cnt"])
    check_room(player.items, item, row["chest"], row["chestSize"])
    move(player, item, count, "bag", row["chest"])


def check_kind(item, row):
    kinds = row.get("itemKinds")
    kinds = list(kinds.values()) if isinstance(kinds, dict) else kinds
    if kinds and game.find("itemTpls", item["itemTplId"]).get("kindId") not in kinds:
        raise Refused("Such things aren't kept here")


def do_rentHouse(player, command):
    row, own = house(player, command["id"]), player.houses.get(str(command["id"]), {})
    if row.get("clan") or own.get("bought") or not command["buy"] and own.get("rent", 0) > clock.now():
        raise Refused("This room isn't to be had")
    if command["buy"]:
        player.pay({"2": row["buyPrice"]})
        own = {**own, "bought": clock.now()}
    else:
        player.pay({str(row["rentMoneyType"]): row["rentPrice"]})
        own = {**own, "rent": clock.now() + row["rentPeriod"]}
        clock.later(row["rentPeriod"], "items.rent_end", player.id, command["id"])
    player.houses[str(command["id"])] = {"rent": 0, "bought": 0, "size": 0, **own}
    player.hear("userInfo", houses=player.houses)
    quests.grow(player, "rent", True)


def due_rent_end(number, key):
    """What lies in the chest waits there."""
    player = game.heroes[str(number)]
    if player.houses[str(key)]["rent"] <= clock.now():
        player.houses[str(key)]["rent"] = 0
        player.hear("userInfo", houses=player.houses)


def state(player):
    return {"items": player.items, "buffs": player.buffs, "mounts": player.mounts, "autoUseItemTpls": player.autoUseItemTpls, "houses": player.houses}
