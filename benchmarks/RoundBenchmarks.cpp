/*
 * Drives the real game through its scenes and measures frames, loading and memory on the way. Game
 * sets up the platform, the display and the first scene, and its methods run frames until the
 * wanted state is reached. A benchmark brings the game to its place, then hands over to
 * MeasureFrames or times the way itself. Much of what they share is global, such as the shortcut,
 * the quality and the scene manager, so one Game may live at a time, and settings must be changed
 * before the frames that depend on them.
 */
#include <malloc.h>
#include <unistd.h>

#include <chrono>
#include <thread>

#include "Frames.h"
#include "app/ChosenRound.h"
#include "app/LaunchOptions.h"
#include "core/Bomb.h"
#include "core/interaction/Layers.h"
#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableArea.h"
#include "core/interaction/SelectableManager.h"
#include "engine/Application.h"
#include "engine/Engine.h"
#include "engine/data/Resources.h"
#include "engine/headset/SimulatedHeadset.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/scene/Preload.h"
#include "engine/scene/Scenes.h"
#include "flow/SceneManager.h"
#include "flow/ScreenFaderUtil.h"
#include "flow/lighting/LightmapRoom.h"
#include "flow/loading/LoadingManager.h"
#include "flow/loading/Preloader.h"
#include "flow/loading/ShortCut.h"
#include "flow/rooms/FacilityRoom.h"
#include "flow/rooms/SetupRoom.h"
#include "flow/states/GameplayState.h"
#include "flow/states/SetupState.h"
#include "input/HeldPose.h"
#include "input/QvInputManager.h"
#include "manual/binder/BombBinder.h"
#include "manual/binder/contents/MissionTableOfContentsPageManager.h"
#include "manual/secondscreen/SecondScreenManager.h"
#include "menus/freeplay/FreeplayDevice.h"
#include "platform/AbstractPlatformUtil.h"
#include "platform/Platforms.h"
#include "platform/localization/LocalizationManager.h"
#include "progress/ProgressionManager.h"

// The whole game at 1280 x 720, as `vantorel --modules 11 --seed 1` plays it.

namespace {

using namespace game;
using engine::Application;
using engine::Graphics;
using engine::QualityLevel;

// With None no device is opened, which leaves the cost of the game without its drawing.
enum class Display { None, OffScreen, Window };

/// The game, started with empty player data.
class Game {
public:
    // The data path, quality and platform are set before the device is opened and the first scene
    // is asked for, so that both find them in place.
    Game(Display display, std::optional<QualityLevel> level, const char* device = "desktop") {
        Application::PersistentDataPath =
            std::filesystem::temp_directory_path() / ("vantorel-bench-" + std::to_string(getpid()));
        engine::Quality::Level = level;
        AbstractPlatformUtil::SetInstance(Platforms::Create(device));
        // Only stored here. ReachTitle and EnterWatchRoom clear it again before they run a frame,
        // because they want the menus and not a round.
        ShortCut::ChooseRound = [] { ChosenRound::Choose({.Modules = 11, .Seed = 1}); };
        if (display == Display::OffScreen) Graphics::OpenOffScreen();
        if (display == Display::Window) Graphics::OpenWindow("Vantorel");
        LocalizationManager::Create();
        engine::Scenes::Load(Preloader::SCENE_NAME);
    }
    ~Game() {
        // The game has to stop before its data folder is deleted.
        Application::Shutdown();
        std::filesystem::remove_all(Application::PersistentDataPath);
    }

    /// Runs by the clock, as the program does.
    static void RunUntil(const std::function<bool()>& condition) {
        auto last = std::chrono::steady_clock::now();
        // The condition is tested before each frame, so one that already holds runs none. It has
        // to come true through frames alone, as nothing else ends the loop.
        while (!condition()) {
            const auto now = std::chrono::steady_clock::now();
            // The exchange stores this frame's start and returns the one before, so the game
            // advances by the time that really passed: starts at 10 ms and 26 ms give 0.016 s.
            Application::RunFrame(std::chrono::duration<float>(now - std::exchange(last, now)).count());
        }
    }
    static void Reach(SceneManager::State state) {
        // There is no manager until its scene is up, so it is tested before its state is read.
        RunUntil([state] { return SceneManager::Instance && SceneManager::Instance->CurrentState() == state; });
    }

    /// Up to the first frame in the bomb's room.
    void EnterRoom() { Reach(SceneManager::State::Gameplay); }

    void ReachTitle() {
        // Must precede the first frame, while the stored choice has not been used yet.
        ShortCut::ChooseRound = {};
        RunUntil([] {
            const auto* title = engine::World::FindComponent<LoadingManager>();
            return title && title->IsListeningForContinue();
        });
    }

    /// As a returning player who presses on at once, until the setup room has faded in.
    void PassTitle() {
        ReachTitle();
        // Recorded while the title still waits, so that the progress is in place before the press
        // that leaves it.
        ProgressionManager::Instance().RecordHasWatchedGameOverview();
        ProgressionManager::Instance().RecordHasCompletedControlsTutorial();
        // Press and release get a frame each, so that the game sees both.
        for (const bool isDown : {true, false}) {
            engine::Input::FeedButton(engine::MouseButton::Left, isDown);
            Application::RunFrame();
        }
        // The second wait reads the manager and its setup state without a test, so the first has
        // to make sure that they are there.
        RunUntil([] { return SceneManager::Instance && SceneManager::Instance->CurrentRoom(); });
        RunUntil([] { return SceneManager::Instance->SetupState->IsReady(); });
    }

    /// As a player who has beaten the first mission.
    SetupRoom& EnterWatchRoom() {
        ShortCut::ChooseRound = {};
        ShortCut::SkipsScreens = true;
        while (!SceneManager::Instance) Application::RunFrame();
        ProgressionManager& progression = ProgressionManager::Instance();
        progression.RecordBeatMission("firsttime");
        progression.RecordHasWatchedGameOverview();
        progression.RecordHasCompletedControlsTutorial();
        // The main scene is loaded again, so that its room is built with the progress just
        // recorded. This pointer turns null when the old manager is destroyed; until then the loop
        // must not ask for readiness, since the old room could answer for the new one.
        const engine::Ptr first = SceneManager::Instance;
        engine::Scenes::Load(first->MainSceneName);
        while (first || !SceneManager::Instance->SetupState->IsReady()) Application::RunFrame(0.25f);
        return *SceneManager::Instance->SetupState->Room;
    }

    void PickUp(const engine::Component& thing) {
        // Interaction goes to whatever is selected, so the selection comes first. The thing needs
        // a Selectable on its own object.
        Selection().Select(thing.GetComponent<Selectable>(), /*playSound=*/false);
        Selection().HandleInteract();
    }
    void PickUpBomb() { PickUp(*Round().Bombs.at(0)); }

    /// Ends with the lights on, the countdown running and the bomb in the player's hands.
    void HoldBomb() {
        // Long steps pass the game's time in few frames: four of them make a second.
        constexpr float LONG_FRAME = 0.25f;
        EnterRoom();
        while (!Round().RoundStarted()) Application::RunFrame(LONG_FRAME);
        PickUpBomb();
        // Gives the bomb 2 s of game time to arrive in the hands, so that its way there is not
        // measured.
        for (int frame = 0; frame < 8; ++frame) Application::RunFrame(LONG_FRAME);
    }

    /// Once round in 120 frames.
    void TurnBomb(int frame) { HeldPose{.Yaw = frame % 120 * 3.0f}.ApplyTo(Selection()); }

    // These two go through globals that exist only after the scene has come up, so call them after
    // EnterRoom or EnterWatchRoom.
    GameplayState& Round() { return *SceneManager::Instance->GameplayState; }
    SelectableManager& Selection() { return *QvInputManager::Instance->SelectableManager; }
};

void TurningBomb(benchmark::State& state, Display display, std::optional<QualityLevel> level) {
    Game game(display, level);
    game.HoldBomb();
    // The 120 iterations of AsFrames make exactly one full turn, so every run sees the bomb from
    // the same sides.
    MeasureFrames(state, [&](int frame) { game.TurnBomb(frame); });
}
// What Low takes beyond this one is the cost of drawing.
BENCHMARK_CAPTURE(TurningBomb, NotDrawn, Display::None, QualityLevel::Low)->Apply(AsFrames);
BENCHMARK_CAPTURE(TurningBomb, Low, Display::OffScreen, QualityLevel::Low)->Apply(AsFrames);
BENCHMARK_CAPTURE(TurningBomb, Medium, Display::OffScreen, QualityLevel::Medium)->Apply(AsFrames);
BENCHMARK_CAPTURE(TurningBomb, High, Display::OffScreen, QualityLevel::High)->Apply(AsFrames);

/// What a pointer does in each frame, from corner to corner of the window. The longest is the first, which readies the
/// meshes for rays.
void PointingAtBomb(benchmark::State& state) {
    Game game(Display::None, QualityLevel::Low);
    game.HoldBomb();
    const engine::Camera& camera = *engine::Camera::Main();
    const auto point = [&camera](int frame) {
        // One number fills both coordinates, so the point walks along the diagonal: frame 25 aims
        // at (0.25, 0.25), and frame 100 starts again at (0, 0).
        const engine::Ray ray = camera.ViewportPointToRay(engine::Vec2(frame % 100 / 100.0f));
        const auto hits = engine::Physics::RaycastAll(ray, 1000, engine::MaskOf(layers::INTERACTIVE));
        benchmark::DoNotOptimize(SelectableArea::AimedAt(ray, hits));
    };
    double& longest = state.counters["longest_ms"].value;
    // One walk along the diagonal is measured by hand before the timed loop. It catches the slow
    // first ray, which would vanish in the average of 200000 iterations and is over by the time
    // they begin.
    for (int frame = 0; frame < 100; ++frame) {
        const double before = MillisecondsOfThisThread();
        point(frame);
        longest = std::max(longest, MillisecondsOfThisThread() - before);
    }
    int frame = 0;
    for (auto _ : state) point(++frame);
}
BENCHMARK(PointingAtBomb)->Unit(benchmark::kMicrosecond)->Iterations(200000);

/// The left hand turns the bomb before the eyes, and the right one moves over it. The calls are those of both eyes,
/// the shadows and the mirror.
void BombInHeadset(benchmark::State& state, Display display) {
    using engine::Side;
    Game game(display, QualityLevel::Low, "oculus");
    engine::SimulatedHeadset& headset = *engine::SimulatedHeadset::Current();
    headset.EyeScale = 0.35f;
    game.EnterRoom();
    SecondScreenManager::Instance->SwitchMode(SecondScreenModeEnum::MirroredVR);
    while (!game.Round().RoundStarted()) Application::RunFrame(0.1f);

    const engine::GameObject& bomb = game.Round().Bombs.at(0)->Owner();
    // Both places are taken once, before anything moves. The hand's goal is 0.1 below the head and
    // 0.55 along z from it.
    const engine::Vec3 start = bomb.Position(),
                       held = headset.FedHeadInWorld().Position + engine::Vec3(0, -0.1f, 0.55f);
    // At lifted 0 the left hand is where the bomb lies, at 1 it is before the eyes and tilted by
    // -90 degrees. The spin is the right factor and so acts first, about the bomb's own axis. The
    // right hand swings with its sine: a spin of 90 puts it 0.2 to the side, 180 back in the
    // middle.
    const auto move = [&](float lifted, float spin) {
        const engine::Quat turn = engine::Euler(-90 * lifted, 0, 0) * engine::Euler(0, 0, spin);
        headset.FeedHand(Side::Left, {engine::Lerp(start, held, lifted), turn});
        headset.FeedHand(Side::Right, {held + engine::Vec3(0.2f * std::sin(glm::radians(spin)), 0, -0.11f)});
    };
    // Two frames pass with the hand open at the bomb. The grip closes in frame -2, and the hand
    // stays until frame 0, so that it takes hold before it moves. Frame 30 is halfway up, frame 60
    // at the top.
    for (int frame = -4; frame <= 60; ++frame) {
        move(std::max(frame, 0) / 60.0f, 0);
        headset.FedHand(Side::Left).Set(engine::ControllerButton::Grip, frame > -3);
        Application::RunFrame();
    }
    // If the grip missed, the bomb is still on the table and the figures would be those of another
    // picture.
    if (glm::distance(bomb.Position(), held) > 0.05f) return state.SkipWithError("the hand does not hold the bomb");
    headset.DrawsEyes = headset.ShowsMonitor = true;
    // Starts at spin 0, where the lift ended, so there is no jump; 3 degrees a frame make one turn
    // in 120.
    MeasureFrames(state, [&](int frame) { move(1, frame * 3.0f); });
}
BENCHMARK_CAPTURE(BombInHeadset, NotDrawn, Display::None)->Apply(AsFrames);
BENCHMARK_CAPTURE(BombInHeadset, TwoEyes, Display::OffScreen)->Apply(AsFrames);

// The counterpart of TurningBomb: nothing is changed between frames, so it shows what a picture
// costs when only the game itself moves things.
void BombHeldStill(benchmark::State& state, Display display, std::optional<QualityLevel> level) {
    Game game(display, level);
    game.HoldBomb();
    for (int frame = 0; frame < 20; ++frame) Application::RunFrame(0.25f);  // the lamp swings out
    MeasureFrames(state, [](int) {});
}
BENCHMARK_CAPTURE(BombHeldStill, Medium, Display::OffScreen, QualityLevel::Medium)->Apply(AsFrames);

/// With everything on the table, and the freeplay device open in the hand or not.
void WatchRoom(benchmark::State& state, QualityLevel level, bool holdsDevice) {
    Game game(Display::OffScreen, level);
    SetupRoom& room = game.EnterWatchRoom();
    // Picked up before the settling frames, so that the 2 s they pass also cover the device's way
    // to the hand.
    if (holdsDevice) game.PickUp(*room.FreeplayDevice);
    for (int frame = 0; frame < 8; ++frame) Application::RunFrame(0.25f);
    MeasureFrames(state, [](int) {});
}
BENCHMARK_CAPTURE(WatchRoom, Low, QualityLevel::Low, false)->Apply(AsFrames);
BENCHMARK_CAPTURE(WatchRoom, Medium, QualityLevel::Medium, false)->Apply(AsFrames);
BENCHMARK_CAPTURE(WatchRoom, DeviceHeldLow, QualityLevel::Low, true)->Apply(AsFrames);

void BinderContentsLaidOut(benchmark::State& state) {
    Game game(Display::OffScreen, QualityLevel::Low);
    auto& contents = *game.EnterWatchRoom().BombBinder->MissionTableOfContentsPageManager;
    for (auto _ : state) {
        // Only this rebuild is timed. The frame after it is needed in every iteration, or old
        // pages would pile up, but it draws the whole room and so is kept out of the time.
        contents.ForceFullRefresh();
        state.PauseTiming();
        Application::RunFrame();  // frees the old pages
        state.ResumeTiming();
    }
}
BENCHMARK(BinderContentsLaidOut)->Unit(benchmark::kMillisecond)->Iterations(20);

/// A page every 20 frames, each seen for the first time in the first round.
void BinderPagesTurning(benchmark::State& state) {
    Game game(Display::OffScreen, QualityLevel::Low);
    BombBinder& binder = *game.EnterWatchRoom().BombBinder;
    game.PickUp(binder);
    for (int frame = 0; frame < 8; ++frame) Application::RunFrame(0.25f);
    auto& contents = *binder.MissionTableOfContentsPageManager;
    MeasureFrames(state, [&](int frame) {
        // Frame 0 turns to page 1, frame 20 to page 2, and after the last comes page 0 again. The
        // remainder needs at least one page.
        if (frame % 20 == 0)
            contents.ShowPage(0, (frame / 20 + 1) % contents.CurrentPages().size(), /*playSound=*/true);
    });
}
BENCHMARK(BinderPagesTurning)->Apply(AsFrames)->Iterations(120);

void RoomLightsSwitching(benchmark::State& state) {
    const char* const CONFIGURATIONS[] = {FacilityRoom::LIGHTS_OFF_NAME, FacilityRoom::LIGHTS_BUZZ_NAME,
                                          FacilityRoom::LIGHTS_EMERGENCY_NAME, FacilityRoom::LIGHTS_NORMAL_NAME};
    Game game(Display::OffScreen, QualityLevel::Low);
    game.HoldBomb();
    LightmapRoom& lights = *game.Round().Room->GetComponent<LightmapRoom>();
    MeasureFrames(state, [&](int frame) {
        // Frame 0 switches the lights off, 10 makes them buzz, 20 is the emergency, 30 normal and
        // 40 off again. The 120 frames go through all four three times.
        if (frame % 10 == 0) lights.SetOverrideConfig(CONFIGURATIONS[frame / 10 % std::size(CONFIGURATIONS)]);
    });
}
BENCHMARK(RoomLightsSwitching)->Apply(AsFrames);

/// All that happens for the first time: the lights come on, the displays wake, the bomb is lifted and turned.
void FirstTwelveSeconds(benchmark::State& state) {
    // The bomb has 60 frames to reach the hands before it turns. As 600 is a multiple of 120, the
    // turn starts at a yaw of 0, without a jump.
    constexpr int PICK_UP = 540, TURN = 600;
    Game game(Display::OffScreen, QualityLevel::Low);
    game.EnterRoom();
    Application::RunFrame();
    MeasureFrames(state, [&](int frame) {
        if (frame == PICK_UP) game.PickUpBomb();
        if (frame >= TURN) game.TurnBomb(frame);
    });
}
// The later call replaces the 120 iterations of AsFrames.
BENCHMARK(FirstTwelveSeconds)->Apply(AsFrames)->Iterations(720);

// Each iteration starts the program once for its help text, then builds a Game in this process and
// plays it to the point of interest. The step is a plain function pointer, so the lambdas passed
// in cannot capture anything.
void FromTheCommand(benchmark::State& state, Display display, std::optional<QualityLevel> level, void (*play)(Game&)) {
    // This process has its libraries already, so another shows how long they take.
    const std::string command =
        "'" + (engine::Resources::ProgramFolder() / "vantorel").string() + "' --help >/dev/null";
    // Declared outside the loop, so that the shutdown after the last iteration is not timed. A
    // further iteration would destroy the old game before it builds the next.
    std::optional<Game> game;
    for (auto _ : state) {
        if (std::system(command.c_str()) != 0) state.SkipWithError("the game does not start");
        play(game.emplace(display, level));
        // The state can be reached before a picture shows it, so one more frame is run.
        Application::RunFrame();
    }
}

void CommandToPlayableRoom(benchmark::State& state, Display display, std::optional<QualityLevel> level) {
    FromTheCommand(state, display, level, [](Game& game) { game.EnterRoom(); });
}

/// The logo is the first picture; the rest of the title fades in round it.
void CommandToTitle(benchmark::State& state) {
    FromTheCommand(state, Display::OffScreen, QualityLevel::Low, [](Game&) {
        // The constructor has just set the shortcut, so it can be cleared only here, before the
        // first frame.
        ShortCut::ChooseRound = {};
        Game::RunUntil([] { return Preloader::Instance.Get(); });
    });
}

void CommandToSetupRoom(benchmark::State& state) {
    FromTheCommand(state, Display::OffScreen, QualityLevel::Low, [](Game& game) { game.PassTitle(); });
}

void StartToRound(benchmark::State& state) {
    Game game(Display::OffScreen, QualityLevel::Low);
    // Outside the loop, so that only the way from the setup room into the round is timed. It also
    // leaves the shortcut cleared, so that the mission is the one named below.
    game.PassTitle();
    for (auto _ : state) {
        SceneManager::Instance->StartMission("firsttime");
        game.EnterRoom();
    }
}

/// From the title to the watch room, into the fullest round and back, at a headset's pace. Each way has the longest of
/// its frames at the bottom of the fade, where the switch lies; `seen_ms` is the longest of all others.
void ScenesSwitchedInHeadset(benchmark::State& state) {
    const auto isDark = [] { return ScreenFaderUtil::OverlayColor().A > 0.95f; };
    // Runs paced frames until the goal is the current state and the overlay is fully clear, so the
    // fade in belongs to the way. Each frame's thread time goes to one of two counters.
    const auto reach = [&](SceneManager::State goal, const char* way) {
        const auto isThere = [goal] {
            return SceneManager::Instance && SceneManager::Instance->CurrentState() == goal &&
                   ScreenFaderUtil::OverlayColor().A == 0;
        };
        while (!isThere()) {
            // A frame every 11.1 ms is 90 a second. The game is told 1/90 s whatever the frame
            // took, and the sleep leaves background work the time it would have in play.
            const auto next = std::chrono::steady_clock::now() + std::chrono::microseconds(11'111);
            // Chosen before the frame runs, so a frame counts by how dark the overlay was at its
            // start.
            double& longest = state.counters[isDark() ? way : "seen_ms"].value;
            const double before = MillisecondsOfThisThread();
            Application::RunFrame(1.0f / 90);
            longest = std::max(longest, MillisecondsOfThisThread() - before);
            std::this_thread::sleep_until(next);
        }
    };
    // Set ahead of the Game, whose constructor already loads a scene.
    engine::Preload::IsEnabled = true;
    Game game(Display::None, QualityLevel::Low, "oculus");
    game.ReachTitle();
    ProgressionManager::Instance().RecordHasWatchedGameOverview();
    ProgressionManager::Instance().RecordHasCompletedControlsTutorial();
    for (auto _ : state) {
        // Takes the place of the mouse click in PassTitle; the wait for the room is left to
        // `reach`, so that its frames are measured.
        engine::SimulatedHeadset::Current()->FedHand(engine::Side::Right).Set(engine::ControllerButton::Two, true);
        reach(SceneManager::State::Setup, "to_room_ms");
        // ReachTitle has cleared the shortcut, so the round is chosen by hand, before the state
        // that plays it is entered.
        ChosenRound::Choose({.Modules = 11, .Seed = 1});
        SceneManager::Instance->EnterGameplayState(/*isRetry=*/false);
        reach(SceneManager::State::Gameplay, "to_round_ms");
        SceneManager::Instance->ReturnToSetupState();
        reach(SceneManager::State::Setup, "back_ms");
    }
}

void TitleAtRest(benchmark::State& state, QualityLevel level) {
    Game game(Display::OffScreen, level);
    game.ReachTitle();
    // Passes 2 s of game time, so that the title's fade is over before the measuring starts.
    for (int frame = 0; frame < 8; ++frame) Application::RunFrame(0.25f);
    MeasureFrames(state, [](int) {});
}
BENCHMARK_CAPTURE(TitleAtRest, Low, QualityLevel::Low)->Apply(AsFrames);

// Looks for memory that stays behind when the game goes from the title to the setup room and back
// again and again.
void TwentyReturnsToTitle(benchmark::State& state) {
    Game game(Display::None, QualityLevel::Low);
    const auto goRound = [&game](int times) {
        for (int visit = 0; visit < times; ++visit) {
            game.PassTitle();
            SceneManager::Instance->FadeOutAndReturnToEngagementScreen({});
            // The old manager has to be gone, or the next PassTitle could take it for the new one.
            Game::RunUntil([] { return !SceneManager::Instance; });
        }
        // The bytes that malloc has handed out and not got back, so freed memory that the process
        // still keeps does not count.
        return static_cast<double>(mallinfo2().uordblks);
    };
    // Game time runs twenty times as fast, which shortens the fades and waits of all these visits.
    engine::Time::Scale = 20;
    // Two visits come first, so that what is loaded once and kept does not look like growth.
    const double before = goRound(2);
    // The growth over all twenty visits together: 40960 bytes more give 40.
    for (auto _ : state) state.counters["KiB grown"] = (goRound(20) - before) / 1024;
}

// For ways that are only true the first time: in a second iteration the process would have its
// files and caches already.
void Once(benchmark::internal::Benchmark* run) {
    run->Iterations(1)->Unit(benchmark::kMillisecond);
}
BENCHMARK_CAPTURE(CommandToPlayableRoom, Low, Display::OffScreen, QualityLevel::Low)->Apply(Once);
BENCHMARK(CommandToTitle)->Apply(Once);
BENCHMARK(CommandToSetupRoom)->Apply(Once);
BENCHMARK(StartToRound)->Apply(Once);
BENCHMARK(ScenesSwitchedInHeadset)->Apply(Once);
BENCHMARK(TwentyReturnsToTitle)->Apply(Once);

/// In a window, frames come no faster than the display's. The default level is the one that a player gets.
const bool ARE_WINDOWS_MEASURED = [] {
    // Without a display server these benchmarks are not even registered, so they neither appear in
    // the list nor fail.
    if (!std::getenv("DISPLAY") && !std::getenv("WAYLAND_DISPLAY")) return false;
    using benchmark::RegisterBenchmark;
    // Runs while the constant is initialised, before main asks for the names, so these are listed
    // and chosen like the others.
    RegisterBenchmark("TurningBomb/LowInWindow", TurningBomb, Display::Window, QualityLevel::Low)->Apply(AsFrames);
    RegisterBenchmark("TurningBomb/DefaultInWindow", TurningBomb, Display::Window, std::nullopt)->Apply(AsFrames);
    RegisterBenchmark("BombHeldStill/DefaultInWindow", BombHeldStill, Display::Window, std::nullopt)->Apply(AsFrames);
    RegisterBenchmark("CommandToPlayableRoom/DefaultInWindow", CommandToPlayableRoom, Display::Window, std::nullopt)
        ->Apply(Once);
    return true;
}();

}  // namespace
