#!/usr/bin/python3
"""Writes what the game hears of Rowan when he enters the playground's world: player.py PLAYGROUND OUT"""
import base64
import pathlib
import sys
import time

sys.path.insert(0, sys.argv[1])
import amf3
import tables
from game import game, life

time.time = lambda: 1_000_000_000  # the stage's clock begins there

game.start(tables.load())
life.settle()
rowan = game.hero("Rowan")
rowan.customData["veryFirstLogin"] = base64.b64encode(amf3.encode(False)).decode()
pathlib.Path(sys.argv[2]).write_bytes(amf3.encode(rowan.state()))
