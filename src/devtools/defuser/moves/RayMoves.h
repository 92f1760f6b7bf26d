#pragma once

#include "devtools/defuser/moves/AimingMoves.h"
#include "engine/headset/Controller.h"

namespace game {

class GazeControls;

/// Plays with a ray and a touchpad of a simulated headset: aims until the scheme highlights the target, presses, and
/// turns the held object by swipes.
class RayMoves : public AimingMoves {
public:
    engine::Task Select() override;
    engine::Task Continue() override { return Push(interactButton); }
    engine::Task SelectAndHold() override;
    engine::Task ReleaseHeldSelection() override;
    engine::Task LetGo() override { return Push(engine::ControllerButton::Back); }
    engine::Task Rotate(Direction direction) override;

protected:
    RayMoves(const engine::Logger& logger, engine::ControllerButton interactButton)
        : AimingMoves(logger), interactButton(interactButton) {}

    virtual engine::ControllerState& Device() const = 0;
    virtual const GazeControls& Scheme() const = 0;
    virtual void PointAt(engine::Vec3 point) const = 0;

private:
    /// Ends with the button down, unless the target has gone.
    engine::Task AimAndPress();
    engine::Task Push(engine::ControllerButton button);

    engine::ControllerButton interactButton;
};

/// With the head, and the touchpad on its side.
class GazeMoves : public RayMoves {
public:
    explicit GazeMoves(const engine::Logger& logger);
    ~GazeMoves() override;

private:
    engine::ControllerState& Device() const override;
    const GazeControls& Scheme() const override;
    void PointAt(engine::Vec3 point) const override;
};

/// With a remote, which it switches on.
class RemoteMoves : public RayMoves {
public:
    explicit RemoteMoves(const engine::Logger& logger);
    ~RemoteMoves() override;

private:
    engine::ControllerState& Device() const override;
    const GazeControls& Scheme() const override;
    void PointAt(engine::Vec3 point) const override;
};

}  // namespace game
