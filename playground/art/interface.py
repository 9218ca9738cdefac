"""Boards, cells and buttons around the game: top and bottom panel, chat, auction, bank, store, login bonus, map."""

from art import signs as s, skins, things as t
from art.draw import Canvas
from art.palette import (BLUE, CREAM, CYAN, GOLD, GOLD_DARK, GOLD_LIGHT, GREEN, GREEN_DARK, IRON, ORANGE, PARCHMENT,
                         PARCHMENT_DARK, PARCHMENT_LIGHT, RED, RED_DARK, SHADE, STEEL, VIOLET, WHITE, WOOD, WOOD_DARK,
                         WOOD_LIGHT, darker, lighter)
from art.recipes import (balloon, cell, counter_plate, frame, glow, hoop, icon, picture, plaque, ribbon, round_button,
                         square_button, symbol, words)

YELLOW = (240, 200, 112)
LIME = (176, 200, 96)


# Looks of their own

def mark(*layers, x=0.5, y=0.5, share=0.8, turned=0):
    """A symbol somewhere on a larger picture; x and y are shares of its size."""
    def paint(c):
        side = min(c.width, c.height) * share
        c.add(symbol(*layers), c.width * x - side / 2, c.height * y - side / 2, turned, side / 36)
    return paint


def fade(side, colour=SHADE):
    """Darkness that comes in from one side."""
    def paint(c):
        across = side in ("left", "right")
        length = c.width if across else c.height
        for i in range(length * 2):
            dark = colour + (round(120 * (1 - i / length / 2) ** 2),)
            at = i / 2 if side in ("left", "top") else length - i / 2 - 0.5
            c.rect(*((at, 0, 0.5, c.height) if across else (0, at, c.width, 0.5)), dark)
    return paint


def label(c):
    """Room for a line of text at the foot."""
    c.rect(0, c.height - 15, c.width, 15, WOOD, 5)
    c.rect(1, c.height - 14, c.width - 2, 13, PARCHMENT_LIGHT, 4)


def disc(colour):
    return lambda c: c.ellipse(c.width / 2, c.height / 2, c.width / 2, colour, c.height / 2)


def ground_ring(colour):
    """Lies on the ground around a creature's feet."""
    def paint(c):
        x, y = c.width / 2, c.height / 2
        for inset, shade in ((0, colour + (70,)), (2, colour + (130,))):
            c.ellipse(x, y, x - inset, shade, y - inset)
        c.drop(lambda d: d.ellipse(x, y, x - 7, WHITE, y - 4))
        c.ellipse(x, y, x - 6, colour + (60,), y - 3.5)
    return paint


def mount_board(c):
    """Leaves room above it: the hero's health lies there."""
    board = Canvas(c.width, 34)
    plaque(WOOD_DARK, WOOD, 8)(board)
    c.add(board, 0, 7)


def hero_board(mirrored=False):
    """Room for a portrait, a name and bars. The portrait's ring lies over its end."""
    def paint(c):
        top, bottom = (29, 74) if not mirrored else (29, 90)
        left, right = (44, c.width - 1) if not mirrored else (1, c.width - 44)
        c.rect(left, top, right - left, bottom - top, SHADE, 12)
        c.rect(left + 1, top + 1, right - left - 2, bottom - top - 2, WOOD, 11)
        c.rect(left + 3, top + 3, right - left - 6, bottom - top - 6, GOLD, 9)
        c.rect(left + 4, top + 4, right - left - 8, bottom - top - 8, PARCHMENT, 8)
        c.rect(left + 4, 53, right - left - 8, bottom - 57, WOOD, 6)
    return paint


def cogwheel(c):
    """The large wheel that turns while something loads."""
    x, radius = c.width / 2, c.width / 2 - 1
    for i in range(10):
        c.polygon(s.spin([(x - 5, 1), (x + 5, 1), (x + 7, 10), (x - 7, 10)], 36 * i, (x, x)), GOLD)
    c.ring(x, x, radius - 5, 10, GOLD)
    c.ring(x, x, radius - 7, 2, GOLD_LIGHT)
    c.rim(1.2)


def message_end(last):
    """Carries on a balloon whose text is longer than it."""
    def paint(c):
        wide = c.width if last else c.width + 20
        c.rect(-10, 0, wide + 10, c.height, GOLD_DARK, 7)
        c.rect(-10, 1.2, wide + 8.8, c.height - 2.4, CREAM, 6)
    return paint


def monster_frame(metal, spikes=0):
    """A ring for the portrait of what one is about to fight; spikes tell how dangerous it is."""
    def paint(c):
        x, radius = c.width / 2, 46
        for i in range(spikes):
            c.polygon(s.spin([(x, 0.5), (x + 7, 12), (x - 7, 12)], 360 * i / spikes, (x, x)), metal)
        c.ellipse(x, x, radius, WOOD_DARK)
        c.ring(x, x, radius, 8, metal)
        c.ring(x, x, radius - 2, 1.6, lighter(metal, 0.6), 190, 350)
        c.rim(1.2)
    return paint


def pointer(points, colour):
    def paint(c):
        c.polygon(points, colour)
        c.rim(1)
    return paint


def wing(c):
    """Hangs from the top panel at the right edge of the screen."""
    w, h = c.width, c.height
    c.polygon([(0, 0), (w, 0), (w, h), (26, h), (8, h * 0.6)], SHADE)
    c.polygon([(3, 0), (w, 0), (w, h - 1.5), (27, h - 1.5), (10, h * 0.58)], GOLD_DARK)
    c.polygon([(6, 0), (w, 0), (w, h - 4), (29, h - 4), (13, h * 0.55)], WOOD)


def day(face, edge, last=False):
    """A day of the login bonus; the last one carries a star."""
    def paint(c):
        skins.panel(face, edge, 6)(c)
        c.rect(3, 3, c.width - 6, 16, darker(face, 0.25), 4)
        if last:
            mark(s.star, x=0.88, y=0.16, share=0.34)(c)
    return paint


def connecter(end=False):
    """Branches of a tree of entries; the lowest entry ends its trunk."""
    def paint(c):
        c.rect(10, 0, 3, c.height / 2 + 1.5 if end else c.height, WOOD_LIGHT)
        c.rect(10, c.height / 2 - 1.5, c.width - 10, 3, WOOD_LIGHT)
    return paint


def roman(count, chosen):
    def paint(c):
        middle, colour = c.width / 2, GOLD_LIGHT if chosen else WOOD_DARK
        for i in range(count):
            c.rect(middle + (i - (count - 1) / 2) * 6 - 1.5, 4, 3, c.height - 8, colour)
        for y in (3, c.height - 5.4):
            c.rect(middle - 4 - count * 2, y, 8 + count * 4, 2.4, colour)
        c.rim(0.8, SHADE)
    return paint


def handle(c):
    """Can be dragged sideways."""
    skins.button(GOLD)(c)
    for y in range(15, c.height - 14, 4):
        c.rect(5, y, c.width - 10, 1.6, GOLD_DARK)


def pages(c):
    """A small roll at the end of a bar."""
    hoop(GOLD, 6, WOOD)(c)
    mark(s.star, share=0.6)(c)


def gem_of(colour, pressed):
    return (square_button(colour, pressed), mark((t.gem, lighter(colour, 0.15)), share=0.72))


def scroll_arrow(degrees, active=True):
    return (square_button(YELLOW if active else (196, 180, 150)),
            mark((s.chevron, degrees, WOOD if active else STEEL), share=0.62))


# From the poorest to the best: the names of the enumeration "quality"
QUALITIES = {"common": (186, 178, 166), "fine": (110, 168, 62), "rare": (72, 132, 206), "epic": (152, 88, 200),
             "legend": (236, 140, 44)}
DISCOUNTS = (10, 15, 20, 25, 30, 50, 75, 100)

AUCTION = {
    "auction_connecter": picture(24, 44, connecter()),
    "auction_connecter_end": picture(24, 44, connecter(end=True)),
    "auction_dash": picture(12, 4, lambda c: c.rect(0, 0, 12, 4, WOOD, 2)),
    "numpad_btn": picture(56, 44, square_button((186, 146, 96))),
    "numpad_del": picture(34, 32, square_button((196, 92, 66)), mark((s.arrow, 180, CREAM), share=0.62)),
    **{f"{size}_{name}{int(pressed)}": picture(side, side, *gem_of(colour, pressed))
       for name, colour in QUALITIES.items() for size, side in (("quality", 40), ("small", 28))
       for pressed in (False, True)},
}

BANK = {
    "back_discount": picture(420, 110, plaque((150, 44, 36), GOLD_DARK, 8), mark(t.chest, x=0.13, share=0.8),
                             mark(t.coins, x=0.88, share=0.7)),
    "btnBigGreenBank": picture(200, 48, skins.button((104, 146, 54), radius=9)),
    "cell_small": picture(44, 44, cell()),
    **{f"plus{percent}": picture(80, 50, words(f"+{percent}%", 30 if percent < 100 else 26,
                                               GOLD)) for percent in DISCOUNTS},
}

BOTTOM = {
    "bottom_back": picture(64, 49, skins.strip(WOOD, line_below=False)),
    "bottom_bar_switcher": picture(40, 48, square_button((178, 136, 84))),
    "bottom_btn_map": picture(64, 48, square_button(YELLOW), mark(t.map_, share=0.84)),
    "bottom_cell": picture(44, 44, cell()),
    "bottom_slider": picture(18, 48, handle),
    **{f"button_{'I' * count}_{state}selected": picture(24, 20, roman(count, not state))
       for count in (1, 2) for state in ("", "un")},
}

BAG = {
    "bottom_btn_bag": icon(48, t.backpack, share=0.84),
    "bottom_btn_bag_red": icon(48, (t.backpack, (176, 62, 48)), share=0.84),
    "bottom_btn_bag_ticker_green": picture(36, 16, counter_plate(GREEN_DARK)),
    "bottom_btn_bag_ticker_red": picture(36, 16, counter_plate(RED_DARK)),
}

BOXES = {
    "check_box_check_green": icon(26, s.check),
    "check_box_green_normal": picture(26, 26, skins.panel((232, 242, 190), GREEN_DARK, 5, sunken=True)),
    "check_box_green_pressed": picture(26, 26, skins.panel((190, 212, 130), GREEN_DARK, 5, sunken=True)),
    "check_box_yellow_normal": picture(26, 26, skins.panel(CREAM, WOOD, 5, sunken=True)),
    "check_box_yellow_pressed": picture(26, 26, skins.panel(PARCHMENT_DARK, WOOD, 5, sunken=True)),
    "tabpanel_arrow_buttonTL": picture(12, 34, lambda c: caption_end(c, left=True)),
    "tabpanel_arrow_buttonTR": picture(12, 34, lambda c: caption_end(c, left=False)),
}


def caption_end(c, left):
    """The pointed end of a caption button, in place of its round one."""
    whole = Canvas(48, 34)
    face = (238, 206, 140)
    points = [(0, 16), (12, 0), (48, 0), (48, 32), (12, 32)]
    for inset, colour in ((0, darker(face, 0.72)), (1.4, lighter(face, 0.65)), (2.4, face)):
        whole.polygon([(x + inset * 1.3 if x < 48 else x, min(max(y, inset), 32 - inset)) for x, y in points], colour)
    whole.image = whole.image.crop((0, 0, 12 * whole.zoom, 34 * whole.zoom))
    if not left:
        whole.image = whole.image.transpose(0)
    c.add(whole)


BONUS = {
    "cellBgGreen": picture(52, 26, skins.panel((150, 184, 88), GREEN_DARK, 5, sunken=True)),
    "cellFrame": picture(60, 34, frame(GOLD, 4)),
    "currentBlock": picture(112, 88, day((250, 226, 140), GREEN_DARK)),
    "currentBlockLast": picture(112, 88, day((250, 226, 140), GREEN_DARK, last=True)),
    "nextBlock": picture(112, 88, day(PARCHMENT, WOOD_LIGHT)),
    "nextBlockLast": picture(112, 88, day(PARCHMENT, WOOD_LIGHT, last=True)),
    "prevBlock": picture(84, 88, day((190, 180, 160), IRON)),
    "prevBlockLast": picture(84, 88, day((190, 180, 160), IRON, last=True)),
    "violetRibbon": picture(260, 36, ribbon((128, 70, 168))),
}

LISTS = {f"shadow_{side}": picture(*size, fade(side)) for side, size in
         {"bottom": (64, 12), "top": (64, 12), "left": (12, 64), "right": (12, 64)}.items()}

LOADER = {
    "loader_empty": picture(48, 48, hoop(WOOD_LIGHT, 5)),
    "loader_gear": picture(72, 72, cogwheel),
    "loader_small_back": picture(64, 64, cogwheel),
    "loader_small_center": picture(28, 28, round_button(WOOD), mark(s.hourglass, share=0.66)),
    "loader_top": icon(48, s.hourglass, share=0.6),
}

LOCATION = {
    "bossRing": picture(60, 30, ground_ring(RED)),
    "botSelector": picture(60, 30, ground_ring(GOLD_LIGHT)),
    "eliteRing": picture(60, 30, ground_ring(VIOLET)),
    "npcRing": picture(60, 30, ground_ring(GREEN)),
    "monster_back": picture(300, 80, plaque(PARCHMENT, WOOD, 10)),
    "monster_hp": picture(64, 18, counter_plate(RED_DARK), mark(t.heart, x=0.14, share=0.8)),
    "monster_info": icon(32, (s.label, "i", WHITE, 28), on=round_button(BLUE)),
}

MENU_SIGNS = {"Auction": t.gavel, "Clans": t.banner, "Collections": t.jar, "Profession": t.anvil, "Quests": t.scroll,
              "Rating": t.cup_of_victory, "Reputation": t.medal, "Shop": t.scales, "Spellbook": t.book}
MENU = {
    **{f"Button{name}": picture(64, 56, square_button(YELLOW), mark(sign, share=0.82, y=0.47))
       for name, sign in MENU_SIGNS.items()},
    "main_scroll_btn": picture(64, 24, square_button((178, 136, 84)),
                               mark((s.triangle, 90, CREAM), share=0.7, y=0.45)),
}

TELEPORT = {
    "back_teleport": picture(250, 176, plaque(PARCHMENT_LIGHT, WOOD, 8)),
    "back_teleport_arrow_right": picture(18, 28, pointer([(0, 2), (17, 14), (0, 26)], WOOD)),
    "back_teleport_arrow_up": picture(28, 18, pointer([(2, 18), (14, 1), (26, 18)], WOOD)),
}

STORE = {
    "best_buy": picture(60, 34, ribbon(RED, 5)),
    "holder": picture(60, 16, skins.plain(PARCHMENT_LIGHT)),  # hides the end of a long text
    "item_back": picture(210, 200, skins.panel(PARCHMENT_LIGHT, WOOD, 8)),
    "type_normal": picture(204, 56, skins.button(YELLOW)),
    "type_select": picture(204, 56, skins.button(LIME, pressed=True)),
}


TOP = {
    "avatarCircle1": picture(86, 86, hoop(GOLD, 9, WOOD_DARK)),
    "avatar_mask": picture(70, 70, disc(WHITE)),
    "back_level": picture(32, 32, round_button(VIOLET)),
    "back_rank1": picture(32, 32, round_button(RED)),
    "back_rank2": picture(32, 32, round_button(BLUE)),
    "bar_left": picture(300, 108, hero_board()),
    "bar_right": picture(300, 108, hero_board(mirrored=True)),
    "btn_bank": picture(96, 40, square_button((52, 78, 118)), mark((t.gem, CYAN), x=0.2, share=0.62)),
    "btn_fights": picture(110, 40, square_button(YELLOW)),
    "btn_logout": icon(40, t.door, on=square_button((178, 136, 84))),
    "btn_portal": icon(40, t.portal, on=square_button((178, 136, 84))),
    "btn_settings": icon(40, s.gear, on=square_button((178, 136, 84))),
    "btn_top_fight_active": picture(110, 44, square_button((150, 184, 88)), mark(t.swords, x=0.17, share=0.6)),
    "btn_top_fight_flash": picture(110, 44, square_button((204, 96, 56)), mark(t.swords, x=0.17, share=0.6)),
    "buf_arrow0": picture(16, 32, pointer([(2, 16), (13, 4), (13, 28)], STEEL)),
    "buf_arrow1": picture(16, 32, pointer([(2, 16), (13, 4), (13, 28)], GOLD)),
    "buff_frame": picture(32, 32, frame(GOLD, 3, 5)),
    "hint_top_fight": picture(120, 40, balloon(WOOD_DARK, "up", GOLD)),
    "monster_boss": picture(108, 108, monster_frame(RED, 12)),
    "monster_elite": picture(108, 108, monster_frame(VIOLET, 6)),
    "monster_normal": picture(96, 96, monster_frame(STEEL)),
    "mount_bar": picture(180, 48, mount_board),
    "questionOrange": icon(24, (s.question, ORANGE)),
    "questionPurple": icon(24, (s.question, VIOLET)),
    "right_wing": picture(250, 56, wing),
    "top_plus_blue": icon(28, (s.plus, WHITE), on=round_button(BLUE), share=0.62),
    "top_plus_green": icon(28, (s.plus, WHITE), on=round_button(GREEN), share=0.62),
    "vurodu_back": picture(84, 84, hoop(WOOD, 12, WOOD_DARK)),
    "vurodu_circle": picture(86, 86, hoop(GOLD_DARK, 4)),
}

OTHERS = {
    "follow/taskPanelCenter": picture(8, 40, message_end(last=False)),
    "follow/taskPanelRight": picture(12, 40, message_end(last=True)),
    "alone16": picture(260, 40, ribbon((176, 120, 62))),
    "bagtile": picture(60, 60, cell()),
    "book/bookLockedCellBg": picture(60, 60, cell((110, 106, 102)), mark((s.lock, STEEL), share=0.62)),
    "notification/close_button": icon(36, (s.cross, CREAM), on=square_button((196, 78, 56)), share=0.62),
    "onlineBonus/chestClosed": picture(104, 70, mark(t.chest, y=0.4, share=0.8), label),
    "onlineBonus/chestOpened": picture(104, 70, glow(GOLD_LIGHT), mark((t.chest, True), y=0.4, share=0.8), label),
    "panels/ActionsMenuTriangle": picture(20, 32, pointer([(18.5, 16), (0, 2), (0, 30)], PARCHMENT_LIGHT)),
    "progressbars/bookProgressBarBigDecorRight": picture(28, 28, pages),
    "quests/cellSelectedFrame": picture(60, 60, frame(GREEN, 4)),
    "quests/questItemBack": picture(208, 72, skins.panel(PARCHMENT_LIGHT, WOOD, 6)),
    "quests/ribbonOrange": picture(400, 48, ribbon((222, 124, 44))),
    "quests/ribbonWideRed": picture(735, 70, ribbon((166, 42, 34), 22)),
    "scroll/scroll_button": picture(40, 40, square_button(YELLOW)),
    "scroll/scroll_button_small": picture(34, 34, square_button(YELLOW)),
    "scroll/scroll_left": picture(16, 18, pointer([(2, 9), (14, 2), (14, 16)], WOOD)),
    **{f"tabpanel/big_button_scroll_{side}{state}": picture(44, 46, *scroll_arrow(degrees, bool(state)))
       for side, degrees in (("left", 180), ("right", 0)) for state in ("", "_active")},
    "windows/close_button": icon(36, (s.cross, CREAM), on=square_button((196, 78, 56)), share=0.62),
    "windows/help_button": icon(36, (s.question, CREAM), on=square_button((86, 136, 190)), share=0.66),
    "chat/buttons/chatBgPanel": picture(64, 42, skins.strip((214, 178, 112), line_below=False)),
}

FOLDERS = {"auction/": AUCTION, "bank/": BANK, "bottom/": BOTTOM, "bagbutton/": BAG, "buttons/": BOXES,
           "dailybonus/": BONUS, "listpanel/": LISTS, "loader/": LOADER, "location/": LOCATION, "main_menu/": MENU,
           "map/": TELEPORT, "store/": STORE, "toppanel/": TOP, "": OTHERS}
PICTURES = {folder + name: recipe for folder, pictures in FOLDERS.items() for name, recipe in pictures.items()}
