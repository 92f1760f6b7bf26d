#pragma once

#include "rules/AbstractRuleSet.h"
#include "rules/AbstractRuleSetGenerator.h"

namespace game {

/// The rules of the rhythm prototype: once a kind of sub-component has appeared as often as its threshold, the
/// sub-component with that kind's number, counted from 1, must be left alone. They are in no manual, so the module
/// generates them itself from the edition's seed.
class RhythmHeavenRuleSet : public AbstractRuleSet {
public:
    int WireThreshold = 0, WireDontCutNumber = 0;
    int FuseThreshold = 0, FuseDontCutNumber = 0;
    int SwitchThreshold = 0, SwitchDontCutNumber = 0;
    int KnobThreshold = 0, KnobDontCutNumber = 0;

    /// The counts include the current sub-component. The first kind that has reached its threshold decides alone.
    bool ShouldInteract(int subComponentNumber, int wireCount, int fuseCount, int switchCount, int knobCount) const;
    /// As a list in HTML.
    std::string ToString() const override;
};

class RhythmHeavenRuleSetGenerator : public AbstractRuleSetGenerator<RhythmHeavenRuleSet> {
public:
    static constexpr int THRESHOLD = 3;
    static constexpr int DONT_TOUCH_MAX = 10;  ///< not itself possible
    static constexpr int DONT_TOUCH_MIN = DONT_TOUCH_MAX - 4;

private:
    RhythmHeavenRuleSet CreateRules(bool useDefault) override;
    int RemoveRandomFromList(std::vector<int>& list);
};

}  // namespace game
