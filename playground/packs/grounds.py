"""The ground of each area, as large as its picture."""
from art import palette as p
from art.draw import Canvas
from art.scenery import curve
from packs.scenery import (GRASS, HEATHER, PLASTER, SAND, SEA, SLATE, STONE, boat, cobbles, fence, house, object_canvas, patches, put,
                           road, rock, tree, tufts)


WIDTH = 1344  # as wide as the longest phones, so that no place ends before the screen does


def rowanford():
    c = Canvas(WIDTH, 700)
    c.rect(0, 0, WIDTH, 700, ((150, 178, 98), GRASS))
    patches(c, (90, 126, 60), 78, 70, 1)
    patches(c, (186, 200, 118), 52, 60, 2)
    tufts(c, (86, 116, 52), 170, 3, (10, 80, WIDTH - 10, 690))
    road(c, [(720, 480), (860, 515), (1020, 535), (1200, 520), (1360, 490)], 52)
    road(c, [(700, 480), (600, 590), (560, 720)], 46)
    cobbles(c, 700, 480, 210, 110)
    put(c, house(140, 124, roof=p.RED_DARK), 90, 270)
    put(c, house(150, 130, roof=SLATE), 250, 240)
    put(c, house(140, 124), 600, 230)
    put(c, house(120, 110, roof=p.RED_DARK), 1010, 190)
    put(c, house(150, 130), 1250, 380)
    trees = [(410, 200, 130), (705, 190, 110), (900, 170, 120), (1180, 230, 130), (1300, 200, 110), (150, 430, 120), (40, 560, 130), (270, 660, 130),
             (870, 690, 120), (1080, 660, 110), (1260, 640, 130)]
    for number, (x, y, height) in enumerate(trees):
        put(c, tree(height, berries=p.RED, seed=number), x, y)
    put(c, fence(180), 410, 660)

    def well(w):
        w.ellipse(35, 52, 30, STONE, 16)
        w.ellipse(35, 50, 22, p.SHADE, 10)
        w.line([(10, 50), (10, 12)], 4, p.WOOD)
        w.line([(60, 50), (60, 12)], 4, p.WOOD)
        w.polygon([(2, 16), (35, 0), (68, 16)], p.RED_DARK)
    put(c, object_canvas(70, 72, well), 585, 425)
    return c


def moor():
    c = Canvas(WIDTH, 700)
    c.rect(0, 0, WIDTH, 700, ((150, 146, 100), (128, 138, 84)))
    patches(c, HEATHER, 144, 70, 4, strength=90)
    patches(c, (178, 128, 168), 92, 34, 5, strength=110)
    tufts(c, (104, 78, 100), 340, 7, (10, 60, WIDTH - 10, 690), 9)
    c.ellipse(1210, 440, 120, (84, 96, 78), 66)
    c.ellipse(1210, 438, 100, (92, 112, 104), 52)
    patches(c, (126, 146, 120), 14, 30, 6, (1140, 410, 1280, 470))
    road(c, [(-20, 540), (180, 552), (460, 548), (700, 512), (960, 550), (1160, 535), (1360, 570)], 44)
    for number, (x, y, size) in enumerate([(90, 180, 70), (580, 140, 50), (790, 100, 80), (1090, 170, 60), (700, 660, 50), (1270, 300, 80), (60, 420, 60)]):
        put(c, rock(size, number), x, y)
    for number, (x, y) in enumerate([(250, 150), (1130, 690), (870, 170), (1310, 640), (120, 680), (1240, 150)]):
        put(c, tree(90, (120, 124, 70), seed=number + 20), x, y)
    return c


def harbour():
    c = Canvas(WIDTH, 700)
    c.rect(0, 0, WIDTH, 700, ((160, 160, 128), (140, 148, 112)))
    sea(c, 0, 240)
    c.rect(0, 240, WIDTH, 34, p.darker(STONE, 0.35))
    c.rect(0, 232, WIDTH, 20, STONE)
    patches(c, (120, 126, 100), 78, 60, 8, (0, 280, WIDTH, 700))
    road(c, [(-20, 570), (180, 570), (360, 540), (520, 520)], 46)
    cobbles(c, 680, 500, 260, 110, (150, 154, 164), 9)
    for x, y, width in ((120, 150, 90), (360, 200, 120), (640, 150, 90), (980, 215, 140), (1230, 170, 100)):
        c.ellipse(x, y - 6, width * 0.5, (*p.SHADE, 60), 8)
        c.add(boat(width), x - width / 2, y - width * 1.1)
    put(c, house(130, 116, STONE, SLATE), 100, 380)
    put(c, house(150, 130, STONE, SLATE), 280, 420)
    put(c, house(130, 116, STONE, SLATE), 1060, 380)
    put(c, house(140, 124, PLASTER, SLATE), 1240, 400)

    def barrels(b):
        for x, y in ((4, 16), (26, 18), (15, 2)):
            b.rect(x, y, 20, 24, p.WOOD_LIGHT, 5)
            b.rect(x, y + 5, 20, 2.5, p.IRON)
            b.rect(x, y + 16, 20, 2.5, p.IRON)
    put(c, object_canvas(50, 46, barrels), 920, 380)
    put(c, fence(160), 340, 670)
    put(c, fence(160), 1180, 660)
    return c


def inn():
    c = Canvas(480, 320)
    c.rect(0, 0, 480, 320, (p.WOOD, p.WOOD_DARK))
    for x in range(0, 480, 40):
        c.rect(x, 0, 3, 150, p.WOOD_DARK)
    c.polygon([(0, 150), (480, 150), (480, 320), (0, 320)], (150, 108, 70))
    for x in range(-200, 700, 50):
        c.line([(240 + (x - 240) * 0.7, 150), (x, 320)], 1.4, (112, 76, 46))
    c.rect(190, 40, 100, 112, STONE, 6)
    c.rect(210, 70, 60, 80, p.SHADE, 20)
    for x, height in ((226, 34), (240, 50), (254, 30)):
        c.polygon([(x - 10, 150), (x, 150 - height), (x + 10, 150)], p.ORANGE)
        c.polygon([(x - 5, 150), (x, 150 - height * 0.6), (x + 5, 150)], p.GOLD_LIGHT)
    for x in (40, 370):
        c.rect(x, 50, 60, 50, p.GOLD_LIGHT, 3)
        c.line([(x + 30, 50), (x + 30, 100)], 3, p.WOOD_DARK)
    for x, y in ((90, 250), (390, 240)):
        c.ellipse(x, y + 10, 54, (*p.SHADE, 90), 20)
        c.ellipse(x, y, 52, p.WOOD_LIGHT, 22)
        c.ellipse(x, y - 3, 50, (170, 124, 80), 20)
        c.rect(x - 20, y - 18, 10, 13, p.GOLD, 3)
        c.rect(x + 8, y - 14, 10, 13, p.GOLD, 3)
    return c


def fells():
    """Both fells on one picture: the high ones to the left, the low ones to the right."""
    c = Canvas(1500, 760)
    c.rect(0, 0, 1500, 760, ((150, 156, 150), (112, 138, 88)))
    patches(c, (184, 190, 186), 60, 90, 11, (0, 0, 720, 420), 70)
    patches(c, (88, 118, 70), 70, 80, 12, (620, 200, 1500, 760), 60)
    tufts(c, (96, 118, 74), 260, 13, (10, 240, 1490, 750), 8)
    river = curve([(600, 160), (640, 280), (820, 380), (960, 500), (1080, 600), (1180, 780)])
    c.line(river, 34, (86, 136, 160))
    c.line(river, 22, (126, 176, 196))
    for number, (x, y, size) in enumerate([(100, 220, 190), (300, 250, 230), (720, 190, 150), (540, 235, 210)]):
        put(c, peak(size, number), x, y)
    road(c, [(-20, 520), (260, 470), (560, 500), (760, 440), (900, 450), (1160, 420), (1520, 460)], 40)
    c.rect(780, 412, 130, 56, p.WOOD_LIGHT)
    for x in range(780, 912, 12):
        c.line([(x, 412), (x, 468)], 1.4, p.WOOD)
    for y in (410, 466):
        c.rect(776, y, 138, 5, p.WOOD)
    for number, (x, y, size) in enumerate([(70, 330, 80), (540, 310, 50), (530, 640, 90), (50, 720, 70), (720, 560, 50), (1300, 250, 70)]):
        put(c, rock(size, number + 40), x, y)
    for x, y, height in ((940, 230, 120), (1040, 210, 130), (1130, 260, 110), (1240, 190, 140), (1400, 230, 130), (1400, 600, 140),
                         (1450, 720, 150), (950, 700, 120), (760, 730, 110), (1060, 750, 130)):
        put(c, pine(height), x, y)
    return c


def cave():
    c = Canvas(WIDTH, 700)
    c.rect(0, 0, WIDTH, 700, ((46, 44, 58), (74, 68, 74)))
    patches(c, (98, 92, 100), 92, 90, 14, strength=46)
    patches(c, (30, 28, 40), 66, 80, 15, strength=80)
    for x in range(-20, WIDTH + 40, 60):
        drop = 50 + x * 37 % 90
        c.polygon([(x - 34, 0), (x + 34, 0), (x + 4, drop), (x - 4, drop)], ((40, 38, 50), (70, 66, 78)))
    road(c, [(-20, 620), (200, 620), (400, 570), (640, 560), (860, 620), (1040, 730)], 60, (112, 104, 104))
    c.ellipse(930, 300, 150, (36, 66, 86), 66)
    c.ellipse(930, 296, 136, (58, 118, 138), 54)
    for x, y in ((860, 290), (950, 310), (1000, 286)):
        c.line([(x, y), (x + 16, y - 3), (x + 30, y)], 1.6, (*p.WHITE, 110))
    for number, (x, y, size) in enumerate([(120, 260, 90), (580, 210, 70), (1120, 220, 100), (1140, 650, 90), (490, 670, 70), (1290, 400, 80)]):
        put(c, rock(size, number + 60), x, y)
    for x, y, size, colour in ((390, 290, 60, p.CYAN), (720, 230, 50, p.VIOLET), (1100, 460, 70, p.CYAN), (740, 680, 56, p.VIOLET), (110, 470, 50, p.CYAN),
                               (1260, 620, 50, p.VIOLET)):
        c.ellipse(x, y - size * 0.4, size * 1.3, (*colour, 34), size)
        put(c, crystal(size, colour), x, y)
    return c


def island():
    c = Canvas(WIDTH, 700)
    sea(c, 0, 700)
    shore = curve([(270, 500), (230, 400), (290, 260), (470, 175), (680, 150), (880, 185), (1040, 270), (1095, 410), (1010, 545), (820, 620),
                   (600, 640), (390, 590), (270, 500)])
    c.polygon([(x, y + 10) for x, y in shore], (*p.WHITE, 120))
    c.polygon(shore, SAND)
    c.polygon([(660 + (x - 660) * 0.84, 380 + (y - 390) * 0.78) for x, y in shore], (146, 166, 96))
    patches(c, (112, 140, 70), 40, 50, 16, (380, 260, 940, 500), 60)
    tufts(c, (96, 124, 60), 90, 17, (390, 250, 930, 510))
    road(c, [(270, 480), (520, 440), (720, 420), (840, 310)], 30)
    for number, (x, y, size) in enumerate([(1040, 500, 60), (430, 560, 50), (820, 600, 70), (1070, 400, 40)]):
        put(c, rock(size, number + 70), x, y)
    put(c, lighthouse(190), 840, 300)
    for x, y, height in ((540, 310, 90), (630, 280, 100), (640, 590, 90)):
        put(c, tree(height, (120, 144, 76), seed=x), x, y)
    return c


def chapel():
    """Half under water since the brook found a new way."""
    c = Canvas(WIDTH, 700)
    c.rect(0, 0, WIDTH, 700, ((96, 104, 118), (122, 126, 130)))
    for row in range(14):
        for column in range(-1, 18):
            x, y = column * 76 + row % 2 * 38, 150 + row * 40
            c.rect(x + 1, y + 1, 74, 38, p.mix((132, 134, 136), (106, 110, 118), (row * 5 + column * 3) % 7 / 7), 3)
    c.rect(0, 0, WIDTH, 150, ((62, 64, 80), (92, 94, 108)))
    for x in range(18, WIDTH, 204):
        c.rect(x, 20, 84, 116, p.SHADE, 42)
        c.rect(x + 8, 28, 68, 108, ((120, 170, 196), (70, 100, 140)), 34)
        c.rect(x + 40, 28, 4, 108, p.SHADE)
        c.rect(x + 8, 78, 68, 4, p.SHADE)
    pool = [(780, 260), (900, 230), (1060, 290), (1200, 270), (WIDTH + 40, 300), (WIDTH + 40, 740), (840, 740), (800, 560), (840, 420)]
    c.polygon(pool, (64, 112, 130, 190))
    c.polygon([(x + 14, y + 12) for x, y in pool], (96, 156, 170, 130))
    c.rect(600, 180, 120, 70, ((190, 186, 176), (140, 138, 134)), 6)
    c.rect(590, 172, 140, 16, (206, 200, 188), 4)
    for x in (612, 700):
        c.rect(x, 150, 7, 24, p.CREAM, 2)
        c.ellipse(x + 3.5, 146, 4, p.ORANGE, 7)
    for x, y in ((90, 330), (290, 330), (890, 350), (1070, 350), (1250, 350), (90, 640), (290, 640), (920, 640), (1090, 640), (1260, 640)):
        put(c, pillar(150), x, y)
    return c


# What stands in these places only

def sea(c, top, bottom):
    c.rect(0, top, c.width, bottom - top, ((112, 166, 186), SEA))
    for row in range((bottom - top) // 20):
        for column in range(c.width // 110 + 1):
            x, y = column * 110 + row % 3 * 36, top + 14 + row * 18
            c.line([(x, y), (x + 14, y - 3), (x + 28, y)], 1.6, (*p.WHITE, 90))


def peak(size, seed=1):
    def paint(c):
        left, right, tip = size * 0.06, size * 1.1, size * (0.5 + seed % 2 * 0.14)
        c.polygon([(left, size - 4), (tip, 4), (right, size - 4)], ((176, 180, 188), (120, 124, 132)))
        c.polygon([(tip, 4), (right, size - 4), (tip + size * 0.1, size - 4)], (104, 106, 118))
        c.polygon([(tip, 4), (tip + size * 0.2, size * 0.34), (tip + size * 0.06, size * 0.27), (tip - size * 0.06, size * 0.38),
                   (tip - size * 0.17, size * 0.34)], p.WHITE)
    return object_canvas(round(size * 1.16), size, paint)


def pine(height):
    def paint(c):
        x = c.width / 2
        c.rect(x - height * 0.04, height * 0.84, height * 0.08, height * 0.15, p.WOOD)
        for step in range(4):
            foot, wide = height * (0.88 - step * 0.2), height * (0.28 - step * 0.055)
            c.polygon([(x, foot - height * 0.28), (x + wide, foot), (x - wide, foot)], p.lighter((54, 96, 70), step * 0.08))
    return object_canvas(round(height * 0.62), height, paint)


def crystal(size, colour):
    def paint(c):
        for x, width, top in ((0.3, 0.2, 0.3), (0.7, 0.2, 0.4), (0.5, 0.26, 0.06)):
            c.polygon([(size * (x - width / 2), size * 0.96), (size * (x - width / 2), size * (top + 0.16)), (size * x, size * top),
                       (size * (x + width / 2), size * (top + 0.16)), (size * (x + width / 2), size * 0.96)], (p.lighter(colour, 0.6), colour))
    return object_canvas(size, size, paint)


def lighthouse(height):
    width = round(height * 0.5)

    def paint(c):
        x = width / 2
        c.polygon([(x - width * 0.34, height - 4), (x - width * 0.2, height * 0.24), (x + width * 0.2, height * 0.24), (x + width * 0.34, height - 4)], p.CREAM)
        for y in (0.36, 0.6, 0.84):
            c.rect(x - width * (0.16 + y * 0.16), height * y, width * (0.32 + y * 0.32), height * 0.1, p.RED)
        c.rect(x - width * 0.26, height * 0.22, width * 0.52, height * 0.03, p.IRON)
        c.rect(x - width * 0.16, height * 0.1, width * 0.32, height * 0.12, p.GOLD_LIGHT)
        c.polygon([(x - width * 0.22, height * 0.1), (x, height * 0.01), (x + width * 0.22, height * 0.1)], p.RED_DARK)
        c.rect(x - width * 0.08, height * 0.86, width * 0.16, height * 0.12, p.WOOD_DARK, 4)
    return object_canvas(width, height, paint)


def pillar(height):
    def paint(c):
        c.rect(8, 8, 34, height - 14, STONE)
        for x in (14, 22, 30):
            c.rect(x, 14, 2, height - 28, p.darker(STONE, 0.2))
        c.rect(2, 2, 46, 12, p.lighter(STONE, 0.2), 3)
        c.rect(2, height - 14, 46, 12, p.darker(STONE, 0.1), 3)
    return object_canvas(50, height, paint)


AREAS = {"rowanford": rowanford, "moor": moor, "harbour": harbour, "taproom": inn, "cave": cave, "island": island, "chapel": chapel}
SHARED = {"fells": fells}  # the picture of several areas
