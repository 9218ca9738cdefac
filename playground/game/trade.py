"""Trades between two players. What somebody offers stays his own until both have agreed: it only lies in the place "trade"."""
from game import chat, clock, game, items
from game.check import Refused

trades = {}  # hero id -> his Offer


class Offer:
    """One side of a trade."""

    def __init__(self, player):
        self.player, self.other = player, None
        self.money, self.note, self.confirm = 0, "", False
        self.ready = False  # his window is open; until then he is asked whether he wants to trade

    def items(self):
        return [item for item in self.player.items.values() if items.pieces(item, "trade")]

    def duty(self):
        """Dearer things pay a smaller part; of money it is a hundredth."""
        worth = sum(items.pieces(item, "trade") * game.find("itemTpls", item["itemTplId"]).get("price", 0) for item in self.items())
        rate = min(0.06, max(0.01, 0.04 * (worth // 10000) ** -0.15051499783199057)) if worth >= 10000 else 0.06
        return 0 if worth + self.money < 1 else max(1, int(rate * worth + 0.01 * self.money))


def shown(item):
    """As the other one sees it."""
    return {**item, "place": {"trade": items.pieces(item, "trade")}}


def own(player):
    if player.id not in trades:
        raise Refused("You aren't trading")
    return trades[player.id]


def check_free(player):
    if player.id in trades or player.fightId:
        raise Refused("{nick} has no time to trade", nick=player.nick)
    if player.level < game.world["settings"]["tradeMinLevel"]:
        raise Refused("{nick} is too young to trade", nick=player.nick)


def do_tradeStart(player, command):
    other = game.partner(player, command["nick"])
    check_free(player), check_free(other)
    if other.ignores(player):
        raise Refused("{nick} has no time to trade", nick=other.nick)
    mine, theirs = trades[player.id], trades[other.id] = Offer(player), Offer(other)
    mine.other, theirs.other = theirs, mine
    mine.ready = True
    tell_all(mine), tell_all(theirs)


def tell_all(offer):
    opp = offer.other
    user = {**opp.player.summary(), "items": {item["id"]: shown(item) for item in opp.items()}}
    offer.player.hear("tradeInfo", money=offer.money, note=offer.note, confirm=offer.confirm, ready=offer.ready,
                      opp={"user": user, "money": opp.money, "note": opp.note, "confirm": opp.confirm})


def on_enter(player):
    if player.id in trades:
        tell_all(trades[player.id])


def changed(offer):
    """Nobody has agreed to this yet."""
    offer.ready, offer.confirm, offer.other.confirm = True, False, False


def do_tradeAddItem(player, command):
    offer, item = own(player), items.own(player, command["id"])
    if not item.get("tradable", game.find("itemTpls", item["itemTplId"]).get("tradable")) or isinstance(item["place"], str) or item.get("clanItem"):
        raise Refused("This can't be traded")
    count = items.count_in(item, "bag", command["cnt"])
    items.move(player, item, count, "bag", "trade")
    offer.other.player.hear("tradeOppItemInfo", **shown(item))
    changed(offer)


def do_tradeRemoveItem(player, command):
    """The last ones come when the trade is over and the things are gone."""
    offer, item = trades.get(player.id), player.items.get(command["id"])
    if offer and item and items.pieces(item, "trade"):
        items.move(player, item, items.pieces(item, "trade"), "trade", "bag")
        offer.other.player.hear("tradeOppItemDrop", id=item["id"])
        changed(offer)


def do_tradeSetMoney(player, command):
    offer = own(player)
    player.can_pay({"1": command["amount"]})
    offer.money = command["amount"]
    offer.other.player.hear("tradeOppMoney", amount=offer.money)
    changed(offer)


def do_tradeSetNote(player, command):
    offer = own(player)
    offer.note = command["text"][:500]
    offer.other.player.hear("tradeOppNote", text=offer.note)
    changed(offer)


def do_tradeConfirm(player, command):
    offer = own(player)
    player.can_pay({"1": offer.money + offer.duty()})
    if not offer.other.confirm:
        offer.ready = offer.confirm = True
        offer.other.player.hear("tradeOppConfirm")
        return
    check_exchange(offer, player), check_exchange(offer.other, player)
    for one in (offer, offer.other):
        price = one.money + one.duty()
        for item in one.items():
            count = items.pieces(item, "trade")
            items.add(one.other.player, {**items.take(one.player, item, count, "trade"), "place": {"bag": count}, "createTime": clock.now()})
        if price:
            one.player.pay({"1": price})
            one.other.player.earn({"1": one.money})
    end(offer)


def check_exchange(offer, asked):
    """He can still pay, and take what he gets."""
    offer.player.can_pay({"1": offer.money + offer.duty()}, asked)
    offer.player.can_hold({"1": offer.other.money})


def do_tradeCancel(player, command):
    """Takes the agreement back; without one it is the end."""
    offer = trades.get(player.id)
    if offer and offer.confirm:
        offer.confirm = False
        offer.other.player.hear("tradeOppCancel")
    elif offer:
        stop(player)


def end(offer):
    for one in (offer, offer.other):
        del trades[one.player.id]
        for item in one.items():
            items.move(one.player, item, items.pieces(item, "trade"), "trade", "bag")
        one.player.hear("tradeClose")


def stop(player):
    """He has something else to do, or has thought better of it."""
    if player.id in trades:
        chat.note(trades[player.id].other.player, "{nick} has broken off the trade.", "money", nick=player.nick)
        end(trades[player.id])


def on_go(player):
    stop(player)
