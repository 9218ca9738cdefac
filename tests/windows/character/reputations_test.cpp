// The reputations window: its list, and the panel beside it.

#include "game/windows/character/reputations/reputations_window.h"

#include <gmock/gmock.h>

#include "game/data/levels.h"
#include "game/windows/character/reputations/reputation_rows.h"
#include "tests/stage/game_stage.h"

using testing::AllOf;
using testing::Contains;
using testing::HasSubstr;
using testing::IsSupersetOf;
using testing::Not;

namespace {

constexpr long Rowanford = 1;

class Reputations : public testing::Test {
protected:
    /// Points in Rowanford, where ranks begin at 0, 50, 200 and 600.
    void reach(long points) {
        stage.hear("userInfo", {{"attrs", rows({{"repRowanford", points}})}});
        stage.load();
    }
    std::vector<std::string> texts() { return GameStage::texts(&window); }

    GameStage stage{MainGUI::Normal, 1024, 600};
    Gui::Reputations::Window& window = *stage.screen.getReputationsWindow();
};

TEST(ReputationParameters, PointsAreMeasuredAgainstTheNextRank) {
    GameStage stage;
    const Reputation* const rowanford = stage.world.reputations.get(Rowanford);
    const struct {
        double points;
        long rank, next;
        int progress;
    } cases[] = {{-1, 0, 0, 0}, {0, 11, 50, 0}, {49.9, 11, 50, 98}, {50, 12, 200, 25}, {600, 14, -1, 100}};
    for (const auto& it : cases) {
        stage.user().attrs[rowanford->attr] = it.points;
        const Gui::Reputations::ReputationParameters parameters(rowanford);
        EXPECT_EQ(parameters.getCurrentReputationRankIdOptional().value_or(0), it.rank) << it.points;
        EXPECT_EQ(parameters.getNextReputationRankValueOptional().value_or(-1), it.next) << it.points;
        EXPECT_EQ(parameters.getCurrentReputationRankProgress(), it.progress) << it.points;
    }
}

TEST_F(Reputations, NewsLeaveThePlayerWhereHeReads) {
    reach(60);
    window.openOnCurrentReputationRank(Rowanford);
    stage.load();
    stage.picture("reputations_rank");
    EXPECT_THAT(texts(), IsSupersetOf({"60/200 (Known)", "Прогресс: 30%", "Получено", "Не получено"}));
    EXPECT_THAT(texts(), Contains(HasSubstr("репутация: 60/200 (Known)")));
    const auto* const row = stage.findIn<Gui::Reputations::List::GroupItem>(&window);
    reach(300);
    EXPECT_EQ(stage.findIn<Gui::Reputations::List::GroupItem>(&window), row);
    EXPECT_THAT(texts(), AllOf(Contains("300/600 (Liked)"), Contains("You are known here."),
                               Contains("Прогресс: 50%")));
}

TEST_F(Reputations, TheWholeReputationBringsAllThatIsReached) {
    reach(60);
    window.open();
    stage.load();
    stage.picture("reputations_closed");
    stage.tap(stage.findIn<Gui::Reputations::List::GroupItem>(&window));
    stage.load();
    stage.picture("reputations_whole");
    EXPECT_THAT(texts(), IsSupersetOf({"Доступные награды", "Подробнее"}));
    stage.tap(stage.findIn<Gui::Reputations::List::GroupItem>(&window));
    EXPECT_THAT(texts(), AllOf(Contains(HasSubstr("Выберите нужную")), Not(Contains("Подробнее"))));
}

TEST_F(Reputations, OneWithoutRanksCanBeOpened) {
    window.open();
    stage.tap("Gull Island");
    stage.load();
    stage.picture("reputations_no_ranks");
    EXPECT_THAT(texts(), Contains("Текущая репутация не дает доступа к предметам"));
}

}  // namespace
