#include "game/windows/social/assault_kinds.h"

#include "game/app/world.h"
#include "game/chat/players/chat_user.h"
#include "game/core/events.h"
#include "game/core/services.h"
#include "game/data/items.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"
#include "game/windows/items/cells/item_cell.h"
#include "game/windows/items/cells/offer_buttons.h"

/// One way: the item above its button.
class GUIAssaultKinds::Choice : public GUIFrame {
public:
    Choice(const Kind& kind, const OnAttack& onAttack)
        : kind(kind),
          onAttack(onAttack),
          cell(GUIItemCell::itemCell("static/data/gui/userInfo/cellBig.png", "attack")) {
        setIsAutoWidth(true)->setIsAutoHeight(true)->setLayoutAnchor(Place::Centre)->setLayout(Column, 10);
        addWidget(cell);
    }

    void refresh() {
        cell->setItemWithReq(kind.itemTplId, 1, "bag");
        const bool isHere = cell->getQuantity() >= 1;
        if (button && isHere == hasItem) return;
        hasItem = isHere;
        if (button) removeWidget(button, true, true);
        if (hasItem) {
            button = Gui::Default::Button::createHugeGuiButtonFrame(TRANSLATE("Напасть"),
                                                                    [this] { onAttack(kind.id); });
        } else {
            button = createGuiItemVariantButtonFrame(kind.itemTplId, cell->getNpcItem(), "attack");
        }
        addWidget(button, 0, 1);
    }

private:
    const Kind kind;
    const OnAttack onAttack;
    GUIItemCell* cell;
    GUIWidget* button = nullptr;
    bool hasItem = false;
};

GUIAssaultKinds::GUIAssaultKinds(const OnAttack& onAttack) : onAttack(onAttack), choices(this) {
    setIsAutoWidth(true)->setIsAutoHeight(true)->setClientMargin(20, 10, 20, 0);
    setLayoutAnchor(Place::Top | Place::CentreX)->setLayout(Row, 20);
    follow({EvtBagChanged, EvtUserEntered});
}

void GUIAssaultKinds::fill() {
    choices.show(kinds, [this](const Kind& kind, Choice* choice) -> Choice* {
        if (!World::sharedInstance()->itemTpls.contains(kind.itemTplId)) return nullptr;
        if (!choice) choice = engine::create<Choice>(kind, onAttack);
        choice->refresh();
        return choice;
    });
}

GUIFrame* createTargetHeader(const std::string& question, const BaseUser& target) {
    GUIFrame* const header = GUIFrame::column(5, Place::Top | Place::CentreX);
    header->setClientMargin(10, 0, 10, 10);
    Gui::Kit::stack(header,
                    {Gui::Kit::createText(question, 400, GUIWidget::Centre, Gui::Default::Font::normalBold()),
                     target.nick.empty() ? nullptr : GUIChatUser::chatUser(target, false)});
    return header;
}
