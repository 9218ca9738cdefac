"""All pictures and fonts of the package, drawn in one palette."""
import pathlib

from art import fonts
from steps import step

HERE = pathlib.Path(__file__).parent


def build(out):
    data = out / "assets/static/data"
    step(out, "fonts", sources("fonts", "packer", "palette"), lambda: fonts.build(data / "font"))


def sources(*modules):
    return [HERE / f"{module}.py" for module in modules]
