/*
 * Shows one player, either as a fixed-size row of a list or as a free frame that fits its content.
 * The user's data and the widgets live apart: onLoad builds the widgets from the data, onUnload
 * drops them, and a hidden row does without them. A null content means that nothing is built, and
 * the other methods go by that. Clicks on a row select it through the parent list or attack the
 * player.
 */
#include "game/chat/players/chat_user.h"

#include <tuple>

#include "game/app/world.h"
#include "game/chat/players/chat_users_list.h"
#include "game/core/faction.h"
#include "game/core/image.h"
#include "game/core/services.h"
#include "game/data/item_classes.h"
#include "game/data/levels.h"
#include "game/fight/fight_model.h"
#include "game/gui/dialogs/alert.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"
#include "game/screens/main/main_gui.h"

namespace {

constexpr int Width = 300, Height = 50;
constexpr int Dimmed = 60;  // of 255
// Ranks up to this one get no icon: rank 3 shows none, rank 4 does.
constexpr long LastCommonRank = 3;

const std::string Icons = "static/data/gui/user_menu/";

// The fields that decide whether the widgets must be rebuilt. A new field that is drawn belongs
// here too, or its change wouldn't show. The tuple holds references, so compare it while both
// users exist.
auto lookOf(const BaseUser& user) {
    return std::tie(user.nick, user.level, user.kind, user.trend, user.rank, user.rank2, user.clan.icon,
                    user.injured, user.leader, user.online);
}

std::string classOf(const BaseUser& user) {
    if (user.trend < 0) return TRANSLATE("Нет класса");
    const Trend* const trend = World::sharedInstance()->getTrendByCode(user.trend);
    return trend ? trend->getTitle() : "";
}

}  // namespace

GUIChatUser* GUIChatUser::chatUser(const BaseUser& user, bool listRow) {
    auto* const row = engine::create<GUIChatUser>();
    row->initWithChatUser(user, listRow);
    return row;
}

engine::Rgb GUIChatUser::colorOf(const std::string& nick, long kind) {
    if (nick == World::sharedInstance()->user()->nick) return {0, 56, 0};
    return factionColour(kind);
}

// Can be called again on an existing row. The data is always taken over, but the widgets are
// rebuilt only if the look has changed, so an unchanged row keeps its selection too.
void GUIChatUser::initWithChatUser(const BaseUser& newUser, bool isListRow) {
    const bool isSame = listRow == isListRow && lookOf(user) == lookOf(newUser);
    user = newUser;
    if (isSame) return;
    listRow = isListRow;
    // Needed before onLoad, which returns at once while content is set.
    onUnload();
    visualState = NoLook;
    // Without a nick the frame stays empty.
    if (user.nick.empty()) return;
    setIsAutoWidth(!listRow)->setIsAutoHeight(!listRow)->setLayout(Row);
    if (listRow) {
        setWidthAndHeight(Width, Height);
        visualState = NormalLook;
    }
    if (!getIsHidden()) onLoad();
}

void GUIChatUser::setIsHidden(bool hidden) {
    GUILoadableFrame::setIsHidden(hidden);
    // Only rows give up their widgets when hidden, and build them again when shown. A free frame
    // keeps its content.
    if (listRow) hidden ? onUnload() : onLoad();
}

void GUIChatUser::onUnload() {
    removeAllWidgets();
    clearTilesets();
    // The widgets have just been removed, so the pointers must not outlive them. The null also
    // lets onLoad build again.
    content = fightIcon = nullptr;
}

void GUIChatUser::onLoad() {
    if (content || user.nick.empty()) return;
    const engine::Rgb color = colorOf(user.nick, user.kind);
    GUIFrame *const left = createLeft(color), *const right = createRight(color);
    content = GUIFrame::frame();
    if (listRow) {  // a stretched row doesn't centre them
        for (GUIFrame* const group : {left, right}) {
            group->setIsAutoHeight(false);
            group->setHeight(Height);
        }
        content->setLayout(StretchRow)->setDelegate(this, 0);
    } else {
        content->setIsAutoWidth(true)->setIsAutoHeight(true)->setLayout(Row, 5);
    }
    content->addWidget(left)->addWidget(right);
    addWidget(content, 1, 10);
    // The order counts: updateContent, showFightIcon and showLook all work on content, so it has
    // to be in place first.
    updateContent();
    showFightIcon();
    showLook();
}

// What is to know of him

GUIFrame* GUIChatUser::createLeft(const engine::Rgb& color) const {
    GUIFrame* const group = GUIFrame::row(3);
    group->setClientMargin(5, 0, 0, 0);
    if (!user.clan.icon.empty()) addIcon(group, user.clan.icon, false);
    addText(group, user.nick, color);
    return group;
}

GUIFrame* GUIChatUser::createRight(const engine::Rgb& color) const {
    const World& world = *World::sharedInstance();
    GUIFrame* const group = GUIFrame::row();
    group->setClientMargin(0, 0, 15, 0);
    if (user.leader) addIcon(group, Icons + "leader.png", false);
    if (user.injured) addIcon(group, Icons + "icon_blood.png", false);
    // Unknown ranks are skipped without an icon.
    if (const Rank2* const rank = world.ranks2.get(user.rank2)) addIcon(group, rank->icon, Image::m_retina);
    const Rank* const rank = world.ranks.get(user.rank);
    if (rank && user.rank > LastCommonRank) addIcon(group, rank->icon, Image::m_retina);
    // Level 0 and trend 0 show nothing. Level 7 with a class titled Mage reads "7 (Mage)", and a
    // negative trend gives the text for no class.
    if (user.level != 0) addText(group, std::to_string(user.level), color);
    if (user.trend != 0) addText(group, " (" + classOf(user) + ")", color);
    return group;
}

void GUIChatUser::addIcon(GUIFrame* group, const std::string& path, bool retina) const {
    GUILazySprite* const icon = GUILazySprite::lazySprite(path, retina);
    if (isDimmed()) icon->setSpriteOpacity(Dimmed);
    group->addWidget(icon);
}

void GUIChatUser::addText(GUIFrame* group, const std::string& text, const engine::Rgb& color) const {
    GUILabel* const label = Gui::Kit::createLabel(text, color, Gui::Default::Font::normalBold());
    if (isDimmed()) label->setOpacity(Dimmed);
    group->addWidget(label);
}

// As a row of a list

void GUIChatUser::setVisualState(VisualState state) {
    if (state == visualState) return;
    visualState = state;
    // A row without widgets only remembers the state; onLoad draws it later.
    if (content) showLook();
}

void GUIChatUser::showLook() {
    content->setMeaning(visualState == SelectedLook);
    clearTilesets();
    // The former skin is already gone, so a free frame stays without a background.
    if (visualState == NoLook) return;
    const std::string skin =
        std::string("static/data/gui/chat/chatUser") + (visualState == SelectedLook ? "Selected" : "Item");
    addTileset(Tileset::tilesetWithRow(1, skin + "Left.png", skin + "Center.png", skin + "Right.png"));
}

void GUIChatUser::addIconFight() {
    if (!listRow || canBeAttacked) return;
    // The flag outlives the widgets: on a row that isn't loaded it is just noted, and onLoad
    // brings the icon through showFightIcon.
    canBeAttacked = true;
    showFightIcon();
}

void GUIChatUser::removeIconFight() {
    // Cleared even when no icon is built, or the next onLoad would show it again.
    canBeAttacked = false;
    if (!fightIcon) return;
    removeWidget(fightIcon);
    fightIcon = nullptr;
    updateContent();
}

void GUIChatUser::showFightIcon() {
    if (!canBeAttacked || !content) return;
    fightIcon = GUIFrame::row();
    fightIcon->setClientMargin(5, 0, 0, 0);
    fightIcon->addWidget(GUISprite::spriteWithName(Icons + "user_fight.png"));
    fightIcon->setDelegate(this, 0);
    // Comes after the icon has its sprite, because its width is taken off the content. An icon 40
    // wide leaves 260 of the 300.
    updateContent();
    addWidget(fightIcon, 1, 100);
}

/// It leaves room for the icon.
void GUIChatUser::updateContent() {
    if (listRow) content->setWidthAndHeight(Width - (fightIcon ? fightIcon->getWidth() : 0), Height);
}

void GUIChatUser::onWidgetAction(GUIWidget* sender, int, int action, int) {
    if (!listRow || action != Click) return;
    if (sender == fightIcon) return attack();
    // A click on the selected row passes null, which takes the selection away.
    if (sender == content && parentList) parentList->selectUser(visualState == SelectedLook ? nullptr : this);
}

void GUIChatUser::attack() const {
    // During a fight no request is sent, and the player gets an alert instead.
    if (!FightModel::shared()->inFight()) {
        Vesko::Network::Default::Request::attackUser(user.nick);
        return;
    }
    World::sharedInstance()->gui()->showAlert(TRANSLATE("Внимание"),
                                              TRANSLATE("Вы не можете атаковать во время боя"),
                                              {{TRANSLATE("Закрыть"), "Green"}});
}
