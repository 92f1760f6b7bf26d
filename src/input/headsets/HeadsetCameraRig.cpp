#include "input/headsets/HeadsetCameraRig.h"

#include "engine/Engine.h"
#include "engine/headset/Headset.h"
#include "engine/render/Camera.h"
#include "manual/secondscreen/MirroredDisplayOverlay.h"
#include "manual/secondscreen/SecondScreenManager.h"
#include "platform/AbstractPlatformUtil.h"

namespace game {

ENGINE_REGISTER(QvMorpheusCameraRig);
ENGINE_REGISTER(AndroidVRCameraRig);

engine::Camera& HeadsetCameraRig::GetMainCamera() const {
    return Space->Head->NeedComponent<engine::Camera>();
}

MirroredDisplayOverlay* HeadsetCameraRig::GetMirroredDisplayOverlay() const {
    return SecondScreenManager::Instance ? SecondScreenManager::Instance->MirroredDisplayOverlay.Get() : nullptr;
}

void AndroidVRCameraRig::Initialize() {
    engine::Headset::Current()->EyeScale = 1;
}

engine::Vec3 AndroidVRCameraRig::GetOffset() const {
    const auto subtype = AbstractPlatformUtil::Instance().PlatformSubtype;
    return subtype == AbstractPlatformUtil::PlatformSubtypeEnum::Daydream ? NECK_OFFSET : engine::Vec3(0);
}

}  // namespace game
