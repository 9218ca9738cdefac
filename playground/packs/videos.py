"""Short videos of numbered pictures: flags in the wind, spells and their charges. And the film behind the login."""
import math
import random
import subprocess
from multiprocessing import Pool

from PIL import Image, ImageChops, ImageDraw, ImageFilter

from art import palette as p
from art import scenery
from art.draw import Canvas
from packs.bundles import multiplied, sheet, texture, write_bundle

# A spell's video stands on the fighter and is stretched to twice its width.
SPELL, CHARGE, FLAG = (90, 190), (90, 90), (70, 96)
ELEMENTS = {"fire": p.ORANGE, "life": p.GREEN, "water": p.BLUE, "air": (214, 236, 246), "earth": (176, 138, 74), "physical": p.SILVER}


def write(path, size, frames, paint, offset=None, premultiplied=True):
    """paint(canvas, share) draws the picture at this share of the whole time."""
    name = path.name.removesuffix("_flv.tar")
    pictures = {}
    for number in range(frames):
        canvas = Canvas(*size)
        paint(canvas, number / frames)
        pictures[f"{name}{number + 1:04}.png"] = canvas.render()[0]
    page, listing = sheet(pictures, "atlas.pvr.ccz", {"offset": "{};{}".format(*offset)} if offset else ())
    return write_bundle(path, {"atlas.pvr.ccz": texture(multiplied(page) if premultiplied else page), "atlas.plist": listing})


def swell(share):
    """Nothing, everything, nothing."""
    return math.sin(math.pi * share)


def shield(colour):
    def paint(canvas, share):
        strength = swell(share)
        canvas.ellipse(45, 105, 40, (*colour, round(70 * strength)), 82)
        for ring in range(3):
            canvas.ellipse(45, 105, 41 - ring, (*p.lighter(colour, 0.3 * ring), round(60 * strength)), 84 - ring * 2)
        for step in range(6):
            y = 30 + (step * 31 + share * 90) % 160
            half = 38 * math.sqrt(max(0, 1 - ((y - 105) / 82) ** 2))
            canvas.line([(45 - half, y), (45 + half, y)], 1.2, (*p.WHITE, round(130 * strength)))
    return paint


def sparks(colour, rising=True, seed=1):
    """Lights that drift up, or down."""
    source = random.Random(seed)
    lights = [(source.uniform(8, 82), source.random(), source.uniform(1.5, 4)) for _ in range(22)]

    def paint(canvas, share):
        for x, start, radius in lights:
            way = (start + share) % 1
            y = 180 - way * 165 if rising else 15 + way * 165
            alpha = round(230 * swell(way) * min(1, 3 * swell(share)))
            canvas.ellipse(x, y, radius * 1.8, (*colour, alpha // 3), radius * 2.6)
            canvas.ellipse(x, y, radius * 0.8, (*p.WHITE, alpha), radius * 1.4)
    return paint


def flames(canvas, share):
    source, strength = random.Random(5), swell(share)
    for _ in range(12):
        x, height, phase = source.uniform(14, 76), source.uniform(40, 130), source.random()
        top = 185 - height * strength * (0.8 + 0.2 * math.sin(6.3 * (share * 3 + phase)))
        for width, colour in ((12, p.RED), (8, p.ORANGE), (4, p.GOLD_LIGHT)):
            canvas.polygon([(x - width, 185), (x - width * 0.5, (185 + top) / 2), (x, top + (12 - width) * 3), (x + width * 0.5, (185 + top) / 2),
                            (x + width, 185)], (*colour, round(200 * strength)))


def charge(colour):
    def paint(canvas, share):
        radius = 38 * (1 - share) + 6
        for arm in range(7):
            angle = arm * 2 * math.pi / 7 + share * 7
            x, y = 45 + math.cos(angle) * radius, 45 + math.sin(angle) * radius
            canvas.ellipse(x, y, 5, (*colour, 110))
            canvas.ellipse(x, y, 2.4, (*p.WHITE, 230))
        canvas.ellipse(45, 45, 4 + 12 * share, (*colour, round(200 * share)))
    return paint


def flag(cloth, emblem):
    def paint(canvas, share):
        canvas.line([(10, 4), (10, 94)], 3, p.WOOD)
        canvas.ellipse(10, 4, 3.5, p.GOLD)

        def edge(x, y):
            return 12 + x, y + math.sin(x / 9 - share * 2 * math.pi) * x * 0.09

        top, bottom = [edge(x, 10) for x in range(0, 53, 4)], [edge(x, 44) for x in range(52, -1, -4)]
        canvas.polygon(top + bottom, cloth)
        for x in range(16, 34, 2):
            canvas.line([edge(x, 20), edge(x, 34)], 2.4, emblem)
        canvas.rim(0.8)
    return paint


def film(path, size=(1024, 768), rate=25, seconds=10):
    """An evening in town, as somebody sees it who looks around. It ends where it begins."""
    wide, high = size[0] * 5 // 4, size[1] * 5 // 4
    town = Canvas(wide, high)
    scenery.town(town)
    town.rect(0, 0, wide, high, ((34, 22, 70, 150), (90, 40, 20, 90)))
    picture = town.render()[0].convert("RGB")
    chance = random.Random(7)
    lights = [(chance.uniform(0, wide), chance.uniform(high * 0.4, high), chance.uniform(12, 40), chance.randint(1, 3), chance.random())
              for _ in range(60)]

    path.parent.mkdir(parents=True, exist_ok=True)
    encoder = subprocess.Popen(["ffmpeg", "-v", "error", "-y", "-f", "rawvideo", "-pix_fmt", "rgb24", "-s", "{}x{}".format(*size), "-r", str(rate),
                                "-i", "-", "-c:v", "libx264", "-crf", "26", "-pix_fmt", "yuv420p", "-movflags", "+faststart", "-f", "mp4", path],
                               stdin=subprocess.PIPE)
    for number in range(rate * seconds):
        turn = number / rate / seconds * math.tau
        left, top = (wide - size[0]) * (1 - math.cos(turn)) / 2, (high - size[1]) * (1 - math.sin(turn)) / 2
        shown = picture.transform(size, Image.Transform.AFFINE, (1, 0, left, 0, 1, top), Image.Resampling.BILINEAR)
        glow = Image.new("RGB", size)
        pen = ImageDraw.Draw(glow)
        for x, y, way, times, start in lights:
            angle = turn * times + start * math.tau
            x, y, bright = x - left + way * math.cos(angle), y - top + way * math.sin(2 * angle) / 3, swell((times * number / rate / seconds + start) % 1)
            pen.ellipse([x - 4, y - 4, x + 4, y + 4], tuple(round(part * bright) for part in p.GOLD_LIGHT[:3]))
        encoder.stdin.write(ImageChops.screen(shown, glow.filter(ImageFilter.GaussianBlur(2.5))).tobytes())
    encoder.stdin.close()
    if encoder.wait():
        raise ChildProcessError("ffmpeg makes no film")
    return path


def build(out):
    arena, served = out / "assets/static/data/arena", out / "downloads/videos"
    above = (-SPELL[0], SPELL[1] - 5)
    jobs = [(arena / "magic_shield_flv.tar", SPELL, 12, "shield", p.BLUE, above),
            (arena / "reflect_spell_green_flv.tar", SPELL, 12, "shield", p.GREEN, above),
            (served / "heal_flv.tar", SPELL, 14, "sparks", p.GREEN, above), (served / "cast_flv.tar", SPELL, 12, "sparks", p.VIOLET, above),
            (served / "fire_flv.tar", SPELL, 14, "flames", None, above), (served / "frost_flv.tar", SPELL, 12, "sparks", p.CYAN, above),
            (served / "stone_flv.tar", SPELL, 12, "shield", p.WOOD_LIGHT, above), (served / "wind_flv.tar", SPELL, 12, "sparks", p.SILVER, above)]
    jobs += [(out / f"assets/static/data/flags/flag{kind}_flv.tar", FLAG, 12, "flag", colours, None)
             for kind, colours in ((1, (p.RED, p.GOLD)), (2, (p.BLUE, p.SILVER)))]
    jobs += [(arena / f"charges/{who}_{element}_flv.tar", CHARGE, 18, "charge", colour, None)
             for who in ("pers", "mount") for element, colour in ELEMENTS.items()]
    with Pool() as pool:
        videos = pool.starmap(make, jobs, chunksize=1)
    return [*videos, film(out / "assets/static/precache/shared/data/introVideos_video/intro3.mp4?ux=1364292764.mp4")]


def make(path, size, frames, kind, colours, offset):
    painters = {"shield": lambda: shield(colours), "sparks": lambda: sparks(colours), "flames": lambda: flames,
                "flag": lambda: flag(*colours), "charge": lambda: charge(colours)}
    return write(path, size, frames, painters[kind](), offset, premultiplied=kind != "charge")
