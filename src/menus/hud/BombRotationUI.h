#pragma once

#include "engine/ui/Button.h"
#include "menus/hud/AbstractUI.h"
#include "menus/hud/RotationButtonPositions.h"

namespace game {

class TouchControls;

/// The arrows with which a finger turns the held bomb from side to side. Only those show that make sense as it lies.
class BombRotationUI : public AbstractUI {
public:
    using Request = engine::Event<void()>;

    /// Degrees of tilt beyond which the top or the bottom faces the player.
    static constexpr float PITCH_STATE_THRESHOLD = 63;

    engine::Ptr<engine::Button> UpArrow, DownArrow, LeftArrow, RightArrow, RollLeftArrow, RollRightArrow;

    Request OnUp, OnDown, OnLeft, OnRight, OnRollLeft, OnRollRight;

    /// Lets the arrows turn the held object, and follow how it lies.
    void ConnectTo(TouchControls& touch);
    /// Degrees: the x angle of the held object's tilt.
    void HandlePitchChanged(float pitch);
    /// Degrees: the held object's spin.
    void HandleYawChanged(float yaw);
    /// Moves the arrows whose positions are dirty.
    void SetButtonPositions(RotationButtonPositions& data);

private:
    enum class PitchState { Top, Middle, Bottom };
    enum class YawState { Face, Side };

    void OnEnabled() override;
    void OnStarted() override;

    void HandleStateChanged();
    /// Has a click raise one event, or the other while the bottom faces the player.
    void Connect(engine::Button& arrow, const Request& usually, const Request& fromBelow);

    PitchState pitchState = PitchState::Middle;
    YawState yawState = YawState::Face;

    BOOST_DESCRIBE_CLASS(BombRotationUI, (AbstractUI),
                         (UpArrow, DownArrow, LeftArrow, RightArrow, RollLeftArrow, RollRightArrow), (), ())
};

}  // namespace game
