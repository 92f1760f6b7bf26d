#include "app/Program.h"

#include <fmt/format.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <sstream>

#include "app/BombDescription.h"
#include "app/ChosenRound.h"
#include "app/FirstScene.h"
#include "app/LaunchOptions.h"
#include "app/Picture.h"
#include "app/TemplateStage.h"
#include "devtools/DevCommands.h"
#include "devtools/capture/Screenshots.h"
#include "devtools/defuser/DefuseBot.h"
#include "devtools/fixtures/RandomBombsTestFixture.h"
#include "devtools/testing/TestManager.h"
#include "engine/Application.h"
#include "engine/audio/AudioDevice.h"
#include "engine/data/ContentCheck.h"
#include "engine/data/Enums.h"
#include "engine/desktop/Desktop.h"
#include "engine/localization/Localizer.h"
#include "engine/log/Console.h"
#include "engine/render/Graphics.h"
#include "engine/render/Screen.h"
#include "engine/scene/Preload.h"
#include "engine/time/Random.h"
#include "flow/SceneManager.h"
#include "flow/loading/FailureMessage.h"
#include "flow/states/GameplayState.h"
#include "input/headsets/DeskControls.h"
#include "manual/web/ManualSharingUtil.h"
#include "mods/loading/ModCheck.h"
#include "mods/loading/ModManager.h"
#include "platform/AbstractPlatformUtil.h"
#include "platform/Platforms.h"
#include "platform/files/FileUtilityHelper.h"
#include "platform/files/SaveProblemNotice.h"
#include "platform/localization/LocalizationManager.h"
#include "progress/PlayerSettingsManager.h"
#include "progress/RecordManager.h"

namespace game {
namespace {

using engine::Application;

constexpr int FAILURE = 1;
constexpr int WRONG_USAGE = 2;
constexpr int WRONG_TRANSLATIONS = 3;  ///< and nothing else in the content
constexpr int ENDED_BY_SIGNAL = 128;   ///< plus the signal's number, as in a shell

volatile std::sig_atomic_t caughtSignal = 0;

/// The first request to stop ends the run after its frame, with everything saved; the same again ends it at once.
void CatchSignals() {
    // A line that nobody reads any more, or a file that may not grow, is no reason to end: the write fails.
    for (const int signal : {SIGPIPE, SIGXFSZ}) std::signal(signal, [](int) {});
    struct sigaction action{};
    action.sa_handler = [](int signal) { caughtSignal = signal; };
    action.sa_flags = SA_RESETHAND | SA_RESTART;
    for (const int signal : {SIGINT, SIGTERM, SIGHUP}) {
        struct sigaction before{};
        sigaction(signal, nullptr, &before);
        if (before.sa_handler != SIG_IGN) sigaction(signal, &action, nullptr);
    }
}

/// A run that nobody watches must neither pass over a mistake nor wait for what the mistake prevents.
void QuitOnError() {
    engine::Console::OnMessage.Add([](const std::string&, const std::string&, engine::LogType type) {
        if (type == engine::LogType::Error || type == engine::LogType::Exception) Application::Quit(FAILURE);
    });
}

std::filesystem::path DefaultDataFolder() {
    const char* data = std::getenv("XDG_DATA_HOME");
    if (data && *data) return std::filesystem::path(data) / "vantorel";
    const char* home = std::getenv("HOME");
    return std::filesystem::path(home ? home : ".") / ".local/share/vantorel";
}

int CheckContent(const LaunchOptions& options) {
    auto check = options.ModToCheck.empty() ? engine::ContentCheck::Run() : CheckMod(options.ModToCheck);
    if (options.ModToCheck.empty() && (check.Errors().empty() || check.AreOnlyTranslationsWrong())) {
        AbstractPlatformUtil::SetInstance(Platforms::Create("phone"));  // where modules have touch overlays, too
        TemplateStage::CheckModules(check);
    }
    for (const std::string& error : check.Errors()) fmt::print(stderr, "{}\n", error);
    fmt::print("{} checks, {} errors\n", check.Tried(), check.Errors().size());
    if (check.AreOnlyTranslationsWrong()) return WRONG_TRANSLATIONS;
    return check.Errors().empty() ? 0 : FAILURE;
}

/// For what is shown without starting the game, which does so itself.
void SpeakSavedLanguage() {
    LocalizationManager::Create();
    Application::RunFrame();  // brings the languages from files
    if (!std::filesystem::exists(Application::PersistentDataPath / PlayerSettingsManager::PLAYER_SETTINGS_PATH)) return;
    PlayerSettingsManager& settings = PlayerSettingsManager::Instance();
    settings.Initialize();
    engine::Localizer::SetLanguage(settings.PlayerSettings().LanguageCode.value_or(""), /*remember=*/false);
}

int TakePicture(const LaunchOptions& options) {
    QuitOnError();
    if (!options.Template.empty()) SpeakSavedLanguage();
    Picture::Take(options);
    return 0;
}

std::vector<std::string> SplitAtCommas(const std::string& text) {
    std::vector<std::string> names;
    std::istringstream list(text);
    for (std::string name; std::getline(list, name, ',');) names.push_back(name);
    return names;
}

void StartTests(const LaunchOptions& options) {
    if (options.Bombs) RandomBombsTestFixture::BombCount = *options.Bombs;
    TestFixture::SeedToRepeat = options.Seed;
    DefuseBot::FirstScheme = options.Scheme;
    TestManager::RunAutomatedTests(SplitAtCommas(*options.RunTests), options.WaitForVR, options.CaptureProfilerData,
                                   options.ContinueRunningAfterCompletion, options.StopAfter, options.TimeScale);
}

/// Without a player, nothing would ever lead on from the results.
void QuitAtResults() {
    ChosenRound::CheckWayThere();
    const SceneManager* scene = SceneManager::Instance;
    if (!scene || scene->CurrentState() != SceneManager::State::PostGame) return;
    const GameRecord& record = *RecordManager::Instance().GetCurrentRecord();
    fmt::print("Mission {}, seed {}: {} after {:.1f} s, with {} of {} strikes\n", record.MissionID, record.Seed,
               engine::NameOf(record.Result), record.TimeElapsed, record.GetStrikeCount(), record.Strikes.size());
    Application::Quit();
}

int DescribeBomb(const LaunchOptions& options) {
    QuitOnError();
    if (options.AsksForMissionOfMod()) {
        FirstScene::Load(options);
        ChosenRound::BeginThatOfMod();
        if (!Application::IsQuitting()) fmt::print("{}", BombDescription::OfRound());
        return 0;
    }
    SpeakSavedLanguage();  // some puzzles are words
    const int seed = options.Seed ? *options.Seed : engine::Random::FreshSeed();
    fmt::print("{}", BombDescription::Of(ChosenRound::Find(options).GeneratorSetting, seed));
    return 0;
}

void OpenWindow() {
    try {
        engine::Graphics::OpenWindow("Vantorel");
    } catch (const std::exception& error) {
        throw std::runtime_error(
            fmt::format("{}. --headless and --picture need no window: see vantorel --help.", error.what()));
    }
}

int Play(const LaunchOptions& options) {
    if ((options.Headless || options.RunTests) && !FirstScene::IsTheGame(options) && !options.OpensDevScene())
        throw UsageError(fmt::format("No round is played in \"{}\": it can only be looked at.", options.Scene));
    FirstScene::Load(options);  // refuses wrong names before a window opens
    FileUtilityHelper::LockDataFolder();
    if (options.RunTests) StartTests(options);
    const bool isUnattended = options.Headless && !options.RunTests;
    if (isUnattended) QuitOnError();
    CatchSignals();

    if (!options.Headless) {
        OpenWindow();
        engine::AudioDevice::Open();
        if (!options.RunTests) DeskControls::Create();
        if (!options.RunTests) engine::Desktop::Opener = "xdg-open";
        FailureMessage::HasReader = !options.RunTests;
        ManualSharingUtil::HasTerminal = isatty(STDOUT_FILENO);
    }
    // A test that is watched goes exactly as it does unseen, however slowly it is drawn.
    const bool isStepFixed = options.Headless || options.RunTests;
    engine::Preload::IsEnabled = !isStepFixed;
    auto last = std::chrono::steady_clock::now();
    while (!Application::IsQuitting() && !caughtSignal) {
        const auto now = std::chrono::steady_clock::now();
        const std::chrono::duration<float> passed = now - std::exchange(last, now);
        Application::RunFrame(isStepFixed ? Application::FIXED_FRAME_SECONDS : passed.count());
        if (isUnattended && !options.OpensDevScene()) QuitAtResults();
        if (isUnattended && DevCommands::AreDone()) Application::Quit();
    }
    return caughtSignal ? ENDED_BY_SIGNAL + caughtSignal : 0;
}

int Launch(const LaunchOptions& options) {
    if (options.Help) {
        fmt::print("{}", LaunchOptions::HelpText());
        return 0;
    }
    Application::PersistentDataPath = options.DataDir.empty() ? DefaultDataFolder().string() : options.DataDir;
    FileUtilityHelper::OnlyReads = options.OnlyShows();
    Application::IsDevelopmentBuild = options.Development || options.OpensDevScene();
    if (options.Seed) engine::Random::Logic().Seed(*options.Seed);
    if (options.Size) engine::Screen::SetSize(options.Size->x, options.Size->y);
    if (options.Quality) engine::Quality::Level = static_cast<engine::QualityLevel>(*options.Quality);
    Screenshots::Scale = options.PictureScale;
    Screenshots::OnlyLanguages = SplitAtCommas(options.Languages);
    AbstractPlatformUtil::SetInstance(Platforms::Create(options.Device, options.VerifyManual));

    if (options.CheckContent) return CheckContent(options);
    if (!options.Picture.empty()) return TakePicture(options);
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
    if (code == 0) code = Application::ExitCode();
    if (engine::AudioDevice::Close()) return code;  // last, when all is saved, since it may take its time
    std::fflush(stdout);
    std::_Exit(code);  // what a return would destroy may still be in use
}

}  // namespace game
