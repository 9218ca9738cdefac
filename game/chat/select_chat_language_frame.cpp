/*
 * Shows a row or column of flags for choosing the language of the chat. The constructor takes the
 * player's languages without the current one and makes a flag for each. Each flag carries its
 * language bit as widget id, and a click hands that bit to the chat panel and closes the popup.
 */
#include "game/chat/select_chat_language_frame.h"

#include "game/app/world.h"
#include "game/chat/chat_panel.h"
#include "game/core/utils.h"
#include "game/events/records/player_data.h"
#include "game/gui/dialogs/popup.h"
#include "game/gui/kit/look.h"
#include "game/gui/widgets/sprite.h"
#include "game/gui/widgets/tileset.h"
#include "game/model/user_vo.h"
#include "game/screens/main/main_gui.h"

namespace {

constexpr int FlagId = -167;

}  // namespace

GUISelectChatLanguageFrame* GUISelectChatLanguageFrame::createLangFrame() {
    return engine::create<GUISelectChatLanguageFrame>();
}

GUISelectChatLanguageFrame::GUISelectChatLanguageFrame() {
    setLayoutAnchor(Place::Centre)->setLayout(Column, 3);
    setIsAutoWidth(true)->setIsAutoHeight(true)->setClientMargin(6, 4, 6, 4);
    addTileset(Tileset::tilesetWithPattern(0, Gui::Default::Tileset::General::panelYellowOrangeNoise()));
    World& world = *World::sharedInstance();
    // The chat panel must exist before this frame is built.
    const long current = world.gui()->getChatPanel()->getCurLangBit();
    // With languages 7 and current language 2 the mask is 5, which gives flags for 1 and 4.
    for (const long bit : Utils::isBitVal(world.user()->mode.langs & ~current)) addFlag(bit);
}

void GUISelectChatLanguageFrame::addFlag(long bit) {
    GUIFrame* const flag = row();
    flag->addWidget(GUISprite::spriteWithName("static/data/gui/globalsettings/flag_" +
                                              World::sharedInstance()->getEnum("langs", bit) + ".png"));
    flag->setId(int(bit));
    // The frame tells clicks on its flags from other actions by FlagId; which flag it was is told
    // by the widget's own id.
    flag->setDelegate(this, FlagId);
    addWidget(flag);
}

void GUISelectChatLanguageFrame::onWidgetAction(GUIWidget* sender, int id, int action, int) {
    if (id != FlagId || action != Click) return;
    const MainGUI& screen = *World::sharedInstance()->gui();
    // The sender's id is read before the popup around it closes.
    screen.getChatPanel()->setCurLangBit(sender->getId());
    screen.getChatLangsPopup()->close();
}
