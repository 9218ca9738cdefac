#pragma once

#include <algorithm>
#include <array>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <utility>

#include "game/core/amf.h"

// Records of the server and of the static tables. A record's fields are written once, in its class:
//
//     struct Quality {
//         RECORD(Quality)
//         FIELD(long, id)                                   // public member, key "id"
//         FIELD(long, order, "ord")                         // another key
//         FIELD(std::string, icon, "icon", "iconRetina")    // the second key on a retina screen
//         PROPERTY(std::string, Title, "title")             // getTitle(), setTitle()
//     };
//
// and read in one line of its source file, which also gives the constructor a body to go on from:
//
//     Quality::Quality(const core::Amf& row) { core::readRecord(*this, row); }
//
// A missing key leaves the field's default. A std::optional stays empty for undefined and null too.
// Reading never changes the row.

namespace core {

/// Whether pictures are taken by their retina keys; the texture registry sets it.
inline bool retinaRecords = false;

template <class T>
constexpr bool isOptional = false;
template <class T>
constexpr bool isOptional<std::optional<T>> = true;

/// Whether a type reads itself from a value.
template <class T>
constexpr bool isRecord =
    std::is_class_v<T> && !std::is_same_v<T, std::string> && !std::is_same_v<T, Amf> && !isOptional<T>;

/// Converts one value to a field's type: numbers, flags and texts by Amf's own rules, everything else
/// through its constructor from an Amf value.
template <class T>
T as(const Amf& value) {
    if constexpr (std::is_same_v<T, std::string>) {
        return value.operator std::string();
    } else if constexpr (std::is_same_v<T, Amf>) {
        return value;
    } else if constexpr (std::is_same_v<T, int> || std::is_same_v<T, long>) {
        return static_cast<T>(value.operator long());
    } else if constexpr (std::is_same_v<T, float> || std::is_same_v<T, double>) {
        return static_cast<T>(value.operator double());
    } else if constexpr (std::is_same_v<T, bool>) {
        return value.operator bool();
    } else if constexpr (isOptional<T>) {
        if (value.isUndef() || value.isNull()) return {};
        return as<typename T::value_type>(value);
    } else {
        return T(value);
    }
}

/// For news that tell only what has changed: takes that over and keeps the rest.
template <class Known, class T>
void update(Known& known, const std::optional<T>& news) {
    if (news) known = *news;
}

/// The key of a field that reads itself from the whole row: its own keys stand beside the others.
inline constexpr const char* WholeRow = "";

struct FieldKey {
    std::string_view plain, retina;

    constexpr FieldKey(const char* name = "", const char* plain = nullptr, const char* retina = nullptr)
        : plain(plain ? plain : name), retina(retina ? retina : this->plain) {}
    std::string_view get() const { return retinaRecords ? retina : plain; }
};

/// A field of some record, for code that doesn't know the record's type.
struct Field {
    FieldKey key;
    void (*set)(void* record, const Amf& value);
};

template <int N>
struct FieldIndex {};

template <class Record, int N = 0>
constexpr int countFields() {
    if constexpr (requires { Record::describeField(FieldIndex<N>{}, [](auto, FieldKey) {}); })
        return countFields<Record, N + 1>();
    else
        return N;
}

template <class Record, int N>
constexpr FieldKey fieldKey = [] {
    FieldKey found;
    Record::describeField(FieldIndex<N>{}, [&](auto, FieldKey key) { found = key; });
    return found;
}();

template <class Record, int N>
void setField(void* record, const Amf& value) {
    Record::describeField(FieldIndex<N>{}, [&]<class Owner, class T>(T Owner::*field, FieldKey) {
        static_cast<Record*>(record)->*field = as<T>(value);
    });
}

/// The keys of the fields that Record itself lists.
template <class Record>
constexpr auto fieldKeys = []<int... N>(std::integer_sequence<int, N...>) {
    return std::array<FieldKey, sizeof...(N)>{fieldKey<Record, N>...};
}
(std::make_integer_sequence<int, countFields<Record>()>());

/// Its fields, sorted by their keys.
template <class Record, bool retina>
constexpr auto fields = []<int... N>(std::integer_sequence<int, N...>) {
    std::array<Field, sizeof...(N)> list{Field{fieldKey<Record, N>, setField<Record, N>}...};
    std::ranges::sort(list, {},
                      [](const Field& field) { return retina ? field.key.retina : field.key.plain; });
    return list;
}
(std::make_integer_sequence<int, countFields<Record>()>());

/// The fields are sorted by the keys that are to be read.
void readFields(void* record, std::span<const Field> fields, const Amf& row);

/// Fills the fields that Record itself lists; a derived record reads its base first.
template <class Record>
void readRecord(Record& record, const Amf& row) {
    if (retinaRecords)
        readFields(&record, fields<Record, true>, row);
    else
        readFields(&record, fields<Record, false>, row);
}

}  // namespace core

/// Opens a field list; for classes with constructors of their own.
#define FIELDS(Class)   \
    using Self = Class; \
    enum { FirstField = __COUNTER__ };

#define RECORD(Class)  \
    FIELDS(Class)      \
    Class() = default; \
    explicit Class(const core::Amf& row);

#define FIELD(Type, name, ...)                                                                          \
    Type name{};                                                                                        \
    static constexpr void describeField(core::FieldIndex<__COUNTER__ - FirstField - 1>, auto&& visit) { \
        visit(&Self::name, core::FieldKey(#name __VA_OPT__(, ) __VA_ARGS__));                           \
    }

#define ACCESSORS(Type, Name)                          \
    Type const& get##Name() const { return m_##Name; } \
    void set##Name(Type const& value) { m_##Name = value; }

#define PROPERTY(Type, Name, ...) \
    ACCESSORS(Type, Name)         \
    FIELD(Type, m_##Name, __VA_ARGS__)

/// A property that no key holds: the constructor works it out.
#define MADE_PROPERTY(Type, Name) \
    ACCESSORS(Type, Name)         \
    Type m_##Name{};
