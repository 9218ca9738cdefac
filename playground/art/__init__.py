"""All pictures and fonts of the package, drawn in one palette."""
from art import fonts, goods, pictures
from steps import code, step
from tables import WORLD


def build(out):
    assets = out / "assets"
    data = assets / "static/data"
    step(out, "fonts", code("art.fonts"), lambda: fonts.build(data / "font"))
    drawing = code("art.pictures")
    step(out, "skins and icons", drawing, lambda: pictures.build_gui(data))
    step(out, "login", drawing, lambda: pictures.build_login(data))
    step(out, "words", drawing, lambda: pictures.build_locales(data))
    step(out, "scenes and faces", drawing, lambda: pictures.write_files(assets, pictures.FILES))
    step(out, "pictures of the world", code("art.goods", "art.pictures") | set(WORLD.glob("*.json")),
         lambda: pictures.write_files(out / "downloads", {name: goods.recipe(name) for name in goods.names()}))
