#!/usr/bin/python3
"""Makes the package that the game is played with: make_package.py OUT. OUT/assets/ holds the package's files."""
import pathlib
import sys

import art
import packs


def main():
    out = pathlib.Path(sys.argv[1]).absolute()
    art.build(out)
    packs.build(out)


if __name__ == "__main__":
    main()
