// What costs or changes something, done again while the server is slow.
#include <gmock/gmock.h>

#include "game/data/bots.h"
#include "game/data/items.h"
#include "game/data/npcs.h"
#include "game/data/vurodu.h"
#include "game/gui/entry/text_edit.h"
#include "game/model/bag.h"
#include "game/model/vurodu_vo.h"
#include "game/net/net_services.h"
#include "game/net/replies.h"
#include "game/windows/character/vurodu/vurodu_rename_window.h"
#include "game/windows/items/cells/item_cell.h"
#include "game/windows/social/curse_user_dialog.h"
#include "game/windows/social/healer_dialog.h"
#include "tests/stage/game_stage.h"

using namespace testing;

namespace {

enum Articles : long { Sword = 101, Draught = 201, Bread = 202, Ribs = 501 };

const ItemData& own(GameStage& stage, long itemTplId) {
    return *stage.user().bag.getItemDataByItemTplId(itemTplId, "");
}

struct Deed {
    const char* command;
    std::function<void(GameStage&stage)> prepare, act;
};

const Deed Deeds[] = {
    {"processStore",
     {},
     [](GameStage& stage) {
         const NpcItem& offer = *stage.world.getCheckedNpcItem(Draught);
         stage.screen.showItemInfo(offer, offer.npcId);
         stage.frame();
         stage.tap("Купить");
     }},
    {"repairItem",
     {},
     [](GameStage& stage) {
         stage.screen.showRepairWindow(own(stage, Sword), false);
         stage.frame();
         stage.tap("Ремонт");
     }},
    {"vuroduRename",
     [](GameStage& stage) {
         VuroduData dragon;
         for (const auto& [id, tpl] : stage.world.botTpls)
             if (tpl.groupId == stage.world.vuroduSettings.groupId) dragon.botTplId = id;
         stage.user().vurodu.updateInfo(dragon);
     },
     [](GameStage& stage) {
         stage.screen.openVuroduRenameWindow();
         stage.frame();
         GameStage::findIn<GUITextEdit>(stage.screen.getVuroduRenameWindow())->setWString(L"Soot");
         stage.tap("Переименовать");
     }},
    {"tradeAddItem",
     [](GameStage& stage) {
         const core::Amf opp = rows({{"user", rows({{"nick", "Juniper"}, {"level", 7L}})},
                                     {"money", 0L},
                                     {"note", ""},
                                     {"confirm", false}});
         stage.hear("tradeInfo",
                    {{"opp", opp}, {"ready", true}, {"money", 0L}, {"note", ""}, {"confirm", false}});
     },
     [](GameStage& stage) { stage.screen.addItemToTrade(own(stage, Bread), 1); }},
    {"curse",
     {},
     [](GameStage& stage) {
         stage.hear("itemInfo", {{"id", "23"}, {"itemTplId", 213L}, {"place", rows({{"bag", 5L}})}});
         BaseUser vasya;
         vasya.nick = "Vasya";
         stage.screen.getCurseUserDialog()->open(&vasya);
         stage.frame();
         stage.tap(
             stage.find<GUIItemCell>([](GUIItemCell& cell) { return cell.getCurseScrollId() == "23"; }));
     }},
    {"healRequest",
     {},
     [](GameStage& stage) {
         BaseUser vasya;
         vasya.nick = "Vasya";
         stage.screen.getHealerDialog()->openWithUser(&vasya);
         const core::Amf wound = rows(
             {{"id", 11L}, {"injuryId", 1L}, {"itemTplId", long(Ribs)}, {"expireTime", stage.clock + 3600}});
         stage.reply(
             "healInfo",
             {{"injuries", rows({{"1", wound}})}, {"myHealRank", 2L}, {"healRank", 1L}, {"healMult", 100L}});
         stage.tap("Предложить лечение");
     }},
};

/// He doesn't see that anything has happened, opens the window again and taps again.
TEST(Deeds, GoOutOnceUntilTheServerHasAnswered) {
    for (const Deed& deed : Deeds) {
        SCOPED_TRACE(deed.command);
        GameStage stage;
        stage.user().gameCoins = stage.user().realCoins = 100000;
        if (deed.prepare) deed.prepare(stage);
        const auto act = [&] {
            stage.sent();
            deed.act(stage);
            const auto sent = stage.sent();
            return std::ranges::count_if(sent, [&](const auto& it) { return it.starts_with(deed.command); });
        };
        EXPECT_EQ(act(), 1);
        EXPECT_EQ(act(), 0) << "no answer yet";
        stage.reply(deed.command, {{"status", false}});
        EXPECT_EQ(act(), 1) << "it was refused";
        Replies::onSessionReset();
        netServices().onSessionReset();
        stage.enter();
        EXPECT_EQ(act(), 1) << "it was lost with the line";
    }
}

}  // namespace
