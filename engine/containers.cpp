/*
 * Changes lists so that a released object finds the list whole: the old references move to a local
 * first and are dropped when the method returns, because a destructor may come back to this very
 * list.
 */
#include "engine/containers.h"

#include <algorithm>
#include <boost/locale/encoding_utf.hpp>

namespace engine {

Array& Array::operator=(const Array& other) {
    auto old = other.items;
    old.swap(items);
    return *this;
}

void Array::insert(Object* object, int index) {
    // Clamping makes -3 insert at the front and 9 append to a list of two.
    items.emplace(items.begin() + std::clamp(index, 0, count()), object);
}

// For an object that is not here indexOf gives -1, which removeAt ignores.
void Array::remove(Object* object) { removeAt(indexOf(object)); }

void Array::removeAt(int index) {
    if (index < 0 || index >= count()) return;
    const auto removed = std::move(items[index]);  // released when the list is already whole again
    items.erase(items.begin() + index);
}

void Array::clear() {
    const auto removed = std::move(items);
    items.clear();
}

void Array::addAll(const Array& other) {
    const auto added = other.items;  // a list may be added to itself
    items.insert(items.end(), added.begin(), added.end());
}

int Array::indexOf(const Object* object) const {
    const auto it = std::find(items.begin(), items.end(), object);
    return it == items.end() ? -1 : static_cast<int>(it - items.begin());
}

std::wstring toWide(const std::string& utf8) { return boost::locale::conv::utf_to_utf<wchar_t>(utf8); }

std::string toUtf8(const std::wstring& wide) { return boost::locale::conv::utf_to_utf<char>(wide); }

}  // namespace engine
