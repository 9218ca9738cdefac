#include "game/area/screen/area_panel.h"

#include "game/app/world.h"
#include "game/gui/kit/look.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite_button.h"
#include "game/screens/main/main_gui.h"
#include "game/screens/main/main_gui_event_id.h"

GUIAreaPanel* GUIAreaPanel::areaPanel(int x, int y, int placeFlags) {
    auto* const panel = engine::create<GUIAreaPanel>();
    panel->setPosition(x, y, placeFlags);
    return panel;
}

GUIAreaPanel::GUIAreaPanel() {
    MainGUI* const screen = World::sharedInstance()->gui();
    GUISprite* const back = GUISprite::spriteWithName("static/data/gui/alone16.png");
    back->setSpriteScaleX(1.2f);
    back->setSpriteScaleY(1.1f);
    setWidthAndHeight(back->getWidth(), back->getHeight());
    back->setPosition(getWidth() / 2, getHeight() / 2, Place::Centre);
    back->setDelegate(screen, MainGuiEventId::Map);
    addWidget(back);

    nameLabel = GUILabel::labelWithString("", Gui::Default::Font::normalGradient(), getWidth() - 60, Centre);
    addWidget(nameLabel);
    const auto addButton = [&](const char* picture, int id, int x) {
        auto* const button = GUISpriteButton::buttonWithName(std::string("static/data/gui/icons/") + picture);
        button->setPosition(x, getHeight() / 2 + 2, Place::Centre);
        button->setDelegate(screen, id);
        addWidget(button, 1);
    };
    addButton("barIconCurrentFights.png", MainGuiEventId::AreaFights, 0);
    addButton("barIconSettings.png", MainGuiEventId::Settings, getWidth());
    setIsVisible(false);
}

void GUIAreaPanel::setAreaName(const std::string& name) {
    nameLabel->setString(name);
    nameLabel->setPosition(getWidth() / 2, getHeight() / 2 + 2, Place::Centre);
    setIsVisible(true);
}
