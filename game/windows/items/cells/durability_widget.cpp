/*
 * Shows an item's durability as a bar laid over a full one of another colour, so that the
 * uncovered part reads as wear. The constructor lays out scale, bars and text and writes the text;
 * the front bar's progress and the maximum are set by refreshProgress(), which setItem() calls.
 * The widget keeps its own copy of the item, so later changes have to come in through setItem().
 */
#include "game/windows/items/cells/durability_widget.h"

#include <algorithm>

#include "game/core/services.h"
#include "game/gui/kit/parts.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/values/progress_bar.h"
#include "game/gui/widgets/label.h"

using namespace Gui::Kit;

namespace {

constexpr engine::Rgb Whole{115, 134, 0}, Worn{216, 25, 25};

// The height comes from the tile set, so the two bars of a widget match and one covers the other
// exactly.
GUIProgressBar* createBar(int width, const engine::Rgb& color) {
    Tileset* const skin =
        Tileset::tilesetWithPattern(0, "static/data/gui/tilesets/progressbars/progressBarPanel");
    skin->setColor(color);
    GUIProgressBar* const bar = GUIProgressBar::progressBar({float(width), float(skin->getTilesetHeight())});
    bar->setFillTileset(skin);
    return bar;
}

}  // namespace

GUIDurabilityWidget* GUIDurabilityWidget::createDurabilityWidget(const ItemData& item,
                                                                 const std::string& caption, float width,
                                                                 const engine::Point& position) {
    return engine::create<GUIDurabilityWidget>(item, caption, width, position);
}

GUIDurabilityWidget::GUIDurabilityWidget(const ItemData& item, const std::string& caption, float width,
                                         const engine::Point& position)
    : GUIFrame(int(width), 0),
      item(item),
      front(createBar(getClientWidth(), Whole)),
      text(GUICustomRichTextView::customRichText({width, 0})),
      maximum(createLabel("0", Brown, Gui::Default::Font::small())) {
    setPosition(position);
    setLayoutAnchor(Place::Left | Place::Top)->setIsAutoHeight(true)->setLayout(Column);

    GUIProgressBar* const back = createBar(getClientWidth(), Worn);
    // Stays full; only the front bar moves over it.
    back->setProgress(100);
    GUIFrame* const bars = GUIFrame::frame(back->getWidth(), back->getHeight());
    bars->addWidget(back, 1)->addWidget(front, 2);

    text->pushDecoration({false, Gui::Default::Font::small(), Brown});
    text->setText(getDurabilityTextLabel());

    GUILabel* const title = createLabel(caption, Brown, Gui::Default::Font::small());
    GUILabel* const zero = createLabel("0", Brown, Gui::Default::Font::small());
    // Takes its height from the title, which is why that label is made first.
    GUIFrame* const scale = GUIFrame::frame(getClientWidth(), title->getHeight());
    title->setPosition(scale->getWidth() / 2, 0, Place::CentreX | Place::Bottom);
    maximum->setPosition(scale->getWidth() - 1, 0, Place::Right | Place::Bottom);
    scale->addWidget(title)->addWidget(zero)->addWidget(maximum);

    stack(this, {scale, bars, text});
}

void GUIDurabilityWidget::setItem(const ItemData& newItem) {
    item = newItem;
    refreshProgress();
}

int GUIDurabilityWidget::getArticleMaxDurability() const { return int(item.getArticleMaxDurability()); }

std::string GUIDurabilityWidget::getDurabilityTextLabel() const {
    if (item.isEmpty()) return "";
    return TRANSLATE("Прочность") + ": <b>" + std::to_string(item.getDurability()) + "</b>";
}

void GUIDurabilityWidget::refreshProgress() {
    if (item.isEmpty()) return;
    const long most = getArticleMaxDurability();
    maximum->setString(std::to_string(most));
    // Returns before the division below, which a maximum of 0 would break.
    if (most <= 0) return;
    // 45 of 60 gives 4500 / 60 = 75 percent; fractions are dropped, so 1 of 300 gives 0. The clamp
    // holds a durability above the maximum at 100, and the 64-bit product leaves room where long
    // has only 32 bits.
    front->setProgress(int(std::clamp(int64_t(item.getDurability()) * 100 / most, int64_t(0), int64_t(100))));
    text->setText(getDurabilityTextLabel());
}
