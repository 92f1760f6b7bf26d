#include "manual/web/ManualHoldable.h"

#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "engine/animation/Animator.h"
#include "engine/audio/Audio.h"
#include "engine/localization/Localizer.h"
#include "engine/render/Renderer.h"
#include "engine/render/assets/Material.h"
#include "engine/render/streaming/StreamedPictures.h"
#include "flow/SceneManager.h"
#include "flow/states/SetupState.h"
#include "manual/web/ManualSharingUtil.h"
#include "menus/widgets/TypewrittenText.h"
#include "platform/localization/Localization.h"

namespace game {

ENGINE_REGISTER(ManualHoldable);

void ManualHoldable::OnCreated() {
    Selectable& node = NeedComponent<Selectable>();
    node.OnInteract.Add(this, &ManualHoldable::OpenCover);
    NeedComponent<FloatingHoldable>().OnLetGo.Add(this, &ManualHoldable::CloseCover);

    const bool canShare = ManualSharingUtil::IsOffered();
    ViewButton->Owner().SetActive(canShare);
    ShareButton->Owner().SetActive(canShare);
    ViewManualButton->Owner().SetActive(!canShare);
    node.Children.assign(1, canShare ? ViewButton : ViewManualButton);
    if (canShare) node.Children.push_back(ShareButton);
    node.ChildRowLength = std::ssize(node.Children);
    for (Selectable* button : node.Children) button->Parent = &node;

    ShownViewButton().OnInteract.Add(this, [this] {
        if (ManualSharingUtil::TellWebPageUnlessPrinted() || SceneManager::Instance->SetupState->EnterInGameManual())
            engine::Audio::PlayAt("pageturnbinder", Owner().Position());
        return false;
    });
    ShareButton->OnInteract.Add(this, [this] {
        engine::Audio::PlayAt("dossieroptionpressed", Owner().Position());
        ManualSharingUtil::CallNativeShareForManualPDF();
        return false;
    });
    PrintCover();
    Localization::OnLocalizeEvent.Add(this, &ManualHoldable::PrintCover);
}

Selectable& ManualHoldable::ShownViewButton() const {
    return ViewButton->Owner().IsActiveSelf() ? *ViewButton : *ViewManualButton;
}

bool ManualHoldable::IsHeld() const {
    return NeedComponent<FloatingHoldable>().IsHeld();
}

void ManualHoldable::PrintCover() {
    Localization::UpdateManualTextureAssets();
    if (const auto page = engine::Localizer::FindTexture("Manual/texture_page1"))
        CoverPicture->OwnMaterial().Texture = engine::StreamedPictures::LoadPreview(*page);
}

bool ManualHoldable::OpenCover() {
    NeedComponent<engine::Animator>().SetBool("IsOpen", true);
    Title->TypeText(CoverOpenTime);
    return true;
}

void ManualHoldable::CloseCover() {
    Title->Cancel();
    NeedComponent<engine::Animator>().SetBool("IsOpen", false);
}

}  // namespace game
