#pragma once

#include <map>
#include <string>
#include <vector>

#include "game/core/amf_map.h"
#include "game/data/spells.h"
#include "game/gui/widgets/frame.h"

/// A table of characteristics.
class GUIStatsTableView : public GUIFrame {
public:
    struct Stat {
        Skill skill;
        std::vector<double> values;  // one, or two: how it is, and how it would be
    };
    /// Widths of titles and values.
    using Columns = std::vector<int>;

    /// compare: shows the second value with the gain, else the first one.
    GUIStatsTableView(const std::string& title, const std::vector<Stat>& topDown, const Columns& columns,
                      bool compare);

    static std::string formatValue(const Skill& skill, double value);
    /// "(+2.5)", or empty.
    static std::string formatGain(const Skill& skill, double from, double to);

private:
    GUIFrame* createRow(const Stat& stat, const Columns& columns, bool compare) const;
};

/// The characteristics that players may see, by code: a table for each of their groups.
class StatsViewImmutable : public GUIFrame {
public:
    using Values = std::map<std::string, std::vector<double>>;

    static StatsViewImmutable* statsView(const AmfMap<double>& values,
                                         const GUIStatsTableView::Columns& columns, bool showGroups,
                                         bool compare);
    static StatsViewImmutable* statsView(const Values& values, const GUIStatsTableView::Columns& columns,
                                         bool showGroups, bool compare);
    /// compare: only what dragons are compared by.
    StatsViewImmutable(const Values& values, const GUIStatsTableView::Columns& columns, bool showGroups,
                       bool compare);
};
