"""The world's tables: reads playground/world/*.json and completes what is left out there.

fields.txt beside the tables lists every table and the fields of its rows. A row gets its key as "id" (and as
"code", where rows have one), and screens with high resolution get the twin of each picture.
"""
import collections
import json
import re
import pathlib
import zlib

WORLD = pathlib.Path(__file__).parent / "world"

Table = collections.namedtuple("Table", "name form fields")  # form: "rows", "text" (rows keyed by text) or "one"
Field = collections.namedtuple("Field", "name retina type target required")


def read_fields(text):
    """name -> Table, in the order of the text."""
    tables, name = {}, None
    for line in text.splitlines():
        if not line.strip() or line.startswith("#"):
            continue
        words = line.split()
        if not line[0].isspace():
            name, _, form = words.pop(0).partition("[")
            tables[name] = Table(name, form.rstrip("]") or "rows", {})
        for word in words:
            field = read_field(word)
            tables[name].fields[field.name] = field
    return tables


def read_field(word):
    name, required, _ = word.partition("!")
    name, _, target = name.partition(">")
    name, _, kind = name.partition(":")
    name, _, retina = name.partition("/")
    return Field(name, retina, kind or "long", target, bool(required))


TABLES = read_fields((WORLD / "fields.txt").read_text())


def load():
    """name -> rows of all tables; and what is no table: "zones" and "pages", which become files, and "life", for the server alone."""
    world = {name: {} for name in TABLES}
    for path in sorted(WORLD.glob("*.json")):
        for name, rows in json.loads(path.read_text()).items():
            if world.get(name):
                raise ValueError(f"{path.name} has the table {name} again")
            world[name] = rows
    widen(world)
    for table in TABLES.values():
        complete(table, world[table.name])
    return world


MARGIN = 128  # a picture of 1024 points gets so much more at either side, for wide screens


def widen(world):
    """Places are written for pictures of 1024 points."""
    wide = {int(key): area["areaBack"].rpartition("/")[2][:-4] for key, area in world["areas"].items() if "areaBack" in area}
    for name, where in (("areaLinks", "fromId"), ("farmPoints", "areaId"), ("farmPointGroups", "areaId")):
        for row in world[name].values():
            if row.get(where) in wide and "sub:" not in row.get("clientData", ""):
                row["clientData"] = re.sub(r"\bx:(-?\d+)", lambda found: f"x:{int(found[1]) + MARGIN}", row.get("clientData", ""))
    for name in wide.values():
        for zone in world["zones"][name]:
            zone["x"] += MARGIN


def complete(table, rows):
    if not table.fields:
        return
    if table.form == "one":
        add_retina(table, rows)
        return
    for number, (key, row) in enumerate(rows.items(), 1):
        row.setdefault("id", int(key) if table.form == "rows" else number)
        if table.form == "text" and "code" in table.fields:
            row.setdefault("code", key)
        add_retina(table, row)


def add_retina(table, row):
    """Pictures have a twin in double size beside them; movies serve all screens."""
    for field in table.fields.values():
        if field.retina and field.name in row:
            row.setdefault(field.retina, row[field.name].replace(".png", "@2x.png"))


def versioned(name, downloads):
    """The name as the game asks for it: with a number that changes with the file's contents."""
    path = downloads / name
    return f"{name}?ux={zlib.crc32(path.read_bytes()) & 0x7FFFFFFF}" if path.is_file() else name
