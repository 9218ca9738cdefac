/*
 * Builds small frames that put a number beside a picture, and a frame that chooses between the two
 * kinds of money. GUIExp and GUIHonor share one helper and keep the label it answers, so their
 * setters can change the number later; GUIBadge fixes its number when it is built.
 */
#include "game/gui/values/badges.h"

#include "game/core/amf_map.h"
#include "game/data/money.h"
#include "game/data/tables.h"
#include "game/gui/game_services.h"
#include "game/gui/kit/look.h"
#include "game/gui/values/money.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/lazy_sprite.h"

namespace Font = Gui::Default::Font;

namespace {

enum MoneyCode { GameMoney = 1, RealMoney = 2 };  // as the server numbers them

const std::string& boldFont(bool big) { return big ? Font::largeBold() : Font::normalBold(); }

/// Answers the number's label.
GUILabel* addIconAndNumber(GUIFrame* frame, const std::string& icon, bool big, const std::string& font) {
    // Starts empty; the icon stands alone until setExp() or setHonor() is called.
    GUILabel* const label = GUILabel::labelWithString("", font);
    label->setColor(engine::Rgb{64, 64, 64});
    // The size is part of the file name: "expIcon" becomes "expIconBig.png" or "expIcon.png".
    frame->setLayoutAnchor(Place::Left | Place::CentreY)
        ->setIsAutoWidth(true)
        ->setIsAutoHeight(true)
        ->addWidget(GUILazySprite::lazySprite("static/data/gui/icons/" + icon + (big ? "Big.png" : ".png")))
        ->addWidget(label)
        ->setLayout(GUIFrame::Row);
    return label;
}

}  // namespace

GUIBadge* GUIBadge::createBadge(long badgeId, long value) { return engine::create<GUIBadge>(badgeId, value); }

GUIBadge::GUIBadge(long badgeId, long value) {
    setLayout(Row, 4)->setIsAutoWidth(true)->setIsAutoHeight(true)->setClientMargin(0, 2, 0, 2);
    const Badge* const badge = Gui::game().tables().badges.get(badgeId);
    // An unknown badge leaves an empty frame that still has its margins.
    if (!badge) return;
    GUILabel* const label = GUILabel::labelWithString(std::to_string(value), Font::smallOutlined());
    label->setColor(engine::Rgb{254, 229, 106});
    addWidget(GUILazySprite::lazySprite(badge->picture))->addWidget(label);
}

GUIExp::GUIExp(bool big) : GUIExp(big, boldFont(big)) {}
// The helper may use this here, since the GUIFrame base is complete before members are
// initialised.
GUIExp::GUIExp(bool big, const std::string& font) : label(addIconAndNumber(this, "expIcon", big, font)) {}
void GUIExp::setExp(int value) { label->setString(std::to_string(value)); }

GUIHonor* GUIHonor::createHonor(bool big, bool second) { return engine::create<GUIHonor>(big, second); }
GUIHonor::GUIHonor(bool big, bool second)
    : label(addIconAndNumber(this, second ? "honor2Icon" : "honorIcon", big, boldFont(big))) {}
void GUIHonor::setHonor(int value) { label->setString(std::to_string(value)); }

namespace Gui::Money {

Frame::Frame(const MoneyType* type, long amount, bool big) {
    setLayoutAnchor(Place::Left | Place::Top)->setIsAutoWidth(true)->setIsAutoHeight(true)->setLayout(Column);
    // 0 stands for a missing type and matches neither code, so the frame stays empty.
    const long code = type ? type->code : 0;
    if (code != GameMoney && code != RealMoney) return;
    GUIMoney* const money = GUIMoney::createMoneyWithSize(big);
    code == RealMoney ? money->setReal(int(amount)) : money->setMoney(int(amount), true);
    addWidget(money);
}

const MoneyType* Frame::moneyTypeFromType(Type type) {
    // The keys are 1 and 2 while Type counts from 0, so a Type can't serve as the key directly.
    return Gui::game().tables().moneyTypes.get(type == Game ? 1 : 2);
}

}  // namespace Gui::Money
