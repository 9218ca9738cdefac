#include "game/area/travel/area_fights_dialog.h"

#include <algorithm>
#include <ranges>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/chat/players/chat_user.h"
#include "game/core/events.h"
#include "game/core/format.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/data/bots.h"
#include "game/data/spells.h"
#include "game/gui/dialogs/popup.h"
#include "game/gui/entry/text_edit.h"
#include "game/gui/kit/layout.h"
#include "game/gui/kit/look.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/gui/widgets/separator.h"
#include "game/gui/widgets/simple_gear.h"
#include "game/gui/widgets/tileset.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/social/attack_user_dialog.h"

namespace Font = Gui::Default::Font;
namespace Net = Vesko::Network::Default::Request;
namespace Skin = Gui::Default::Tileset;
using namespace Gui::Kit;

namespace {

constexpr int TeamHeight = 117, ActionsWidth = 300, HeaderHeight = 30, ShownFighters = 4;

/// As the rows of players know him. Beasts have the name of their kind.
BaseUser playerOf(const PersListItem& fighter) {
    BaseUser player;
    player.nick = fighter.nick;
    player.level = fighter.level;
    player.online = true;
    const BotTpl* const beast = World::sharedInstance()->botTpls.get(fighter.botTplId);
    if (player.nick.empty() && beast) player.nick = beast->title;
    if (fighter.bot) return player;
    player.clan = fighter.clan;
    player.kind = fighter.kind;
    player.rank = fighter.rank;
    player.rank2 = fighter.rank2;
    return player;
}

std::wstring inCapitals(const std::string& text) { return Utils::to_upper_copy(engine::toWide(text)); }

std::string durationOf(const AreaFight& fight) {
    return Utils::secondsToStr(int(core::services().serverTime() - fight.started), false, 2);
}

Gui::ThinButton* createSmallButton(const std::string& text, const Gui::Kit::Callback& onClick) {
    using namespace Gui::Default::Button::Detail;
    return createButtonFrame(thinButtonNormalTilesetPatternName(), thinButtonPressedTilesetPatternName(), 140,
                             thinButtonHeight(), 2, 0, 2, 0, Utils::to_upper_copy(text), Font::smallBold(),
                             Brown, onClick);
}

}  // namespace

GUIAreaFightsDialog* GUIAreaFightsDialog::areaFightsDialog() { return engine::create<GUIAreaFightsDialog>(); }

GUIAreaFightsDialog::GUIAreaFightsDialog()
    : Showing(Big),
      countLabel(createLabel("", Brown, Font::normalBold())),
      gear(GUISimpleGear::simpleGear()),
      list(GUIListPanel::listPanel(false)),
      rows(list) {
    setDefaultSizeAndPlace();
    setSuperTitle(TRANSLATE("Текущие бои на локации"));
    setIsStayAlone(true);
    setIsHideChat(true);
    setLayoutAnchor(Place::Top | Place::Left)->setLayout(Column);

    GUIFrame* const bar = createFilterBar();
    GUISeparator* const line = createSeparator(getClientWidth());
    list->setWidthAndHeight(getClientWidth(), getClientHeight() - 30 - bar->getHeight() - line->getHeight());
    stack(this, {bar, line, list});
    countLabel->setIsPined(true);
    addWidget(countLabel, 1);
    gear->setIsPined(true);
    gear->setPosition(getWidth() / 2, getHeight() / 2, Place::Centre);
    gear->close();
    addWidget(gear, 2);
    follow({EvtFightListReply, EvtGameEntered});
}

GUIFrame* GUIAreaFightsDialog::createFilterBar() {
    const auto createBox = [this](const std::string& text) {
        auto* const box = Gui::Default::Button::createThinCheckboxWithImageAndTextH44("", text);
        box->setDelegate(this, 0);
        return box;
    };
    showPve = createBox(TRANSLATE("Бои игроков\nс монстрами"));
    showPvp = createBox(TRANSLATE("Бои между\nигроками"));
    showClosed = createBox(TRANSLATE("Закрытые\nбои"));

    GUILabel* const caption =
        createLabel(TRANSLATE("Поиск по имени или названию боя"), Brown, Font::normalBold());
    search =
        GUITextEdit::textEdit({200, 42 - caption->getHeight()}, true, false, {false, Font::normal(), Brown});
    search->setNormalTileset(Tileset::tilesetWithPattern(0, Skin::General::panelYellow()));
    GUIFrame* const searchBlock = column(2, Place::Left | Place::CentreY);
    stack(searchBlock, {caption, search});

    GUIFrame* const bar = row(10, Place::Left | Place::CentreY);
    bar->setClientMargin(10, 10, 10, 10);
    bar->addWidget(showPve)->addWidget(showPvp)->addWidget(showClosed)->addWidget(searchBlock);
    bar->addWidget(createGreenButton(
        TRANSLATE("Обновить"), [this] { askForFights(); }, showClosed->getWidth()));
    return bar;
}

void GUIAreaFightsDialog::openWithData(bool pve, bool pvp, bool closed) {
    showPve->setIsChecked(pve);
    showPvp->setIsChecked(pvp);
    showClosed->setIsChecked(closed);
    open();
}

void GUIAreaFightsDialog::readSettings() {
    const core::Amf& saved = user().fightListSettings;
    const auto read = [&](Gui::CheckButton* box, const char* name) {
        if (const core::Amf* const value = saved.find(name)) box->setIsChecked(bool(*value));
    };
    if (!showPve->getIsChecked() && !showPvp->getIsChecked()) showPve->setIsChecked(true);
    read(showPve, "showPve");
    read(showPvp, "showPvp");
    read(showClosed, "showClosed");
}

void GUIAreaFightsDialog::saveSettings() {
    user().saveFightListSettings("showPve", showPve->getIsChecked());
    user().saveFightListSettings("showPvp", showPvp->getIsChecked());
    user().saveFightListSettings("showClosed", showClosed->getIsChecked());
}

void GUIAreaFightsDialog::onOpen() {
    readSettings();
    fights.clear();
    askForFights();
    Showing::onOpen();
}

void GUIAreaFightsDialog::askForFights() {
    Net::fightList();
    gear->open();
}

void GUIAreaFightsDialog::onNews(Evt evt, const EventParams& params) {
    if (evt == EvtGameEntered) {  // a question from before is never answered
        if (getIsOpen() && gear->getIsOpen()) askForFights();
        return;
    }
    fights = eventParam<AmfMap<AreaFight>>(params, "fights");
    isNew = true;
    gear->close();
}

void GUIAreaFightsDialog::fill() {
    rows.show(
        fights,
        [this](const AreaFight& fight, GUIFightListItem* row) -> GUIFightListItem* {
            if (!applyFilter(fight)) return nullptr;
            const bool isFresh = !row;
            if (!row) row = engine::create<GUIFightListItem>(list->getListClientWidth());
            if (isFresh || isNew) row->show(fight);
            return row;
        },
        [](const AreaFight& a, const AreaFight& b) { return a.started < b.started; });
    isNew = false;

    const int count = int(rows.size()), middle = getClientLeft() + getClientWidth() / 2;
    countLabel->setIsVisible(!gear->getIsOpen());
    if (count) {
        countLabel->setString(TRANSLATE("Сражений на локации с учётом фильтра") + ": " +
                              std::to_string(count));
        countLabel->setPosition(middle, getClientBottom() + 10, Place::CentreX | Place::Bottom);
    } else {
        countLabel->setString(TRANSLATE("Сражений на локации с учётом фильтра нет"));
        countLabel->setPosition(middle, getClientBottom() + getClientHeight() / 2, Place::Centre);
    }
}

bool GUIAreaFightsDialog::applyFilter(const AreaFight& fight) const {
    const bool isWanted = (fight.pvp ? showPvp : showPve)->getIsChecked();
    if (!isWanted || (fight.closed && !showClosed->getIsChecked())) return false;
    return searched.empty() || std::ranges::any_of(fight.persList, [this](const auto& fighter) {
               return inCapitals(playerOf(fighter.second).nick).find(searched) != std::wstring::npos;
           });
}

void GUIAreaFightsDialog::update(float dt) {
    const std::wstring typed = getIsOpen() ? Utils::to_upper_copy(search->getTrimmed()) : searched;
    if (typed != searched) {
        searched = typed;
        refresh();
    }
    Showing::update(dt);
}

void GUIAreaFightsDialog::onWidgetAction(GUIWidget* sender, int, int action, int param) {
    if (action != Click || (sender != showPve && sender != showPvp && sender != showClosed)) return;
    sender->onWidgetAction(sender, 0, action, param);  // it checks itself
    saveSettings();
    refresh();
}

// A fight

GUIFightListItem::GUIFightListItem(int width) {
    setWidth(width);
    setClientMargin(4, 4, 4, 4);
    setIsAutoHeight(true)->setLayoutAnchor(Place::Left | Place::CentreY)->setLayout(Column);
}

void GUIFightListItem::show(const AreaFight& newFight) {
    fight = newFight;
    removeAllWidgets();

    GUIFrame* const body = frame(getClientWidth(), TeamHeight);
    Tileset* const skin = Tileset::tilesetWithPattern(0, Skin::General::panelDarkYellow());
    for (const auto tile : {Tileset::TopLeft, Tileset::Top, Tileset::TopRight}) skin->setTile(tile, "");
    body->addTileset(skin);
    body->setLayoutAnchor(Place::Top | Place::Left)->setLayout(Row);

    GUIFrame* const sides = row(5, Place::CentreX | Place::Top);
    sides->setClientMargin(0, 0, 0, 5);
    sides->addWidget(createButtons(1))->addWidget(createIcon())->addWidget(createButtons(2));
    GUIFrame* const actions = column(0, Place::CentreX | Place::Top);
    actions->setIsAutoWidth(false)->setWidth(ActionsWidth + 80);
    stack(actions, {sides, fight.closed ? createLabel(TRANSLATE("Закрытый бой. Вмешаться нельзя."), Brown,
                                                      Font::normalBold())
                                        : nullptr});
    body->addWidget(createTeam(1))->addWidget(actions)->addWidget(createTeam(2));
    stack(this, {createHeader(), body});
}

GUIFrame* GUIFightListItem::createHeader() {
    timeLabel = createLabel(durationOf(fight), Brown, Font::normal());
    GUIFrame* const header =
        createRow(getClientWidth(), {createLabel(fight.title, Brown, Font::normalBold())}, {timeLabel}, 8);
    header->setIsAutoHeight(false)->setHeight(HeaderHeight);
    header->setClientMargin(10, 0, 10, 0);
    header->addTileset(Tileset::tilesetWithPattern(
        0, "static/data/gui/tilesets/general/frames/panel_yellow_top_with_line_"));
    return header;
}

GUIFrame* GUIFightListItem::createTeam(long team) const {
    GUIFrame* const fighters = frame((getClientWidth() - ActionsWidth - 80) / 2, TeamHeight);
    fighters->setClientMargin(8, 0, 0, 4);
    fighters->setLayoutAnchor(Place::Left | Place::Top)->setLayout(Column, 3);
    int shown = 0;
    for (const auto& [id, fighter] : fight.persList) {
        if ((fighter.team == 1) != (team == 1) || shown == ShownFighters) continue;
        fighters->addWidget(GUIChatUser::chatUser(playerOf(fighter), false), 0, ++shown);
    }
    return fighters;
}

GUIWidget* GUIFightListItem::createIcon() const {
    const FightIcon* const own = World::sharedInstance()->fightIcons.get(fight.iconId);
    const std::string folder = "static/data/gui/userInfo/";
    return GUILazySprite::lazySprite(own          ? own->url
                                     : fight.epic ? folder + "bigEpicIcon.png"
                                     : fight.pvp  ? folder + "bigPvpIcon.png"
                                                  : folder + "bigPveIcon.png");
}

int GUIFightListItem::teamAmount(long team) const {
    return int(std::ranges::count_if(fight.persList,
                                     [=](const auto& it) { return (it.second.team == 1) == (team == 1); }));
}

/// Against beasts only the players' side takes help.
bool GUIFightListItem::canHelp(long team) const {
    if (fight.closed) return false;
    if (fight.pvp) return true;
    const auto players = fight.persList | std::views::reverse;
    const auto last = std::ranges::find_if(players, [](const auto& it) { return !it.second.bot; });
    return (last == players.end() || last->second.team == 1) == (team == 1);
}

GUIFrame* GUIFightListItem::createButtons(long team) {
    const std::string all =
        Vesko::format("%1% (%2%)", Utils::to_upper_copy(TRANSLATE("Показать всех")), teamAmount(team));
    GUIFrame* const buttons = column(5, Place::CentreX | Place::Top);
    Gui::ThinButton* const showAll = createSmallButton(all, [this, team, buttons] {
        screen().getAreaPersListPopup()->open(
            GUIPersList::create(fight, team), buttons,
            team == 1 ? Place::Right | Place::CentreY : Place::Left | Place::CentreY);
    });
    Gui::ThinButton* const join =
        canHelp(team)
            ? createSmallButton(team == 1 ? TRANSLATE("Помочь 1й команде") : TRANSLATE("Помочь 2й команде"),
                                [this, team] { help(team); })
            : nullptr;
    stack(buttons, {showAll, join});
    return buttons;
}

void GUIFightListItem::help(long team) {
    const auto join = [id = fight.id, team](long assaultId) {
        Net::attack(id, team, assaultId);
        if (GUIWidget* const fights = screen().getAreaFightsDialog()) fights->close();
    };
    if (!fight.assaultId) return join(0);
    if (auto* const dialog = screen().getAttackUserDialog()) dialog->openWithData(nullptr, join);
}

void GUIFightListItem::update(float dt) {
    if (timeLabel && (untilRefresh -= dt) < 0) {
        untilRefresh = 1;
        timeLabel->setString(durationOf(fight));
    }
    GUIFrame::update(dt);
}

// A side

GUIPersList* GUIPersList::create(const AreaFight& fight, long team) {
    auto* const panel = engine::create<GUIPersList>();
    panel->addTileset(Tileset::tilesetWithPattern(0, Skin::General::panelYellowOrangeNoise()));
    panel->setClientMargin(5, 5, 5, 10);
    panel->setIsAutoWidth(true)->setIsAutoHeight(true)->setLayoutAnchor(Place::Centre)->setLayout(Column, 10);

    GUIListPanel* const list = GUIListPanel::listPanel(false);
    list->setListSpace(2);
    int width = 0, height = 0;
    for (const auto& [id, fighter] : fight.persList | std::views::reverse) {
        if ((fighter.team == 1) != (team == 1)) continue;
        GUIChatUser* const row = GUIChatUser::chatUser(playerOf(fighter), true);
        row->setIsEnabled(false);
        width = std::max(width, row->getWidth());
        height = row->getHeight();
        list->addListItem(row);
    }
    list->setWidthAndHeight(width + 20, 5 * height + 8);
    stack(panel,
          {createLabel(team == 1 ? TRANSLATE("Состав первой команды") : TRANSLATE("Состав второй команды"),
                       Brown, Font::normalBold()),
           list});
    return panel;
}
