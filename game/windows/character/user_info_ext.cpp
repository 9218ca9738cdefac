#include "game/windows/character/user_info_ext.h"

#include <algorithm>
#include <cctype>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/faction.h"
#include "game/core/format.h"
#include "game/core/image.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/data/areas.h"
#include "game/data/bots.h"
#include "game/data/clans.h"
#include "game/data/game_settings.h"
#include "game/data/levels.h"
#include "game/gui/kit/parts.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/model/user_vo.h"
#include "game/screens/main/hud/avatar_circle.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/character/user_page.h"
#include "game/windows/character/vurodu/vurodu_page.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;

namespace {

constexpr int ClanCard = -171, ModuleWidth = 422, Dimmed = 192, NamesMargin = 20, ClanPictureRoom = 96;
constexpr engine::Rgb OnlineGreen{0, 102, 0};

const UserFullPubData& profile() { return World::sharedInstance()->user()->fullPubData; }

GUILabel* bold(const std::string& text, const engine::Rgb& color = ButtonBrown) {
    return createLabel(text, color, Font::normalBold());
}

GUILabel* dimmed(const std::string& text) {
    GUILabel* const label = bold(text);
    label->setOpacity(Dimmed);
    return label;
}

/// In large letters, on as many lines as it needs: others have chosen it.
GUILabel* createName(const std::string& name, int width, const engine::Rgb& color) {
    GUILabel* const label = GUILabel::labelWithString(name, Font::hugeBold(), width, GUIWidget::Left, true);
    label->setColor(color);
    return label;
}

GUIFrame* createCard(int width, int space) {
    GUIFrame* const card = GUIFrame::frame(width, 0);
    card->setIsAutoHeight(true)->setClientMargin(10, 4, 4, 10);
    card->setLayoutAnchor(Place::Left | Place::CentreY)->setLayout(GUIFrame::Row, space);
    card->addTileset(
        Tileset::tilesetWithPattern(0, "static/data/gui/tilesets/general/frames/panel_dark_yellow_"));
    return card;
}

std::string timeSince(double time) {
    const double seconds = core::services().serverTime() - time;
    return Utils::secondsToStr(seconds > 0 ? int(std::min(seconds, 2e9)) : 0, false, 2);
}

/// For a path of the site: a name can't lead to another page of it.
std::string encoded(const std::string& text) {
    std::string result;
    for (const unsigned char byte : text) {
        const bool isPlain = byte < 128 && (std::isalnum(byte) || byte == '-' || byte == '_' || byte == '~');
        result += isPlain ? std::string(1, char(byte)) : Vesko::format("%%%02X", int(byte));
    }
    return result;
}

}  // namespace

// His hero and dragon

GUIUserInfoModule* GUIUserInfoModule::userInfoModule(int height) {
    return engine::create<GUIUserInfoModule>(height);
}

GUIUserInfoModule::GUIUserInfoModule(int height)
    : GUIUserInfoInterface(ModuleWidth, height, true),
      userPage(GUIUserPage::userPage(this, true)),
      vuroduPage(GUIVuroduPage::vuroduPage(this, true)) {
    sheet->addPageWithoutLoading(userPage);
    sheet->addPageWithoutLoading(vuroduPage);
}

GUIPropertyPage* GUIUserInfoModule::pageFor(GUIHeroWindowMode shown) const {
    return shown == GUIHeroWindowModeHero ? userPage : vuroduPage;
}

// About him

GUIUserAddPage* GUIUserAddPage::userAddPage() { return engine::create<GUIUserAddPage>(); }

GUIUserAddPage::GUIUserAddPage() : GUIPropertyPage("static/data/gui/icons/tabHero.png", false, "") {}

void GUIUserAddPage::onLoad() {
    onUnload();
    auto* const cards = GUIListPanel::listPanel(false);
    cards->setWidthAndHeight(getClientWidth(), getClientHeight());
    cards->setListMargin(10, 4, 10, 4);
    cards->setListSpace(10);
    const int width = cards->getListClientWidth();
    cards->addListItem(createPortraitCard(width));
    if (!profile().clan.title.empty()) cards->addListItem(createClanCard(width));
    cards->addListItem(createStatusCard(width));
    addWidget(cards);
}

void GUIUserAddPage::onUnload() { removeAllWidgets(); }

GUIFrame* GUIUserAddPage::createPortraitCard(int width) {
    const UserFullPubData& user = profile();
    auto* const portrait =
        GUIAvatarCircle::avatarCircle(GUISprite::spriteWithName("static/data/gui/toppanel/avatarCircle1.png"),
                                      GUIAvatarCircle::StyleBadgesRight);
    const BotTpl* const shape = world().botTpls.get(user.getBotTplId());
    if (shape) portrait->setBotAvatar(shape->avatar, user.level, user.rank);
    if (!user.getBotTplId())
        portrait->setUserAvatar(user.getLooks(), user.level, user.rank, user.gender, user.kind);

    const Rank* const rank = world().ranks.get(user.rank);
    const Template::Kind* const kind = world().kinds.get(user.kind);
    GUIFrame* const card = createCard(width, 4);
    const int room = card->getClientWidth() - portrait->getWidth() - 4 - NamesMargin;
    GUIFrame* const names = GUIFrame::column(4, Place::Left | Place::CentreY);
    names->setClientMargin(NamesMargin, 0, 0, 0);
    stack(names, {createName(user.nick, room, ButtonBrown), rank ? dimmed(rank->title) : nullptr,
                  kind ? bold(kind->title, factionColour(user.kind)) : nullptr});
    card->addWidget(portrait)->addWidget(names);
    return card;
}

GUIFrame* GUIUserAddPage::createClanCard(int width) {
    const BaseUser::Clan& clan = profile().clan;
    GUIFrame* const card = createCard(width, 20);
    const int room = card->getClientWidth() - 20 - ClanPictureRoom;
    GUIFrame* const texts = GUIFrame::column(4, Place::Left | Place::CentreY);
    stack(texts, {dimmed(TRANSLATE("Клан") + ":"), createName(clan.title, room, factionColour(clan.kind)),
                  dimmed(TRANSLATE("Уровень") + ": " + std::to_string(clan.level))});
    card->addWidget(GUILazySprite::lazySprite(clan.picture))->addWidget(texts);
    card->setDelegate(this, ClanCard);
    return card;
}

GUIFrame* GUIUserAddPage::createStatusCard(int width) {
    const UserFullPubData& user = profile();
    const Area* const area = world().areas.get(user.areaId);
    GUIFrame* const card = createCard(width, 0);
    const auto column = [&](int columnWidth, Widgets texts) {
        GUIFrame* const frame = GUIFrame::frame(columnWidth, 0);
        frame->setIsAutoHeight(true)->setLayoutAnchor(Place::BottomLeft)->setLayout(Column, 2);
        stack(frame, texts);
        card->addWidget(frame);
    };
    const int half = card->getClientWidth() / 2;
    column(half - 40, {bold(TRANSLATE("Текущий статус") + ":"), bold(TRANSLATE("Местоположение") + ":"),
                       bold(TRANSLATE("Последний вход") + ":"), bold(TRANSLATE("В игре") + ":")});
    column(
        half + 40,
        {user.online ? bold(TRANSLATE("В игре"), OnlineGreen) : bold(TRANSLATE("Вне игры"), Red),
         bold(area ? area->title : " "), bold(timeSince(user.getLastLoginTime()) + " " + TRANSLATE("назад")),
         bold(timeSince(user.getRegisterTime()))});
    return card;
}

void GUIUserAddPage::onWidgetAction(GUIWidget*, int id, int action, int) {
    const std::string& clan = profile().clan.title;
    if (id != ClanCard || action != Click || clan.empty()) return;
    World::sharedInstance()->gui()->showWebWindow(
        TRANSLATE("Клан"), Vesko::format(world().getSettings().clanInfoURI, encoded(clan)));
}

// The window

GUIUserInfoExt* GUIUserInfoExt::userInfoExt() { return engine::create<GUIUserInfoExt>(); }

GUIUserInfoExt::GUIUserInfoExt() : GUIWindow2(Big) {
    setDefaultSizeAndPlace();
    const int height = std::max(isTallScreen() ? 564 : 441, getClientHeight());
    setWidthAndHeight(getWidth(), height + getClientTop() + getClientBottom());
    setLayoutAnchor(Place::Left | Place::Top)->setLayout(Row);
    setSuperTitle(TRANSLATE("Персонаж"));
    setIsStayAlone(true);
    infoModule = GUIUserInfoModule::userInfoModule(height);
    addSheet = GUIPropertySheet::propertySheet({getClientWidth() - infoModule->getWidth() - 2, height}, true,
                                               0, getRightButtonsWidth());
    addSheet->addPageWithoutLoading(GUIUserAddPage::userAddPage());
    addSheet->getCaptionFrame()->setLayoutAnchor(Place::Centre)->setLayout(Row);
    addSheet->getCaptionFrame()->addWidget(bold(TRANSLATE("Информация")));
    addWidget(infoModule)->addWidget(addSheet);
}

void GUIUserInfoExt::onOpen() {
    GUIWindow2::onOpen();
    infoModule->setMode(GUIHeroWindowModeHero, false);
    infoModule->open();
    addSheet->load();
}

void GUIUserInfoExt::onClose() {
    GUIWindow2::onClose();
    infoModule->close();
    addSheet->unload();
    Image::removeUnusedTextures();
}
