// The panel's parts and the room that it takes.
#include "game/chat/chat_panel.h"

#include <algorithm>
#include <ctime>
#include <utility>

#include "game/app/shortcuts.h"
#include "game/app/vesko_platforms.h"
#include "game/app/world.h"
#include "game/chat/chat_users_data.h"
#include "game/chat/players/chat_settings_frame.h"
#include "game/chat/players/chat_user_actions.h"
#include "game/chat/tabs/channel_tab_panel.h"
#include "game/core/events.h"
#include "game/core/format.h"
#include "game/core/services.h"
#include "game/events/records/player_data.h"
#include "game/fight/fight_model.h"
#include "game/gui/dialogs/popup.h"
#include "game/gui/entry/text_edit.h"
#include "game/gui/kit/parts.h"
#include "game/gui/text/list_view_rich_text_view.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/separator.h"
#include "game/gui/widgets/set_button.h"
#include "game/gui/widgets/sprite_button.h"
#include "game/model/user_vo.h"
#include "game/screens/main/hud/bottom_panel.h"
#include "game/screens/main/main_gui.h"
#include "game/screens/main/main_gui_event_id.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;
using Window = MainGUI::Window;

namespace {

constexpr int LeastHeight = 42, UsersWidth = 305, TabsLeft = 45, Line = 44;
constexpr int TabsHang = 8;  // over what is below them
constexpr int UnknownKeyboard = 352;
constexpr float ClockPeriod = 2;

GUISeparator* verticalLine() {
    return GUISeparator::createWithImage("static/data/gui/separators/vertical_yellow.png", 0, true);
}

}  // namespace

GUIChatPanel::GUIChatPanel(int width)
    : GUIFrame(width, LeastHeight),
      tabsBackground(GUIFrame::frame(
          width, GUISprite::spriteWithName("static/data/gui/chatTabsBackground.png")->getHeight())),
      usersTabs(GUITabPanel::tabPanelSmall(-1)),
      messageList(GUIListView::listView({0, 0}, {0, 0})),
      leftSeparator(verticalLine()),
      rightSeparator(verticalLine()),
      chatMinHeight(LeastHeight),
      chatMaxHeight(400) {
    setIsTransparent(false);
    addTileset(Tileset::tilesetWithBody(0, "static/data/gui/chatMainBg.png"));
    tabsBackground->addTileset(Tileset::tilesetWithTitle(0, "static/data/gui/chatTabsBackgroundLeft.png",
                                                         "static/data/gui/chatTabsBackground.png",
                                                         "static/data/gui/chatTabsBackgroundRight.png"));
    channelTabs = GUIChannelTabPanel::channelTabPanelSmall(width / 2);
    channelTabs->setDelegate(this, 0);
    usersTabs->setDelegate(this, 0);
    createInputPanel();

    const TextDecoration style(false, Font::normal(), Brown);
    messageList->setClientMargin(2, 2, 2, 1);
    messageList->addColumn(GUIListViewColumn::column("Time", 38, new ListViewRichTextViewFactory(style)));
    messageList->addColumn(
        GUIListViewColumn::column("Message", width - 389, new ListViewRichTextViewFactory(style)));
    messageList->stickToEnd(true)->setStickAgainAtEnd(true);
    messageList->setDataSource(World::sharedInstance()->getChatMessageData());
    World::sharedInstance()->getChatMessageData()->setDelegate(this, getWeak());

    addWidget(messageList)
        ->addWidget(tabsBackground, 1)
        ->addWidget(channelTabs, 2)
        ->addWidget(usersTabs, 2)
        ->addWidget(leftSeparator, 5)
        ->addWidget(rightSeparator, 5);
    addUsersTab(TRANSLATE("Рядом"), GUIChatUsersList::Near);
    addUsersTab(TRANSLATE("Друзья"), GUIChatUsersList::Friends);
    addUsersTab(TRANSLATE("Рейд"), GUIChatUsersList::Raid);
    addUsersTab(TRANSLATE("Группа"), GUIChatUsersList::Party);
    usersTabs->selectFirstTab();

    news.onNews = [this](Evt evt, const EventParams& params) {
        if (evt == EvtUserLevelChanged && eventParam<bool>(params, "levelUp")) onUserLevelUp();
        if (evt == EvtCustomSettingsLoaded) onUserCustomData(eventParam<std::string>(params, "key"));
        if (evt == EvtUserModeChanged) onUserMode();
        if (evt == EvtFightStateSet) createTeamTab();
        if (evt == EvtFightFinishCmd) removeTeamTab();
        if (evt == EvtGameEntered && !isInTeamBattle()) removeTeamTab();  // it ended without him
    };
    for (const Evt evt : {EvtUserLevelChanged, EvtCustomSettingsLoaded, EvtUserModeChanged, EvtGameEntered})
        Model::sharedInstance()->addEventListener(evt, news.weakFromThis());
    for (const Evt evt : {EvtFightStateSet, EvtFightFinishCmd})
        FightModel::shared()->addEventListener(evt, news.weakFromThis());
    refreshChat();
}

void GUIChatPanel::createInputPanel() {
    GUISprite* const back = GUISprite::spriteWithName("static/data/gui/chat/buttons/chatBgPanel.png");
    if (back->getWidth() > 0 && back->getWidth() < getWidth())
        back->setSpriteScaleX(float(getWidth()) / float(back->getWidth()));
    inputPanel = GUIFrame::frame(getWidth(), back->getHeight());
    inputPanel->addChild(back);

    constexpr int ClockWidth = 46, CountWidth = 89, Space = 3;
    clockLabel = createLabel("", Brown, Font::normal());
    nearCountLabel = createLabel("", Brown, Font::normal());
    const auto cell = [](int width, GUILabel* label) {
        GUIFrame* const made = GUIFrame::row();
        made->setIsAutoWidth(false)->setWidth(width);
        return made->addWidget(label);
    };
    GUIFrame* const clock = cell(ClockWidth, clockLabel);
    GUIFrame* const count = cell(CountWidth, nearCountLabel);
    settingsButton =
        GUISpriteButton::buttonWithName("static/data/gui/chat/buttons/settingsButtonUnpressed.png");
    settingsButton->setDelegate(this, 0);
    minimizeButton = GUISetButton::createWithWidget(
        Gui::Default::Tileset::Button::lightYellowGradientShadowH34(), GUIFrame::frame(140, 34));
    minimizeButton->setDelegate(world().gui(), MainGuiEventId::Chat);
    minimizeIcon = GUISprite::spriteWithName("static/data/gui/chat/buttons/minimizeIcon_05.png");
    minimizeLabel = createLabel("", Brown, Font::normal());
    GUIFrame* const caption = GUIFrame::row(5);
    caption->addWidget(minimizeIcon)->addWidget(minimizeLabel);
    caption->setPosition(minimizeButton->getWidth() / 2, minimizeButton->getHeight() / 2, Place::Centre);
    minimizeButton->addChild(caption, 2);

    inputWidth = getWidth() - 5 * Space - ClockWidth - settingsButton->getWidth() - CountWidth -
                 minimizeButton->getWidth();
    channelIconsFrame = GUIFrame::row(Space);
    textEdit = GUITextEdit::textEdit({420, 28}, false, false, {false, Font::normalBold(), Brown});
    textEdit->addTileset(
        Tileset::tilesetWithPattern(2, Gui::Default::Tileset::General::panelYellowOrangeNoise()));
    textEdit->setDelegate(this, 0);
    textEdit->addChatButtons(this);
    GUIFrame* const text = GUIFrame::row(Space);
    text->addWidget(channelIconsFrame)->addWidget(textEdit);

    GUIFrame* const strip = GUIFrame::row(Space);
    strip->addWidget(clock)
        ->addWidget(text)
        ->addWidget(settingsButton)
        ->addWidget(count)
        ->addWidget(minimizeButton);
    strip->setPosition(0, inputPanel->getHeight() / 2, Place::Left | Place::CentreY);
    inputPanel->addWidget(strip, 2);
    addWidget(inputPanel, 50);
    refreshChannelCircles();
}

// The room that it takes

void GUIChatPanel::setChatHeights(int least, int most) {
    chatMinHeight = std::max(least, LeastHeight);
    chatMaxHeight = std::max(most, chatMinHeight);
    refreshChat();
}

bool GUIChatPanel::isChatOpen() const { return chatOpen || textEdit->getIsAttached(); }

/// What can't be touched isn't offered.
void GUIChatPanel::setCanMinimize(bool can) {
    minimizeButton->setIsEnabled(can);
    minimizeButton->setIsHidden(!can);
}

void GUIChatPanel::openChat() {
    textEdit->detachWithIME();
    textEdit->setWString(textEdit->getWString());  // in place of a notice
    if (!std::exchange(chatOpen, true)) zWhileClosed = z();
    if (getParentFrame()) getParentFrame()->moveWidgetOnTop(this);
    refreshChat();
}

void GUIChatPanel::closeChat() {
    textEdit->detachWithIME();
    if (std::exchange(chatOpen, false) && parent())
        parent()->setChildZ(this, zWhileClosed);  // a trade has stayed open behind it
    closePopups();
    refreshChat();
}

void GUIChatPanel::refreshChat() {
    int keyboard = 0, height = chatOpen ? chatMaxHeight : chatMinHeight;
    if (textEdit->getIsAttached()) {
        keyboard = world().gui()->getHeight() - VeskoPlatforms::getVisibleHeight();
        if (keyboard < 1 || keyboard >= world().gui()->getHeight()) keyboard = UnknownKeyboard;
        height = std::min(keyboard + chatMaxHeight - (world().gui()->isFightMode() ? 40 : 90),
                          world().gui()->getHeight());
    }
    setHeight(height);
    inputPanel->setPosition(0, keyboard, Place::BottomLeft);

    const int bottom = keyboard + inputPanel->getHeight();
    const int room = height - bottom - 10 - tabsBackground->getHeight();
    for (GUIWidget* const part : std::initializer_list<GUIWidget*>{
             tabsBackground, channelTabs, usersTabs, messageList, leftSeparator, rightSeparator})
        part->setIsVisible(room > 0);
    for (const auto& [type, list] : usersLists) {
        list->setIsVisible(room > 0 && type == currentUsersTab);
        list->setPosition(getWidth() - UsersWidth, bottom, Place::BottomLeft);
        list->setWidthAndHeight(UsersWidth, std::max(room - TabsHang, 0));
    }
    messageList->setPosition(8, bottom, Place::BottomLeft);
    messageList->setWidthAndHeight(getWidth() - 335, std::max(room - TabsHang, 0));
    leftSeparator->setPosition(Line, bottom, Place::BottomLeft);
    rightSeparator->setPosition(getWidth() - UsersWidth, bottom, Place::BottomLeft);
    for (GUISeparator* const line : {leftSeparator, rightSeparator})
        line->setSeparatorLength(std::max(room, 1));
    tabsBackground->setPosition(0, height - 10, Place::Left | Place::Top);
    channelTabs->setPosition(TabsLeft, height - 18, Place::Left | Place::Top);
    usersTabs->setPosition(getWidth() - 5, height - 18, Place::Right | Place::Top);
    channelTabs->setWidth(getWidth() - TabsLeft - usersTabs->getWidth() - 15);
    placeBars();
    updateMinimizeButton();
    placePicker();
}

void GUIChatPanel::placeBars() const {
    const int top = getHeight() - (world().gui()->isFightMode() ? 10 : 4);
    GUIBottomPanel* const bar = world().gui()->getBottomPanel();
    if (!bar) return;
    bar->setPosition(bar->getLeft(), top, Place::BottomLeft);
    if (GUIWidget* const icon = world().gui()->window(Window::ChestBonusIcon))
        icon->setPosition(getWidth() - 100, top + 4 + bar->getHeight(), Place::Right | Place::Bottom);
    if (GUIWidget* const links = world().gui()->window(Window::AreaLinks))
        links->setPosition(getWidth() / 2, top + 2 + bar->getFullHeight(), Place::CentreX | Place::Bottom);
    world().gui()->updateNotificationItemsFramePosition();
}

void GUIChatPanel::updateMinimizeButton() {
    const bool isSmall = getHeight() <= chatMinHeight;
    minimizeLabel->setString(isSmall ? TRANSLATE("Развернуть") : TRANSLATE("Свернуть"));
    minimizeIcon->setSpriteScaleY(isSmall ? -1 : 1);
}

/// Before the player types, the screen is cleared for him; a fight places its own things.
static void showBars(bool show) {
    if (world().gui()->isFightMode()) return;
    const auto place = [=](Window name) {
        if (GUIWidget* const bar = world().gui()->window(name)) show ? bar->open() : bar->close();
    };
    for (const Window name : {Window::AreaLinks, Window::ButtonPanel, Window::TaskList}) place(name);
    if (World::sharedInstance()->user()->onlineBonus.time > 0) place(Window::ChestBonusIcon);
}

void GUIChatPanel::onTextEditKeyboardOpen() {
    zBeforeTyping = z();
    if (getParentFrame()) getParentFrame()->moveWidgetOnTop(this);
    textEdit->setClearOnNextKey(false);
    textEdit->setWString(textEdit->getWString());  // in place of a notice
    channelTabs->setPlusEnabled(false);
    showBars(false);
    refreshChat();
}

void GUIChatPanel::onTextEditKeyboardClose() {
    if (parent()) parent()->setChildZ(this, zBeforeTyping);  // an open window is in front again
    channelTabs->setPlusEnabled(true);
    showBars(true);
    closePopups();
    refreshChat();
}

/// What stands beside the chat's parts leaves with them.
void GUIChatPanel::closePopups() const {
    for (const Window name : {Window::TabSettingsPopup, Window::ChatFilterPopup, Window::ChatLangsPopup})
        if (GUIWidget* const popup = world().gui()->window(name)) popup->close();
    for (const auto& [type, list] : usersLists) list->selectUser(nullptr);
}

/// The system can hide the keyboard by itself.
void GUIChatPanel::watchKeyboard() {
    if (!textEdit->getIsAttached()) {
        visibleHeight = 0;
        return;
    }
    const int height = VeskoPlatforms::getVisibleHeight();
    if (height == visibleHeight) return;
    const bool isHidden = height > visibleHeight && visibleHeight > 0;
    visibleHeight = height;
    isHidden ? textEdit->detachWithIME() : refreshChat();
}

void GUIChatPanel::update(float dt) {
    clockTimer -= dt;
    if (clockTimer < 0) {
        clockTimer = ClockPeriod;
        const std::time_t now = engine::timeOfDay().seconds + World::sharedInstance()->getTimezoneOffset();
        std::tm time{};
        gmtime_r(&now, &time);
        clockLabel->setString(Vesko::format("%02i:%02i", time.tm_hour, time.tm_min));
    }
    if (std::exchange(channelsStale, false)) checkChannels();
    watchKeyboard();
    // Before the rows tell of themselves: they have moved up.
    if (std::exchange(messagesStale, false)) messageList->refresh();
    GUIFrame::update(dt);
}

void GUIChatPanel::setFightMode(bool) {
    closePopups();
    refreshChat();
}

// The players

void GUIChatPanel::addUsersTab(const std::string& title, int type) {
    auto* const list = GUIChatUsersList::usersListView(GUIChatUsersList::TabType(type));
    list->addMenuExtension(new ChatUserActions);
    usersLists[type] = list;
    addWidget(list, 3);
    usersTabs->addTab(createLabel(title, {72, 45, 23}, Font::normal()), type);
}

GUIChatUsersList* GUIChatPanel::getUsersList(int type) const {
    const auto list = usersLists.find(type);
    return list == usersLists.end() ? nullptr : list->second;
}

void GUIChatPanel::setVisibleTabView(int type) {
    if (GUIChatUsersList* const before = getSelectedChatUsersList()) before->selectUser(nullptr);
    currentUsersTab = type;
    usersTabs->selectTabById(type);
    refreshChat();
}

void GUIChatPanel::addClanTab(bool select) {
    if (getUsersList(GUIChatUsersList::Clan)) return;
    addUsersTab(TRANSLATE("Клан"), GUIChatUsersList::Clan);
    getUsersList(GUIChatUsersList::Clan)->setFilterSettings();
    setVisibleTabView(select ? GUIChatUsersList::Clan : GUIChatUsersList::Near);
    onGroupInOut("clan", true);
}

void GUIChatPanel::removeClanTab() {
    GUIChatUsersList* const list = getUsersList(GUIChatUsersList::Clan);
    if (!list) return;
    usersTabs->removeTab(usersTabs->getTabById(GUIChatUsersList::Clan));
    usersLists.erase(GUIChatUsersList::Clan);
    list->selectUser(nullptr);
    removeWidget(list);
    setVisibleTabView(GUIChatUsersList::Near);
    onGroupInOut("clan", false);
}

void GUIChatPanel::openFilter() {
    GUIChatUsersList* const list = getSelectedChatUsersList();
    if (!list || textEdit->getIsAttached()) return;
    Gui::Popup* const popup = world().gui()->getChatFilterPopup();
    popup->open(GUIChatSettingsFrame::createFilter(list), settingsButton, Place::CentreX | Place::Bottom);
    popup->onCloseCallback = [main = world().gui()] { main->hideNumpad(); };
}

void GUIChatPanel::onNearCountChange(long count) {
    nearCountLabel->setString(TRANSLATE("Рядом") + ": " + std::to_string(count));
}

void GUIChatPanel::onWidgetAction(GUIWidget* sender, int id, int action, int param) {
    if (sender == textEdit) {
        if (action == KeyboardAttached && textEdit->getIsAttached()) onTextEditKeyboardOpen();
        if (action == KeyboardDetached && !textEdit->getIsAttached()) onTextEditKeyboardClose();
        if (action == ReturnPressed) sendTypedMessage();
    } else if (sender == usersTabs) {
        if (action == SelectionChanged) setVisibleTabView(param);
    } else if (sender == channelTabs) {
        if (action == SelectionChanged || action == TabChosenAgain) onTabTouched(action == TabChosenAgain);
    } else if (action == Click) {
        sender == settingsButton ? openFilter() : onButton(sender, id);
    }
}
