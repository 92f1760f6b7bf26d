#pragma once

#include "engine/headset/Controller.h"
#include "engine/math/Shapes.h"
#include "engine/scene/Component.h"

namespace engine {
class SimulatedHeadset;
}

namespace game {

class DeskHands;

/// Lets a person at a desk wear a simulated headset: mouse and keys move the head and what the hands hold.
/// It feeds the headset and nothing else, so the game sees what a real one would tell it. docs/controls.md has the
/// keys.
class DeskControls : public engine::Component {
public:
    engine::Ptr<DeskHands> Hands;
    engine::Ptr<engine::GameObject> Legend;  ///< the text that names the keys

    /// For the rest of the run. They wait for a simulated headset, and go when the player comes without one.
    static void Create();

    /// From the eyes through the pointer.
    static engine::Ray PointerRay();
    /// A place given from the eyes, as the body has it: turned with the head, but level.
    static engine::Vec3 OnBody(engine::Vec3 offset);

private:
    void OnStep() override;

    void HandleSwitches();
    void ShowLegend(const std::string& term);
    void TurnHead();
    void Gaze();
    void AimRemote();
    void StartSwipe(engine::ControllerState& pad);
    engine::Task Swipe(engine::ControllerState& pad, engine::Vec2 direction);

    std::string legendTerm;
    bool isSwiping = false;
    /// Where a gaze looks straight ahead since the last recentring, in degrees from the middle of the window.
    float gazeAhead = 0;

    BOOST_DESCRIBE_CLASS(DeskControls, (engine::Component), (Hands, Legend), (), ())
};

}  // namespace game
