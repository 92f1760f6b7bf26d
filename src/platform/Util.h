#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

#include "engine/time/Task.h"
#include "rules/Ordinals.h"

namespace engine {
class GameObject;
}

namespace game {

/// Small helpers that several areas share.
class Util {
public:
    struct FileSize {
        std::string Number;
        std::string Suffix;  ///< the unit, translated
    };

    static std::string Ordinal(int number) { return game::Ordinal(number); }
    static std::string OrdinalWord(int number) { return game::OrdinalWord(number); }
    /// Breaks lines between words. A blank follows every word, the last one too.
    static std::string WrapText(std::string_view text, int maxChars);

    /// "5.07s" below a minute, "04:31" below 100 minutes, and then "01:40:00".
    static std::string GetResultsFormattedTimeRemaining(double seconds);

    static FileSize FormatFileSize(std::uint64_t fileSizeInBytes);
    static void SetTermForFileSize(engine::GameObject& go, std::uint64_t bytes);
    static void SetTermForDownloadProgress(engine::GameObject& go, std::uint64_t bytesDownloaded,
                                           std::uint64_t bytesTotal);

    static engine::Task PerformDelegateAfterNextUpdate(std::function<void()> onComplete);
    /// The delay is in game seconds.
    static engine::Task PerformDelegateAfterDelayRoutine(float delay, std::function<void()> onComplete);
    /// Tells the headset, two frames on, whether the monitor mirrors it.
    static engine::Task FixMirroringBug();
};

}  // namespace game
