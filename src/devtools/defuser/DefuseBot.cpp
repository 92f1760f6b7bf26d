#include "devtools/defuser/DefuseBot.h"

#include "core/Bomb.h"
#include "core/generation/BombFace.h"
#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/Selectable.h"
#include "core/needy/NeedyComponent.h"
#include "devtools/defuser/Attempts.h"
#include "devtools/defuser/moves/GamepadMoves.h"
#include "devtools/defuser/moves/HandMoves.h"
#include "devtools/defuser/moves/MouseMoves.h"
#include "devtools/defuser/moves/RayMoves.h"
#include "devtools/defuser/moves/TouchMoves.h"
#include "devtools/defuser/solvers/ComplexSolvers.h"
#include "devtools/defuser/solvers/NeedySolvers.h"
#include "devtools/defuser/solvers/RegularSolvers.h"
#include "devtools/testing/TestMissionData.h"
#include "engine/Engine.h"
#include "engine/headset/SimulatedHeadset.h"
#include "flow/states/GameplayState.h"
#include "input/QvInputManager.h"
#include "platform/AbstractPlatformUtil.h"

namespace game {
namespace {

using engine::Ptr;
using engine::Task;

Bomb* RoundsBomb() {
    const GameplayState* round = GameplayState::Current();
    return round ? round->Bomb() : nullptr;
}

template <class... Solvers>
auto MakeSolvers(DefuseBot& bot) {
    std::map<ComponentTypeEnum, std::unique_ptr<AbstractSolver>> solvers;
    const auto add = [&solvers](auto solver) { solvers.emplace(solver->ComponentType, std::move(solver)); };
    (add(std::make_unique<Solvers>(bot)), ...);
    return solvers;
}

std::unique_ptr<DefuserMoves> MovesFor(ControlType scheme, const engine::Logger& logger) {
    switch (scheme) {
        case ControlType::Gamepad: return std::make_unique<GamepadMoves>(logger);
        case ControlType::Mouse: return std::make_unique<MouseMoves>(logger);
        case ControlType::Touch: return std::make_unique<TouchMoves>(logger);
        case ControlType::Gaze: return std::make_unique<GazeMoves>(logger);
        case ControlType::ThreeDOF: return std::make_unique<RemoteMoves>(logger);
        case ControlType::Motion: return std::make_unique<HandMoves>(logger);
    }
    throw std::invalid_argument("The defuser cannot play through " + engine::NameOf(scheme));
}

bool HasEnded(const BombComponent& component) {
    using enum NeedyComponent::NeedyStateEnum;
    const auto* needy = dynamic_cast<const NeedyComponent*>(&component);
    return needy && (needy->State() == Terminated || needy->State() == BombComplete);
}

float SecondsLeftOn(const BombComponent* module) {
    const auto* needy = dynamic_cast<const NeedyComponent*>(module);
    return needy ? needy->TimeRemaining() : 0;
}

BombComponent* ModuleAround(const Selectable* node) {
    return node ? node->GetComponentInParent<BombComponent>() : nullptr;
}

}  // namespace

DefuseBot::DefuseBot() = default;
DefuseBot::~DefuseBot() = default;

void DefuseBot::OnCreated() {
    logger = engine::Logger("DefuseBot-" + Name());
    solvers = MakeSolvers<BigButtonSolver, KeypadSolver, MazeSolver, MemorySolver, MorseCodeSolver, PasswordSolver,
                          SimonSolver, VennSolver, WhosOnFirstSolver, WireSequenceSolver, WireSetSolver,
                          NeedyDischargeSolver, NeedyKnobSolver, NeedyVentSolver>(*this);
}

void DefuseBot::AddSolver(std::unique_ptr<AbstractSolver> solver) {
    const ComponentTypeEnum kind = solver->ComponentType;
    solvers[kind] = std::move(solver);
}

void DefuseBot::OnEnabled() {
    moves = MovesFor(FirstScheme ? *FirstScheme : AvailableSchemes().at(0), logger);
}

std::vector<ControlType> DefuseBot::AvailableSchemes() {
    using enum ControlType;
    // Hands can only be chosen at the title, and last for the run.
    const bool mayUseHands = engine::SimulatedHeadset::Current() && FirstScheme.value_or(Motion) == Motion;
    if (mayUseHands && AbstractPlatformUtil::Instance().IsControlTypeSupported(Motion)) return {Motion};
    std::vector<ControlType> schemes;
    for (const ControlType scheme : {Gaze, ThreeDOF, Gamepad, Mouse, Touch})
        if (AbstractPlatformUtil::Instance().IsControlTypeSupported(scheme)) schemes.push_back(scheme);
    return schemes;
}

bool DefuseBot::CanPlayHere() {
    const std::vector<ControlType> schemes = AvailableSchemes();
    return FirstScheme ? std::ranges::count(schemes, *FirstScheme) > 0 : !schemes.empty();
}

void DefuseBot::PlayThrough(ControlType scheme) {
    moves = MovesFor(scheme, logger);
    QvInputManager::Instance->SetControlType(scheme);
}

Task DefuseBot::Select() {
    const Selectable* selection = moves->Selection();
    logger.Debug("Select: {0}", selection ? selection->Name() : "None");
    return moves->Select();
}

Task DefuseBot::ChangeSelectionTo(int desiredX, int desiredY) {
    logger.Debug("ChangeSelectionTo: {0},{1}", desiredX, desiredY);
    return moves->ChangeSelectionTo(desiredX, desiredY);
}

Task DefuseBot::ChangeToAndSelect(const Selectable& desiredSelectable) {
    const Ptr target = &desiredSelectable;
    Attempts attempts("get at " + target->Name());
    while (target && !moves->IsWithinReach(*target)) {
        if (!attempts.Next()) co_return;
        co_await engine::EndOfFrame();
    }
    if (target) co_await moves->AimAt(*target);
    if (target && moves->Selection() == target) co_await Select();
}

Task DefuseBot::SelectComponent(const BombComponent& desiredComponent) {
    Attempts attempts("enter " + desiredComponent.Name());
    while (attempts.Next()) {
        const Selectable* current = moves->Selection();
        if (current && ModuleAround(current->Parent) == &desiredComponent) co_return;
        co_await StepTowards(desiredComponent);
    }
}

Task DefuseBot::StepTowards(const BombComponent& desiredComponent) {
    const Selectable* current = moves->Selection();
    const Selectable& target = desiredComponent.NeedComponent<Selectable>();
    if (!current)
        co_await engine::EndOfFrame();
    else if (current == &target)
        co_await Select();
    else if (current->Parent == target.Parent)
        co_await ChangeSelectionTo(target.x, target.y);
    else if (current->GetComponent<BombFace>() || (current->Parent && current->Parent->GetComponent<BombFace>()))
        co_await ChangeToFace(*GetBombFaceForBombComponent(desiredComponent));
    else
        co_await LetGo();
}

BombFace* DefuseBot::GetBombFaceForBombComponent(const BombComponent& component) {
    const auto* node = component.GetComponent<Selectable>();
    return node && node->Parent ? node->Parent->GetComponentInParent<BombFace>() : nullptr;
}

Task DefuseBot::SolveBomb() {
    logger.Debug("SolveBomb");
    co_await PickUpBomb(/*recordsSeed=*/true);
    while (!IsBombOver()) co_await TakeStep(Intent::Solve);
}

Task DefuseBot::SolveSingleModule() {
    logger.Debug("SolveSingleModule");
    co_await PickUpBomb(/*recordsSeed=*/false);
    const int solvedBefore = IsBombOver() ? 0 : RoundsBomb()->GetSolvedComponentCount();
    while (!IsBombOver() && RoundsBomb()->GetSolvedComponentCount() == solvedBefore) co_await TakeStep(Intent::Solve);
}

Task DefuseBot::StrikeExplodeBomb() {
    logger.Debug("StrikeExplodeBomb");
    co_await PickUpBomb(/*recordsSeed=*/true);
    while (!IsBombOver()) co_await TakeStep(Intent::Strike);
}

Task DefuseBot::TimeExplodeBomb() {
    logger.Debug("TimeExplodeBomb");
    co_await PickUpBomb(/*recordsSeed=*/true);
    while (!IsBombOver()) co_await engine::EndOfFrame();
}

bool DefuseBot::IsBombOver() {
    const Bomb* bomb = RoundsBomb();
    return !bomb || bomb->HasDetonated() || bomb->IsSolved();
}

Task DefuseBot::PickUpBomb(bool recordsSeed) {
    const Bomb* bomb = RoundsBomb();
    if (!bomb) throw std::logic_error("There is no bomb for the defuser to play");
    if (recordsSeed && currentMissionData) currentMissionData->ActualBombSeed = bomb->Seed;
    return PickupHoldable(bomb->NeedComponent<FloatingHoldable>());
}

Task DefuseBot::TakeStep(Intent intent) {
    const std::int64_t firstFrame = engine::Time::FrameCount();
    const Bomb& bomb = *RoundsBomb();
    if (BombComponent* module = intent == Intent::Solve ? GetComponentToSolve(bomb) : GetComponentToStrike(bomb)) {
        currentComponent = module;
        co_await SelectComponent(*module);
        if (IsBombOver()) co_return;
        AbstractSolver& solver = SolverOf(*module);
        Task step = intent == Intent::Solve ? solver.PerformSolveStep(*module) : solver.PerformStrikeStep(*module);
        co_await step;
    }
    if (engine::Time::FrameCount() == firstFrame) co_await engine::EndOfFrame();
}

AbstractSolver& DefuseBot::SolverOf(const BombComponent& component) const {
    return *solvers.at(component.ComponentType);
}

bool DefuseBot::IsInPlay(const BombComponent& component) const {
    return solvers.contains(component.ComponentType) && !HasEnded(component) && (!MayChoose || MayChoose(component));
}

bool DefuseBot::CanBeSolved(const BombComponent& component) const {
    return IsInPlay(component) && SolverOf(component).IsReadyToBeSolved(component);
}

BombComponent* DefuseBot::GetComponentToSolve(const Bomb& bomb) const {
    if (currentComponent && !currentComponent->IsSolved && !SolverOf(*currentComponent).CanBeInterrupted())
        return currentComponent;
    std::vector<BombComponent*> needy, solvable;
    for (BombComponent* module : bomb.BombComponents)
        if (module && !module->IsSolved && CanBeSolved(*module))
            (module->IsSolvable ? solvable : needy).push_back(module);
    return needy.empty() ? Nearest(solvable) : std::ranges::min(needy, {}, SecondsLeftOn);
}

BombComponent* DefuseBot::GetComponentToStrike(const Bomb& bomb) const {
    if (currentComponent && IsInPlay(*currentComponent) &&
        SolverOf(*currentComponent).CanCauseStrike(*currentComponent))
        return currentComponent;
    std::vector<BombComponent*> candidates;
    for (BombComponent* module : bomb.BombComponents)
        if (module && CanBeSolved(*module) && SolverOf(*module).CanCauseStrike(*module)) candidates.push_back(module);
    return Nearest(candidates);
}

BombComponent* DefuseBot::Nearest(const std::vector<BombComponent*>& candidates) const {
    if (candidates.empty()) return nullptr;
    const BombComponent* selected = ModuleAround(moves->Selection());
    const BombFace* shown = selected ? GetBombFaceForBombComponent(*selected) : nullptr;
    if (!shown) return candidates.front();
    return std::ranges::min(candidates, {}, [shown](const BombComponent* candidate) {
        const BombFace* face = GetBombFaceForBombComponent(*candidate);
        return std::pair(face != shown, std::string_view(face->Name()));
    });
}

}  // namespace game
