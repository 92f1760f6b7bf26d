#pragma once

#include "engine/scene/Component.h"

namespace game {

/// Stands on the root of each template that came from a mod.
class ModSource : public engine::Component {
public:
    std::string ModName;  ///< the mod's identifier

    /// Of the mod whose object the adapter stands on.
    static std::string NameFor(const engine::Component& adapter);
    /// Runs a mod's handler for an adapter. What it throws is logged under the mod's name and goes no further.
    static void Guard(const engine::Component& adapter, const std::function<void()>& call);
    /// The words of the exception that is being handled, whatever its class.
    static std::string DescribeException();

    BOOST_DESCRIBE_CLASS(ModSource, (engine::Component), (ModName), (), ())
};

}  // namespace game
