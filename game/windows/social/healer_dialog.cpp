#include "game/windows/social/healer_dialog.h"

#include <algorithm>
#include <cstdint>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/services.h"
#include "game/data/clans.h"
#include "game/data/game_settings.h"
#include "game/data/items.h"
#include "game/gui/dialogs/message_windows.h"
#include "game/gui/entry/check_box.h"
#include "game/gui/kit/layout.h"
#include "game/gui/kit/parts.h"
#include "game/gui/lists/list_panel.h"
#include "game/gui/values/money.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/separator.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/items/cells/buff_frame.h"
#include "game/windows/social/assault_kinds.h"
#include "game/windows/social/healing_parts.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;
namespace Request = Vesko::Network::Default::Request;

namespace {

constexpr int Width = HealingWidth, Dimmed = 60;

int price(double amount) { return int(std::clamp(amount, 0., double(INT32_MAX))); }

bool reaches(long healRank, const ItemTpl& injury) {
    const HealRank* const rank = world().healRanks.get(healRank);
    return rank && rank->quality >= injury.quality;
}

GUILabel* createHint(const std::string& text) {
    return createText(text, Width, GUIWidget::Centre, Font::smallBold());
}

}  // namespace

GUIHealerDialog* GUIHealerDialog::healerDialog() { return engine::create<GUIHealerDialog>(); }

GUIHealerDialog::GUIHealerDialog() : GUIWindow2(Titled), content(column(5)) {
    setTitle(TRANSLATE("Лечение"), Centre);
    content->setClientMargin(15, 5, 15, 5);
    setLayoutAnchor(Place::Centre)->setLayout(Column, 10)->setIsAutoHeight(true)->setIsAutoWidth(true);
    addWidget(content);
    setPositionToWinCenter(this, Place::Centre);
}

void GUIHealerDialog::openWithUser(const BaseUser* whom) {
    question.await(Request::healInfo(whom->nick),
                   [this, next = *whom, areaId = user().areaId](const Reply& reply) {
                       close();
                       if (!reply.isAccepted() || areaId != user().areaId || screen().isFightMode()) return;
                       patient = next;
                       info = HealInfoReply(reply.record);
                       if (info.getInjuries().empty()) return;
                       showContent();
                   });
}

// What it shows

void GUIHealerDialog::showContent() {
    content->removeAllWidgets();
    GUIListPanel* const injuries = createInjuries();
    const bool canHeal = !wounds.empty();
    GUIFrame* const buttons = row(15);
    if (canHeal) {
        GUIFrame* const paid =
            createGreenButton(TRANSLATE("Предложить лечение"), [this] { offer(requested->getMoney()); });
        GUIFrame* const free =
            createGreenButton(TRANSLATE("Лечить бесплатно"), [this] { askAndHealForFree(); });
        Gui::Layout::setSizeIToMax<&GUIWidget::getWidth, &GUIWidget::setWidth, &GUIFrame::setIsAutoWidth>(
            std::vector{paid, free});
        buttons->addWidget(paid)->addWidget(free);
    } else {
        buttons->addWidget(createGreenButton(TRANSLATE("Закрыть"), [this] { close(); }));
    }
    const std::string whom =
        canHeal ? TRANSLATE("Вы можете излечить игрока") : TRANSLATE("Вы не можете излечить игрока");
    const std::string what = canHeal ? TRANSLATE("Выберите от каких заклятий излечить") + ":"
                                     : TRANSLATE("У персонажа нет травм, которые вы могли бы вылечить!");
    stack(content, {createTargetHeader(whom, patient), createSeparator(Width),
                    createText(what, Width, Centre, Font::normalBold()), injuries,
                    canHeal ? createMoneyFrame() : nullptr, createSeparator(Width), buttons});
    if (canHeal) showCosts();
    fitInjuryList(injuries, this);
    open();
}

/// What he can't cure is dimmed, and can't be ticked.
GUIListPanel* GUIHealerDialog::createInjuries() {
    wounds.clear();
    GUIListPanel* const list = createInjuryList();
    for (const auto& [key, injury] : info.getInjuries()) {
        const ItemTpl* const article = world().itemTpls.get(injury.getItemTplId());
        if (!article) continue;
        auto* const row = engine::create<GUIInjuryRow>(*article);
        list->addListItem(row);
        const bool isCurable = canCure(injury);
        row->getCheckBox()->setChecked(isCurable);
        row->getCheckBox()->setDelegate(isCurable ? this : nullptr, 0);
        if (isCurable)
            wounds.push_back({injury, row});
        else
            row->getCheckBox()->setOpacity(Dimmed);
    }
    return list;
}

GUIFrame* GUIHealerDialog::createMoneyFrame() {
    selfHealPrice = GUIMoney::createMoneyWithSize(false);
    healerCost = GUIMoney::createMoneyWithSize(false);
    requested = GUIMoney::createMoneyWithSize(false, true, [this] { showProfit(); });
    profit = GUIMoney::createMoneyWithSize(false);
    const std::string tax = std::to_string(int(world().getSettings().injuryHealTax)) + "%";
    GUIFrame* const frame = column(5);
    stack(frame,
          {createSeparator(Width), createPriceRow(TRANSLATE("Игрок может сам излечиться за"), selfHealPrice),
           createPriceRow(TRANSLATE("Ваши затраты на лечение"), healerCost), createSeparator(Width),
           createPriceRow(TRANSLATE("Запросить сумму"), requested),
           createHint(TRANSLATE("Чтобы заработать на лечении, запрашиваемая сумма должна превышать ваши "
                                "затраты")),
           createSeparator(Width), createPriceRow(TRANSLATE("Ваша прибыль составит"), profit),
           createHint(TRANSLATE("Запрошенная сумма после вычета затрат на лечение и налога ") + tax)});
    return frame;
}

/// He asks for something between both prices, unless he enters another sum.
void GUIHealerDialog::showCosts() {
    const int self = sumOf(false), own = sumOf(true);
    selfHealPrice->setMoney(self, true);
    healerCost->setMoney(own, true);
    requested->setMoney(int((int64_t(self) + own) / 2), false);
    showProfit();
}

void GUIHealerDialog::showProfit() {
    const double gain = double(requested->getMoney()) - sumOf(true);
    profit->setMoney(price(gain * (100 - int(world().getSettings().injuryHealTax)) / 100), true);
}

// Prices

bool GUIHealerDialog::Wound::isChosen() const { return row->getCheckBox()->isChecked(); }

bool GUIHealerDialog::canCure(const Injury& injury) const {
    const ItemTpl* const article = world().itemTpls.get(injury.getItemTplId());
    return article && world().injuries.contains(injury.getInjuryId()) &&
           reaches(info.getMyHealRank(), *article);
}

/// ownCost: what the healer spends on it; otherwise what the patient would pay to cure himself.
int GUIHealerDialog::getDropPrice(const Injury& injury, bool ownCost) const {
    const ItemTpl* const article = world().itemTpls.get(injury.getItemTplId());
    const bool canCureHimself = article && reaches(info.getHealRank(), *article);
    const long patientsPercent = canCureHimself ? info.getHealMult() : 100;
    const long percent = ownCost ? user().getSkill("injuryHealMult") : patientsPercent;
    const double whole = injuryHealCost(injury.getInjuryId(), injury.getItemTplId(), injury.getExpireTime());
    return price(whole * double(percent) / 100);
}

int GUIHealerDialog::sumOf(bool ownCost) const {
    int64_t sum = 0;
    for (const Wound& wound : wounds) {
        if (wound.isChosen()) sum += getDropPrice(wound.injury, ownCost);
    }
    return price(double(sum));
}

// What the healer does

void GUIHealerDialog::onWidgetAction(GUIWidget* sender, int, int action, int) {
    auto* const checkBox = dynamic_cast<GUICheckBox*>(sender);
    if (action != Click || !checkBox) return;
    checkBox->toggle();
    showCosts();
}

std::vector<long> GUIHealerDialog::chosenIds() const {
    std::vector<long> ids;
    for (const Wound& wound : wounds) {
        if (wound.isChosen()) ids.push_back(wound.injury.getId());
    }
    return ids;
}

void GUIHealerDialog::offer(int price) {
    const std::vector<long> ids = chosenIds();
    if (!ids.empty()) Request::healRequest(patient.nick, ids, price);
    close();
}

void GUIHealerDialog::askAndHealForFree() {
    Gui::Message::MessageDef def;
    def.title = "Лечение";
    def.content = createText(TRANSLATE("Вы уверены, что хотите излечить игрока себе в убыток?"), 330, Centre,
                             Font::normalBold());
    def.onYes = [this, nick = patient.nick, ids = chosenIds()] {
        if (!ids.empty()) Request::healRequest(nick, ids, 0);
        if (nick == patient.nick) close();
    };
    screen().showMsgWindow(def);
}
