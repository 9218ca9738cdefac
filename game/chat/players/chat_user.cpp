#include "game/chat/players/chat_user.h"

#include <tuple>

#include "game/app/world.h"
#include "game/chat/players/chat_users_list.h"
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
constexpr long RedFaction = 1;
constexpr long LastCommonRank = 3;

const std::string Icons = "static/data/gui/user_menu/";

auto lookOf(const BaseUser& user) {
    return std::tie(user.nick, user.level, user.kind, user.trend, user.rank, user.rank2, user.clan.icon,
                    user.injured, user.leader, user.online);
}

}  // namespace

GUIChatUser* GUIChatUser::chatUser(const BaseUser& user, bool listRow) {
    auto* const row = engine::create<GUIChatUser>();
    row->initWithChatUser(user, listRow);
    return row;
}

GUIChatUser::GUIChatUser() : content(GUIFrame::frame()) { addWidget(content, 1, 10); }

engine::Rgb GUIChatUser::colorOf(const std::string& nick, long kind) {
    if (nick == World::sharedInstance()->user()->nick) return {0, 56, 0};
    return kind == RedFaction ? engine::Rgb{124, 57, 46} : engine::Rgb{46, 74, 124};
}

bool GUIChatUser::looksLike(const BaseUser& other) const { return lookOf(user) == lookOf(other); }

void GUIChatUser::clearChatUser() {
    content->removeAllWidgets();
    clearTilesets();
    visualState = NoLook;
}

void GUIChatUser::initWithChatUser(const BaseUser& newUser, bool isListRow) {
    user = newUser;
    listRow = isListRow;
    clearChatUser();
    if (user.nick.empty()) return;

    const World& world = *World::sharedInstance();
    const engine::Rgb color = colorOf(user.nick, user.kind);
    const bool isDimmed = listRow && !user.online;
    GUIFrame* const left = GUIFrame::row(3);
    GUIFrame* const right = GUIFrame::row();
    left->setClientMargin(5, 0, 0, 0);
    right->setClientMargin(0, 0, 15, 0);
    const auto addIcon = [&](GUIFrame* group, const std::string& path, bool retina) {
        GUILazySprite* const icon = GUILazySprite::lazySprite(path, retina);
        if (isDimmed) icon->setSpriteOpacity(Dimmed);
        group->addWidget(icon);
    };
    const auto addText = [&](GUIFrame* group, const std::string& text) {
        GUILabel* const label = Gui::Kit::createLabel(text, color, Gui::Default::Font::normalBold());
        if (isDimmed) label->setOpacity(Dimmed);
        group->addWidget(label);
    };

    if (!user.clan.icon.empty()) addIcon(left, user.clan.icon, false);
    addText(left, user.nick);
    if (user.leader) addIcon(right, Icons + "leader.png", false);
    if (user.injured) addIcon(right, Icons + "icon_blood.png", false);
    if (const Rank2* const rank = world.ranks2.get(user.rank2)) addIcon(right, rank->icon, Image::m_retina);
    const Rank* const rank = world.ranks.get(user.rank);
    if (rank && user.rank > LastCommonRank) addIcon(right, rank->icon, Image::m_retina);
    if (user.level != 0) addText(right, std::to_string(user.level));
    if (user.trend != 0) {
        const Trend* const trend = world.getTrendByCode(user.trend);
        addText(right, " (" +
                           (user.trend < 0 ? TRANSLATE("Нет класса")
                            : trend        ? trend->getTitle()
                                           : std::string()) +
                           ")");
    }
    if (listRow) {  // a stretched row doesn't centre them
        for (GUIFrame* const group : {left, right}) {
            group->setIsAutoHeight(false);
            group->setHeight(Height);
        }
    }
    content->setIsAutoWidth(!listRow)->setIsAutoHeight(!listRow);
    content->setLayout(listRow ? StretchRow : Row, listRow ? 0 : 5);
    content->addWidget(left)->addWidget(right);
    content->setDelegate(listRow ? this : nullptr, 0);

    setIsAutoWidth(!listRow)->setIsAutoHeight(true)->setLayout(Row);
    if (!listRow) return;
    setWidth(Width);
    fitContent();
    setVisualState(NormalLook);
}

void GUIChatUser::fitContent() {
    content->setWidthAndHeight(Width - (fightIcon ? fightIcon->getWidth() : 0), Height);
}

void GUIChatUser::setVisualState(VisualState state) {
    if (state == visualState) return;
    visualState = state;
    clearTilesets();
    if (state == NoLook) return;
    const std::string skin =
        std::string("static/data/gui/chat/chatUser") + (state == SelectedLook ? "Selected" : "Item");
    addTileset(Tileset::tilesetWithRow(1, skin + "Left.png", skin + "Center.png", skin + "Right.png"));
}

void GUIChatUser::addIconFight() {
    if (!listRow || fightIcon) return;
    fightIcon = GUIFrame::row();
    fightIcon->setClientMargin(5, 0, 0, 0);
    fightIcon->addWidget(GUISprite::spriteWithName(Icons + "user_fight.png"));
    fightIcon->setDelegate(this, 0);
    fitContent();
    addWidget(fightIcon, 1, 100);
}

void GUIChatUser::removeIconFight() {
    if (!fightIcon) return;
    removeWidget(fightIcon);
    fightIcon = nullptr;
    fitContent();
}

void GUIChatUser::onWidgetAction(GUIWidget* sender, int, int action, int) {
    if (!listRow || action != Click) return;
    if (sender == fightIcon) return attack();
    if (sender == content && parentList) parentList->selectUser(visualState == SelectedLook ? nullptr : this);
}

void GUIChatUser::attack() const {
    if (!FightModel::shared()->inFight()) {
        Vesko::Network::Default::Request::attackUser(user.nick);
        return;
    }
    World::sharedInstance()->gui()->showAlert(TRANSLATE("Внимание"),
                                              TRANSLATE("Вы не можете атаковать во время боя"),
                                              {{TRANSLATE("Закрыть"), "Green"}});
}
