#!/usr/bin/python3
"""The server as the tests run it: a command that is refused, and has changed something, ends in a fault."""
import json
import pathlib
import sys

sys.path.insert(0, str(pathlib.Path(__file__).parents[1]))
import server
from game import farming, fight, game, keep, trade
from game.player import Player


def plain(one):
    if isinstance(one, Player):
        return vars(one)
    return {name: value if name == "fighters" else only_named(value) for name, value in vars(one).items()}


def only_named(value):
    """What refers to somebody gives his number."""
    if isinstance(value, dict):
        return {key: only_named(entry) for key, entry in value.items()}
    if isinstance(value, (list, tuple, set)):
        return [only_named(entry) for entry in value]
    return str(getattr(value, "id", "")) if hasattr(value, "__dict__") else value


def state():
    """All that a command can change, as a text. Places that somebody has only looked at don't count."""
    used = {key: place for key, place in farming.places.items() if place != farming.BLANK}
    return json.dumps([{**keep.tables, "places": used}, fight.fights, trade.trades], default=plain, skipkeys=True)


def strictly(answer):
    def answer_and_compare(player, command):
        before, told = state(), len(game.told)
        reply = answer(player, command)
        if "went wrong" in reply.get("error", "") or not reply["status"] and (state(), len(game.told)) != (before, told):
            raise AssertionError(f"{player.nick} was refused {command}, and yet it had an effect: {reply}")
        return reply
    return answer_and_compare


game.answer = strictly(game.answer)

if __name__ == "__main__":
    sys.exit(server.main())
