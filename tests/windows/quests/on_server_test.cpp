// A quest from its first word to its reward, against a real server. Pictures: build/pictures/live/

#include "game/area/screen/main_area_frame.h"
#include "game/core/model.h"
#include "game/gui/widgets/label.h"
#include "game/model/task_vo.h"
#include "game/windows/quests/dialog_slots.h"
#include "game/windows/quests/npc_dialog.h"
#include "game/windows/quests/task_window.h"
#include "tests/fight/on_the_server.h"
#include "tests/stage/game_stage.h"

using namespace testing;

namespace {

constexpr long Letter = 2;                // a quest
constexpr long ToTomas = 7, ToIlse = 11;  // ways
constexpr int QuestRow = -60, AnswerRow = -61, Take = -57;

class QuestOnServer : public OnTheServer {
protected:
    static UserVO& user() { return *world().user(); }
    static GUINpcDialog& dialog() { return *world().gui()->getNpcDialog(); }
    static const TaskVO* letter() { return user().getTaskVOById(Letter); }

    void goTo(long areaId) {
        server.control("player?nick=Rowan", "{\"areaId\": " + std::to_string(areaId) + "}");
        ASSERT_TRUE(soon([=] { return user().getAreaId() == areaId && user().areaLinks.size() > 0; }));
        rest();
    }
    void visit(long areaLinkId) {
        getMainArea()->processAreaLink(areaLinkId, {});
        ASSERT_TRUE(soon([] { return dialog().getIsOpen(); }));
    }
    void click(GUIWidget* widget, int id) {
        widget->getDelegate()->addWidgetAction(widget, id, GUIWidget::Click, 0);
        frame();
        frame();
    }
};

}  // namespace

TEST_F(QuestOnServer, ALetterIsTakenCarriedAndPaid) {
    enter(600);
    world().gui()->hideLoader();
    user().globalSettings["showLocationPreloader"] = false;
    goTo(1);
    visit(ToTomas);
    picture("quest_list");
    auto* const row =
        GameStage::findIn<GUIDialogSlot>(&dialog(), [](GUIWidget& it) { return it.getId() == Letter; });
    ASSERT_TRUE(row);
    click(row, QuestRow);
    const auto answer = [] { return GameStage::findIn<GUIAnswerSlot>(&dialog()); };
    ASSERT_TRUE(soon([&] { return answer() && answer()->getAnswerId() == 1; }));
    picture("quest_talk");
    for (int i = 0; i < 5 && answer() && answer()->getAnswerId() == 1; ++i) {
        const std::string said = answer()->getText();
        click(answer(), AnswerRow);
        ASSERT_TRUE(soon([&] { return !answer() || answer()->getText() != said; }));
    }
    ASSERT_TRUE(soon([] { return letter() && !letter()->getFinish(); }));
    EXPECT_TRUE(dialog().getIsOpen()) << "he has more to say";
    dialog().close();

    goTo(3);
    visit(ToIlse);
    ASSERT_TRUE(soon([] { return letter()->getFinish(); }));
    dialog().close();
    world().gui()->showTaskWindow(Letter);
    picture("quest_ready");
    const long money = user().gameCoins;
    auto* const window = world().gui()->getTaskWindow();
    auto* const take =
        GameStage::findIn<GUIWidget>(window, [](GUIWidget& it) { return it.getDelegateId() == Take; });
    ASSERT_TRUE(take);
    click(take, Take);
    EXPECT_TRUE(soon([] { return letter()->getFinished(); }));
    EXPECT_TRUE(soon([=] { return user().gameCoins > money; }));
    EXPECT_FALSE(window->getIsOpen());
    EXPECT_THAT(complaints, IsEmpty());
}
