#include "engine/headset/TrackingSpace.h"

#include "engine/data/TypeOf.h"
#include "engine/headset/Headset.h"

namespace engine {

ENGINE_REGISTER_FOR_CODE(TrackingSpace);

void TrackingSpace::OnEnabled() {
    current = this;
    Headset::OnMoved.Add(this, &TrackingSpace::Follow);
    Follow();
}

void TrackingSpace::OnDisabled() {
    Headset::OnMoved.Remove(this);
}

void TrackingSpace::Follow() {
    const Headset* headset = Headset::Current();
    if (!headset) return;
    const auto place = [](GameObject& object, const TrackedPose& pose) {
        object.SetLocalPosition(pose.Position);
        object.SetLocalRotation(pose.Rotation);
    };
    place(*Head, headset->Head());
    for (const Side side : {Side::Left, Side::Right}) place(Hand(side), headset->Hand(side).Pose);
}

}  // namespace engine
