#pragma once

#include <string>
#include <unordered_map>
#include <vector>

namespace game {

/// Orders texts as people do, "Lightmap-2" before "Lightmap-10". Blanks do not count, and "a1" comes before "a".
/// This is no strict weak order: sort with `Sort`, never with the standard library.
class NaturalSortComparer {
public:
    explicit NaturalSortComparer(bool inAscendingOrder = true) : isAscending(inAscendingOrder) {}

    /// Negative, zero or positive.
    int Compare(const std::string& x, const std::string& y);

    /// An insertion sort, which stays inside the list whatever the comparisons say.
    template <class Item, class NameOf>
    void Sort(std::vector<Item>& items, NameOf nameOf) {
        for (std::size_t next = 1; next < items.size(); ++next)
            for (std::size_t i = next; i > 0 && Compare(nameOf(items[i]), nameOf(items[i - 1])) < 0; --i)
                std::swap(items[i], items[i - 1]);
    }

private:
    const std::vector<std::string>& PartsOf(const std::string& text);

    bool isAscending;
    std::unordered_map<std::string, std::vector<std::string>> table;
};

}  // namespace game
