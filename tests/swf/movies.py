"""Writes the movies that the tests play: movies.py FOLDER"""
import io
import pathlib
import random
import struct
import sys
import zlib

sys.path.insert(0, str(pathlib.Path(__file__).parents[2] / "playground"))
from PIL import Image, ImageDraw
from swf import Bits, LOSSLESS2, Movie, SHAPE3, Timeline, matrix, rectangle, tag

RED, GREEN, BLUE, WHITE = (255, 0, 0), (0, 255, 0), (0, 0, 255), (255, 255, 255)
ADD, MULTIPLY = 8, 3
JPEG, JPEG_TABLES, LOSSLESS, JPEG2 = 6, 8, 20, 21


def square(movie, side, colour, x=0, y=0):
    return movie.polygon([(x, y), (x + side, y), (x + side, y + side), (x, y + side)], colour)


def quarters(side):
    """Red and green above, blue and nothing below."""
    image = Image.new("RGBA", (side, side))
    draw, half = ImageDraw.Draw(image), side // 2
    draw.rectangle((0, 0, half - 1, half - 1), RED)
    draw.rectangle((half, 0, side - 1, half - 1), GREEN)
    draw.rectangle((0, half, half - 1, side - 1), BLUE)
    return image


def pictures():
    """The same picture as a JPEG with an alpha plane and without loss, side by side, and a half of it."""
    movie = Movie(100, 100)
    clip = Timeline()
    clip.place(movie.picture(quarters(40), -20, -40), 1, name="jpeg", x=25, y=50)
    clip.place(movie.picture(quarters(40), lossless=True), 2, name="lossless", x=55, y=10)
    fill = b"\x41" + struct.pack("<H", movie.bitmap(quarters(40))) + matrix(0, 0, 20, 20)
    clip.place(movie.shape([(0, 0), (40, 0), (0, 40)], fill), 3, x=5, y=55)
    clip.show()
    movie.export("Loc", movie.sprite(clip))
    return movie


def timeline():
    """A square that goes right, one pixel a frame, with a clip inside that runs by itself."""
    movie = Movie(100, 100)
    ticker = Timeline()
    for colour in (RED, GREEN, BLUE):
        ticker.place(square(movie, 10, colour), 1)
        ticker.show()
    ticker = movie.sprite(ticker)

    clip = Timeline()
    clip.place(ticker, 1, name="ticker")
    clip.label("start")
    clip.show()
    for frame in range(1, 10):
        clip.place(ticker, 1, x=frame)
        if frame == 5:
            clip.label("middle")
            clip.place(square(movie, 5, WHITE), 3, name="guest", y=50)
        if frame == 7:
            clip.remove(3)
        clip.show()
    clip = movie.sprite(clip)
    movie.export("object", clip)
    movie.root.place(clip, 1, name="main")
    movie.root.show()
    return movie


def layers():
    """What depends on what lies around it: masks, blend modes, see-through colours, buttons."""
    movie = Movie(100, 100)
    clip = Timeline()
    clip.place(square(movie, 100, (0, 0, 128)), 1)
    clip.place(square(movie, 20, WHITE), 2, x=10, y=10, mask_to=4)
    clip.place(square(movie, 20, WHITE), 3, x=20, y=10, mask_to=4)
    clip.place(square(movie, 100, RED), 4)
    clip.place(square(movie, 20, (100, 0, 100)), 5, x=50, y=10, blend=ADD)
    clip.place(square(movie, 20, (255, 255, 0)), 6, x=75, y=10, blend=MULTIPLY)
    clip.place(square(movie, 20, WHITE), 7, x=10, y=50, opacity=0.5)
    up, down, over = (square(movie, 20, colour) for colour in (RED, GREEN, WHITE))
    clip.place(movie.button(up, down, over), 8, name="button", x=50, y=50)
    clip.show()
    movie.export("Loc", movie.sprite(clip))
    return movie


def shape(movie, fills, lines, edges, bounds=(0, 0, 100, 100), code=SHAPE3):
    return movie.define(code, rectangle(*bounds) + bytes([len(fills)]) + b"".join(fills)
                        + bytes([len(lines)]) + b"".join(lines) + edges.unsigned(0, 6).bytes())


def move(edges, x, y):
    return edges.unsigned(0b000001, 6).unsigned(20, 5).signed(x * 20, 20).signed(y * 20, 20)


def line(edges, x, y):
    return edges.unsigned(0b11, 2).unsigned(15, 4).unsigned(1, 1).signed(x * 20, 17).signed(y * 20, 17)


def curve(edges, *values):
    edges.unsigned(0b10, 2).unsigned(15, 4)
    for value in values:
        edges.signed(value * 20, 17)


def solid(*colour):
    return bytes([0, *colour, 255])


def drawings():
    """Outlines as drawing tools leave them: holes, curves, a common border, gradients, lines."""
    movie = Movie(150, 100)
    clip = Timeline()

    # A ring: the inner outline runs the other way round. Fill 1 lies to the right.
    edges = Bits().unsigned(1, 4).unsigned(0, 4)
    move(edges, 0, 0)
    edges.unsigned(0b000100, 6).unsigned(1, 1)
    for step in ((40, 0), (0, 40), (-40, 0), (0, -40)):
        line(edges, *step)
    move(edges, 10, 10)
    for step in ((0, 20), (20, 0), (0, -20), (-20, 0)):
        line(edges, *step)
    clip.place(shape(movie, [solid(*RED)], [], edges), 1, x=5, y=5)

    # Two fields that share their border: it is drawn once, with one fill on either side.
    edges = Bits().unsigned(2, 4).unsigned(0, 4)
    move(edges, 20, 0)
    edges.unsigned(0b000110, 6).unsigned(1, 2).unsigned(2, 2)
    line(edges, 0, 40)
    edges.unsigned(0b000110, 6).unsigned(0, 2).unsigned(2, 2)
    for step in ((-20, 0), (0, -40), (20, 0)):
        line(edges, *step)
    edges.unsigned(0b000110, 6).unsigned(0, 2).unsigned(1, 2)
    for step in ((20, 0), (0, 40), (-20, 0)):
        line(edges, *step)
    clip.place(shape(movie, [solid(*GREEN), solid(*BLUE)], [], edges), 2, x=55, y=5)

    # A disc of four curves with a line around it.
    edges = Bits().unsigned(1, 4).unsigned(1, 4)
    move(edges, 20, 0)
    edges.unsigned(0b001100, 6).unsigned(1, 1).unsigned(1, 1)
    for values in ((20, 0, 0, 20), (0, 20, -20, 0), (-20, 0, 0, -20), (0, -20, 20, 0)):
        curve(edges, *values)
    clip.place(shape(movie, [solid(*WHITE)], [struct.pack("<H", 40) + bytes([*RED, 255])], edges), 3, x=105, y=5)

    # Gradients from red to blue, left to right and from the middle.
    for depth, kind in enumerate((0x10, 0x12), 4):
        gradient = bytes([kind]) + matrix(20, 20, 40 / 1638.4, 40 / 1638.4)
        gradient += bytes([2, 0, *RED, 255, 255, *BLUE, 255])
        corners = [(0, 0), (40, 0), (40, 40), (0, 40)]
        clip.place(movie.shape(corners, gradient), depth, x=5 + 50 * (depth - 4), y=55)

    # A green field on a red one: new styles in the middle of a shape begin a layer on top.
    edges = Bits().unsigned(1, 4).unsigned(0, 4)
    move(edges, 0, 0)
    edges.unsigned(0b000100, 6).unsigned(1, 1)
    for step in ((40, 0), (0, 40), (-40, 0), (0, -40)):
        line(edges, *step)
    edges.unsigned(0b010101, 6).unsigned(10, 5).signed(200, 10).signed(200, 10).unsigned(1, 1)
    edges.text += "0" * (-len(edges.text) % 8)
    for byte in bytes([1]) + solid(*GREEN) + bytes([0]):
        edges.unsigned(byte, 8)
    edges.unsigned(1, 4).unsigned(0, 4)
    for step in ((20, 0), (0, 20), (-20, 0), (0, -20)):
        line(edges, *step)
    clip.place(shape(movie, [solid(*RED)], [], edges), 6, x=105, y=55)

    clip.show()
    movie.export("Loc", movie.sprite(clip))
    return movie


def wide():
    """A field that reaches farther than 16 bits count twips."""
    movie = Movie(2400, 2400)
    field, clip = Timeline(), Timeline()
    field.place(movie.picture(quarters(40), scale=60), 1)
    field.show()
    clip.place(movie.sprite(field), 1, name="back")
    clip.show()
    movie.export("Loc", movie.sprite(clip))
    return movie


def three():
    """Three JPEG pictures."""
    movie = Movie(10, 10)
    for colour in (RED, GREEN, BLUE):
        movie.bitmap(Image.new("RGBA", (8, 8), colour))
    return movie


def greedy():
    """Sprites that hold ten of the one before, and an outline of nothing but crossings."""
    movie = Movie(10, 10)
    inner = square(movie, 1, RED)
    for _ in range(8):
        clip = Timeline()
        for depth in range(1, 11):
            clip.place(inner, depth)
        clip.show()
        inner = movie.sprite(clip)
    movie.export("sprites", inner)
    pick = random.Random(1).randrange
    movie.export("tangle", movie.polygon([(pick(1000), pick(1000)) for _ in range(400)], RED))
    return movie


def vast():
    """A picture of 4 GB, which 32 bits count as none, with some of its pixels."""
    movie = Movie(10, 10)
    movie.define(LOSSLESS2, struct.pack("<BHH", 5, 1 << 15, 1 << 15) + zlib.compress(bytes(1 << 20)))
    movie.export("Loc", movie.sprite(Timeline()))
    return movie


def filled(movie, bitmap, x):
    return movie.shape([(x, 0), (x + 20, 0), (x + 20, 20), (x, 20)],
                       b"\x41" + struct.pack("<H", bitmap) + matrix(x, 0, 200, 200))


def split(jpeg):
    """The tables of a JPEG, and the rest, each as a file of its own."""
    tables, rest, at = b"", b"", 2
    while jpeg[at + 1] != 0xDA:
        end = at + 2 + int.from_bytes(jpeg[at + 2:at + 4], "big")
        if jpeg[at + 1] in (0xDB, 0xC4):
            tables += jpeg[at:end]
        else:
            rest += jpeg[at:end]
        at = end
    return b"\xff\xd8" + tables + b"\xff\xd9", b"\xff\xd8" + rest + jpeg[at:]


def odd_pictures():
    """Pictures of 2 x 2 pixels as other tools store them, ten times as large."""
    movie = Movie(100, 100)
    red, green, clear = bytes([*RED, 255]), bytes([*GREEN, 255]), bytes(4)
    indices = zlib.compress(red + green + clear + b"\0\1..\2\0..")
    palette = movie.define(LOSSLESS2, struct.pack("<BHHB", 3, 2, 2, 2) + indices)
    high = zlib.compress(struct.pack(">4H", 31 << 10, 31 << 5, 0, 31 << 10))
    short = movie.define(LOSSLESS, struct.pack("<BHH", 4, 2, 2) + high)

    image = io.BytesIO()
    picture = Image.new("RGB", (2, 2), GREEN)
    picture.save(image, "JPEG")
    tables, rest = split(image.getvalue())
    movie.tags.append(tag(JPEG_TABLES, tables))
    without_tables = movie.define(JPEG, rest)
    stray_end = movie.define(JPEG2, b"\xff\xd9\xff\xd8" + image.getvalue())
    image = io.BytesIO()
    picture.save(image, "PNG")
    png = movie.define(JPEG2, image.getvalue())
    unknown = movie.define(JPEG2, b"GIF89a")

    clip = Timeline()
    for depth, bitmap in enumerate((palette, short, stray_end, png, unknown, without_tables), 1):
        clip.place(filled(movie, bitmap, (depth - 1) * 25), depth)
    clip.show()
    movie.export("Loc", movie.sprite(clip))
    return movie


MOVIES = {"pictures": pictures, "timeline": timeline, "layers": layers, "drawings": drawings, "wide": wide,
          "odd_pictures": odd_pictures, "three": three, "greedy": greedy, "vast": vast}

if __name__ == "__main__":
    folder = pathlib.Path(sys.argv[1])
    for name, make in MOVIES.items():
        make().save(folder / f"{name}.swf")
