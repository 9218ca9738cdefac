#include <gmock/gmock.h>

#include "game/area/map/bot_object.h"
#include "game/area/screen/main_area_frame.h"
#include "game/area/travel/area_links.h"
#include "game/area/travel/area_fights_dialog.h"
#include "game/area/travel/sub_area_window.h"
#include "game/area/worldmap/map.h"
#include "game/events/records/player_data.h"
#include "game/model/hero_clan.h"
#include "tests/area/area_stage.h"

using namespace testing;

TEST(Look, Moor) {
    AreaStage stage;
    stage.arrive(AreaStage::Moor);
    stage.meet({{1, {1, ""}}, {2, {1, ""}}, {3, {2, ""}}, {4, {3, ""}}, {5, {4, "f1"}}, {6, {15, ""}}});
    stage.settleDown();
    stage.picture("moor");
    stage.tap("Переходы");
    stage.picture("moor_links");
    stage.tap("Персонажи");
    stage.picture("moor_people");
    stage.tap("Персонажи");
    stage.screen.openAreaLinkConfirmWindow(14, ActionDialogData());
    stage.picture("moor_confirm");
}

TEST(Look, Town) {
    AreaStage stage;
    stage.arrive(AreaStage::Town);
    stage.settleDown();
    stage.tap(610, 550);
    stage.settleDown();
    stage.picture("town_inn");
    if (auto* w = stage.screen.getSubAreaWindow()) w->close();
    stage.screen.showAreaLinkDialog(5);
    stage.picture("town_portal");
    stage.screen.openUniqueItemBuyWindow({4}, 130);
    stage.picture("town_unique");
    stage.screen.getUniqueItemBuyWindow<GUIWidget>()->close();
    stage.screen.openTeleportItemBuyDialog(5, false, true, false, true);
    stage.picture("town_pay");
    stage.screen.openTeleportItemBuyDialog(5, false, false, true, true);
    stage.picture("town_buy");
    for (const auto& it : stage.sent()) puts(it.c_str());
}

TEST(Look, Map) {
    AreaStage stage;
    stage.arrive(AreaStage::Town);
    stage.settleDown();
    stage.screen.getMapWindow()->open();
    stage.settleDown();
    stage.picture("map");
    stage.tap("Heather Moor"); printf("clan %ld\n", stage.user().clan.getId());
    stage.settleDown();
    stage.picture("map_offer");
}

TEST(Look, Fights) {
    AreaStage stage;
    stage.arrive(AreaStage::Town);
    stage.settleDown();
    stage.screen.getAreaFightsDialog()->open();
    const auto pers = [](long id, long team, const char* nick, long bot) {
        return rows({{"id", id}, {"team", team}, {"nick", nick}, {"level", 5L}, {"bot", bot}, {"botTplId", bot}, {"kind", 1L}});
    };
    stage.reply("fightList", {{"fights", rows({
        {"a", rows({{"id", "a"}, {"title", "Wolves"}, {"started", stage.clock - 100}, {"persList", rows({{"1", pers(1, 1, "Juniper", 0)}, {"2", pers(2, 2, "", 1)}, {"3", pers(3, 2, "", 1)}})}})},
        {"b", rows({{"id", "b"}, {"title", "Duel"}, {"closed", true}, {"started", stage.clock - 500}, {"persList", rows({{"1", pers(1, 1, "Juniper", 0)}, {"2", pers(2, 2, "Thistle", 0)}})}})}})}});
    stage.settleDown();
    stage.picture("fights");
}
