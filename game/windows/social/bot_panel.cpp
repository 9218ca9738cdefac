#include "game/windows/social/bot_panel.h"

#include <GLES/gl.h>

#include <algorithm>
#include <cmath>

#include "engine/texture.h"
#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/area/map/bot_object.h"
#include "game/area/screen/main_area.h"
#include "game/area/screen/main_area_frame.h"
#include "game/core/format.h"
#include "game/core/services.h"
#include "game/core/settings.h"
#include "game/data/areas.h"
#include "game/data/bots.h"
#include "game/data/game_settings.h"
#include "game/data/interface.h"
#include "game/data/levels.h"
#include "game/gui/dialogs/message_windows.h"
#include "game/gui/kit/parts.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"
#include "game/screens/main/chat_view.h"
#include "game/screens/main/hud/battle_button.h"
#include "game/screens/main/hud/button_panel.h"
#include "game/screens/main/hud/top_panel.h"
#include "game/screens/main/main_gui.h"

namespace Request = Vesko::Network::Default::Request;
namespace Font = Gui::Default::Font;
using namespace Gui::Kit;

namespace {

enum Id { Portrait, Info, Attack, Kill };

constexpr float LongestWait = 1;  // for a portrait, in seconds
constexpr int Dimmed = 140;
constexpr int Overlap = 25;  // of portrait and background
constexpr int TextWidth = 215;
const std::string Pictures = "static/data/gui/toppanel/";

GUIFrame* createRedButton(int width) {
    Tileset* const skin = Tileset::tilesetWithPattern(0, Gui::Default::Tileset::Button::redShadowH32());
    GUIFrame* const button = GUIFrame::frame(width, skin->getTilesetHeight());
    button->setLayoutAnchor(Place::Centre)->setLayout(GUIFrame::Column);
    button->addTileset(skin);
    return button;
}

void setUsable(GUIFrame* button, bool usable) {
    button->setIsEnabled(usable);
    button->getTileset(0)->setOpacity(usable ? 255 : Dimmed);
}

/// The menu and the bubble of the battle button make room.
void makeRoom(bool forPanel) {
    if (GUIButtonPanel* const menu = screen().getButtonPanel()) menu->setIsShortened(forPanel);
    GUITopPanel* const top = screen().getTopPanel();
    if (top && top->getBattleButton()) top->getBattleButton()->setBubbleVisible(!forPanel);
}

}  // namespace

GUIBotPanel* GUIBotPanel::botPanel() { return engine::create<GUIBotPanel>(); }

GUIBotPanel::GUIBotPanel() {
    setIsMoveTopSelected(true);
    setIsTransparent(false);
    const GUISprite* const back = GUISprite::spriteWithName("static/data/gui/location/monster_back.png");
    const GUISprite* const ring = GUISprite::spriteWithName(Pictures + "monster_normal.png");
    const int height = std::max(back->getHeight(), ring->getHeight());
    const int middle = ring->getWidth() / 2;
    setWidthAndHeight(back->getWidth() + middle - Overlap, height);
    buildBack(middle - Overlap, (height - back->getHeight()) / 2);
    buildPortrait({float(middle), float(height / 2)});
    beginClosed();
}

void GUIBotPanel::buildBack(int x, int y) {
    GUISprite* const back = GUISprite::spriteWithName("static/data/gui/location/monster_back.png");
    backFrame = GUIFrame::frame(back->getWidth(), back->getHeight());
    backFrame->setPosition(x, y, Place::BottomLeft);
    backFrame->addWidget(back);
    addWidget(backFrame);

    instantKillButton = createRedButton(130);
    instantKillButton->setDelegate(this, Kill);
    attackButton = createRedButton(80);
    attackButton->setDelegate(this, Attack);
    attackButton->addWidget(GUILabel::labelWithString(TRANSLATE("Напасть"), Font::smallGradient()), 2);
    GUIFrame* const buttons = GUIFrame::row(5);
    buttons->addWidget(instantKillButton)->addWidget(attackButton);

    nameLabel = createLabel("", Brown, Font::normal());
    nameLabel->setLineSpace(-4);
    GUIFrame* const column = GUIFrame::column(10);
    column->setIsAutoWidth(false)->setWidth(TextWidth);
    column->setIsPined(true);
    column->setPosition(back->getWidth() - 7, 5, Place::Right | Place::Bottom);
    stack(column, {nameLabel, buttons});
    backFrame->addWidget(column, 1);
}

void GUIBotPanel::buildPortrait(const engine::Point& middle) {
    const auto add = [&](const std::string& picture, int x, int y, int flags, int z) {
        GUISprite* const sprite = GUISprite::spriteWithName(picture);
        sprite->setPosition(x, y, flags);
        addWidget(sprite, z);
        return sprite;
    };
    const int x = int(middle.x), y = int(middle.y);
    normalFrame = add(Pictures + "monster_normal.png", x, y, Place::Centre, 1);
    eliteFrame = add(Pictures + "monster_elite.png", x, y, Place::Centre, 1);
    bossFrame = add(Pictures + "monster_boss.png", x, y, Place::Centre, 1);

    GUISprite* const info = add("static/data/gui/location/monster_info.png", (x - Overlap) * 2 + 30,
                                getHeight() - 20, Place::Centre, 3);
    info->setDelegate(this, Info);

    hpBadge = add("static/data/gui/location/monster_hp.png", x, 12, Place::CentreX | Place::Bottom, 3);
    hpLabel = createLabel("", {255, 255, 255}, Font::smallBold());
    hpLabel->setPosition(x + hpBadge->getWidth() / 2 - 5, 12 + hpBadge->getHeight() / 2,
                         Place::Right | Place::CentreY);
    addWidget(hpLabel, 4);
}

void GUIBotPanel::placeOnScreen() {
    constexpr int FromEdge = 5, Above = 30;
    setPosition(screen().getWidth() - FromEdge, screen().getHeight() + Above - screen().getTopPanelHeight(),
                Place::Right | Place::Top);
}

// What it shows

const BotTpl* GUIBotPanel::getBotTpl() const { return world().botTpls.get(botTplId); }

const BotObject2* GUIBotPanel::Target::find() const {
    if (screen().isFightMode() || areaId != screen().getMainAreaId()) return nullptr;
    const AreaMap& map = *getMainArea()->getAreaMapIntrusivePtr();
    const BotObject2* const bot =
        areaLinkId ? map.getBotByAreaLinkId(areaLinkId, areaId) : map.getBot(botId, areaId);
    return bot && bot->GetObjectVisible() ? bot : nullptr;
}

void GUIBotPanel::openWithBotInfo(const BotObject2* bot, const engine::Point&) {
    const BotTpl* const tpl = bot ? world().botTpls.get(bot->getBotTplId()) : nullptr;
    if (!tpl) return;
    botTplId = tpl->id;
    target = {bot->getBotId(), bot->getAreaLinkId(), screen().getMainAreaId()};
    expectPanel = screen().awaitEffect();

    normalFrame->setIsVisible(tpl->areaSwfStyle.empty());
    eliteFrame->setIsVisible(tpl->areaSwfStyle == "elite");
    bossFrame->setIsVisible(tpl->areaSwfStyle == "boss");
    nameLabel->setStringWithAlign(
        bot->getLevel() ? Vesko::format("%s [%ld]", tpl->title, tpl->level) : tpl->title, TextWidth, Centre);
    hpLabel->setString(bot->getLevel() == tpl->level ? std::to_string(long(tpl->getSkill("maxHp"))) : "?");
    hpBadge->setIsVisible(tpl->infoLink.empty());
    hpLabel->setIsVisible(tpl->infoLink.empty());

    const AreaLink* const guarded = world().areaLinks.get(target.areaLinkId);
    const long home = !target.areaLinkId ? bot->getAreaId() : guarded ? guarded->getFromId() : -1;
    setUsable(attackButton, home == target.areaId);
    offerKill(*tpl);
    showPortrait(*tpl);
}

void GUIBotPanel::offerKill(const BotTpl& bot) {
    const Level* const level = world().levels.get(bot.level);
    const bool isOffered =
        bot.instantKill && level && bot.level <= long(user().getAttr("instantKillMaxLevel"));
    instantKillButton->removeAllWidgets();
    instantKillButton->setIsVisible(isOffered);
    if (!isOffered) return;
    auto* const price = GUICustomRichTextView::customRichText({});
    price->setIsAutoWidth(true)->setIsAutoHeight(true);
    price->pushDecoration(TextDecoration(false, Font::smallGradient(), {255, 255, 255}));
    price->setText(Vesko::format(TRANSLATE("Убить за") + " {MONEY %1%}", level->instantKillPrice));
    price->setIsTransparent(true);
    instantKillButton->addWidget(price, 2);
    setUsable(instantKillButton, isKillReady());
}

/// Each in a sprite of its own, so that one that comes late replaces no newer one.
void GUIBotPanel::showPortrait(const BotTpl& bot) {
    if (avatar) removeWidget(avatar);
    avatar = engine::create<GUILazySprite>();
    avatar->setPosition(normalFrame->getX(), normalFrame->getY(), Place::Centre);
    avatar->setIsVisible(false);
    addWidget(avatar, 2);
    avatar->setDelegate(this, Portrait);
    avatar->setIsTransparent(true);
    avatar->loadImage(bot.avatar);
    if (untilOpen <= 0) untilOpen = LongestWait;  // another tap doesn't begin it anew
}

void GUIBotPanel::refreshAvatar() {
    avatar->setDelegate(nullptr, 0);
    GUISprite* const mask = GUISprite::spriteWithName(Pictures + "avatar_mask.png");
    if (engine::Texture* const round = GUISprite::mergeSprites(mask, avatar, {GL_DST_ALPHA, GL_ZERO})) {
        avatar->setSpriteWithTexture(round);
        avatar->setSpriteScaleY(-1);
        avatar->setSpriteAntiAlias(true);
        avatar->setIsVisible(true);
    }
}

/// The player may be elsewhere by now.
void GUIBotPanel::openIfStillThere() {
    if (untilOpen <= 0) return;
    untilOpen = 0;
    if (!target.find()) return;
    expectPanel();
    open();
}

void GUIBotPanel::onOpen() {
    GUIFrame::onOpen();
    placeOnScreen();
    makeRoom(true);
}

void GUIBotPanel::onClose() {
    screen().unselectAreaObjects();
    makeRoom(false);
    GUIFrame::onClose();
}

bool GUIBotPanel::isKillReady() const {
    if (killing.isAwaited()) return false;
    if (user().instantKillTime == 0) return true;
    const double end = std::trunc(user().instantKillTime + double(world().settings.instantKillCooldown) + 2);
    return end - core::services().serverTime() < 1;
}

void GUIBotPanel::updateClosed(float dt) {
    if (untilOpen > 0 && untilOpen <= dt) openIfStillThere();
    untilOpen = std::max(untilOpen - dt, 0.f);
    GUIFrame::updateClosed(dt);
}

void GUIBotPanel::update(float dt) {
    updateClosed(dt);
    if (getIsOpen() && !target.find()) close();
    if (getIsOpen() && instantKillButton->getIsVisible() &&
        isKillReady() != instantKillButton->getIsEnabled())
        setUsable(instantKillButton, isKillReady());
    GUIFrame::update(dt);
}

// What the player does

void GUIBotPanel::onWidgetAction(GUIWidget* sender, int id, int action, int param) {
    if (action == ImageSet && sender == avatar) {
        if (param) refreshAvatar();
        return openIfStillThere();
    }
    if (action != Click || !getIsOpen()) return;
    if (id == Attack) askAndAttack();
    if (id == Kill) kill();
    if (id == Info) openLibrary();
}

void GUIBotPanel::askAndAttack() {
    if (!user().shouldShowAttackWarning()) return attack(target);
    auto* const text = GUICustomRichTextView::customRichText({330, 0});
    TextDecoration style(false, Font::normalBold(), Brown);
    style.horizontal = TextDecoration::Centre;
    text->pushDecoration(style);
    text->setText(
        TRANSLATE("Невысокий уровень здоровья! Восстановить его можно с помощью провианта, продаваемого в "
                  "разделе магазина «еда».\nВсе еще хотите атаковать?"));
    Gui::Message::MessageDef question;
    question.title = "Внимание";
    question.content = text;
    question.onYes = [this, whom = target] { attack(whom); };
    screen().showMsgWindow(question);
}

void GUIBotPanel::attack(const Target& whom) {
    const BotObject2* const bot = whom.find();
    if (bot && whom.areaLinkId) {
        getMainArea()->processAreaLink(whom.areaLinkId, {});
    } else if (bot) {
        const std::string& fightId = bot->getFightId();
        fightId.empty() ? Request::attackBot(whom.botId) : Request::attack(fightId, 0, 0);
        if (auto* const chat = screen().window<ChatView>(MainGUI::Window::ChatPanel)) chat->closeChat();
    }
    close();
}

/// The next one has to wait, once the server has agreed.
void GUIBotPanel::kill() {
    killing.await(Request::instantKill(botTplId), [](const Reply& reply) {
        if (reply.isAccepted()) user().instantKillTime = core::services().serverTime();
    });
    close();
}

void GUIBotPanel::openLibrary() const {
    const BotTpl* const bot = getBotTpl();
    if (!bot) return;
    const Url* const own = world().urls.get(bot->infoLink);
    const Url* const common = bot->infoLink.empty() ? world().urls.get("botInfo") : nullptr;
    const bool isFormat = common && common->url.find("%s") != std::string::npos;
    screen().showWebWindow(
        TRANSLATE("Монстры"),
        own ? own->url : Vesko::format(isFormat ? common->url : settings().monsterPage, bot->id));
}
