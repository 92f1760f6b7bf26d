#pragma once

#include "engine/render/assets/Assets.h"
#include "engine/scene/Component.h"

namespace game {

class RhythmMaker;

/// A strip that scrolls with the beat, and has the present moment in its middle. Its mesh is a quad, and its texture
/// holds two cycles from the bottom up, since its material does not repeat it.
class ScrollingIndicator : public engine::Component {
public:
    static constexpr float CYCLES_SHOWN = 1.f / 3;

    engine::Ptr<engine::GameObject> IndicatorMarker;  ///< covers the moments at which an act counts
    float FreezeTime = 0;
    float CatchUpDuration = 0;

    /// The maker has to outlive it.
    void Init(const RhythmMaker& maker) { rhythmMaker = &maker; }
    /// Stands still, to show how well an act was timed, and then catches up with the beat.
    void Freeze();
    void UpdateScroll(float value);

private:
    void UpdateTexture(float value);

    bool isCatchingUp = false;
    float currentValue = 0;
    const RhythmMaker* rhythmMaker = nullptr;
    engine::MeshPtr quad;  ///< as it was authored

    BOOST_DESCRIBE_CLASS(ScrollingIndicator, (engine::Component), (IndicatorMarker, FreezeTime, CatchUpDuration), (),
                         ())
};

}  // namespace game
