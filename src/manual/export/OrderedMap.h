#pragma once

#include <algorithm>
#include <stdexcept>
#include <utility>
#include <vector>

namespace game {

/// A small map that keeps its entries in the order in which they were added, and is written as JSON in that order.
template <class Key, class Value>
class OrderedMap {
public:
    using key_type = Key;
    using mapped_type = Value;

    auto begin() const { return entries.begin(); }
    auto end() const { return entries.end(); }
    std::size_t size() const { return entries.size(); }
    void clear() { entries.clear(); }

    /// As with `std::map`: the entry of that key, and whether it is new.
    auto emplace(Key key, Value value) {
        if (const auto present = find(key); present != end()) return std::pair(present, false);
        entries.emplace_back(std::move(key), std::move(value));
        return std::pair(end() - 1, true);
    }
    auto find(const Key& key) const { return std::ranges::find(entries, key, &std::pair<Key, Value>::first); }
    const Value& at(const Key& key) const {
        const auto entry = find(key);
        if (entry == end()) throw std::out_of_range("The map has no such key");
        return entry->second;
    }

private:
    std::vector<std::pair<Key, Value>> entries;
};

}  // namespace game
