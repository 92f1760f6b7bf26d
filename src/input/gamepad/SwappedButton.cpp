#include "input/gamepad/SwappedButton.h"

#include "engine/Engine.h"
#include "engine/render/Renderer.h"
#include "platform/AbstractPlatformUtil.h"
#include "platform/localization/Localization.h"
#include "platform/objects/Adapt.h"

namespace game {
namespace {

bool IsSwapped() {
    return AbstractPlatformUtil::Instance().SwapControllerDiagramButtons();
}

}  // namespace

ENGINE_REGISTER(SwappedButtonText);
ENGINE_REGISTER(SwappedButtonToggle);
ENGINE_REGISTER(SwappedButtonTransform);
ENGINE_REGISTER(SwappedButtonMaterial);

void SwappedButtonText::OnStarted() {
    if (IsSwapped()) Localization::SetTerm(SwappedButtonTerm, Owner());
}

void SwappedButtonToggle::OnStarted() {
    if (IsSwapped())
        DestroyOrDisable(Owner(), DestroyWhenSwapped, DisableWhenSwapped);
    else
        DestroyOrDisable(Owner(), DestroyWhenNotSwapped, DisableWhenNotSwapped);
}

void SwappedButtonTransform::OnStarted() {
    if (IsSwapped()) CopyLocalPose(*SwappedButtonTrans, Owner());
}

void SwappedButtonMaterial::OnStarted() {
    if (IsSwapped()) NeedComponent<engine::Renderer>().SetMaterial(SwappedButtonMat);
}

}  // namespace game
