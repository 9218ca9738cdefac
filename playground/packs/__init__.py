"""What the game loads besides pictures and fonts. OUT/assets belongs to the package, OUT/downloads to the server."""
import pathlib

import texts
from packs import arenas, figures, movies, sounds, videos, world
from steps import code, step

PLAYGROUND = pathlib.Path(__file__).parent.parent
TABLES = code("packs.world") | {*PLAYGROUND.glob("world/*.*"), PLAYGROUND / "texts.json"}


def build(out):
    step(out, "sounds", code("packs.sounds"), lambda: sounds.build(out))
    step(out, "texts", code("texts") | {PLAYGROUND / "texts.json"}, lambda: texts.build(out))
    step(out, "videos", code("packs.videos"), lambda: videos.build(out))
    step(out, "arenas", code("packs.arenas"), lambda: arenas.build(out))
    step(out, "figures", code("packs.figures"), lambda: figures.build(out))
    step(out, "movies", code("packs.movies"), lambda: movies.build(out))
    step(out, "zones", TABLES, lambda: world.write_zones(out))
    downloads = {path for path in (out / "downloads").rglob("*") if path.is_file()}
    step(out, "tables", TABLES | downloads, lambda: world.write_tables(out))
