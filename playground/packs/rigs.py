"""Jointed figures: parts that hang on each other, and movements made of a few poses.

A rig's parts are listed in drawing order. y runs up, a figure stands on (0, 0) and looks to the right. Angles are
degrees: a positive one lifts what hangs down forwards. A pose is a dictionary of angles by part; "x", "y" and
"turn" move the whole figure.
"""
import math
from typing import NamedTuple

from PIL import Image

# Marks of a frame
CONTACT, CENTRE, CHARGE, EFFECT, NAMED_CHARGE, GUARD = 2, 8, 16, 32, 64, 128


class Part(NamedTuple):
    name: str
    parent: str  # empty: it hangs on the figure's middle; "ground": it stays below the figure
    at: tuple  # where, seen from the parent's joint
    size: tuple  # of its picture
    joint: tuple  # in the picture, from its top left
    rest: float = 0  # its angle when the pose says nothing
    centred: bool = False  # the picture's middle lies on the joint, whatever its size


class Placed(NamedTuple):
    """Where a part's joint is, and how far it is turned."""
    part: Part
    x: float
    y: float
    angle: float

    def corner(self):
        """The picture's top left corner."""
        across, up = turn(-self.part.joint[0], self.part.joint[1], self.angle)
        return self.x + across, self.y + up


def turn(x, y, angle):
    sine, cosine = math.sin(math.radians(angle)), math.cos(math.radians(angle))
    return x * cosine - y * sine, x * sine + y * cosine


class Rig:
    def __init__(self, height, parts):
        """height: of the middle that everything hangs on."""
        self.height, self.parts = height, parts
        self.by_name = {part.name: part for part in parts}

    def place(self, pose):
        found = {"": (pose.get("x", 0), self.height + pose.get("y", 0), pose.get("turn", 0)), "ground": (pose.get("x", 0), 0, 0)}

        def joint(name):
            if name not in found:
                part = self.by_name[name]
                x, y, angle = joint(part.parent)
                across, up = turn(*part.at, angle)
                found[name] = x + across, y + up, angle + part.rest + pose.get(name, 0)
            return found[name]

        return [Placed(part, *joint(part.name)) for part in self.parts]

    def draw(self, pose, pictures, size, feet, scale=1.0):
        """One picture of the figure; feet is where (0, 0) comes to lie in it."""
        result = Image.new("RGBA", size)
        for placed in self.place(pose):
            picture = pictures.get(placed.part.name)
            if not picture:
                continue
            corner = placed.corner()
            if placed.part.centred:
                across, up = turn(-picture.width / 2, picture.height / 2, placed.angle)
                corner = placed.x + across, placed.y + up
            left, top = feet[0] + corner[0] * scale, feet[1] - corner[1] * scale
            sine, cosine = math.sin(math.radians(placed.angle)) / scale, math.cos(math.radians(placed.angle)) / scale
            layer = picture.transform(size, Image.Transform.AFFINE, (
                cosine, -sine, -left * cosine + top * sine, sine, cosine, -left * sine - top * cosine),
                Image.Resampling.BICUBIC)
            result.alpha_composite(layer)
        return result


class Key(NamedTuple):
    """A pose reached at this frame; marks are those of that one frame."""
    frame: int
    pose: dict
    marks: int = 0


def frames(keys):
    """(pose, marks) for every frame between the first key and the last, eased in and out."""
    result = []
    for key, following in zip(keys, keys[1:]):
        for frame in range(key.frame, following.frame):
            share = (frame - key.frame) / (following.frame - key.frame)
            share = share * share * (3 - 2 * share)
            result.append((blend(key.pose, following.pose, share), key.marks if frame == key.frame else 0))
    return result + [(keys[-1].pose, keys[-1].marks)]


def blend(first, second, share):
    return {name: first.get(name, 0) * (1 - share) + second.get(name, 0) * share for name in first.keys() | second.keys()}
