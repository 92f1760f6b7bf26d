#pragma once

#include <string>

namespace engine {
class Component;
}

namespace game {

/// Which of the game's components stands beside a component of the mod API, and translates for it.
struct AdapterTable {
    /// Goes by the exact class: a mod's class that derives from one of the API gets no adapter.
    static void AddAdapterBeside(const engine::Component& component, const std::string& modID);
};

}  // namespace game
