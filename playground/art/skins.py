"""Skins: frames, buttons and bars that are cut into tiles and laid around content of any size.

The middle of a skin is stretched or repeated. So light and shade stay within the borders and the middle is plain.
"""
from art.draw import Canvas
from art.palette import (BLACK, BLUE, CREAM, GOLD, GOLD_DARK, GOLD_LIGHT, PARCHMENT, PARCHMENT_DARK, PARCHMENT_LIGHT,
                         RED, RED_DARK, SHADE, VIOLET, WHITE, WOOD, WOOD_DARK, WOOD_LIGHT, darker, lighter, mix)

SUFFIXES = (("TL", "T", "TR"), ("L", "C", "R"), ("BL", "B", "BR"))
YELLOW = (246, 212, 128)
LIME = (190, 212, 104)


def tiles(columns, rows, names, paint):
    """Draws a skin at its natural size and cuts it: pairs of a name and (plain picture, picture in double size).

    columns and rows are the widths and heights of its tiles; where one is 0, the skin has no such tile.
    """
    canvas = Canvas(sum(columns), sum(rows))
    paint(canvas)
    pictures = canvas.render()
    top = 0
    for line, height in zip(names, rows):
        left = 0
        for name, width in zip(line, columns):
            if width and height:
                yield f"{name}.png", tuple(
                    picture.crop((left * scale, top * scale, (left + width) * scale, (top + height) * scale))
                    for scale, picture in enumerate(pictures, 1))
            left += width
        top += height


# Looks

def panel(face, edge=GOLD_DARK, radius=3, sunken=False):
    """A sheet with a thin border; a sunken one has its shade at the top."""
    def paint(c):
        w, h = c.width, c.height
        top, foot = (darker(face, 0.25), lighter(face, 0.2)) if sunken else (lighter(face, 0.35), darker(face, 0.2))
        c.rect(0, 0, w, h, edge, radius)
        c.rect(1, 1, w - 2, 2 * radius, top, radius - 1)
        c.rect(1, h - 2 * radius - 1, w - 2, 2 * radius, foot, radius - 1)
        c.rect(1, radius, w - 2, h - 2 * radius, mix(top, foot, 0.5))
        c.rect(2, 2, w - 4, h - 4, face, radius - 2)
    return paint


def band(face, edge=GOLD_DARK):
    """A panel without ends: its picture is drawn as wide as the window."""
    def paint(c):
        c.rect(0, 0, c.width, c.height, edge)
        c.rect(0, 1, c.width, c.height - 2, face)
    return paint


def button(face, pressed=False, radius=5):
    """Stands out with a gloss above and a shadow below; pressed, it lies deeper, with the shadow at its top."""
    edge = darker(face, 0.72)

    def paint(c):
        w, h = c.width, c.height
        if pressed:
            deep = darker(face, 0.16)
            c.rect(0, 1, w, h - 1, edge, radius)
            c.rect(1, 2, w - 2, h - 3, darker(face, 0.45), radius - 1)
            c.rect(2, 4, w - 4, h - 6, deep, radius - 2)
            c.rect(3, h - 4, w - 6, 1, lighter(face, 0.3))
            return
        c.rect(0, 1, w, h - 1, SHADE + (110,), radius)
        c.rect(0, 0, w, h - 2, edge, radius)
        c.rect(1, 1, w - 2, h - 4, lighter(face, 0.65), radius - 1)
        c.rect(1, 2, w - 2, h - 5, darker(face, 0.3), radius - 1)
        c.rect(2, 2, w - 4, h - 7, face, radius - 2)
        c.rect(2, 2, w - 4, 5, (lighter(face, 0.45), face), radius - 2)
    return paint


def bar(face, edge=SHADE, radius=3):
    """The filled part of a progress bar, or its empty groove when the face is dark."""
    def paint(c):
        c.rect(0, 0, c.width, c.height, edge, radius)
        c.rect(1, 1, c.width - 2, c.height - 2, darker(face, 0.3), radius - 1)
        c.rect(1, 1, c.width - 2, c.height - 3, face, radius - 2)
        c.rect(1, 1, c.width - 2, 1, lighter(face, 0.45), 0)
    return paint


def trough(shadow):
    """The game tints it, for the filled part and for the empty one, which gets a bright yellow: only the shadow of the upper edge tells
    that it is hollow."""
    def paint(c):
        c.rect(0, 0, c.width, c.height, (130, 120, 110), 3)
        c.rect(1, 1, c.width - 2, c.height - 2, (234, 232, 228), 2)
        c.rect(1, 1, c.width - 2, shadow - 1, ((140, 134, 126), (234, 232, 228)), 1)
    return paint


def bar_frame(side):
    """Lies around a bar that reaches its sides, clear in the middle."""
    def paint(c):
        c.rect(0, 0, c.width, c.height, SHADE, 2)
        c.rect(1, 1, c.width - 2, c.height - 2, GOLD, 1)
        c.drop(lambda d: d.rect(side, 2, d.width - 2 * side, d.height - 4, WHITE))
    return paint


def plain(colour):
    return lambda c: c.rect(0, 0, c.width, c.height, colour)


def dashes(colour):
    """Down a line."""
    def paint(c):
        for y in range(0, c.height, 8):
            c.rect(0, y, c.width, 5, colour)
    return paint


def window(head=12):
    """Parchment in a frame of wood and gold. Title bands begin at the frame's inner edge: 6 from the side and
    below the head."""
    def paint(c):
        w, h = c.width, c.height
        top = head - 1
        c.rect(0, 0, w, h, SHADE, 8)
        c.rect(1, 1, w - 2, h - 2, GOLD, 7)
        c.rect(2, 2, w - 4, h - 4, WOOD, 6)
        c.rect(3, 2, w - 6, 2, WOOD_LIGHT, 2)
        c.rect(5, top - 1, w - 10, h - top - 4, SHADE, 2)
        c.rect(6, top, w - 12, h - top - 6, PARCHMENT)
    return paint


def border(c):
    """Lies over the edge of a scene, clear in the middle."""
    window()(c)
    c.drop(lambda d: d.rect(6, 11, d.width - 12, d.height - 17, WHITE))


def shadow(c):
    for step in range(12):
        c.rect(step, step, c.width - 2 * step, c.height - 2 * step, BLACK + (4 + step,), 12 - step)


def tab(face, open_below, side=9):
    """Rounded at the top. The open one has no line at its foot and runs into the page below. Tabs overlap by
    20 points, so each leaves its sides free: neighbours then share one edge."""
    def paint(c):
        w, h = c.width - 2 * side, c.height
        c.rect(side, 0, w, h + 12, GOLD_DARK, 8)
        c.rect(side + 1, 1, w - 2, h + 12, lighter(face, 0.6), 7)
        c.rect(side + 2, 3, w - 4, h + 12, face, 5)
        if not open_below:
            c.rect(side, h - 4, w, 4, (face + (0,), darker(face, 0.4) + (255,)))
            c.rect(side, h - 1, w, 1, GOLD_DARK)
    return paint


def strip(face, line_below=True):
    """A band that crosses the screen, with a golden line at one edge."""
    def paint(c):
        c.rect(0, 0, c.width, c.height, face)
        c.rect(0, 0 if not line_below else c.height - 3, c.width, 3, GOLD_DARK)
        c.rect(0, 1 if not line_below else c.height - 2, c.width, 1, GOLD)
        c.rect(0, 3 if not line_below else 0, c.width, 1, lighter(face, 0.25))
    return paint


def upright(c):
    c.rect(0, 0, c.width, c.height, GOLD_DARK)
    c.rect(1, 0, 1, c.height, GOLD_LIGHT)


def slider(c):
    across = c.width > c.height
    c.rect(1, 1, c.width - 2, c.height - 2, GOLD_DARK, 5)
    c.rect(2, 2, c.width - 4, c.height - 4, GOLD, 4)
    if across:
        c.rect(4, 3, c.width - 8, 2, GOLD_LIGHT, 1)
    else:
        c.rect(3, 4, 2, c.height - 8, GOLD_LIGHT, 1)


def rail(c):
    c.rect(1, 1, c.width - 2, c.height - 2, GOLD_DARK, 5)
    c.rect(2, 2, c.width - 4, c.height - 4, PARCHMENT_DARK, 4)


# Sizes: the widths of the columns and the heights of the rows

def nine(border, width, height):
    return (border, width, border), (border, height, border)


def row(cap, width, height):
    """Only the middle row: scroll rails."""
    return (cap, width, cap), (0, height, 0)


def column(width, cap, height):
    return (0, width, 0), (cap, height, cap)


def caps(cap, width, height):
    """Only the top row, as high as the whole skin: buttons of three parts."""
    return (cap, width, cap), (height, 0, 0)


GUI = "static/data/gui/"
PANELS = GUI + "panels/"
LINKS = GUI + "tilesets/arealinks/"
AUCTION = GUI + "tilesets/auction/"
BOTTOM = GUI + "tilesets/bottom/"
FIGHT = GUI + "tilesets/fight/"
BUTTONS = GUI + "tilesets/general/buttons/"
FIELDS = GUI + "tilesets/general/edit_fields/"
FRAMES = GUI + "tilesets/general/frames/"
LOGIN = GUI + "tilesets/login/"
BARS = GUI + "tilesets/progressbars/"
SCROLL = GUI + "tilesets/scroll/"
TABS = GUI + "tilesets/tabpanel/"
TOP = GUI + "tilesets/toppanel2/"
WINDOWS = GUI + "tilesets/windows/"

GROOVE = (70, 50, 34)
FOREST = (104, 146, 54)
SKY = (142, 190, 222)
ROSE = (206, 96, 74)
FIELD = (84, 62, 42)

# pattern: sizes, look
SKINS = {
    PANELS + "ListFrame": (nine(8, 8, 8), panel(PARCHMENT_LIGHT)),
    PANELS + "button_light_yellow": (nine(8, 8, 26), button((196, 140, 62))),
    PANELS + "default": (nine(8, 8, 8), panel(PARCHMENT, WOOD)),
    PANELS + "panel2": (nine(8, 8, 8), panel(GOLD_LIGHT, GOLD_DARK)),
    PANELS + "panel3": (nine(8, 8, 8), panel(PARCHMENT_LIGHT, WOOD, sunken=True)),
    PANELS + "panel4": (nine(8, 8, 8), panel(PARCHMENT_LIGHT, GOLD_DARK, sunken=True)),
    PANELS + "panel7": (nine(8, 8, 8), panel(PARCHMENT_DARK)),
    PANELS + "panel10": (nine(8, 8, 8), panel(PARCHMENT_DARK, WOOD_LIGHT)),
    PANELS + "panel11": (nine(8, 8, 8), panel((214, 158, 78), WOOD)),
    PANELS + "panel12": (column(8, 8, 8), band(PARCHMENT_DARK)),
    PANELS + "panel_light_yellow": (nine(8, 8, 8), panel((250, 234, 188))),

    GUI + "buttons/tabpanel_caption_button": (caps(12, 8, 34), button((238, 206, 140), radius=9)),
    BUTTONS + "btn_green_": (nine(8, 8, 23), button(FOREST)),
    BUTTONS + "btn_green_green_h42_": (nine(8, 8, 26), button(FOREST)),
    BUTTONS + "btn_green_green_pressed_h44_": (nine(8, 8, 28), button(LIME, pressed=True)),
    BUTTONS + "btn_light_blue_shadow_h34_": (caps(12, 8, 34), button((70, 118, 172))),
    BUTTONS + "btn_light_dark_green_shadow_h34_": (caps(12, 8, 34), button((88, 128, 48))),
    BUTTONS + "btn_light_green_": (nine(8, 8, 28), button(LIME)),
    BUTTONS + "btn_light_green_h64_": (nine(8, 8, 48), button(LIME)),
    BUTTONS + "btn_light_green_pressed_h34_": (nine(8, 8, 18), button(LIME, pressed=True)),
    BUTTONS + "btn_light_green_pressed_h38_": (nine(8, 8, 22), button(LIME, pressed=True)),
    BUTTONS + "btn_light_green_pressed_h54_": (nine(8, 8, 38), button(LIME, pressed=True)),
    BUTTONS + "btn_light_green_pressed_h74_": (nine(8, 8, 58), button(LIME, pressed=True)),
    BUTTONS + "btn_light_green_shadow_h34_": (caps(12, 8, 34), button(LIME)),
    BUTTONS + "btn_light_green_shadow_h44_": (nine(8, 8, 28), button(LIME)),
    BUTTONS + "btn_light_red_shadow_h34_": (caps(12, 8, 34), button(ROSE)),
    BUTTONS + "btn_light_yellow_h64_": (nine(8, 8, 48), button(YELLOW)),
    BUTTONS + "btn_light_yellow_pressed_h34_": (nine(8, 8, 18), button(YELLOW, pressed=True)),
    BUTTONS + "btn_light_yellow_pressed_h44_": (nine(8, 8, 28), button(YELLOW, pressed=True)),
    BUTTONS + "btn_light_yellow_shadow_h34_": (caps(12, 8, 34), button(YELLOW)),
    BUTTONS + "btn_light_yellow_shadow_h38_": (nine(8, 8, 22), button(YELLOW)),
    BUTTONS + "btn_light_yellow_shadow_h44_": (nine(8, 8, 28), button(YELLOW)),
    BUTTONS + "btn_light_yellow_shadow_h54_": (nine(8, 8, 38), button(YELLOW)),
    BUTTONS + "btn_light_yellow_shadow_h74_": (nine(8, 8, 58), button(YELLOW)),
    BUTTONS + "btn_red_h32_shadow_": (nine(8, 8, 16), button((184, 66, 48))),
    BUTTONS + "btn_yellow_gradient2_": (nine(8, 8, 46), button((240, 200, 112))),
    BUTTONS + "btn_yellow_gradient_": (nine(8, 8, 28), button((240, 200, 112))),

    FIELDS + "edit_chat_": (nine(8, 8, 16), panel(FIELD, WOOD_DARK, 4, sunken=True)),
    FIELDS + "edit_small_normal_": (nine(8, 8, 16), panel(FIELD, WOOD_DARK, 4, sunken=True)),
    FIELDS + "edit_small_selected_": (nine(8, 8, 16), panel(mix(FIELD, BLACK, 0.25), GOLD, 4, sunken=True)),

    FRAMES + "panel_dark_yellow_": (nine(8, 8, 8), panel((222, 188, 118), GOLD_DARK)),
    FRAMES + "panel_yellow_": (nine(8, 8, 8), panel((246, 226, 170), GOLD_DARK)),
    FRAMES + "panel_yellow_orange_noise_": (nine(8, 8, 8), panel((242, 210, 146), WOOD)),
    FRAMES + "panel_yellow_top_with_line_": (nine(8, 8, 8), panel((238, 200, 122), GOLD_DARK)),

    LINKS + "btn_blue_dark": (nine(8, 8, 28), button((110, 158, 196), pressed=True)),
    LINKS + "btn_blue_light": (nine(8, 8, 28), button(SKY)),
    LINKS + "btn_green_dark": (nine(8, 8, 28), button((158, 186, 84), pressed=True)),
    LINKS + "btn_green_light": (nine(8, 8, 28), button(LIME)),
    LINKS + "btn_yellow_dark": (nine(8, 8, 28), button((226, 184, 96), pressed=True)),
    LINKS + "btn_yellow_light": (nine(8, 8, 28), button(YELLOW)),
    LINKS + "locFrame": (((12, 16, 12), (12, 16, 12)), border),
    LINKS + "loc_back_": (nine(8, 8, 28), panel((226, 192, 126), WOOD)),
    LINKS + "loc_list_": (((10, 280, 10), (10, 20, 10)), panel(WOOD_DARK, GOLD_DARK, 6)),  # for light texts
    LINKS + "stamina_back": (nine(6, 12, 6), bar(GROOVE, radius=6)),
    LINKS + "stamina_fill": (nine(6, 12, 6), bar((238, 186, 62), radius=6)),

    AUCTION + "yellow_green": (nine(8, 8, 32), button((224, 210, 110))),
    AUCTION + "yellow_green_small": (nine(8, 8, 20), button(LIME, pressed=True)),
    AUCTION + "yellow_small": (nine(8, 8, 20), button(YELLOW)),

    BOTTOM + "weight_back_": (((4, 112, 4), (4, 10, 4)), panel(PARCHMENT_DARK, WOOD, 3, sunken=True)),
    BOTTOM + "weight_empty_": (nine(3, 6, 4), bar(GROOVE)),
    BOTTOM + "weight_full_": (nine(3, 6, 4), bar((124, 180, 60))),

    FIGHT + "progress_back_hp_": (nine(2, 8, 4), bar(GROOVE, radius=2)),
    FIGHT + "progress_back_mana_": (nine(2, 8, 2), bar(GROOVE, radius=2)),
    FIGHT + "progress_fill_hp_": (nine(2, 8, 4), bar(RED, radius=2)),
    FIGHT + "progress_fill_mana_": (nine(2, 8, 2), bar(BLUE, radius=2)),

    LOGIN + "back_gray": (nine(6, 12, 12), panel((120, 112, 104), WOOD_DARK, 4, sunken=True)),
    LOGIN + "btn_blue_big_": (nine(10, 12, 44), button((52, 104, 168), radius=7)),
    LOGIN + "btn_light_blue_big_": (nine(10, 12, 44), button((92, 156, 214), radius=7)),
    LOGIN + "btn_light_red_big_": (nine(10, 12, 44), button((220, 92, 66), radius=7)),
    LOGIN + "btn_red_big_": (nine(10, 12, 44), button((160, 44, 36), radius=7)),

    BARS + "bookProgressBarBigBg": (nine(3, 10, 18), bar(GROOVE)),
    BARS + "bookProgressBarBigFill": (nine(3, 10, 18), bar((236, 174, 60))),
    BARS + "expBackProgressBar": (nine(3, 10, 8), bar(GROOVE)),
    BARS + "expProgressBar": (nine(3, 10, 8), bar(VIOLET)),
    BARS + "heroismBackProgressBar": (nine(3, 10, 8), bar(GROOVE)),
    BARS + "heroismProgressBar": (nine(3, 10, 8), bar((226, 112, 42))),
    BARS + "hugeProgressBar": (((6, 10, 6), (2, 19, 2)), bar_frame(6)),
    BARS + "progressBarPanel": (nine(3, 10, 8), bar((236, 232, 224), (150, 140, 130))),
    BARS + "smallProgressBar": (((3, 10, 3), (2, 8, 2)), bar_frame(3)),
    BARS + "whiteH19": (((3, 10, 3), (11, 5, 3)), trough(11)),
    BARS + "whiteH8": (((3, 10, 3), (4, 1, 3)), trough(4)),

    SCROLL + "HRail": (row(8, 8, 12), rail),
    SCROLL + "HSlide": (row(8, 8, 12), slider),
    SCROLL + "VRail": (column(12, 8, 8), rail),
    SCROLL + "VSlide": (column(12, 8, 8), slider),
    SCROLL + "horizScrollerBg_": (row(8, 8, 20), panel(PARCHMENT_DARK, WOOD_LIGHT, 6, sunken=True)),
    SCROLL + "horizScrollerPageSlot_": (row(8, 8, 20), panel(PARCHMENT, GOLD_DARK, 6, sunken=True)),
    SCROLL + "horizScrollerSeek_": (row(8, 8, 20), button(GOLD, radius=6)),

    GUI + "tilesets/shadow/shadow": (((44, 8, 44), (24, 8, 24)), shadow),
    GUI + "tilesets/notification/notification_base_": (((12, 16, 12), (12, 34, 12)), panel((246, 226, 170), WOOD, 10)),

    TABS + "background_": (nine(8, 8, 25), panel((214, 178, 112), WOOD)),
    TABS + "big_caption_panel": (nine(8, 8, 18), panel((238, 200, 122), GOLD_DARK)),
    TABS + "big_select_": (((22, 12, 22), (10, 26, 10)), tab(PARCHMENT_LIGHT, open_below=True)),
    TABS + "big_unselect_": (((22, 12, 22), (10, 26, 10)), tab((206, 166, 100), open_below=False)),
    TABS + "small_select_": (((18, 12, 18), (8, 14, 8)), tab(PARCHMENT_LIGHT, open_below=True)),
    TABS + "small_unselect_": (((18, 12, 18), (8, 14, 8)), tab((206, 166, 100), open_below=False)),

    TOP + "back_health_left_": (nine(3, 10, 6), bar(GROOVE)),
    TOP + "back_health_right_": (nine(3, 10, 6), bar(GROOVE)),
    TOP + "back_money_": (nine(8, 16, 16), panel(WOOD_DARK, GOLD_DARK, 8, sunken=True)),
    TOP + "back_real_": (nine(8, 16, 16), panel((34, 56, 84), GOLD_DARK, 8, sunken=True)),
    TOP + "fill_health_left_": (nine(3, 10, 6), bar((196, 50, 40))),
    TOP + "fill_health_right_": (nine(3, 10, 6), bar((196, 50, 40))),
    TOP + "fill_mana_right_": (nine(3, 10, 6), bar(BLUE)),
    TOP + "top_bottom_left_": (nine(8, 16, 18), panel(WOOD, GOLD_DARK, 6)),
    TOP + "top_bottom_right_": (nine(8, 16, 18), panel((112, 52, 40), GOLD_DARK, 6)),
    TOP + "top_middle_": (nine(8, 16, 11), strip(WOOD)),
    TOP + "top_top_": (nine(8, 16, 28), strip(WOOD_DARK)),
    TOP + "zuvedProgressBar": (nine(3, 10, 8), bar((72, 170, 176))),

    WINDOWS + "big_general_": (((12, 16, 12), (40, 16, 12)), window(head=40)),
    WINDOWS + "general_": (((12, 16, 12), (12, 16, 12)), window()),
    WINDOWS + "super_title_": (((12, 24, 12), (12, 12, 12)), panel((122, 40, 34), GOLD, 8)),
    WINDOWS + "title_panel_": (nine(8, 8, 20), panel((240, 204, 130), GOLD_DARK)),
}


# Tiles with names of their own, side by side: names, widths, height, look
STRIPS = [
    (GUI + "bigIconDarkBg", 8, 50, strip(WOOD)),
    (GUI + "chatMainBg", 8, 8, plain(PARCHMENT)),
    (GUI + "chat/chatDashPattern", 1, 16, dashes(WOOD_LIGHT)),  # lower tiles are stretched
    ([GUI + f"chat/chatInput{part}" for part in ("Left", "Body", "Right")], 8, 28,
     panel(CREAM, GOLD_DARK, 7, sunken=True)),
    ([GUI + f"chat/chatUserBox{part}" for part in ("Left", "Body", "Right")], 6, 20,
     panel((116, 86, 58), WOOD_DARK, 6)),
    ([GUI + f"chat/chatUserBoxRed{part}" for part in ("Left", "Body", "Right")], 6, 20,
     panel((156, 54, 44), RED_DARK, 6)),
    ([GUI + f"chat/chatUserItem{part}" for part in ("Left", "Center", "Right")], 8, 50, panel(PARCHMENT_LIGHT)),
    ([GUI + f"chat/chatUserSelected{part}" for part in ("Left", "Center", "Right")], 8, 50,
     panel((250, 212, 126), WOOD)),
    ([GUI + f"chatTabsBackground{part}" for part in ("Left", "", "Right")], 8, 32, strip((196, 156, 96))),
    ([GUI + f"tabs/bigTab{part}" for part in "LMR"], (12, 8, 12), 46,
     tab((206, 166, 100), open_below=False, side=0)),
    ([GUI + f"tabs/bigTabSelected{part}" for part in "LMR"], (12, 8, 12), 46,
     tab(PARCHMENT_LIGHT, open_below=True, side=0)),
    ([FIGHT + f"btn_center_green_{part}" for part in ("TL", "T", "TR")], (20, 8, 20), 40, button(FOREST, radius=14)),
    ([FIGHT + f"btn_center_red_{part}" for part in ("TL", "T", "TR")], (20, 8, 20), 40,
     button((184, 66, 48), radius=14)),
    (GUI + "fight/ListBgLeft", 142, 32, panel(WOOD, GOLD_DARK, 0)),
    (GUI + "fight/ListBgRight", 142, 32, panel((112, 52, 40), GOLD_DARK, 0)),
    (GUI + "fight/PanelBgLeft", 142, 12, panel(WOOD_DARK, GOLD_DARK, 0)),
    (GUI + "fight/PanelBgRight", 142, 12, panel((82, 36, 30), GOLD_DARK, 0)),
    (GUI + "fight/fightPanelManaBg", 340, 18, bar(GROOVE, radius=8)),
    (GUI + "fight/fightPanelManaFill", 340, 18, bar(BLUE, radius=8)),
    (GUI + "fight/greenC", 8, 8, plain((62, 92, 40))),
    (GUI + "fight/redC", 8, 8, plain((112, 40, 32))),
    (GUI + "fight/tile2", 8, 8, plain((66, 48, 36))),
    (GUI + "panels/defaultH", 8, 3, strip(GOLD_DARK)),
    (GUI + "panels/defaultV", 3, 8, upright),
    (GUI + "panels/tableBackground", 8, 8, plain(PARCHMENT_DARK)),
    (GUI + "separators/dotted_vertical", 3, 8, lambda c: c.rect(1, 2, 1, 4, WOOD_LIGHT)),
    (GUI + "separators/horizontal_yellow", 8, 3, strip(GOLD_DARK)),
    (GUI + "separators/vertical_yellow", 3, 8, upright),
]


def draw():
    """Every tile of every skin."""
    for pattern, ((columns, rows), paint) in SKINS.items():
        yield from tiles(columns, rows, [[pattern + suffix for suffix in line] for line in SUFFIXES], paint)
    for names, widths, height, paint in STRIPS:
        names = [names] if isinstance(names, str) else names
        widths = [widths] * len(names) if isinstance(widths, int) else widths
        yield from tiles(widths, [height], [names], paint)
