"""Fights."""
from game.check import Refused


def hunt(player, bot, link=0):
    raise Refused("It has gone")
