#include "app/Program.h"

#include <fmt/format.h>

#include <chrono>
#include <sstream>

#include "app/BombDescription.h"
#include "app/ChosenRound.h"
#include "app/LaunchOptions.h"
#include "app/Picture.h"
#include "devtools/fixtures/RandomBombsTestFixture.h"
#include "devtools/testing/TestManager.h"
#include "engine/Application.h"
#include "engine/audio/AudioDevice.h"
#include "engine/data/ContentCheck.h"
#include "engine/data/Resources.h"
#include "engine/render/Graphics.h"
#include "engine/render/Screen.h"
#include "engine/scene/Scenes.h"
#include "engine/time/Random.h"
#include "flow/loading/Preloader.h"
#include "flow/states/SetupState.h"
#include "platform/AndroidPlatformUtil.h"
#include "platform/DesktopPlatformUtil.h"
#include "platform/files/SaveProblemNotice.h"
#include "platform/localization/LocalizationManager.h"

namespace game {
namespace {

using engine::Application;

constexpr int FAILURE = 1;
constexpr int WRONG_USAGE = 2;

std::filesystem::path DefaultDataFolder() {
    const char* data = std::getenv("XDG_DATA_HOME");
    if (data && *data) return std::filesystem::path(data) / "vantorel";
    const char* home = std::getenv("HOME");
    return std::filesystem::path(home ? home : ".") / ".local/share/vantorel";
}

std::unique_ptr<AbstractPlatformUtil> CreatePlatformUtil(const LaunchOptions& options) {
    if (options.Device == "desktop") return std::make_unique<DesktopPlatformUtil>(options.VerifyManual);
    const AndroidDevice device = AndroidDevice::Simulate(options.Device);
    if (device.IsVRDevicePresent)
        throw UsageError(fmt::format("The game has no headset view yet, so it cannot run as {}.", options.Device));
    return std::make_unique<AndroidPlatformUtil>(device);
}

int CheckContent() {
    const auto check = engine::ContentCheck::Run();
    for (const std::string& error : check.Errors()) fmt::print(stderr, "{}\n", error);
    fmt::print("{} checks, {} errors\n", check.Tried(), check.Errors().size());
    return check.Errors().empty() ? 0 : FAILURE;
}

int DescribeBomb(const LaunchOptions& options) {
    const int seed = options.Seed ? *options.Seed : engine::Random::FreshSeed();
    fmt::print("{}", BombDescription::Of(ChosenRound::Find(options).GeneratorSetting, seed));
    return 0;
}

void StartTests(const LaunchOptions& options) {
    std::vector<std::string> names;
    std::istringstream list(*options.RunTests);
    for (std::string name; std::getline(list, name, ',');) names.push_back(name);
    if (options.Bombs) RandomBombsTestFixture::BombCount = *options.Bombs;
    RandomBombsTestFixture::SeedToRepeat = options.Seed;
    TestManager::RunAutomatedTests(std::move(names), options.WaitForVR, options.CaptureProfilerData,
                                   options.ContinueRunningAfterCompletion, options.StopAfter, options.TimeScale);
}

int Play(const LaunchOptions& options) {
    // Wrong names are refused before a window opens.
    if (!options.Mission.empty()) ChosenRound::Find(options);
    if (!options.Scene.empty() && !engine::Resources::Find("scenes/" + options.Scene + ".json"))
        throw UsageError(fmt::format("There is no scene \"{}\".", options.Scene));
    if (options.RunTests)
        StartTests(options);
    else
        SetupState::StartChosenRound = [next = options]() mutable {
            ChosenRound::Start(next);
            // Whoever continues from the results wants something new.
            next.Mission.clear();
            next.Seed.reset();
        };

    std::optional<engine::AudioDevice> soundCard;
    if (!options.Headless) {
        engine::Graphics::OpenWindow("Vantorel");
        soundCard.emplace();
    }
    LocalizationManager::Create();
    engine::Scenes::Load(options.Scene.empty() ? Preloader::SCENE_NAME : options.Scene);
    // A test that is watched goes exactly as it does unseen, however slowly it is drawn.
    const bool isStepFixed = options.Headless || options.RunTests;
    auto last = std::chrono::steady_clock::now();
    while (!Application::IsQuitting()) {
        const auto now = std::chrono::steady_clock::now();
        const std::chrono::duration<float> passed = now - std::exchange(last, now);
        Application::RunFrame(isStepFixed ? Application::FIXED_FRAME_SECONDS : passed.count());
    }
    return 0;
}

int Launch(const LaunchOptions& options) {
    if (options.Help) {
        fmt::print("{}", LaunchOptions::HelpText());
        return 0;
    }
    Application::PersistentDataPath = options.DataDir.empty() ? DefaultDataFolder().string() : options.DataDir;
    Application::IsDevelopmentBuild = options.Development;
    if (options.Seed) engine::Random::Logic().Seed(*options.Seed);
    if (options.Size) engine::Screen::SetSize(options.Size->x, options.Size->y);
    if (options.Quality) engine::Quality::Level = static_cast<engine::QualityLevel>(*options.Quality);
    AbstractPlatformUtil::SetInstance(CreatePlatformUtil(options));

    if (options.CheckContent) return CheckContent();
    if (!options.Picture.empty()) {
        Picture::Take(options);
        return 0;
    }
    if (options.DescribeBomb) return DescribeBomb(options);
    SaveProblems::OnProblem.Add(&SaveProblemNotice::Show);
    return Play(options);
}

}  // namespace

int Program::Run(const std::vector<std::string>& arguments) {
    int code = FAILURE;
    try {
        code = Launch(LaunchOptions::Parse(arguments));
    } catch (const UsageError& error) {
        fmt::print(stderr, "vantorel: {} See vantorel --help.\n", error.what());
        code = WRONG_USAGE;
    } catch (const std::exception& error) {
        fmt::print(stderr, "vantorel: {}\n", error.what());
    }
    Application::Shutdown();
    return code != 0 ? code : Application::ExitCode();
}

}  // namespace game
