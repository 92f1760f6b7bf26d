#include "menus/animation/MenuAnimationHelper.h"

namespace game {

void MenuAnimationHelper::CancelAndCompleteAnimations(const engine::GameObject& object) {
    if (auto* in = object.GetComponent<MenuAnimateInBase>()) in->CancelAndComplete();
    if (auto* out = object.GetComponent<MenuAnimateOutBase>()) out->CancelAndComplete();
}

void MenuAnimationHelper::CancelAndAnimateIn(const engine::GameObject& object,
                                             const MenuAnimation::Action& onComplete) {
    CancelAndCompleteAnimations(object);
    for (auto* animation : object.GetComponentsInChildren<MenuAnimateInBase>()) animation->AnimateIn(onComplete);
}

void MenuAnimationHelper::CancelAndAnimateOut(const engine::GameObject& object,
                                              const MenuAnimation::Action& onComplete) {
    CancelAndCompleteAnimations(object);
    for (auto* animation : object.GetComponentsInChildren<MenuAnimateOutBase>()) animation->AnimateOut(onComplete);
}

}  // namespace game
