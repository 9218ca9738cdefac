"""What the tables of pictures are written with. A picture is (width, height, paint)."""
from art import skins
from art.draw import Canvas
from art.palette import CREAM, GOLD, GOLD_DARK, GOLD_LIGHT, PARCHMENT, SHADE, WHITE, WOOD, darker, lighter


def symbol(*layers):
    """Signs and things on top of each other, finished: with light, shade and a dark rim. 36 x 36 points.

    A layer is a function that paints, or a tuple of one and its further arguments.
    """
    inner = Canvas(32, 32)
    for layer in layers:
        paint, *arguments = layer if isinstance(layer, tuple) else (layer,)
        paint(inner, *arguments)
    inner.volume()
    canvas = Canvas(36, 36)
    canvas.add(inner, 2, 2)
    canvas.rim()
    return canvas


def icon(size, *layers, on=None, share=None, faded=False):
    """A symbol in the middle of a picture; on paints what lies behind, share is how much of the room it takes."""
    share = share or (0.74 if on else 1)

    def paint(c):
        if on:
            on(c)
        side = size * share
        mark = symbol(*layers)
        if faded:
            mark.grey()
        c.add(mark, (size - side) / 2, (size - side) / 2, scale=side / 36, opacity=0.55 if faded else 1)
    return size, size, paint


def badge(*layers):
    """A layer: a small symbol in the lower right corner."""
    return lambda c: c.add(symbol(*layers), 13, 13, scale=0.53)


def picture(width, height, *looks):
    """Looks on top of each other, each painted over the whole picture."""
    def paint(c):
        for look in looks:
            look(c)
    return width, height, paint


# Looks that fill the whole picture

square_button = skins.button


def round_button(face, pressed=False):
    def paint(c):
        x, y, radius = c.width / 2, c.height / 2, min(c.width, c.height) / 2
        c.ellipse(x, y, radius, darker(face, 0.72))
        c.ellipse(x, y, radius - 1, (darker(face, 0.4), lighter(face, 0.2)) if pressed else (lighter(face, 0.6), face))
        c.ellipse(x, y, radius - 2.2, darker(face, 0.15) if pressed else (lighter(face, 0.15), darker(face, 0.12)))
    return paint


def cell(face=(120, 92, 64), edge=GOLD_DARK):
    """An empty place for a thing: sunken, darker at its top."""
    def paint(c):
        c.rect(0, 0, c.width, c.height, SHADE, 5)
        c.rect(1, 1, c.width - 2, c.height - 2, edge, 4)
        c.rect(2, 2, c.width - 4, c.height - 4, darker(face, 0.5), 3)
        c.rect(3, 4, c.width - 6, c.height - 7, (darker(face, 0.25), lighter(face, 0.08)), 2)
    return paint


def frame(colour=GOLD, thickness=3, radius=6):
    """Only a border, clear in the middle."""
    def paint(c):
        def outline(edge):
            return lambda d: d.rect(edge, edge, d.width - 2 * edge, d.height - 2 * edge, WHITE, max(radius - edge, 0))
        c.rect(0, 0, c.width, c.height, darker(colour, 0.6), radius)
        c.rect(1, 1, c.width - 2, c.height - 2, (lighter(colour), darker(colour, 0.2)), radius - 1)
        c.drop(outline(thickness))
    return paint


def hoop(colour=GOLD, thickness=6, inside=None):
    """A ring as large as the picture."""
    def paint(c):
        x, y, radius = c.width / 2, c.height / 2, min(c.width, c.height) / 2
        if inside:
            c.ellipse(x, y, radius - 1, inside)
        c.ring(x, y, radius, thickness, SHADE)
        c.ring(x, y, radius - 1, thickness - 2, colour)
        c.ring(x, y, radius - 1.6, 1.2, lighter(colour, 0.6), 190, 350)
    return paint


def ribbon(face, fold=14, raised=False):
    """A band with forked ends that hang a little lower, or stand a little higher."""
    def paint(c):
        w, h = c.width, c.height
        ends, band = (0, h * 0.18) if raised else (h * 0.2, 0)
        for left, right, notch in ((0, fold * 2.2, fold * 0.8), (w, w - fold * 2.2, w - fold * 0.8)):
            c.polygon([(left, ends), (right, ends), (right, ends + h * 0.8), (left, ends + h * 0.8),
                       (notch, ends + h * 0.4)], darker(face, 0.45))
        c.rect(fold, band, w - 2 * fold, h * 0.82, darker(face, 0.3), 2)
        c.rect(fold, band + 1.5, w - 2 * fold, h * 0.82 - 3, (lighter(face, 0.3), face))
        for y in (3, h * 0.82 - 5):
            c.rect(fold, band + y, w - 2 * fold, 1.4, GOLD_LIGHT)
    return paint


def balloon(face, tail, edge=GOLD_DARK):
    """A hint with a tail at one side: left, right, up or down."""
    def paint(c):
        w, h, long = c.width, c.height, 12
        left, top = (long if tail == "left" else 0), (long if tail == "up" else 0)
        width, height = w - (long if tail in ("left", "right") else 0), h - (long if tail in ("up", "down") else 0)
        tip = {"left": [(0, h / 2), (left + 2, h / 2 - 9), (left + 2, h / 2 + 9)],
               "right": [(w, h / 2), (width - 2, h / 2 - 9), (width - 2, h / 2 + 9)],
               "up": [(w / 2, 0), (w / 2 - 9, top + 2), (w / 2 + 9, top + 2)],
               "down": [(w / 2, h), (w / 2 - 9, height - 2), (w / 2 + 9, height - 2)]}[tail]
        c.rect(left + 1, top + 1, width - 2, height - 2, face, 7)
        c.polygon([(min(max(x, 1.5), w - 1.5), min(max(y, 1.5), h - 1.5)) for x, y in tip], face)
        c.rim(1.2, edge)
    return paint


def plaque(face=PARCHMENT, edge=WOOD, radius=5):
    """A board with a golden inner line."""
    def paint(c):
        w, h = c.width, c.height
        c.rect(0, 0, w, h, SHADE, radius)
        c.rect(1, 1, w - 2, h - 2, edge, radius - 1)
        c.rect(3, 3, w - 6, h - 6, GOLD, max(radius - 2, 1))
        c.rect(4, 4, w - 8, h - 8, face, max(radius - 3, 1))
    return paint


def counter_plate(face):
    """Behind a small number."""
    def paint(c):
        c.rect(0, 0, c.width, c.height, SHADE, 6)
        c.rect(1, 1, c.width - 2, c.height - 2, face, 5)
    return paint


def words(text, size, colour=CREAM, rim=SHADE, y=0.5):
    def paint(c):
        part = Canvas(c.width, c.height)
        part.text(c.width / 2, c.height * y, text, size, (lighter(colour, 0.4), darker(colour, 0.1)))
        part.rim(1.4, rim)
        c.add(part)
    return paint


def glow(colour, strength=0.8):
    """Light that fades towards the edge."""
    def paint(c):
        steps = 14
        for i in range(steps):
            share = 1 - i / steps
            c.ellipse(c.width / 2, c.height / 2, c.width / 2 * share, colour + (round(255 * strength / steps * 1.6),),
                      c.height / 2 * share)
    return paint
