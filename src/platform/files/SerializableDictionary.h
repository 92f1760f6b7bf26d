#pragma once

#include <algorithm>
#include <stdexcept>
#include <utility>
#include <vector>

namespace game {

/// The map of save files and exports. It keeps its entries in the order in which they came, so that a file is written
/// as it was read. Look-ups are linear: these maps hold a few dozen entries.
template <class Key, class Value>
class SerializableDictionary {
public:
    using key_type = Key;
    using mapped_type = Value;
    using Entry = std::pair<Key, Value>;

    const Value* Find(const Key& key) const {
        const auto entry = std::ranges::find(entries, key, &Entry::first);
        return entry == entries.end() ? nullptr : &entry->second;
    }
    const Value& at(const Key& key) const {
        if (const Value* value = Find(key)) return *value;
        throw std::out_of_range("The map has no such key");
    }
    Value& operator[](const Key& key) { return emplace(key, Value()).first->second; }

    std::pair<Entry*, bool> emplace(Key key, Value value) {
        const auto entry = std::ranges::find(entries, key, &Entry::first);
        if (entry != entries.end()) return {&*entry, false};
        return {&entries.emplace_back(std::move(key), std::move(value)), true};
    }
    template <class Predicate>
    void RemoveIf(Predicate predicate) {
        std::erase_if(entries, predicate);
    }
    void clear() { entries.clear(); }

    bool empty() const { return entries.empty(); }
    std::size_t size() const { return entries.size(); }
    auto begin() const { return entries.begin(); }
    auto end() const { return entries.end(); }

private:
    std::vector<Entry> entries;
};

}  // namespace game
