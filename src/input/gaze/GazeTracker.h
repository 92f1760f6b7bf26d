#pragma once

#include "engine/math/Shapes.h"
#include "engine/scene/Component.h"

namespace game {

class GazeControls;
class Selectable;

/// A ray along its object's z that decides what is looked or pointed at.
class GazeTracker : public engine::Component {
public:
    static constexpr float RAY_LENGTH = 100;

    engine::Ptr<game::GazeControls> GazeControls;
    /// By so many metres the ray may stray from a sticky selectable onto its neighbour.
    float RayRadius = 0;

    engine::Ray Ray() const { return {Owner().Position(), Owner().Forward()}; }
    /// The next frame picks afresh.
    void ClearSelection();
    /// A second tap belongs to this one while the ray rests, and works nothing that comes under it meanwhile.
    void NotePress(Selectable& node);

    static Selectable* SelectableAlong(const engine::Ray& ray);

private:
    void OnStep() override;
    bool StaysOnCurrent() const;
    bool RestsAtLastPress() const;

    engine::Ptr<Selectable> currentSelectable, lastPressed;
    engine::Vec3 pressDirection{0};
    double pressedUntil = 0;

    BOOST_DESCRIBE_CLASS(GazeTracker, (engine::Component), (GazeControls, RayRadius), (), ())
};

}  // namespace game
