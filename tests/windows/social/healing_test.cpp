#include <gmock/gmock.h>

#include "game/data/clans.h"
#include "game/data/game_settings.h"
#include "game/data/items.h"
#include "game/events/player.h"
#include "game/gui/entry/check_box.h"
#include "game/gui/kit/button.h"
#include "game/model/bag.h"
#include "game/windows/social/heal_requested.h"
#include "game/windows/social/healer_dialog.h"
#include "tests/stage/game_stage.h"

using namespace testing;

namespace {

enum Articles : long { Ribs = 501, Arm = 502, Skull = 503 };  // worth 130, 196 and 337.5 an hour

class Healing : public Test {
protected:
    Healing() {
        vasya.nick = "Vasya";
        petya.nick = "Petya";
        stage.user().skills["injuryHealMult"] = 50;
        stage.sent();
    }

    core::Amf wound(long id, long injuryId, double hours = 1) const {
        return rows({{"id", id},
                     {"injuryId", injuryId},
                     {"itemTplId", Ribs + injuryId - 1},
                     {"expireTime", stage.clock + hours * 3600}});
    }
    /// The patient could cure half of them himself, at the full price.
    void answer(const std::map<std::string, core::Amf>& injuries, long rank = 2) {
        stage.reply("healInfo",
                    {{"injuries", rows(injuries)}, {"myHealRank", rank}, {"healRank", 1}, {"healMult", 100}});
    }
    void offer(const std::string& healer, long cost) {
        stage.hear("healRequested", {{"healer", rows({{"nick", healer}, {"level", 7}})},
                                     {"injuries", rows({{"1", 31}, {"2", 32}, {"3", 99}})},
                                     {"cost", cost},
                                     {"expireTime", 60}});
    }

    GameStage stage;
    GUIHealerDialog& dialog = *stage.screen.getHealerDialog();
    GUIHealRequested& request = *stage.screen.getHealRequestedDialog();
    BaseUser vasya, petya;
};

TEST_F(Healing, IsOfferedToThePlayerOnTheScreen) {
    dialog.openWithUser(&vasya);
    EXPECT_FALSE(dialog.getIsOpen());
    answer({{"1", wound(11, 1)}, {"2", wound(12, 2)}, {"3", wound(13, 3)}});
    ASSERT_TRUE(dialog.getIsOpen());
    stage.picture("healer");
    dialog.openWithUser(&petya);  // his injuries aren't known yet
    stage.sent();
    stage.tap("Предложить лечение");
    EXPECT_THAT(stage.sent(), ElementsAre("healRequest cost=243 injuries=[11 12] nick=Vasya"));

    answer({});
    EXPECT_FALSE(dialog.getIsOpen()) << "he is well";
}

TEST_F(Healing, CanBeForNothingAndOfSomeInjuriesOnly) {
    dialog.openWithUser(&vasya);
    answer({{"1", wound(11, 1)}, {"2", wound(12, 2)}});
    stage.tap(stage.find<GUICheckBox>());
    stage.sent();
    stage.tap("Лечить бесплатно");
    stage.picture("healer_for_free");
    stage.tap("Да");
    EXPECT_THAT(stage.sent(), ElementsAre("healRequest cost=0 injuries=[12] nick=Vasya"));
    EXPECT_FALSE(dialog.getIsOpen());
}

TEST_F(Healing, NeedsAGoodHealer) {
    dialog.openWithUser(&vasya);
    answer({{"1", wound(13, 3)}});
    stage.picture("healer_unable");
    EXPECT_THAT(stage.texts(&dialog), Contains(HasSubstr("У персонажа нет травм")));
    stage.tap("Закрыть");
    EXPECT_FALSE(dialog.getIsOpen());
}

TEST_F(Healing, EveryOfferIsAnsweredOnce) {
    for (const long id : {31, 32})
        stage.hear("addBuff", {{"id", id},
                               {"injuryId", 1},
                               {"itemTplId", Ribs},
                               {"expireTime", stage.clock + 3600. * double(id - 30)}});
    offer("Vasya", 300);
    stage.tap("Подробнее");
    ASSERT_TRUE(request.getIsOpen());
    stage.picture("heal_requested");
    EXPECT_THAT(stage.texts(&request), IsSupersetOf({"3", "90"})) << "one lasts an hour, the other two";
    offer("Petya", 200);
    stage.tap("Подробнее");
    EXPECT_THAT(stage.sent(), ElementsAre("declineHealRequest nick=Vasya"));
    EXPECT_THAT(stage.texts(&request), Contains(HasSubstr("Petya")));

    offer("Petya", 90000);
    EXPECT_FALSE(request.getIsOpen()) << "what it showed isn't what he would pay";
    stage.tap("Подробнее");
    stage.tap("Согласиться");
    stage.reply("acceptHealRequest", {{"status", false}, {"error", "Не хватает денег"}});
    stage.screen.window(MainGUI::Window::Alert)->close();
    stage.tap("Согласиться");
    stage.tap("Согласиться");  // no answer yet
    EXPECT_THAT(stage.sent(), ElementsAre("acceptHealRequest nick=Petya", "acceptHealRequest nick=Petya"));
    stage.reply("acceptHealRequest");
    EXPECT_FALSE(request.getIsOpen());

    offer("Vasya", 300);
    stage.tap("Подробнее");
    auto* const yes = stage.findIn<Gui::ThinButton>(&request);
    yes->dispatchAction(yes->getDelegateId(), GUIWidget::Click, 0);
    request.close();  // a fight begins in the same frame
    stage.frame();
    EXPECT_THAT(stage.sent(), ElementsAre("declineHealRequest nick=Vasya"));
}

}  // namespace
