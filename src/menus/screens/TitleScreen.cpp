#include "menus/screens/TitleScreen.h"
#include "menus/diagrams/ControlsIcons.h"

#include "engine/Engine.h"
#include "engine/render/assets/Material.h"
#include "engine/text/Text.h"
#include "menus/animation/MenuAnimation.h"
#include "menus/widgets/PulseChildOpacity.h"
#include "platform/AbstractPlatformUtil.h"

namespace game {
namespace {

void ShowAndAnimateIn(MenuAnimateInBase& objects) {
    objects.Owner().SetActive(true);
    objects.AnimateIn();
}

}  // namespace

ENGINE_REGISTER(TitleScreen);
ENGINE_REGISTER(StaticLogoScreen);

void TitleScreen::HideContinueObjects() const {
    for (engine::GameObject* object :
         {&ContinueText->Owner(), ManualVersion_RequiredText.Get(), ManualVersion_NoRequiredText.Get(),
          ManualWebsiteText.Get(), &VRCalloutOjbects->Owner(), &SkySphere->Owner(), &ControlsIcons->Owner()})
        object->SetActive(false);
    LoadingText->Owner().SetActive(AbstractPlatformUtil::Instance().IsVRMode());
}

void TitleScreen::Initialize() const {
    ControlsIcons->NeedComponent<game::ControlsIcons>().Initialize();
    const AbstractPlatformUtil& platform = AbstractPlatformUtil::Instance();
    if (platform.AllowUserChangeOnTitleScreen()) engine::Instantiate(*ProfileHUDTemplate);
    if (platform.IsVRMode()) return;
    const engine::Vec3 place = ContinueText->Owner().LocalPosition();
    ContinueText->Owner().SetLocalPosition({place.x, PROMPT_POSITION_Y_TOUCH, place.z});
}

void TitleScreen::FadeToContinueObjects() {
    if (!LoadingText->Owner().IsActiveSelf()) return ShowContinueObjects();
    engine::Tween::Value(*this, LoadingText->Colour.A, 0, TextFadeTime, [this](float alpha) {
        LoadingText->Colour.A = alpha;
    }).Then([this] { ShowContinueObjects(); });
}

void TitleScreen::ShowContinueObjects() {
    const AbstractPlatformUtil& platform = AbstractPlatformUtil::Instance();
    LoadingText->Owner().SetActive(false);

    const auto blendSky = [this](float blend) { SkySphere->OwnMaterial().SetFloat("_Blend", blend); };
    blendSky(0);
    SkySphere->Owner().SetActive(true);
    engine::Tween::Value(*this, 0, 1, SkySphereFadeInTime, blendSky);

    const auto fadePrompt = [this](float opacity) { ContinueText->SetOpacity(opacity); };
    ContinueText->Owner().SetActive(true);
    fadePrompt(0);
    engine::Tween::Value(*this, 0, 1, TextFadeTime, fadePrompt).Then([this] {
        ContinueText->SetAnimation(PulseChildOpacity::AnimationState::FadeOut);
    });

    const bool isManualAskedFor = !platform.IsVRMode() || platform.RequiresCodexaWebsiteInVR();
    (isManualAskedFor ? ManualVersion_RequiredText : ManualVersion_NoRequiredText)->SetActive(true);
    ManualWebsiteText->SetActive(true);
    ShowAndAnimateIn(*MenuObjects);
    ShowAndAnimateIn(*ControlsIcons);
    if (!platform.IsVRMode()) ShowAndAnimateIn(*VRCalloutOjbects);
}

}  // namespace game
