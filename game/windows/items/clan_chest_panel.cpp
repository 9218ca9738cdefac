/*
 * Shows the chest of a clan's house and, in the main house, lets the player move money between
 * himself and the clan. The mode runs in a circle: Choosing shows the buttons, a click on one
 * leads to entering an amount, and confirming leads back to Choosing. The buttons carry the modes
 * as their ids, so a click passes its id straight to setMode. Filling the panel shows the row that
 * belongs to the mode.
 */
#include "game/windows/items/clan_chest_panel.h"

#include <algorithm>

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/format.h"
#include "game/core/services.h"
#include "game/data/areas.h"
#include "game/data/clans.h"
#include "game/data/items.h"
#include "game/gui/dialogs/alert.h"
#include "game/gui/kit/parts.h"
#include "game/gui/kit/resting_frame.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/values/money.h"
#include "game/gui/values/money_thin_button.h"
#include "game/model/hero_clan.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"
#include "game/screens/main/main_gui.h"

namespace Request = Vesko::Network::Default::Request;

namespace {

constexpr int Margin = 2;
constexpr int BesideTreasury = 140;  // the ends of its tab, how full the chest is, and the close button

// Counts entries, not pieces: with 5 pieces of one item and 1 of another in the place, the result
// is 2. Items without an article or marked noWeight are left out.
long getTotalCellWeight(const AmfMap<ItemData>& items, const std::string& place) {
    return std::ranges::count_if(items, [&](const auto& entry) {
        const ItemTpl* const article = entry.second.getArticle();
        return article && !article->noWeight && entry.second.getPlaceCount(place) > 0;
    });
}

// An amount of 50 under the name real gives "{real 50}". The title and the alert both write
// amounts in this form.
std::string moneyTag(const char* name, long amount) {
    return std::string("{") + name + " " + std::to_string(amount) + "}";
}

}  // namespace

GUIClanChestPanel* GUIClanChestPanel::clanChestPanel() { return engine::create<GUIClanChestPanel>(); }

GUIClanChestPanel::GUIClanChestPanel()
    : GUIItemsPanel(ChestColumns, chestRows(), "chest"),
      choices(engine::create<GUIRestingFrame>(Margin)),
      entry(GUIFrame::row(Margin)),
      amount(GUIMoney::createMoneyWithSize(true, true)),
      confirm(GUISetButton::createEmpty()) {
    confirm->setDelegate(this, 0);
    entry->addWidget(amount)->addWidget(confirm);
    // Both rows lie on the same spot of the caption, so they start hidden and fillTreasury shows
    // at most one.
    for (GUIFrame* row : {static_cast<GUIFrame*>(choices), entry}) {
        row->setPosition(Margin, caption->getHeight() / 2, Place::Left | Place::CentreY);
        row->setIsVisible(false);
        caption->addWidget(row);
    }
    setTabTitle("");
    follow({EvtUserEntered, EvtClanChanged, EvtClanSignal120, EvtClanSignal121});
}

void GUIClanChestPanel::openHouse(long id) {
    setHouse(id);
    // Rights run from 0 to 3, so -1 matches none and the buttons are built again.
    shownRights = -1;
    // This also sets the amounts to 0, so that one typed for the previous house doesn't carry over
    // to this one.
    setMode(Choosing);
}

void GUIClanChestPanel::fill() {
    const House* const house = getHouse();
    if (!house) return;
    const HeroClan& clan = user().clan;
    isLoadBesideTab = houseId == World::sharedInstance()->getClanSettings().mainHouseId;
    if (cells->getPlace() != house->chest) cells->setPlace(house->chest);
    // A player without a clan gets an empty list.
    cells->refreshWithItems(clan.getId() ? clan.getItems() : AmfMap<ItemData>());
    showPage();
    const UserHouse* const own = clan.getId() ? clan.getHouses().get(houseId) : nullptr;
    // The house's own size and the size in the clan's record add up: 100 and 20 give room for 120.
    // Without such a record no load is shown.
    own ? showLoad("", getTotalCellWeight(clan.getItems(), house->chest), house->chestSize + own->size)
        : hideLoad();
    fillTreasury();
}

// The clan's money

void GUIClanChestPanel::fillTreasury() {
    // The treasury needs a clan as well as its main house. Elsewhere both rows are hidden and the
    // tab has a plain title.
    const bool isTreasury =
        user().clan.getId() && houseId == World::sharedInstance()->getClanSettings().mainHouseId;
    choices->setIsVisible(isTreasury && mode == Choosing);
    entry->setIsVisible(isTreasury && mode != Choosing);
    if (!isTreasury) return setTabTitle(TRANSLATE("Все предметы"));

    const Money& money = user().clan.getMoney();
    auto* const text = GUICustomRichTextView::customRichText({});
    text->setIsAutoWidth(true);
    text->setIsTransparent(true);
    text->pushDecoration({false, Gui::Default::Font::normalBold(), Gui::Kit::ButtonBrown});
    const std::string amounts = moneyTag("real", std::max(money.getRealCoins(), 0L)) + " " +
                                moneyTag("money", std::max(money.getGameCoins(), 0L));
    text->setText(TRANSLATE("Клановая казна") + ": " + amounts);
    // Measured with the real text, as its width depends on the language and the amounts. In a
    // caption of 400 the text may take 400 - 140 = 260; beyond that the words go and the amounts
    // stay.
    if (text->getWidth() > caption->getWidth() - BesideTreasury) text->setText(amounts);
    setTabTitle(text);

    const bool canTakeReal = user().getClanAccess("chest_out_real");
    const bool canTakeMoney = user().getClanAccess("chest_out_money");
    // Packs both rights into one number: 1 for real money, 2 for game money, 3 for both. The
    // buttons for putting in are there regardless, so the same number means the same row.
    const int rights = canTakeReal + 2 * canTakeMoney;
    if (rights == shownRights) return;
    shownRights = rights;
    // Where the words are too long for the row, they stand on the first button of each colour.
    for (const bool isEachNamed : {true, false}) {
        // Emptied in each pass, since the second builds the row again with fewer words. The second
        // result stays, even if it is still too wide.
        choices->removeAllWidgets();
        addButton(PutReal, TRANSLATE("Внести"), "Green", true);
        addButton(PutMoney, isEachNamed ? TRANSLATE("Внести") : "", "Green", false);
        if (canTakeReal) addButton(TakeReal, TRANSLATE("Забрать"), "Red", true);
        // Without a red button before it there is none to carry the word, so this one keeps its
        // text in both passes.
        if (canTakeMoney)
            addButton(TakeMoney, isEachNamed || !canTakeReal ? TRANSLATE("Забрать") : "", "Red", false);
        if (choices->getWidth() <= caption->getWidth() - 2 * Margin) break;
    }
}

void GUIClanChestPanel::addButton(Mode button, const std::string& text, ButtonColor color, bool real) {
    GUIMoneyThinButton* const made = GUIMoneyThinButton::moneyThinButton();
    made->initWithData(color, text, true, 0, real);
    made->setDelegate(this, button);
    choices->addWidget(made);
}

void GUIClanChestPanel::setMode(int newMode) {
    mode = newMode;
    const bool isPutting = mode == PutReal || mode == PutMoney;
    amount->setMaxHeroMoney(isPutting);
    // Both begin at 0, the one that is asked for last: an earlier amount must not go out with it.
    const bool isReal = mode == PutReal || mode == TakeReal;
    isReal ? amount->setMoney(0, false) : amount->setReal(0);
    isReal ? amount->setReal(0) : amount->setMoney(0, false);
    // While choosing, the row with this button is hidden, so its text can wait until a mode needs
    // it.
    if (mode != Choosing)
        confirm->initWithLabelAndColor(isPutting ? TRANSLATE("Положить") : TRANSLATE("Забрать"),
                                       isPutting ? ButtonColor::Green : ButtonColor::Red);
    refresh();
}

void GUIClanChestPanel::onWidgetAction(GUIWidget* sender, int id, int action, int param) {
    GUIItemsPanel::onWidgetAction(sender, id, action, param);
    if (action != Click) return;
    // The confirm button lies in the entry row, so a click on it can't count as a choice below.
    if (sender == confirm) move();
    if (sender->getParentFrame() == choices) setMode(id);
}

void GUIClanChestPanel::move() {
    const bool take = mode == TakeReal || mode == TakeMoney;
    const long game = amount->getMoney(), real = amount->getReal();
    // Something is sent only for an amount above 0 that the paying side has.
    if (mode != Choosing && (game > 0 || real > 0) && checkMoney(game, real, take))
        choices->restFor(take ? Request::moneyFromClan(game, real) : Request::moneyToClan(game, real));
    // Runs whether or not something was sent, so a refused amount is cleared, too.
    setMode(Choosing);
}

bool GUIClanChestPanel::checkMoney(long game, long real, bool take) const {
    const Money& treasury = user().clan.getMoney();
    // The clan pays when money is taken, the player when it is put in. Both kinds must suffice.
    const long coins = take ? treasury.getGameCoins() : user().gameCoins;
    const long realCoins = take ? treasury.getRealCoins() : user().realCoins;
    if (coins >= game && realCoins >= real) return true;
    // Names the kind that is short, game money first if both are. With 30 in the treasury and 50
    // asked for, the alert gets "{money 30}".
    const std::string limit = coins < game ? moneyTag("money", coins) : moneyTag("real", realCoins);
    World::sharedInstance()->gui()->showAlert(
        TRANSLATE("Клановый сундук"),
        take ? Vesko::format(TRANSLATE("Можно взять максимум %s"), limit)
             : TRANSLATE("Недостаточно денег для внесения в клановый сундук"),
        {{TRANSLATE("Закрыть"), "Green"}});
    return false;
}
