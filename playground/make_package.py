#!/usr/bin/python3
"""Makes the package that the game is played with: make_package.py OUT. OUT/assets/ holds the package's files."""
import fcntl
import pathlib
import sys

import art
import packs


def main():
    out = pathlib.Path(sys.argv[1]).absolute()
    out.mkdir(parents=True, exist_ok=True)
    with open(out / "lock", "w") as lock:
        fcntl.flock(lock, fcntl.LOCK_EX)  # another build of this work tree would write into the same files
        art.build(out)
        packs.build(out)


if __name__ == "__main__":
    main()
