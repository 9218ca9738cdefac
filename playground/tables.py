"""The world's tables: reads playground/world/*.json and completes what is left out there.

fields.txt beside the tables lists every table and the fields of its rows. A row gets its key as "id" (and as
"code", where rows have one), and screens with high resolution get the twin of each picture.
"""
import collections
import json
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


# Who casts a spell of his book has his turn, or waits in reserve.
IN_TURN = {"func": "context.activator", "a.0": {"func": "cond.cor", "a.0": [{"func": "cond.persActive"}, {"func": "cond.persNoOpp"}]}}

TABLES = read_fields((WORLD / "fields.txt").read_text())


def load():
    """name -> rows of all tables; and what is no table: "zones" and "pages", which become files, and "life", for the server alone."""
    world = {name: {} for name in TABLES}
    for path in sorted(WORLD.glob("*.json")):
        for name, rows in json.loads(path.read_text()).items():
            if world.get(name):
                raise ValueError(f"{path.name} has the table {name} again")
            world[name] = rows
    for table in TABLES.values():
        complete(table, world[table.name])
    for spell in world["spells"].values():
        article = world["itemTpls"][str(spell["itemTplId"])]
        article["spellRestrict"] = {"func": "cond.cand", "a.0": [article["spellRestrict"], IN_TURN]}
    return world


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
