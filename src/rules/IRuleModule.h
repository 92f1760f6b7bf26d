#pragma once

#include <string>

#include "rules/IBombFacts.h"

namespace game {

/// A module as every rule sees it. Each rule set adds what it reads of its own kind in an interface that derives from
/// this one virtually, so that the base class of modules answers these two for all of them.
class IRuleModule {
public:
    virtual ~IRuleModule() = default;

    virtual const IBombFacts& BombFacts() const = 0;
    /// For the log.
    virtual std::string ModuleName() const = 0;
};

}  // namespace game
