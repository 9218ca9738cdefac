#include "game/windows/economy/store.h"

#include <gmock/gmock.h>

#include "game/data/game_settings.h"
#include "game/data/npcs.h"
#include "game/gui/lists/arrow_scroll.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/model/task_vo.h"
#include "tests/windows/economy/reading.h"

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {

enum : long { Ilse = 4, Favourites = -1, Goals = -2 };

/// Rowan in the shops, and the test as the server.
struct Shops : GameStage {
    explicit Shops(int height = 768) : GameStage(MainGUI::Normal, 1024, height) {}

    GUIStore& store() { return *screen.getStoreWindow(); }
    /// Everything in the tables, but one offer isn't sold to him.
    void answer(long npcId, long restricted = 0) {
        std::map<std::string, core::Amf> offers;
        for (const auto& [id, offer] : world.npcItems) {
            const std::string why = id == restricted ? "Not to you" : "";
            if (offer.npcId == npcId)
                offers[std::to_string(id)] = rows({{"id", id}, {"restricted", why}, {"key", "k"}});
        }
        reply("processStore", {{"npcItems", rows(offers)}});
    }
    std::vector<long> offers() {
        std::vector<long> ids;
        findIn<GUIStoreCell>(&store(), [&](GUIStoreCell& cell) {
            ids.push_back(cell.getOffer().id);
            return false;
        });
        return ids;
    }
    long tab() {
        const auto* const chosen =
            findIn<GUIStoreItemSubType>(&store(), [](auto& it) { return it.getIsSelected(); });
        return chosen ? chosen->getId() : 0;
    }
};

TEST(Store, ShowsWhatAnNpcWouldSell) {
    Shops shops;
    shops.screen.openStoreWithNpcId(Ilse);
    EXPECT_THAT(shops.sent(), ElementsAre("processStore npcId=4"));
    EXPECT_THAT(shops.offers(), IsEmpty());
    shops.comeBack();
    EXPECT_THAT(shops.sent(), Contains("processStore npcId=4")) << "the answer was lost with the line";
    shops.answer(Ilse);
    EXPECT_THAT(shops.offers(), IsEmpty()) << "it comes too late";
    shops.answer(Ilse);
    ASSERT_THAT(shops.offers(), Not(IsEmpty()));
    EXPECT_GT(GameStage::findIn<GUIStoreCell>(&shops.store())->getWorldCenter().y,
              shops.store().getWorldCenter().y)
        << "they begin at the top";

    const long refused = shops.offers().front();
    shops.screen.openStoreWithNpcId(Ilse);
    shops.run(0.5f);
    shops.answer(Ilse, refused);
    EXPECT_THAT(shops.offers(), Not(Contains(refused)));
    shops.tapAtOnce(GameStage::findIn<GUIStoreCell>(&shops.store()));
    EXPECT_TRUE(shops.screen.window(MainGUI::Window::ItemInfo)->getIsOpen()) << "he knows what he wants";
    shops.screen.hideItemInfo();
    shops.sent();
    shops.tap("Показать доступные");
    EXPECT_THAT(shops.offers(), Contains(refused));
    EXPECT_THAT(shops.sent(), ElementsAre(HasSubstr("storeCustomData key=storeSettingsMobile")));
}

TEST(Store, SellsTheNextThingWhenTheFirstOneHasJustBeenPaid) {
    Shops shops;
    shops.screen.onButtonStore();
    shops.store().setGoalHilight(TargetObjectVO("type:interface, subType:buyInStore, id:201"));
    shops.run(1);
    const auto words = [&] { return GameStage::findIn<GUICustomRichTextView>(&shops.store()); };
    ASSERT_TRUE(words());
    shops.hear("userInfo", {{"money", rows({{"1", 500L}})}});
    shops.frame();
    shops.tapAtOnce(words());
    EXPECT_TRUE(shops.screen.window(MainGUI::Window::ItemInfo)->getIsOpen());
}

TEST(Store, OpensAtItsFirstTabOnceTheLimitsHaveChanged) {
    Shops shops;
    const auto reopen = [&] {
        shops.store().close();
        shops.frame();
        shops.screen.onButtonStore();
        shops.frame();
    };
    shops.screen.onButtonStore();
    shops.frame();
    const long first = shops.tab();
    shops.tap("Избранное");
    shops.store().onUserNpcItemGroups();
    shops.frame();
    EXPECT_EQ(shops.tab(), Favourites) << "the player is there";
    reopen();
    EXPECT_EQ(shops.tab(), Favourites);
    shops.store().close();
    shops.store().onUserNpcItemGroups();
    reopen();
    EXPECT_EQ(shops.tab(), first);
}

TEST(Store, OnlyAnotherGoalInterrupts) {
    Shops shops;
    shops.screen.onButtonStore();
    shops.frame();
    const long first = shops.tab();
    const auto news = [&](const std::string& goal) {
        shops.store().removeGoalHilight();
        if (!goal.empty()) shops.store().setGoalHilight(TargetObjectVO(goal));
        shops.frame();
    };
    news("type:interface, subType:buyInStore, id:202");
    EXPECT_EQ(shops.tab(), Goals);
    EXPECT_EQ(shops.offers().size(), 1u);
    shops.tap("Избранное");
    news("type:interface, subType:buyInStore, id:202");
    EXPECT_EQ(shops.tab(), Favourites);
    news("type:interface, subType:buyInStore, id:201");
    EXPECT_EQ(shops.tab(), Goals);
    news("");
    EXPECT_EQ(shops.tab(), first);
    EXPECT_THAT(shops.texts(), Not(Contains("Цели задания")));
}

TEST(Store, CanBeReadOnEveryScreen) {
    for (const int height : {768, 600}) {
        Shops shops(height);
        for (const std::string language : {"ru", "en", "de"}) {
            speak(shops, language);
            const std::string name = language + "_" + std::to_string(height);
            const auto look = [&](const std::string& page) {
                shops.load();
                shops.run(0.3f);
                shops.picture("store_" + page + "_" + name);
                EXPECT_THAT(textsOutside(shops.store()), IsEmpty()) << page << name;
            };
            shops.screen.openStoreWithNpcId(Ilse);
            shops.answer(Ilse);
            look("npc");
            shops.screen.onButtonStore();
            shops.frame();
            shops.tap(GameStage::findIn<GUIQualityFiltersButton>(&shops.store()));
            look("global");
            shops.store().setGoalHilight(TargetObjectVO("type:interface, subType:buyInStore, id:216"));
            look("best_buy");
            EXPECT_THAT(textsOutside(*GameStage::findIn<GUIStoreCell>(&shops.store())), IsEmpty()) << name;
        }
    }
}

}  // namespace
