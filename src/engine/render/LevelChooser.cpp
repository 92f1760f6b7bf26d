#include "engine/render/LevelChooser.h"

#include <algorithm>

#include "engine/math/Math.h"

namespace engine {
namespace {

constexpr float LONGEST_IN_MOTION = 1.0f / 33, LONGEST_AT_REST = 1.0f / 12;
/// One slow frame, such as that in which a room is loaded, counts for no more than this.
constexpr float LONGEST_COUNTED = 2 * LONGEST_AT_REST;
constexpr float NEWEST_FRAME_COUNTS = 0.15f;
/// Low takes about half as long as Medium, or less.
constexpr float LONGEST_FOR_RETRY = LONGEST_AT_REST / 2;

}  // namespace

QualityLevel LevelChooser::Choose(bool isMoving) {
    isSmooth = untilRetry <= 0 && (!isMoving || smoothSeconds <= LONGEST_IN_MOTION);
    return isSmooth ? QualityLevel::Medium : QualityLevel::Low;
}

void LevelChooser::NoteFrame(float seconds) {
    if (!isSmooth) {
        if (seconds < LONGEST_FOR_RETRY) untilRetry -= seconds;
        return;
    }
    smoothSeconds = Lerp(smoothSeconds, std::min(seconds, LONGEST_COUNTED), NEWEST_FRAME_COUNTS);
    if (smoothSeconds <= LONGEST_AT_REST) return;
    // Ever more seldom, or a machine at the limit would flicker between the two.
    untilRetry = std::exchange(retryAfter, 2 * retryAfter);
    smoothSeconds = (LONGEST_IN_MOTION + LONGEST_AT_REST) / 2;
}

}  // namespace engine
