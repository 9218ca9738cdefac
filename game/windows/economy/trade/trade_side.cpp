#include "game/windows/economy/trade/trade_side.h"

#include <algorithm>

#include "game/gui/kit/layout.h"
#include "game/gui/kit/parts.h"
#include "game/gui/values/money.h"
#include "game/gui/widgets/label.h"
#include "game/gui/widgets/separator.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;

namespace {

constexpr int MostListHeight = 362, ButtonHeight = 34, StatusHeight = 22;

GUIFrame* createLine(int width, int height, Widgets widgets) {
    GUIFrame* const line = GUIFrame::frame(width, height);
    line->setLayout(GUIFrame::Row, 5);
    for (GUIWidget* const widget : widgets) line->addWidget(widget);
    return line;
}

}  // namespace

GUITradeSide::GUITradeSide(const std::string& nick, GUIMoney* money)
    : nickLabel(createLabel(nick, Brown, Font::largeBold())),
      offerLabel(createLabel(" ", Brown, Font::normalBold())),
      listPanel(GUIListPanel::listPanel(false)),
      rows(listPanel),
      money(money) {
    money->setMoney(0, false);
    listPanel->setListSpace(2);
}

void GUITradeSide::arrange(int height, GUIWidget* list, GUIWidget* condition, const std::string& aboutMoney,
                           GUIWidget* moneyFrame, Widgets status, GUIWidget* decision) {
    setWidthAndHeight(Width + 2 * Margin, height);
    setClientMargin(Margin, 0, Margin, 0)->setLayout(Column, Space);
    stack(this,
          {nickLabel, offerLabel, list, createLine(Width, ButtonHeight, {condition}), createSeparator(Width),
           createLabel(aboutMoney, Brown, Font::normalBold()), createLine(Width, ButtonHeight, {moneyFrame}),
           createSeparator(Width), createLine(Width, StatusHeight, status), createSeparator(Width),
           createLine(Width, ButtonHeight, {decision})});
    list->setWidthAndHeight(Width, std::min(MostListHeight, Gui::Layout::getWidgetMaxHeight(list)));
}
