/*
 * Tells whether a sub-component may be touched, given how many of each kind have appeared, and
 * makes the rules for it. The generator sets one common threshold and takes a number for each of
 * the four kinds from a shared list. `ShouldInteract` applies these rules in a fixed order, and
 * `ToString` writes them in that same order.
 */
#include "rules/sets/RhythmHeavenRuleSet.h"

#include <numeric>

#include "engine/log/Logger.h"
#include "rules/Ordinals.h"

namespace game {
namespace {

const engine::Logger rhythmHeavenRuleSetLog("Rules");

std::string ListItem(const char* kind, int threshold, int number) {
    return fmt::format(
        "<li>If <strong>{0} {1}</strong> appear... Don't touch the <strong>{2}</strong> sub-component!</li>", threshold,
        kind, Ordinal(number));
}

}  // namespace

bool RhythmHeavenRuleSet::ShouldInteract(int subComponentNumber, int wireCount, int fuseCount, int switchCount,
                                         int knobCount) const {
    const bool shouldInteract = [&] {
        // Each test returns, so later kinds are not looked at once one has reached its threshold.
        // With 3 wires and 4 fuses, only the wires' number is forbidden and the fuses' number may
        // be touched. Changing the order of the tests changes the answers.
        if (wireCount >= WireThreshold) return subComponentNumber != WireDontCutNumber;
        if (fuseCount >= FuseThreshold) return subComponentNumber != FuseDontCutNumber;
        if (switchCount >= SwitchThreshold) return subComponentNumber != SwitchDontCutNumber;
        if (knobCount >= KnobThreshold) return subComponentNumber != KnobDontCutNumber;
        return true;
    }();
    rhythmHeavenRuleSetLog.Info(
        "{0} (subComponentNumber: {1}, wireCount: {2}, fuseCount: {3}, switchCount: {4}, knobCount: {5})",
        shouldInteract ? "Should interact" : "Should NOT interact", subComponentNumber, wireCount, fuseCount,
        switchCount, knobCount);
    return shouldInteract;
}

std::string RhythmHeavenRuleSet::ToString() const {
    return fmt::format("<ul>{0}{1}{2}{3}</ul>", ListItem("wires", WireThreshold, WireDontCutNumber),
                       ListItem("fuses", FuseThreshold, FuseDontCutNumber),
                       ListItem("switches", SwitchThreshold, SwitchDontCutNumber),
                       ListItem("knobs", KnobThreshold, KnobDontCutNumber));
}

RhythmHeavenRuleSet RhythmHeavenRuleSetGenerator::CreateRules(bool) {
    // The list holds 6, 7, 8 and 9, exactly one number for each kind. Another kind would need a
    // wider range.
    std::vector<int> numbers(DONT_TOUCH_MAX - DONT_TOUCH_MIN);
    std::iota(numbers.begin(), numbers.end(), DONT_TOUCH_MIN);

    RhythmHeavenRuleSet ruleSet;
    ruleSet.WireThreshold = ruleSet.FuseThreshold = ruleSet.SwitchThreshold = ruleSet.KnobThreshold = THRESHOLD;
    // Taking the numbers out of one list keeps the four different. The order of these calls
    // decides which kind gets which draw, so swapping them changes the rules that a seed gives.
    ruleSet.WireDontCutNumber = RemoveRandomFromList(numbers);
    ruleSet.FuseDontCutNumber = RemoveRandomFromList(numbers);
    ruleSet.SwitchDontCutNumber = RemoveRandomFromList(numbers);
    ruleSet.KnobDontCutNumber = RemoveRandomFromList(numbers);
    return ruleSet;
}

int RhythmHeavenRuleSetGenerator::RemoveRandomFromList(std::vector<int>& list) {
    return TakeAt(list, rand.Next(0, std::ssize(list)));  // unlike `TakeRandom`, no draw for the last
}

}  // namespace game
