#pragma once

#include "rules/ButtonRuleSet.h"
#include "rules/KeypadRuleSet.h"
#include "rules/ManualMetaData.h"
#include "rules/MazeRuleSet.h"
#include "rules/MemoryRuleSet.h"
#include "rules/MorseCodeRuleSet.h"
#include "rules/NeedyKnobRuleSet.h"
#include "rules/PasswordRuleSet.h"
#include "rules/SimonRuleSet.h"
#include "rules/VennWireRuleSet.h"
#include "rules/WhosOnFirstRuleSet.h"
#include "rules/WireRuleSet.h"
#include "rules/WireSequenceRuleSet.h"

namespace game {

/// All rules of one edition: what its manual prints, and what modules are judged by.
struct BombRules {
    game::ManualMetaData ManualMetaData;
    game::WireRuleSet WireRuleSet;
    game::WhosOnFirstRuleSet WhosOnFirstRuleSet;
    game::KeypadRuleSet KeypadRuleSet;
    game::MemoryRuleSet MemoryRuleSet;
    game::NeedyKnobRuleSet NeedyKnobRuleSet;
    game::ButtonRuleSet ButtonRuleSet;
    game::WireSequenceRuleSet WireSequenceRuleSet;
    game::PasswordRuleSet PasswordRuleSet;
    game::MorseCodeRuleSet MorseCodeRuleSet;
    game::VennWireRuleSet VennWireRuleSet;
    game::MazeRuleSet MazeRuleSet;
    game::SimonRuleSet SimonRuleSet;

    void CacheStringValues();
    /// To the debug log.
    void PrintRules() const;
};

}  // namespace game
