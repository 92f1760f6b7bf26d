#pragma once

#include <filesystem>

#include "engine/scene/Component.h"

namespace game {

/// Records the frame profiler while the body of a case runs: a dated folder for each case, a new file every
/// `FRAMES_PER_FILE` frames. The log is off meanwhile, so that it is not what gets measured.
class ProfilerDataRecorder : public engine::Component {
public:
    static constexpr const char* PROFILER_DATA_BASE_FOLDER_NAME = "profiler_data";
    static constexpr int FRAMES_PER_FILE = 300;

    void StartRecordingProfilerData(const std::string& name);
    /// Does nothing when nothing is being recorded.
    void EndRecordingProfilerData();

    /// The date and a number above all that the folder has for that date.
    static std::string NextFolderName(const std::filesystem::path& baseDir, const std::string& date);

private:
    void RecordToNextFile();
    engine::Task CutFiles();

    std::filesystem::path currentProfilerDataDir;
    std::string baseFilename;
    int currentFileNum = 0;
    engine::TaskHandle cutting;
};

}  // namespace game
