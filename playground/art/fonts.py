"""Bitmap fonts: a text file with the measures and a page with the characters, both also in double size."""
import functools
from multiprocessing import Pool

from PIL import Image, ImageDraw, ImageFont

from art import palette
from art.packer import pack

FACES = "/usr/share/fonts/truetype/paratype/PTS{}F.ttf"
REGULAR, BOLD = FACES.format(55), FACES.format(75)
OF_THE_GAME = ([chr(code) for code in range(32, 127)]
               + [chr(code) for code in range(ord("А"), ord("я") + 1)]
               + list("ЁёÄÖÜäöüß«»„“”–—…№•"))
# Players write their names and words in more languages than the game does.
OF_PLAYERS = list("ÀÁÂÃÅÆÇÈÉÊËÌÍÎÏÑÒÓÔÕØÙÚÛÝàáâãåæçèéêëìíîïñòóôõøùúûýÿŒœĄąĆćČčĎďĘęĚěĞğİıŁłŃńŇňŐőŘřŚśŞşŠšŤťŮůŰűŹźŻżŽžЄєІіЇїҐґЎў")
CHARACTERS = OF_THE_GAME + OF_PLAYERS

PLAIN, OUTLINED, GRADIENT = "plain", "outlined", "gradient"

# name: letter size, line height (both in points), face, look
FONTS = {
    "micro_outlined": (8, 10, BOLD, OUTLINED),
    "small": (11, 13, REGULAR, PLAIN),
    "small_bold": (11, 13, BOLD, PLAIN),
    "small_outlined": (11, 13, BOLD, OUTLINED),
    "small_gradient": (11, 13, BOLD, GRADIENT),
    "normal": (13, 16, REGULAR, PLAIN),
    "normal_bold": (13, 16, BOLD, PLAIN),
    "normal_outlined": (13, 16, BOLD, OUTLINED),
    "normal_gradient": (13, 16, BOLD, GRADIENT),
    "large": (17, 20, REGULAR, PLAIN),
    "large_bold": (17, 20, BOLD, PLAIN),
    "large_outlined": (17, 20, BOLD, OUTLINED),
    "huge": (22, 26, REGULAR, PLAIN),
    "huge_bold": (22, 26, BOLD, PLAIN),
    "huge_outlined": (22, 26, BOLD, OUTLINED),
    "invert": (15, 18, BOLD, OUTLINED),
    "area": (12, 14, BOLD, OUTLINED),
    "login_small": (13, 15, REGULAR, PLAIN),
    "login_normal": (19, 22, REGULAR, PLAIN),
    "login_large": (29, 34, BOLD, PLAIN),
}


def build(folder):
    folder.mkdir(parents=True, exist_ok=True)
    with Pool() as pool:
        pool.starmap(write_font, [(folder, name) for name in FONTS])
    return [folder / f"{name}{twin}.{kind}" for name in FONTS for twin in ("", "@2x") for kind in ("fnt", "png")]


def write_font(folder, name):
    size, line_height, face, look = FONTS[name]
    # The same for all faces of a line height: words in bold stand on one line with the others.
    base = round(line_height * 0.8)
    for twin, scale in (("", 1), ("@2x", 2)):
        draw_page(folder / f"{name}{twin}", face, look, size * scale, line_height * scale, base * scale, scale)


def draw_page(path, face, look, size, line_height, base, rim):
    font = ImageFont.truetype(face, size)
    rim = 0 if look == PLAIN else rim
    glyphs = {letter: draw_glyph(font, letter, look, rim) for letter in CHARACTERS if letter != " "}
    width = 256 if size < 24 else 512
    places, _, height = pack({letter: glyph.size for letter, (glyph, _) in glyphs.items()}, width, 4096)
    page = Image.new("RGBA", (width, height), (255, 255, 255, 0))
    lines = [
        f'info face="{path.name}" size={size} bold={int(face == BOLD)} italic=0 charset="" unicode=1 '
        f"stretchH=100 smooth=1 aa=1 padding=0,0,0,0 spacing=2,2",
        f"common lineHeight={line_height} base={base} scaleW={width} scaleH={height} pages=1 packed=0",
        f'page id=0 file="{path.name}.png"',
        f"chars count={len(CHARACTERS)}",
        f"char id=32 x=0 y=0 width=0 height=0 xoffset=0 yoffset=0 xadvance={round(font.getlength(' '))} page=0 chnl=15",
    ]
    for letter, (glyph, (left, top)) in glyphs.items():
        x, y = places[letter]
        advance = round(font.getlength(letter)) + rim
        page.paste(glyph, (x, y))
        lines.append(f"char id={ord(letter)} x={x} y={y} width={glyph.width} height={glyph.height} "
                     f"xoffset={left} yoffset={base + top} xadvance={advance} page=0 chnl=15")
    kernings = [(pair, round(amount * size)) for pair, amount in kerning(face).items() if round(amount * size)]
    lines.append(f"kernings count={len(kernings)}")
    lines += [f"kerning first={ord(first)} second={ord(second)} amount={amount}"
              for (first, second), amount in kernings]
    page.save(path.with_suffix(".png"))
    path.with_suffix(".fnt").write_text("\n".join(lines) + "\n", encoding="utf-8")


def draw_glyph(font, letter, look, rim):
    """The picture of a letter and its top left corner, seen from the baseline."""
    left, top, right, bottom = font.getbbox(letter, anchor="ls", stroke_width=rim)
    size = (right - left, bottom - top)

    def mask(stroke):
        picture = Image.new("L", size)
        ImageDraw.Draw(picture).text((-left, -top), letter, 255, font, "ls", stroke_width=stroke)
        return picture

    body = Image.new("RGB", size, (255, 255, 255))
    if look == GRADIENT:
        body = shine(size, top, -font.getbbox("Н", anchor="ls")[1])
    if not rim:
        body.putalpha(mask(0))
        return body, (left, top)
    glyph = Image.new("RGB", size, palette.SHADE)
    glyph.paste(body, mask=mask(0))
    glyph.putalpha(mask(rim))
    return glyph, (left, top)


def shine(size, top, capital):
    """From pale at the top of a capital to gold at its foot."""
    picture = Image.new("RGB", size)
    for row in range(size[1]):
        share = min(max((row + top + capital) / capital, 0), 1)
        colour = palette.mix(palette.CREAM, palette.GOLD, share)
        picture.paste(colour, (0, row, size[0], row + 1))
    return picture


@functools.cache
def kerning(face):
    """How much closer each pair stands, as a share of the letter size."""
    font = ImageFont.truetype(face, 200)
    letters = [letter for letter in OF_THE_GAME if letter.isalpha()]
    single = {letter: font.getlength(letter) for letter in letters}
    return {(first, second): amount / 200 for first in letters for second in letters
            if abs(amount := font.getlength(first + second) - single[first] - single[second]) > 2}
