"""The auction. A lot holds the thing and the money of whoever leads, so nothing is in two places."""
import math

from game import clock, game, items, keep, life, quests
from game.check import Refused

HOURS = {1: 4, 2: 10, 3: 20}  # by the duration that the seller chooses
FEES = {1: 1, 2: 1.2, 3: 1.4}
SHOWN = 50

# id -> {id, seller, item, price, asked: the first price, buyout, until, status, bidders: [hero ids, the leader last], hidden: [hero ids]}
lots = keep.table("lots")


def begin():
    """Those who always have something to sell."""
    for lot in game.world["life"].get("lots", []):
        item = life.make_item({**lot["item"], "place": "auction"})
        put(game.hero(lot["seller"]), item, lot["price"], lot.get("buyout", 0), lot.get("hours", 20))


def put(seller, item, price, buyout, hours):
    key = str(life.number("lot"))
    lots[key] = {"id": int(key), "seller": seller.id, "item": item, "price": price, "asked": price, "buyout": buyout,
                 "until": clock.now() + 3600 * hours, "status": "", "bidders": [], "hidden": []}
    clock.later(3600 * hours, "auction.end", key)
    return lots[key]


# Looking

MODES = {
    "": lambda lot, me: not lot["status"],
    "myLots": lambda lot, me: lot["seller"] == me and not sold(lot),
    "mySales": lambda lot, me: lot["seller"] == me and sold(lot),
    "myBids": lambda lot, me: me in lot["bidders"] and not (sold(lot) and lot["bidders"][-1] == me),
    "myBuyings": lambda lot, me: sold(lot) and lot["bidders"][-1] == me,
}
ORDERS = {
    "title": lambda lot: article(lot).get("title", ""),
    "time": lambda lot: lot["until"],
    "level": lambda lot: article(lot).get("level", 0),
    "price": lambda lot: lot["price"],
    "buyout": lambda lot: lot["buyout"],
}


def sold(lot):
    return lot["status"] in ("normal", "buyout") and bool(lot["bidders"])


def article(lot):
    return game.find("itemTpls", lot["item"]["itemTplId"])


def fits(lot, wanted):
    row = article(lot)
    category = game.find("itemKinds", row.get("kindId")).get("categoryId")
    return (wanted["title"].lower() in row.get("title", "").lower()
            and wanted["minLevel"] <= row.get("level", 0) <= (wanted["maxLevel"] or game.LIMIT)
            and wanted["kindId"] in (0, row.get("kindId")) and wanted["categoryId"] in (0, category)
            and (not wanted["quality"] or row.get("quality") in wanted["quality"])
            and (not wanted["trend"] or row.get("trend", 0) in wanted["trend"]))


def do_auctionQuery(player, command):
    mode, order = command["mode"], command["order"] or "buyout"
    if mode not in MODES or order not in ORDERS:
        raise Refused("Nobody can look for lots like this")
    found = [lot for lot in lots.values() if MODES[mode](lot, player.id) and player.id not in lot["hidden"] and fits(lot, command)]
    found.sort(key=ORDERS[order])
    return {"lots": [shown(lot, player) for lot in found[:SHOWN]], "overflow": len(found) > SHOWN}


def shown(lot, player):
    leads = lot["bidders"][-1:] == [player.id]
    hours = max(0, lot["until"] - clock.now()) / 3600
    return {"id": lot["id"], "user": game.heroes[str(lot["seller"])].summary(), "item": lot["item"], "price": lot["price"], "buyout": lot["buyout"],
            "minPrice": next_price(lot), "time": max(0, math.ceil(hours / 2) - 1), "cancel": lot["seller"] == player.id and not lot["bidders"] and not lot["status"],
            "status": lot["status"], "bid": player.id in lot["bidders"] and not leads, "myBid": leads}


def next_price(lot):
    """Whoever bids has to give a twentieth more."""
    return min(game.LIMIT, lot["price"] + max(1, lot["price"] // 20)) if lot["bidders"] else lot["price"]


# Selling

def do_auctionStart(player, command):
    item, count = items.own(player, command["itemId"]), command["cnt"]
    row, duration = game.find("itemTpls", item["itemTplId"]), command["duration"]
    items.count_in(item, "bag", count)
    if not item.get("tradable", row.get("tradable")) or duration not in HOURS or isinstance(item["place"], str) or item.get("clanItem"):
        raise Refused("This can't be sold here")
    if command["price"] < 1 or command["buyout"] < 0 or 0 < command["buyout"] <= command["price"]:
        raise Refused("Nobody understands this price")
    player.pay({"1": fee(count * row.get("price", 0), duration)})
    part = items.take(player, item, count)
    lot = put(player, {**part, "place": {"auction": count}}, command["price"], command["buyout"], HOURS[duration])
    clock.later(40, "auction.sold", str(lot["id"]))


def fee(worth, duration):
    rate = min(0.06, 0.04 * (worth // 10000) ** -0.15051499783199057) if worth >= 10000 else 0.06
    return max(1, int(worth * rate * FEES[duration] + 1e-6))


def do_auctionCancel(player, command):
    lot = running(command["lotId"])
    if lot["seller"] != player.id or lot["bidders"]:
        raise Refused("This lot can't be taken back")
    lot["status"] = "cancel"
    give_back(lot)


def give_back(lot):
    """What nobody bought returns to its owner."""
    hand_over(lot, game.heroes[str(lot["seller"])])


def hand_over(lot, hero):
    items.add(hero, {**lot["item"], "place": {"bag": lot["item"]["place"]["auction"]}, "createTime": clock.now()})


def do_auctionClean(player, command):
    """Ended lots leave his list; one of them, or all."""
    if command["mode"] not in MODES or not command["mode"]:
        raise Refused("There is nothing to clean")
    for lot in list(lots.values()):
        if lot["status"] and command["lotId"] in (0, lot["id"]) and MODES[command["mode"]](lot, player.id) and player.id not in lot["hidden"]:
            lot["hidden"].append(player.id)


# Buying

def running(key):
    lot = lots.get(str(key))
    if not lot or lot["status"]:
        raise Refused("This lot is gone")
    return lot


def do_auctionBid(player, command):
    bid(player, running(command["lotId"]), command["price"])
    if player.id in game.sessions:
        clock.later(20, "auction.outbid", str(command["lotId"]), player.id)


def bid(hero, lot, price):
    if lot["seller"] == hero.id or lot["bidders"][-1:] == [hero.id]:
        raise Refused("You can't bid on this")
    if price < next_price(lot):
        raise Refused("Somebody offers more")
    hero.pay({"1": price})
    refund(lot)
    lot["price"] = price
    lot["bidders"] = [other for other in lot["bidders"] if other != hero.id] + [hero.id]


def refund(lot):
    if lot["bidders"]:
        game.heroes[str(lot["bidders"][-1])].earn({"1": lot["price"]})


def do_auctionBuyout(player, command):
    buy(player, running(command["lotId"]))


def buy(hero, lot):
    if lot["seller"] == hero.id or not lot["buyout"]:
        raise Refused("This can't be bought at once")
    leads = lot["bidders"][-1:] == [hero.id]
    hero.can_pay({"1": lot["buyout"] - (lot["price"] if leads else 0)})
    refund(lot)
    hero.pay({"1": lot["buyout"]})
    lot.update(price=lot["buyout"], bidders=[other for other in lot["bidders"] if other != hero.id] + [hero.id])
    close(lot, "buyout")


def close(lot, status):
    """The seller gets all but a hundredth, the buyer the thing. The halls are never empty: some sellers put up the same again."""
    lot["status"], seller = status, game.heroes[str(lot["seller"])]
    if lot["bidders"]:
        buyer = game.heroes[str(lot["bidders"][-1])]
        hand_over(lot, buyer)
        quests.grow(buyer, "buy", lot["item"]["itemTplId"], lot["item"]["place"]["auction"])
        seller.earn({"1": lot["price"] - lot["price"] // 100})
    if seller.id in sellers():
        put(seller, {**lot["item"], "id": str(life.number("item"))}, lot["asked"], lot["buyout"], 20)
        if not lot["bidders"]:
            del lots[str(lot["id"])]
    elif not lot["bidders"]:
        give_back(lot)


def due_end(key):
    lot = lots.get(key)
    if lot and not lot["status"]:
        close(lot, "normal")


# The others at the auction

def sellers():
    """Those who always have something to sell."""
    return {game.hero(lot["seller"]).id for lot in game.world["life"].get("lots", [])}


def stranger(*but):
    """Somebody from far away, who brings his own money."""
    return game.heroes[str(clock.chance("auction").choice(sorted((sellers() or set(game.companions)) - set(but))))]


def fair(lot, price):
    """They know what a thing is worth."""
    return 0 < price <= items.worth(lot["item"]) * lot["item"]["place"]["auction"]


def due_outbid(key, number):
    """After a while somebody wants it more than you."""
    lot = lots.get(key)
    if lot and not lot["status"] and lot["bidders"][-1:] == [number] and fair(lot, next_price(lot)):
        other = stranger(lot["seller"], number)
        other.money["1"] += next_price(lot)
        bid(other, lot, next_price(lot))


def due_sold(key):
    lot = lots.get(key)
    if not lot or lot["status"]:
        return
    other = stranger(lot["seller"])
    if fair(lot, lot["buyout"]):
        other.money["1"] += lot["buyout"]
        buy(other, lot)
    elif fair(lot, next_price(lot)):
        other.money["1"] += next_price(lot)
        bid(other, lot, next_price(lot))
