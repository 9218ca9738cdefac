"""Writes the movements of a figure in the form that the game plays: actions of layers of frames."""
import math
import struct

from packs.rigs import CHARGE, CONTACT, NAMED_CHARGE, Part, Rig

NONE = 255
# Says where the figure stands and what happens, and shows nothing.
MARKS = Part("marks", "ground", (0, 0), (0, 0), (0, 0))
# What a charge glows on: the first of these that the figure has.
STRIKING = ("handr", "head")
GLOW = CHARGE | NAMED_CHARGE


def write_actions(rig, actions, own_pictures, decorated=()):
    """actions: name -> (pose, marks) for each frame. own_pictures: part -> name of a picture in the figure's own atlas.

    decorated: parts that clothes and looks can cover.
    """
    striking = next(name for name in STRIKING if name in rig.by_name)
    rig = Rig(rig.height, [MARKS, *rig.parts])
    action_ids = {name: number for number, name in enumerate(actions)}
    layer_ids = {part.name: number for number, part in enumerate(rig.parts)}
    picture_ids = {name: number for number, name in enumerate(sorted(set(own_pictures.values())))}
    body = struct.pack("<h", len(actions))
    for name, frames in actions.items():
        placed = [(rig.place(pose), marks) for pose, marks in glowing(frames)]
        body += struct.pack("<hh", len(rig.parts), action_ids[name])
        for layer, part in enumerate(rig.parts):
            picture = picture_ids.get(own_pictures.get(part.name), -1)
            decoration = 0 if part.name in decorated else NONE
            body += struct.pack("<hh", len(placed), layer_ids[part.name])
            for index, (places, marks) in enumerate(placed):
                own_marks = marks & GLOW if part.name == striking else marks & ~GLOW if part is MARKS else 0
                body += record(places[layer], own_marks, decoration, picture, index)
    return b"".join(map(table, (action_ids, layer_ids, picture_ids))) + body


def glowing(frames):
    """A charge glows from the frame that marks it until the blow."""
    glow = 0
    for pose, marks in frames:
        glow = 0 if marks & CONTACT else glow | marks & GLOW
        yield pose, marks & ~GLOW | glow


def table(ids):
    rows = (struct.pack("<hh", number, len(name.encode())) + name.encode() for name, number in ids.items())
    return struct.pack("<h", len(ids)) + b"".join(rows)


def record(placed, marks, decoration, picture, index):
    """Turning is written as slant and scale, which can't express a quarter turn: it stays a little short of one."""
    angle = placed.angle
    if abs(math.cos(math.radians(angle))) < 0.002:
        angle += 0.2
    x, y = (placed.x, placed.y) if placed.part.centred else placed.corner()
    scale = math.cos(math.radians(angle))
    return struct.pack("<6fBBhBh", x, y, -angle, angle, scale, scale, marks, decoration, picture, 255, index)
