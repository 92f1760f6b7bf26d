#pragma once

#include "engine/scene/Component.h"

namespace game {

/// Where the game is between rounds, and from where they are started. There is no room to choose a mission in yet:
/// the state starts the round that was chosen at launch, and without one it waits for somebody else to start one.
class SetupState : public engine::Component {
public:
    /// Starts a round through the scene manager. Called on every visit, once the state has faded in.
    static inline std::function<void()> StartChosenRound;

    float FadeInTime = 1.5f;
    float FadeOutTime = 2;
    float FadeQuickTime = 0.5f;

    bool IsEntered() const { return isEntered; }
    /// Whether a round can be started now.
    bool IsReady() const { return isReady; }

    void EnterState();
    void OnFadeInComplete();
    void PrepareForExitState();
    void ExitState();

private:
    bool isEntered = false;
    bool isReady = false;

    BOOST_DESCRIBE_CLASS(SetupState, (engine::Component), (FadeInTime, FadeOutTime, FadeQuickTime), (), ())
};

}  // namespace game
