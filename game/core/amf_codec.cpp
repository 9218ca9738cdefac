#include <algorithm>
#include <bit>
#include <boost/unordered/unordered_flat_map.hpp>
#include <filesystem>
#include <fstream>
#include <numeric>
#include <span>
#include <unordered_map>

#include "engine/files.h"
#include "engine/log.h"
#include "game/core/amf.h"
#include "game/core/amf_val.h"
#include "game/core/strap.h"

// AMF3 as the game speaks it. Written are strings by reference, everything else in full, and objects
// not at all. Read are references of every kind, as copies, and objects with their own list of members.

namespace core {

namespace {

constexpr int MaxU29 = (1 << 29) - 1;
constexpr int MaxInteger = (1 << 28) - 1, MinInteger = -(1 << 28);

/// Levels of containers within containers. The game's own data has a dozen.
constexpr int MaxDepth = 200;
/// Bytes that references may repeat in all: each of them can name everything before it.
constexpr size_t MaxRepeated = 32 << 20;

}  // namespace

// Writing

namespace {

/// The texts written so far. A big table holds some hundred thousand, so growing must not read them again.
class StringTable {
public:
    /// Where the text was written before, or -1: then it is to be written now.
    int getStrIdx(std::string_view text) {
        if (text.empty()) return -1;
        if (m_texts.size() * 2 >= m_slots.size()) grow();
        const auto hash = static_cast<uint32_t>(std::hash<std::string_view>()(text));
        for (uint32_t i = hash;; ++i) {
            Slot& slot = at(i);
            if (slot.index < 0) {
                slot = {hash, static_cast<int>(m_texts.size())};
                m_texts.push_back(text);
                return -1;
            }
            if (slot.hash == hash && m_texts[slot.index] == text) return slot.index;
        }
    }

private:
    struct Slot {
        uint32_t hash = 0;
        int index = -1;
    };

    Slot& at(uint32_t hash) { return m_slots[hash & (m_slots.size() - 1)]; }

    void grow() {
        std::vector<Slot> old(std::max<size_t>(64, m_slots.size() * 2));
        old.swap(m_slots);
        for (const Slot& slot : old) {
            if (slot.index < 0) continue;
            uint32_t i = slot.hash;
            while (at(i).index >= 0) ++i;
            at(i) = slot;
        }
    }

    std::vector<Slot> m_slots;
    std::vector<std::string_view> m_texts;
};

}  // namespace

struct Amf::EncodeEnv {
    explicit EncodeEnv(Strap& out) : out(out) {}

    Strap& out;
    StringTable strings;
    /// For the names that rows share: their places in the string table, from the second row on.
    std::unordered_map<const Members::Names*, std::vector<int>> names;

    // Most values take a few bytes: they are gathered here before they go out.
    char buffer[4000];
    int used = 0;

    void flush() {
        out.append(buffer, used);
        used = 0;
    }

    void byte(uint32_t value) {
        if (used == sizeof buffer) flush();
        buffer[used++] = static_cast<char>(value);
    }

    void bytes(const char* data, size_t count) {
        if (count > sizeof buffer - used) flush();
        if (count > sizeof buffer) {
            out.append(data, count);
            return;
        }
        std::copy_n(data, count, buffer + used);
        used += count;
    }

    void u29(uint32_t value) {
        value &= MaxU29;
        if (value >= 1 << 21) {
            byte(value >> 22 | 0x80);
            byte(value >> 15 | 0x80);
            byte(value >> 8 | 0x80);
            return byte(value);
        }
        if (value >= 1 << 14) byte(value >> 14 | 0x80);
        if (value >= 1 << 7) byte(value >> 7 | 0x80);
        byte(value & 0x7f);
    }

    void real(double value) {
        const auto bits = std::bit_cast<uint64_t>(value);
        for (int shift = 56; shift >= 0; shift -= 8) byte(bits >> shift);
    }

    void string(std::string_view text) {
        if (const int index = strings.getStrIdx(text); index >= 0) return u29(index << 1);
        u29(text.size() << 1 | 1);
        bytes(text.data(), text.size());
    }

    void entries(const Members& entries);
};

int Amf::encode(Strap& out, bool) const {
    const int before = out.size();
    EncodeEnv env(out);
    encode(env);
    env.flush();
    return out.size() - before;
}

void Amf::EncodeEnv::entries(const Members& entries) {
    const auto* shared = entries.packedNames();
    const auto known = names.find(shared);
    if (!shared || known == names.end()) {
        for (const auto& [name, value] : entries) {
            if (name.empty()) continue;  // would end the list
            string(name);
            value.encode(*this);
        }
        if (shared) names.try_emplace(shared);
        return;
    }

    std::vector<int>& places = known->second;
    if (places.empty()) {
        for (const auto& name : *shared) places.push_back(strings.getStrIdx(name));
    }
    for (size_t i = 0; i < places.size(); ++i) {
        if (places[i] < 0) continue;
        u29(places[i] << 1);
        entries.packedValues()[i].encode(*this);
    }
}

void Amf::encode(EncodeEnv& out) const {
    if (m_type == Type::Integer && (m_val.integer < MinInteger || m_val.integer > MaxInteger)) {
        return Amf(static_cast<double>(m_val.integer)).encode(out);
    }
    const bool unwritten = m_type == Type::XmlDocument || m_type == Type::Xml || m_type == Type::Object;
    out.byte(static_cast<uint32_t>(unwritten ? Type::Undefined : m_type));
    switch (m_type) {
        case Type::Integer: return out.u29(m_val.integer);
        case Type::Double: return out.real(m_val.number);
        case Type::String: return out.string(*m_val.text);
        case Type::Date: out.u29(1); return out.real(m_val.number);
        case Type::Array:
            out.u29(m_val.array->dense.size() << 1 | 1);
            out.entries(m_val.array->entries);
            out.string({});
            for (const Amf& element : m_val.array->dense) element.encode(out);
            return;
        case Type::ByteArray:
            out.u29(m_val.bytes->size() << 1 | 1);
            return out.bytes(m_val.bytes->data(), m_val.bytes->size());
        default: return;
    }
}

// Reading

struct Amf::DecodeEnv {
    using Names = std::span<const std::string_view>;

    /// The names of one kind of row, shared by all rows that list the same names in the same order.
    struct Layout {
        std::shared_ptr<const Members::Names> names;
        std::vector<uint32_t> order;  // where each sorted name stands in the row
    };

    // The texts of the string table lie in the data, each in a place of its own, so places tell names apart.
    struct SamePlaces {
        using is_transparent = void;
        bool operator()(Names a, Names b) const {
            return std::equal(a.begin(), a.end(), b.begin(), b.end(),
                              [](auto x, auto y) { return x.data() == y.data() && x.size() == y.size(); });
        }
    };
    struct HashPlaces {
        using is_transparent = void;
        size_t operator()(Names names) const {
            size_t hash = 0;
            for (std::string_view name : names) {
                hash = (hash ^ reinterpret_cast<uintptr_t>(name.data())) * 0x9e3779b97f4a7c15;
            }
            return hash;
        }
    };

    DecodeEnv(const char* data, size_t length)
        : at(data), end(data + length), elementsLeft(length), bytesLeft(length + MaxRepeated) {}

    const char* at;
    const char* end;
    /// Array elements that the rest of the data can still hold, as each takes a byte.
    size_t elementsLeft;
    /// For texts and copies: what the data holds itself, and what it may repeat.
    size_t bytesLeft;
    int depth = 0;

    std::vector<std::string_view> strings;
    /// What references can name. The content stays in its place while the Amf that owns it moves.
    std::vector<std::pair<Type, Val>> objects;

    // Entries of the containers being read, the innermost last.
    std::vector<std::string_view> names;
    std::vector<Amf> values;
    std::vector<Amf> replaced;  // by a later entry of the same name; references can still name them
    boost::unordered_flat_map<std::vector<std::string_view>, Layout, HashPlaces, SamePlaces> layouts;

    size_t left() const { return end - at; }

    bool byte(uint32_t& value) {
        if (at == end) return false;
        value = static_cast<uint8_t>(*at++);
        return true;
    }

    /// Seven bits in each of up to three bytes, and eight in a fourth.
    bool u29(uint32_t& value) {
        value = 0;
        uint32_t part;
        for (int i = 0; i < 3; ++i) {
            if (!byte(part)) return false;
            value = value << 7 | (part & 0x7f);
            if (part < 0x80) return true;
        }
        if (!byte(part)) return false;
        value = value << 8 | part;
        return true;
    }

    bool real(double& value) {
        if (left() < 8) return false;
        uint64_t bits = 0;
        for (int i = 0; i < 8; ++i) bits = bits << 8 | static_cast<uint8_t>(*at++);
        value = std::bit_cast<double>(bits);
        return true;
    }

    bool bytes(size_t count, std::string_view& text) {
        if (count > left()) return false;
        text = {at, count};
        at += count;
        return true;
    }

    bool string(std::string_view& text) {
        uint32_t header;
        if (!u29(header)) return false;
        if (!(header & 1)) {
            if (header >> 1 >= strings.size()) return false;
            text = strings[header >> 1];
            return true;
        }
        if (!bytes(header >> 1, text)) return false;
        if (!text.empty()) strings.push_back(text);
        return true;
    }

    bool pay(size_t count) {
        if (count > bytesLeft) return false;
        bytesLeft -= count;
        return true;
    }

    /// Names of classes and members stand outside the string table.
    bool inlineString(std::string_view& text) {
        uint32_t header;
        return u29(header) && header & 1 && bytes(header >> 1, text);
    }

    bool value(Amf& out);
    bool reference(uint32_t index, Amf& out);
    bool array(Amf& out);
    bool object(Amf& out);
    bool byteArray(Amf& out);
    bool entry(std::string_view name);
    bool takeEntries(size_t first, Members& out);
    const Layout* layoutOf(Names row);
    bool payForCopy(const Amf& copy, int depth);
};

int Amf::decode(const char* data, int length, bool) {
    undef();
    if (length <= 0) return -1;
    DecodeEnv env(data, length);
    return env.value(*this) ? static_cast<int>(env.at - data) : -1;
}

bool Amf::DecodeEnv::value(Amf& out) {
    uint32_t marker;
    if (!byte(marker) || marker > static_cast<uint32_t>(Type::ByteArray)) return false;

    const Type type = static_cast<Type>(marker);
    out.setType(type);
    switch (type) {
        case Type::Undefined:
        case Type::Null:
        case Type::False:
        case Type::True: return true;
        case Type::Integer: {
            uint32_t bits;
            if (!u29(bits)) return false;
            out.m_val.integer = static_cast<int32_t>(bits << 3) >> 3;
            return true;
        }
        case Type::Double: return real(out.m_val.number);
        case Type::String: {
            std::string_view text;
            if (!string(text) || !pay(text.size())) return false;
            out.m_val.text->assign(text);
            return true;
        }
        case Type::Date: {
            uint32_t header;
            if (!u29(header)) return false;
            if (!(header & 1)) return reference(header >> 1, out);
            if (!real(out.m_val.number)) return false;
            objects.emplace_back(type, out.m_val);
            return true;
        }
        case Type::Array: return array(out);
        case Type::Object: return object(out);
        case Type::ByteArray: return byteArray(out);
        default: return false;
    }
}

bool Amf::DecodeEnv::reference(uint32_t index, Amf& out) {
    if (index >= objects.size() || objects[index].first != out.m_type) return false;
    // An array can name one that holds it: then the copy is of what that one has so far.
    out.val(objects[index].second);
    return payForCopy(out, depth);
}

bool Amf::DecodeEnv::payForCopy(const Amf& copy, int depth) {
    size_t price = sizeof(Amf) + copy.strLen();
    if (copy.isArray()) price += sizeof(Val::Array);
    if (copy.isObject()) price += sizeof(Val::Object) + copy.m_val.object->className.size();
    if (copy.m_type == Type::ByteArray) price += copy.m_val.bytes->size();
    if (depth > MaxDepth || !pay(price)) return false;
    return std::all_of(copy.beginDense(), copy.endDense(),
                       [&](const Amf& element) { return payForCopy(element, depth + 1); }) &&
           std::all_of(copy.begin(), copy.end(),
                       [&](const auto& entry) { return payForCopy(entry.second, depth + 1); });
}

bool Amf::DecodeEnv::array(Amf& out) {
    uint32_t header;
    if (!u29(header)) return false;
    if (!(header & 1)) return reference(header >> 1, out);
    objects.emplace_back(out.m_type, out.m_val);

    const uint32_t count = header >> 1;
    if (count > std::min(left(), elementsLeft) || depth == MaxDepth) return false;
    elementsLeft -= count;
    ++depth;

    Val::Array& array = *out.m_val.array;
    const size_t first = names.size();
    std::string_view name;
    bool good;
    while ((good = string(name)) && !name.empty()) {
        if (!(good = entry(name))) break;
    }
    if (!takeEntries(first, array.entries) || !good) return false;

    array.dense.resize(count);
    for (Amf& element : array.dense) {
        if (!value(element)) return false;
    }
    --depth;
    return true;
}

bool Amf::DecodeEnv::object(Amf& out) {
    uint32_t header;
    if (!u29(header)) return false;
    const auto skip = [](const char* form) {
        engine::androidLog(engine::LogError, "Vesko", "NO SUPPORT %s", form);
        return true;
    };
    if (!(header & 1)) return skip("U29O_ref");
    if (!(header & 2)) return skip("U29O_traits_ref");
    objects.emplace_back(out.m_type, out.m_val);
    if (header & 4) return skip("U29O_traits_ext");

    std::string_view className;
    if (!inlineString(className) || depth == MaxDepth) return false;
    out.m_val.object->className = className;
    ++depth;

    std::vector<std::string_view> sealed;
    for (uint32_t count = header >> 4; count > 0; --count) {
        if (!inlineString(sealed.emplace_back())) return false;
    }

    const size_t first = names.size();
    bool good = std::all_of(sealed.begin(), sealed.end(), [&](std::string_view name) { return entry(name); });
    std::string_view name;
    while (good && (good = inlineString(name)) && !name.empty()) good = entry(name);
    --depth;
    return takeEntries(first, out.m_val.object->members) && good;
}

bool Amf::DecodeEnv::byteArray(Amf& out) {
    uint32_t header;
    if (!u29(header)) return false;
    if (!(header & 1)) return reference(header >> 1, out);
    objects.emplace_back(out.m_type, out.m_val);
    std::string_view content;
    if (!bytes(header >> 1, content)) return false;
    out.m_val.bytes->assign(content.begin(), content.end());
    return true;
}

/// Reads the value of an entry, and keeps what came of it when it is broken.
bool Amf::DecodeEnv::entry(std::string_view name) {
    Amf content;
    const bool good = value(content);
    names.push_back(name);
    values.push_back(std::move(content));
    return good;
}

/// Moves the entries from the first on into a container.
bool Amf::DecodeEnv::takeEntries(size_t first, Members& out) {
    const Names row = Names(names).subspan(first);
    if (row.empty()) return true;

    const Layout* layout = layoutOf(row);
    if (layout) {
        std::vector<Amf> packed;
        packed.reserve(layout->order.size());
        for (uint32_t i : layout->order) packed.push_back(std::move(values[first + i]));
        if (packed.size() < row.size()) {
            std::move(values.begin() + first, values.end(), std::back_inserter(replaced));
        }
        out = {layout->names, std::move(packed)};
    }
    names.resize(first);
    values.resize(first);
    return layout;
}

/// Null when the names are too long in all.
const Amf::DecodeEnv::Layout* Amf::DecodeEnv::layoutOf(Names row) {
    if (const auto known = layouts.find(row); known != layouts.end()) return &known->second;

    size_t length = 0;
    for (std::string_view name : row) length += name.size();
    if (!pay(length)) return nullptr;

    // Of entries with the same name the last one counts.
    std::vector<uint32_t> order(row.size());
    std::iota(order.begin(), order.end(), 0);
    std::stable_sort(order.begin(), order.end(), [&](uint32_t a, uint32_t b) { return row[a] < row[b]; });
    const auto same = [&](uint32_t a, uint32_t b) { return row[a] == row[b]; };
    order.erase(order.begin(), std::unique(order.rbegin(), order.rend(), same).base());

    auto sorted = std::make_shared<Members::Names>();
    sorted->reserve(order.size());
    for (uint32_t i : order) sorted->emplace_back(row[i]);
    return &layouts.emplace(std::vector(row.begin(), row.end()), Layout{sorted, std::move(order)})
                .first->second;
}

// Files

bool Amf::load(const std::string& path) {
    std::vector<unsigned char> bytes;
    if (!engine::Files::read(path, bytes)) return false;
    const int size = static_cast<int>(bytes.size());
    return size > 0 && decode(reinterpret_cast<const char*>(bytes.data()), size) == size;
}

bool Amf::save(const std::string& path) const {
    Strap bytes;
    encode(bytes);

    // A crash or a full disk leaves the old file whole.
    const std::string draft = path + ".new";
    std::ofstream file(draft, std::ios::binary);
    if (!file) return false;
    for (auto chunk = bytes.begin(); chunk != bytes.end(); ++chunk) file.write(chunk.data(), chunk.size());
    file.close();

    std::error_code error;
    if (file) std::filesystem::rename(draft, path, error);
    if (file && !error) return true;
    std::filesystem::remove(draft, error);
    return false;
}

}  // namespace core
