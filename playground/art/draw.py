"""Drawing in points. y runs down from the top left, as in the pictures that come out."""
import math

from PIL import Image, ImageChops, ImageDraw, ImageFilter, ImageFont

from art import palette

BOLD = "/usr/share/fonts/truetype/paratype/PTS75F.ttf"


class Canvas:
    """A picture drawn several times larger than needed, and reduced to both resolutions at the end.

    A fill is a colour, with or without opacity, or a pair of colours that run from top to bottom.
    """

    def __init__(self, width, height):
        self.width, self.height = width, height
        self.zoom = 8 if width * height <= 40_000 else 4
        self.image = Image.new("RGBA", (width * self.zoom, height * self.zoom))

    def render(self):
        """The picture at one pixel a point, and at two."""
        return self.image.reduce(self.zoom), self.image.reduce(self.zoom // 2)

    # Shapes

    def rect(self, x, y, width, height, fill, radius=0):
        if width <= 0 or height <= 0:
            return
        radius = max(0, min(radius, width / 2, height / 2))
        self._paint((x, y, x + width, y + height), fill, lambda pen, at, size: pen.rounded_rectangle(
            [at(x, y), _inside(at(x + width, y + height))], size(radius), 255))

    def ellipse(self, x, y, radius, fill, radius_y=None):
        """x and y are the centre."""
        radius_y = radius_y or radius
        box = (x - radius, y - radius_y, x + radius, y + radius_y)
        self._paint(box, fill, lambda pen, at, size: pen.ellipse([at(*box[:2]), _inside(at(*box[2:]))], 255))

    def ring(self, x, y, radius, thickness, fill, start=0, end=360):
        """Part of a circle's line; degrees run clockwise from the right."""
        box = (x - radius, y - radius, x + radius, y + radius)
        self._paint(box, fill, lambda pen, at, size: pen.arc(
            [at(*box[:2]), _inside(at(*box[2:]))], start, end, 255, round(size(thickness))))

    def polygon(self, points, fill):
        self._paint(_bounds(points), fill, lambda pen, at, size: pen.polygon([at(*point) for point in points], 255))

    def line(self, points, thickness, fill):
        """With round joints and ends."""
        def draw(pen, at, size):
            pen.line([at(*point) for point in points], 255, round(size(thickness)), "curve")
            for x, y in points:
                pen.ellipse([at(x - thickness / 2, y - thickness / 2),
                             _inside(at(x + thickness / 2, y + thickness / 2))], 255)

        left, top, right, bottom = _bounds(points)
        self._paint((left - thickness, top - thickness, right + thickness, bottom + thickness), fill, draw)

    def text(self, x, y, text, size, fill, anchor="mm", face=BOLD):
        font = ImageFont.truetype(face, round(size * self.zoom))
        left, top, right, bottom = (edge / self.zoom for edge in font.getbbox(text, anchor=anchor))
        self._paint((x + left, y + top, x + right, y + bottom), fill,
                    lambda pen, at, size: pen.text(at(x, y), text, 255, font, anchor))

    def text_width(self, text, size, face=BOLD):
        return ImageFont.truetype(face, round(size * self.zoom)).getlength(text) / self.zoom

    # Other pictures

    def add(self, other, x=0, y=0, turned=0, scale=1, opacity=1):
        """Another canvas on top, its top left at (x, y); turned by degrees, clockwise, about its middle."""
        image = other.image
        ratio = self.zoom / other.zoom * scale
        if ratio != 1:
            image = image.resize((max(1, round(image.width * ratio)), max(1, round(image.height * ratio))))
        if turned:
            image = image.rotate(-turned, Image.Resampling.BICUBIC)
        if opacity < 1:
            image.putalpha(image.getchannel("A").point(lambda value: value * opacity))
        layer = Image.new("RGBA", self.image.size)
        layer.paste(image, (round(x * self.zoom), round(y * self.zoom)))
        self.image.alpha_composite(layer)

    def keep(self, shape):
        """Cuts away what lies outside the shape, drawn by shape(canvas)."""
        stencil = Canvas(self.width, self.height)
        shape(stencil)
        self.image.putalpha(ImageChops.multiply(self.image.getchannel("A"), stencil.image.getchannel("A")))

    def drop(self, shape):
        """Cuts a hole of the shape, drawn by shape(canvas)."""
        stencil = Canvas(self.width, self.height)
        shape(stencil)
        hole = ImageChops.invert(stencil.image.getchannel("A"))
        self.image.putalpha(ImageChops.multiply(self.image.getchannel("A"), hole))

    # Finish, for what was drawn so far

    def rim(self, thickness=1.2, colour=palette.SHADE):
        """A line around everything."""
        spread = thickness * self.zoom
        around = self.image.getchannel("A").filter(ImageFilter.GaussianBlur(spread * 0.8))
        self._behind(around.point(lambda value: min(255, max(0, value - 22) * 40)), colour)

    def shadow(self, distance=1.5, opacity=0.45):
        """A soft shadow that falls downwards."""
        alpha = self.image.getchannel("A").filter(ImageFilter.GaussianBlur(distance * self.zoom * 0.6))
        fallen = Image.new("L", alpha.size)
        fallen.paste(alpha, (0, round(distance * self.zoom)))
        self._behind(fallen.point(lambda value: value * opacity), palette.SHADE)

    def volume(self, strength=0.35):
        """Light from above: everything gets brighter at its top and darker at its foot."""
        alpha = self.image.getchannel("A")
        if not (box := alpha.getbbox()):
            return
        light = Image.new("L", alpha.size)
        ramp = Image.linear_gradient("L").resize((box[2] - box[0], box[3] - box[1]))
        for colour, share in ((palette.WHITE, ramp.point(lambda value: max(0, 128 - value) * 2 * strength)),
                              (palette.SHADE, ramp.point(lambda value: max(0, value - 128) * 2 * strength))):
            light.paste(share, box)
            veil = Image.new("RGBA", alpha.size, colour)
            veil.putalpha(ImageChops.multiply(light, alpha))
            self.image.alpha_composite(veil)

    def grey(self):
        alpha = self.image.getchannel("A")
        self.image = self.image.convert("L").convert("RGBA")
        self.image.putalpha(alpha)

    def _behind(self, mask, colour):
        layer = Image.new("RGBA", self.image.size, colour + (0,))
        layer.putalpha(mask)
        layer.alpha_composite(self.image)
        self.image = layer

    def _paint(self, box, fill, draw):
        """Draws a stencil within the box and colours it."""
        left, top = (math.floor(edge * self.zoom) for edge in box[:2])
        right, bottom = (math.ceil(edge * self.zoom) + 1 for edge in box[2:])
        left, top = max(left, 0), max(top, 0)
        size = (min(right, self.image.width) - left, min(bottom, self.image.height) - top)
        if min(size) <= 0:
            return
        stencil = Image.new("L", size)
        draw(ImageDraw.Draw(stencil), lambda x, y: (x * self.zoom - left, y * self.zoom - top),
             lambda length: length * self.zoom)
        paint = fill if isinstance(fill[0], int) else None
        layer = Image.new("RGBA", size, paint) if paint else _ramp(fill, size)
        if not paint or len(paint) == 4:
            stencil = ImageChops.multiply(stencil, layer.getchannel("A"))
        layer.putalpha(stencil)
        self.image.alpha_composite(layer, (left, top))


def _ramp(colours, size):
    top, bottom = (Image.new("RGBA", size, colour) for colour in colours)
    return Image.composite(bottom, top, Image.linear_gradient("L").resize(size))


def _inside(corner):
    """Pillow's boxes include their last pixel."""
    return corner[0] - 1, corner[1] - 1


def _bounds(points):
    xs, ys = zip(*points)
    return min(xs), min(ys), max(xs), max(ys)
