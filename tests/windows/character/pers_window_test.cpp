#include "game/windows/character/pers_window.h"

#include <gmock/gmock.h>

#include "game/core/events.h"
#include "game/core/model.h"
#include "game/data/levels.h"
#include "game/data/spells.h"
#include "game/model/bag.h"
#include "game/windows/character/character_view_base.h"
#include "game/windows/character/notices/levelup_window.h"
#include "game/windows/character/stats_table_view.h"
#include "game/windows/character/user_info_frame.h"
#include "tests/stage/game_stage.h"

using testing::Contains;
using testing::HasSubstr;

namespace {

constexpr long BothHands = 7;

class PersWindow : public testing::Test {
protected:
    HeroSlotCell* slot(const std::string& name) {
        return stage.find<HeroSlotCell>([&](HeroSlotCell& cell) { return cell.getSlot() == name; });
    }
    GameStage stage;
};

TEST_F(PersWindow, ShowsWhatTheHeroWearsAndFollowsIt) {
    stage.screen.onUserInfoClick(GUIHeroWindowModeHero);
    stage.load();
    stage.run(0.5f);
    stage.picture("pers_window");
    ASSERT_NE(slot("rightHand"), nullptr);

    ItemData weapon;
    for (const auto& [id, item] : stage.user().bag.items) {
        if (item.getArticle()) weapon = item;
    }
    weapon.setSlot(BothHands);
    weapon.setPlaceCount("slots", 1);
    stage.user().bag.items[weapon.getId()] = weapon;
    Model::sharedInstance()->scheduleEvent(EvtBagChanged);
    stage.run(0.1f);
    EXPECT_EQ(slot("rightHand"), nullptr) << "the weapon takes both hands";
    ASSERT_NE(slot("leftHand"), nullptr);
    EXPECT_EQ(slot("leftHand")->itemId(), weapon.getId());

    stage.tap("Характеристики");
    stage.picture("pers_stats");
    EXPECT_NE(stage.find<StatsViewImmutable>(), nullptr);
}

TEST_F(PersWindow, EachPageNamesItselfInTheCaption) {
    stage.screen.onUserInfoClick(GUIHeroWindowModeMounts);
    stage.load();
    stage.run(0.1f);
    stage.picture("pers_mounts");
    EXPECT_THAT(stage.texts(), Contains(HasSubstr("Ездовые животные")));
    stage.screen.onUserInfoClick(GUIHeroWindowModeVurodu);
    stage.load();
    stage.run(0.1f);
    stage.picture("pers_vurodu");
}

TEST_F(PersWindow, ANewLevelIsAnnouncedAndCanBeClosed) {
    stage.user().setLevel(6);
    stage.run(0.1f);
    stage.picture("levelup");
    ASSERT_TRUE(stage.screen.getLevelupWindow()->getIsOpen());
    stage.screen.showTaskWindow(1);
    stage.tap("Продолжить");
    EXPECT_FALSE(stage.screen.getLevelupWindow()->getIsOpen());
}

TEST(StatsTable, GainsAreRoundedAndRangesAreShown) {
    Skill skill;
    EXPECT_EQ(GUIStatsTableView::formatGain(skill, 0.3, 2.3), "(+2)");
    EXPECT_EQ(GUIStatsTableView::formatGain(skill, 10, 12.5), "(+2.5)");
    EXPECT_EQ(GUIStatsTableView::formatGain(skill, 10, 9), "");
    skill.setShowRange(0.25);
    EXPECT_EQ(GUIStatsTableView::formatValue(skill, 100), "75 - 125");
}

}  // namespace
