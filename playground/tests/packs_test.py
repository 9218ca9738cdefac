import functools
import operator
import pathlib
import plistlib
import struct
import tarfile
import tempfile
import unittest
import zlib

from packs import beasts, figures

CONTACT, EFFECT, GUARD = 2, 32, 128


def read_bundle(path):
    with tarfile.open(path) as bundle:
        return {member.name: bundle.extractfile(member).read() for member in bundle}


class Actions:
    """actions.baf: for each action and layer its frames."""

    def __init__(self, data):
        self.data, self.at = data, 0
        self.names, self.layers, self.pictures = self.table(), self.table(), self.table()
        self.actions = {}
        for _ in range(self.take("h")[0]):
            layers, action = self.take("hh")
            self.actions[self.names[action]] = {layer: frames for layer, frames in (self.layer() for _ in range(layers))}

    def take(self, kinds):
        values = struct.unpack_from("<" + kinds, self.data, self.at)
        self.at += struct.calcsize("<" + kinds)
        return values

    def table(self):
        result = {}
        for _ in range(self.take("h")[0]):
            number, length = self.take("hh")
            result[number] = self.take(f"{length}s")[0].decode()
        return result

    def layer(self):
        frames, layer = self.take("hh")
        return self.layers[layer], [self.take("6fBBhBh") for _ in range(frames)]


class FigureTest(unittest.TestCase):
    def figures(self):
        """Somebody dressed, a rider and a beast."""
        with tempfile.TemporaryDirectory() as folder:
            folder = pathlib.Path(folder)
            yield "hero", read_bundle(figures.hero(folder / "hero.tar"))
            yield "rider", read_bundle(figures.mounted(folder / "rider.tar", beasts.HORSE))
            yield "wolf", read_bundle(figures.beast(folder / "wolf.tar", beasts.WOLF))

    def test_movements_are_whole(self):
        for name, bundle in self.figures():
            read = Actions(bundle["actions.baf"])
            self.assertEqual(read.at, len(read.data), name)
            own = plistlib.loads(bundle["skin.pvr.plist"])["frames"]
            self.assertLessEqual(set(read.pictures.values()), set(own), name)
            for action, layers in read.actions.items():
                with self.subTest(f"{name}: {action}"):
                    marks = 0
                    for frames in layers.values():
                        self.assertEqual([frame[10] for frame in frames], list(range(len(frames))))
                        self.assertTrue(all(frame[8] in read.pictures or frame[8] == -1 for frame in frames))
                        marks = functools.reduce(operator.or_, (frame[6] for frame in frames), marks)
                    needed = CONTACT | EFFECT if action.startswith(("attack", "spell")) else GUARD if action in ("block", "dodge") else 0
                    self.assertEqual(marks & needed, needed, "a fight waits for these marks")

    def test_pictures_lie_within_their_texture(self):
        for name, bundle in self.figures():
            with self.subTest(name):
                packed = bundle["skin.pvr.ccz"]
                magic, _, _, _, length = struct.unpack_from(">4sHHII", packed)
                texture = zlib.decompress(packed[16:])
                _, height, width = struct.unpack_from("<3I", texture)
                self.assertEqual((magic, length, len(texture)), (b"CCZ!", len(texture), 52 + width * height * 4))
                for frame in plistlib.loads(bundle["skin.pvr.plist"])["frames"].values():
                    self.assertLessEqual(frame["x"] + frame["width"], width)
                    self.assertLessEqual(frame["y"] + frame["height"], height)


if __name__ == "__main__":
    unittest.main()
