#include "game/windows/social/arena/arena_info.h"

#include <utility>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/format.h"
#include "game/core/image.h"
#include "game/core/services.h"
#include "game/data/queues.h"
#include "game/events/records/queue_data.h"
#include "game/gui/kit/parts.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"
#include "game/model/user_vo.h"
#include "game/windows/social/arena/queue_blocks.h"
#include "game/windows/social/arena/queue_rules.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;

namespace {

constexpr int ButtonsWidth = 130;  // of the window, beside the title

/// Why the player is too young or too old for it; empty when he isn't.
std::string describeObstacle(const QueueTpl& tpl) {
    const long level = world().user()->level;
    if (const InstanceTpl* const instance = world().instanceTpls.get(tpl.getInstanceTplId())) {
        if (level >= instance->getMinLevel()) return "";
        return Vesko::format(TRANSLATE("Инстанс доступен c %s уровня"), instance->getMinLevel());
    }
    const auto [lowest, highest] = getMinMaxLevel(tpl);
    if (lowest <= level && level <= highest) return "";
    return Vesko::format(TRANSLATE("Сражение доступно c %s по %s уровень"), lowest, highest);
}

}  // namespace

GUIArenaInfo* GUIArenaInfo::arenaInfo(int width) { return engine::create<GUIArenaInfo>(width); }

GUIArenaInfo::GUIArenaInfo(int width)
    : GUIFrame(width, 0),
      titleLabel(createLabel("", Brown, Font::huge())),
      picture(engine::create<GUILazySprite>()),
      soonLabel(GUILabel::labelWithString(TRANSLATE("Скоро..."), Font::normalOutlined())),
      description(GUICustomRichTextView::customRichText({float(width), 0})),
      warningLabel(createText("", width, Centre, Font::normal())),
      teamBlock(engine::create<GUIBgTeamBlock>(width)),
      instanceBlock(engine::create<GUIBgInstanceBlock>(width)) {
    setIsAutoHeight(true)->setClientMargin(0, 0, 0, 10);
    setLayoutAnchor(Place::Top | Place::CentreX)->setLayout(Column, 8);
    TextDecoration style = *description->getDecoration();
    style.color = {32, 32, 0};
    description->pushDecoration(style);
    warningLabel->setColor(engine::Rgb{168, 0, 0});
    picture->setDelegate(this, 0);
    picture->addChild(soonLabel, 2);
    stack(this, {titleLabel, teamBlock, picture, description, warningLabel, instanceBlock});
    setIsVisible(false);
}

void GUIArenaInfo::setQueueData(const UserQueue* queue, bool isGoal) {
    const QueueTpl* const tpl = queue ? templateOf(*queue) : nullptr;
    setIsVisible(tpl != nullptr);
    if (!tpl) return;
    if (std::exchange(shownTplId, tpl->getId()) != tpl->getId()) showTemplate(*tpl);
    showBlock(*queue, *tpl, isGoal);
}

void GUIArenaInfo::showTemplate(const QueueTpl& tpl) {
    titleLabel->setStringWithAlign(tpl.getTitle(), getWidth() - 2 * ButtonsWidth, Centre);
    description->setText(tpl.getDescription());
    soonLabel->setIsVisible(false);
    picture->loadImage(Image::m_retina ? tpl.getImageRetina() : tpl.getImage(), Image::m_retina);
}

/// Whoever stands in a queue can leave it, also when he has outgrown it.
void GUIArenaInfo::showBlock(const UserQueue& queue, const QueueTpl& tpl, bool isGoal) {
    const std::string obstacle = describeObstacle(tpl);
    warningLabel->setString(obstacle);
    warningLabel->setIsVisible(!obstacle.empty());
    const bool hasTeams = !getTeamsByQueueTplId(tpl.getId()).empty();
    const bool isShown = obstacle.empty() || queue.updated;
    teamBlock->setIsVisible(isShown && hasTeams);
    instanceBlock->setIsVisible(isShown && !hasTeams);
    GUIQueueBlock* const block = hasTeams ? static_cast<GUIQueueBlock*>(teamBlock) : instanceBlock;
    block->setQueueData(queue, isGoal);
}

void GUIArenaInfo::updateCooldownField(const UserQueue& queue) {
    if (teamBlock->getIsVisible()) teamBlock->updateCooldownField(queue);
    if (instanceBlock->getIsVisible()) instanceBlock->updateCooldownField(queue);
}

/// The picture is here, and as large as it will be.
void GUIArenaInfo::onWidgetAction(GUIWidget*, int, int action, int param) {
    const QueueTpl* const tpl = world().queueTpls.get(shownTplId);
    if (action != ImageSet || !param || !tpl || !tpl->getNotAvailableMobile()) return;
    soonLabel->setPosition(picture->getWidth() - 4, 4, Place::Right | Place::Bottom);
    soonLabel->setIsVisible(true);
}
