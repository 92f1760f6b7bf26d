#pragma once

#include "engine/math/Shapes.h"
#include "engine/scene/Component.h"
#include "input/pointer/DoubleClick.h"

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
    DoubleClick::Aim Aim() const;
    /// The next frame picks afresh.
    void ClearSelection();

    static Selectable* SelectableAlong(const engine::Ray& ray);

private:
    void OnStep() override;
    bool StaysOnCurrent() const;

    BOOST_DESCRIBE_CLASS(GazeTracker, (engine::Component), (GazeControls, RayRadius), (), ())
};

}  // namespace game
