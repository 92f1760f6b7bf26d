#pragma once

#include "engine/scene/Component.h"

namespace game {

class LightmapRoom;

/// A room's main light. It is on, off or buzzing, and shows that through the room's light configurations.
class CeilingLight : public engine::Component {
public:
    enum class LightState { On, Off, Buzz };

    // The lengths of the two sounds, in seconds.
    static constexpr float BUZZ_FULL_DURATION = 1.57f;
    static constexpr float BUZZ_SHORT_DURATION = 0.611f;

    engine::OptionalPtr<LightmapRoom> LightmappingControl;
    engine::OptionalPtr<engine::GameObject> BuzzSoundPosition;

    LightState CurrentState() const { return currentState; }

    /// After a pacing event the room goes back to what it was, without a click.
    virtual void TurnOn(bool isPacingEvent);
    virtual void TurnOff(bool playSwitchSound);
    virtual void BuzzLights(bool fullSound);
    /// Darkens the room before a round, in silence.
    virtual void KillLights();
    /// The light fails, and comes back ten seconds later.
    engine::Task CutTheLightsRoutine();

protected:
    void PlayBuzz(bool fullSound) const;

private:
    LightState currentState = LightState::Off;

    BOOST_DESCRIBE_CLASS(CeilingLight, (engine::Component), (LightmappingControl, BuzzSoundPosition), (), ())
};

}  // namespace game
