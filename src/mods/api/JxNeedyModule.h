#pragma once

#include "engine/scene/Component.h"

namespace game {

/// Makes an object of a mod a needy module.
class JxNeedyModule : public engine::Component {
public:
    using JxPassEvent = engine::Event<bool()>;
    using JxStrikeEvent = engine::Event<bool()>;
    using JxModuleActivateEvent = engine::Event<void()>;
    using JxNeedyActivationEvent = engine::Event<void()>;
    using JxNeedyDeactivationEvent = engine::Event<void()>;
    using JxTimerExpiredEvent = engine::Event<void()>;
    using JxRuleGenerationSeedDelegate = engine::Event<int()>;
    using JxGetNeedyTimeRemainingDelegate = engine::Event<float()>;
    using JxSetNeedyTimeRemainingDelegate = engine::Event<void(float newTime)>;

    float CountdownTime = 40;  ///< 0 sets no limit
    float ResetDelayMin = 10;  ///< seconds until it comes back
    float ResetDelayMax = 40;
    std::string ModuleType;  ///< the name by which mission pools ask for it
    std::string ModuleDisplayName;
    bool RequiresTimerVisibility = false;
    bool WarnAtFiveSeconds = true;
    JxNeedyActivationEvent OnNeedyActivation;      ///< it starts running
    JxNeedyDeactivationEvent OnNeedyDeactivation;  ///< it stops for good, as when the bomb is over
    JxTimerExpiredEvent OnTimerExpired;
    JxModuleActivateEvent OnActivate;  ///< the round starts

    // Filled by the game.
    JxStrikeEvent OnStrike;
    JxPassEvent OnPass;
    JxRuleGenerationSeedDelegate GetRuleGenerationSeedHandler;
    JxGetNeedyTimeRemainingDelegate GetNeedyTimeRemainingHandler;
    JxSetNeedyTimeRemainingDelegate SetNeedyTimeRemainingHandler;

    /// Ends the current need.
    void HandlePass() const { OnPass(); }
    /// The need goes on.
    void HandleStrike() const { OnStrike(); }
    /// The seed of the current manual edition; -1 without a game.
    int GetRuleGenerationSeed() const { return GetRuleGenerationSeedHandler ? GetRuleGenerationSeedHandler() : -1; }
    /// -1 unless it is running.
    float GetNeedyTimeRemaining() const { return GetNeedyTimeRemainingHandler ? GetNeedyTimeRemainingHandler() : -1; }
    void SetNeedyTimeRemaining(float newTime) const { SetNeedyTimeRemainingHandler(newTime); }

    BOOST_DESCRIBE_CLASS(JxNeedyModule, (engine::Component),
                         (CountdownTime, ResetDelayMin, ResetDelayMax, ModuleType, ModuleDisplayName,
                          RequiresTimerVisibility, WarnAtFiveSeconds),
                         (), ())
};

}  // namespace game
