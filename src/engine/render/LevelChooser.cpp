#include "engine/render/LevelChooser.h"

#include <algorithm>
#include <utility>

#include "engine/math/Math.h"

namespace engine {
namespace {

constexpr float LONGEST_IN_MOTION = 1.0f / 33;
/// At rest most frames keep the last picture and cost next to nothing, so the others may be slow.
constexpr float LONGEST_MEAN_AT_REST = 1.0f / 16, LONGEST_AT_REST = 1.0f / 7;
/// One slow frame, such as that in which a room is loaded, counts for no more than this.
constexpr float LONGEST_COUNTED = 1.0f / 5;
constexpr float NEWEST_FRAME_COUNTS = 0.15f;
/// Medium takes much longer than Low, so it is tried again only while Low stays below this.
constexpr float LONGEST_FOR_RETRY = LONGEST_AT_REST / 2;
constexpr float LATEST_RETRY = 60;

}  // namespace

QualityLevel LevelChooser::Choose(bool isMoving) {
    isSmooth = untilRetry <= 0 && (!isMoving || drawnSeconds <= LONGEST_IN_MOTION);
    return isSmooth ? QualityLevel::Medium : QualityLevel::Low;
}

void LevelChooser::NoteFrame(float seconds, bool wasKept) {
    if (!isSmooth) {
        if (seconds < LONGEST_FOR_RETRY) untilRetry -= seconds;
        return;
    }
    seconds = std::min(seconds, LONGEST_COUNTED);
    meanSeconds = Lerp(meanSeconds, seconds, NEWEST_FRAME_COUNTS);
    if (!wasKept) drawnSeconds = Lerp(drawnSeconds, seconds, NEWEST_FRAME_COUNTS);
    if (meanSeconds <= LONGEST_MEAN_AT_REST && drawnSeconds <= LONGEST_AT_REST) return;

    // Ever more seldom, or a machine at the limit would flicker between the two.
    untilRetry = std::exchange(retryAfter, std::min(2 * retryAfter, LATEST_RETRY));
    meanSeconds = LONGEST_IN_MOTION;
    drawnSeconds = LONGEST_MEAN_AT_REST;
}

}  // namespace engine
