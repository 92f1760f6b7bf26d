#pragma once

#include <functional>
#include <string>

#include "engine/scene/GameObject.h"

namespace engine {

// Animations reach the object that they are told, and those below it. Of the components there, they know those whose
// classes the current bundle may have.

/// Something of an object that an animation can set: its pose or activity, a described field, a value of its material.
struct AnimatedProperty {
    Ptr<Object> Target;
    std::function<void(Vec4)> Set;  ///< only while the target lives
    Vec4 Rest{0};                   ///< what it was when it was found
    bool Steps = false;             ///< on or off, with nothing between

    /// By a name such as "Lid:rotation" or "Glow:VertexColor.VertColor". Throws when there is no such thing.
    static AnimatedProperty Find(GameObject& root, const std::string& name);
};

/// The component and the method that "Method" or "path:Method" names. Throws when there is none.
std::pair<Component*, std::string> FindAnimationCall(GameObject& root, const std::string& name);

}  // namespace engine
