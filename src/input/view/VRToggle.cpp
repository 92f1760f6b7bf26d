#include "input/view/VRToggle.h"

#include "engine/data/TypeOf.h"
#include "platform/AbstractPlatformUtil.h"
#include "platform/objects/Adapt.h"

namespace game {

ENGINE_REGISTER(VRToggle);
ENGINE_REGISTER(VRTransformOverride);

void VRToggle::OnCreated() {
    if (AbstractPlatformUtil::Instance().IsVRMode())
        DestroyOrDisable(Owner(), DestroyInVR, DisableInVR);
    else
        DestroyOrDisable(Owner(), DestroyInNonVR, DisableInNonVR);
}

void VRTransformOverride::Reset() {
    if (const engine::GameObject* pose = AbstractPlatformUtil::Instance().IsVRMode() ? VRTransform : NonVRTransform)
        CopyLocalPose(*pose, Owner());
}

}  // namespace game
