#!/usr/bin/python3
"""AMF3, the Action Message Format that server and client speak.

    encode(value) -> bytes        decode(data) -> value

None, bool, int, float, str, bytes (a byte array) and datetime stand for themselves. A list is an array
with numbered elements, a dict an array with named ones; Array holds both. Objects with a class are Object.
Lists, dicts and the like that occur twice, the very same and not merely equal ones, are written once and
referred to after that.

As a program it prints AMF3 files as JSON: amf3.py FILE...
"""
import datetime
import json
import struct
import sys

UNDEFINED_MARK, NULL, FALSE, TRUE, INTEGER, DOUBLE, STRING = range(7)
XML_DOCUMENT, DATE, ARRAY, OBJECT, XML, BYTE_ARRAY = range(7, 13)

EPOCH = datetime.datetime(1970, 1, 1, tzinfo=datetime.timezone.utc)
MAX_DEPTH = 100


class Amf3Error(ValueError):
    """The bytes are not AMF3, or the value has no form in it."""


class Undefined:
    def __repr__(self):
        return "UNDEFINED"

    def __bool__(self):
        return False


UNDEFINED = Undefined()


class Array:
    """An array with both named and numbered elements."""

    def __init__(self, named=(), dense=()):
        self.named, self.dense = dict(named), list(dense)

    def __eq__(self, other):
        return isinstance(other, Array) and (self.named, self.dense) == (other.named, other.dense)

    def __repr__(self):
        return f"Array({self.named!r}, {self.dense!r})"


class Object(dict):
    """An object: its class name, the members of the class, and (in the dict itself) all members."""

    def __init__(self, members=(), class_name="", sealed=(), dynamic=True):
        super().__init__(members)
        self.class_name, self.sealed, self.dynamic = class_name, tuple(sealed), dynamic

    def __eq__(self, other):
        return isinstance(other, Object) and self.class_name == other.class_name and dict.__eq__(self, other)


class Xml(str):
    """An XML value; document is set for the older of its two kinds."""

    document = False


def encode(value):
    encoder = Encoder()
    encoder.value(value)
    return bytes(encoder.out)


def decode(data):
    """Decodes one value that fills data exactly."""
    value, end = decode_prefix(data)
    if end != len(data):
        raise Amf3Error(f"{len(data) - end} bytes behind the value")
    return value


def decode_prefix(data):
    """Decodes the value at the start of data; gives it and its length."""
    decoder = Decoder(data)
    return decoder.value(), decoder.pos


class Encoder:
    def __init__(self):
        self.out = bytearray()
        self.strings, self.objects, self.traits = {}, {}, {}
        self.alive = []  # keeps every value in the object table from being replaced by one with its id

    def value(self, value):
        if value is UNDEFINED:
            self.out.append(UNDEFINED_MARK)
        elif value is None:
            self.out.append(NULL)
        elif isinstance(value, bool):
            self.out.append(TRUE if value else FALSE)
        elif isinstance(value, int) and -(1 << 28) <= value < 1 << 28:
            self.out.append(INTEGER)
            self.u29(value & 0x1FFFFFFF)
        elif isinstance(value, (int, float)):
            self.out.append(DOUBLE)
            self.out += struct.pack(">d", value)
        elif isinstance(value, Xml):
            self.out.append(XML_DOCUMENT if value.document else XML)
            if not self.reference(value):
                self.counted(value.encode())
        elif isinstance(value, str):
            self.out.append(STRING)
            self.string(value)
        elif isinstance(value, datetime.datetime):
            self.out.append(DATE)
            if not self.reference(value):
                self.u29(1)
                self.out += struct.pack(">d", (value - EPOCH) / datetime.timedelta(milliseconds=1))
        elif isinstance(value, (bytes, bytearray)):
            self.out.append(BYTE_ARRAY)
            if not self.reference(value):
                self.counted(value)
        elif isinstance(value, Object):
            self.out.append(OBJECT)
            if not self.reference(value):
                self.object(value)
        elif isinstance(value, (dict, list, tuple, Array)):
            self.out.append(ARRAY)
            if not self.reference(value):
                self.array(value)
        else:
            raise Amf3Error(f"no AMF3 form for {type(value).__name__}")

    def u29(self, number):
        if not 0 <= number < 1 << 29:
            raise Amf3Error(f"{number} needs more than 29 bits")
        if number >= 1 << 21:
            self.out += bytes([number >> 22 | 0x80, number >> 15 & 0x7F | 0x80, number >> 8 & 0x7F | 0x80, number & 0xFF])
            return
        for shift in (14, 7):
            if number >> shift:
                self.out.append(number >> shift & 0x7F | 0x80)
        self.out.append(number & 0x7F)

    def counted(self, data):
        self.u29(len(data) << 1 | 1)
        self.out += data

    def string(self, text):
        if text in self.strings:
            self.u29(self.strings[text] << 1)
            return
        if text:
            self.strings[text] = len(self.strings)
        self.counted(text.encode())

    def reference(self, value):
        """Writes a reference when the value has been written before; enters it otherwise."""
        if id(value) in self.objects:
            self.u29(self.objects[id(value)] << 1)
            return True
        self.objects[id(value)] = len(self.objects)
        self.alive.append(value)
        return False

    def array(self, value):
        if isinstance(value, dict):
            value = Array(value)
        elif not isinstance(value, Array):
            value = Array((), value)
        self.u29(len(value.dense) << 1 | 1)
        self.members(value.named)
        for element in value.dense:
            self.value(element)

    def members(self, members):
        for name, member in members.items():
            if not isinstance(name, str) or not name:
                raise Amf3Error(f"{name!r} can't name a member")
            self.string(name)
            self.value(member)
        self.string("")

    def object(self, value):
        traits = value.class_name, value.sealed, value.dynamic
        if traits in self.traits:
            self.u29(self.traits[traits] << 2 | 1)
        else:
            self.traits[traits] = len(self.traits)
            self.u29(len(value.sealed) << 4 | value.dynamic << 3 | 3)
            self.string(value.class_name)
            for name in value.sealed:
                self.string(name)
        for name in value.sealed:
            self.value(value[name])
        others = {name: member for name, member in value.items() if name not in value.sealed}
        if value.dynamic:
            self.members(others)
        elif others:
            raise Amf3Error(f"{value.class_name} has no members {', '.join(others)}")


class Decoder:
    def __init__(self, data):
        self.data, self.pos, self.depth = memoryview(data), 0, 0
        self.strings, self.objects, self.traits = [], [], []

    def value(self):
        self.depth += 1
        if self.depth > MAX_DEPTH:
            raise Amf3Error("nested too deeply")
        mark = self.take(1)[0]
        if mark > BYTE_ARRAY:
            raise Amf3Error(f"unknown marker {mark}")
        result = self.READERS[mark](self)
        self.depth -= 1
        return result

    def take(self, count):
        if count > len(self.data) - self.pos:
            raise Amf3Error("the data ends too early")
        self.pos += count
        return self.data[self.pos - count:self.pos]

    def u29(self):
        number = 0
        for _ in range(3):
            byte = self.take(1)[0]
            number = number << 7 | byte & 0x7F
            if byte < 0x80:
                return number
        return number << 8 | self.take(1)[0]

    def integer(self):
        number = self.u29()
        return number - (1 << 29) if number >> 28 else number

    def double(self):
        return struct.unpack(">d", self.take(8))[0]

    def string(self):
        header = self.u29()
        if not header & 1:
            return self.look_up(self.strings, header >> 1)
        text = self.text(header >> 1)
        if text:
            self.strings.append(text)
        return text

    def text(self, length):
        try:
            return str(self.take(length), "utf-8")
        except UnicodeDecodeError as error:
            raise Amf3Error(f"a text is not UTF-8: {error}") from error

    def look_up(self, table, index):
        if index >= len(table):
            raise Amf3Error("reference to something that has not been read yet")
        return table[index]

    def shared(self, kinds, read):
        """A reference to an earlier value of these kinds, or a new one read from its header."""
        header = self.u29()
        if header & 1:
            return read(header >> 1)
        value = self.look_up(self.objects, header >> 1)
        if type(value) not in kinds:
            raise Amf3Error("reference to a value of another kind, or to one that contains it")
        return value

    def enter(self, value):
        self.objects.append(value)
        return value

    def xml(self, document):
        def read(length):
            value = Xml(self.text(length))
            value.document = document
            return self.enter(value)
        return self.shared({Xml}, read)

    def date(self):
        return self.shared({datetime.datetime}, self.new_date)

    def new_date(self, _):
        try:
            return self.enter(EPOCH + datetime.timedelta(milliseconds=self.double()))
        except (OverflowError, ValueError) as error:
            raise Amf3Error(f"no such date: {error}") from error

    def byte_array(self):
        return self.shared({bytes}, lambda length: self.enter(bytes(self.take(length))))

    def array(self):
        return self.shared({list, dict, Array}, self.new_array)

    def new_array(self, count):
        if count > len(self.data) - self.pos:
            raise Amf3Error("an array claims more elements than there are bytes")
        index = len(self.objects)
        self.objects.append(None)  # its place; what it is shows only when it has been read
        named = self.members({})
        dense = [self.value() for _ in range(count)]
        self.objects[index] = Array(named, dense) if named and dense else named or dense
        return self.objects[index]

    def members(self, members):
        while name := self.string():
            members[name] = self.value()
        return members

    def object(self):
        return self.shared({Object}, self.new_object)

    def new_object(self, header):
        if not header & 1:
            traits = self.look_up(self.traits, header >> 1)
        elif header & 2:
            raise Amf3Error("an object with a format of its own")
        else:
            class_name = self.string()
            traits = class_name, tuple(self.string() for _ in range(header >> 3)), bool(header & 4)
            self.traits.append(traits)
        value = self.enter(Object((), *traits))
        for name in value.sealed:
            value[name] = self.value()
        return self.members(value) if value.dynamic else value

    READERS = [
        lambda self: UNDEFINED, lambda self: None, lambda self: False, lambda self: True, integer, double, string,
        lambda self: self.xml(True), date, array, object, lambda self: self.xml(False), byte_array,
    ]


def readable(value):
    """What json.dump needs for the values that JSON lacks."""
    if isinstance(value, Array):
        return {**value.named, "": value.dense}
    if isinstance(value, bytes):
        return f"{len(value)} bytes: {value[:40].hex(' ')}"
    return str(value)


if __name__ == "__main__":
    for path in sys.argv[1:]:
        with open(path, "rb") as file:
            json.dump(decode(file.read()), sys.stdout, ensure_ascii=False, indent=1, default=readable)
        print()
