#!/usr/bin/python3
"""Draws the asset pack into the folder given: make_package.py OUT"""
import pathlib
import sys


def main():
    pathlib.Path(sys.argv[1]).mkdir(parents=True, exist_ok=True)


if __name__ == "__main__":
    main()
