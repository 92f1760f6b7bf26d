#pragma once

#include "engine/render/Quality.h"

namespace engine {

/// Chooses between Low and Medium where the processor does a graphics card's work. The two differ only in how smooth
/// edges and shadows are, which shows at rest, while the frame rate shows in motion: so a picture at rest may take
/// longer than one that moves.
class LevelChooser {
public:
    QualityLevel Choose(bool isMoving);
    /// How long the frame took for which it chose last, and whether that kept the picture of the one before.
    void NoteFrame(float seconds, bool wasKept);

private:
    bool isSmooth = true;
    float meanSeconds = 0;   ///< what a frame at Medium has lately taken
    float drawnSeconds = 0;  ///< the same without the kept ones
    float untilRetry = 0;    ///< above 0 while Medium is too slow even at rest
    float retryAfter = 2;
};

}  // namespace engine
