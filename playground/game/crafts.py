"""Making things by recipes. It takes a while, or some real money."""
from game import character, clock, game, items, quests
from game.check import Refused


def own(player, key):
    if str(key) not in player.recipes:
        raise Refused("You don't know how to make this")
    return player.recipes[str(key)], game.row("recipes", key)


def do_useRecipe(player, command):
    recipe, row = own(player, command["id"])
    now, price = clock.now(), {str(row["moneyType"]): row["price"]} if row.get("price") else {}
    if recipe["process"] or recipe["cooldown"] > now:
        raise Refused("This has to wait")
    attr = game.find("reputations", game.row("profs", row["profId"]).get("reputationId")).get("attr")
    if player.level < row.get("level", 0) or player.attrs.get(attr, 0) < row.get("mastery", 0):
        raise Refused("You don't know enough of this trade")
    needed = {}
    for part in game.rows("recipeIngredients", recipeId=command["id"]).values():
        needed[part["itemTplId"]] = needed.get(part["itemTplId"], 0) + part["amount"]
    for article, count in needed.items():
        items.need(player, article, count)
    if price:
        player.pay(price)
    for article, count in needed.items():
        items.spend(player, article, count)
    recipe.update(process=now + row.get("process", 0), cooldown=now + row.get("process", 0) + row.get("cooldown", 0))
    clock.later(row.get("process", 0), "crafts.ready", player.id, command["id"], recipe["process"])
    return {"id": command["id"], "process": recipe["process"], "cooldown": recipe["cooldown"]}


def due_ready(number, key, time):
    """It may have been finished before."""
    player = game.heroes[str(number)]
    if player.recipes.get(str(key), {}).get("process") == time:
        finish(player, key)
        player.hear("recipeUpdated", id=key, process=0)


def finish(player, key):
    recipe, row = own(player, key)
    recipe["process"] = 0
    items.give(player, row["itemTplId"], row["itemCnt"])
    attr = game.find("reputations", game.row("profs", row["profId"]).get("reputationId")).get("attr")
    character.add_attrs(player, {attr: 1} if attr else {})
    quests.grow(player, "craft", key)


def do_finishRecipe(player, command):
    """At once, for money."""
    recipe, row = own(player, command["id"])
    if not recipe["process"]:
        raise Refused("You aren't making this")
    player.pay({"2": game.world["settings"]["finishRecipeCost"]})
    recipe["cooldown"] = clock.now() + row.get("cooldown", 0)
    finish(player, command["id"])
    return {"id": command["id"], "cooldown": recipe["cooldown"]}


def state(player):
    return {"recipes": player.recipes}
