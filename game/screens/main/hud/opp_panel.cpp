#include "game/screens/main/hud/opp_panel.h"

#include <algorithm>

#include "game/app/world.h"
#include "game/core/format.h"
#include "game/events/records/user_looks.h"
#include "game/gui/kit/fit_text.h"
#include "game/gui/kit/look.h"
#include "game/gui/values/progress_bar.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite.h"
#include "game/screens/main/hud/avatar_circle.h"
#include "game/screens/main/hud/top_panel.h"
#include "game/screens/main/main_gui.h"

namespace Font = Gui::Default::Font;
namespace Skin = Gui::Default::Tileset::TopPanel;

GUIOppPanel::GUIOppPanel()
    : nameLabel(GUILabel::labelWithString("", Font::normalBold())),
      avatar(GUIAvatarCircle::avatarCircle(
          GUISprite::spriteWithName("static/data/gui/toppanel/avatarCircle1.png"),
          GUIAvatarCircle::StyleMirrored)) {
    GUISprite* const back = GUISprite::spriteWithName("static/data/gui/toppanel/bar_right.png");
    setWidthAndHeight(back->getWidth(), back->getHeight());
    addWidget(back);
    inset = getWidth() / 4 + 16;

    nameLabel->setColor({79, 50, 30});
    nameLabel->setPosition(getWidth() / 2 - inset / 2 + 2, getHeight() / 2 + 1,
                           Place::CentreX | Place::Bottom);
    addWidget(nameLabel);
    addGauge(life, Skin::fillHealthRight(), 20, getHeight() / 2 - 4, 10, getHeight() / 2 - 6, Place::Top);
    addGauge(mana, Skin::fillManaRight(), 30, 24, 20, 22, Place::Bottom);
    avatar->setPosition(getWidth() - 4, getHeight() / 2 + 12, Place::Right | Place::CentreY);
    addWidget(avatar);
}

void GUIOppPanel::addGauge(Gauge& gauge, const std::string& fillSkin, int textX, int textY, int barX,
                           int barY, int edge) {
    gauge.text = GUILabel::labelWithString("00000/00000", Font::microOutlined());
    const int textWidth = gauge.text->getWidth();
    gauge.text->setPosition(textWidth / 2 + textX, textY, Place::CentreX | edge);
    gauge.text->setString("");
    addWidget(gauge.text, 3);
    gauge.bar = GUIProgressBar::progressBar(float(getWidth() - 10 - inset - textWidth),
                                            Skin::backHealthRight(), fillSkin);
    gauge.bar->setPosition(getWidth() + barX - inset, barY, Place::Right | edge);
    addWidget(gauge.bar, 4);
}

/// Most beasts have no mana.
void GUIOppPanel::Gauge::show() const {
    const bool has = maximum > 0;
    bar->setProgress(has ? int(std::clamp(100LL * value / maximum, 0LL, 100LL)) : 0);
    text->setString(has ? Vesko::format("%i/%i", value, maximum) : "");
}

void GUIOppPanel::showPanel() { open(); }

void GUIOppPanel::hidePanel() { close(); }

void GUIOppPanel::setName(const std::string& name) {
    Gui::Kit::fitText(*nameLabel, name, getWidth() - inset);
}

void GUIOppPanel::setBotAvatar(const std::string& picture, long level, long rank) {
    avatar->setBotAvatar(picture, level, rank);
}

void GUIOppPanel::setUserAvatar(const UserLooks& looks, long level, long rank, long gender, long kind) {
    avatar->setUserAvatar(looks, level, rank, gender, kind);
}

void GUIOppPanel::setHP(int value) {
    life.value = value;
    life.show();
}

void GUIOppPanel::setMaxHP(int value) {
    life.maximum = value;
    life.show();
}

void GUIOppPanel::setMP(int value) {
    mana.value = value;
    mana.show();
}

void GUIOppPanel::setMaxMP(int value) {
    mana.maximum = value;
    mana.show();
}

GUIBuffFrame* GUIOppPanel::getEffIcons() const {
    return World::sharedInstance()->gui()->getTopPanel()->getEffIcons(false);
}

void GUIOppPanel::clearPanel() {
    setName("");
    setHP(0);
    setMaxHP(0);
    setMP(0);
    setMaxMP(0);
    setBotAvatar("", 0, 0);
}
