#include "devtools/defuser/solvers/ComplexSolvers.h"

#include "core/interaction/Selectable.h"
#include "devtools/defuser/DefuseBot.h"
#include "engine/text/Unicode.h"
#include "modules/complicated/VennSnippableWire.h"
#include "modules/complicated/VennWireComponent.h"
#include "modules/maze/InvisibleWallsComponent.h"
#include "modules/morse/MorseCodeComponent.h"
#include "modules/parts/KeypadButton.h"
#include "modules/password/CharSpinner.h"
#include "modules/password/PasswordComponent.h"
#include "modules/wiresequence/WireSequenceComponent.h"
#include "modules/wiresequence/WireSequencePage.h"
#include "modules/wiresequence/WireSequenceWire.h"
#include "platform/localization/Localization.h"
#include "rules/RuleManager.h"
#include "rules/maze/Maze.h"
#include "rules/sets/MorseCodeRuleSet.h"

namespace game {
namespace {

using engine::Task;

/// The place of the answer among the frequencies.
std::optional<int> IndexOfAnswer(const MorseCodeComponent& morse) {
    const auto rules = RuleManager::Instance().MorseCodeRuleSet();
    const auto answer = std::ranges::find(rules->ValidFrequencies, morse.ChosenFrequency);
    if (!morse.IsActive || answer == rules->ValidFrequencies.end()) return {};
    return answer - rules->ValidFrequencies.begin();
}

const VennSnippableWire* FirstWholeWire(const VennWireComponent& module, bool toBeCut) {
    for (const VennSnippableWire* wire : module.Wires)
        if (wire && !wire->Snipped() && module.ShouldBeSnipped(wire->WireIndex) == toBeCut) return wire;
    return nullptr;
}

const WireSequenceWire* FirstWholeWire(const WireSequenceComponent& module, bool toBeCut) {
    for (const Selectable* child : module.NeedComponent<Selectable>().Children) {
        const auto* wire = child ? child->GetComponent<WireSequenceWire>() : nullptr;
        if (!wire || wire->Snipped()) continue;
        const auto plug = std::ranges::find_if(module.WireSequence,
                                               [wire](const WireConfiguration& one) { return one.Wire == wire; });
        if (plug != module.WireSequence.end() && plug->ShouldBeSnipped() == toBeCut) return wire;
    }
    return nullptr;
}

struct MazeStep {
    Direction Way;
    int X, Y;
    int Button;  ///< its place among the module's buttons
};

/// In the order in which the search tries them.
constexpr MazeStep MAZE_STEPS[] = {
    {Direction::Left, -1, 0, 1}, {Direction::Right, 1, 0, 2}, {Direction::Down, 0, 1, 3}, {Direction::Up, 0, -1, 0}};

/// Leaves the way in `path`, its first move last.
bool DepthFirstSearch(MazePoint position, MazePoint goal, std::vector<MazePoint>& visited, std::vector<Direction>& path,
                      const Maze& maze) {
    visited.push_back(position);
    if (position == goal) return true;
    for (const MazeStep& step : MAZE_STEPS) {
        const MazePoint next{position.X + step.X, position.Y + step.Y};
        if (std::min(next.X, next.Y) < 0 || std::max(next.X, next.Y) >= maze.Size) continue;
        if (std::ranges::count(visited, next) > 0) continue;
        if (MazeCell::WallBetween(maze.GetCell(position.X, position.Y), maze.GetCell(next.X, next.Y), false)) continue;
        if (!DepthFirstSearch(next, goal, visited, path, maze)) continue;
        path.push_back(step.Way);
        return true;
    }
    return false;
}

std::optional<Direction> FirstMove(const InvisibleWallsComponent& module) {
    if (!module.IsActive || !module.Maze()) return {};
    const MazeCell& start = *module.CurrentCell();
    const MazeCell& goal = *module.GoalCell();
    std::vector<MazePoint> visited;
    std::vector<Direction> path;
    DepthFirstSearch({start.X, start.Y}, {goal.X, goal.Y}, visited, path, *module.Maze());
    if (path.empty()) return {};
    return path.back();
}

const KeypadButton* ArrowOf(const InvisibleWallsComponent& module, Direction way) {
    return module.Buttons.at(std::ranges::find(MAZE_STEPS, way, &MazeStep::Way)->Button);
}

}  // namespace

bool MorseCodeSolver::IsReadyToBeSolved(const BombComponent& component) const {
    return component.IsActive;
}

Task MorseCodeSolver::PerformSolveStep(BombComponent& component) {
    const auto& morse = dynamic_cast<MorseCodeComponent&>(component);
    const std::optional<int> answer = IndexOfAnswer(morse);
    if (!answer) return {};
    if (morse.CurrentFrequencyIndex == *answer) return Press(morse.TransmitButton);
    return Press(morse.CurrentFrequencyIndex < *answer ? morse.UpButton : morse.DownButton);
}

Task MorseCodeSolver::PerformStrikeStep(BombComponent& component) {
    const auto& morse = dynamic_cast<MorseCodeComponent&>(component);
    const std::optional<int> answer = IndexOfAnswer(morse);
    if (!answer) return {};
    if (morse.CurrentFrequencyIndex != *answer) return Press(morse.TransmitButton);
    return Press(*answer > 0 ? morse.DownButton : morse.UpButton);
}

Task VennSolver::PerformSolveStep(BombComponent& component) {
    return Press(FirstWholeWire(dynamic_cast<VennWireComponent&>(component), /*toBeCut=*/true));
}

Task VennSolver::PerformStrikeStep(BombComponent& component) {
    return Press(FirstWholeWire(dynamic_cast<VennWireComponent&>(component), /*toBeCut=*/false));
}

bool VennSolver::CanCauseStrike(const BombComponent& component) const {
    return FirstWholeWire(dynamic_cast<const VennWireComponent&>(component), /*toBeCut=*/false);
}

bool WireSequenceSolver::IsReadyToBeSolved(const BombComponent& component) const {
    constexpr int PAGE_BUTTONS = 2;
    const auto& module = dynamic_cast<const WireSequenceComponent&>(component);
    if (!module.IsActive || module.IsChangingPage) return false;
    const auto& children = module.NeedComponent<Selectable>().Children;
    return module.CurrentPage().IsValid() ||
           std::ranges::count_if(children, [](const Selectable* child) { return child; }) > PAGE_BUTTONS;
}

Task WireSequenceSolver::PerformSolveStep(BombComponent& component) {
    const auto& module = dynamic_cast<WireSequenceComponent&>(component);
    if (!IsReadyToBeSolved(module)) return {};
    if (module.CurrentPage().IsValid()) return Press(module.DownButton);
    return Press(FirstWholeWire(module, /*toBeCut=*/true));
}

Task WireSequenceSolver::PerformStrikeStep(BombComponent& component) {
    const auto& module = dynamic_cast<WireSequenceComponent&>(component);
    if (!IsReadyToBeSolved(module)) return {};
    const WireSequenceWire* wrong =
        module.CurrentPage().IsValid() ? FirstWholeWire(module, /*toBeCut=*/false) : nullptr;
    // On a finished page with no wrong wire left, this strikes nothing but leads to one that may.
    return wrong ? Press(wrong) : Press(module.DownButton);
}

bool MazeSolver::IsReadyToBeSolved(const BombComponent& component) const {
    return component.IsActive;
}

Task MazeSolver::PerformSolveStep(BombComponent& component) {
    const auto& module = dynamic_cast<InvisibleWallsComponent&>(component);
    const std::optional<Direction> way = FirstMove(module);
    return Press(way ? ArrowOf(module, *way) : nullptr);
}

Task MazeSolver::PerformStrikeStep(BombComponent& component) {
    const auto& module = dynamic_cast<InvisibleWallsComponent&>(component);
    const std::optional<Direction> way = FirstMove(module);
    return Press(way ? ArrowOf(module, static_cast<Direction>(WrongNeighbour(static_cast<int>(*way)))) : nullptr);
}

bool PasswordSolver::IsReadyToBeSolved(const BombComponent& component) const {
    return !dynamic_cast<const PasswordComponent&>(component).Spinners().front()->Options().empty();
}

Task PasswordSolver::PerformSolveStep(BombComponent& component) {
    const auto& password = dynamic_cast<PasswordComponent&>(component);
    const std::u32string word = engine::DecodeUtf8(password.CorrectWord);
    bool isAllRight = true;
    for (std::size_t i = 0; i < password.Spinners().size(); ++i) {
        const CharSpinner& spinner = *password.Spinners()[i];
        if (spinner.GetCurrentChar() == word.at(Localization::IsManualRTL() ? word.size() - 1 - i : i)) continue;
        isAllRight = false;
        co_await Press(spinner.DownButton);
    }
    if (isAllRight) co_await Press(password.SubmitButton);
}

Task PasswordSolver::PerformStrikeStep(BombComponent& component) {
    const auto& password = dynamic_cast<PasswordComponent&>(component);
    const std::u32string word = engine::DecodeUtf8(password.CorrectWord);
    for (std::size_t i = 0; i < password.Spinners().size(); ++i) {
        const CharSpinner& spinner = *password.Spinners()[i];
        if (spinner.GetCurrentChar() == word.at(i)) co_await Press(spinner.DownButton);
    }
    co_await Press(password.SubmitButton);
}

}  // namespace game
