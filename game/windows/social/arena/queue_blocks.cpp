#include "game/windows/social/arena/queue_blocks.h"

#include <utility>

#include "game/core/format.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/data/queues.h"
#include "game/events/records/queue_data.h"
#include "game/gui/kit/color_button.h"
#include "game/gui/kit/parts.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/widgets/action_pointer.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/set_button.h"
#include "game/model/task_vo.h"
#include "game/net/request.h"
#include "game/screens/main/hud/goal_pointer.h"
#include "game/windows/social/arena/queue_rules.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;
namespace Request = Vesko::Network::Default::Request;

namespace {

constexpr int Urgent = 10;  // seconds
constexpr int Brownish = 0x4F321E, Reddish = 0xA80000;

std::string inColor(const std::string& text, int color = Brownish) {
    return "<b>{sys " + text + ", " + Utils::intToHexStr(color) + "}</b>";
}

Tileset* createSkin() {
    return Tileset::tilesetWithPattern(0, Gui::Default::Tileset::General::panelYellowOrangeNoise());
}

/// The group of the player, or the last one when he has outgrown them all.
std::string describeLevels(const UserQueue& queue) {
    const long key = getBgLevelGroupKey(queue);
    if (isInstance(queue)) {
        if (key < 1) return TRANSLATE("Уровень отсутствует");
        return TRANSLATE("Уровень") + " " + inColor(std::to_string(key));
    }
    const QueueTpl* const tpl = templateOf(queue);
    if (!tpl || tpl->getLevelGroups().empty()) return "";
    const auto own = tpl->getLevelGroups().find(key);
    const auto& [lowest, highest] =
        own == tpl->getLevelGroups().end() ? *tpl->getLevelGroups().rbegin() : *own;
    return Vesko::format(TRANSLATE("Уровневая группа %s - %s"), inColor(std::to_string(lowest)),
                         inColor(std::to_string(highest)));
}

bool isOffered(const UserQueue& queue) {
    const QueueTpl* const tpl = templateOf(queue);
    return tpl && !tpl->getNotAvailableMobile();
}

void point(ActionPointer* pointer, bool isGoal) {
    isGoal ? GoalPointer::show(*pointer, {}) : GoalPointer::hide(*pointer);
}

}  // namespace

GUIQueueBlock::GUIQueueBlock(int width) : cooldownText(nullptr), levelText(nullptr) {
    setIsAutoWidth(false)->setWidth(width);
    setClientMargin(8, 8, 8, 8)->setLayout(Column, 4);
    addTileset(createSkin());
    cooldownText = createLine();
    levelText = createLine();
}

GUICustomRichTextView* GUIQueueBlock::createLine() {
    auto* const line = GUICustomRichTextView::customRichText({float(getClientWidth()), 0});
    TextDecoration style = *line->getDecoration();
    style.color = {32, 32, 0};
    line->pushDecoration(style);
    return line;
}

GUIWidget* GUIQueueBlock::createJoinButton(long team) {
    return createColorButton(TRANSLATE("Встать в очередь"), "Green",
                             [this, team] { restFor(Request::queueJoin(queueTplId, team, 0)); });
}

GUIWidget* GUIQueueBlock::createLeaveButton() {
    return createColorButton(TRANSLATE("Выйти из очереди"), "Red", [this] {
        if (Request::takeTap()) restFor(Request::queueDecline(queueId));
    });
}

void GUIQueueBlock::setQueueData(const UserQueue& queue, bool) {
    queueId = queue.queueId;
    queueTplId = queue.queueTplId;
    queue.updated ? showTileset(0) : hideTileset(0);
    cooldownText->setIsVisible(queue.updated && !isInstance(queue));
    levelText->setIsVisible(queue.updated);
    levelText->setText(describeLevels(queue));
    updateCooldownField(queue);
}

void GUIQueueBlock::updateCooldownField(const UserQueue& queue) {
    const int seconds = secondsToStart(queue);
    if (!cooldownText->getIsVisible() || std::exchange(shownSeconds, seconds) == seconds) return;
    const std::string time = Utils::secondsToStr(seconds, false, 2);
    cooldownText->setText(Vesko::format(TRANSLATE("Попытка старта через %s"),
                                        inColor(time, seconds > Urgent ? Brownish : Reddish)));
}

// Sides

/// One side: its name, who waits there, and the way in or out.
class GUIBgTeamBlock::Item : public GUIFrame {
public:
    Item(const QueueTeam& team, int width, GUIWidget* joinButton, GUIWidget* leaveButton)
        : GUIFrame(width, Height),
          team(team.getId()),
          join(joinButton),
          leave(leaveButton),
          pointer(ActionPointer::actionPointer(ActionPointer::Right)),
          queueLabel(createLabel("", ButtonBrown, Font::normal())) {
        addTileset(createSkin());
        setClientMargin(10, 4, 4, 4)->setLayout(Row);
        GUIFrame* const texts = column(0, Place::Left | Place::CentreY);
        stack(texts, {createLabel(team.getTitle(), ButtonBrown, Font::large()), queueLabel});
        addWidget(createRow(getClientWidth(), {texts}, {pointer, join, leave}));
    }

    void setQueueData(const UserQueue& queue, bool isGoal) {
        const bool isOwn = queue.updated && queue.teamId == team;
        join->setIsVisible(!isOwn && isOffered(queue));
        leave->setIsVisible(isOwn);
        queueLabel->setIsVisible(queue.updated);
        queueLabel->setString(describeQueueLength(std::to_string(getQueueLength(queue, team))));
        point(pointer, isGoal && !queue.updated && isOffered(queue));
    }

private:
    static constexpr int Height = 44;

    const long team;
    GUIWidget* join;
    GUIWidget* leave;
    ActionPointer* pointer;
    GUILabel* queueLabel;
};

GUIBgTeamBlock::GUIBgTeamBlock(int width) : GUIQueueBlock(width), teamsFrame(column(4)), teams(teamsFrame) {
    stack(this, {teamsFrame, cooldownText, levelText});
}

void GUIBgTeamBlock::setQueueData(const UserQueue& queue, bool isGoal) {
    GUIQueueBlock::setQueueData(queue, isGoal);
    teams.show(getTeamsByQueueTplId(queue.queueTplId), [&](const QueueTeam& team, Item* item) {
        if (!item)
            item = engine::create<Item>(team, getClientWidth(), createJoinButton(team.getId()),
                                        createLeaveButton());
        item->setQueueData(queue, isGoal);
        return item;
    });
}

// No sides

GUIBgInstanceBlock::GUIBgInstanceBlock(int width)
    : GUIQueueBlock(width),
      leaveButton(createLeaveButton()),
      joinRow(row()),
      pointer(ActionPointer::actionPointer(ActionPointer::Left)),
      lengthText(createLine()) {
    setLayoutAnchor(Place::Left | Place::Top);
    GUIWidget* const joinButton = createJoinButton(0);
    pointer->setIsPined(true);
    pointer->setPosition(joinButton->getWidth() + 10, joinButton->getHeight() / 2,
                         Place::Left | Place::CentreY);
    joinRow->addWidget(joinButton)->addWidget(pointer);
    stack(this, {leaveButton, joinRow, cooldownText, levelText, lengthText});
}

void GUIBgInstanceBlock::setQueueData(const UserQueue& queue, bool isGoal) {
    GUIQueueBlock::setQueueData(queue, isGoal);
    joinRow->setIsVisible(!queue.updated && isOffered(queue));
    leaveButton->setIsVisible(queue.updated);
    lengthText->setIsVisible(queue.updated);
    lengthText->setText(describeQueueLength(getQueueLengthInfo(queue)));
    point(pointer, isGoal);
}
