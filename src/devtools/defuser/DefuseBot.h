#pragma once

#include <map>

#include "devtools/capture/DefuseBotScreenshotCapture.h"
#include "devtools/defuser/moves/DefuserMoves.h"
#include "engine/scene/Component.h"
#include "flow/SceneManager.h"
#include "input/ControlType.h"
#include "progress/missions/ComponentTypeEnum.h"

namespace game {

class AbstractSolver;
class Bomb;
class BombComponent;
class FloatingHoldable;
class MenuScreen;
class MotionControlsTutorialScreen;
class VerificationScreen;
struct TestMissionData;

/// The automated defuser. It reads the game's state to decide what to do, and does it as a player would, through any of
/// the controls. It knows no module: each kind has a solver. A fixture awaits its tasks, one at a time. docs/testing.md
/// tells how.
class DefuseBot : public engine::Component {
public:
    /// Every defuser begins with this one. Without it, with the first that is available.
    static inline std::optional<ControlType> FirstScheme;

    float DefaultTimeout = 60;  ///< seconds, for each of the waits
    /// If set, the defuser leaves alone every module for which this is false at the moment.
    std::function<bool(const BombComponent&)> MayChoose;
    DefuseBotScreenshotCapture ScreenshotCapture;

    DefuseBot();
    ~DefuseBot() override;

    /// Those that this device has and the defuser can play.
    static std::vector<ControlType> AvailableSchemes();
    /// Whether the scheme to begin with is among them. A platform knows only once the game has started.
    static bool CanPlayHere();
    /// A bomb is built for the scheme in use, so this comes before a round.
    void PlayThrough(ControlType scheme);

    /// For a kind that the game has no solver for, such as the modules of a mod.
    void AddSolver(std::unique_ptr<AbstractSolver> solver);

    // The moves.
    engine::Task Select();
    engine::Task SelectAndHold() { return moves->SelectAndHold(); }
    engine::Task ReleaseHeldSelection() { return moves->ReleaseHeldSelection(); }
    engine::Task LetGo() { return moves->LetGo(); }
    engine::Task RotateLeft() { return moves->Rotate(Direction::Left); }
    engine::Task RotateRight() { return moves->Rotate(Direction::Right); }
    engine::Task ChangeSelectionLeft() { return moves->ChangeSelection(Direction::Left); }
    engine::Task ChangeSelectionRight() { return moves->ChangeSelection(Direction::Right); }
    engine::Task ChangeSelectionUp() { return moves->ChangeSelection(Direction::Up); }
    engine::Task ChangeSelectionDown() { return moves->ChangeSelection(Direction::Down); }
    engine::Task ChangeSelectionTo(int desiredX, int desiredY);
    /// Waits until it is within reach. Whatever happens meanwhile, nothing else is pressed in its place.
    engine::Task ChangeToAndSelect(const Selectable& desiredSelectable);
    engine::Task ChangeToFace(const BombFace& targetFace) { return moves->ChangeToFace(targetFace); }
    /// Brings the selection into the module from anywhere on the held bomb.
    engine::Task SelectComponent(const BombComponent& desiredComponent);

    // Waiting. A wait that outlasts `DefaultTimeout` fails the case.
    engine::Task WaitForState(SceneManager::State state);
    engine::Task WaitForLightsOn();
    engine::Task WaitForEngineActiveScene(std::string sceneName);
    /// The same, with its limit in game time.
    engine::Task WaitForEngineScene(std::string sceneName);
    /// Until a screen of that class has the input.
    template <class Screen>
    engine::Task WaitForScreen() {
        return WaitForScreen(typeid(Screen),
                             [](const MenuScreen* screen) { return dynamic_cast<const Screen*>(screen) != nullptr; });
    }

    // Finding the way.
    /// Ends in the first state of the scene behind it.
    engine::Task ProgressPastTitleScreen();
    /// From anywhere to where a round can be started. Each state and screen on the way has a time-out of its own.
    engine::Task GoToSetupRoom();
    /// The same, but the first-run screens that the save calls for have to come, in their order.
    engine::Task GoToSetupRoomRegardlessOfSaveData();
    /// Through the dossier.
    engine::Task LeaveRound();
    /// From the binder or the freeplay device; only a custom mission is asked of the scene manager. Ends with the
    /// press, before the round is there.
    engine::Task StartMission(std::shared_ptr<TestMissionData> missionData);
    /// Opens the mission's page, or else only checks that its line is locked.
    engine::Task GoToMissionDetailPage(std::shared_ptr<TestMissionData> missionData, bool shouldBeLocked);
    engine::Task PickupHoldable(FloatingHoldable& desiredHoldable);
    engine::Task DropHoldable();
    /// Presses the `Selectable` beside the component again and again, or not at all.
    engine::Task PressUntil(const engine::Component& button, std::function<bool()> isDone);

    // The screens of the training hall. Each waits for its screen, and ends when that has given up the input.
    engine::Task HandleGameOverview();
    engine::Task HandleVerificationScreen();
    /// Takes the warning's first answer, which is no.
    engine::Task HandleModWarningScreen(bool permitNoModWarningScreen);
    /// The tutorial of whichever scheme is in use, with its two cards.
    engine::Task HandleGamepadTutorial();
    /// From the setup room. Ends when the title listens, in that language.
    engine::Task ChangeLanguage(std::string languageCode);

    // Playing the round's bomb. Each picks it up, and ends at the latest when it is solved or gone.
    engine::Task SolveBomb();
    engine::Task SolveSingleModule();
    engine::Task StrikeExplodeBomb();
    engine::Task TimeExplodeBomb();

    /// Through `ScreenshotCapture`. Highlights stay off afterwards, and all languages leave the game in English.
    engine::Task TakeScreenshot(ScreenshotRequest request, bool disableHighlights, bool allLanguages);

    static bool IsBombOver();
    /// What it was last asked to play, with the seed once it has held the bomb; else empty.
    std::string DescribeMission() const;
    static BombFace* GetBombFaceForBombComponent(const BombComponent& component);

protected:
    void SetBombSeed() const;
    void VerifyState(SceneManager::State expectedState) const;

private:
    enum class Intent { Solve, Strike };

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override { moves.reset(); }

    engine::Task PickUpBomb(bool recordsSeed);
    /// Chooses a module, enters it and runs one step of its solver. Takes a frame at least.
    engine::Task TakeStep(Intent intent);
    engine::Task StepTowards(const BombComponent& desiredComponent);

    engine::Task WaitForScreen(const std::type_info& type, bool (*isOfType)(const MenuScreen*));
    engine::Task WaitForTitle();
    engine::Task WaitForSetupRoom();
    /// Until the state or the screen is another.
    engine::Task GoOneLeg();
    /// A step is an empty task where there is nothing to do but wait.
    engine::Task StepTowardsSetupRoom();
    engine::Task StepPastResults();

    engine::Task TakeFromTable(const engine::Component& thing);
    engine::Task StartFreeplayMission();
    engine::Task StartBombBinderMission();
    engine::Task GoToDetailPage(bool shouldBeLocked);
    engine::Task TurnToTable(int tocIndex);
    engine::Task TurnToPage(int pageIndex);
    engine::Task TurnPage(bool forward);

    engine::Task PassFirstRunScreens();
    template <class Screen>
    engine::Task PassScreen();
    /// One press towards the setup room, by the screen's class.
    engine::Task StepThrough(MenuScreen& screen);
    engine::Task PressNextKey(const VerificationScreen& screen);
    template <class Tutorial>
    engine::Task TakeLesson(const Tutorial& tutorial);
    engine::Task TakeLessonByHand(const MotionControlsTutorialScreen& tutorial);
    /// Towards pressing that part of a module. Without one, towards turning the bomb.
    engine::Task StepOnPracticeBomb(const Selectable& bomb, const Selectable* part);

    AbstractSolver& SolverOf(const BombComponent& component) const;
    bool IsInPlay(const BombComponent& component) const;
    bool CanBeSolved(const BombComponent& component) const;
    BombComponent* GetComponentToSolve(const Bomb& bomb) const;
    BombComponent* GetComponentToStrike(const Bomb& bomb) const;
    /// One that needs no turn of the bomb, if there is one.
    BombComponent* Nearest(const std::vector<BombComponent*>& candidates) const;

    engine::Logger logger{"DefuseBot"};
    std::unique_ptr<DefuserMoves> moves;
    std::map<ComponentTypeEnum, std::unique_ptr<AbstractSolver>> solvers;
    std::shared_ptr<TestMissionData> currentMissionData;
    engine::Ptr<BombComponent> currentComponent;
};

}  // namespace game
