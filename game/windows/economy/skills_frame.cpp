/*
 * Turns a map of skill codes and values into a striped column of rows, title on the left and value
 * on the right, with an optional description below. setSkills looks each code up in the world's
 * table, createSkillRow builds the row and valueText makes the number readable. Each call of
 * setSkills starts again from an empty frame, so one frame can be reused for another item.
 */
#include "game/windows/economy/skills_frame.h"

#include <cmath>
#include <cstdlib>

#include "game/app/world.h"
#include "game/core/format.h"
#include "game/data/spells.h"
#include "game/gui/kit/parts.h"
#include "game/gui/text/custom_rich_text_view.h"
#include "game/gui/widgets/label.h"

using namespace Gui::Kit;

namespace {

constexpr int Margin = 8, Space = 4, HalfSeen = 128;
constexpr engine::Rgb Green{0, 102, 0};
constexpr double Rounding = 1e-6;  // 0.29 times 100 is a little less than 29

// The value is scaled first, then written either as a range or with at most one decimal. 0.29 with
// a factor of 100 comes out as 29.
std::string valueText(const Skill& skill, double value) {
    if (skill.getShowK() > 0) value *= skill.getShowK();
    const double spread = value * skill.getShowRange();
    if (skill.getShowRange() > 0) {
        // The ends are rounded outwards for a positive value: 50 with a range of 0.25 spreads by
        // 12.5 and reads "37 - 63". Rounding keeps an end that is whole but for a floating point
        // error from moving by one.
        return Vesko::format("%i - %i", int(value - spread + Rounding),
                             int(std::ceil(value + spread - Rounding)));
    }
    // Further decimals are cut, not rounded: 12.37 gives 123 tenths and "12.3". copysign moves the
    // value away from zero, so negative numbers get the same correction.
    const int tenths = int(value * 10 + std::copysign(Rounding, value));
    // The sign is written separately because the whole part loses it: -5 tenths divided by 10 is
    // 0, yet the text must be "-0.5".
    const std::string whole = (tenths < 0 ? "-" : "") + std::to_string(std::abs(tenths) / 10);
    return tenths % 10 ? whole + "." + std::to_string(std::abs(tenths) % 10) : whole;
}

GUIFrame* createSkillRow(const Skill& skill, double number, int width, int flags) {
    using Flag = GUISkillsFrame::Flag;
    const bool dimmed = flags & Flag::Dimmed, red = flags & Flag::InRed;
    const std::string& font =
        flags & Flag::Bold ? Gui::Default::Font::normalBold() : Gui::Default::Font::normal();
    const std::string text =
        (flags & Flag::WithPlus ? "+" : "") + valueText(skill, number) + (skill.getPercent() ? " %" : "");
    // Red wins over the dimmed colour, but a dimmed row is still drawn half transparent.
    GUILabel* const value = createLabel(text, red ? Red : dimmed ? Brown : Green, font);
    // The value is measured first and the title gets the rest: 300 wide with a value of 40 leaves
    // 240.
    const int room = width - 2 * Margin - Space - value->getWidth();
    GUILabel* const title = createText(skill.getTitle(), room, GUIWidget::Left, font);
    if (red) title->setColor(Red);
    for (GUILabel* label : {title, value}) label->setOpacity(dimmed ? HalfSeen : 255);

    GUIFrame* const row = GUIFrame::frame(width, 0);
    row->setIsAutoHeight(true)->setClientMargin(Margin, 0, Margin, 0)->setLayout(GUIFrame::StretchRow);
    return row->addWidget(title)->addWidget(value);
}

}  // namespace

GUISkillsFrame* GUISkillsFrame::skillsFrame(int width) { return engine::create<GUISkillsFrame>(width); }

GUISkillsFrame* GUISkillsFrame::skillsFrame(int width, const AmfMap<double>& skills,
                                            const std::string& description, int flags, int maxRows) {
    GUISkillsFrame* const frame = skillsFrame(width);
    frame->setSkills(skills, description, flags, maxRows);
    return frame;
}

GUISkillsFrame::GUISkillsFrame(int width) : GUIFrame(width, 0) { setIsAutoHeight(true)->setLayout(Column); }

void GUISkillsFrame::setSkills(const AmfMap<double>& skills, const std::string& description, int flags,
                               int maxRows) {
    removeAllWidgets();
    int rows = 0;
    for (const auto& [code, value] : skills) {
        const Skill* const skill = World::sharedInstance()->skills.get(code);
        // Unknown and hidden skills are passed over before counting, so they neither disturb the
        // stripes nor use up maxRows.
        if (!skill || !skill->getVisibility()) continue;
        GUIFrame* const row = createSkillRow(*skill, value, getClientWidth(), flags);
        if (rows % 2 == 0) {
            Tileset* const stripe =
                Tileset::tilesetWithTile(0, Tileset::Body, "static/data/gui/panels/tableBackground.png");
            if (flags & Dimmed) stripe->setOpacity(HalfSeen);
            row->addTileset(stripe);
        }
        addWidget(row, 0, rows);
        // rows is at least 1 here, so a maxRows of 0 never matches and all rows are shown.
        if (++rows == maxRows) break;
    }
    if (description.empty()) return;
    GUIFrame* const below = GUIFrame::frame(getClientWidth(), 0);
    below->setIsAutoHeight(true)->setClientMargin(Margin, 0, Margin, 0)->setLayout(Column);
    auto* const text = GUICustomRichTextView::customRichText({float(below->getClientWidth()), 0});
    // A copy of the current style, so that only the colour differs from it.
    TextDecoration style = *text->getDecoration();
    style.color = ButtonBrown;
    text->pushDecoration(style);
    text->setText(description);
    addWidget(below->addWidget(text), 0, rows);
}
