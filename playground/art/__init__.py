"""All pictures and fonts of the package, drawn in one palette."""
import pathlib

from art import atlas, fonts, skins
from steps import step

HERE = pathlib.Path(__file__).parent


def build(out):
    data = out / "assets/static/data"
    step(out, "fonts", sources("fonts", "packer", "palette"), lambda: fonts.build(data / "font"))
    step(out, "atlases", sources("*"), lambda: atlas.write(data / "atlas_gui", dict(skins.draw())))


def sources(*modules):
    return [file for module in modules for file in HERE.glob(f"{module}.py")]
