"""Buying from people."""
from game import conditions, game, items, quests
from game.check import Refused


def do_processStore(player, command):
    """Without a list of things to buy it tells what is on the shelves."""
    npc, lines = command["npcId"], command["npcItems"]
    game.row("npcs", npc)
    if not lines:
        return {"npcItems": {key: {"id": int(key), "restricted": restricted(player, row), "key": key_of(player, key, row)}
                             for key, row in game.rows("npcItems", npcId=npc).items()}}
    prices, badges, groups, wanted = {}, {}, {}, []
    for line in lines:
        offer, count = game.row("npcItems", line["npcItemId"]), line["cnt"]
        stacked = game.row("itemTpls", offer["itemTplId"]).get("stacked")
        if offer["npcId"] != npc or line["key"] != key_of(player, line["npcItemId"], offer) or restricted(player, offer):
            raise Refused(restricted(player, offer) or "This isn't for sale")
        if count < 1 or not stacked and count > items.MANY // 10:
            raise Refused("Nobody sells so many")
        if offer.get("badge"):
            badges[offer["badge"]] = badges.get(offer["badge"], 0) + offer["price"] * count
        else:
            prices[str(offer["moneyType"])] = prices.get(str(offer["moneyType"]), 0) + offer["price"] * count
        if offer.get("npcItemGroupId"):
            groups[str(offer["npcItemGroupId"])] = groups.get(str(offer["npcItemGroupId"]), 0) + count
        wanted.append((offer, count))
    bought = player.npcItemGroups.get(str(npc), {})
    if any(bought.get(group, 0) + count > game.row("npcItemGroups", group)["maxCnt"] for group, count in groups.items()):
        raise Refused("You have had your share of this")
    for offer, count in wanted:
        if items.count_of(player, offer["itemTplId"]) + sum(n for other, n in wanted if other["itemTplId"] == offer["itemTplId"]) > game.LIMIT:
            raise Refused("Nobody can carry so much")
    for badge, count in badges.items():
        items.need(player, game.row("badges", badge)["itemTplId"], count)
    if prices:
        player.pay(prices)
    for badge, count in badges.items():
        items.spend(player, game.row("badges", badge)["itemTplId"], count)
    for group, count in groups.items():
        player.npcItemGroups.setdefault(str(npc), {})[group] = bought.get(group, 0) + count
    for offer, count in wanted:
        items.give(player, offer["itemTplId"], count)
        quests.grow(player, "buy", offer["itemTplId"], count)


def restricted(player, offer):
    """Why he can't buy this, or nothing."""
    if offer.get("restricted") or offer.get("hidden"):
        return offer.get("restricted") or "This isn't for sale"
    return "" if conditions.holds(offer.get("condVisible"), player) and conditions.holds(offer.get("condBuy"), player) else "This isn't sold to you"


def key_of(player, key, offer):
    """The global store, which is open everywhere, has none; of somebody else it has to be asked for."""
    return "" if offer["npcId"] == game.world["settings"]["globalStoreNpc"] else f"k{int(key) * 7919 + player.id}"


def state(player):
    return {"npcItemGroups": player.npcItemGroups}
