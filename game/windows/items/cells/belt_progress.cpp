/*
 * Shows how full a belt is as a bar between a word and a count such as " 3:8 ". New numbers change
 * the bar and the count, and then setLength() lays everything out again, since the count may have
 * become wider. It must run after the text is set, because it measures the labels.
 */
#include "game/windows/items/cells/belt_progress.h"

#include "game/core/format.h"
#include "game/core/services.h"
#include "game/gui/kit/look.h"
#include "game/gui/kit/parts.h"
#include "game/gui/values/progress_bar.h"
#include "game/gui/widgets/label.h"

namespace Skin = Gui::Default::Tileset::Bottom;

namespace {

constexpr int MinimumBarWidth = 40, Margin = 2;

}  // namespace

GUIBeltProgress* GUIBeltProgress::beltProgress() { return engine::create<GUIBeltProgress>(); }

GUIBeltProgress::GUIBeltProgress()
    : word(Gui::Kit::createLabel(" " + TRANSLATE("занято") + " ", {}, Gui::Default::Font::small())),
      counts(Gui::Kit::createLabel(" 00:00 ", {}, Gui::Default::Font::small())) {
    Tileset* const back = addTileset(Tileset::tilesetWithPattern(0, Skin::weightBack()));
    setWidthAndHeight(back->getTilesetWidth(), back->getTilesetHeight());
    bar = GUIProgressBar::progressBar(float(getClientWidth()), Skin::weightEmpty(), Skin::weightFull());
    bar->setProgress(50);
    addWidget(bar);
    addWidget(word, 2);
    addWidget(counts, 2);
    setLength(float(getWidth()));
}

void GUIBeltProgress::refreshBeltProgress(int used, int limit) {
    // Without a limit there is nothing to divide by, so the last state stays. The product is taken
    // in 64 bits, and the percentage is rounded down: 2 of 3 gives 66.
    if (limit == 0) return;
    bar->setProgress(int(int64_t(used) * 100 / limit));
    counts->setString(Vesko::format(" %i:%i ", used, limit));
    setLength(float(getWidth()));
}

void GUIBeltProgress::setLength(float width) {
    setWidth(int(width));
    int left = word->getWidth(), length = getWidth() - Margin - left - counts->getWidth();
    const bool isCountShown = length >= MinimumBarWidth;
    // With a word of 50 and a count of 40, a width of 100 leaves 100 - 2 - 50 - 40 = 8, less than
    // 40. The count goes and the bar gets 8 + 40 - 2 = 46, so the word stays. At a width of 80 the
    // bar would get 26, so the word goes too and it ends with 26 + 50 - 2 = 74.
    if (!isCountShown) length += counts->getWidth() - Margin;
    const bool isWordShown = length >= MinimumBarWidth;
    if (!isWordShown) {
        length += left - Margin;
        left = Margin;
    }
    word->setIsVisible(isWordShown);
    counts->setIsVisible(isCountShown);
    const int middle = getHeight() / 2;
    word->setPosition(0, middle, Place::Left | Place::CentreY);
    counts->setPosition(getWidth() - Margin, middle, Place::Right | Place::CentreY);
    bar->setPosition(left, middle, Place::Left | Place::CentreY);
    bar->setWidth(length);
}
