#!/usr/bin/python3
"""Writes what the game hears of Rowan when he enters the playground's world: player.py PLAYGROUND OUT"""
import pathlib
import sys
import time

sys.path.insert(0, sys.argv[1])
import amf3
import tables
from game import game, life

NOW = 1_000_000_000  # the stage's clock begins there
time.time = lambda: NOW

game.start(tables.load())
life.settle()
rowan = game.hero("Rowan")
rowan.visits = 1  # what he hears the first time is longer
rowan.dailyBonus = {"id": 2, "time": NOW + 86400}  # he has taken today's gift
game.answer(rowan, {"cmd": "enter"})
pathlib.Path(sys.argv[2]).write_bytes(amf3.encode(next(event for event in game.told[rowan.id] if event["evt"] == "userInfo")))
