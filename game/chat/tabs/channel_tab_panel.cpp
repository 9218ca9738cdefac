#include "game/chat/tabs/channel_tab_panel.h"

#include "game/app/world.h"
#include "game/core/services.h"
#include "game/gui/kit/look.h"
#include "game/gui/widgets/sprite_button.h"
#include "game/model/user_vo.h"

namespace Skin = Gui::Default::Tileset::TabPanel;

namespace {

constexpr int MostTabs = 5;  // with the plus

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

GUIChatChannelTab* GUIChannelTabPanel::addTab(ChatTabData data) {
    const int id = nextTabId++;
    if (data.id.empty())  // two of one second differ too
        data.id =
            "chatTab#" + std::to_string((long long)(core::services().serverTime())) + std::to_string(id);
    auto* const tab = engine::create<GUIChatChannelTab>(data);
    GUITabPanel::removeTab(getTabById(PlusId));
    GUITabPanel::addTab(tab, id);
    placePlus();
    return tab;
}

void GUIChannelTabPanel::removeTab(GUIChatChannelTab* tab) {
    GUITabPanel::removeTab(tab);
    placePlus();
}

void GUIChannelTabPanel::placePlus() {
    if (getTabById(PlusId) || getTabCount() >= MostTabs) return;
    GUITabPanel::addTab(GUISprite::spriteWithName("static/data/gui/userInfo/plus.png"), PlusId);
}

GUIChatChannelTab* GUIChannelTabPanel::tabByDataId(const std::string& id) const {
    for (const auto& it : getTabs()) {
        auto* const tab = dynamic_cast<GUIChatChannelTab*>(it.get());
        if (tab && tab->data.id == id) return tab;
    }
    return nullptr;
}

GUIChatChannelTab* GUIChannelTabPanel::getCurrentTab() const {
    return dynamic_cast<GUIChatChannelTab*>(getSelectedTab());
}

void GUIChannelTabPanel::checkSelectedChannels() {
    for (const auto& it : getTabs())
        if (auto* const tab = dynamic_cast<GUIChatChannelTab*>(it.get())) tab->checkSelectedChannel();
}

void GUIChannelTabPanel::updateTabs() const {
    using core::Amf;
    Amf tabs(Amf::Type::Object);
    long order = 0;
    for (const auto& it : getTabs()) {
        const auto* const tab = dynamic_cast<GUIChatChannelTab*>(it.get());
        if (tab && !tab->data.vitualMode) {
            const ChatTabData& data = tab->data;
            tabs[data.id] = std::map<std::string, Amf>{
                {"id", data.id},
                {"title", data.title},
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
    for (const auto& it : getTabs()) {
        auto* const tab = dynamic_cast<GUIChatChannelTab*>(it.get());
        if (!tab) continue;
        tab->showGear(tab != chosen ? GUIChatChannelTab::NoGear
                      : pressed     ? GUIChatChannelTab::PressedGear
                                    : GUIChatChannelTab::NormalGear);
    }
}
