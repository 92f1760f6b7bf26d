#include "menus/animation/MenuAnimateOut.h"

#include "engine/Engine.h"
#include "menus/widgets/Fadeable.h"

namespace game {

using engine::Tween;
using engine::Vec3;

ENGINE_REGISTER(MenuAnimateOutFadeChildren);
ENGINE_REGISTER(MenuAnimateOutLocalPositionDefaultEase);
ENGINE_REGISTER(MenuAnimateOutLocalScaleDefaultEase);

Tween MenuAnimateOutFadeChildren::Begin(float seconds) {
    AlphaChange change;
    for (const Fadeable& child : Fadeable::AllIn(Owner(), engine::Search::WithInactive))
        change.Add(child, child.Alpha(), 0);
    return change.IsEmpty() ? Tween() : Tween::Value(*this, 0, 1, seconds, change);
}

Tween MenuAnimateOutLocalPositionDefaultEase::Begin(float seconds) {
    const Vec3 start = Owner().LocalPosition();
    return Tween::Value(*this, start, start + RelativeEndPosition, seconds,
                        [this](Vec3 place) { Owner().SetLocalPosition(place); });
}

Tween MenuAnimateOutLocalScaleDefaultEase::Begin(float seconds) {
    return Tween::Value(*this, Owner().LocalScale(), Vec3(0), seconds,
                        [this](Vec3 scale) { Owner().SetLocalScale(scale); });
}

}  // namespace game
