#include <gmock/gmock.h>

#include "game/core/events.h"
#include "game/core/model.h"
#include "game/data/bots.h"
#include "game/data/collections.h"
#include "game/data/levels.h"
#include "game/data/vurodu.h"
#include "game/gui/entry/text_edit.h"
#include "game/gui/kit/button.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/widgets/label.h"
#include "game/model/task_vo.h"
#include "game/model/user_vo.h"
#include "game/model/vurodu_vo.h"
#include "game/windows/character/book/book_window.h"
#include "game/windows/character/book/spell_data.h"
#include "game/windows/character/collections/collection_items.h"
#include "game/windows/character/collections/collection_ready_window.h"
#include "game/windows/character/collections/collections_page.h"
#include "game/windows/character/collections/collections_window.h"
#include "game/windows/character/notices/levelup_window.h"
#include "game/windows/character/notices/up_window.h"
#include "game/windows/character/reputations/reputations_window.h"
#include "game/windows/character/user_info_ext.h"
#include "game/windows/character/vurodu/vurodu_rename_window.h"
#include "game/windows/items/cells/item_cell.h"
#include "game/windows/items/info/item_info.h"
#include "tests/stage/game_stage.h"

using testing::Contains;
using testing::HasSubstr;
using testing::Matches;

namespace {

/// The smallest screen: what fits there fits everywhere.
class CharacterLists : public testing::Test {
protected:
    void show(const char* name) {
        stage.load();
        stage.run(0.1f);
        stage.picture(name);
    }
    GameStage stage{MainGUI::Normal, 1024, 600};
};

TEST_F(CharacterLists, TheBookShowsTheSchoolsAndTheirSpells) {
    stage.screen.getBookWindow()->open();
    show("book_600");
    const auto schools = Gui::Book::Detail::getSchools();
    ASSERT_FALSE(schools.empty());
    const DmgType& fire = *stage.world.dmgTypes.get(4);
    stage.screen.getBookWindow()->selectPage(&fire);
    show("book_school_600");
    const auto isLong = [](GUIListPanel& it) { return it.getScrollLength() > 100; };
    auto* const spells = stage.find<GUIListPanel>(isLong);
    ASSERT_NE(spells, nullptr);
    spells->setScrollPosition(90);
    stage.hear("addAttr", {{fire.attr, 1}});
    EXPECT_EQ(spells->getScrollPosition(), 90) << "he reads on";
}

TEST_F(CharacterLists, ACollectionIsAnnouncedWhenTheServerHasTakenIt) {
    stage.screen.getCollectionsWindow()->open();
    show("collections_600");
    const long id = stage.world.collections.begin()->first;
    stage.sent();
    handInCollection(id);
    EXPECT_FALSE(stage.screen.getCollectionReadyWindow()->getIsOpen());
    stage.reply("exchangeCollection");
    stage.run(0.1f);
    EXPECT_TRUE(stage.screen.getCollectionReadyWindow()->getIsOpen());
    stage.screen.setState(MainGUI::Fight);
    stage.run(0.1f);
    EXPECT_FALSE(stage.screen.getCollectionReadyWindow()->getIsOpen());
    stage.screen.setState(MainGUI::Normal);
    stage.run(0.1f);
    EXPECT_TRUE(stage.screen.getCollectionReadyWindow()->getIsOpen());
    show("collection_ready_600");
    stage.tap("Закрыть");
    handInCollection(id);
    stage.reply("exchangeCollection", {{"status", false}, {"error", "Нет"}});
    stage.run(0.1f);
    EXPECT_FALSE(stage.screen.getCollectionReadyWindow()->getIsOpen()) << "refused";
}

TEST_F(CharacterLists, EachPieceOfACollectionOpensWhereverItLies) {
    constexpr long Marble = 266;
    auto& collections = *stage.screen.getCollectionsWindow();
    const auto opens = [&] {
        collections.showUsingCollectionId(4, false);
        stage.run(0.1f);
        stage.tap(GameStage::findIn<GUIItemCell>(
            &collections, [](GUIItemCell& it) { return it.getItemTplId() == Marble; }));
        const auto& info = *stage.screen.getItemInfo();
        const bool isOpen = info.getIsOpen() && info.getShown().itemTplId == Marble;
        stage.screen.hideItemInfo();
        return isOpen;
    };
    EXPECT_TRUE(opens()) << "he has none";
    for (const char* const place : {"bag", "chest1", "slots"}) {
        stage.hear("itemInfo", {{"id", "marble"}, {"itemTplId", Marble}, {"place", rows({{place, 1}})}});
        EXPECT_TRUE(opens()) << place;
    }
}

TEST_F(CharacterLists, ANewLevelCanBeReadToTheEnd) {
    stage.user().setLevel(6);
    stage.run(0.1f);
    show("levelup_600");
    stage.tap("Продолжить");
    EXPECT_FALSE(stage.screen.getLevelupWindow()->getIsOpen());
    stage.screen.onUserInfoClick(4);
    show("mounts_600");
}

TEST_F(CharacterLists, AReputationRankIsAnnouncedWhenItIsGainedNotWhenItIsLost) {
    const ReputationRank* high = nullptr;
    for (const auto& [id, rank] : stage.world.reputationRanks) {
        const Reputation* const reputation = stage.world.reputations.get(rank.reputationId);
        if (reputation && !reputation->notRep && rank.attrValue > 0) high = &rank;
    }
    ASSERT_NE(high, nullptr);
    const std::string attr = stage.world.reputations.get(high->reputationId)->attr;
    const auto reach = [&](long value) { stage.hear("addAttr", {{attr, value - stage.user().attrs[attr]}}); };
    reach(high->attrValue);
    EXPECT_TRUE(stage.screen.getRepRankUpWindow()->getIsOpen());
    show("rep_up_600");
    stage.tap("Продолжить");
    reach(high->attrValue - 1);
    EXPECT_FALSE(stage.screen.getRepRankUpWindow()->getIsOpen());

    stage.screen.getReputationsWindow()->openOnCurrentReputationRank(high->reputationId);
    show("reputations_600");
}

TEST_F(CharacterLists, ADragonIsTrainedAndKeepsTheNameThatIsTyped) {
    const BotTpl* hatchling = nullptr;
    for (const auto& [id, tpl] : stage.world.botTpls) {
        if (!hatchling && tpl.groupId == stage.world.vuroduSettings.groupId) hatchling = &tpl;
    }
    ASSERT_NE(hatchling, nullptr);
    VuroduData news;
    news.botTplId = hatchling->id;
    news.skills = hatchling->skills;
    stage.user().vurodu.updateInfo(news);
    stage.screen.onUserInfoClick(2);
    show("dragon_600");
    stage.tap("Тренировка");
    show("dragon_training_600");
    stage.screen.openVuroduRenameWindow();
    show("dragon_rename_600");
    auto& window = *stage.screen.getVuroduRenameWindow();
    GUIWidget& hero = *stage.screen.window(MainGUI::Window::Pers);
    stage.screen.moveWidgetOnTop(&hero);  // he touches it
    stage.screen.openVuroduRenameWindow();
    EXPECT_GT(window.z(), hero.z());
    auto* const field = GameStage::findIn<GUITextEdit>(&window);
    field->setWString(field->getWString() + L" ");  // as phones add it
    stage.tap("Переименовать");
    EXPECT_THAT(stage.texts(), Contains(HasSubstr("Введите новое имя")));
    stage.screen.window(MainGUI::Window::Alert)->close();

    stage.tap(field);
    stage.type(" the Great");
    stage.run(0.1f);
    const std::wstring typed = field->getWString();
    EXPECT_THAT(typed, testing::EndsWith(L" the Great"));
    stage.hear("itemInfo", {{"id", "bread"}, {"itemTplId", 202}, {"place", rows({{"bag", 7}})}});
    stage.hear("userInfo", {{"money", rows({{"1", 5}, {"2", 100000}})}});
    EXPECT_EQ(field->getWString(), typed);
    stage.sent();
    stage.tap("Переименовать");
    EXPECT_THAT(stage.sent(), testing::ElementsAre(HasSubstr("vuroduRename")));
    window.open();
    stage.frame();
    field->setWString(typed);
    stage.tap("Переименовать");
    EXPECT_THAT(stage.sent(), testing::IsEmpty()) << "only the first name is free";

    stage.hear("vuroduInfo", {{"nick", "Soot"}});
    stage.hear("userInfo", {{"money", rows({{"1", 5}, {"2", 0}})}});
    EXPECT_THAT(GameStage::texts(&window), Contains(HasSubstr("Недостаточно реалов")));
    stage.tap("Пополнить счет");
    EXPECT_TRUE(stage.screen.window(MainGUI::Window::Bank)->getIsOpen());
}

TEST_F(CharacterLists, NewsLeaveThePlayerWhereHeIs) {
    // The main screen takes the goal's marks away and sets them again with all news of quests.
    auto& collections = *stage.screen.getCollectionsWindow();
    const auto hearOfQuests = [&] {
        collections.removeGoalHilight();
        collections.setGoalHilight(TargetObjectVO("type:interface, subType:collectItem, id:2"));
        stage.run(0.1f);
    };
    const auto isOn = [&](const char* page) {
        return Matches(Contains(HasSubstr(page)))(GameStage::texts(&collections));
    };
    hearOfQuests();
    collections.open();
    stage.run(0.1f);
    EXPECT_TRUE(isOn("Finds from the moor")) << "the quest asks for it";
    collections.setPageUsingCollectionTypeId(1);
    hearOfQuests();
    EXPECT_TRUE(isOn("Marbles")) << "he may leave it";
    collections.showUsingCollectionId(9, false);
    stage.run(0.1f);
    EXPECT_TRUE(isOn("Buttons for a coat"));

    const auto* const row = stage.find<Gui::Collections::PageItem>();
    const auto* const button = GameStage::findIn<Gui::ThinButton>(row);
    stage.hear("itemInfo", {{"id", "bread"}, {"itemTplId", 202}, {"place", rows({{"bag", 7}})}});
    EXPECT_EQ(stage.find<Gui::Collections::PageItem>(), row);
    EXPECT_EQ(GameStage::findIn<Gui::ThinButton>(row), button) << "it may be under his finger";
    stage.hear("itemInfo", {{"id", "button"}, {"itemTplId", 609}, {"place", rows({{"bag", 70}})}});
    EXPECT_THAT(GameStage::texts(row), Contains(HasSubstr("70")));
}

TEST_F(CharacterLists, WhatAFightBringsIsToldAfterItEachOnce) {
    const std::vector<GUIWidget*> notices = {stage.screen.getLevelupWindow(),
                                             stage.screen.getHonorRankUpWindow(),
                                             stage.screen.getRepRankUpWindow()};
    const auto open = [&] { return std::ranges::count_if(notices, &GUIWidget::getIsOpen); };
    stage.screen.setState(MainGUI::Fight);
    stage.run(0.1f);
    stage.hear("userInfo", {{"exp", 1500}});
    stage.hear("userInfo", {{"level", 6}, {"rank", stage.user().getRank() + 1}});
    stage.hear("addAttr", {{"repRowanford", 100000}});
    EXPECT_EQ(open(), 0);
    stage.screen.setState(MainGUI::Normal);
    stage.run(0.2f);
    EXPECT_EQ(open(), 3);
    for (int i = 0; i < 3; ++i) stage.tap("Продолжить");
    stage.run(1);
    EXPECT_EQ(open(), 0);
}

TEST_F(CharacterLists, AQuestThatEndsWithTheFightWaitsForTheNewLevel) {
    constexpr long Quest = 5, Unknown = 77;
    const GUIWidget* const notice = stage.screen.getLevelupWindow();
    const GUIWidget* const quest = stage.screen.window(MainGUI::Window::Task);
    stage.screen.setState(MainGUI::Fight);
    stage.run(0.1f);
    stage.hear("userInfo", {{"level", 6}});
    stage.hear("userInfo", {{"level", Unknown}});
    stage.hear("taskInfo", {{"taskId", Quest}, {"finish", true}});
    stage.screen.setState(MainGUI::Normal);
    stage.run(0.2f);
    EXPECT_TRUE(notice->getIsOpen());
    stage.screen.setState(MainGUI::Fight);
    stage.run(0.1f);
    stage.screen.setState(MainGUI::Normal);
    stage.run(0.2f);
    EXPECT_TRUE(notice->getIsOpen()) << "the next fight has come too soon";
    EXPECT_THAT(GameStage::texts(notice), Contains(HasSubstr("предметы 6 уровня")));
    EXPECT_FALSE(quest->getIsOpen());
    show("levelup_unknown_600");
    stage.tap("Продолжить");
    stage.run(0.2f);
    EXPECT_FALSE(notice->getIsOpen());
    EXPECT_TRUE(quest->getIsOpen());
    show("levelup_then_quest_600");
}

TEST_F(CharacterLists, AnotherPlayersProfileIsShown) {
    UserFullPubData& profile = stage.user().fullPubData;
    profile.nick = "JuniperOfTheThirteenHills";
    profile.level = 7;
    profile.gender = 2;
    profile.kind = 1;
    profile.clan.title = "../Owls, or the Patient Watchers of all that Flies by Night";
    profile.clan.picture = "shared/images/u/clan/guard_big.png";
    Model::sharedInstance()->scheduleEvent(EvtUserFullPubDataReply);
    stage.run(0.1f);
    ASSERT_TRUE(stage.screen.getUserInfoExt()->getIsOpen());
    show("other_player_600");
    const GUIWidget& window = *stage.screen.getUserInfoExt();
    for (const std::string& name : {profile.nick, profile.clan.title}) {
        const auto* const label =
            GameStage::findIn<GUILabel>(&window, [&](GUILabel& it) { return it.getString() == name; });
        ASSERT_TRUE(label) << name;
        const float end = label->toWorld({float(label->getWidth()), 0}).x;
        EXPECT_LT(end, window.toWorld({float(window.getWidth() - 20), 0}).x) << name;
    }
}

}  // namespace
