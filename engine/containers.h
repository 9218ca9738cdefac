#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/object.h"

namespace engine {

/// An ordered list that holds one reference for each entry.
class Array : public Object {
public:
    explicit Array(size_t capacity = 0) { items.reserve(capacity); }
    Array(const Array&) = default;
    Array& operator=(const Array& other);

    void add(Object* object) { insert(object, count()); }
    /// index == count() appends, and so does any larger one.
    void insert(Object* object, int index);
    /// Removes the first entry that is this very object.
    void remove(Object* object);
    void removeAt(int index);
    void clear();
    void addAll(const Array& other);
    void swap(int i, int j) { items[i].swap(items[j]); }

    int count() const { return static_cast<int>(items.size()); }
    /// Null outside the list.
    Object* at(int index) const { return index >= 0 && index < count() ? items[index].get() : nullptr; }
    template <class T>
    T* at(int index) const {
        return static_cast<T*>(at(index));
    }
    Object* last() const { return items.empty() ? nullptr : items.back().get(); }
    /// -1 when it is not here.
    int indexOf(const Object* object) const;
    bool contains(const Object* object) const { return indexOf(object) >= 0; }

    auto begin() const { return items.begin(); }
    auto end() const { return items.end(); }

private:
    std::vector<intrusive_ptr<Object>> items;
};

template <class Key>
class BasicDictionary : public Object {
public:
    /// Null when the key is missing.
    Object* find(const Key& key) const {
        auto it = items.find(key);
        return it == items.end() ? nullptr : it->second.get();
    }
    template <class T>
    T* find(const Key& key) const {
        return dynamic_cast<T*>(find(key));
    }
    bool has(const Key& key) const { return items.count(key) != 0; }
    /// Keeps a value that is already there.
    void add(const Key& key, Object* value) { items.try_emplace(key, value); }
    /// Replaces a value that is already there.
    void set(const Key& key, Object* value) {
        intrusive_ptr<Object> old(value);
        old.swap(items[key]);
    }
    void remove(const Key& key) {
        auto node = items.extract(key);  // gone from the map before its value is released
    }
    void clear() {
        auto old = std::move(items);
        items.clear();
    }
    int count() const { return static_cast<int>(items.size()); }
    /// In ascending order; a snapshot, so the dictionary may change while it is walked.
    std::vector<Key> keys() const {
        std::vector<Key> result;
        result.reserve(items.size());
        for (const auto& [key, value] : items) result.push_back(key);
        return result;
    }
    auto begin() const { return items.begin(); }
    auto end() const { return items.end(); }

private:
    std::map<Key, intrusive_ptr<Object>> items;
};

using Dictionary = BasicDictionary<std::string>;
using IntDictionary = BasicDictionary<int>;

class String : public Object {
public:
    explicit String(std::string text = {}) : text(std::move(text)) {}
    std::string text;
};

/// Bytes that are no UTF-8 are left out.
std::wstring toWide(const std::string& utf8);
std::string toUtf8(const std::wstring& wide);

}  // namespace engine
