#pragma once

#include "rules/AbstractRuleSet.h"
#include "rules/AbstractRuleSetGenerator.h"

namespace game {

/// The tic-tac-toe prototype has no rules that depend on the seed.
class TicTacToeRuleSet : public AbstractRuleSet {
public:
    std::string ToString() const override { return {}; }
};

class TicTacToeRuleSetGenerator : public AbstractRuleSetGenerator<TicTacToeRuleSet> {
    TicTacToeRuleSet CreateRules(bool) override { return {}; }
};

}  // namespace game
