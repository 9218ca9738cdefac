#pragma once

/// The ids under which widgets report their clicks to the main screen, and the tags of the buttons of alerts.
/// Other numbers are free for buttons that only close their alert.
namespace MainGuiEventId {

enum MainGuiEventIdEnum {
    Bag = -1,
    Book = -2,
    Quests = -3,
    Store = -4,
    Hero = -5,
    Chat = -8,
    Auction = -11,
    Collections = -12,
    Arena = -13,
    Map = -14,
    Professions = -15,
    LeftSlider = -29,
    RightSlider = -30,
    Vurodu = -39,
    SwitchBelt = -47,
    Bank = -63,
    RealMoney = -64,
    GameMoney = -65,
    Reconnect = -66,
    Reputations = -67,
    CloseLevelup = -114,
    AreaFights = -133,
    Mounts = -140,
    Settings = -150,
    Relogin = -151,
    Clans = -163,
    Ratings = -164,
};

}  // namespace MainGuiEventId
