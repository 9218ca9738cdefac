#!/usr/bin/python3
"""Contact sheets of a finished package, to be looked at: sheet.py PACKAGE [FOLDER]"""
import pathlib
import plistlib
import re
import sys

from PIL import Image, ImageDraw, ImageFont

sys.path.insert(0, str(pathlib.Path(__file__).resolve().parent.parent))
from art import palette, skins
from art.fonts import FONTS, REGULAR

WIDTH, GAP = 1500, 6
SAMPLE = "Съешь ещё этих мягких булок. Ёж, Йод, щука! Quick foxes jump: 0123456789 №5 «да» „so“ – ÄÖÜß {|}"


def main():
    package = pathlib.Path(sys.argv[1])
    folder = pathlib.Path(sys.argv[2] if len(sys.argv) > 2 else package / "sheets")
    folder.mkdir(parents=True, exist_ok=True)
    frames = {path.stem: atlas(path) for path in sorted((package / "assets/static/data").glob("atlas_*.plist"))}
    tiles = {pattern + suffix + ".png" for pattern in skins.SKINS for line in skins.SUFFIXES for suffix in line}
    for twin in ("", "@2x"):
        gui = frames[f"atlas_gui{twin}"]
        save(folder / f"skins{twin}.png",
             [(pattern.split("/")[-1], lay(gui, pattern, twin)) for pattern in skins.SKINS])
        save(folder / f"fonts{twin}.png", [(name, write(package / f"assets/static/data/font/{name}{twin}.fnt", SAMPLE))
                                           for name in FONTS])
    for name, pictures in frames.items():
        save(folder / f"{name}.png", [(key.split("/")[-1], picture) for key, picture in pictures.items()
                                      if key.replace("@2x", "") not in tiles])
    for name, place in (("files", "assets"), ("world", "downloads")):
        files = [path for path in sorted((package / place).rglob("*.[pj][np]g"))
                 if "@2x" not in path.name and "atlas_" not in path.name and path.parent.name != "font"]
        save(folder / f"{name}.png", [(path.name, Image.open(path).convert("RGBA")) for path in files])


def save(path, pictures):
    """Side by side, each with its name below."""
    font = ImageFont.truetype(REGULAR, 10)
    sheet = Image.new("RGBA", (WIDTH, sum(picture.height + 20 for _, picture in pictures) + 20), palette.PARCHMENT_DARK)
    pen = ImageDraw.Draw(sheet)
    x = y = GAP
    row = 0
    for name, picture in pictures:
        if picture.width > WIDTH - 2 * GAP:
            picture = picture.resize((WIDTH - 2 * GAP, picture.height * (WIDTH - 2 * GAP) // picture.width))
        width = max(picture.width, int(font.getlength(name)))
        if x + width > WIDTH:
            x, y, row = GAP, y + row + 16, 0
        sheet.alpha_composite(picture, (x, y))
        pen.text((x, y + picture.height + 1), name, palette.BLACK, font)
        x, row = x + width + GAP, max(row, picture.height)
    sheet.crop((0, 0, WIDTH, y + row + 20)).save(path)
    print(path)


def atlas(path):
    listing = plistlib.loads(path.read_bytes())
    page = Image.open(path.with_name(listing["metadata"]["textureFileName"]))
    return {name: page.crop((frame["x"], frame["y"], frame["x"] + frame["width"], frame["y"] + frame["height"]))
            for name, frame in listing["frames"].items()}


def lay(frames, pattern, twin):
    """A skin as the game lays it: corners as they are, the rest stretched when thin and repeated otherwise."""
    columns, rows = skins.SKINS[pattern][0]
    scale = 2 if twin else 1
    columns, rows = [width * scale for width in columns], [height * scale for height in rows]
    wide = max(150 * scale, sum(columns)) if any(columns[::2]) else sum(columns)
    high = sum(rows) + (24 * scale if all(rows) and sum(rows) < 30 * scale else 0)
    picture = Image.new("RGBA", (wide, high))
    tops, lefts = (0, rows[0], high - rows[2]), (0, columns[0], wide - columns[2])
    for line, top, bottom in zip(skins.SUFFIXES, tops, (rows[0], high - rows[2], high)):
        for suffix, left, right in zip(line, lefts, (columns[0], wide - columns[2], wide)):
            tile = frames.get(f"{pattern}{suffix}{twin}.png")
            if tile:
                fill(picture, tile, left, top, right, bottom)
    return picture


def fill(picture, tile, left, top, right, bottom):
    tile = tile.resize((right - left if tile.width <= 10 else tile.width,
                        bottom - top if tile.height <= 10 else tile.height))
    for y in range(top, bottom, tile.height):
        for x in range(left, right, tile.width):
            picture.paste(tile.crop((0, 0, min(tile.width, right - x), min(tile.height, bottom - y))), (x, y))


def write(path, text):
    """A line of text, with its line's borders."""
    numbers = [{key: int(value) for key, value in re.findall(r"(\w+)=(-?\d+)", line)}
               for line in path.read_text(encoding="utf-8").splitlines()]
    glyphs = {entry["id"]: entry for entry in numbers if "xadvance" in entry}
    kernings = {(entry["first"], entry["second"]): entry["amount"] for entry in numbers if "first" in entry}
    height = next(entry["lineHeight"] for entry in numbers if "lineHeight" in entry)
    page = Image.open(path.with_suffix(".png"))
    line = Image.new("RGBA", (WIDTH - 2 * GAP, height), palette.WOOD)
    x, last = 2, None
    for letter in text:
        glyph = glyphs[ord(letter)]
        x += kernings.get((last, glyph["id"]), 0)
        if glyph["width"]:
            part = page.crop((glyph["x"], glyph["y"], glyph["x"] + glyph["width"], glyph["y"] + glyph["height"]))
            layer = Image.new("RGBA", line.size)
            layer.paste(part, (x + glyph["xoffset"], glyph["yoffset"]))
            line.alpha_composite(layer)
        x, last = x + glyph["xadvance"], glyph["id"]
    return line


if __name__ == "__main__":
    main()
