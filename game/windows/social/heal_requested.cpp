#include "game/windows/social/heal_requested.h"

#include <algorithm>
#include <cstdint>

#include "game/app/world.h"
#include "game/chat/players/chat_user.h"
#include "game/core/events.h"
#include "game/core/services.h"
#include "game/data/items.h"
#include "game/events/player.h"
#include "game/gui/entry/check_box.h"
#include "game/gui/kit/parts.h"
#include "game/gui/kit/resting_frame.h"
#include "game/gui/values/money.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/separator.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"
#include "game/windows/items/cells/buff_frame.h"
#include "game/windows/social/healing_parts.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;
namespace Request = Vesko::Network::Default::Request;

GUIHealRequested* GUIHealRequested::healerRequestedDialog() { return engine::create<GUIHealRequested>(); }

GUIHealRequested::GUIHealRequested()
    : Showing(Titled),
      header(column(5)),
      list(createInjuryList()),
      injuries(list),
      selfHealPrice(GUIMoney::createMoneyWithSize(false)),
      offeredPrice(GUIMoney::createMoneyWithSize(false)),
      buttons(engine::create<GUIRestingFrame>(15)) {
    setTitle(TRANSLATE("Лечение"), Centre);
    buttons->addWidget(createGreenButton(TRANSLATE("Согласиться"), [this] { accept(); }))
        ->addWidget(createGreenButton(TRANSLATE("Отказаться"), [this] { close(); }));
    GUIFrame* const content = column(5);
    content->setClientMargin(15, 5, 15, 5);
    stack(content, {header, list, createSeparator(HealingWidth),
                    createPriceRow(TRANSLATE("Самому можно излечиться за"), selfHealPrice),
                    createPriceRow(TRANSLATE("Лекарь предлагает излечиться за"), offeredPrice),
                    createSeparator(HealingWidth), buttons});
    setLayoutAnchor(Place::Centre)->setLayout(Column, 10)->setIsAutoHeight(true)->setIsAutoWidth(true);
    addWidget(content);
    setPositionToWinCenter(this, Place::Centre);
    follow({EvtBuffsChanged});
}

GUIHealRequested::~GUIHealRequested() = default;

void GUIHealRequested::openWithData(const boost::intrusive_ptr<HealRequested>& request) {
    withdraw(request->healer.nick);
    close();
    offer = request;
    header->removeAllWidgets();
    GUILabel* const text =
        createText(TRANSLATE("предлагает излечить вас от") + ":", HealingWidth, Centre, Font::normalBold());
    stack(header, {GUIChatUser::chatUser(offer->healer, false), text});
    open();
}

void GUIHealRequested::withdraw(const std::string& nick) {
    if (!offer || offer->healer.nick != nick) return;
    offer = nullptr;
    close();
}

std::vector<const BuffData*> GUIHealRequested::offeredInjuries() const {
    std::vector<const BuffData*> found;
    for (const auto& [key, buffId] : offer->injuries) {
        const BuffData* const buff = World::sharedInstance()->user()->buffs.get(buffId);
        if (buff) found.push_back(buff);
    }
    return found;
}

void GUIHealRequested::fill() {
    if (!offer) return;
    injuries.show(offeredInjuries(), [](const BuffData& buff) -> GUIInjuryRow* {
        const ItemTpl* const article = World::sharedInstance()->itemTpls.get(buff.getItemTplId());
        if (!article) return nullptr;
        auto* const row = engine::create<GUIInjuryRow>(*article);
        row->getCheckBox()->setChecked(true);
        row->getCheckBox()->setDelegate(nullptr, 0);
        return row;
    });
    selfHealPrice->setMoney(getDropTotalPrice(false), true);
    offeredPrice->setMoney(getDropTotalPrice(true), true);
    fitInjuryList(list, this);
}

/// offered: what the healer asks; otherwise what the player would pay to cure himself.
int GUIHealRequested::getDropTotalPrice(bool offered) const {
    double sum = double(offer->cost);
    if (!offered) {
        sum = 0;
        for (const BuffData* const buff : offeredInjuries()) {
            sum += injuryHealCost(buff->getInjuryId(), buff->getItemTplId(), buff->getExpireTime()) *
                   double(selfHealPercent(buff->getItemTplId())) / 100;
        }
    }
    return int(std::clamp(sum, 0., double(INT32_MAX)));
}

/// Whoever hasn't the money can get it, and accept then. A fight may have closed the window under his finger.
void GUIHealRequested::accept() {
    if (!offer) return;
    const long command = Request::acceptHealRequest(offer->healer.nick);
    buttons->restFor(command);
    acceptance.await(command, [this](const Reply& reply) {
        if (!reply.isAccepted()) return;
        offer = nullptr;
        close();
    });
}

void GUIHealRequested::onClose() {
    GUIWindow2::onClose();
    if (offer && !acceptance.isAwaited()) Request::declineHealRequest(offer->healer.nick);
    acceptance.forget();
    offer = nullptr;
}
