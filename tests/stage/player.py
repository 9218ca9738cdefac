#!/usr/bin/python3
"""Writes what the game hears of Rowan when he enters the playground's world: player.py PLAYGROUND OUT"""
import base64
import pathlib
import sys
import time

sys.path.insert(0, sys.argv[1])
import amf3
import tables
from game.player import Player

NOW = 1_000_000_000  # the stage's clock begins there
time.time = lambda: NOW

rowan = Player(tables.load(), 101, "Rowan", kind=1, gender=1, shard="mobile", level=5)
rowan.custom["veryFirstLogin"] = base64.b64encode(amf3.encode(False)).decode()
pathlib.Path(sys.argv[2]).write_bytes(amf3.encode(rowan.state()))
