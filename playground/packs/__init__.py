"""What the game loads besides pictures and fonts. OUT/assets belongs to the package, OUT/downloads to the server."""
import pathlib

import texts
from packs import arenas, figures, movies, sounds, videos, world
from steps import step

HERE = pathlib.Path(__file__).parent
PLAYGROUND = HERE.parent
TEXTS = [PLAYGROUND / name for name in ("texts.py", "texts.json", "amf3.py")]
TABLES = [*PLAYGROUND.glob("world/*.*"), PLAYGROUND / "tables.py", *TEXTS]


def build(out):
    step(out, "sounds", code("sounds", "bundles"), lambda: sounds.build(out))
    step(out, "texts", TEXTS, lambda: texts.build(out))
    step(out, "videos", code("videos", "bundles") + drawing(), lambda: videos.build(out))
    step(out, "arenas", code("arenas", "grounds", "scenery", "bundles") + drawing(), lambda: arenas.build(out))
    creatures = code("figures", "wardrobe", "people", "beasts", "rigs", "baf", "bundles") + drawing() + [PLAYGROUND / "art/people.py"]
    step(out, "figures", creatures, lambda: figures.build(out))
    step(out, "movies", creatures + code("movies", "grounds", "scenery") + [PLAYGROUND / "swf.py"], lambda: movies.build(out))
    step(out, "zones", code("world") + TABLES, lambda: world.write_zones(out))
    downloads = [path for path in (out / "downloads").rglob("*") if path.is_file()]
    step(out, "tables", code("world") + TABLES + downloads, lambda: world.write_tables(out))


def code(*modules):
    return [HERE / f"{module}.py" for module in modules]


def drawing():
    return [PLAYGROUND / f"art/{module}.py" for module in ("draw", "packer", "palette")]
