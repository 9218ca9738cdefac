"""Bundles: plain tar archives whose pictures are compressed textures."""
import io
import plistlib
import struct
import tarfile
import zlib

from PIL import Image, ImageChops

from art.packer import pack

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


def sheet(pictures, texture_name, metadata=()):
    """Many pictures on one: the page, and the list that says where each lies."""
    sizes = {name: picture.size for name, picture in pictures.items()}
    for width in (256, 512, 1024, 2048):
        places, left_over, height = pack(sizes, width, width)
        if not left_over:
            break
    else:
        raise ValueError(f"{texture_name} is too small for {left_over[:3]}")
    page = Image.new("RGBA", (width, height))
    for name, place in places.items():
        page.paste(pictures[name], place)
    frames = {name: {"x": x, "y": y, "width": sizes[name][0], "height": sizes[name][1], "offsetX": 0, "offsetY": 0,
                     "originalWidth": sizes[name][0], "originalHeight": sizes[name][1]} for name, (x, y) in places.items()}
    listing = {"frames": frames, "metadata": {"textureFileName": texture_name, **dict(metadata)}}
    return page, plistlib.dumps(listing)


def multiplied(image):
    """Colours multiplied by their opacity, for what is drawn without doing so."""
    *colours, alpha = image.split()
    return Image.merge("RGBA", [ImageChops.multiply(colour, alpha) for colour in colours] + [alpha])
