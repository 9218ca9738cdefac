/*
 * Tells the player how a fight ended, in a modal window that works from its own copy of the
 * result. openWithResults stores that copy, fills the header, statistics, awards and losses, then
 * opens the window at once or leaves that to the countdown in updateClosed. Sizes are set last, in
 * fit, because they depend on what the parts hold by then; fill repeats that step after refreshing
 * the two panels. Closing clears the panels but not the result, whose fight id still decides
 * whether the screen leaves fight mode.
 */
#include "game/fight/view/results/fight_results.h"

#include <algorithm>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/format.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/data/game_settings.h"
#include "game/fight/fight_model.h"
#include "game/fight/view/results/fight_awards.h"
#include "game/fight/view/results/negative_awards.h"
#include "game/gui/dialogs/alert.h"
#include "game/gui/kit/parts.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/separator.h"
#include "game/gui/widgets/sight.h"
#include "game/gui/widgets/sprite.h"
#include "game/gui/widgets/tileset.h"
#include "game/screens/main/main_gui.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;

namespace {

constexpr int Width = 360, HeaderHeight = 100, LossesWidth = 320;
constexpr int SmallScreen = 720;

const std::string Pictures = "static/data/gui/fight/";

// The space kept free above the window. A height of 720 already counts as large: 719 gives 60, 720
// gives 140. Both openWithResults and fit use it, so the window's top and the room for its content
// agree.
int roomAbove() { return screen().getHeight() < SmallScreen ? 60 : 140; }

std::string inRed(long number) {
    return "{sys " + std::to_string(number) + ", " + Utils::intToHexStr(0xA80000) + "}";
}

}  // namespace

GUIFightResults::GUIFightResults()
    : content(frame(Width, 0)),
      mainPanel(frame(Width, 0)),
      headerLabel(GUILabel::labelWithString("", Font::smallGradient())),
      stats(GUICustomRichTextView::customRichText({0, 0})),
      awardsList(GUIListPanel::listPanel(false)) {
    beginClosed();
    setIsTransparent(false);
    setIsModal(true);
    content->setCastShadow(true);
    content->setIsAutoHeight(true)->setLayout(Column);
    addWidget(content);
    mainPanel->setIsAutoHeight(true)->setLayout(Column, 8)->setClientMargin(8, 8, 8, 40);
    mainPanel->addTileset(Tileset::tilesetWithPattern(0, "static/data/gui/panels/default"));
    mainPanel->addChild(headerLabel);
    stats->pushDecoration(TextDecoration(false, Font::normal(), {32, 32, 0}));
    stats->setIsAutoWidth(true);

    // The awards take their width from mainPanel's client area, so its margins must be set before
    // this line.
    awards = GUIFightAwards::fightAwards(mainPanel->getClientWidth());
    awardsList->addListItem(awards);
    GUIFrame* const buttons = row(10);
    statsButton = createYellowButton(TRANSLATE("Статистика"), [this] { showStatistics(); });
    buttons->addWidget(statsButton);
    buttons->addWidget(createGreenButton(TRANSLATE("Закрыть"), [this] { askToClose(); }));
    stack(mainPanel, {stats, createSeparator(0), awardsList, buttons});
    negativeAwards = GUINegativeAwards::negativeAwards(LossesWidth);
    stack(content, {mainPanel, negativeAwards});
    follow({EvtBagChanged, EvtSkinReply});
}

// Opening and closing

void GUIFightResults::openWithResults(const FightResultVO& news, float delay) {
    // He goes on reading of the other fight.
    if (activeStatus && news.getFightId() != result.getFightId())
        return FightModel::shared()->dispatchEvent(EvtFightResults,
                                                   {{"type", std::string("fightresults")}, {"vo", news}});
    // Set before the window opens, so that during the delay, too, the result of another fight only
    // becomes a notice. A newer result of the same fight passes the check above and replaces the
    // stored one.
    activeStatus = true;
    openDelay = delay;
    result = news;
    setData();
    setPosition(screen().getWidth() / 2, screen().getHeight() - roomAbove(), Place::CentreX | Place::Top);
    if (delay <= 0) open();
}

void GUIFightResults::updateClosed(float dt) {
    // Opens once: with a delay of 0.5 and steps of 0.2 it goes through 0.3 and 0.1 to -0.1, opens
    // there, and the first condition fails from then on.
    if (openDelay > 0 && (openDelay -= dt) <= 0) open();
    Showing::updateClosed(dt);
}

void GUIFightResults::update(float dt) {
    secondsOpen += dt;
    updateClosed(dt);
    Showing::update(dt);
}

void GUIFightResults::askToClose() {
    if (!awards->corpseBlockHasItems()) return close();
    GUIAlertButtonWithTag leave(TRANSLATE("Закрыть"), "Red");
    // The alert can outlive the window, so the callback keeps a weak reference and does nothing
    // once the window is gone. It calls close directly, since askToClose would find the same
    // carcasses and ask again.
    leave.callback = [this, alive = getWeak()] {
        if (!alive.expired()) close();
    };
    screen().showAlert(
        TRANSLATE("Внимание"),
        TRANSLATE("У Вас остались неразделанные тушки животных! Советуем их разделать, иначе Вы "
                  "их потеряете."),
        {GUIAlertButtonWithTag(TRANSLATE("Вернуться"), "Green"), leave});
}

/// Another fight that has begun meanwhile goes on.
void GUIFightResults::onClose() {
    Showing::onClose();
    activeStatus = false;
    openDelay = secondsOpen = 0;
    clearHeader();
    awards->clearData();
    negativeAwards->clearData();
    const FightModel& fight = *FightModel::shared();
    // The fight must have a different id to count as another one. If this result is of fight 7 and
    // fight 8 is on, the screen stays in fight mode; if fight 7 itself is still on, it goes back
    // to normal.
    const bool isOther = fight.inFight() && fight.getId() != result.getFightId();
    if (screen().isFightMode() && !isOther) screen().setState(MainGUI::Normal);
}

void GUIFightResults::showStatistics() {
    screen().showWebWindow(
        TRANSLATE("Бой"),
        Vesko::format(World::sharedInstance()->getSettings().fightResultURI, result.getFightId()));
}

void GUIFightResults::visit() {
    if (!isShown()) return;
    // Drawn before the window's own content, so that the veil lies beneath it.
    drawVeil();
    GUIFrame::visit();
}

void GUIFightResults::listTouchable(const engine::Point& parent, const engine::Rect& room,
                                    std::vector<Gui::Touchable>& list) {
    // The entry spans the whole room passed in, not just the window's frame, and goes in ahead of
    // those of the children.
    if (isShown()) list.push_back({room, getWeak(), getMeaning()});
    GUIFrame::listTouchable(parent, room, list);
}

// What it shows

void GUIFightResults::setData() {
    statsButton->setIsVisible(result.getFinish());
    stats->setText(Vesko::format(TRANSLATE("Вы нанесли урон: %s"), inRed(result.getDmg()) + "   ") +
                   Vesko::format(TRANSLATE("Вы убили: %s"), inRed(result.getKillCnt())));
    awards->setData(result);
    negativeAwards->setData(result);
    fillHeader();
    // Comes last because it measures the text and panels, and places the ribbon, that the calls
    // above have just changed.
    fit();
}

/// What is too long for the screen scrolls: the awards, and the losses below them.
void GUIFightResults::fit() {
    // A screen 800 high leaves 800 - 140 - 100 = 560. The losses get at most a third of that, 186,
    // and are limited first because their height is part of content's.
    const int room = screen().getHeight() - roomAbove() - HeaderHeight;
    negativeAwards->setMostHeight(room / 3);
    // Without height for a moment, so that content measures everything except the awards. If that
    // is 300 of the 560, the awards get at most 260, or less when they are shorter.
    awardsList->setWidthAndHeight(mainPanel->getClientWidth(), 0);
    awardsList->setHeight(std::min(awards->getHeight(), room - content->getHeight()));
    setWidthAndHeight(Width, content->getHeight() + HeaderHeight);
    headerLabel->setPosition(mainPanel->getWidth() / 2, mainPanel->getHeight() - 6,
                             Place::CentreX | Place::Top);
    if (headerRibbon)
        headerRibbon->setPosition(getWidth() / 2, getHeight() - 64, Place::CentreX | Place::Top);
}

void GUIFightResults::fill() {
    awards->refresh();
    negativeAwards->refresh();
    fit();
}

void GUIFightResults::fillHeader() {
    // setData can run again while the window is open, and a second ribbon would then be added over
    // the first.
    clearHeader();
    headerLabel->setString(result.getFinish() ? "" : TRANSLATE("Вы покинули бой"));
    if (!result.getFinish()) return;
    // A winner team of 0 is a draw. It returns before a win or lose sound is chosen.
    if (!result.getWinnerTeam()) return buildHeader("ribbonRed.png", "gui/drawText.png", "loseHeader.png");
    const bool isWon = result.getWinnerTeam() == result.getTeam();
    setSoundForAction(Opened, isWon ? "vesko_win.mp3" : "vesko_lose.mp3");
    if (isWon)
        buildHeader("ribbonGreen.png", "gui/youWinText.png", "winHeader.png");
    else
        buildHeader("ribbonRed.png", "gui/youLoseText.png", "loseHeader.png");
}

void GUIFightResults::buildHeader(const std::string& ribbon, const std::string& text,
                                  const std::string& header) {
    headerRibbon = GUISprite::spriteWithName(Pictures + ribbon);
    addChild(headerRibbon.get(), 10);
    // Places the top edge of a picture relative to that of the ribbon: -16 puts it below, 84
    // above. As children of the ribbon the pictures move with it when fit places it, and leave
    // with it.
    const auto put = [&](const std::string& picture, int above, int z) {
        GUISprite* const sprite = GUISprite::spriteWithName(picture);
        sprite->setPosition(headerRibbon->getWidth() / 2, headerRibbon->getHeight() + above,
                            Place::CentreX | Place::Top);
        headerRibbon->addChild(sprite, z);
    };
    put(World::sharedInstance()->localizedResource(text), -16, 1);
    put(Pictures + header, 84, 2);
}

void GUIFightResults::clearHeader() {
    // Replaces the sound of the former result, which would otherwise stay for a draw or a fight he
    // has left.
    setSoundForAction(Opened, "");
    if (headerRibbon) removeChild(headerRibbon.get(), false);
    headerRibbon = nullptr;
}
