#pragma once

#include <string>

namespace game {

class Bomb;
struct GeneratorSetting;

/// A bomb as text, for `--describe-bomb`: its slots, its widgets with their answers, and every module's puzzle.
class BombDescription {
public:
    /// Builds the bomb and runs frames until its modules are activated.
    static std::string Of(const GeneratorSetting& setting, int seed);
    /// The same for the round that is being played, whose lights are on.
    static std::string OfRound();
    static std::string Of(const Bomb& bomb);
};

}  // namespace game
