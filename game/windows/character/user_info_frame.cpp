/*
 * Shows a character on the pages of a property sheet, under a caption built from the current mode.
 * The mode moves in two directions: a page that fills itself reports it with fromPage true, and a
 * caller that passes false makes the sheet turn to the page pageFor names. Both end in a refresh,
 * and fill then replaces the caption's name row. The player's own view adds mounts and two caption
 * buttons, whose visibility depends on the mode and which can push the name aside.
 */
#include "game/windows/character/user_info_frame.h"

#include "game/app/world.h"
#include "game/chat/players/chat_user.h"
#include "game/core/events.h"
#include "game/core/services.h"
#include "game/data/bots.h"
#include "game/gui/kit/parts.h"
#include "game/gui/tabs/property_sheet.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/set_button.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/character/mount_page.h"
#include "game/windows/character/user_page.h"
#include "game/windows/character/vurodu/vurodu_page.h"

using namespace Gui::Kit;

GUIUserInfoInterface::GUIUserInfoInterface(int width, int height, bool otherPlayer) : player(otherPlayer) {
    setWidthAndHeight(width, height);
    sheet = GUIPropertySheet::propertySheet({getClientWidth(), getClientHeight()}, true, 0, 0);
    addWidget(sheet);
    beginClosed();
    follow({EvtUserFullPubDataReply, EvtUserEntered, EvtBagChanged, EvtVuroduInfoChanged, EvtUserLevelChanged,
            EvtUserRankChanged, EvtUserTrendChanged, EvtClanChanged});
}

GUIFrame* GUIUserInfoInterface::getCaption() const { return sheet->getCaptionFrame(); }

// The mode is stored before the sheet is told, so a page that reports the same mode while being
// selected returns at once instead of going round in a circle. A page may also report another
// mode, such as NoVurodu when Vurodu was asked for, and the later one stands.
void GUIUserInfoInterface::setMode(GUIHeroWindowMode newMode, bool fromPage) {
    if (mode == newMode) return;
    mode = newMode;
    if (!fromPage) sheet->selectPage(pageFor(mode));
    refresh();
}

// The sheet loads before the base opens, and onClose undoes the two in reverse order.
void GUIUserInfoInterface::onOpen() {
    sheet->load();
    Showing::onOpen();
}

void GUIUserInfoInterface::onClose() {
    Showing::onClose();
    sheet->unload();
}

void GUIUserInfoInterface::fill() {
    if (headerRow) getCaption()->removeWidget(headerRow, true, true);
    const BaseUser user = captionUser();
    // A level of 0 means there is nothing to show but a name, so a plain label does. The widget's
    // type can differ between modes, which is why the row is replaced and not updated.
    headerRow =
        user.level ? static_cast<GUIWidget*>(GUIChatUser::chatUser(user, false)) : createLabel(user.nick);
    headerRow->setIsPined(true);
    getCaption()->addWidget(headerRow);
    // Centres the row in what the buttons leave free. With a caption 400 wide and 100 taken at the
    // left, the centre is at 250, midway between 100 and 400. The call also switches the buttons
    // for the mode, so it is needed even where it answers 0.
    headerRow->setPosition((getCaption()->getWidth() + refreshCaptionButtons()) / 2,
                           getCaption()->getHeight() / 2, Place::Centre);
}

// Only the hero has a real user to show. For mounts and dragons one is made up, with just the
// fields the caption needs, and the nick is overwritten as more becomes known.
BaseUser GUIUserInfoInterface::captionUser() const {
    if (mode == GUIHeroWindowModeHero) return player.user();
    BaseUser user;
    user.online = true;
    user.nick = TRANSLATE("Ездовые животные");
    if (mode == GUIHeroWindowModeMounts || mode == GUIHeroWindowModeNoMounts) return user;
    user.nick = TRANSLATE("Дракон");
    const VuroduVO dragon = player.vurodu();
    // Without an article there is no title or level to read, so the general word for a dragon
    // stays.
    if (!dragon.getArticle()) return user;
    user.nick = dragon.getNick().empty() ? dragon.getArticle()->title : dragon.getNick();
    user.level = dragon.getArticle()->level;
    // A trend of 0 is passed on as -1.
    user.trend = dragon.getTrend() ? dragon.getTrend() : -1;
    return user;
}

// The player's own

GUIUserInfo* GUIUserInfo::userInfo(int width, int height) {
    return engine::create<GUIUserInfo>(width, height);
}

GUIUserInfo::GUIUserInfo(int width, int height)
    : GUIUserInfoInterface(width, height, false),
      userPage(GUIUserPage::userPage(this, false)),
      vuroduPage(GUIVuroduPage::vuroduPage(this, false)),
      mountPage(GUIMountPage::mountPage(this)),
      renameButton(GUISpriteButton::buttonWithName("static/data/gui/icons/editbutton.png")),
      mountButton(GUISplitButton::splitButton(createLabel(""), GUISplitButton::NoArrows)) {
    // The pages are only registered here; loading waits for onOpen. The cast gives the list one
    // element type.
    for (GUIPropertyPage* const page : {userPage, vuroduPage, static_cast<GUIPropertyPage*>(mountPage)})
        sheet->addPageWithoutLoading(page);
    // Needs mountPage, which the initialisers have made by now, to know which text to show.
    refreshMountButton();
    const int middle = getCaption()->getHeight() / 2;
    renameButton->setPosition(20, middle + 2, Place::Left | Place::CentreY);
    mountButton->setPosition(2, middle, Place::Left | Place::CentreY);
    for (GUIWidget* const button :
         {static_cast<GUIWidget*>(renameButton), static_cast<GUIWidget*>(mountButton)}) {
        button->setIsPined(true);
        button->setIsVisible(false);
        button->setDelegate(this, 0);
        getCaption()->addWidget(button, 1);
    }
}

long GUIUserInfo::getSelectedMountId() const { return World::sharedInstance()->gui()->selectedMountId; }

// The modes with and without a dragon share a page, as do those with and without mounts; the page
// itself decides which of the two it shows.
GUIPropertyPage* GUIUserInfo::pageFor(GUIHeroWindowMode shown) const {
    switch (shown) {
        case GUIHeroWindowModeVurodu:
        case GUIHeroWindowModeNoVurodu: return vuroduPage;
        case GUIHeroWindowModeMounts:
        case GUIHeroWindowModeNoMounts: return mountPage;
        default: return userPage;
    }
}

int GUIUserInfo::refreshCaptionButtons() {
    renameButton->setIsVisible(getMode() == GUIHeroWindowModeVurodu);
    mountButton->setIsVisible(getMode() == GUIHeroWindowModeMounts);
    // Only the mount button claims room. The rename button is not counted, so a dragon's name
    // stays in the middle of the whole caption.
    return mountButton->getIsVisible() ? mountButton->getWidth() : 0;
}

/// It names what a tap shows.
void GUIUserInfo::refreshMountButton() {
    const std::string text = mountPage->getStatMode() ? TRANSLATE("Экипировка") : TRANSLATE("Характеристики");
    mountButton->initWithParams(createLabel(text, ButtonBrown, Gui::Default::Font::normalBold()),
                                GUISplitButton::NoArrows);
    // The new label can change the button's width, and the name's position depends on it.
    refresh();
}

// Both buttons report with id 0, so the sender tells them apart.
void GUIUserInfo::onWidgetAction(GUIWidget* sender, int, int action, int) {
    if (action != Click) return;
    if (sender == renameButton) World::sharedInstance()->gui()->openVuroduRenameWindow();
    if (sender == mountButton) {
        mountPage->setStatMode(!mountPage->getStatMode());
        refreshMountButton();
    }
}
