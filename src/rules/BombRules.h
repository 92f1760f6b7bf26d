#pragma once

#include "rules/ManualMetaData.h"
#include "rules/maze/MazeRuleSet.h"
#include "rules/sets/ButtonRuleSet.h"
#include "rules/sets/KeypadRuleSet.h"
#include "rules/sets/MemoryRuleSet.h"
#include "rules/sets/MorseCodeRuleSet.h"
#include "rules/sets/NeedyKnobRuleSet.h"
#include "rules/sets/PasswordRuleSet.h"
#include "rules/sets/SimonRuleSet.h"
#include "rules/sets/VennWireRuleSet.h"
#include "rules/sets/WhosOnFirstRuleSet.h"
#include "rules/sets/WireRuleSet.h"
#include "rules/sets/WireSequenceRuleSet.h"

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

    /// Generates every set from the edition's seed, with the texts that play would otherwise have to build.
    explicit BombRules(game::ManualMetaData edition);

    /// To the debug log.
    void PrintRules() const;
};

}  // namespace game
