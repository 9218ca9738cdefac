/*
 * Checks that a label's size follows its text, spacing, scale and wrapping, that its glyphs are
 * drawn in the chosen colour, and that a missing font does no harm. The label tests run twice, on
 * a plain and on a retina stage, with the same expectations in points. Text decorations are tested
 * apart, as a plain conversion into place flags.
 */
#include "game/gui/widgets/label.h"

#include <gtest/gtest.h>

#include "engine/label.h"
#include "game/gui/kit/look.h"
#include "game/gui/widgets/text_decoration.h"
#include "tests/stage/gui_stage.h"

namespace Font = Gui::Default::Font;

namespace {

/// Plain and retina: the same text takes the same room.
class Labels : public testing::TestWithParam<bool> {
protected:
    GuiStage stage{300, 200, GetParam()};
};

}  // namespace

TEST_P(Labels, AreAsLargeAsTheirText) {
    GUILabel* const label = GUILabel::labelWithString("Гном", Font::large());
    const int width = label->getWidth(), height = label->getHeight();
    EXPECT_GT(width, height);
    label->setString("Гном\nи ещё один гном");
    EXPECT_GT(label->getWidth(), width);
    // Heights are compared with a small tolerance, since a scaled or doubled line may round
    // differently. The line space counts between lines, so two lines add 10 once.
    EXPECT_NEAR(label->getHeight(), 2 * height, 1);
    label->setLineSpace(10);
    EXPECT_NEAR(label->getHeight(), 2 * height + 10, 1);
    label->setLineSpace(0);
    label->setLabelScale(2);
    EXPECT_NEAR(label->getHeight(), 4 * height, 2);
    label->setLabelScale(1);

    // Here the text is limited to twice the width of one word, which forces it to wrap and grow in
    // height.
    label->setStringWithAlign("гном гном гном гном", 2 * width, GUIWidget::Centre);
    EXPECT_LE(label->getWidth(), 2 * width);
    EXPECT_GT(label->getHeight(), height);
    label->setString("");
    EXPECT_EQ(label->getWidthAndHeight(), engine::Size());
}

TEST_P(Labels, DrawInTheirColour) {
    GUILabel* const label = GUILabel::labelWithString("HHHH", Font::huge());
    label->setColor(engine::Rgba{0, 255, 0, 255});
    stage.root.addWidget(label);
    stage.frame();
    int lit = 0;
    // Walks along the middle row of the label. Edge pixels may be darker, so a column counts as
    // lit above 200. Four letters with two stems each give more than 8 lit columns, and the gaps
    // keep the count below the full width.
    for (int x = 0; x < label->getWidth(); ++x) {
        const engine::Rgba pixel = stage.pixel(x, label->getHeight() / 2.f);
        EXPECT_EQ(pixel.r + pixel.b, 0);
        lit += pixel.g > 200;
    }
    EXPECT_GT(lit, 8);
    EXPECT_LT(lit, label->getWidth());
}

TEST_P(Labels, WithoutAFontShowNothing) {
    GUILabel* const label = GUILabel::labelWithString("text", "static/data/font/missing.fnt");
    stage.root.addWidget(label);
    label->setString("other");
    label->setLineSpace(3);
    label->setFontAntiAlias(true);
    stage.frame();
    EXPECT_EQ(label->getWidth(), 0);
    // The string is kept although nothing can be measured or drawn, and the setters above must
    // cope with having no font.
    EXPECT_EQ(label->getString(), "other");
}

// Bool() supplies false and true; the lambda turns them into readable test names.
INSTANTIATE_TEST_SUITE_P(, Labels, testing::Bool(),
                         [](const auto& info) { return info.param ? "Retina" : "Plain"; });

TEST(TextDecorations, BecomePlaceFlags) {
    TextDecoration decoration;
    EXPECT_EQ(decoration.allignAsLayoutAnchor(), Place::Left | Place::CentreY);
    decoration.horizontal = TextDecoration::Centre;
    decoration.vertical = TextDecoration::Top;
    EXPECT_EQ(decoration.allignAsLayoutAnchor(), Place::CentreX | Place::Top);
    decoration.horizontal = TextDecoration::Right;
    decoration.vertical = TextDecoration::Bottom;
    EXPECT_EQ(decoration.allignAsLayoutAnchor(), Place::Right | Place::Bottom);
}
