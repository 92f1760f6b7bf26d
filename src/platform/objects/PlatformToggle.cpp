#include "platform/objects/PlatformToggle.h"

#include "engine/Engine.h"
#include "platform/AndroidPlatformUtil.h"

namespace game {

ENGINE_REGISTER(PlatformToggle);

void PlatformToggle::OnCreated() {
    const bool isAndroid = dynamic_cast<AndroidPlatformUtil*>(&AbstractPlatformUtil::Instance());
    if (isAndroid ? DestroyOnAndroid : DestroyOnLinux) return engine::Destroy(&Owner());
    if (isAndroid ? DisableOnAndroid : DisableOnLinux) Owner().SetActive(false);
    InternalOnAwake();
}

}  // namespace game
