#pragma once

#include <optional>

#include "devtools/defuser/moves/AimingMoves.h"
#include "engine/math/Math.h"
#include "engine/scene/Ptr.h"

namespace engine {
class Button;
}

namespace game {

/// Plays by pointing, like a person: looks where the target is on the screen, waits until it has come to rest with
/// nothing in front of it, and presses there. A target that stays out of reach fails the case.
class PointerMoves : public AimingMoves {
public:
    using AimingMoves::AimingMoves;

    engine::Task Select() override;
    engine::Task Continue() override;
    engine::Task SelectAndHold() override;
    engine::Task ReleaseHeldSelection() override;

protected:
    /// Where on the screen a target can be pressed right now, if anywhere.
    using Sighting = std::optional<engine::Vec2>;
    using Look = std::function<Sighting()>;

    /// The degrees of one `Rotate`.
    static constexpr float TURN_STEP = 90;

    /// Has the device press or release at this place, from the next frame on.
    virtual void Feed(engine::Vec2 pixel, bool down) = 0;
    virtual Sighting Locate(const Selectable& target) const;
    static Sighting LocateButton(const engine::Button* button);

    /// Presses and releases what the function finds.
    engine::Task Click(std::string name, Look look);
    /// Presses, moves by so many pixels across the middle of the screen, and releases.
    engine::Task Drag(engine::Vec2 way);
    /// Until the held object no longer turns.
    static engine::Task Settle();
    /// For a form that goes in the middle of a press.
    void Lift();

private:
    engine::Task Press(std::string name, Look look);
    Look LookForSelection() const;
    std::string NameOfSelection() const;

    Sighting pressedAt;
};

}  // namespace game
