#pragma once

#include <functional>
#include <memory>

namespace game {

/// A callback for that many reports, of which the last runs the action. With none to wait for, it runs at once.
inline std::function<void()> Countdown(std::size_t reports, std::function<void()> action) {
    if (reports == 0 && action) action();
    return [left = std::make_shared<std::size_t>(reports), action = std::move(action)] {
        if (--*left == 0 && action) action();
    };
}

}  // namespace game
