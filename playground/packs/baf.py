"""Writes the movements of a figure in the form that the game plays: actions of layers of frames."""
import math
import struct

NONE = 255


def write_actions(rig, actions, own_pictures, decorated=()):
    """actions: name -> (pose, marks) for each frame. own_pictures: part -> name of a picture in the figure's own atlas.

    decorated: parts that clothes and looks can cover.
    """
    action_ids = {name: number for number, name in enumerate(actions)}
    layer_ids = {part.name: number for number, part in enumerate(rig.parts)}
    picture_ids = {name: number for number, name in enumerate(sorted(set(own_pictures.values())))}
    body = struct.pack("<h", len(actions))
    for name, frames in actions.items():
        placed = [(rig.place(pose), marks) for pose, marks in frames]
        body += struct.pack("<hh", len(rig.parts), action_ids[name])
        for layer, part in enumerate(rig.parts):
            picture = picture_ids.get(own_pictures.get(part.name), -1)
            decoration = 0 if part.name in decorated else NONE
            body += struct.pack("<hh", len(placed), layer_ids[part.name])
            for index, (places, marks) in enumerate(placed):
                # The marks stand on one layer; the game asks whether any has them.
                body += record(places[layer], marks if layer == 0 else 0, decoration, picture, index)
    return b"".join(map(table, (action_ids, layer_ids, picture_ids))) + body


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
