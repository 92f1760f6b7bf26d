#pragma once

#include "menus/animation/MenuAnimation.h"

namespace game {

/// Runs the enter and leave animations of objects that are no screens of the menu stack.
class MenuAnimationHelper {
public:
    /// Only the first enter and the first leave animation of the object itself.
    static void CancelAndCompleteAnimations(const engine::GameObject& object);
    // These start the animations on the object and its active descendants. The callback runs once for each.
    static void CancelAndAnimateIn(const engine::GameObject& object, const MenuAnimation::Action& onComplete = {});
    static void CancelAndAnimateOut(const engine::GameObject& object, const MenuAnimation::Action& onComplete = {});
};

}  // namespace game
