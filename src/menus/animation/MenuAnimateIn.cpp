#include "menus/animation/MenuAnimateIn.h"

#include "engine/Engine.h"
#include "menus/widgets/Fadeable.h"

namespace game {

using engine::Tween;
using engine::Vec3;

ENGINE_REGISTER(MenuAnimateInFadeChildren);
ENGINE_REGISTER(MenuAnimateInLocalPositionDefaultEase);
ENGINE_REGISTER(MenuAnimateInLocalRotation);
ENGINE_REGISTER(MenuAnimateInLocalScaleDefaultEase);

Tween MenuAnimateInFadeChildren::Begin(float seconds) {
    AlphaChange change;
    for (const Fadeable& child : Fadeable::AllIn(Owner(), engine::Search::WithInactive))
        change.Add(child, 0, OverrideTargetAlpha ? OverrideTargetAlphaValue : child.Alpha());
    change(0);
    return change.IsEmpty() ? Tween() : Tween::Value(*this, 0, 1, seconds, change);
}

Tween MenuAnimateInLocalPositionDefaultEase::Begin(float seconds) {
    const Vec3 target = AlwaysAnimateFromInitialPosition ? startingLocalPosition : Owner().LocalPosition();
    const Vec3 start = target + RelativeStartPosition;
    Owner().SetLocalPosition(start);
    return Tween::Value(*this, start, target, seconds, [this](Vec3 place) { Owner().SetLocalPosition(place); });
}

Tween MenuAnimateInLocalRotation::Begin(float seconds) {
    const Vec3 target = Owner().LocalEulerAngles();
    Vec3 start = target;
    start[static_cast<int>(TargetAxis)] = StartRotation;
    Owner().SetLocalEulerAngles(start);
    return Tween::Value(*this, start, target, seconds, [this](Vec3 angles) { Owner().SetLocalEulerAngles(angles); });
}

Tween MenuAnimateInLocalScaleDefaultEase::Begin(float seconds) {
    constexpr Vec3 SPECK(0.01f);
    const Vec3 target = Owner().LocalScale();
    Owner().SetActive(false);
    Owner().SetLocalScale(SPECK);
    return Tween::Value(*this, SPECK, target, seconds, [this, isFirstStep = true](Vec3 scale) mutable {
        Owner().SetLocalScale(scale);
        if (isFirstStep) Owner().SetActive(true);
        isFirstStep = false;
    });
}

}  // namespace game
