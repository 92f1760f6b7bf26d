#pragma once

#include <string>

namespace engine {
class Bundle;
}

namespace game {

/// A mod's shared object. It takes the engine and the mod API from the program, so it only fits the version of the game
/// that it was built against, which `vantorel_add_mod` writes into it.
class CodeLibrary {
public:
    static constexpr const char* EXTENSION = ".so";
    enum class Kind { ModsOwn, Helper };  ///< a helper may know nothing of the game, and then has no version

    /// Runs the library's initialisers, which enter its classes into the bundle. It stays loaded for good. Throws, and
    /// nothing of it has run, when it is no library, is for another version, or lacks a symbol. What an initialiser
    /// throws comes out too.
    static void Load(const std::string& path, Kind kind, engine::Bundle& classes);
    static std::string GameVersion();
};

}  // namespace game
