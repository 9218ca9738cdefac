#pragma once

#include <array>
#include <optional>
#include <string>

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

/// The key of a field that reads itself from the whole row: its own keys stand beside the others.
inline constexpr const char* WholeRow = "";

struct FieldKey {
    const char* plain;
    const char* retina;

    constexpr FieldKey(const char* name = nullptr, const char* plain = nullptr, const char* retina = nullptr)
        : plain(plain ? plain : name), retina(retina ? retina : this->plain) {}
    const char* get() const { return retinaRecords ? retina : plain; }
    /// Null when the row lacks it.
    const Amf* find(const Amf& row) const { return *get() ? row.find(get()) : &row; }
};

template <int N>
struct FieldIndex {};

template <class Record, int N = 0, class Visitor>
constexpr void eachField(Visitor&& visit) {
    if constexpr (requires { Record::describeField(FieldIndex<N>{}, visit); }) {
        Record::describeField(FieldIndex<N>{}, visit);
        eachField<Record, N + 1>(visit);
    }
}

template <class Record>
constexpr int fieldCount = [] {
    int count = 0;
    eachField<Record>([&](auto, FieldKey) { ++count; });
    return count;
}();

/// The keys of the fields that Record itself lists.
template <class Record>
constexpr std::array<FieldKey, fieldCount<Record>> fieldKeys = [] {
    std::array<FieldKey, fieldCount<Record>> keys;
    int count = 0;
    eachField<Record>([&](auto, FieldKey key) { keys[count++] = key; });
    return keys;
}();

/// Fills the fields that Record itself lists; a derived record reads its base first.
template <class Record>
void readRecord(Record& record, const Amf& row) {
    eachField<Record>([&]<class Owner, class T>(T Owner::*field, FieldKey key) {
        if (const Amf* value = key.find(row)) record.*field = as<T>(*value);
    });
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
