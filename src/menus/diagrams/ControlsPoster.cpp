#include "menus/diagrams/ControlsPoster.h"

#include "engine/Engine.h"
#include "platform/AbstractPlatformUtil.h"

namespace game {

ENGINE_REGISTER(ControlsPoster);
ENGINE_REGISTER(ControlsPosterParent);

void ControlsPoster::OnCreated() {
    const AbstractPlatformUtil& platform = AbstractPlatformUtil::Instance();
    Setup(platform.RequiresCodexaWebsiteOnWallPoster(), platform.IsVRMode(), platform.RequiresCodexaWebsiteInVR());
}

void ControlsPoster::Setup(bool showWallPosterURL, bool isVRMode, bool requiresURLInVR) {
    ManualText->SetActive(showWallPosterURL && (!isVRMode || requiresURLInVR));
    ManualTextNoURL->SetActive(false);
}

void ControlsPosterParent::OnCreated() {
    engine::GameObject& poster = engine::Instantiate(*ControlsPosterTemplate, &Owner());
    poster.SetLocalScale(engine::Vec3(1));
    poster.SetLocalRotation(engine::NO_ROTATION);
    poster.SetLocalPosition(engine::Vec3(0));
}

}  // namespace game
