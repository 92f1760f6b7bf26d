#pragma once

#include "mods/api/JxGameInfo.h"

namespace game {

class Bomb;

/// Answers a mod's `JxBombInfo` about the first bomb of the round. Without one, every answer is zero or empty.
class ModBombInfo : public engine::Component {
public:
    static Bomb* GetBomb();

private:
    void OnCreated() override;

    BOOST_DESCRIBE_CLASS(ModBombInfo, (engine::Component), (), (), ())
};

/// Tells a mod's `JxGameInfo` of the game's states, its lights and its modules.
class ModGameInfo : public engine::Component {
public:
    static std::vector<JxGameInfo::JxModuleInfo> GetAvailableModuleInfo();
    static int GetMaximumBombModules();
    static int GetMaximumModulesFrontFace();

private:
    void OnCreated() override;

    BOOST_DESCRIBE_CLASS(ModGameInfo, (engine::Component), (), (), ())
};

}  // namespace game
