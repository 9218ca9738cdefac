#pragma once

#include <memory>

#include "game/core/amf.h"

// The insides of an Amf, for amf.cpp and the codec.

namespace core {

/// Names and values in byte order of the names. What was decoded lies packed, and the rows of a table
/// share one list of names; what is added later lies in a map. Values stay where they are until they
/// are erased.
class Members {
public:
    using Names = std::vector<std::string>;

    Members() = default;
    /// The names are sorted and unique, one for each value.
    Members(std::shared_ptr<const Names> names, std::vector<Amf> values)
        : m_names(std::move(names)), m_packed(std::move(values)) {}
    explicit Members(const std::map<std::string, Amf>& entries) : m_added(entries.begin(), entries.end()) {}

    size_t size() const { return m_packed.size() - m_erased + m_added.size(); }
    const Amf* find(std::string_view name) const;
    Amf& operator[](std::string_view name);
    void erase(std::string_view name);

    Amf::Iterator begin() const;
    Amf::Iterator end() const;

    /// The names and values as decoded, when nothing has been added or erased since; else null.
    const Names* packedNames() const { return m_erased || !m_added.empty() ? nullptr : m_names.get(); }
    const std::vector<Amf>& packedValues() const { return m_packed; }

private:
    friend class Amf::Iterator;

    /// Marks a packed value whose entry was erased.
    static constexpr Amf::Type Erased{-1};

    static bool isErased(const Amf& value) { return value.type() == Erased; }
    /// The packed value of that name, erased or not.
    const Amf* packed(std::string_view name) const;

    std::shared_ptr<const Names> m_names;
    std::vector<Amf> m_packed;
    size_t m_erased = 0;
    std::map<std::string, Amf, std::less<>> m_added;
};

struct Amf::Val::Array {
    Members entries;
    std::vector<Amf> dense;
    std::unique_ptr<Amf> scratch;
};

struct Amf::Val::Object {
    std::string className;
    Members members;
};

}  // namespace core
