import pathlib
import plistlib
import re
import tempfile
import unittest
from unittest import mock

from PIL import Image

import art
import steps
import tables
from art import goods
from art.fonts import CHARACTERS, FONTS

ROOT = pathlib.Path(__file__).parents[2]
PACKAGE = ROOT / "build/package"
DATA = PACKAGE / "assets/static/data"
SUFFIXES = (("TL", "T", "TR"), ("L", "C", "R"), ("BL", "B", "BR"))


def wanted():
    """What pictures.txt lists: name -> (width, height), place"""
    pictures, folder, head = {}, "", ""
    for line in (ROOT / "playground/tests/pictures.txt").read_text().splitlines():
        if line and line[0] not in "# ":
            folder = line.removeprefix("./")
        elif line.strip() and line[0] != "#":
            head, _, names = line.rpartition(":") if ":" in line else (head, "", line)
            size, _, place = head.strip().partition(" ")
            columns, rows = ([int(side) for side in sides.split(",")] for sides in size.split("x"))
            for name in (filled for name in names.split() for filled in fill(folder + name)):
                if len(columns) == 1:
                    pictures[name if "." in name else name + ".png"] = (columns[0], rows[0]), place
                    continue
                for line_of_tiles, height in zip(SUFFIXES, rows):
                    for suffix, width in zip(line_of_tiles, columns):
                        if width and height:
                            pictures[f"{name}{suffix}.png"] = (width, height), place
    return pictures


def fill(name):
    """One name for each value of its field."""
    field = re.search(r"<(\w+)>", name)
    return [name.replace(field[0], str(value)) for value in values(field[1])] if field else [name]


def values(field):
    world = tables.load()
    text = "".join(path.read_text() for path in tables.WORLD.glob("*.json"))
    return {
        "quality": world["enum"]["quality"],
        "questStatus": world["enum"]["questStatus"],
        "iconType": {row["iconType"] for row in world["chatChannels"].values()},
        "color": {row["color"] for row in world["taskTypes"].values()},
        "status": set(re.findall(r'\bstatus"?: ?"?([a-z]\w*)', text)),
        "percent": (10,),
    }[field]


def atlases():
    """name of the atlas -> (size of its page, its frames)"""
    found = {}
    for path in DATA.glob("atlas_*.plist"):
        listing = plistlib.loads(path.read_bytes())
        with Image.open(path.with_name(listing["metadata"]["textureFileName"])) as page:
            found[path.stem] = page.size, listing["frames"]
    return found


class ArtTest(unittest.TestCase):
    @classmethod
    def setUpClass(cls):
        art.build(PACKAGE)
        cls.atlases = atlases()

    def test_every_picture_is_there_at_its_size(self):
        sizes = {}
        for atlas, (_, frames) in self.atlases.items():
            for name, frame in frames.items():
                sizes[name] = (frame["originalWidth"], frame["originalHeight"]), atlas
        for name, ((width, height), place) in wanted().items():
            twin = name.replace(".", "@2x.")
            for key, scale in ((name, 1), (twin, 2)):
                with self.subTest(key):
                    if place == "file":
                        with Image.open(PACKAGE / "assets" / key) as picture:
                            self.assertEqual(picture.size, (width * scale, height * scale))
                        continue
                    size, atlas = sizes.get(key, (None, ""))
                    self.assertEqual(size, (width * scale, height * scale))
                    atlas = atlas.removesuffix("@2x")
                    self.assertIn(atlas, [place] if place else ["atlas_gui", "atlas_gui2"])

    def test_the_game_names_only_pictures_that_exist(self):
        present = {name for _, frames in self.atlases.values() for name in frames}
        for source in (path for folder in ("game", "engine", "swf") for path in (ROOT / folder).rglob("*.cpp")):
            for name in re.findall(r'"(static/data/[\w/.]+\.(?:png|jpg|fnt))"', source.read_text()):
                with self.subTest(name, source=source.name):
                    self.assertTrue(name in present or (PACKAGE / "assets" / name).exists())

    def test_atlases_fit_every_phone_and_their_pictures_stand_apart(self):
        for atlas, ((width, height), frames) in self.atlases.items():
            with self.subTest(atlas):
                self.assertLessEqual(max(width, height), 2048)
                taken = Image.new("1", (width + 2, height + 2))
                for name, frame in ((name, frame) for name, frame in frames.items() if frame["width"]):  # the others are clear
                    x, y = frame["x"], frame["y"]
                    right, bottom = x + frame["width"], y + frame["height"]
                    self.assertTrue(0 <= x < right <= width and 0 <= y < bottom <= height, name)
                    # Two points to the right and below belong to the picture, so that its neighbours don't shine in.
                    self.assertIsNone(taken.crop((x, y, right + 2, bottom + 2)).getbbox(), name)
                    taken.paste(1, (x, y, right + 2, bottom + 2))

    def test_skins_can_be_repeated_without_a_seam(self):
        for atlas in ("atlas_gui", "atlas_gui@2x", "atlas_login", "atlas_login@2x"):
            _, frames = self.atlases[atlas]
            page = Image.open(DATA / f"{atlas}.png")
            for name, frame in frames.items():
                pattern, side, ending = re.fullmatch(r"(.*?)([TBLRC]?)((?:@2x)?\.png)", name).groups()
                if not side or not frame["width"] or any(pattern + corner + ending not in frames for corner in ("TL", "BL")):
                    continue
                x, y, width, height = (frame[key] for key in ("x", "y", "width", "height"))
                tile = page.crop((x, y, x + width, y + height))
                strip = tile.crop((0, 0, width if side in "LR" else 1, height if side in "TB" else 1))
                with self.subTest(name):
                    self.assertTrue(tile.tobytes() == strip.resize(tile.size).tobytes())

    def test_every_file_has_its_twin(self):
        for path in (path for path in DATA.rglob("*") if path.suffix in (".png", ".jpg", ".plist", ".fnt")):
            other = path.name.replace("@2x", "") if "@2x" in path.name else path.name.replace(".", "@2x.")
            self.assertTrue(path.with_name(other).exists(), path.name)

    def test_every_picture_of_the_tables_can_be_downloaded(self):
        for name in goods.names():
            with self.subTest(name), Image.open(PACKAGE / "downloads" / name) as picture, \
                    Image.open(PACKAGE / "downloads" / name.replace(".", "@2x.")) as twin:
                self.assertEqual(twin.size, (picture.width * 2, picture.height * 2))
                self.assertLessEqual(max(twin.size), 2048)

    def test_fonts_are_complete(self):
        bases = {}
        for name, (_, line_height, *_) in FONTS.items():
            for twin, scale in (("", 1), ("@2x", 2)):
                with self.subTest(name + twin):
                    text = (DATA / f"font/{name}{twin}.fnt").read_text()
                    common, *chars = [{key: int(value) for key, value in re.findall(r"(\w+)=(-?\d+)", line)}
                                      for line in text.splitlines() if line.startswith(("common", "char "))]
                    self.assertEqual(common["lineHeight"], line_height * scale)
                    self.assertEqual(bases.setdefault((line_height, scale), common["base"]), common["base"])
                    glyphs = {chr(char["id"]): char for char in chars}
                    self.assertEqual(set(glyphs), set(CHARACTERS))
                    self.assertGreater(glyphs[" "]["xadvance"], line_height * scale / 8)
                    with Image.open(DATA / f"font/{name}{twin}.png") as page:
                        self.assertEqual(page.size, (common["scaleW"], common["scaleH"]))
                        alpha = page.getchannel("A")
                        for letter, char in glyphs.items():
                            x, y = char["x"], char["y"]
                            ink = alpha.crop((x, y, x + char["width"], y + char["height"])).getbbox()
                            self.assertEqual(letter == " ", ink is None, letter)
                    # Accents and tails are part of the picture.
                    self.assertLess(glyphs["Й"]["yoffset"], glyphs["И"]["yoffset"])
                    self.assertGreater(glyphs["щ"]["height"], glyphs["ш"]["height"])


class StepsTest(unittest.TestCase):
    def test_a_step_runs_again_only_for_a_reason(self):
        with tempfile.TemporaryDirectory() as folder, tempfile.TemporaryDirectory() as drawn, \
                mock.patch.object(steps, "DRAWN", pathlib.Path(drawn)):
            folder, runs = pathlib.Path(folder), []
            source = folder / "source"

            def runs_after_making(*names):
                def write():
                    runs.append(names)
                    return [path for path in map(out.joinpath, names) if path.write_text("made")]
                steps.step(out, "test", [source], write)
                return len(runs)

            out = folder
            source.write_text("one")
            self.assertEqual(runs_after_making("a", "b"), 1)
            self.assertEqual(runs_after_making("a", "b"), 1)
            (folder / "a").unlink()
            self.assertEqual(runs_after_making("a", "b"), 1)
            self.assertTrue((folder / "a").exists(), "what was drawn once is taken again")
            source.write_text("two")
            out = folder / ".." / folder.name
            self.assertEqual(runs_after_making("b"), 2)
            self.assertTrue((folder / "b").exists(), "however the folder is spelled")
            self.assertFalse((folder / "a").exists(), "what is no longer made is deleted")


if __name__ == "__main__":
    unittest.main()
