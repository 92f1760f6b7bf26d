#include "platform/Util.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <bit>
#include <chrono>
#include <cmath>
#include <ranges>

#include "input/AbstractVRDevice.h"
#include "manual/secondscreen/SecondScreenManager.h"
#include "platform/localization/Localization.h"

namespace game {

std::string Util::WrapText(std::string_view text, int maxChars) {
    if (text.empty()) return " ";
    const auto beginsCharacter = [](char byte) { return (byte & 0xc0) != 0x80; };
    std::string wrapped;
    std::ptrdiff_t lineLength = 0;
    for (const auto word : std::views::split(text, ' ')) {
        const auto length = std::ranges::count_if(word, beginsCharacter);
        lineLength += length;
        if (lineLength > maxChars) {
            wrapped += '\n';
            lineLength = length;
        }
        wrapped.append(word.begin(), word.end()) += ' ';
        ++lineLength;
    }
    return wrapped;
}

std::string Util::GetResultsFormattedTimeRemaining(double seconds) {
    const auto hundredths = static_cast<long long>(std::max(seconds, 0.0) * 100);  // as the bomb's timer cuts them off
    const long long second = hundredths / 100 % 60;
    const long long minutes = hundredths / 6000;
    if (minutes >= 100) return fmt::format("{0:02}:{1:02}:{2:02}", minutes / 60 % 24, minutes % 60, second);
    if (minutes >= 1) return fmt::format("{0:02}:{1:02}", minutes, second);
    return fmt::format("{0}{1}{2:02}{3}", second, Localization::GetDecimalSeparator(), hundredths % 100,
                       Localization::GetCurrentLanguageCode() == "en" ? "s" : "");
}

Util::FileSize Util::FormatFileSize(std::uint64_t fileSizeInBytes) {
    static constexpr std::array UNITS = {"B", "KB", "MB", "GB", "TB", "PB", "EB"};
    const int power = static_cast<int>(std::bit_width(fileSizeInBytes | 1) - 1) / 10;
    const double value = std::ldexp(static_cast<double>(fileSizeInBytes), -10 * power);
    std::string number = fmt::format("{}", std::nearbyint(value * 10) / 10);
    if (const std::size_t point = number.find('.'); point != number.npos)
        number.replace(point, 1, Localization::GetDecimalSeparator());
    return {number, Localization::GetLocalizedString(fmt::format("Misc/filesize_{}", UNITS[power]))};
}

void Util::SetTermForFileSize(engine::GameObject& go, std::uint64_t bytes) {
    const FileSize size = FormatFileSize(bytes);
    Localization::SetTerm("ModManager/label_filesize", go);
    Localization::SetParameter("NUM", size.Number, go);
    Localization::SetParameter("TYPE", size.Suffix, go);
}

void Util::SetTermForDownloadProgress(engine::GameObject& go, std::uint64_t bytesDownloaded, std::uint64_t bytesTotal) {
    const FileSize downloaded = FormatFileSize(bytesDownloaded);
    const FileSize total = FormatFileSize(bytesTotal);
    Localization::SetTerm("ModManager/label_downloadprogress", go);
    Localization::SetParameter("NUM_DOWNLOADED", downloaded.Number, go);
    Localization::SetParameter("DOWNLOADED_TYPE", downloaded.Suffix, go);
    Localization::SetParameter("NUM_TOTAL", total.Number, go);
    Localization::SetParameter("TOTAL_TYPE", total.Suffix, go);
}

engine::Task Util::PerformDelegateAfterNextUpdate(std::function<void()> onComplete) {
    co_await engine::NextFrame();
    onComplete();
}

engine::Task Util::PerformDelegateAfterDelayRoutine(float delay, std::function<void()> onComplete) {
    co_await engine::Seconds(delay);
    onComplete();
}

engine::Task Util::FixMirroringBug() {
    co_await engine::EndOfFrame();
    co_await engine::EndOfFrame();
    if (const SecondScreenManager* screen = SecondScreenManager::Instance)
        AbstractVRDevice::Instance().SetMirrorDisplay(screen->CurrentMode() == SecondScreenModeEnum::MirroredVR);
}

}  // namespace game
