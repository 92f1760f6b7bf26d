#pragma once

#include "core/BombComponent.h"
#include "modules/parts/ToneGenerator.h"
#include "modules/simon/SimonButton.h"

namespace game {

/// Simon: flashes ever more of a sequence of colours, and each flash is answered with the pad that the manual gives
/// for it. Pads are numbered like `SimonColor`.
class SimonComponent : public BombComponent, public IButtonParent {
public:
    engine::Ptr<ToneGenerator> toneGenerator;
    std::vector<engine::Ptr<SimonButton>> buttons;
    float NoteTime = 0.6f;        ///< seconds from flash to flash
    float PlaySequenceDelay = 5;  ///< from the end of the flashes, or from a press, until they come again
    float PassSequenceDelay = 2;  ///< before the first showing of each stage

    /// All the pads that flash in the last stage.
    const std::vector<int>& Sequence() const { return currentSequence; }
    /// The pad that answers a flash, with the strikes that the bomb has now.
    int MapToSolution(int index) const;
    int GetNextIndexToPress() const { return MapToSolution(currentSequence.at(solveProgress)); }

    void Activate() override;
    bool ButtonDown(int index) override;
    bool IsLocked() const override { return HasBombDetonated(); }
    std::string DescribePuzzle() const override;

private:
    void OnStarted() override;

    void Judge(int index);
    void CompleteStage();
    void RestartPlayback(float delay);
    engine::Task Playback(float delay);
    void PlayTone(int index);

    std::vector<int> currentSequence;
    int lastIndex = 0;      ///< of this stage's last flash
    int solveProgress = 0;  ///< how many of its flashes are answered

    BOOST_DESCRIBE_CLASS(SimonComponent, (BombComponent),
                         (toneGenerator, buttons, NoteTime, PlaySequenceDelay, PassSequenceDelay), (), ())
};

}  // namespace game
