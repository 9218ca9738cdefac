#include "game/windows/character/vurodu/vurodu_view.h"

#include "game/data/bots.h"

GUIVuroduView* GUIVuroduView::vuroduView(bool otherPlayer) {
    return engine::create<GUIVuroduView>(otherPlayer);
}

GUIVuroduView::GUIVuroduView(bool otherPlayer)
    : CharacterViewBase("vurodu", "static/data/gui/userInfo/userInfoHall.jpg", 0, 0, otherPlayer) {
    setIdleAction("idle");
    addSlotRow("vuroduSlotMask", {{"neck", "vuroduChain.png"},
                                  {"brace", "vuroduBrace.png"},
                                  {"amulet", "vuroduAmulet.png"},
                                  {"head", "vuroduMask.png"},
                                  {"accessory", "vuroduAccessory.png"},
                                  {"hand", "vuroduWeapon.png"}});
}

void GUIVuroduView::refreshFigure() {
    if (const BotTpl* const dragon = player.vurodu().getArticle()) showBeast(dragon->fightSwfMobile);
}
