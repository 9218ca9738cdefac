"""Small pictures that stand for something: tabs, marks, actions, money, notices."""
from art import signs as s, things as t
from art.palette import (BLUE, BLUE_DARK, CREAM, CYAN, GOLD, GOLD_DARK, GREEN, IRON, ORANGE, PARCHMENT, RED, RED_DARK,
                         SILVER, STEEL, VIOLET, WHITE, WOOD_LIGHT, lighter)
from art.recipes import badge, balloon, cell, hoop, icon, picture, round_button, square_button

BRONZE = (198, 124, 66)
EXPERIENCE = (172, 110, 220)
PALE = (206, 196, 180)

DIRECTIONS = {"r": 0, "br": 45, "b": 90, "bl": 135, "l": 180, "tl": 225, "t": 270, "tr": 315}
MONEY = {"Gold": (t.coin, GOLD), "Silver": (t.coin, SILVER), "Bronze": (t.coin, BRONZE), "Real": (t.gem, CYAN)}

# What a quest or a person has to say: for each name of the enumeration "questStatus"
QUEST_STATUS = {
    "available": ((s.exclamation, GOLD),),
    "availableReusable": ((s.exclamation, BLUE),),
    "availableTalk": (s.bubble,),
    "active": ((s.question, PALE),),
    "goalReached": ((s.question, GOLD),),
    "goalReachedReusable": ((s.question, BLUE),),
    "inFight": (t.swords,),
}

ICONS = {
    **{f"arr{name}": icon(28, (s.arrow, degrees, GREEN)) for name, degrees in DIRECTIONS.items()},
    **{f"money/money{name}": icon(16, mark) for name, mark in MONEY.items()},
    **{f"money/money{name}Big": icon(24, mark) for name, mark in MONEY.items()},
    **{name: icon(32, *marks) for name, marks in QUEST_STATUS.items()},
    "area_fights/pveIcon": icon(36, t.swords, on=round_button(RED)),
    "axe": icon(32, t.axe),
    "baloon": icon(32, s.bubble),
    "barIconCurrentFights": icon(36, t.swords),
    "barIconSettings": icon(36, s.gear),
    "bigArrowUp": icon(40, (s.arrow, 270, GREEN)),
    "bigBagActive": icon(32, t.backpack, badge(s.check)),
    "bigBagInactive": icon(32, t.backpack, faded=True),
    "bigBagLHalfActive": icon(32, t.backpack, badge((s.label, "½", GOLD, 26))),
    "bigLock": icon(32, s.lock),
    "blueExclamation": icon(32, (s.exclamation, BLUE)),
    "blueQuestion": icon(32, (s.question, BLUE)),
    "checkBigIcon": icon(32, s.check),
    "editbutton": icon(32, s.pencil),
    "expIcon": icon(16, (s.star, EXPERIENCE)),
    "expIconBig": icon(24, (s.star, EXPERIENCE)),
    "goldExclamation": icon(32, (s.exclamation, GOLD)),
    "goldQuestion": icon(32, (s.question, GOLD)),
    "heart": icon(32, t.heart),
    "honorIcon": icon(16, (t.shield, RED)),
    "honorIconBig": icon(24, (t.shield, RED)),
    "honor2Icon": icon(16, (t.shield, BLUE)),
    "honor2IconBig": icon(24, (t.shield, BLUE)),
    "icon_houses_active": icon(28, t.house),
    "icon_houses_inactive": icon(28, t.house, faded=True),
    "icon_loc_active": icon(28, t.map_),
    "icon_loc_inactive": icon(28, t.map_, faded=True),
    "icon_npc_active": icon(28, t.person),
    "icon_npc_inactive": icon(28, t.person, faded=True),
    "locBlueBuildingIcon": icon(32, (t.house, PARCHMENT, BLUE)),
    "locPortal": icon(32, t.portal),
    "locZoom": icon(32, s.magnifier),
    "openbagIcon": icon(32, t.backpack, on=square_button((240, 200, 112))),
    "openbankIcon": icon(32, t.coins, on=square_button((240, 200, 112))),
    "tabAll": icon(32, s.grid),
    "tabBookAll": icon(32, t.book),
    "tabFarmProfs": icon(32, t.sickle),
    "tabHero": icon(32, t.helmet),
    "tabInstances": icon(32, t.tower),
    "tabMounts": icon(32, t.horse),
    "tabPartyLoot": icon(32, t.chest),
    "tabPartyLootOptions": icon(32, t.chest, badge(s.gear)),
    "tabRepair": icon(32, t.hammer),
    "tabUpgrade": icon(32, (s.arrow, 270, GREEN)),
    "tabVurodu": icon(32, t.dragon),
    "teleportIcon": icon(32, t.portal, badge((s.arrow, 0, GREEN))),
    "upgradeVurodu": icon(32, t.dragon, badge((s.arrow, 270, GREEN))),
}

NOTICES = {
    "i_Looser": icon(35, t.skull),
    "i_alert2": icon(35, (s.exclamation, RED)),
    "i_attacked": icon(35, t.swords),
    "i_collections": icon(35, t.jar),
    "i_friendship": icon(35, t.handshake),
    "i_groupInvite": icon(35, t.people, badge(s.plus)),
    "i_guildInvite": icon(35, t.banner, badge(s.plus)),
    "i_heal": icon(35, t.potion),
    "i_quests": icon(35, t.scroll),
    "i_raidInvite": icon(35, (t.people, 3), badge(s.plus)),
    "i_real": icon(35, (t.gem, CYAN)),
    "i_sandclock": icon(35, s.hourglass),
    "i_trade": icon(35, t.coins),
    "i_youWin": icon(35, t.cup_of_victory),
    "iconbg": picture(40, 40, cell((196, 156, 96))),
}

ITEM_ACTIONS = {
    "buton_best": icon(28, s.star),
    "icon_all": icon(28, s.grid),
    "icon_arrow_in_yellow": icon(28, (s.arrow, 90, GOLD)),
    "icon_arrow_out_yellow": icon(28, (s.arrow, 270, GOLD)),
    "icon_bulb": icon(28, s.bulb),
    "icon_buy": icon(28, t.coins),
    "icon_cancel": icon(28, s.cross),
    "icon_coin": icon(28, t.coin),
    "icon_collection": icon(28, t.jar),
    "icon_delete": icon(28, s.trash),
    "icon_dust": icon(28, (t.heap, VIOLET)),
    "icon_enchant": icon(28, s.sparkles),
    "icon_equip": icon(28, t.helmet, badge((s.arrow, 270, GREEN))),
    "icon_like": icon(28, t.heart),
    "icon_like_yellow": icon(28, (t.heart, GOLD)),
    "icon_offauto": icon(28, (s.circling, STEEL)),
    "icon_ok_yellow": icon(28, (s.check, GOLD)),
    "icon_onauto": icon(28, s.circling),
    "icon_repair2": icon(28, t.hammer),
    "icon_unequip": icon(28, t.helmet, badge((s.arrow, 90, RED))),
    "icon_use": icon(28, t.hand),
    "icon_zoom": icon(28, s.magnifier),
}

USER_ACTIONS = {
    "attack": icon(28, t.swords),
    "heal": icon(28, t.potion),
    "icon_blood": icon(28, t.drop),
    "ignore": icon(28, s.bubble, badge(s.cross)),
    "information": icon(28, (s.disc, BLUE), (s.label, "i", WHITE, 24)),
    "inviteFriend": icon(28, t.person, badge(s.plus)),
    "inviteGroup": icon(28, t.people, badge(s.plus)),
    "inviteGuild": icon(28, t.banner, badge(s.plus)),
    "inviteRaid": icon(28, (t.people, 3), badge(s.plus)),
    "leader": icon(28, t.crown),
    "new_useraction_curse2": icon(28, (t.skull, (176, 214, 128))),
    "private": icon(28, s.letter),
    "removeFriend": icon(28, t.person, badge(s.minus)),
    "removeGroup": icon(28, t.people, badge(s.minus)),
    "removeRaid": icon(28, (t.people, 3), badge(s.minus)),
    "trade": icon(28, s.exchange),
    "unignore": icon(28, s.bubble, badge(s.check)),
    "user_fight": icon(28, s.eye),
}

# What to do next: for each status of a goal's target
HINTS = {
    "mouse": t.hand,
    "move": (s.arrow, 0, GREEN),
    "talk": s.bubble,
    "use": s.gear,
    "attack": t.swords,
    "buy": t.coins,
}



def open_end(c):
    """The right end of a balloon that a text continues."""
    c.rect(c.width - 8, 0, 8, c.height, GOLD_DARK)
    c.rect(c.width - 8, 1.2, 8, c.height - 2.4, CREAM)


FOLLOW = {
    **{f"{status}ActionIcon": icon(32, mark) for status, mark in HINTS.items()},
    "actionBottom": picture(40, 56, balloon(CREAM, "down")),
    "actionLeft": picture(56, 40, balloon(CREAM, "left"), open_end),
    "actionRight": picture(56, 40, balloon(CREAM, "right")),
    "taskCompleteIcon": icon(28, s.check),
    "taskFollowIcon": icon(28, s.eye),
    "taskNewIcon": icon(28, s.exclamation),
    "taskProgressIcon": icon(28, s.hourglass),
}

# A colour for each kind of quest: the names of "taskTypes"
TASK_COLOURS = {"Gold": GOLD, "Red": RED, "Green": GREEN, "Blue": BLUE, "Violet": VIOLET}

QUESTS = {
    **{f"checked{name}": icon(22, (s.check, WHITE), on=round_button(colour)) for name, colour in TASK_COLOURS.items()},
    **{f"exclamation{name}": icon(22, (s.exclamation, WHITE), on=round_button(colour))
       for name, colour in TASK_COLOURS.items()},
    **{f"eye{name}": icon(22, s.eye, on=round_button(colour)) for name, colour in TASK_COLOURS.items()},
    **{f"circleFrame{name}": picture(60, 60, hoop(colour, 6)) for name, colour in TASK_COLOURS.items()},
    **{f"circleFrameHighlight{name}": picture(60, 60, hoop(lighter(colour), 9)) for name,
       colour in TASK_COLOURS.items()},
    "eye1": icon(28, (s.eye, STEEL), faded=True),
    "eye2": icon(28, s.eye),
    "eye3": icon(28, (s.eye, GREEN)),
}

# A picture for each "iconType" of a chat channel
CHANNELS = {1: s.bubble, 2: t.map_, 3: t.coins, 4: t.banner, 5: t.people, 6: (t.people, 3), 7: t.swords, 8: t.shield,
            9: s.gear, 10: s.magnifier}

CHAT = {
    **{f"chatChannelIcon{kind}": icon(24, mark) for kind, mark in CHANNELS.items()},
    **{f"channels/chatChannelIcon{kind}": icon(28, mark) for kind, mark in CHANNELS.items()},
    **{f"channels/chatChannelIcon{kind}s": icon(28, mark, on=round_button((250, 212, 126))) for kind, mark in
       CHANNELS.items()},
    "btn_gear_normal": icon(20, s.gear),
    "btn_gear_pressed": icon(20, (s.gear, IRON)),
    "buttons/minimizeIcon_05": icon(20, (s.triangle, 90, WOOD_LIGHT)),
    "buttons/settingsButtonUnpressed": icon(34, s.gear, on=square_button((240, 200, 112))),
    "userPrivateIcon": icon(20, s.letter),
}
CHAT_SWITCHES = {"clear": s.broom, "lock": s.lock, "onlyMyMessages": t.person, "smiles": s.smile}
for name, mark in CHAT_SWITCHES.items():
    CHAT[f"buttons/{name}ButtonUnpressed"] = icon(26, mark, on=square_button((240, 200, 112)))
    CHAT[f"buttons/{name}ButtonPressed"] = icon(26, mark, on=square_button((176, 200, 96), pressed=True))

MAP = {
    "back_green": picture(32, 32, round_button(GREEN)),
    "back_grey": picture(32, 32, round_button(STEEL)),
    "back_red": picture(32, 32, round_button(RED)),
    "crystal_blue": icon(20, (t.crystal, BLUE)),
    "crystal_red": icon(20, (t.crystal, RED)),
    "crystal_violet": icon(20, (t.crystal, VIOLET)),
    "currentPoint": icon(32, (t.flag, GREEN)),
    "destinationPoint": icon(32, (t.flag, RED)),
    "exclm": icon(24, s.exclamation),
    "exclmCircle": picture(24, 24, round_button(RED)),
    "flag": icon(24, (t.flag, BLUE), share=0.65),  # the name of its place stands above
    "small_bang_orange": icon(24, (s.star, ORANGE, 8, 0.6)),
    "small_time_cyan": icon(24, s.clock),
}

OTHERS = {
    "auction/numpad_v": icon(24, s.check),
    "auction/numpad_x": icon(24, s.cross),
    "bank/icon_bank1": icon(36, t.coins),
    "bank/icon_bank2": icon(36, t.chest),
    "checkbox": icon(20, s.check),
    "greenCheckCircle": icon(20, (s.check, WHITE), on=round_button(GREEN)),
    "login/checkbox": icon(20, s.check),
    "login/big_icon_brenn": icon(48, t.crystal, on=round_button(BLUE_DARK)),
    "login/big_icon_korim": icon(48, t.flame, on=round_button(RED_DARK)),
    "moneyAwardIcon": icon(56, t.coins),
    "slots/bigQuestionIcon": icon(32, (s.question, CREAM)),
    "slots/smallQuestionIcon": icon(24, (s.question, CREAM)),
    "iteminfo/meta": icon(24, (t.gem, VIOLET)),
    "iteminfo/meta_slot": picture(24, 24, hoop(GOLD_DARK, 4, (74, 54, 40))),
}

FOLDERS = {"icons/": ICONS, "icons/notification/": NOTICES, "iteminfo/buttons/": ITEM_ACTIONS,
           "user_menu/": USER_ACTIONS, "follow/": FOLLOW, "quests/": QUESTS, "chat/": CHAT, "map/": MAP, "": OTHERS}
PICTURES = {folder + name: recipe for folder, pictures in FOLDERS.items() for name, recipe in pictures.items()}
