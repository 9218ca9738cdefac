"""Clans: what they own together, and their wars."""
from game.check import Refused


def take_out(player, command):
    raise Refused("You have no clan")


def put_in(player, command):
    raise Refused("You have no clan")


def check_war(player, other):
    raise Refused("Your clans aren't at war")
