#include "input/hands/TrackedControllerTip.h"

#include "core/interaction/Highlightable.h"
#include "engine/Engine.h"
#include "engine/animation/Animator.h"
#include "engine/render/Renderer.h"
#include "input/gaze/LaserPointer.h"
#include "input/hands/QvTrackedController.h"

namespace game {

ENGINE_REGISTER(TrackedControllerTip);

void TrackedControllerTip::SetTipMode(TipModeEnum mode) {
    tipMode = mode;
    Show();
}

void TrackedControllerTip::ChangeTipState(TipStateEnum state) {
    if (tipMode == TipModeEnum::Sphere && std::exchange(currentTipState, state) != state) Show();
}

void TrackedControllerTip::Show() const {
    if (!IsActiveAndEnabled()) return;
    using enum TipStateEnum;
    const TipStateEnum state = tipMode == TipModeEnum::Sphere ? currentTipState : Hidden;
    ShowLaser();
    TipRenderer->SetEnabled(state != Hidden);
    Animator->Play(state == Interactive                       ? "InteractionHighlight"
                   : state == Selectable || state == Holdable ? "SelectionHighlight"
                                                              : "Idle");
    using Kind = Highlightable::HighlightTypeEnum;
    TipRenderer->NeedComponent<Highlightable>().On(state == Selectable || state == Interactive,
                                                   state == Interactive ? Kind::Interaction : Kind::Selection);
}

void TrackedControllerTip::ShowLaser() const {
    LaserPointer->Owner().SetActive(tipMode == TipModeEnum::Laser && TrackedController->IsLaserController());
}

}  // namespace game
