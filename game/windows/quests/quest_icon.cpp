#include "game/windows/quests/quest_icon.h"

#include <algorithm>

#include "game/app/world.h"
#include "game/core/image.h"
#include "game/core/services.h"
#include "game/core/utils.h"
#include "game/data/npcs.h"
#include "game/data/quests.h"
#include "game/gui/kit/look.h"
#include "game/gui/widgets/label.h"
#include "game/model/task_vo.h"
#include "game/model/user_vo.h"

namespace {

const std::string Pictures = "static/data/gui/quests/";

const TaskVO* findTask(long id) { return World::sharedInstance()->user()->getTaskVOById(id); }

std::string colorOf(const Task* article) {
    if (!article) return "Gold";
    if (article->getImportantTutorial()) return "Red";
    const TaskType* const type = World::sharedInstance()->taskTypes.get(article->getType());
    return type ? type->getColor() : "Gold";
}

}  // namespace

GUIQuestIcon* GUIQuestIcon::questIcon(long taskId) {
    auto* const icon = engine::create<GUIQuestIcon>();
    icon->setTaskId(taskId);
    return icon;
}

GUIQuestIcon::GUIQuestIcon()
    : GUISpriteButton(""),
      npcPicture(GUILazySprite::lazySprite("")),
      checkedMark(GUISprite::spriteWithName("")),
      eyeMark(GUISprite::spriteWithName("")),
      newMark(GUISprite::spriteWithName("")),
      timerLabel(GUILabel::labelWithString("", Gui::Default::Font::smallGradient())) {
    addChild(npcPicture.get());
    addChild(checkedMark.get(), 2);
    addChild(eyeMark.get(), 3);
    addChild(newMark.get(), 3);
    addChild(timerLabel.get(), 4);
    refreshTask();
}

void GUIQuestIcon::setTaskId(long id) {
    taskId = id;
    setId(int(id));
    refreshTask();
    const TaskVO* const task = findTask(taskId);
    const Npc* const npc = task && task->getArticle()
                               ? World::sharedInstance()->npcs.get(task->getArticle()->getNpc())
                               : nullptr;
    if (npc) npcPicture->loadImage(npc->icon, Image::m_retina);
}

void GUIQuestIcon::refreshTask() {
    for (GUIWidget* const mark :
         {static_cast<GUIWidget*>(checkedMark.get()), static_cast<GUIWidget*>(eyeMark.get()),
          static_cast<GUIWidget*>(newMark.get()), static_cast<GUIWidget*>(timerLabel.get())})
        mark->setIsVisible(false);
    const TaskVO* const task = findTask(taskId);
    if (!task) return;
    const std::string color = colorOf(task->getArticle()) + ".png";
    const double now = core::services().serverTime();
    const bool isAvailable = task->getAssignTime() < now;
    const bool canBeHandedIn = task->getFinish() && isAvailable;
    setSprite(Pictures + (canBeHandedIn ? "circleFrameHighlight" : "circleFrame") + color);
    if (canBeHandedIn) {
        showMark(checkedMark.get(), "checked" + color, getWidth(), 0, Place::Right | Place::Bottom);
    } else if (task->getNewTask() && isAvailable) {
        showMark(newMark.get(), "exclamation" + color, 0, getHeight(), Place::Top | Place::Left);
    }
    if (task->getFollowGoal() && !newMark->getIsVisible())
        showMark(eyeMark.get(), "eye" + color, 1, getHeight(), Place::Top | Place::Left);
    expireAt = long(task->getExpireTime());
    secondsLeft = -1;
    timerLabel->setIsVisible(task->getExpireTime() > now);
    refreshTimer();
}

void GUIQuestIcon::showMark(GUISprite* mark, const std::string& picture, int x, int y, int placeFlags) {
    mark->setSprite(Pictures + picture);
    mark->setPosition(x, y, placeFlags);
    mark->setIsVisible(true);
}

void GUIQuestIcon::refreshTimer() {
    const long left = std::max(expireAt - long(core::services().serverTime()), 0L);
    if (!timerLabel->getIsVisible() || left == secondsLeft) return;
    secondsLeft = left;
    timerLabel->setString(Utils::secondsToStr(int(left), true, 2));
    timerLabel->setPosition(getWidth() / 2, getHeight() / 2, Place::Centre);
}

void GUIQuestIcon::update(float dt) {
    GUISpriteButton::update(dt);
    refreshTimer();
    npcPicture->setPosition(getWidth() / 2, getHeight() / 2, Place::Centre);  // it may have come just now
}

void GUIQuestIcon::setOpacity(int opacity) {
    setSpriteOpacity(opacity);
    for (GUISprite* const picture :
         {static_cast<GUISprite*>(npcPicture.get()), checkedMark.get(), eyeMark.get(), newMark.get()})
        picture->setSpriteOpacity(opacity);
    timerLabel->setOpacity(opacity);
}

void GUIQuestIcon::setIsTouched(bool touched) {
    GUISpriteButton::setIsTouched(touched);
    npcPicture->setSpriteColor(touched ? engine::Rgb{196, 196, 196} : engine::Rgb{});
}
