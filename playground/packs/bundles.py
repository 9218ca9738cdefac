"""Bundles: plain tar archives whose pictures are compressed textures."""
import io
import struct
import tarfile
import zlib

RGBA8888 = 0x12


def write_bundle(path, members):
    """members: name -> bytes"""
    path.parent.mkdir(parents=True, exist_ok=True)
    with tarfile.open(path, "w", format=tarfile.USTAR_FORMAT) as bundle:
        for name, data in members.items():
            info = tarfile.TarInfo(name)
            info.size = len(data)
            bundle.addfile(info, io.BytesIO(data))
    return path


def texture(image):
    """A PVR picture in a compressed container."""
    pixels = image.convert("RGBA").tobytes()
    header = struct.pack("<13I", 52, image.height, image.width, 0, RGBA8888 | 0x8000, len(pixels), 32,
                         0xFF, 0xFF00, 0xFF0000, 0xFF000000, int.from_bytes(b"PVR!", "little"), 1)
    packed = zlib.compress(header + pixels, 6)
    return b"CCZ!" + struct.pack(">HHII", 0, 2, 0, len(header) + len(pixels)) + packed
