/*
 * Converts a demo project to and from its recording file. In memory a path is a list of poses, but
 * in the file it is one string with a line of seven numbers for each tick, so private structs
 * mirror the shape of the file, and WriteTicks and ReadTicks translate between the two. Targets
 * are not part of the file: a load replaces the mission, the seed, the tick length and the paths,
 * and leaves the targets as they are.
 */
#include "devtools/recorder/DemoProject.h"

#include <fmt/format.h>

#include <sstream>

#include "engine/data/TypeOf.h"
#include "engine/log/Console.h"
#include "platform/files/FileUtilityHelper.h"

namespace game {
namespace {

struct DemoPath {
    DemoRecorderData::DataTypeEnum DataType{};
    int InitialTick = 0;
    std::string Ticks;  ///< a line each: position x y z, rotation x y z w

    BOOST_DESCRIBE_CLASS(DemoPath, (), (DataType, InitialTick, Ticks), (), ())
};

struct DemoRecording {
    std::string Mission;
    int Seed = 0;
    float SecondsPerTick = 0;
    std::vector<DemoPath> Paths;

    BOOST_DESCRIBE_CLASS(DemoRecording, (), (Mission, Seed, SecondsPerTick, Paths), (), ())
};

std::string WriteTicks(const std::vector<TransformTick>& ticks) {
    std::string text;
    // The order of the seven numbers must stay the same as in ReadTicks, which tells them apart by
    // place alone.
    for (const auto& [at, turn] : ticks)
        text += fmt::format("{} {} {} {} {} {} {}\n", at.x, at.y, at.z, turn.x, turn.y, turn.z, turn.w);
    return text;
}

std::vector<TransformTick> ReadTicks(const std::string& text) {
    std::vector<TransformTick> ticks;
    // White space is skipped before the test for the end. Otherwise the line break after the last
    // tick would pass for one more tick, and reading that would fail. Empty text gives no ticks.
    for (std::istringstream numbers(text); !(numbers >> std::ws).eof();) {
        auto& [at, turn] = ticks.emplace_back();
        // The new tick is already in the list, so its index, counted from zero, is the size less
        // one.
        if (!(numbers >> at.x >> at.y >> at.z >> turn.x >> turn.y >> turn.z >> turn.w))
            throw std::runtime_error(fmt::format("Tick {} of the recording is not seven numbers", ticks.size() - 1));
    }
    return ticks;
}

}  // namespace

int DemoProject::GetNumTicks() const {
    std::size_t most = 0;
    for (const DemoRecorderData& path : Data) most = std::max(most, path.Ticks.size());
    return static_cast<int>(most);
}

void DemoProject::Load() {
    DemoRecording recording;
    if (!FileUtilityHelper::LoadFile(File, engine::TypeOf<DemoRecording>(), &recording, true)) return;
    constexpr float SHORTEST_TICK = 0.001f;
    // The comparison is negated so that it refuses NaN too, for which `<` would be false. The
    // value becomes the physics step during playback, so zero or less must not get through.
    if (!(recording.SecondsPerTick >= SHORTEST_TICK)) throw std::runtime_error(File + " has no usable SecondsPerTick");
    Mission = recording.Mission;
    Seed = recording.Seed;
    SecondsPerTick = recording.SecondsPerTick;
    Data.clear();
    for (const DemoPath& path : recording.Paths)
        Data.push_back({path.DataType, path.InitialTick, ReadTicks(path.Ticks)});
}

void DemoProject::Save() const {
    DemoRecording recording{Mission, Seed, SecondsPerTick};
    for (const DemoRecorderData& path : Data)
        recording.Paths.push_back({path.DataType, path.InitialTick, WriteTicks(path.Ticks)});
    if (FileUtilityHelper::Save(File, engine::TypeOf<DemoRecording>(), &recording, true))
        engine::Console::Log(fmt::format("Saved {} ticks to {}", GetNumTicks(), File));
    else
        engine::Console::Error("The recording could not be saved to " + File);
}

}  // namespace game
