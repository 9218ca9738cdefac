// The player's news, on their way to the windows that show them.

#include "game/app/vesko_achievments.h"
#include "game/app/vesko_platforms.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/model.h"
#include "game/gui/dialogs/action_dialog.h"
#include "game/model/user_vo.h"
#include "game/screens/main/game_window.h"
#include "game/screens/main/main_gui.h"

void MainGUI::listenToPlayer() {
    for (const Evt evt :
         {EvtUserEntered, EvtUserLevelChanged, EvtUserRankChanged, EvtUserRank2Changed, EvtReputationChanged,
          EvtCustomSettingsLoaded, EvtTasksChanged, EvtTaskChanged, EvtTaskGoalChanged, EvtBagChanged,
          EvtUserAttrsChanged, EvtNpcDialog, EvtActionDialog, EvtUserFullPubDataReply}) {
        Model::sharedInstance()->addEventListener(evt, weakFromThis());
    }
}

void MainGUI::onEvent(Evt evt, EventDispatcher&, const EventParams& params) {
    const auto number = [&](const char* key) { return eventParam<long>(params, key); };
    const VeskoAchievments& achievements = *VeskoAchievments::sharedInstance();
    switch (evt) {
        case EvtUserEntered: tellWindows([](GameWindow& it) { it.onUserInfo(); }); break;
        case EvtUserLevelChanged: onUserLevel(number("level"), eventParam<bool>(params, "levelUp")); break;
        case EvtUserRankChanged: achievements.onRankAchievment(number("rank")); break;
        case EvtUserRank2Changed: achievements.onRank2Achievment(number("rank2")); break;
        case EvtReputationChanged: achievements.onReputationAchievment(number("repRankId")); break;
        case EvtCustomSettingsLoaded: onUserCustomData(eventParam<std::string>(params, "key")); break;
        case EvtTasksChanged:
            tellWindows([](GameWindow& it) { it.refreshQuests(); });
            refreshInterfaceGoalHilight();
            break;
        case EvtTaskChanged:
            tellWindows([id = number("taskId")](GameWindow& it) { it.refreshQuest(id); });
            refreshInterfaceGoalHilight();
            break;
        case EvtTaskGoalChanged:
            tellWindows([id = number("goalId")](GameWindow& it) { it.refreshGoal(id); });
            refreshInterfaceGoalHilight();
            break;
        case EvtBagChanged: tellWindows([](GameWindow& it) { it.onUserItemsInfo(); }); break;
        case EvtUserAttrsChanged: tellWindows([](GameWindow& it) { it.onUserAttrs(); }); break;
        case EvtNpcDialog:
            if (!eventParam<bool>(params, "items")) openWindows({Window::NpcDialog});
            break;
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
    tellWindows([&](GameWindow& it) { it.onUserLevel(level, levelUp); });
}

void MainGUI::onUserCustomData(const std::string& key) {
    if (key == "bottomPanelSettingsMobile") {
        UserVO& user = *World::sharedInstance()->user();
        if (const core::Amf* belt = user.bottomPanelSettings.find("belt")) user.setActiveBelt(*belt);
    }
    tellWindows([&](GameWindow& it) { it.onUserCustomData(key); });
}

void MainGUI::tellWindows(const std::function<void(GameWindow&)>& news) {
    for (const auto& each : windows) {
        const engine::intrusive_ptr<GUIWidget> window(each);  // the news may end the game
        if (auto* listening = dynamic_cast<GameWindow*>(window.get())) news(*listening);
    }
}
