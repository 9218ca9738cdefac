/*
 * Keeps the chat's tabs in a row with the plus at the end, and turns them into the form in which
 * the user's chat settings are saved. Adding takes the plus away, appends the tab and lets
 * placePlus decide whether the plus returns. The queries go through getChannelTabs, which leaves
 * the plus out. A change of the tabs is not saved by itself: updateTabs has to be called for that.
 */
#include "game/chat/tabs/channel_tab_panel.h"

#include <algorithm>
#include <map>

#include "game/app/world.h"
#include "game/core/services.h"
#include "game/gui/kit/look.h"
#include "game/gui/widgets/sprite_button.h"
#include "game/model/user_vo.h"

namespace Skin = Gui::Default::Tileset::TabPanel;

namespace {

// Four channel tabs still leave room for the plus; with a fifth it stays away. addTab itself
// doesn't enforce the limit.
constexpr int MostTabs = 5;  // with the plus

// Shared by the panels and counted up from 1, so an id isn't used again after its tab is gone and
// doesn't meet PlusId, which is negative.
int nextTabId = 1;

GUISpriteButton* arrow(const std::string& name) {
    return GUISpriteButton::buttonWithName("static/data/gui/tabpanel/big_button_scroll_" + name + ".png");
}

}  // namespace

GUIChannelTabPanel* GUIChannelTabPanel::channelTabPanelSmall(int width) {
    return engine::create<GUIChannelTabPanel>(Skin::smallUnselected(), Skin::smallSelected(), width,
                                              arrow("left"), arrow("right"), arrow("left_active"),
                                              arrow("right_active"));
}

/// Two of one second differ, too.
std::string GUIChannelTabPanel::generateTabId(int widgetId) {
    // Second 1000 and widget 12 give "chatTab#100012".
    const auto seconds = (long long)(core::services().serverTime());
    return "chatTab#" + std::to_string(seconds) + std::to_string(widgetId);
}

GUIChatChannelTab* GUIChannelTabPanel::addTab(ChatTabData data) {
    const int id = nextTabId++;
    if (data.id.empty()) data.id = generateTabId(id);
    auto* const tab = engine::create<GUIChatChannelTab>(data);
    // The plus has to go first, or the new tab would stand behind it.
    GUITabPanel::removeTab(getTabById(PlusId));
    GUITabPanel::addTab(tab, id);
    placePlus();
    return tab;
}

void GUIChannelTabPanel::removeTab(GUIChatChannelTab* tab) {
    GUITabPanel::removeTab(tab);
    // The removal may have made room for a plus that was missing.
    placePlus();
}

void GUIChannelTabPanel::placePlus() {
    if (!getTabById(PlusId) && getTabCount() < MostTabs)
        GUITabPanel::addTab(GUISprite::spriteWithName("static/data/gui/userInfo/plus.png"), PlusId);
    // A plus made just now doesn't know that adding is barred, so the remembered state is applied
    // again.
    setPlusEnabled(plusEnabled);
}

void GUIChannelTabPanel::setPlusEnabled(bool enabled) {
    plusEnabled = enabled;
    if (GUITab* const plus = getTabById(PlusId)) plus->setIsEnabled(enabled);
}

GUIChatChannelTab* GUIChannelTabPanel::tabToChannelTab(GUITab* tab) {
    // The plus is a tab of another type, so the cast yields null for it.
    return dynamic_cast<GUIChatChannelTab*>(tab);
}

std::vector<GUIChatChannelTab*> GUIChannelTabPanel::getChannelTabs() const {
    std::vector<GUIChatChannelTab*> tabs;
    for (const auto& it : getTabs())
        if (auto* const tab = tabToChannelTab(it.get())) tabs.push_back(tab);
    return tabs;
}

int GUIChannelTabPanel::getOwnTabCount() const {
    // The game's own tabs are not counted.
    const auto isOwn = [](const GUIChatChannelTab* tab) { return !tab->data.vitualMode; };
    return int(std::ranges::count_if(getChannelTabs(), isOwn));
}

GUIChatChannelTab* GUIChannelTabPanel::tabByDataId(const std::string& id) const {
    for (GUIChatChannelTab* const tab : getChannelTabs())
        if (tab->data.id == id) return tab;
    return nullptr;
}

void GUIChannelTabPanel::checkSelectedChannels() {
    for (GUIChatChannelTab* const tab : getChannelTabs()) tab->checkSelectedChannel();
}

std::string GUIChannelTabPanel::titleFromGame(const std::string& id) {
    // An id that isn't in this table belongs to a tab the player made, and gets the name for new
    // tabs.
    static const std::map<std::string, std::string> titles = {
        {"chatTab#common", "Основной"},          {"chatTab#trade", "Торговый"},
        {"chatTab#partysearch", "Поиск группы"}, {"chatTab#clan", "Клановый"},
        {"chatTab#party", "Групповой"},          {"chatTab#raid", "Рейд"}};
    const auto title = titles.find(id);
    return title == titles.end() ? "Новая вкладка" : title->second;
}

void GUIChannelTabPanel::updateTabs() const {
    using core::Amf;
    Amf tabs(Amf::Type::Object);
    // The order counts the game's own tabs too, though they aren't saved. If one of them stands
    // first, the player's tabs are kept with 1, 2 and so on.
    long order = 0;
    for (const GUIChatChannelTab* const tab : getChannelTabs()) {
        const ChatTabData& data = tab->data;
        if (!data.vitualMode) {
            const std::string own = titleFromGame(data.id);
            // A title equal to the translation of the game's name counts as unchanged and is saved
            // in Russian. Only a title that differs is saved as it stands.
            const bool isRenamed = data.title != core::services().translate(own);
            tabs[data.id] = std::map<std::string, Amf>{
                {"id", data.id},
                {"title", isRenamed ? data.title : own},
                {"mask", data.mask},
                {"sysOff", std::vector<Amf>(data.sysOff.begin(), data.sysOff.end())},
                {"showUnread", data.showUnreadMessages},
                {"order", order}};
        }
        ++order;
    }
    World::sharedInstance()->user()->saveChatParams(tabs);
}

void GUIChannelTabPanel::setGearPressed(GUIChatChannelTab* chosen, bool pressed) {
    // The gears are hidden everywhere first, so at most the chosen tab shows one. With null none
    // is left.
    for (GUIChatChannelTab* const tab : getChannelTabs()) tab->setGearInVisible();
    if (chosen) chosen->setGearPressed(pressed);
}
