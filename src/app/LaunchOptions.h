#pragma once

#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/math/Math.h"
#include "input/ControlType.h"

namespace game {

struct GeneratorSetting;

/// A command line that the game does not understand.
class UsageError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

/// What the command line asks for.
struct LaunchOptions {
    bool Help = false;
    bool Headless = false;
    bool Development = false;
    bool VerifyManual = false;
    std::string Device = "desktop";
    std::string DataDir;
    std::optional<glm::ivec2> Size;
    std::optional<int> Quality;

    std::string Mission;
    std::optional<int> Modules;
    std::optional<int> Time;
    std::optional<int> Strikes;
    std::optional<int> Seed;

    bool CheckContent = false;
    std::string ModToCheck;  ///< a folder; empty for the game's own content
    bool DescribeBomb = false;
    std::string Picture;
    std::string Template;
    std::string Scene;
    engine::Vec2 Turn{0};
    std::vector<std::string> Commands;  ///< each "Component.Method", for a developer's scene
    std::optional<float> Wait;          ///< seconds after them

    std::optional<std::string> RunTests;  ///< names of fixtures, with commas between them
    std::optional<int> Bombs;             ///< for the fixture of random bombs
    std::optional<ControlType> Scheme;    ///< of the defuser
    bool CaptureProfilerData = false;
    bool ContinueRunningAfterCompletion = false;
    bool WaitForVR = false;
    float StopAfter = 0;
    float TimeScale = 6;
    float PictureScale = 1;
    std::string Languages;  ///< of captured pictures: codes, with commas between them

    /// Throws a `UsageError` that says what is wrong.
    static LaunchOptions Parse(const std::vector<std::string>& arguments);
    static std::string HelpText();

    /// Whether nothing is played, so that there is nothing to save.
    bool OnlyShows() const { return CheckContent || DescribeBomb || !Picture.empty(); }
    bool OpensDevScene() const { return Scene.starts_with("dev/"); }
    bool AsksForMissionOfMod() const { return Mission.starts_with("mod_"); }
    /// Whether the round is put together from `Modules`, `Time` and `Strikes`.
    bool AsksForCustomRound() const { return Modules || Time || Strikes; }
    bool NamesRound() const { return !Mission.empty() || AsksForCustomRound(); }
    /// The bomb that those three ask for; the others are as in freeplay.
    GeneratorSetting CustomSetting() const;
};

}  // namespace game
