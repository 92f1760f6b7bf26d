#pragma once

#include "engine/scene/Component.h"

namespace game {

/// Under touch controls, sweeps a scan line over everything that can be tapped: when a new grid opens, and again and
/// again while the player stays idle at the top level.
class InteractionHint : public engine::Component {
public:
    static constexpr float SCANLINE_HEIGHT = 0.33f;  ///< of the screen's height
    static constexpr float HINT_TIME = 1.5f;
    static constexpr float HINT_INTERVAL = 10;
    static constexpr float HINT_DELAY = 0.2f;

    /// Made on first use, and kept across scenes.
    static InteractionHint& Instance();

    /// How far the sweep has come, from 0 to 1; 0 when there is none. The highlights and the bar on the screen read it.
    static float ScanlineOffset();
    static void SetScanlineOffset(float offset);

    void StartHint();
    void StopHint();
    /// Keeps new hints from starting; one that loops goes on.
    void DisableHints() { hintsEnabled = false; }
    void EnableHints() { hintsEnabled = true; }

private:
    void OnCreated() override;
    void OnStep() override;
    void PlayHintOnce();
    void StopHintRoutine();
    engine::Task Sweep();

    bool hintsEnabled = true;
    bool isLooping = false;
    float timeSinceHint = 0;
    engine::TaskHandle sweep;

    BOOST_DESCRIBE_CLASS(InteractionHint, (engine::Component), (), (), ())
};

}  // namespace game
