import io
import struct
import unittest
import zlib

from PIL import Image

import swf


def read_tags(data):
    at = 0
    while at < len(data):
        header, = struct.unpack_from("<H", data, at)
        at, size = at + 2, header & 63
        if size == 63:
            size, = struct.unpack_from("<I", data, at)
            at += 4
        yield header >> 6, data[at:at + size]
        at += size


class SwfTest(unittest.TestCase):
    # Worked out by hand from the published format.
    def test_packed_numbers(self):
        for made, expected in (
            (swf.rectangle(0, 0, 550, 400), "78 00 05 5F 00 00 0F A0 00"),
            (swf.matrix(), "00"),
            (swf.matrix(x=1, y=-1), "0C A5 80"),
            (swf.matrix(scale_x=2, scale_y=2), "CD 00 00 20 00 00 00"),
        ):
            self.assertEqual(made.hex(" ").upper(), expected)

    def test_a_movie_holds_what_was_put_in(self):
        image = Image.new("RGBA", (8, 4), (200, 100, 50, 128))
        movie = swf.Movie(100, 50)
        picture = movie.picture(image, x=-4, y=-4)
        clip = swf.Timeline()
        clip.place(picture, 1, name="leaf")
        clip.show(3)
        clip.label("blown")
        clip.place(picture, 1, x=5)
        clip.show()
        movie.export("object", movie.sprite(clip))
        data = movie.data()

        self.assertEqual(data[:4], b"CWS\x08")
        body = zlib.decompress(data[8:])
        self.assertEqual(struct.unpack_from("<I", data, 4)[0], len(body) + 8)
        tags = list(read_tags(body[len(swf.rectangle(0, 0, 100, 50)) + 4:]))
        self.assertEqual([code for code, _ in tags], [69, 9, 35, 32, 39, 56, 1, 0])

        jpeg_size, = struct.unpack_from("<I", tags[2][1], 2)
        pixel = Image.open(io.BytesIO(tags[2][1][6:6 + jpeg_size])).getpixel((3, 2))
        for channel, expected in zip(pixel, (100, 50, 25)):  # colours come multiplied by their opacity
            self.assertAlmostEqual(channel, expected, delta=3)
        self.assertEqual(zlib.decompress(tags[2][1][6 + jpeg_size:]), bytes([128]) * 32)

        self.assertEqual(struct.unpack_from("<HH", tags[4][1]), (3, 4))  # the sprite's number and frames
        inner = list(read_tags(tags[4][1][4:]))
        self.assertEqual([code for code, _ in inner], [26, 1, 1, 1, 43, 26, 1, 0])
        self.assertEqual(inner[0][1], b"\x26\1\0\2\0\0leaf\0")
        self.assertEqual(tags[5][1], b"\1\0\3\0object\0")


if __name__ == "__main__":
    unittest.main()
