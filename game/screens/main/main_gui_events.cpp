// The player's news, on their way to the windows that show them.

#include "game/app/vesko_achievments.h"
#include "game/app/vesko_platforms.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/model.h"
#include "game/events/records/base_user.h"
#include "game/events/records/result_data.h"
#include "game/fight/fight_model.h"
#include "game/gui/dialogs/action_dialog.h"
#include "game/model/user_vo.h"
#include "game/screens/main/game_window.h"
#include "game/screens/main/main_gui.h"

void MainGUI::listenToPlayer() {
    for (const Evt evt : {EvtGameEntered, EvtUserLevelChanged, EvtUserRankChanged, EvtUserRank2Changed,
                          EvtReputationChanged, EvtTasksChanged, EvtTaskChanged, EvtTaskGoalChanged,
                          EvtNpcDialog, EvtActionDialog, EvtUserFullPubDataReply, EvtItemChanged,
                          EvtRecipeFinished, EvtFarmPointAttacked, EvtCollectionChanged, EvtQueueDeclined}) {
        Model::sharedInstance()->addEventListener(evt, weakFromThis());
    }
    FightModel::shared()->addEventListener(EvtFightResults, weakFromThis());
}

void MainGUI::onEvent(Evt evt, EventDispatcher&, const EventParams& params) {
    const auto number = [&](const char* key) { return eventParam<long>(params, key); };
    const VeskoAchievments& achievements = *VeskoAchievments::sharedInstance();
    switch (evt) {
        case EvtGameEntered: tellWindows([](GameWindow& it) { it.onUserInfo(); }); break;
        case EvtUserLevelChanged: onUserLevel(number("level"), eventParam<bool>(params, "levelUp")); break;
        case EvtUserRankChanged: achievements.onRankAchievment(number("rank")); break;
        case EvtUserRank2Changed: achievements.onRank2Achievment(number("rank2")); break;
        case EvtReputationChanged: achievements.onReputationAchievment(number("repRankId")); break;
        case EvtTasksChanged:
        case EvtTaskChanged:
        case EvtTaskGoalChanged: refreshInterfaceGoalHilight(); break;
        case EvtNpcDialog:
            eventParam<bool>(params, "items") ? openStoreWithNpcId(number("npcId"))
                                              : openWindows({Window::NpcDialog});
            break;
        case EvtItemChanged:
            onUserItemInfo(eventParam<std::string>(params, "itemId"), eventParam<bool>(params, "hasMore"),
                           eventParam<bool>(params, "showBrokenNotification"));
            break;
        case EvtQueueDeclined:  // the call into its instance is over
            removeNotificationItem("queue " + std::to_string(number("queueId")));
            break;
        case EvtRecipeFinished: onUserFinishRecipe(number("recipeId")); break;
        case EvtFarmPointAttacked:
            onFarmPointAttacked(number("id"), eventParam<BaseUser>(params, "user"));
            break;
        case EvtCollectionChanged: achievements.onCollectionAchievment(number("collectionId")); break;
        case EvtFightResults: onFightResult(eventParam<FightResultVO>(params, "vo")); break;
        case EvtActionDialog:
            if (auto* dialog = window<GUIActionDialog>(Window::ActionDialog)) dialog->openWithData(params);
            break;
        case EvtUserFullPubDataReply:  // the window is filled when it opens
            closeWindows({Window::UserInfoExt});
            openWindows({Window::UserInfoExt});
            break;
        default: break;
    }
}

void MainGUI::onUserLevel(long level, bool levelUp) {
    if (levelUp) {
        VeskoAchievments::sharedInstance()->onLevelAchievment(level);
        VeskoPlatforms::levelUp(level);
    }
    VeskoPlatforms::levelSet(unsigned(level));
}

void MainGUI::tellWindows(const std::function<void(GameWindow&)>& news) {
    for (const auto& each : windows) {
        const engine::intrusive_ptr<GUIWidget> window(each);  // the news may end the game
        if (auto* listening = dynamic_cast<GameWindow*>(window.get())) news(*listening);
    }
}
