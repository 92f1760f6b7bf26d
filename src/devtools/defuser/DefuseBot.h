#pragma once

#include <map>

#include "devtools/defuser/moves/DefuserMoves.h"
#include "engine/scene/Component.h"
#include "flow/SceneManager.h"
#include "input/ControlType.h"
#include "progress/ComponentTypeEnum.h"

namespace game {

class AbstractSolver;
class Bomb;
class BombComponent;
class FloatingHoldable;
struct TestMissionData;

/// The automated defuser. It reads the game's state to decide what to do, and does it as a player would, on a gamepad,
/// with the mouse or with a finger. It knows no module: each kind has a solver. A fixture awaits its tasks, one at a
/// time. docs/testing.md tells how.
class DefuseBot : public engine::Component {
public:
    float DefaultTimeout = 60;  ///< seconds, for each of the waits
    /// If set, the defuser leaves alone every module for which this is false at the moment.
    std::function<bool(const BombComponent&)> MayChoose;

    DefuseBot();
    ~DefuseBot() override;

    /// Those that this device has and the defuser can play.
    static std::vector<ControlType> AvailableSchemes();
    /// It begins with the first of them. A bomb is built for the scheme in use, so this comes before a round.
    void PlayThrough(ControlType scheme);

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
    /// For a sibling of the selection.
    engine::Task ChangeToAndSelect(const Selectable& desiredSelectable);
    engine::Task ChangeToFace(const BombFace& targetFace) { return moves->ChangeToFace(targetFace); }

    // Finding the way. A wait that outlasts `DefaultTimeout` fails the case.
    engine::Task WaitForState(SceneManager::State state);
    engine::Task WaitForLightsOn();
    engine::Task WaitForEngineActiveScene(std::string sceneName);
    /// From anywhere to where a round can be started.
    engine::Task GoToSetupRoom();
    /// Ends when the round has been asked for, before it is there.
    engine::Task StartMission(std::shared_ptr<TestMissionData> missionData);
    engine::Task PickupHoldable(FloatingHoldable& desiredHoldable);
    engine::Task DropHoldable();

    // Playing the round's bomb. Each picks it up, and ends at the latest when it is solved or gone.
    engine::Task SolveBomb();
    engine::Task SolveSingleModule();
    engine::Task StrikeExplodeBomb();
    engine::Task TimeExplodeBomb();

    static bool IsBombOver();
    /// The module that it chose last.
    const engine::Ptr<BombComponent>& CurrentComponent() const { return currentComponent; }
    static BombFace* GetBombFaceForBombComponent(const BombComponent& component);

protected:
    /// Brings the selection into the module from anywhere on the held bomb.
    engine::Task SelectComponent(const BombComponent& desiredComponent);
    void SetBombSeed() const;

private:
    enum class Intent { Solve, Strike };

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override { moves.reset(); }

    engine::Task PickUpBomb(bool recordsSeed);
    /// Chooses a module, enters it and runs one step of its solver. Takes a frame at least.
    engine::Task TakeStep(Intent intent);
    engine::Task StepTowards(const BombComponent& desiredComponent);
    engine::Task StepTowardsSetupRoom();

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
