#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/data/TypeOf.h"
#include "engine/math/Math.h"
#include "engine/time/Ease.h"

namespace engine {

class Bundle;

/// Poses over time, taken apart into one track for each property. Every value is held as four numbers.
struct AnimationClip {
    struct Key {
        float Time;
        Vec4 Value;
        Ease Easing;  ///< of the way from the key before
    };
    struct Track {
        std::vector<Key> Keys;

        /// With `steps`, a value holds until the next key.
        Vec4 At(float time, bool steps) const;
    };
    struct Call {
        float Time;
        std::string Method;  ///< "Method" or "path:Method"
    };

    std::map<std::size_t, Track> Tracks;  ///< by their place in the controller's `Properties`
    std::vector<Call> Calls;
    float Length = 0;
};

struct AnimationState {
    /// One way into the state.
    struct Entry {
        std::map<std::string, float> Values;  ///< that the parameters must have
        std::string Trigger;
    };

    std::string Name;
    AnimationClip Clip;
    std::vector<Entry> Entries;
    std::vector<std::string> From;  ///< the states from which its entries lead; any if empty
    std::string Next;
    float BlendSeconds = 0;
    Ease BlendEasing = Ease::InOutSine;
    bool Loops = false;
    bool PlaysWhole = false;
};

/// What an `Animator` plays, as docs/animation.md tells it. Read once, and shared by all copies of a template.
struct AnimationController {
    Bundle* Home;                         ///< the classes that it may name are those of the bundle that read it
    std::vector<std::string> Properties;  ///< "property" or "path:property"
    std::vector<AnimationState> States;   ///< the first is where it begins
    /// Clips whose time is the value of a parameter.
    std::map<std::string, AnimationClip> Drives;

    /// Throws when there is none.
    const AnimationState& State(const std::string& name) const;
};

using SharedAnimationController = std::shared_ptr<const AnimationController>;
/// The controller itself, or the name of a file in "animations/".
ENGINE_JSON_FORM(SharedAnimationController);

}  // namespace engine
