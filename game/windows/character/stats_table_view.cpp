#include "game/windows/character/stats_table_view.h"

#include <algorithm>
#include <cmath>

#include "game/app/world.h"
#include "game/core/utils.h"
#include "game/data/game_settings.h"
#include "game/gui/kit/parts.h"
#include "game/gui/widgets/label.h"

using namespace Gui::Kit;
namespace Font = Gui::Default::Font;

namespace {

constexpr engine::Rgb Black{0, 0, 0}, ValueGreen{67, 95, 0}, TitleBrown{97, 71, 51};
constexpr int RowHeight = 20, DefaultWidth = 65;

long whole(double value) { return std::isfinite(value) ? long(std::clamp(value, -2e9, 2e9)) : 0; }

double shown(const Skill& skill, double value) { return skill.getShowK() ? value * skill.getShowK() : value; }

int widthOf(const GUIStatsTableView::Columns& columns, size_t index) {
    return index < columns.size() ? columns[index] : DefaultWidth;
}

GUIFrame* createCell(const std::string& text, const engine::Rgb& color, bool bold, int width, int anchor) {
    GUIFrame* const cell = GUIFrame::frame(width, RowHeight);
    cell->setClientMargin(10, 0, 10, 0)
        ->setLayoutAnchor(anchor | Place::CentreY)
        ->setLayout(GUIFrame::Column);
    cell->addWidget(createLabel(text, color, bold ? Font::normalBold() : Font::normal()));
    return cell;
}

bool isCompared(const Skill& skill) {
    const auto& groups = World::sharedInstance()->getSettings().vuroduCharGroup;
    return std::ranges::any_of(groups, [&](const auto& it) { return it.second == skill.getGroupId(); });
}

}  // namespace

std::string GUIStatsTableView::formatValue(const Skill& skill, double value) {
    const double scaled = shown(skill, value), range = skill.getShowRange();
    std::string text = skill.getPercent() ? Utils::ftoa(scaled, 1) : std::to_string(whole(value));
    if (range != 0) {
        text = std::to_string(whole(std::floor(scaled * (1 - range)))) + " - " +
               std::to_string(whole(std::ceil(scaled * (1 + range))));
    }
    return skill.getPercent() ? text + " %" : text;
}

std::string GUIStatsTableView::formatGain(const Skill& skill, double from, double to) {
    const double before = shown(skill, from);
    const long tenths = whole(std::round((shown(skill, to) - before) * 10));
    std::string gain = skill.getPercent() ? Utils::ftoa(before, 1) + " %" : "";
    if (tenths > 0) gain = tenths % 10 ? Utils::ftoa(double(tenths) / 10, 1) : std::to_string(tenths / 10);
    return gain.empty() ? "" : "(+" + gain + ")";
}

GUIStatsTableView::GUIStatsTableView(const std::string& title, const std::vector<Stat>& topDown,
                                     const Columns& columns, bool compare) {
    setIsAutoWidth(true)->setIsAutoHeight(true)->setLayoutAnchor(Place::Left | Place::Top)->setLayout(Column);
    GUIFrame* const body = GUIFrame::column(0, Place::CentreX | Place::Top);
    body->addTileset(Tileset::tilesetWithPattern(0, "static/data/gui/panels/ListFrame"));
    body->setClientMargin(2, 2, 2, 2);
    bool isShaded = true;
    for (auto stat = topDown.rbegin(); stat != topDown.rend(); ++stat, isShaded = !isShaded) {
        GUIFrame* const row = createRow(*stat, columns, compare);
        if (isShaded) {
            row->addTileset(Tileset::tilesetWithBody(0, "static/data/gui/panels/tableBackground.png"));
        }
        body->addWidget(row);
    }
    GUIFrame* header = nullptr;
    if (!title.empty()) {
        header = GUIFrame::row();
        header->setClientMargin(10, 2, 2, 2);
        header->addWidget(createLabel(title, TitleBrown, Font::normalBold()));
    }
    stack(this, {header, body});
}

GUIFrame* GUIStatsTableView::createRow(const Stat& stat, const Columns& columns, bool compare) const {
    const Skill& skill = stat.skill;
    const std::vector<double>& values = stat.values;
    GUIFrame* const row = GUIFrame::row();
    row->addWidget(createCell(skill.getTitle(), Black, false, widthOf(columns, 0) - 4, Place::Left));
    std::string text, gain;
    if (values.size() == 1) text = formatValue(skill, values[0]);
    if (values.size() == 2) {
        gain = formatGain(skill, values[0], values[1]);
        text = formatValue(skill, values[compare ? 1 : 0]) + gain;
    }
    if (!text.empty()) {
        const bool bold = compare && !gain.empty();
        row->addWidget(createCell(text, ValueGreen, bold, widthOf(columns, 1) - 4, Place::Right));
    }
    return row;
}

StatsViewImmutable* StatsViewImmutable::statsView(const AmfMap<double>& values,
                                                  const GUIStatsTableView::Columns& columns, bool showGroups,
                                                  bool compare) {
    Values lists;
    for (const auto& [code, value] : values) lists[code] = {value};
    return statsView(lists, columns, showGroups, compare);
}

StatsViewImmutable* StatsViewImmutable::statsView(const Values& values,
                                                  const GUIStatsTableView::Columns& columns, bool showGroups,
                                                  bool compare) {
    return engine::create<StatsViewImmutable>(values, columns, showGroups, compare);
}

StatsViewImmutable::StatsViewImmutable(const Values& values, const GUIStatsTableView::Columns& columns,
                                       bool showGroups, bool compare) {
    const World& world = *World::sharedInstance();
    std::map<long, std::vector<GUIStatsTableView::Stat>> groups;
    for (const auto& [key, skill] : world.skills) {
        const auto value = values.find(skill.getCode());
        if (value == values.end() || !skill.getVisibility() || (compare && !isCompared(skill))) continue;
        groups[skill.getGroupId()].push_back({skill, value->second});
    }
    setIsAutoWidth(true)
        ->setIsAutoHeight(true)
        ->setLayoutAnchor(Place::CentreX | Place::Top)
        ->setLayout(Column);
    for (auto group = groups.rbegin(); group != groups.rend(); ++group) {
        auto& [id, stats] = *group;
        // UTF-8 sorts as its characters do.
        std::ranges::stable_sort(stats, {}, [](const auto& stat) { return stat.skill.getTitle(); });
        const SkillGroup* const record = showGroups ? world.skillGroups.get(id) : nullptr;
        addWidget(
            engine::create<GUIStatsTableView>(record ? record->getTitle() : "", stats, columns, compare));
    }
}
