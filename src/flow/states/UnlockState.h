#pragma once

#include "engine/scene/Component.h"

namespace game {

class Room;

/// What the state machine asks of the state that shows the first-run screens. No scene provides one yet.
class UnlockState : public engine::Component {
public:
    enum class DisplayType { AllApplicableScreens, GameOverview, Controls, LanguageSelect };

    float FadeInTime = 1;

    virtual void EnterState(DisplayType type) = 0;
    virtual void EnterTransitionComplete() = 0;
    virtual void ExitState() = 0;
    virtual game::Room* Room() const = 0;
};

}  // namespace game
