#include "menus/hud/NonVRHUD.h"

#include "engine/Engine.h"

namespace game {

ENGINE_REGISTER(NonVRHUD);

void NonVRHUD::OnStarted() {
    for (ChildTransparency* part : {TopBar, TopArrow, BottomBar, BottomArrow, LeftBar, LeftArrow, RightBar, RightArrow})
        if (part) part->SetVisibility(0);
}

void NonVRHUD::OnLateStep() {
    if (paused) return;
    FadeTo(TopBar, TopBarValue);
    FadeTo(TopArrow, TopArrowValue);
    FadeTo(BottomBar, BottomBarValue);
    FadeTo(BottomArrow, BottomArrowValue);
    FadeTo(LeftBar, LeftBarValue);
    FadeTo(LeftArrow, LeftArrowValue);
    FadeTo(RightBar, RightBarValue);
    FadeTo(RightArrow, RightArrowValue);
}

void NonVRHUD::FadeTo(ChildTransparency* part, float target) const {
    if (!part || part->Transparency() == target) return;
    const float seconds = target > part->Transparency() ? FadeInDuration : FadeOutDuration;
    part->SetVisibility(engine::MoveTowards(part->Transparency(), target, engine::Time::Delta() / seconds));
}

}  // namespace game
