"""What things do to whoever uses them outside of fights, as world/life.json says."""
from game import clock, game, items
from game.check import Refused


def effect(article):
    return game.world["life"]["itemEffects"].get(str(article), {})


def check(player, article):
    """Whether using it would do anything."""
    what = effect(article)
    if not what:
        raise Refused("Nothing would happen")
    if "mount" in what and any(buff["itemTplId"] == article for buff in player.buffs.values()):
        raise Refused("You are riding it already")
    if "recipe" in what and str(what["recipe"]) in player.recipes:
        raise Refused("You know this already")
    if what.keys() == {"hp"} and player.hp() >= player.max_hp():
        raise Refused("You are in the best of health")
    if "money" in what:
        player.can_hold(what["money"])


def work(player, article):
    what = effect(article)
    for key in [key for key, buff in player.buffs.items() if "buff" in what and buff["itemTplId"] == article]:
        items.drop_buff(player, int(key))  # it begins anew, and doesn't work twice
    if "hp" in what:
        player.set_hp(player.hp() + what["hp"])
        player.hear("userInfo", **player.hp_times())
    if "mount" in what:
        ride(player, article, what["mount"])
    if "recipe" in what:
        player.recipes[str(what["recipe"])] = {"id": what["recipe"], "process": 0, "cooldown": 0}
        player.hear("userInfo", recipes=player.recipes)
    if "money" in what:
        player.earn(what["money"])
    for gift, count in what.get("items", {}).items():
        items.give(player, int(gift), count)
    if what.get("invis"):
        player.invis = True
        player.hear("userInfo", invis=True)
    if "buff" in what:
        items.add_buff(player, article, what["buff"])
    if "bot" in what:
        player.botTplId = what["bot"]
        player.hear("userInfo", botTplId=player.botTplId)
        clock.later(60, "effects.shape_end", player.id)


def ride(player, article, mount):
    """For a day, also into fights. The mount stays his."""
    for key in [key for key, buff in player.buffs.items() if "mount" in effect(buff["itemTplId"])]:
        items.drop_buff(player, int(key))
    items.add_buff(player, article, 86400)
    if mount not in player.mounts:
        player.mounts.append(mount)
        player.hear("userInfo", mounts=player.mounts)


def end(player, article):
    """A buff is over."""
    if effect(article).get("invis"):
        player.invis = False
        player.hear("userInfo", invis=False)


def due_shape_end(number):
    player = game.heroes[str(number)]
    player.botTplId = 0
    player.hear("userInfo", **player.looks())
