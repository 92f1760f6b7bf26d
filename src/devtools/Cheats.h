#pragma once

#include <boost/describe/enum.hpp>
#include <set>

namespace game {

/// Developer switches. Only code turns them on, and nothing saves them.
class Cheats {
public:
    enum class CheatEnum { UnlockAllMissions, AllowInGameManual };
    BOOST_DESCRIBE_NESTED_ENUM(CheatEnum, UnlockAllMissions, AllowInGameManual)

    static Cheats& Instance();

    void EnableCheat(CheatEnum cheat);
    void DisableCheat(CheatEnum cheat);
    bool IsCheatEnabled(CheatEnum cheat) const { return cheats.contains(cheat); }

private:
    std::set<CheatEnum> cheats;
};

}  // namespace game
