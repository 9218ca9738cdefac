"""What the game loads besides pictures and fonts. OUT/assets belongs to the package, OUT/downloads to the server."""
import pathlib

from packs import figures, sounds, texts, world
from steps import step

HERE = pathlib.Path(__file__).parent
PLAYGROUND = HERE.parent
TABLES = [*PLAYGROUND.glob("world/*"), PLAYGROUND / "tables.py", PLAYGROUND / "amf3.py"]


def build(out):
    step(out, "sounds", code("sounds", "bundles"), lambda: sounds.build(out))
    step(out, "texts", code("texts") + [HERE / "texts.json", PLAYGROUND / "amf3.py"], lambda: texts.build(out))
    step(out, "figures", code("figures", "wardrobe", "people", "beasts", "rigs", "baf", "bundles") + drawing(), lambda: figures.build(out))
    step(out, "zones", code("world", "texts") + TABLES, lambda: world.write_zones(out))
    downloads = [path for path in (out / "downloads").rglob("*") if path.is_file()]
    step(out, "tables", code("world", "texts") + TABLES + downloads, lambda: world.write_tables(out))


def code(*modules):
    return [HERE / f"{module}.py" for module in modules]


def drawing():
    return [PLAYGROUND / f"art/{module}.py" for module in ("draw", "packer", "palette")]
