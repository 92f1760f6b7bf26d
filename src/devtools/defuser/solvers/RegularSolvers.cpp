#include "devtools/defuser/solvers/RegularSolvers.h"

#include "core/Bomb.h"
#include "core/TimerComponent.h"
#include "devtools/defuser/Attempts.h"
#include "devtools/defuser/DefuseBot.h"
#include "engine/time/Time.h"
#include "modules/button/ButtonComponent.h"
#include "modules/keypad/KeypadComponent.h"
#include "modules/memory/MemoryComponent.h"
#include "modules/parts/KeypadButton.h"
#include "modules/parts/SnippableWire.h"
#include "modules/simon/SimonButton.h"
#include "modules/simon/SimonComponent.h"
#include "modules/whosonfirst/WhosOnFirstComponent.h"
#include "modules/wires/WireSetComponent.h"
#include "rules/RuleManager.h"

namespace game {
namespace {

using engine::Task;

const engine::Logger regularSolversLog("BigButtonSolver");

const SnippableWire* RightWire(const WireSetComponent& module) {
    const int solution = module.GetSolutionIndex();
    for (const SnippableWire* wire : module.wires)
        if (wire->WireIndex == solution) return wire;
    return nullptr;
}

const SnippableWire* WrongWire(const WireSetComponent& module) {
    const int solution = module.GetSolutionIndex();
    for (const SnippableWire* wire : module.wires)
        if (wire->WireIndex != solution && !wire->Snipped()) return wire;
    return nullptr;
}

const Solution* SolutionOfFirstPassingRule(const std::vector<Rule>& rules, const IRuleModule& module,
                                           const char* purpose) {
    for (const Rule& rule : rules)
        if (std::ranges::all_of(rule.Queries, [&module](const Query& query) { return query.Holds(module); }))
            return rule.Solution;
    regularSolversLog.Error("Could not find a Rule that passes for {0}!", purpose);
    return nullptr;
}

bool IsToBeTapped(const ButtonComponent& button) {
    return SolutionOfFirstPassingRule(RuleManager::Instance().ButtonRuleSet()->RuleList, button, "BigButton") ==
           &ButtonSolutions::Press;
}

/// The big button as it will be when a release that is decided now has reached it. A digit that is about to go is of
/// no use, and the hundredths are beyond anybody's aim.
class ButtonAtRelease : public IButtonModule {
public:
    ButtonAtRelease(const ButtonComponent& button, float framesAhead) : button(button), framesAhead(framesAhead) {}

    const IBombFacts& BombFacts() const override { return button.BombFacts(); }
    std::string ModuleName() const override { return button.ModuleName(); }
    ButtonColor GetButtonColor() const override { return button.GetButtonColor(); }
    ButtonInstruction GetButtonInstruction() const override { return button.GetButtonInstruction(); }
    BigButtonLEDColor GetIndicatorColor() const override { return button.GetIndicatorColor(); }
    bool IsHolding() const override { return button.IsHolding(); }
    std::string GetTimerText() const override {
        const TimerComponent& timer = *button.Bomb->GetTimer();
        const float time = timer.TimeRemaining - framesAhead * engine::Time::Delta() * timer.GetRate();
        const std::string text = TimerComponent::GetFormattedTime(time, timer.ShowMilliseconds);
        return text.substr(0, text.find('.'));
    }

private:
    const ButtonComponent& button;
    float framesAhead;
};

enum class Release { Right, Wrong };

/// The release comes in the next frame, before or after the timer's step.
bool WouldRelease(Release wanted, const Solution& solution, const ButtonComponent& button) {
    const auto isAsWanted = [&](float framesAhead) {
        return (solution.SolutionMethod(ButtonAtRelease(button, framesAhead), {}) == 0) == (wanted == Release::Right);
    };
    return isAsWanted(0) && isAsWanted(1.5f);
}

Task HoldAndRelease(DefuseBot& bot, const ButtonComponent& button, Release wanted) {
    co_await bot.SelectAndHold();
    Attempts attempts("hold the big button");
    while (!button.IsHolding() && attempts.Next()) co_await engine::EndOfFrame();

    const Solution* solution = SolutionOfFirstPassingRule(RuleManager::Instance().ButtonRuleSet()->HoldRuleList, button,
                                                          "releasing a held BigButton");
    while (solution && !DefuseBot::IsBombOver() && !WouldRelease(wanted, *solution, button))
        co_await engine::EndOfFrame();
    co_await bot.ReleaseHeldSelection();
}

const KeypadButton* FirstButtonJudged(bool right, const WhosOnFirstComponent& module) {
    const auto rules = RuleManager::Instance().WhosOnFirstRuleSet();
    for (int index = 0; index < std::ssize(module.Buttons); ++index)
        if (rules->ButtonPushed(module, index) == right) return module.Buttons[index];
    return nullptr;
}

}  // namespace

Task WireSetSolver::PerformSolveStep(BombComponent& component) {
    return Press(RightWire(dynamic_cast<WireSetComponent&>(component)));
}

Task WireSetSolver::PerformStrikeStep(BombComponent& component) {
    return Press(WrongWire(dynamic_cast<WireSetComponent&>(component)));
}

bool WireSetSolver::CanCauseStrike(const BombComponent& component) const {
    return WrongWire(dynamic_cast<const WireSetComponent&>(component));
}

Task BigButtonSolver::PerformSolveStep(BombComponent& component) {
    const auto& button = dynamic_cast<ButtonComponent&>(component);
    return IsToBeTapped(button) ? defuseBot.Select() : HoldAndRelease(defuseBot, button, Release::Right);
}

Task BigButtonSolver::PerformStrikeStep(BombComponent& component) {
    const auto& button = dynamic_cast<ButtonComponent&>(component);
    return IsToBeTapped(button) ? HoldAndRelease(defuseBot, button, Release::Wrong) : defuseBot.Select();
}

bool BigButtonSolver::CanCauseStrike(const BombComponent& component) const {
    return !IsToBeTapped(dynamic_cast<const ButtonComponent&>(component));
}

Task KeypadSolver::PerformSolveStep(BombComponent& component) {
    const auto& keypad = dynamic_cast<KeypadComponent&>(component);
    const auto rules = RuleManager::Instance().KeypadRuleSet();
    return Press(keypad.buttons.at(rules->GetNextSolutionIndex(keypad.pListIndex(), keypad.ButtonFacts())));
}

Task KeypadSolver::PerformStrikeStep(BombComponent& component) {
    const auto& keypad = dynamic_cast<KeypadComponent&>(component);
    const auto rules = RuleManager::Instance().KeypadRuleSet();
    return Press(keypad.buttons.at(rules->GetNextStrikeIndex(keypad.pListIndex(), keypad.ButtonFacts())));
}

bool SimonSolver::IsReadyToBeSolved(const BombComponent& component) const {
    return component.IsActive;
}

Task SimonSolver::PerformSolveStep(BombComponent& component) {
    const auto& simon = dynamic_cast<SimonComponent&>(component);
    if (!IsReadyToBeSolved(simon)) return {};
    return Press(simon.buttons.at(simon.GetNextIndexToPress()));
}

Task SimonSolver::PerformStrikeStep(BombComponent& component) {
    const auto& simon = dynamic_cast<SimonComponent&>(component);
    if (!IsReadyToBeSolved(simon)) return {};
    return Press(simon.buttons.at(WrongNeighbour(simon.GetNextIndexToPress())));
}

bool WhosOnFirstSolver::IsReadyToBeSolved(const BombComponent& component) const {
    const auto& module = dynamic_cast<const WhosOnFirstComponent&>(component);
    return module.IsActive && module.ButtonsEmerged && module.CurrentDisplayTermIndex >= 0;
}

Task WhosOnFirstSolver::PerformSolveStep(BombComponent& component) {
    if (!IsReadyToBeSolved(component)) return {};
    return Press(FirstButtonJudged(/*right=*/true, dynamic_cast<WhosOnFirstComponent&>(component)));
}

Task WhosOnFirstSolver::PerformStrikeStep(BombComponent& component) {
    if (!IsReadyToBeSolved(component)) return {};
    return Press(FirstButtonJudged(/*right=*/false, dynamic_cast<WhosOnFirstComponent&>(component)));
}

bool MemorySolver::IsReadyToBeSolved(const BombComponent& component) const {
    return component.IsActive && dynamic_cast<const MemoryComponent&>(component).IsInputValid;
}

Task MemorySolver::PerformSolveStep(BombComponent& component) {
    const auto& memory = dynamic_cast<MemoryComponent&>(component);
    if (!IsReadyToBeSolved(memory)) return {};
    return Press(memory.Buttons.at(RuleManager::Instance().MemoryRuleSet()->GetSolutionIndex(memory)));
}

Task MemorySolver::PerformStrikeStep(BombComponent& component) {
    const auto& memory = dynamic_cast<MemoryComponent&>(component);
    if (!IsReadyToBeSolved(memory)) return {};
    return Press(memory.Buttons.at(WrongNeighbour(RuleManager::Instance().MemoryRuleSet()->GetSolutionIndex(memory))));
}

}  // namespace game
