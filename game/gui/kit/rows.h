#pragma once

#include <algorithm>
#include <map>
#include <type_traits>
#include <utility>
#include <vector>

#include "game/gui/lists/list_panel.h"

namespace Gui {

/// Keeps a list's rows in step with the model's records. A record keeps its row as long as it is shown, so
/// the list stays where the player scrolled it, and the button under his finger too.
///
///     Gui::Rows<GUIItemCell> cells;              // made with its GUIListPanel, or any frame
///     cells.show(bag().items, [&](const ItemData& item, GUIItemCell* cell) -> GUIItemCell* {
///         if (!isCurse(item)) return nullptr;    // no row, or no longer
///         if (!cell) cell = GUIItemCell::create();
///         cell->setItem(item);
///         return cell;
///     });
///
/// Rows that follow their record by themselves need no second argument: the row is made once.
/// Records come in a map, or in a list of things with an id; players go by their nicks. less: the order, else
/// that of the records.
template <class Row, class Key = long>
class Rows {
public:
    explicit Rows(GUIFrame* frame) : frame(frame) {}
    explicit Rows(GUIListPanel* list) : frame(list->getContent()), list(list) {}

    template <class Records, class Make>
    void show(const Records& records, const Make& make) {
        arrange(entriesOf(records), make);
    }
    template <class Records, class Make, class Less>
    void show(const Records& records, const Make& make, const Less& less) {
        auto entries = entriesOf(records);
        std::ranges::stable_sort(entries,
                                 [&](const auto& a, const auto& b) { return less(*a.second, *b.second); });
        arrange(entries, make);
    }
    void clear() {
        arrange(std::vector<std::pair<Key, const int*>>(), [](int, Row*) -> Row* { return nullptr; });
    }

    /// Null when that record isn't shown.
    Row* get(const Key& key) const {
        const auto row = rows.find(key);
        return row == rows.end() ? nullptr : row->second.get();
    }
    /// Null for a widget that is no row of this list.
    const Key* keyOf(const GUIWidget* widget) const {
        const auto row =
            std::ranges::find_if(rows, [&](const auto& it) { return it.second.get() == widget; });
        return row == rows.end() ? nullptr : &row->first;
    }
    size_t size() const { return rows.size(); }
    auto begin() const { return rows.begin(); }
    auto end() const { return rows.end(); }

private:
    template <class Records>
    static auto entriesOf(const Records& records) {
        if constexpr (requires { typename Records::mapped_type; }) {
            std::vector<std::pair<Key, const typename Records::mapped_type*>> entries;
            for (const auto& [key, record] : records) entries.emplace_back(key, &record);
            return entries;
        } else {
            using Record = std::remove_pointer_t<typename Records::value_type>;
            std::vector<std::pair<Key, const Record*>> entries;
            for (const auto& record : records) {
                if constexpr (std::is_pointer_v<typename Records::value_type>)
                    entries.emplace_back(idOf(*record), record);
                else
                    entries.emplace_back(idOf(record), &record);
            }
            return entries;
        }
    }
    template <class Record>
    static Key idOf(const Record& record) {
        if constexpr (requires { record.getId(); })
            return record.getId();
        else if constexpr (requires { record.nick; })
            return record.nick;
        else
            return record.id;
    }

    template <class Record, class Make>
    static Row* rowFor(const Record& record, Row* old, const Make& make) {
        if constexpr (std::is_invocable_v<Make, const Record&, Row*>) {
            return make(record, old);
        } else {
            Row* const made = make(record);
            return made && old ? old : made;
        }
    }

    template <class Entries, class Make>
    void arrange(const Entries& entries, const Make& make) {
        const auto before = std::exchange(rows, {});
        frame->setInstanceLayout(false);
        std::vector<GUIWidget*> inOrder;
        for (const auto& [key, record] : entries) {
            const auto old = before.find(key);
            Row* const row = rowFor(*record, old == before.end() ? nullptr : old->second.get(), make);
            if (!row || !rows.emplace(key, row).second) continue;
            inOrder.push_back(row);
            if (row->getParentFrame() != frame) frame->addWidget(row);
        }
        for (const auto& [key, row] : before) {
            if (get(key) != row.get()) frame->removeWidget(row.get(), true, true);
        }
        // A column is built from the bottom up.
        if (frame->getLayout() == GUIFrame::Column) std::ranges::reverse(inOrder);
        frame->arrangeWidgets(inOrder);
        frame->setInstanceLayout(true);
        if (list) list->refreshList();
    }

    GUIFrame* frame;
    GUIListPanel* list = nullptr;
    std::map<Key, engine::intrusive_ptr<Row>> rows;
};

}  // namespace Gui
