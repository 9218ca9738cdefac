"""Coming into the game, staying and leaving."""
from game import clock, game, lines


def come(player):
    """His line is open: the others see him, and he may ask for everything."""
    if not player.online:
        player.online = True
        game.ask("on_come", player)
        clock.later(20, "enter.absence", player.id)


def due_absence(number):
    """Whoever hasn't been heard of for a while has gone."""
    session = game.sessions.get(number)
    if session and lines.now() - session.seen < game.world["settings"]["offlineDelay"]:
        clock.later(20, "enter.absence", number)
    elif game.heroes[str(number)].online:
        go(game.heroes[str(number)])


def go(player):
    game.ask("on_leave", player)
    player.online = False
    game.ask("on_go", player)


def do_enter(player, command):
    player.visits += 1
    come(player)
    tell_all(player)


def tell_all(player):
    """The whole state, and the lists of the area and of each subject."""
    player.hear("userInfo", **player.state())
    game.ask("on_arrive", player)
    game.ask("on_enter", player)


def do_ping(player, command):
    """Any sign of life will do."""


def do_storeCustomData(player, command):
    if not command["key"]:
        raise game.Refused("This setting has no name")
    player.customData[command["key"]] = command["val"]


def do_setMode(player, command):
    """"langs" is a mask of languages, the others are switches."""
    mode, toggle = command["mode"], command["toggle"]
    if mode not in ("langs", "chatPersonal", "noHelmet", "noAutoObsVurodu") or isinstance(toggle, bool) == (mode == "langs"):
        raise game.Refused("There is no such setting")
    player.mode[mode] = toggle
    player.hear("userInfo", mode=player.mode, **({"parts": player.parts()} if mode == "noHelmet" else {}))
