#pragma once

#include "progress/missions/ComponentPool.h"

namespace game {

/// What the bomb generator builds. With a seed it gives one bomb.
struct GeneratorSetting {
    float TimeLimit = 300;  ///< seconds
    int NumStrikes = 3;
    int TimeBeforeNeedyActivation = 90;  ///< seconds of bomb time after which needy modules are forced to wake
    bool FrontFaceOnly = false;
    std::vector<ComponentPool> ComponentPools;  ///< drawn in this order
    int OptionalWidgetCount = 5;                ///< beside those that every bomb has

    int GetComponentCount() const;
    // Without a module that can be solved, a round would never end.
    /// Whether every seed gives one.
    bool HasSomethingToSolve(const std::vector<std::string>& needyModTypes = {}) const;
    /// Whether any seed may give one.
    bool MayHaveSomethingToSolve(const std::vector<std::string>& needyModTypes) const;
    std::string ToString() const;

    BOOST_DESCRIBE_CLASS(GeneratorSetting, (),
                         (TimeLimit, NumStrikes, TimeBeforeNeedyActivation, FrontFaceOnly, ComponentPools,
                          OptionalWidgetCount),
                         (), ())
};

}  // namespace game
