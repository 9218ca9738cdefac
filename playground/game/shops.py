"""Buying from people, the bank, and gifts for coming back."""
import json

from game import clock, conditions, game, items, keep, quests
from game.check import Refused
from words import say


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
    """Why he can't buy this, or nothing. A text without a condition is for everybody."""
    asked = [offer[name] for name in ("condVisible", "condBuy") if name in offer]
    if offer.get("hidden"):
        return say("This isn't for sale")
    if asked and all(conditions.holds(condition, player) for condition in asked):
        return ""
    return offer.get("restricted") or (say("This isn't sold to you") if asked else "")


def key_of(player, key, offer):
    """The global store, which is open everywhere, has none; of somebody else it has to be asked for."""
    return "" if offer["npcId"] == game.world["settings"]["globalStoreNpc"] else f"k{int(key) * 7919 + player.id}"


# The bank

orders = keep.table("orders")  # number of an order -> id of the hero who has got it


def credit(number, receipt, signature):
    """A purchase in the platform's shop. Each order counts once, also when the answer was lost. Answers whether it is valid."""
    try:
        purchase = json.loads(receipt)
        order, product = str(purchase["orderId"]), game.world["iosPayments"][purchase["productId"]]
    except (ValueError, KeyError, TypeError):
        return False
    player = game.heroes.get(number)
    if not player or not signature:
        return False
    if order not in orders:
        orders[order] = player.id
        bonus = player.moneyBonus["bonus"] if player.moneyBonus.get("expireTime", 0) > clock.now() else 0
        player.earn({str(product["moneyType"]): product["amount"] * (100 + bonus) // 100})
        if product.get("chestTplId"):
            items.give(player, product["chestTplId"])
        quests.grow(player, "bank", True)
    return orders[order] == player.id


def do_exchange(player, command):
    """A hundred coins for a hundredth."""
    if command["amount"] < 1:
        raise Refused("This isn't enough")
    gain = {"1": command["amount"] * 100}
    player.can_pay({"2": command["amount"]}), player.can_hold(gain)
    player.earn({"2": -command["amount"], **gain})
    quests.grow(player, "bank", True)


# Gifts

def on_come(player):
    """The first day's waits at once, the chest for staying takes its time."""
    player.dailyBonus = player.dailyBonus or {"id": 1, "time": clock.now()}
    player.onlineBonus = player.onlineBonus or {"id": 1, "time": clock.now() + game.world["life"].get("onlineBonus", {}).get("every", 600)}


def do_getDailyBonus(player, command):
    """One a day; after the last they begin anew."""
    bonus, days = player.dailyBonus, {row["order"]: row for row in game.world["dailyBonuses"].values()}
    if not bonus or bonus["time"] > clock.now():
        raise Refused("Come back tomorrow")
    gift = days.get(bonus["id"], {})
    player.dailyBonus = {"id": bonus["id"] + 1 if bonus["id"] + 1 in days else 1, "time": clock.now() + 86400}
    if gift.get("money"):
        player.earn({str(gift["moneyType"]): gift["money"]})
    if gift.get("itemTplId"):
        items.give(player, gift["itemTplId"], gift.get("itemCnt", 1))
    player.hear("userInfo", dailyBonus=player.dailyBonus)


def do_getBonus(player, command):
    gift = game.world["life"].get("onlineBonus", {})
    if command["type"] != "online" or not player.onlineBonus or player.onlineBonus["time"] > clock.now() + 1:
        raise Refused("The chest is still closed")
    player.onlineBonus = {"id": player.onlineBonus["id"] + 1, "time": clock.now() + gift.get("every", 600)}
    player.earn(gift.get("money", {"1": 10}))
    for article, count in gift.get("items", {}).items():
        items.give(player, int(article), count)
    player.hear("userInfo", onlineBonus=player.onlineBonus)


def state(player):
    return {name: getattr(player, name) for name in ("npcItemGroups", "dailyBonus", "onlineBonus", "moneyBonus")}
