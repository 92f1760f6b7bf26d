#pragma once

#include <algorithm>
#include <iterator>

#include "engine/time/Random.h"
#include "rules/SeededRandom.h"

// The list operations whose exact steps decide what a seed gives. Those of the standard library differ between
// platforms, so they cannot stand in.

namespace game {
namespace detail {

template <class List, class Draw>
void Shuffle(List& list, Draw draw) {
    for (int n = static_cast<int>(std::size(list)); n > 1; --n) {
        const int k = draw(n);
        std::iter_swap(std::begin(list) + k, std::begin(list) + (n - 1));
    }
}

template <class List, class Compare>
void QuickSort(List& list, int first, int last, const Compare& compare) {
    if (first >= last) return;
    const auto pivot = list[first + (last - first) / 2];
    int low = first;
    int high = last;
    for (;;) {
        while (low < last && compare(list[low], pivot) < 0) ++low;
        while (high > first && compare(pivot, list[high]) < 0) --high;
        if (low > high) break;
        if (low != high) std::swap(list[low], list[high]);
        ++low;
        --high;
    }
    QuickSort(list, first, high, compare);
    QuickSort(list, low, last, compare);
}

}  // namespace detail

/// Makes one draw fewer than the list has elements.
template <class List>
void Shuffle(List& list, SeededRandom& random) {
    detail::Shuffle(list, [&](int n) { return random.Next(n); });
}

/// The same steps, drawn from the global stream of the game's logic.
template <class List>
void Shuffle(List& list) {
    detail::Shuffle(list, [](int n) { return engine::Random::Logic().Range(0, n); });
}

/// Sorts by a comparison that answers below, at or above zero. Equal elements change places (three end reversed),
/// and the manual prints rules in that order.
template <class List, class Compare>
void SortWithComparison(List& list, const Compare& compare) {
    detail::QuickSort(list, 0, static_cast<int>(std::size(list)) - 1, compare);
}

/// Removes the element at this place and returns it.
template <class List>
typename List::value_type TakeAt(List& list, int index) {
    typename List::value_type element = std::move(list.at(index));
    list.erase(list.begin() + index);
    return element;
}

}  // namespace game
