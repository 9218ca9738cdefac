/*
 * Stores, converts and edits the dynamic value Amf and the named entries inside its arrays and
 * objects. A value is a kind and a union; for text, arrays, objects and bytes the union points to
 * heap content that this value owns, so changing the kind has to go through setType() or a move.
 * Named entries live in two places, a sorted list of names with its values alongside and a map of
 * later additions, which the iterator merges into one sorted run. Access by key or index first
 * makes the value an array through toArray(), while the conversions and find() leave its kind
 * alone.
 */
#include "game/core/amf.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <limits>

#include "engine/types.h"
#include "game/core/amf_val.h"

namespace core {

namespace {

// Casting a floating-point number that the integer can't hold is undefined, so the limits are
// checked before the cast. As an int32_t, 3e9 becomes 2147483647 and 2.9 becomes 2.
template <class Integer, class Number>
Integer clampTo(Number value) {
    constexpr auto min = std::numeric_limits<Integer>::min(), max = std::numeric_limits<Integer>::max();
    // Only NaN differs from itself. It would fail both comparisons below and reach the cast.
    if (value != value) return 0;
    if (value <= static_cast<Number>(min)) return min;
    // The largest long long rounds up to 2^63 as a double, which no longer fits, so equality must
    // count as too large.
    if (value >= static_cast<Number>(max)) return max;
    return static_cast<Integer>(value);
}

std::string fixed(double value, int digits) {
    char text[400];  // the largest double has 309 digits before the point
    // snprintf returns the length of the full text, so digits must stay small: a sign, 309 digits,
    // the point and 4 decimals make 315.
    return {text, static_cast<size_t>(std::snprintf(text, sizeof text, "%.*f", digits, value))};
}

}  // namespace

long long getmtime() {
    const engine::TimeValue now = engine::timeOfDay();
    return getmtime(now.seconds, now.microseconds);
}

long long getmtime(long sec, long usec) { return sec * 1'000'000LL + usec; }

// Members

const Amf* Members::packed(std::string_view name) const {
    // Without a list of names there are no packed values, and everything is in m_added.
    if (!m_names) return nullptr;
    const auto found = std::lower_bound(m_names->begin(), m_names->end(), name);
    if (found == m_names->end() || *found != name) return nullptr;
    // Names and values match by index, and the names must be sorted by bytes for the binary search
    // to work.
    return &m_packed[found - m_names->begin()];
}

const Amf* Members::find(std::string_view name) const {
    // An erased slot ends the search, because operator[] revives such a slot instead of adding the
    // name to m_added.
    if (const Amf* value = packed(name)) return isErased(*value) ? nullptr : value;
    const auto found = m_added.find(name);
    return found == m_added.end() ? nullptr : &found->second;
}

Amf& Members::operator[](std::string_view name) {
    if (auto* value = const_cast<Amf*>(packed(name))) {
        // A revived slot starts undefined, so the old value doesn't come back, and it leaves the
        // count of erased ones.
        if (isErased(*value)) {
            *value = {};
            --m_erased;
        }
        return *value;
    }
    auto found = m_added.lower_bound(name);
    if (found == m_added.end() || found->first != name) found = m_added.emplace_hint(found, name, Amf());
    return found->second;
}

void Members::erase(std::string_view name) {
    // Other rows can share the list of names, so a packed entry is only marked as erased and keeps
    // its place.
    if (auto* value = const_cast<Amf*>(packed(name))) {
        // Erasing the same name twice counts once.
        m_erased += !isErased(*value);
        *value = Erased;
        return;
    }
    if (const auto found = m_added.find(name); found != m_added.end()) m_added.erase(found);
}

// Starts on the first slot that isn't erased; when there is none and nothing was added, the result
// equals end().
Amf::Iterator Members::begin() const {
    Amf::Iterator first;
    first.m_members = this;
    first.m_added = m_added.begin();
    while (first.m_packed < m_packed.size() && isErased(m_packed[first.m_packed])) ++first.m_packed;
    return first;
}

Amf::Iterator Members::end() const {
    Amf::Iterator last;
    last.m_members = this;
    last.m_packed = m_packed.size();
    last.m_added = m_added.end();
    return last;
}

bool Amf::Iterator::atAdded() const {
    if (m_added == m_members->m_added.end()) return false;
    // One step of a merge: the smaller name goes first. Packed "a" and "d" with an added "b" come
    // out as a, b, d.
    return m_packed == m_members->m_packed.size() || m_added->first < (*m_members->m_names)[m_packed];
}

Amf::Iterator::Entry Amf::Iterator::operator*() const {
    if (atAdded()) return {m_added->first, m_added->second};
    return {(*m_members->m_names)[m_packed], m_members->m_packed[m_packed]};
}

Amf::Iterator& Amf::Iterator::operator++() {
    // The same test as in operator*, so the step passes exactly the entry that was just read.
    if (atAdded()) {
        ++m_added;
        return *this;
    }
    const auto& values = m_members->m_packed;
    do ++m_packed;
    while (m_packed < values.size() && Members::isErased(values[m_packed]));
    return *this;
}

// Content

Amf::Amf(long value) : m_type(Type::Integer) { m_val.integer = clampTo<int32_t>(value); }
Amf::Amf(std::string text) : m_type(Type::String) { m_val.text = new std::string(std::move(text)); }
Amf::Amf(const char* text) : Amf(std::string(text ? text : "")) {}
Amf::Amf(const char* text, unsigned length) : Amf(std::string(text, length)) {}
// Kept as milliseconds with a fraction, so 1500 microseconds are stored as 1.5.
Amf::Amf(long long time) : m_type(Type::Date) { m_val.number = time / 1000.0; }
Amf::Amf(const std::map<std::string, Amf>& entries) { assign(entries); }
Amf::Amf(std::vector<Amf> elements) { toArray().dense = std::move(elements); }
Amf::Amf(const std::list<Amf>& elements) { assign(elements); }
Amf::Amf(std::vector<char> bytes) : m_type(Type::ByteArray) {
    m_val.bytes = new std::vector<char>(std::move(bytes));
}

Amf& Amf::operator=(Amf&& other) noexcept {
    // The other can be a part of this value, which is freed only when its content has been taken.
    Amf old;
    // old takes over the former content and frees it on return, after the other has been read and
    // has given up its own.
    old.m_type = m_type;
    old.m_val = m_val;
    m_type = other.m_type;
    m_val = other.m_val;
    other.m_type = Type::Undefined;
    return *this;
}

// Leaves the kind and the pointer as they were, so the caller must overwrite them at once or the
// content would be freed twice.
void Amf::release() const {
    switch (m_type) {
        case Type::String: delete m_val.text; break;
        case Type::Array: delete m_val.array; break;
        case Type::Object: delete m_val.object; break;
        case Type::ByteArray: delete m_val.bytes; break;
        default: break;
    }
}

void Amf::setType(Type type) const {
    if (type == m_type) return;
    if (ownsHeap(m_type)) release();
    // If an allocation below throws, the value is undefined and doesn't point to freed content.
    m_type = Type::Undefined;
    m_val = {};
    switch (type) {
        case Type::String: m_val.text = new std::string; break;
        case Type::Array: m_val.array = new Val::Array; break;
        case Type::Object: m_val.object = new Val::Object; break;
        case Type::ByteArray: m_val.bytes = new std::vector<char>; break;
        default: break;
    }
    m_type = type;
}

void Amf::val(const Val& other) {
    Val copy = other;
    switch (m_type) {
        case Type::String: copy.text = new std::string(*other.text); break;
        case Type::Array:
            // The scratch element belongs to one array and isn't copied.
            copy.array = new Val::Array{other.array->entries, other.array->dense, nullptr};
            break;
        case Type::Object: copy.object = new Val::Object(*other.object); break;
        case Type::ByteArray: copy.bytes = new std::vector<char>(*other.bytes); break;
        default: break;
    }
    // Released only after copying, since the other content can lie inside this one. In the copy
    // constructor the pointer is still null, and deleting it does nothing.
    release();
    m_val = copy;
}

// Conversions

bool Amf::toBool() const {
    switch (m_type) {
        case Type::True: return true;
        case Type::Double: return m_val.number != 0;
        case Type::Integer:
        // Text counts by its leading whole number: "5 gold" is true, while "true" and "0.5" are
        // false.
        case Type::String: return toInteger() != 0;
        default: return false;
    }
}

int32_t Amf::toInteger() const {
    switch (m_type) {
        case Type::True: return 1;
        case Type::Integer: return m_val.integer;
        case Type::Double: return clampTo<int32_t>(m_val.number);
        // Reads up to the first character that doesn't fit: "12abc" gives 12 and "abc" gives 0.
        case Type::String: return clampTo<int32_t>(std::strtol(m_val.text->c_str(), nullptr, 10));
        default: return 0;
    }
}

double Amf::toDouble() const {
    switch (m_type) {
        case Type::True: return 1;
        case Type::Integer: return m_val.integer;
        case Type::Double: return m_val.number;
        case Type::String: return std::strtod(m_val.text->c_str(), nullptr);
        default: return 0;
    }
}

std::string Amf::toText() const {
    switch (m_type) {
        case Type::False: return "0";
        case Type::True: return "1";
        case Type::Integer: return std::to_string(m_val.integer);
        // Four decimals in every case, so 1.5 becomes "1.5000".
        case Type::Double: return fixed(m_val.number, 4);
        case Type::String: return *m_val.text;
        default: return {};
    }
}

long long Amf::toTime() const { return m_type == Type::Date ? clampTo<long long>(m_val.number * 1000) : 0; }

// Looking

int Amf::size() const {
    if (isArray()) return static_cast<int>(m_val.array->dense.size());
    return isObject() ? static_cast<int>(m_val.object->members.size()) : 0;
}

int Amf::assocSize() const { return isArray() ? static_cast<int>(m_val.array->entries.size()) : 0; }

bool Amf::empty() const {
    if (m_type == Type::String) return m_val.text->empty();
    if (m_type == Type::ByteArray) return m_val.bytes->empty();
    // Numbers, booleans and dates have no elements and count as empty, whatever their value.
    return size() == 0 && assocSize() == 0;
}

int Amf::strLen() const { return m_type == Type::String ? static_cast<int>(m_val.text->size()) : 0; }

const Members* Amf::members() const {
    if (isArray()) return &m_val.array->entries;
    return isObject() ? &m_val.object->members : nullptr;
}

const Amf* Amf::find(std::string_view name) const {
    const Members* all = members();
    return all ? all->find(name) : nullptr;
}

bool Amf::issetOrMappedIsNotUndefOrNull(std::string_view name) const {
    // False for members of objects, although find() sees them. Past this line find() can't return
    // null.
    if (!isset(name)) return false;
    const Amf* value = find(name);
    return !value->isUndef() && !value->isNull();
}

// Two default iterators are equal, so a loop over a value without entries runs zero times.
Amf::Iterator Amf::begin() const { return members() ? members()->begin() : Iterator(); }
Amf::Iterator Amf::end() const { return members() ? members()->end() : Iterator(); }
const Amf* Amf::beginDense() const { return isArray() ? m_val.array->dense.data() : nullptr; }
const Amf* Amf::endDense() const { return isArray() ? beginDense() + size() : nullptr; }

// Reaching in and changing

Amf::Val::Array& Amf::toArray() const {
    setType(Type::Array);
    return *m_val.array;
}

Amf& Amf::entry(std::string_view name) const { return toArray().entries[name]; }

Amf& Amf::element(int index) const {
    // Must come before size(): another kind becomes an empty array here, and every index is then
    // outside.
    auto& [entries, dense, scratch] = toArray();
    if (index >= 0 && index < size()) return dense[index];
    if (!scratch) scratch = std::make_unique<Amf>();
    // Reset at each access outside the array, so a reference from an earlier one loses its content
    // too.
    return *scratch = {};
}

std::vector<char>& Amf::byteArray() {
    setType(Type::ByteArray);
    return *m_val.bytes;
}

const std::vector<char>& Amf::byteArray() const { return const_cast<Amf*>(this)->byteArray(); }

// The returned reference holds only until the array grows again.
Amf& Amf::add(Amf value) { return toArray().dense.emplace_back(std::move(value)); }

void Amf::unset(std::string_view name) { toArray().entries.erase(name); }

void Amf::resize(int size, const Amf& fill) { toArray().dense.resize(std::max(size, 0), fill); }

// Replaces the named entries and keeps the elements; the two overloads below do the opposite.
void Amf::assign(const std::map<std::string, Amf>& entries) { toArray().entries = Members(entries); }

void Amf::assign(const std::vector<Amf>& elements) { toArray().dense = elements; }

void Amf::assign(const std::list<Amf>& elements) {
    toArray().dense = std::vector<Amf>(elements.begin(), elements.end());
}

void Amf::merge(const Amf& other) {
    // Anything but an array is replaced by a copy of the other, whatever its kind.
    if (!isArray()) {
        *this = other;
        return;
    }
    if (!other.isArray()) return;

    // The other can be this value or one of its elements, which move as the array grows.
    Val::Array& ours = *m_val.array;
    const Val::Array& theirs = *other.m_val.array;
    // The count is taken beforehand, or merging an array with itself would never end: [1, 2]
    // becomes [1, 2, 1, 2].
    for (size_t i = 0, count = theirs.dense.size(); i < count; ++i) ours.dense.push_back(theirs.dense[i]);
    // An entry that exists here wins over the other's. Merging with itself thus adds nothing to
    // the entries being walked.
    for (const auto& [name, value] : theirs.entries) {
        if (!ours.entries.find(name)) ours.entries[name] = value;
    }
}

void Amf::clear() {
    switch (m_type) {
        case Type::String: m_val.text->clear(); break;
        case Type::Array: *m_val.array = {}; break;
        case Type::Object: m_val.object->members = {}; break;
        case Type::ByteArray: m_val.bytes->clear(); break;
        // Numbers and dates become 0, while true stays true, since that is its kind.
        default: m_val = {}; break;
    }
}

Amf& Amf::operator+=(long number) {
    // Another kind starts from 0 and isn't converted: the text "5" plus 1 gives 1.
    setType(Type::Integer);
    // Unsigned arithmetic wraps where signed overflow would be undefined: 2147483647 plus 1 gives
    // -2147483648. The constructor from long stops at the limit instead.
    m_val.integer =
        static_cast<int32_t>(static_cast<uint32_t>(m_val.integer) + static_cast<uint32_t>(number));
    return *this;
}

Amf& Amf::operator-=(long number) { return *this += -number; }

// Dump

std::string Amf::blankString(int level) const { return std::string(4 * std::max(level, 0), ' '); }

std::string Amf::dump() const {
    std::ostringstream out;
    // The level is the indent of lines inside the braces; the closing brace stands one level
    // further out.
    dump(out, 1);
    return out.str();
}

void Amf::dump(std::ostringstream& out, int level) const {
    switch (m_type) {
        case Type::Null: out << "null"; return;
        case Type::False: out << "false"; return;
        case Type::True: out << "true"; return;
        case Type::Integer:
        case Type::Double: out << toText(); return;
        case Type::String: out << '"' << *m_val.text << '"'; return;
        case Type::Date: out << "Date(" << fixed(m_val.number / 1000, 3) << ')'; return;
        case Type::ByteArray: out << "ByteArray(" << m_val.bytes->size() << ": 0)"; return;
        case Type::Array: break;
        default: out << "undefined"; return;
    }

    // Each line callback writes its label and returns the value to dump after it. An empty block
    // prints nothing, so an array with both entries and elements gives two blocks in a row, and an
    // empty one gives no text.
    const auto block = [&](int count, auto&& line) {
        if (!count) return;
        out << "{\n";
        for (int i = 0; i < count; ++i) {
            out << blankString(level);
            line(i).dump(out, level + 1);
            out << (i + 1 < count ? ",\n" : "\n");
        }
        out << blankString(level - 1) << '}';
    };
    // The iterator lives in the callback and moves on with each call, so assocSize() must match
    // the number of entries it yields. The pair holds references, so the returned value isn't a
    // local one.
    block(assocSize(), [&, next = begin()](int) mutable -> const Amf& {
        const auto [name, value] = *next;
        ++next;
        out << '"' << name << "\": ";
        return value;
    });
    block(size(), [&](int i) -> const Amf& {
        out << i << ": ";
        return m_val.array->dense[i];
    });
}

}  // namespace core
