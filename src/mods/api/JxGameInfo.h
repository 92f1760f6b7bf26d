#pragma once

#include <optional>

#include "engine/scene/Component.h"
#include "mods/api/JxGeneratorSetting.h"

namespace game {

/// Tells a mod about the game around the bomb.
class JxGameInfo : public engine::Component {
public:
    enum class State { Gameplay, Setup, PostGame, Transitioning, Unlock, Quitting };
    BOOST_DESCRIBE_NESTED_ENUM(State, Gameplay, Setup, PostGame, Transitioning, Unlock, Quitting)

    struct JxModuleInfo {
        std::string DisplayName;
        std::string ModuleId;
        bool IsMod = false;
        bool IsNeedy = false;
        JxComponentPool::ComponentTypeEnum ModuleType{};
    };

    using JxStateChangeDelegate = engine::Event<void(State state)>;
    using JxAlarmClockChangeDelegate = engine::Event<void(bool on)>;
    using JxLightsChangeDelegate = engine::Event<void(bool on)>;
    using JxGetAvailableModuleInfoDelgate = engine::Event<std::vector<JxModuleInfo>()>;
    using JxGetMaximumBombModulesDelgate = engine::Event<int()>;
    using JxGetMaximumModulesFrontFaceDelgate = engine::Event<int()>;

    JxStateChangeDelegate OnStateChange;
    JxAlarmClockChangeDelegate OnAlarmClockChange;
    JxLightsChangeDelegate OnLightsChange;

    // Filled by the game.
    JxGetAvailableModuleInfoDelgate OnGetAvailableModuleInfo;
    JxGetMaximumBombModulesDelgate OnGetMaximumBombModules;
    JxGetMaximumModulesFrontFaceDelgate OnGetMaximumModulesFrontFace;

    /// Every kind of module; none without a game.
    std::optional<std::vector<JxModuleInfo>> GetAvailableModuleInfo() const {
        return OnGetAvailableModuleInfo ? std::optional(OnGetAvailableModuleInfo()) : std::nullopt;
    }
    int GetMaximumBombModules() const { return OnGetMaximumBombModules ? OnGetMaximumBombModules() : 11; }
    int GetMaximumModulesFrontFace() const { return OnGetMaximumModulesFrontFace ? OnGetMaximumModulesFrontFace() : 5; }

    BOOST_DESCRIBE_CLASS(JxGameInfo, (engine::Component), (), (), ())
};

}  // namespace game
