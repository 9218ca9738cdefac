"""Draws recipes on all cores, into atlases and files."""
from multiprocessing import Pool

from art import atlas, fighting, hero, icons, interface, locales, login, people, scenery, skins
from art.draw import Canvas
from art.recipes import picture

GUI = "static/data/gui/"
FREE = {f"{GUI}{name}.png": recipe for module in (icons, interface, fighting, hero)
        for name, recipe in module.PICTURES.items()}
FREE |= {f"{GUI}globalsettings/flag_{language}.png": picture(28, 20, login.flag(language))
         for language in locales.LANGUAGES}

LOGIN = {f"static/data/login/{name}.png": recipe for name, recipe in login.PICTURES.items()}

FILES = {
    **people.HEROES,
    "Default-Landscape.png": picture(1024, 768, scenery.splash),
    f"{GUI}userInfo/mountBg.jpg": picture(410, 402, scenery.paddock),
    f"{GUI}userInfo/userInfoHall.jpg": picture(422, 410, scenery.hall),
}


def build_gui(data):
    tiles, others = dict(skins.draw()), {}
    atlas.share_out(draw(FREE), [others, tiles])
    return atlas.write(data / "atlas_gui", tiles) + atlas.write(data / "atlas_gui2", others)


def build_login(data):
    return atlas.write(data / "atlas_login", login.board_tiles() | draw(LOGIN))


def build_locales(data):
    return [file for language in locales.LANGUAGES
            for file in atlas.write(data / f"atlas_locale_{language}", draw(locales.pictures(language)))]


def draw(recipes):
    """name -> (plain picture, its twin)"""
    return dict(zip(recipes, on_all_cores(recipes, draw_one, [(name,) for name in recipes])))


def write_files(folder, recipes):
    """Every picture as a file of its own, with its twin beside it."""
    files = on_all_cores(recipes, write_one, [(name, folder) for name in recipes])
    return [file for pair in files for file in pair]


# The recipes hold functions, which can't be sent to another process. So the processes are forked once these are here.
kitchen = {}


def on_all_cores(recipes, work, tasks):
    kitchen.clear()
    kitchen.update(recipes)
    with Pool() as pool:
        return pool.starmap(work, tasks, chunksize=1 if len(tasks) < 200 else 8)


def draw_one(name):
    width, height, paint = kitchen[name]
    canvas = Canvas(width, height)
    paint(canvas)
    return canvas.render()


def write_one(name, folder):
    files = []
    for twin, image in zip(("", "@2x"), draw_one(name)):
        stem, _, kind = name.rpartition(".")
        path = folder / f"{stem}{twin}.{kind}"
        path.parent.mkdir(parents=True, exist_ok=True)
        (image.convert("RGB") if kind == "jpg" else image).save(path, quality=88)
        files.append(path)
    return files
