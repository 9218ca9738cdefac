import datetime
import random
import struct
import unittest

import amf3
from amf3 import Array, Object, UNDEFINED, Xml, decode, encode

NOON = datetime.datetime(2013, 3, 1, 12, tzinfo=datetime.timezone.utc)


class Amf3Test(unittest.TestCase):
    # Bytes worked out by hand from the published format.
    BYTES = [
        (UNDEFINED, "00"), (None, "01"), (False, "02"), (True, "03"),
        (0, "04 00"), (127, "04 7F"), (128, "04 81 00"), (16383, "04 FF 7F"), (16384, "04 81 80 00"),
        (2097151, "04 FF FF 7F"), (2097152, "04 80 C0 80 00"), (268435455, "04 BF FF FF FF"),
        (-1, "04 FF FF FF FF"), (-268435456, "04 C0 80 80 00"),
        (0.5, "05 3F E0 00 00 00 00 00 00"),
        ("", "06 01"), ("аб", "06 09 D0 B0 D0 B1"),
        (Xml("<a/>"), "0B 09 3C 61 2F 3E"),
        (datetime.datetime.fromtimestamp(1, datetime.timezone.utc), "08 01 40 8F 40 00 00 00 00 00"),
        (b"\0\xff", "0C 05 00 FF"),
        ([], "09 01 01"), ([1, "a", "a"], "09 07 01 04 01 06 03 61 06 00"),
        ({"a": "b", "b": {"a": True}}, "09 01 03 61 06 03 62 02 09 01 00 03 01 01"),
        (Array({"a": 1}, [2]), "09 03 03 61 04 01 01 04 02"),
        (Object({"x": 1, "y": 2}, "P", ["x"]), "0A 1B 03 50 03 78 04 01 03 79 04 02 01"),
        (Object({"x": 1}, "P", ["x"], dynamic=False), "0A 13 03 50 03 78 04 01"),
    ]

    def test_bytes(self):
        for value, text in self.BYTES:
            with self.subTest(value=value):
                self.assertEqual(encode(value).hex(" ").upper(), text)
                decoded = decode(bytes.fromhex(text))
                self.assertEqual(decoded, value)
                self.assertIs(type(decoded), type(value))

    def test_whole_numbers_beyond_29_bits_become_doubles(self):
        self.assertEqual(encode(1 << 28), b"\x05" + struct.pack(">d", 1 << 28))
        self.assertEqual(decode(encode(-(1 << 28) - 1)), -(1 << 28) - 1)

    def test_what_occurs_twice_is_written_once(self):
        for value in ([1, 2], {"a": 1}, b"bytes", NOON, Xml("<a/>"), Object({"x": 1}, "P")):
            with self.subTest(value=value):
                data = encode([value, value, "end"])
                self.assertEqual(data[-7:-5], bytes([data[3], 2]))  # the same marker, then entry 1
                self.assertEqual(decode(data), [value, value, "end"])

    def test_objects_of_one_class_share_its_description(self):
        points = [Object({"x": x}, "Point", ["x"], dynamic=False) for x in range(3)]
        data = encode(points)
        self.assertEqual(data.count(b"Point"), 1)
        self.assertEqual(decode(data), points)

    def test_broken_data_is_refused(self):
        for name, text in {
            "nothing": "", "marker above 12": "0D 01", "half a double": "05 00", "long text": "06 09 61",
            "text reference to nothing": "06 00", "array reference to nothing": "09 00",
            "array reference to bytes": "09 05 01 0C 01 09 02", "array within itself": "09 03 01 09 00",
            "more elements than bytes": "09 FF FF FF FF", "bytes left over": "01 01", "not UTF-8": "06 03 FF",
            "too deep": "09 03 01" * 5000,
        }.items():
            with self.subTest(name), self.assertRaises(amf3.Amf3Error):
                decode(bytes.fromhex(text))

    def test_damage_never_raises_anything_else(self):
        source = random.Random(1)
        data = encode([{"a": [1, -5, 0.25, "text"]}, NOON, b"bytes", Object({"x": None}, "P", ["x"]), Xml("<a/>")])
        for _ in range(3000):
            damaged = bytearray(data)
            damaged[source.randrange(len(data))] = source.randrange(256)
            try:
                decode(damaged)
            except amf3.Amf3Error:
                pass


if __name__ == "__main__":
    unittest.main()
