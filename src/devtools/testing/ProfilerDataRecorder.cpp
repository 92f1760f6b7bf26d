/*
 * Splits a profiler run into numbered files inside a fresh dated folder. Starting picks the
 * folder, opens the first file, silences the log and launches CutFiles, a task that moves on to
 * the next file after a fixed number of frames until it is stopped. Whether that task is running
 * also tells EndRecordingProfilerData if there is anything to end.
 */
#include "devtools/testing/ProfilerDataRecorder.h"

#include <fmt/chrono.h>

#include <charconv>

#include "engine/Application.h"
#include "engine/log/Logger.h"
#include "engine/time/Profiler.h"

namespace game {
namespace {

namespace fs = std::filesystem;
using engine::Logger;

const Logger profilerDataRecorderLog("ProfilerDataRecorder");

}  // namespace

void ProfilerDataRecorder::StartRecordingProfilerData(const std::string& name) {
    const fs::path baseDir = engine::Application::PersistentDataPath / PROFILER_DATA_BASE_FOLDER_NAME;
    fs::create_directories(baseDir);
    baseFilename = name;
    const std::time_t now = std::time(nullptr);
    currentProfilerDataDir = baseDir / NextFolderName(baseDir, fmt::format("{:%Y%m%d}", *std::localtime(&now)));
    fs::create_directories(currentProfilerDataDir);
    // Called before the log is silenced, so the path of the first file still gets logged.
    RecordToNextFile();
    Logger::SetRoute(Logger::Route::Nowhere);
    cutting = StartTask(CutFiles());
}

void ProfilerDataRecorder::EndRecordingProfilerData() {
    if (!cutting.IsRunning()) return;
    cutting.Stop();
    engine::Profiler::Stop();
    // The log is turned on again before the closing message, which would otherwise be lost.
    Logger::SetRoute(Logger::Route::Library);
    profilerDataRecorderLog.Debug("Profiler Data recording complete. {0} files created.", currentFileNum);
}

// For a date D, folders D_0 and D_4 give D_5, as gaps are not filled. With no numbered folder for
// the date the result is D_0.
std::string ProfilerDataRecorder::NextFolderName(const fs::path& baseDir, const std::string& date) {
    int next = 0;
    for (const fs::directory_entry& entry : fs::directory_iterator(baseDir)) {
        const std::string name = entry.path().filename();
        // A name that is just the date has nothing after it, and the number below is read from one
        // character past the date.
        if (!entry.is_directory() || !name.starts_with(date) || name.size() == date.size()) continue;
        int number = 0;
        const char* end = name.data() + name.size();
        const auto read = std::from_chars(name.data() + date.size() + 1, end, number);
        // The number must run to the end of the name, so D_4old does not count. INT_MAX is left
        // out because adding one to it would overflow.
        if (read.ec == std::errc() && read.ptr == end && number < INT_MAX) next = std::max(next, number + 1);
    }
    return fmt::format("{0}_{1}", date, next);
}

void ProfilerDataRecorder::RecordToNextFile() {
    const fs::path file = currentProfilerDataDir / fmt::format("profilerLog_{}_{}.txt", baseFilename, currentFileNum++);
    engine::Profiler::Start(file);
    profilerDataRecorderLog.Debug("Recording profiler data to {0}", file.string());
}

engine::Task ProfilerDataRecorder::CutFiles() {
    // The loop has no end of its own: EndRecordingProfilerData stops the task while it waits for a
    // frame.
    for (;;) {
        for (int frame = 0; frame < FRAMES_PER_FILE; ++frame) co_await engine::EndOfFrame();
        RecordToNextFile();
    }
}

}  // namespace game
