#pragma once

#include <concepts>
#include <cstdint>
#include <list>
#include <map>
#include <sstream>
#include <string>
#include <string_view>
#include <vector>

// The one dynamic value: messages, commands, files and tables are trees of Amf, in the kinds of AMF3.
//
//     for (const auto& [name, row] : table) {
//         long level = row["level"];
//         std::string title = row["title"];
//     }
//
// Reading never fails: what is missing or of another kind is undefined, and that is false, 0 or "".
// But `value["name"]` makes an array of whatever value was and adds the entry when it is missing, even
// through a const value. To look without touching, use find().

namespace core {

class Members;
class Strap;

/// Microseconds since 1970, the unit in which dates enter and leave an Amf.
long long getmtime();
long long getmtime(long sec, long usec);

class Amf {
public:
    /// Numbered like the markers on the wire.
    enum class Type : int32_t {
        Undefined,
        Null,
        False,
        True,
        Integer,
        Double,
        String,
        XmlDocument,
        Date,
        Array,
        Object,
        Xml,
        ByteArray,
    };

    /// Only the codec looks in here; see amf_val.h.
    union Val {
        struct Array;
        struct Object;

        std::string* text;  // as wide as the whole, so that {} clears all of it
        int32_t integer;
        double number;  // a date holds milliseconds
        Array* array;
        Object* object;
        std::vector<char>* bytes;
    };

    class Iterator;

    Amf() {}
    Amf(Type type) { setType(type); }
    template <std::same_as<bool> Bool>  // and no pointer
    Amf(Bool value) : m_type(value ? Type::True : Type::False) {}
    Amf(int value) : Amf(static_cast<long>(value)) {}
    /// Integers have 32 bits; what lies outside ends at their limits.
    Amf(long value);
    Amf(double value) : m_type(Type::Double) { m_val.number = value; }
    Amf(std::string text);
    Amf(const char* text);
    Amf(const char* text, unsigned length);
    /// A date, in microseconds. Numbers are long.
    Amf(long long time);
    Amf(const std::map<std::string, Amf>& entries);
    Amf(std::vector<Amf> elements);
    Amf(const std::list<Amf>& elements);
    Amf(std::vector<char> bytes);

    Amf(const Amf& other) : m_type(other.m_type) { val(other.m_val); }
    Amf(Amf&& other) noexcept : m_type(other.m_type), m_val(other.m_val) { other.m_type = Type::Undefined; }
    Amf& operator=(const Amf& other) { return *this = Amf(other); }
    Amf& operator=(Amf&& other) noexcept;
    ~Amf() {
        if (ownsHeap(m_type)) release();
    }

    /// To exactly these types, so that nothing passes through bool or double on its way to another.
    /// Only a long long reads a date.
    template <class T>
    requires(std::same_as<T, bool> || std::same_as<T, int> || std::same_as<T, long> ||
             std::same_as<T, long long> || std::same_as<T, float> || std::same_as<T, double> ||
             std::same_as<T, std::string>)
    operator T() const {
        if constexpr (std::same_as<T, bool>)
            return toBool();
        else if constexpr (std::same_as<T, long long>)
            return toTime();
        else if constexpr (std::integral<T>)
            return toInteger();
        else if constexpr (std::floating_point<T>)
            return static_cast<T>(toDouble());
        else
            return toText();
    }

    Type type() const { return m_type; }
    bool isUndef() const { return m_type == Type::Undefined; }
    bool isNull() const { return m_type == Type::Null; }
    bool isArray() const { return m_type == Type::Array; }
    bool isObject() const { return m_type == Type::Object; }

    /// Another kind starts empty; the same kind keeps its content.
    void setType(Type type) const;
    void type(Type type) { setType(type); }
    void undef() { setType(Type::Undefined); }
    void null() { setType(Type::Null); }
    void array() { setType(Type::Array); }

    const Val& val() const { return m_val; }
    /// Copies the content of another value of this kind.
    void val(const Val& other);

    /// Elements of an array without its named entries, or members of an object.
    int size() const;
    int assocSize() const;
    bool empty() const;
    int strLen() const;

    /// A named entry of an array or member of an object; null when there is none.
    const Amf* find(std::string_view name) const;
    /// Named entries of arrays only.
    bool isset(std::string_view name) const { return isArray() && find(name); }
    bool issetOrMappedIsNotUndefOrNull(std::string_view name) const;

    Amf& operator[](const std::string& name) { return entry(name); }
    Amf& operator[](const char* name) { return entry(name); }
    const Amf& operator[](const std::string& name) const { return entry(name); }
    const Amf& operator[](const char* name) const { return entry(name); }
    /// Outside the array lies one undefined element that forgets what is written to it.
    Amf& operator[](int index) { return element(index); }
    const Amf& operator[](int index) const { return element(index); }

    /// Named entries of an array or members of an object, as pairs in byte order of their names.
    Iterator begin() const;
    Iterator end() const;
    const Amf* beginDense() const;
    const Amf* endDense() const;

    std::vector<char>& byteArray();
    const std::vector<char>& byteArray() const;

    Amf& add(Amf value = {});
    void unset(std::string_view name);
    void resize(int size, const Amf& fill = {});
    void assign(const std::map<std::string, Amf>& entries);
    void assign(const std::vector<Amf>& elements);
    void assign(const std::list<Amf>& elements);
    /// Appends the other's elements and adds those entries whose names are new here.
    void merge(const Amf& other);
    /// Empties the content and keeps the kind.
    void clear();
    Amf& operator+=(long number);
    Amf& operator-=(long number);

    std::string dump() const;
    void dump(std::ostringstream& out, int level) const;
    std::string blankString(int level) const;

    /// Appends the AMF3 form and returns its length. The flag is without effect, as in decode.
    int encode(Strap& out, bool = false) const;
    /// Reads one value; returns the bytes it took, or -1 and keeps what was read until the fault.
    int decode(const char* data, int length, bool = false);
    /// One value and nothing else in a file.
    bool load(const std::string& path);
    bool save(const std::string& path) const;

private:
    struct EncodeEnv;
    struct DecodeEnv;

    static bool ownsHeap(Type type) { return type >= Type::String && type != Type::Date; }

    bool toBool() const;
    int32_t toInteger() const;
    double toDouble() const;
    std::string toText() const;
    long long toTime() const;

    const Members* members() const;
    Amf& entry(std::string_view name) const;
    Amf& element(int index) const;
    Val::Array& toArray() const;
    void release() const;
    void encode(EncodeEnv& out) const;

    // Reading by key changes the kind and adds entries through const values too.
    mutable Type m_type = Type::Undefined;
    mutable Val m_val{};
};

class Amf::Iterator {
public:
    struct Entry {
        const std::string& first;
        const Amf& second;

        const Entry* operator->() const { return this; }
    };

    using iterator_category = std::forward_iterator_tag;
    using value_type = Entry;
    using difference_type = std::ptrdiff_t;
    using pointer = Entry;
    using reference = Entry;

    Entry operator*() const;
    Entry operator->() const { return **this; }
    Iterator& operator++();
    bool operator==(const Iterator&) const = default;

private:
    friend class Members;

    /// Whether the next entry is one that was added later.
    bool atAdded() const;

    const Members* m_members = nullptr;
    size_t m_packed = 0;
    std::map<std::string, Amf, std::less<>>::const_iterator m_added{};
};

}  // namespace core
