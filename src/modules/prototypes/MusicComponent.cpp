#include "modules/prototypes/MusicComponent.h"

#include "engine/Engine.h"
#include "modules/parts/ToneGenerator.h"

namespace game {
namespace {

const engine::Logger musicComponentLog("MusicComponent");

struct MusicTune {
    std::vector<float> Notes;
    int CorrectNote;
};

const std::vector<MusicTune>& MusicTunes() {
    // In hertz. This C is sharp.
    constexpr float C = 554.37f, D = 587.33f, E = 659.25f, F = 698.46f, G = 783.99f, A = 880, B = 987.77f;
    static const std::vector<MusicTune> tunes = {
        {{F, E, E, D}, 2},       {{A, B, A, B}, 1},       {{C, A, D, G}, 3},       {{A, G, C, B}, 3},
        {{A, A, A, D, D}, 4},    {{G, A, G, A, G}, 2},    {{A, B, B, A, C}, 1},    {{G, F, E, E, G}, 3},
        {{A, A, B, B, C, C}, 5}, {{D, C, A, B, D, C}, 3}, {{G, G, G, G, G, G}, 3},
    };
    return tunes;
}

}  // namespace

ENGINE_REGISTER(MusicComponent);

void MusicComponent::OnStarted() {
    BombComponent::OnStarted();
    tuneIndex = engine::Random::Logic().Index(MusicTunes().size());
    musicComponentLog.Info("Music created currentTune {0}", tuneIndex);
    KeypadButton::JoinAll(buttons, *this);
}

void MusicComponent::PlayTune() const {
    toneGenerator->PlayTune(MusicTunes()[tuneIndex].Notes);
}

void MusicComponent::StopTune() const {
    toneGenerator->StopTune();
}

bool MusicComponent::ButtonDown(int index) {
    if (index == PLAY_BUTTON) PlayTune();
    if (index != STOP_BUTTON) return false;
    const bool isSolved = Solve();
    StopTune();
    return isSolved;
}

bool MusicComponent::Solve() {
    if (!toneGenerator->IsPlaying()) {
        musicComponentLog.Info("Stop pressed when not playing");
        return false;
    }
    const int note = toneGenerator->GetTuneIndex(), correctNote = MusicTunes()[tuneIndex].CorrectNote;
    const bool isCorrect = note == correctNote;
    musicComponentLog.Info("Music {0} stopped at: {1} Correct: {2} Index: {3}", isCorrect ? "pass" : "fail", note,
                           correctNote, tuneIndex);
    if (isCorrect)
        HandlePass();
    else
        HandleStrike(InteractionTypeEnum::PushButton);
    return isCorrect;
}

}  // namespace game
