#include "game/area/screen/area.h"

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/area/map/bot_object.h"
#include "game/area/map/farm_objects.h"
#include "game/area/travel/teleport_dialog.h"
#include "game/core/services.h"
#include "game/data/quests.h"
#include "game/events/records/player_data.h"
#include "game/model/bag.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"
#include "game/screens/main/main_gui.h"

namespace {

/// The goal that leads to a way, for the room behind it; 0 when none does.
long goalAt(long areaLinkId) {
    long goalId = 0;
    for (const auto& [taskId, task] : user().tasks) {
        for (const auto& [id, goal] : task.getGoals()) {
            for (const TargetObjectVO& target : goal.getTargetAreaLinks())
                if (target.getSrc() == areaLinkId && goal.getArticle()) goalId = goal.getArticle()->getId();
        }
    }
    return goalId;
}

bool isOverloaded() { return user().getSkill("bagSize") < user().bag.getTotalCellWeight("bag"); }

bool isTired(const AreaLink& link) {
    const long long cost = 1LL * link.getAgilAmount() * user().getSkill("agilCostMult") / 100;
    return (long long)(user().getAgil()) < cost;
}

}  // namespace

void GUIArea::selectObject(MapObject* object) {
    if (!object) return;
    MainGUI& screen = *World::sharedInstance()->gui();
    if (auto* const bot = dynamic_cast<BotObject2*>(object)) {
        screen.showBotPanel(bot, pointOnScreen(*object));
    } else if (auto* const farm = dynamic_cast<CommonFarmObject*>(object)) {
        farm->selectObject(pointOnScreen(*object));
    } else {
        processAreaLink(object->getAreaLinkId(), {});
    }
}

void GUIArea::processAreaLink(long areaLinkId, const core::Amf& params) {
    const AreaLink* const link = World::sharedInstance()->areaLinks.get(areaLinkId);
    if (!link || (link->getFromId() && link->getFromId() != user().getAreaId())) return;
    MainGUI& screen = *World::sharedInstance()->gui();
    const bool isConfirmed = params.isset("ignoreConfirm") && bool(params["ignoreConfirm"]);
    const bool hasWaited = params.isset("ignoreActionDuration") && bool(params["ignoreActionDuration"]);

    if (!isConfirmed && !hasWaited && link->getActionDuration()) {
        const double end = core::services().serverTime() + link->getActionDuration();
        core::Amf then = params;
        then["ignoreActionDuration"] = true;
        return screen.showLoader(TRANSLATE("Выполнение действия"), end,
                                 [area = engine::intrusive_ptr<GUIArea>(this), areaLinkId, then] {
                                     area->processAreaLink(areaLinkId, then);
                                 });
    }
    if (!isConfirmed && link->getAreaLinkConfirmationId())
        return screen.openAreaLinkConfirmWindow(areaLinkId, ActionDialogData());
    if (link->getHouseId()) return screen.openChest(link->getHouseId(), link->getTitle());
    if (link->getSubAreaId()) return screen.openSubAreaWindow(link->getSubAreaId(), goalAt(areaLinkId));

    const bool overloaded = isOverloaded(), tired = isTired(*link);
    if (!link->getToId() || (!overloaded && !tired)) {
        if (!link->getConfirmText().empty()) return screen.showAreaLinkDialog(areaLinkId);
        Vesko::Network::Default::Request::processLink(areaLinkId, false, link->getToId() != 0);
    } else if (link->getCost()) {
        screen.openTeleportItemBuyDialog(areaLinkId, false, GUITeleportDialog::hasTeleportItem(), overloaded,
                                         tired);
    } else {
        screen.showAlert(TRANSLATE("Сообщение"), TRANSLATE("Перемещение невозможно"));
    }
}
