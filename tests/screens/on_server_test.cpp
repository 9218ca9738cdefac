// The main screen against a real server: it follows the player at once, and keeps what he has set. Pictures:
// build/pictures/live/

#include <filesystem>

#include "game/core/model.h"
#include "game/data/bots.h"
#include "game/data/interface.h"
#include "game/fight/fight_user_vo.h"
#include "game/gui/widgets/sprite_button.h"
#include "game/model/bag.h"
#include "game/model/vurodu_vo.h"
#include "game/screens/main/hud/bottom_panel.h"
#include "game/screens/main/hud/opp_panel.h"
#include "game/screens/main/hud/pers_panel.h"
#include "game/screens/main/main_gui_event_id.h"
#include "game/windows/items/cells/item_cells.h"
#include "tests/fight/on_the_server.h"
#include "tests/stage/game_stage.h"

using namespace testing;
using Window = MainGUI::Window;
namespace Id = MainGuiEventId;
namespace Net = Vesko::Network::Default::Request;

#define EXPECT_SOON(condition) EXPECT_TRUE(soon([&] { return condition; })) << #condition

namespace {

constexpr long Sorrel = 102, Ale = 207, HorseToken = 231;

class Playing : public OnTheServer {
protected:
    static UserVO& user() { return *world().user(); }
    static MainGUI& gui() { return *world().gui(); }

    void logIn(long hero) {
        OnTheServer::logIn(hero);
        gui().hideLoader();
        frame();
    }
    void click(int id) {
        gui().addWidgetAction(&gui(), id, GUIWidget::Click, 0);
        frame();
        frame();
    }
    static std::string texts(Window name) {
        std::string all;
        for (const std::string& line : GameStage::texts(gui().window(name))) all += line + "|";
        return all;
    }
    void picture(const std::string& name) {
        for (int i = 0; i < 60 || !ResourceManager::sharedInstance()->isIdle(); ++i) frame();
        std::filesystem::create_directories(SOURCE_DIR "/build/pictures/live");
        EXPECT_TRUE(host->savePicture(SOURCE_DIR "/build/pictures/live/" + name + ".png"));
    }
};

}  // namespace

TEST_F(Playing, TheBarsFollowAtOnce) {
    enter();
    gui().hideLoader();
    world().menuButtons["auction"].level = 6;
    picture("before");

    const long money = user().gameCoins;
    ProcessStoreItem sword;
    sword.setNpcItemId(1);
    sword.setCount(1);
    Net::processStore(1, {sword});
    EXPECT_SOON(user().gameCoins < money);
    const size_t buffs = user().buffs.size();
    Net::useItem(user().bag.getItemDataByItemTplId(Ale, "")->getId(), "bag");
    EXPECT_SOON(user().buffs.size() > buffs);
    Net::useItem(user().bag.getItemDataByItemTplId(HorseToken, "")->getId(), "bag");
    EXPECT_SOON(user().getMountTplId() != 0);
    frame();
    EXPECT_THAT(texts(Window::PersPanel), HasSubstr(world().mountTpls.get(user().getMountTplId())->getTitle()));

    const engine::intrusive_ptr<engine::Texture> face(gui().getPersPanel()->getAvatarTexture());
    const long dragon = user().vurodu.getNextBotTplId();
    Net::vuroduLevelUp(dragon);
    server.control("player?nick=Rowan", R"({"outward": {"looks": [2, 4, 5], "hairColor": 13382451}})");
    EXPECT_SOON(user().vurodu.getArticle()->id == dragon);
    EXPECT_SOON(gui().getPersPanel()->getAvatarTexture() != face);
    picture("changed");

    EXPECT_FALSE(gui().isInterfaceAvailable("auction", ""));
    server.control("player?nick=Rowan", R"({"exp": 2500})");
    EXPECT_SOON(user().level == 6);
    EXPECT_TRUE(gui().isInterfaceAvailable("auction", ""));
    EXPECT_SOON(gui().window(Window::Levelup)->getIsOpen());
    picture("level");
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(Playing, WhatHeHasSetIsThereAfterANewLogin) {
    start({server.package(), PACKAGE_DIR});
    logIn(Rowan);
    const auto beltWidth = [] {
        return GameStage::findIn<GUIItemCells>(gui().getBottomPanel(), [](GUIItemCells& it) {
                   return it.getPlace() == user().getCurrentBelt();
               })->getWidth();
    };
    const auto slider = [] {
        return GameStage::findIn<GUISpriteButton>(gui().getBottomPanel(), [](GUISpriteButton& it) {
            return it.getPath().ends_with("slider.png");
        });
    };
    click(Id::SwitchBelt);
    EXPECT_EQ(user().getCurrentBelt(), "belt2");
    slider()->setPosition(slider()->getLeft() - 88, slider()->getBottom(), Place::BottomLeft);
    slider()->getDelegate()->addWidgetAction(slider(), 0, GUIWidget::TouchEnded, 0);
    frame();
    frame();
    const int width = beltWidth();
    user().globalSettings["noHelmet"] = true;
    user().saveGlobalSettings();
    picture("set");

    world().resetForLogin();
    logIn(Sorrel);
    EXPECT_EQ(user().getCurrentBelt(), "belt");
    EXPECT_NE(beltWidth(), width);
    EXPECT_FALSE(bool(user().globalSettings["noHelmet"]));
    picture("sorrel");

    world().resetForLogin();
    logIn(Rowan);
    EXPECT_SOON(user().getCurrentBelt() == "belt2");
    frame();
    EXPECT_EQ(beltWidth(), width);
    EXPECT_TRUE(bool(user().globalSettings["noHelmet"]));
    picture("again");
    EXPECT_THAT(complaints, IsEmpty());
}
