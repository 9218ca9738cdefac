"""Writes SWF movies from pictures.

    movie = Movie(400, 300)
    leaf = movie.picture(image, x=-20, y=-40)        # a bitmap; its top left corner stands at (x, y)
    clip = Timeline()
    clip.place(leaf, 1, name="leaf")
    clip.show(10)                                    # ten frames with what has been placed so far
    clip.place(leaf, 1, x=5, turned=12)              # moves what is at depth 1 already
    clip.label("blown")
    clip.show(5)
    movie.export("object", movie.sprite(clip))
    movie.save(path)

Lengths are pixels, angles degrees clockwise; y runs down.
"""
import io
import math
import struct
import zlib

from PIL import Image, ImageChops

END, SHOW_FRAME, BACKGROUND, REMOVE_OBJECT2, PLACE_OBJECT2, SHAPE3, BUTTON2 = 0, 1, 9, 28, 26, 32, 34
JPEG3, LOSSLESS2, SPRITE, FRAME_LABEL, EXPORT_ASSETS, FILE_ATTRIBUTES, PLACE_OBJECT3 = 35, 36, 39, 43, 56, 69, 70

VERSION = 8
FRAME_RATE = 31
UP, OVER, DOWN, HIT = 1, 2, 4, 8  # a button's states, as its records flag them


class Bits:
    """Numbers of odd widths, most significant bit first."""

    def __init__(self):
        self.text = ""

    def unsigned(self, value, width):
        if not 0 <= value < 1 << width:
            raise ValueError(f"{value} doesn't fit into {width} bits")
        self.text += format(value, f"0{width}b") if width else ""
        return self

    def signed(self, value, width):
        if not width and not value:
            return self
        if not -(1 << width - 1) <= value < 1 << width - 1:
            raise ValueError(f"{value} doesn't fit into {width} bits")
        return self.unsigned(value & (1 << width) - 1, width)

    def group(self, values, size_width=5):
        """Signed numbers of one width, behind that width."""
        width = max(map(signed_width, values)) if any(values) else 0
        self.unsigned(width, size_width)
        for value in values:
            self.signed(value, width)
        return self

    def bytes(self):
        count = -(-len(self.text) // 8)
        return int(self.text.ljust(count * 8, "0") or "0", 2).to_bytes(count, "big")


def signed_width(value):
    return (value if value >= 0 else ~value).bit_length() + 1


def twips(pixels):
    return round(pixels * 20)


def rectangle(left, top, right, bottom):
    return Bits().group([twips(left), twips(right), twips(top), twips(bottom)]).bytes()


def matrix(x=0, y=0, scale_x=1.0, scale_y=1.0, turned=0):
    angle = math.radians(turned)
    bits = Bits()
    for values, plain in (((scale_x * math.cos(angle), scale_y * math.cos(angle)), (1, 1)),
                          ((scale_x * math.sin(angle), -scale_y * math.sin(angle)), (0, 0))):
        bits.unsigned(values != plain, 1)
        if values != plain:
            bits.group([round(value * 65536) for value in values])
    return bits.group([twips(x), twips(y)]).bytes()


def tag(code, body=b""):
    """Long form whenever the body isn't small; pictures always have it."""
    if len(body) < 63 and code not in (JPEG3, LOSSLESS2):
        return struct.pack("<H", code << 6 | len(body)) + body
    return struct.pack("<HI", code << 6 | 63, len(body)) + body


def text(value):
    return value.encode() + b"\0"


class Movie:
    def __init__(self, width, height):
        self.width, self.height = width, height
        self.tags, self.exports, self.last_id = [], [], 0
        self.root = Timeline()

    def define(self, code, body):
        """Adds a character and gives its id."""
        self.last_id += 1
        self.tags.append(tag(code, struct.pack("<H", self.last_id) + body))
        return self.last_id

    def bitmap(self, image, lossless=False):
        """The game knows JPEG pictures by name and shares them; lossless ones stay inside the movie."""
        image = image.convert("RGBA")
        alpha = image.getchannel("A")
        colours = [ImageChops.multiply(channel, alpha) for channel in image.split()[:3]]
        if lossless:
            pixels = Image.merge("RGBA", (alpha, *colours)).tobytes()  # alpha first
            return self.define(LOSSLESS2, struct.pack("<BHH", 5, *image.size) + zlib.compress(pixels))
        jpeg = io.BytesIO()
        Image.merge("RGB", colours).save(jpeg, "JPEG", quality=92, subsampling=0)
        return self.define(JPEG3, struct.pack("<I", jpeg.tell()) + jpeg.getvalue() + zlib.compress(alpha.tobytes()))

    def picture(self, image, x=0, y=0, scale=1.0, lossless=False):
        """A rectangle filled with the image, its top left corner at (x, y)."""
        bitmap = self.bitmap(image, lossless)
        fill = b"\x41" + struct.pack("<H", bitmap) + matrix(x, y, 20 * scale, 20 * scale)
        right, bottom = x + image.width * scale, y + image.height * scale
        return self.shape([(x, y), (right, y), (right, bottom), (x, bottom)], fill)

    def polygon(self, points, colour):
        """colour is (red, green, blue) or has an alpha behind."""
        return self.shape(points, bytes([0, *colour, *([255] if len(colour) == 3 else [])]))

    def shape(self, points, fill):
        xs, ys = zip(*points)
        corners = [(twips(x), twips(y)) for x, y in points]
        edges = Bits().unsigned(1, 4).unsigned(0, 4)  # one fill, no lines
        width = max(signed_width(value) for value in corners[0])
        edges.unsigned(0b000101, 6).unsigned(width, 5).signed(corners[0][0], width).signed(corners[0][1], width)
        edges.unsigned(1, 1)  # the fill lies to the right of the edges
        for (x, y), (to_x, to_y) in zip(corners, corners[1:] + corners[:1]):
            across, down = to_x - x, to_y - y
            width = max(signed_width(across), signed_width(down), 2)
            edges.unsigned(0b11, 2).unsigned(width - 2, 4).unsigned(1, 1).signed(across, width).signed(down, width)
        edges.unsigned(0, 6)
        return self.define(SHAPE3, rectangle(min(xs), min(ys), max(xs), max(ys)) + b"\1" + fill + b"\0" + edges.bytes())

    def sprite(self, timeline):
        return self.define(SPRITE, struct.pack("<H", timeline.frames) + b"".join(timeline.tags) + tag(END))

    def button(self, up, down=None, over=None, x=0, y=0):
        """Shows another character while it is pressed or pointed at."""
        states = {}
        for state, character in ((UP, up), (DOWN, down or up), (OVER, over or up), (HIT, up)):
            states[character] = states.get(character, 0) | state
        records = b"".join(
            struct.pack("<BHH", flags, character, depth) + matrix(x, y) + b"\0"
            for depth, (character, flags) in enumerate(states.items(), 1))
        return self.define(BUTTON2, b"\0" + struct.pack("<H", 0) + records + b"\0")

    def export(self, name, character):
        self.exports.append(struct.pack("<H", character) + text(name))

    def data(self):
        if not self.root.frames:
            self.root.show()
        body = rectangle(0, 0, self.width, self.height) + struct.pack("<HH", FRAME_RATE << 8, self.root.frames)
        body += tag(FILE_ATTRIBUTES, bytes(4)) + tag(BACKGROUND, b"\xff\xff\xff") + b"".join(self.tags)
        if self.exports:
            body += tag(EXPORT_ASSETS, struct.pack("<H", len(self.exports)) + b"".join(self.exports))
        body += b"".join(self.root.tags) + tag(END)
        return b"CWS" + bytes([VERSION]) + struct.pack("<I", len(body) + 8) + zlib.compress(body)

    def save(self, path):
        path.parent.mkdir(parents=True, exist_ok=True)
        path.write_bytes(self.data())
        return path


class Timeline:
    """What a movie or a sprite shows, frame by frame."""

    def __init__(self):
        self.tags, self.frames, self.present = [], 0, {}

    def place(self, character, depth, name="", mask_to=0, blend=0, opacity=1.0, **place):
        """Puts a character at this depth, or moves it when it is there already.

        mask_to: not drawn itself, but masks everything above it up to that depth.
        """
        moves = self.present.get(depth) == character
        replaces = depth in self.present
        flags = (replaces and 1) | (not moves and 2) | 4 | (opacity < 1 and 8) | (name and 32 or 0) | (mask_to and 64 or 0)
        body = bytes([flags, 2] if blend else [flags]) + struct.pack("<H", depth)
        body += b"" if moves else struct.pack("<H", character)
        body += matrix(**place)
        if opacity < 1:
            body += Bits().unsigned(0b01, 2).group([256, 256, 256, round(opacity * 256)], 4).bytes()
        body += text(name) if name else b""
        body += struct.pack("<H", mask_to) if mask_to else b""
        body += bytes([blend]) if blend else b""
        self.tags.append(tag(PLACE_OBJECT3 if blend else PLACE_OBJECT2, body))
        self.present[depth] = character

    def remove(self, depth):
        del self.present[depth]
        self.tags.append(tag(REMOVE_OBJECT2, struct.pack("<H", depth)))

    def label(self, name):
        self.tags.append(tag(FRAME_LABEL, text(name)))

    def show(self, count=1):
        self.tags.append(tag(SHOW_FRAME) * count)
        self.frames += count
