#pragma once

#include <vector>

#include "engine/scene/Component.h"

namespace engine {

/// The running components of one class, so that drawing need not search the scenes. Entering and leaving cost the
/// same however many there are, and the order of entering is kept.
template <class T>
class Enlisted {
public:
    static const std::vector<T*>& All() {
        if (gaps > 0) CloseGaps();
        return list;
    }

protected:
    void Enlist() {
        if (gaps > list.size() / 2) CloseGaps();
        place = list.size();
        list.push_back(static_cast<T*>(this));
    }
    void Delist() {
        list[place] = nullptr;
        ++gaps;
    }

private:
    static void CloseGaps() {
        std::erase(list, nullptr);
        for (std::size_t i = 0; i < list.size(); ++i) static_cast<Enlisted*>(list[i])->place = i;
        gaps = 0;
    }

    static inline std::vector<T*> list;
    static inline std::size_t gaps = 0;

    std::size_t place = 0;
};

}  // namespace engine
