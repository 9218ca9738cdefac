#include "game/core/record.h"

namespace core {

// Both the fields and the row's entries are in the order of their names, so one walk over them is enough.
void readFields(void* record, std::span<const Field> fields, const Amf& row) {
    auto next = fields.begin();
    for (; next != fields.end() && next->key.get() == WholeRow; ++next) next->set(record, row);
    for (const auto& [name, value] : row) {
        while (next != fields.end() && next->key.get() < name) ++next;
        for (auto field = next; field != fields.end() && field->key.get() == name; ++field)
            field->set(record, value);
    }
}

}  // namespace core
