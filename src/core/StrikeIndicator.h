#pragma once

#include "engine/math/Color.h"
#include "engine/scene/Component.h"

namespace game {

class VertexColor;

/// The row of strike lamps on the timer. It blinks when all of its lamps are lit.
class StrikeIndicator : public engine::Component {
public:
    engine::Ptr<engine::GameObject> WithStrikesMesh;
    engine::Ptr<engine::GameObject> WithoutStrikesMesh;  ///< the housing of a bomb that allows no strike
    std::vector<engine::Ptr<engine::GameObject>> InactiveStrikeIndicators;
    std::vector<engine::Ptr<VertexColor>> ActiveStrikeIndicators;
    engine::Color RedColour;
    float PanicBlinkRate = 0.25f;  ///< seconds of each half of the blink

    /// The lamps in use.
    int NumIndicators() const { return numIndicators; }
    void SetNumIndicators(int count);
    /// The lamps that are lit.
    int StrikeCount() const { return strikeCount; }
    void SetStrikeCount(int count);

    void SetAllIndicatorsOff();
    void SetAllIndicatorsOn(engine::Color colour);
    void StartPanic();
    void StopPanic() { StopAllTasks(); }
    void OnBombSolved();
    void OnBomDetonated() { StopPanic(); }

private:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

    int LampCount() const;
    /// Lights the first lamps and darkens the others.
    void LightLamps(int count, engine::Color colour);
    engine::Task PanicBlink();

    int numIndicators = 0;
    int strikeCount = 0;

    BOOST_DESCRIBE_CLASS(StrikeIndicator, (engine::Component),
                         (WithStrikesMesh, WithoutStrikesMesh, InactiveStrikeIndicators, ActiveStrikeIndicators,
                          RedColour, PanicBlinkRate),
                         (), ())
};

}  // namespace game
