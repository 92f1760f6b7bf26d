#pragma once

#include "engine/scene/Component.h"

namespace game {

class Room;

/// What the state machine asks of the state in which mods are chosen. No scene provides one yet.
class ModManagerState : public engine::Component {
public:
    float FadeInTime = 0.5f;

    virtual void EnterState() = 0;
    virtual void EnterTransitionComplete() = 0;
    virtual game::Room* Room() const = 0;
};

}  // namespace game
