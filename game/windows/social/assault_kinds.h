#pragma once

#include <algorithm>
#include <boost/function.hpp>
#include <string>
#include <vector>

#include "game/core/amf_map.h"
#include "game/events/records/fight_data.h"
#include "game/gui/kit/rows.h"
#include "game/gui/kit/showing.h"

/// The ways to attack a player: each with the item that it takes, and a button to attack or to get the item.
class GUIAssaultKinds : public Gui::Showing<GUIFrame> {
public:
    using OnAttack = boost::function<void(long kindId)>;
    explicit GUIAssaultKinds(const OnAttack& onAttack);

    /// open: as the server told. table: of players or of clans; what it lacks is left out.
    template <class Table>
    void setKinds(const AmfLongMap<Assault>& open, const Table& table) {
        kinds.clear();
        for (const auto& [key, assault] : open) {
            if (const auto* const kind = table.get(assault.getAssaultId()))
                kinds.push_back({kind->id, kind->itemTplId, kind->order});
        }
        std::ranges::reverse(kinds);
        std::ranges::stable_sort(kinds, {}, &Kind::order);
        refresh();
    }

protected:
    void fill() override;

private:
    struct Kind {
        long id;
        long itemTplId;
        double order;
    };
    class Choice;

    OnAttack onAttack;
    std::vector<Kind> kinds;
    Gui::Rows<Choice> choices;
};

struct BaseUser;
/// What the player is asked, above whom it concerns; no row for an empty nick.
GUIFrame* createTargetHeader(const std::string& question, const BaseUser& target);
