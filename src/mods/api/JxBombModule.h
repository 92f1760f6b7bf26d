#pragma once

#include "engine/scene/Component.h"

namespace game {

/// Makes an object of a mod a solvable module.
class JxBombModule : public engine::Component {
public:
    using JxPassEvent = engine::Event<bool()>;
    using JxStrikeEvent = engine::Event<bool()>;
    using JxModuleActivateEvent = engine::Event<void()>;
    using JxRuleGenerationSeedDelegate = engine::Event<int()>;

    std::string ModuleType;  ///< the name by which mission pools ask for it
    std::string ModuleDisplayName;
    bool RequiresTimerVisibility = false;
    JxModuleActivateEvent OnActivate;  ///< the round starts

    // Filled by the game.
    JxStrikeEvent OnStrike;
    JxPassEvent OnPass;
    JxRuleGenerationSeedDelegate GetRuleGenerationSeedHandler;

    void HandlePass() const { OnPass(); }
    void HandleStrike() const { OnStrike(); }
    /// The seed of the current manual edition; -1 without a game.
    int GetRuleGenerationSeed() const { return GetRuleGenerationSeedHandler ? GetRuleGenerationSeedHandler() : -1; }

    BOOST_DESCRIBE_CLASS(JxBombModule, (engine::Component), (ModuleType, ModuleDisplayName, RequiresTimerVisibility),
                         (), ())
};

/// Marks the child of a module where the game puts the status light.
class JxStatusLightParent : public engine::Component {
    BOOST_DESCRIBE_CLASS(JxStatusLightParent, (engine::Component), (), (), ())
};

}  // namespace game
