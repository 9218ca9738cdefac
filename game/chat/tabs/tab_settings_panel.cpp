/*
 * Lets the player edit one chat tab: its title, its channels and the kinds of system messages it
 * shows. The boxes are filled from the tab's data and kept in maps by channel bit and by message
 * code. Nothing in the tab changes until save copies the data, applies the boxes and has the chat
 * panel store the tabs. The tab may vanish while the panel is open, so a weak pointer is asked
 * before the plain one is used.
 */
#include "game/chat/tabs/tab_settings_panel.h"

#include <algorithm>
#include <set>

#include "engine/containers.h"
#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/chat/chat_panel.h"
#include "game/chat/tabs/chat_channel_tab.h"
#include "game/core/html_color.h"
#include "game/core/services.h"
#include "game/data/chat.h"
#include "game/gui/dialogs/popup.h"
#include "game/gui/entry/text_edit.h"
#include "game/gui/kit/parts.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/separator.h"
#include "game/screens/main/main_gui.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;

namespace {

constexpr int BoxWidth = 250, Space = 5;

void closeSettings() { world().gui()->getTabSettingsPopup()->close(); }

Gui::CheckButton* createBox(long icon, const std::string& text, const engine::Rgb& color, bool isChecked) {
    Gui::CheckButton* const box = Gui::Default::Button::createThinCheckboxWithImageAndText(
        "static/data/gui/chat/chatChannelIcon" + std::to_string(icon) + ".png", text, color, BoxWidth);
    box->setIsChecked(isChecked);
    return box;
}

/// Those that he may do without.
std::vector<const MsgType*> optionalKinds() {
    // These kinds get no box, and neither do the important ones. As save goes by the boxes, it
    // leaves their codes as they are.
    static const std::set<std::string> fixed = {"crime", "prof", "task", "log"};
    std::vector<const MsgType*> kinds;
    for (const auto& [code, kind] : World::sharedInstance()->msgTypes)
        if (!kind.important && !fixed.contains(kind.code)) kinds.push_back(&kind);
    // Kinds with the same order keep their places from the table.
    std::ranges::stable_sort(kinds, {}, &MsgType::order);
    return kinds;
}

}  // namespace

GUITabSettingsPanel* GUITabSettingsPanel::createTabSettingsPanel(GUIChatChannelTab* tab, bool onlyTab,
                                                                 int room) {
    return engine::create<GUITabSettingsPanel>(tab, onlyTab, room);
}

GUITabSettingsPanel::GUITabSettingsPanel(GUIChatChannelTab* tab, bool onlyTab, int room)
    : tab(tab), tabWidget(tab->getWeak()) {
    addTileset(Tileset::tilesetWithPattern(0, Gui::Default::Tileset::General::panelYellowOrangeNoise()));
    setIsAutoWidth(true)->setIsAutoHeight(true)->setClientMargin(5, 5, 5, 5);
    setLayoutAnchor(Place::Left | Place::CentreY)->setLayout(Column, Space);

    GUIListPanel* const choices = GUIListPanel::listPanel(false);
    choices->setListSpace(Space);
    choices->addListItem(createChannels(tab->data));
    choices->addListItem(createSeparator(BoxWidth));
    choices->addListItem(createKinds(tab->data));
    // The list takes its full size first, since its width sets that of the title field and the
    // least width of the button row.
    choices->resizeByContent(true, true);
    const int width = choices->getWidth();

    title = GUITextEdit::textEdit({float(width), 28}, true, false, {false, Font::largeBold(), {51, 51, 51}});
    title->addTileset(Tileset::tilesetWithRow(1, "static/data/gui/chat/chatInputLeft.png",
                                              "static/data/gui/chat/chatInputBody.png",
                                              "static/data/gui/chat/chatInputRight.png"));
    title->setWString(engine::toWide(tab->data.title));
    GUIFrame* const buttons = row(10);
    buttons->addWidget(createGreenButton(TRANSLATE("Сохранить"), [this] { save(); }))
        ->addWidget(createYellowButton(TRANSLATE("Отменить"), closeSettings));
    // The only tab gets no button to delete it.
    if (!onlyTab) buttons->addWidget(createYellowButton(TRANSLATE("Удалить"), [this] { remove(); }));
    // Auto width is switched off so that the row keeps the width given here: that of the list, or
    // its own if the buttons need more.
    buttons->setIsAutoWidth(false)->setWidth(std::max(width, buttons->getWidth()));
    GUILabel* const caption = createLabel(TRANSLATE("Название вкладки"), Brown, Font::largeBold());
    stack(this, {caption, title, choices, buttons});
    // Must come after the stacking, when the panel's height covers its parts. Only the list gives
    // way: at a height of 520 and a room of 470 it loses 50, and title and buttons stay in sight.
    choices->setHeight(choices->getHeight() - std::max(getHeight() - room, 0));
}

GUIFrame* GUITabSettingsPanel::createKinds(const ChatTabData& data) {
    const auto has = [](const std::vector<std::string>& codes, const std::string& code) {
        return std::ranges::find(codes, code) != codes.end();
    };
    GUIFrame* const boxes = column(0, Place::Left | Place::CentreY);
    int order = 0;
    for (const MsgType* const kind : optionalKinds()) {
        // A filled sysOn is a list of what to show, and anything not on it is off. When it is
        // empty, sysOff decides, and a kind it doesn't name is on.
        const bool isOn = data.sysOn.empty() ? !has(data.sysOff, kind->code) : has(data.sysOn, kind->code);
        kinds[kind->code] = createBox(1, kind->title, {44, 44, 44}, isOn);
        boxes->addWidget(kinds[kind->code], 0, order++);
    }
    return boxes;
}

GUIFrame* GUITabSettingsPanel::createChannels(const ChatTabData& data) {
    GUIFrame* const boxes = column(0, Place::Left | Place::CentreY);
    int order = 0;
    for (const ChatChannel* const channel : ChatChannels::offered()) {
        // The box is kept under the channel's bit, with which save changes the mask.
        channels[channel->bit] = createBox(channel->iconType, channel->title, HtmlColor(channel->textColor),
                                           (channel->bit & data.mask) == channel->bit);
        boxes->addWidget(channels[channel->bit], 0, order++);
    }
    return boxes;
}

void GUITabSettingsPanel::update(float dt) {
    GUIFrame::update(dt);
    // The tab can be removed from elsewhere, and then there is nothing left to edit.
    if (tabWidget.expired()) closeSettings();
}

void GUITabSettingsPanel::save() {
    if (tabWidget.expired()) return;
    // It works on a copy, so fields without a control here, such as the id, come through
    // unchanged.
    ChatTabData data = tab->data;
    data.title = engine::toUtf8(title->getWString());
    for (const auto& [bit, box] : channels) {
        // Only bits that have a box are touched. If the mask is 12, bit 8 isn't offered now and
        // box 4 is unchecked, 8 remains, so a closed channel is still in the tab when it opens
        // again.
        data.mask &= ~bit;
        if (box->getIsChecked()) data.mask |= bit;
    }
    for (const auto& [code, box] : kinds) {
        // The code is taken out first, so it can't stand in the list twice after repeated saving.
        std::erase(data.sysOff, code);
        if (!box->getIsChecked()) data.sysOff.push_back(code);
    }
    data.sysOn.clear();  // now the other list tells it all
    tab->setData(data);
    // The panel stores the tabs only after the tab has its new data.
    world().gui()->getChatPanel()->saveChannelTabs();
    closeSettings();
}

void GUITabSettingsPanel::remove() {
    // After this call the tab may be gone, so nothing below uses it. The popup closes even if the
    // tab had vanished before.
    if (!tabWidget.expired()) world().gui()->getChatPanel()->removeChannelTab(tab);
    closeSettings();
}
