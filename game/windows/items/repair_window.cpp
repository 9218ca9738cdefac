#include "game/windows/items/repair_window.h"

#include "game/app/shortcuts.h"
#include "game/app/world.h"
#include "game/core/events.h"
#include "game/core/services.h"
#include "game/data/item_classes.h"
#include "game/data/items.h"
#include "game/gui/kit/parts.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/widgets/label.h"
#include "game/model/bag.h"
#include "game/model/user_vo.h"
#include "game/net/request.h"
#include "game/screens/main/main_gui.h"
#include "game/windows/items/cells/durability_widget.h"
#include "game/windows/items/mount_fit.h"

namespace Request = Vesko::Network::Default::Request;
namespace Font = Gui::Default::Font;
using namespace Gui::Kit;

namespace {

constexpr int Width = 250;
constexpr long GoodCondition = 2;  // above it a repair is too early

GUICustomRichTextView* createCentredText() {
    auto* const text = GUICustomRichTextView::customRichText({Width, 0});
    TextDecoration style(false, Font::normalBold(), Brown);
    style.horizontal = TextDecoration::Centre;
    text->pushDecoration(style);
    return text;
}

void warn(const std::string& text) { world().gui()->showAlert(TRANSLATE("Внимание"), text); }

}  // namespace

GUIRepairWindow* GUIRepairWindow::createRepairWindow() { return engine::create<GUIRepairWindow>(); }

GUIRepairWindow::GUIRepairWindow()
    : Showing(Titled),
      title(createText("", Width, Centre, Font::largeBold())),
      durability(GUIDurabilityWidget::createDurabilityWidget({}, TRANSLATE("Cостояние предмета"), Width, {})),
      cost(createCentredText()),
      advice(createCentredText()) {
    setTitle(TRANSLATE("Ремонт предмета"), Centre);
    setCastShadow(true);
    setIsAutoWidth(true)->setIsAutoHeight(true)->setLayout(Column);
    title->setColor(Red);
    advice->setText(
        TRANSLATE("В данный момент ремонт не рекомендуется. Преждевременный ремонт - лишняя трата денег."));
    GUIFrame* const buttons = GUIFrame::row(50);
    buttons->addWidget(createGreenButton(TRANSLATE("Ремонт"), [this] { repair(); }))
        ->addWidget(createYellowButton(TRANSLATE("Отмена"), [this] { close(); }));
    GUIFrame* const content = GUIFrame::column(11);
    content->setClientMargin(20, 10, 20, 5);
    stack(content,
          {title, durability,
           createText(TRANSLATE("Прочность вещи может уменьшиться при смерти в бою. Вещь без прочности "
                                "невозможно надеть."),
                      Width, Centre, Font::normal()),
           cost, advice, buttons});
    addWidget(content);
    follow({EvtBagChanged, EvtUserEntered});
}

void GUIRepairWindow::openWithItem(const ItemData& newItem, bool putOn) {
    const ItemData* const own = user().bag.getItem(newItem.getId());
    if (!own || !own->getArticle()) return;
    close();
    item = *own;
    equipAfterRepair = putOn;
    open();
}

void GUIRepairWindow::fill() {
    const ItemData* const own = user().bag.getItem(item.getId());
    if (!own || !own->getArticle()) return close();
    item = *own;
    advice->setIsVisible(item.getDurability() > GoodCondition);
    title->setStringWithAlign(item.getArticle()->title, Width, Centre);
    durability->setItem(item);
    cost->setText(TRANSLATE("Стоимость ремонта") + ":\n{MONEY " +
                  std::to_string(item.getArticle()->repairCost) + "}");
    setPositionToWinCenter(this, Place::Centre);
}

void GUIRepairWindow::repair() {
    if (!getIsOpen() || item.isEmpty()) return;
    if (user().gameCoins < item.getArticle()->repairCost) {
        return world().gui()->showAlert(
            TRANSLATE("Ремонт"),
            TRANSLATE("Недостаточно денег для ремонта. Воспользуйтесь банком для пополнения своего счета."));
    }
    equipAfterRepair ? repairAndPutOn() : void(Request::repairItem(item.getId()));
    close();
}

void GUIRepairWindow::repairAndPutOn() {
    const ItemTpl& article = *item.getArticle();
    const Slot* const slot = world().slots.get(article.slotId);
    if (!slot || !(slot->getMask() || slot->getMountMask())) return void(Request::repairItem(item.getId()));
    if (slot->getMountMask()) return repairForMount(article);
    core::Amf options;
    options["repair"] = true;
    Request::itemToSlots(item.getId(), options);
}

/// It is repaired in any case, and put on when there is a mount that can wear it.
void GUIRepairWindow::repairForMount(const ItemTpl& article) {
    const auto& mounts = user().mounts;
    const long mountId = mounts.size() == 1 ? mounts.begin()->second
                         : mounts.empty()   ? 0
                                            : world().gui()->selectedMountId;
    const MountTpl* const mount = world().mountTpls.get(mountId);
    if (mount && fitOf(article, *mount) == MountFit::Fits) {
        core::Amf options;
        options["repair"] = true;
        options["mountId"] = mountId;
        return void(Request::itemToSlots(item.getId(), options));
    }
    Request::repairItem(item.getId());
    if (mount) {
        return warn(fitOf(article, *mount) == MountFit::WrongGroup
                        ? TRANSLATE("Данная вещь не подходит выбранному животному")
                        : TRANSLATE("Цвет вещи должен быть не выше цвета ездового животного"));
    }
    if (mountId) return;
    const std::string reason =
        mounts.empty() ? TRANSLATE(
                             "Данную вещь можно одеть только на ездовое животное! В данный момент "
                             "ездовое животное не призвано.")
                       : TRANSLATE(
                             "Данную вещь можно одеть только на ездовое животное! Откройте интерфейс "
                             "ездовых животных и выберите животное, на которое нужно одеть вещи!");
    warn(reason + "\n" + TRANSLATE("В данный момент ездовое животное не призвано. Вещь помещена в рюкзак."));
}
