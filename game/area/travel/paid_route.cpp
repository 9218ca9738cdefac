/*
 * Prices a trip that is paid for instead of walked, and asks the server for it. The world's path
 * search yields the links and the base cost, the player's own multiplier is applied once, and the
 * finished route is then used unchanged for the affordability check, the button's caption and the
 * request. So the price shown is the price sent. Before anything goes out, travelling passes a
 * chain of checks, and the first one that fails decides what the player sees.
 */
#include "game/area/travel/paid_route.h"

#include <algorithm>
#include <climits>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/area/travel/teleport_dialog.h"
#include "game/core/format.h"
#include "game/core/services.h"
#include "game/data/game_settings.h"
#include "game/gui/dialogs/alert.h"
#include "game/gui/kit/color_button.h"
#include "game/gui/kit/look.h"
#include "game/gui/kit/parts.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/widgets/set_button.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"
#include "game/screens/main/main_gui.h"
#include "game/screens/main/main_gui_event_id.h"

namespace Net = Vesko::Network::Default::Request;

namespace {

PaidRoute::Outcome refuse(const std::string& text) {
    screen().showAlert(TRANSLATE("Сообщение"), text, {{TRANSLATE("Закрыть"), "Green"}});
    return PaidRoute::Refused;
}

}  // namespace

PaidRoute PaidRoute::to(long areaId) {
    PaidRoute route{areaId, 0, {}};
    route.cost =
        World::sharedInstance()->costAmountPath(user().getAreaId(), areaId, user().getKind(), route.links);
    // In the server's precision: it may compare the price.
    const float percent = float(user().getSkill("teleportCostMult"));
    // With a cost of 15 and a percentage of 50 the result is 7.5, cut to 7. A percentage of 0 or
    // less leaves the price as it was, and a huge product stops at INT_MAX.
    if (percent > 0) route.cost = long(std::min<double>(float(route.cost) * (percent / 100), INT_MAX));
    return route;
}

bool PaidRoute::isAffordable() const { return user().gameCoins >= cost; }

PaidRoute::Outcome PaidRoute::travel(long farmPointId) const {
    const long minLevel = World::sharedInstance()->getSettings().minTeleportLevel;
    if (screen().isFightMode()) return refuse(TRANSLATE("Перемещение в режиме боя невозможно"));
    if (user().getLevel() < minLevel)
        return refuse(Vesko::format(TRANSLATE("Перемещение доступно с %s уровня"), minLevel));
    // A cost of 0 stands for "no way", so it has to be caught before the money check, which it
    // would pass.
    if (cost == 0) return refuse(TRANSLATE("Перемещение невозможно"));
    // Asked before the money: a player who lacks both is offered the item first.
    if (!GUITeleportDialog::hasTeleportItem()) {
        screen().openTeleportItemBuyDialog(areaId, true, false, false, false);
        return NeedsItem;
    }
    if (!isAffordable()) {
        showPoorAlert();
        return Refused;
    }
    // Both requests carry the price and the links. Left means that the request was sent; the
    // server's answer isn't awaited here.
    farmPointId ? Net::defendFarmPoint(farmPointId, cost, links) : Net::teleport(areaId, cost, links);
    return Left;
}

GUIWidget* PaidRoute::createButton(const std::string& caption, const std::function<void()>& onClick) const {
    auto* const text = GUICustomRichTextView::customRichText({});
    text->setIsAutoWidth(true)->setIsAutoHeight(true)->setLayoutAnchor(Place::Centre);
    text->pushDecoration({false, Gui::Default::Font::normal(), Gui::Kit::Brown});
    // The price goes in as a tag for the rich text: "%s Go" with a cost of 30 becomes "{MONEY 30}
    // Go".
    text->setText(Vesko::format(caption, "{MONEY " + std::to_string(cost) + "}"));
    return Gui::Kit::createColorButton(text, "Green", onClick);
}

void showPoorAlert(const std::string& text) {
    screen().showAlert(TRANSLATE("Сообщение"), text, {{TRANSLATE("Банк"), "Green", MainGuiEventId::Bank}});
}

void showPoorAlert() {
    showPoorAlert(
        TRANSLATE("Недостаточно денег для перемещения. Воспользуйтесь банком для пополнения своего счета."));
}
