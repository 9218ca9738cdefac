"""Atlases: many pictures on one, with a list of where each lies. Each atlas has a twin in double size."""
import plistlib

from PIL import Image

from art.packer import pack

SIDE = 1024  # of the plain picture; its twin reaches the 2048 that every phone can hold


def share_out(pictures, others):
    """Gives pictures that may lie anywhere a place: first into what others leave free in the last atlas.

    others: one dictionary of pictures for each atlas, filled in turn.
    """
    for atlas in others:
        sizes = {name: plain.size for name, (plain, _) in (atlas | pictures).items()}
        _, left_over, _ = pack(sizes, SIDE, SIDE)
        atlas |= {name: picture for name, picture in pictures.items() if name not in left_over}
        pictures = {name: pictures[name] for name in left_over}
    if pictures:
        raise ValueError(f"No room for {len(pictures)} pictures: {sorted(pictures)[:3]}")


def write(path, pictures):
    """pictures: name -> (plain, twin). Returns the files written."""
    sizes = {name: plain.size for name, (plain, _) in pictures.items()}
    area = sum((width + 2) * (height + 2) for width, height in sizes.values())
    for width in (256, 512, SIDE):
        places, left_over, height = pack(sizes, width, SIDE)
        if not left_over and (area < width * width or width == SIDE):
            break
    if left_over:
        raise ValueError(f"{path.name} is too small for {left_over[:3]}")
    files = []
    for scale, twin in ((1, ""), (2, "@2x")):
        page = Image.new("RGBA", (width * scale, height * scale))
        frames = {}
        for name, (x, y) in places.items():
            picture = pictures[name][scale - 1]
            page.paste(picture, (x * scale, y * scale))
            drawn = picture.size if picture.getbbox() else (0, 0)  # nothing is drawn where all is clear
            frames[name.replace(".png", f"{twin}.png")] = {
                "x": x * scale, "y": y * scale, "width": drawn[0], "height": drawn[1],
                "offsetX": 0, "offsetY": 0, "originalWidth": picture.width, "originalHeight": picture.height}
        image, listing = path.with_name(f"{path.name}{twin}.png"), path.with_name(f"{path.name}{twin}.plist")
        page.save(image)
        listing.write_bytes(plistlib.dumps({"frames": frames, "metadata": {"textureFileName": image.name}}))
        files += [image, listing]
    return files
