#include "tests/stage/gui_stage.h"

#include <gtest/gtest.h>

#include <cmath>

#include "engine/data.h"
#include "game/app/end_game.h"
#include "game/assets/resources/resource_manager.h"
#include "game/core/image.h"
#include "game/core/model.h"
#include "game/core/services.h"
#include "game/core/utils.h"

using namespace engine;

namespace {

/// Hands everything on, as the game's own layer does.
class MainLayer : public Layer {
public:
    explicit MainLayer(GUIFrame& root) : root(root) {
        const Size window = Screen::shared().windowSize();
        root.setWidthAndHeight(int(window.width), int(window.height));
        addChild(&root);
        setTouchEnabled(true);
        scheduleUpdate();
    }

    void update(float dt) override {
        Model::sharedInstance()->dispatchAllScheduledEvents();
        root.update(dt);
        ResourceManager::sharedInstance()->update(dt);
    }
    void touchesBegan(TouchSet* touches, Event* event) override { root.touchesBegan(touches, event); }
    void touchesMoved(TouchSet* touches, Event* event) override { root.touchesMoved(touches, event); }
    void touchesEnded(TouchSet* touches, Event* event) override { root.touchesEnded(touches, event); }

private:
    GUIFrame& root;
};

}  // namespace

GuiStage::GuiStage(int width, int height, bool retina)
    : Stage(retina ? width * 2 : width, retina ? height * 2 : height), root(*GUIFrame::frame()) {
    Screen::shared().setRetinaSupport(retina);
    Screen::shared().forceRetina(retina);
    Image::init();
    show(create<MainLayer>(root));
    core::services().serverTime = [this] { return clock; };
    loadAtlas("static/data/atlas_gui");
    loadAtlas("static/data/atlas_gui2");
}

GuiStage::~GuiStage() {
    endGame();  // while there still is a clock
}

void GuiStage::rest() {
    if (std::abs(clock - lastTap) < BetweenTaps) clock = lastTap + BetweenTaps;
    lastTap = clock;
}

void GuiStage::loadAtlas(const std::string& name) {
    const std::string file = Image::m_retina ? name + "@2x" : name;
    const auto picture = adopt(Data::fromFile(file + ".png")), list = adopt(Data::fromFile(file + ".plist"));
    ASSERT_TRUE(picture && list) << "the package lacks " << file;
    Texture* const texture = Image::createTexture(name + ".png", picture.get(), Image::m_retina, true);
    Image::addSpriteFramesFromDictionary(Utils::dictionaryWithData(list.get()), texture);
}

std::vector<int> Listener::actions() {
    std::vector<int> codes;
    for (const Heard& it : heard) codes.push_back(it.action);
    heard.clear();
    return codes;
}
