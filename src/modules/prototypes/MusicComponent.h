#pragma once

#include "core/BombComponent.h"
#include "modules/parts/KeypadButton.h"

namespace game {

class ToneGenerator;

/// Plays one of eleven tunes, which is to be stopped on its one correct note.
class MusicComponent : public BombComponent, public IButtonParent {
public:
    static constexpr int PLAY_BUTTON = 0, STOP_BUTTON = 1;

    std::vector<engine::Ptr<KeypadButton>> buttons;
    engine::Ptr<ToneGenerator> toneGenerator;

    int TuneIndex() const { return tuneIndex; }
    void PlayTune() const;
    void StopTune() const;

    bool ButtonDown(int index) override;
    bool IsLocked() const override { return HasBombDetonated(); }

private:
    void OnStarted() override;

    /// Judges a stop.
    bool Solve();

    int tuneIndex = 0;

    BOOST_DESCRIBE_CLASS(MusicComponent, (BombComponent), (buttons, toneGenerator), (), ())
};

}  // namespace game
