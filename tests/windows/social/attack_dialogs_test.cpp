#include <gmock/gmock.h>

#include "game/data/areas.h"
#include "game/windows/items/cells/item_cell.h"
#include "game/windows/social/attack_user_dialog.h"
#include "game/windows/social/curse_user_dialog.h"
#include "tests/stage/game_stage.h"

using namespace testing;

namespace {

class AttackDialogs : public Test {
protected:
    AttackDialogs() {
        vasya.nick = "Vasya";
        petya.nick = "Petya";
        vasya.kind = petya.kind = stage.user().getArea()->kind + 1;
        stage.player["items"] = rows({});
        stage.enter();
        stage.sent();
    }
    void give(const std::string& id, long itemTplId) {
        stage.hear("itemInfo", {{"id", id}, {"itemTplId", itemTplId}, {"place", rows({{"bag", 1}})}});
    }
    static core::Amf kinds(std::initializer_list<long> ids) {
        std::map<std::string, core::Amf> told;
        for (const long id : ids) told[std::to_string(id)] = rows({{"assaultId", id}, {"status", true}});
        return rows(told);
    }

    GameStage stage;
    BaseUser vasya, petya;
};

TEST_F(AttackDialogs, AnAttackGoesToThePlayerOnTheScreen) {
    give("17", 214);
    GUIAttackUserDialog& dialog = *stage.screen.getAttackUserDialog();
    dialog.openWithData(&vasya, {});
    EXPECT_FALSE(dialog.getIsOpen());
    stage.reply("assault", {{"assaults", kinds({1, 2, 3, 99})}});
    ASSERT_TRUE(dialog.getIsOpen());
    stage.picture("attack_user");
    dialog.openWithData(&petya, {});
    stage.sent();
    stage.tap("Напасть");
    EXPECT_THAT(stage.sent(), ElementsAre("assault assaultId=1 nick=Vasya"));

    stage.reply("assault", {{"assaults", kinds({})}});
    EXPECT_FALSE(dialog.getIsOpen()) << "there is no way to attack him";
}

TEST_F(AttackDialogs, AnEnemyOfTheClanCanBeAttackedUnderItsStandard) {
    stage.player["clan"] = rows({{"id", 5}, {"title", "The Rowans"}});
    stage.enter();
    stage.hear("clanWarStarted", {{"oppClan", rows({{"id", 9}, {"title", "The Thistles"}})}});
    vasya.clan.title = "The Thistles";
    give("17", 215);
    GUIAttackUserDialog& dialog = *stage.screen.getAttackUserDialog();
    dialog.openWithData(&vasya, {});
    stage.reply("assault", {{"assaults", kinds({1, 2, 3})}});
    stage.reply("clanAssault", {{"assaults", kinds({1, 2})}});
    stage.picture("attack_enemy");
    stage.sent();
    stage.tap("Напасть");
    EXPECT_THAT(stage.sent(), ElementsAre("clanAssault assaultId=1 nick=Vasya"));
    EXPECT_FALSE(dialog.getIsOpen());
}

TEST_F(AttackDialogs, AFightIsJoinedWithTheChosenItem) {
    give("17", 214);
    long chosen = 0;
    stage.screen.getAttackUserDialog()->openWithData(nullptr, [&](long kindId) { chosen = kindId; });
    stage.reply("assault", {{"assaults", kinds({1})}});
    stage.sent();
    stage.tap("Напасть");
    EXPECT_EQ(chosen, 1);
    EXPECT_THAT(stage.sent(), IsEmpty());
}

TEST_F(AttackDialogs, AScrollCursesThePlayerOnTheScreen) {
    GUICurseUserDialog& dialog = *stage.screen.getCurseUserDialog();
    for (long i = 0; i < 6; ++i) give("2" + std::to_string(i), i ? 280 + i : 213);
    give("27", 213);
    dialog.open(&vasya);
    dialog.open(&petya);
    stage.picture("curse_user");
    EXPECT_THAT(stage.texts(&dialog), Contains(HasSubstr("Petya")));
    stage.tap(stage.find<GUIItemCell>([](GUIItemCell& cell) { return cell.getCurseScrollId() == "23"; }));
    EXPECT_THAT(stage.sent(), ElementsAre("curse id=23 nick=Petya"));
    EXPECT_FALSE(dialog.getIsOpen());
}

}  // namespace
