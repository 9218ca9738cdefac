#include "game/screens/main/hud/mount_panel.h"

#include <algorithm>

#include "game/app/world.h"
#include "game/gui/kit/look.h"
#include "game/gui/values/progress_bar.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/sprite.h"
#include "game/gui/widgets/tileset.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"
#include "game/screens/main/main_gui_event_id.h"
#include "game/windows/character/vurodu/vurodu_avatar.h"

GUIMountPanel::GUIMountPanel()
    : avatar(GUIVuroduAvatar::vuroduAvatar(false)),
      titleLabel(GUILabel::labelWithString("", Gui::Default::Font::small())) {
    GUISprite* const back = GUISprite::spriteWithName("static/data/gui/toppanel/mount_bar.png");
    setWidthAndHeight(back->getWidth(), back->getHeight());
    addWidget(back);

    avatar->setPosition(0, getHeight() / 2 - avatar->getHeight() / 2, Place::BottomLeft);
    avatar->setDelegate(World::sharedInstance()->gui(), MainGuiEventId::Mounts);
    addWidget(avatar, 3);

    const int middle = avatar->getWidth() / 2 + getWidth() / 2;
    titleLabel->setColor({254, 229, 106});
    titleLabel->setPosition(middle - 6, getHeight() / 2, Place::CentreX | Place::Bottom);
    addWidget(titleLabel, 2);

    constexpr int BarHeight = 8;
    hpBar = GUIProgressBar::progressBar({float(getWidth() - 10 - avatar->getWidth()), BarHeight});
    hpBar->setFillTileset(Tileset::tilesetWithBody(0, "static/data/gui/tilesets/bottom/weight_full_T.png"));
    hpBar->setPosition(middle - 14, getHeight() / 2 - 5, Place::CentreX | Place::Top);
    hpBar->setProgress(100);
    addWidget(hpBar, 2);
    setIsVisible(false);
}

void GUIMountPanel::setForceHide(bool hide) {
    forceHide = hide;
    refreshMount();
}

void GUIMountPanel::refreshMount() {
    const long ridden = World::sharedInstance()->user()->getMountTplId();
    setIsVisible(ridden && !forceHide);
    if (std::exchange(mountTplId, ridden) == ridden || !ridden) return;
    hp = maxHp = 100;
    updateHpBar();
    const MountTpl* const mount = World::sharedInstance()->mountTpls.get(ridden);
    BotTpl portrait;
    if (mount) portrait.avatar = mount->getPicture();
    avatar->initWithBotTpl(portrait, 0.9f, 0.8f);
    titleLabel->setStringWithAlign(mount ? mount->getTitle() : "", getWidth() - 8 - avatar->getWidth(),
                                   Centre, true);
}

void GUIMountPanel::setHp(int value) {
    hp = value;
    updateHpBar();
}

void GUIMountPanel::setMaxHp(int value) {
    maxHp = value;
    updateHpBar();
}

void GUIMountPanel::updateHpBar() {
    if (maxHp > 0) hpBar->setProgress(int(std::clamp(100LL * hp / maxHp, 0LL, 100LL)));
}
