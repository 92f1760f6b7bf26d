#include "menus/widgets/AnimatedPanel.h"

#include "engine/Engine.h"

namespace game {

ENGINE_REGISTER(AnimatedPanel);

void AnimatedPanel::OnCreated() {
    children = Fadeable::AllIn(Owner(), engine::Search::ActiveOnly);
    for (const Fadeable& child : children) child.SetAlpha(0);
}

void AnimatedPanel::MoveToPosition(float rotation, float opacity) {
    Cleanup();
    const auto turnStep = [this](float degrees) {
        rotationValue = degrees;
        Owner().SetLocalEulerAngles({PanelStartEuler.x, degrees, PanelStartEuler.z});
    };
    turn = engine::Tween::Value(*this, rotationValue, rotation, TweenDuration, turnStep).Eased(RotationTweenType);

    AlphaChange change;
    for (const Fadeable& child : children) change.Add(child, child.Alpha(), opacity);
    const auto fadeStep = [this, change](float progress) {
        if (!paused) change(progress);
    };
    fade = engine::Tween::Value(*this, 0, 1, TweenDuration, fadeStep).Eased(OpacityTweenType);
}

void AnimatedPanel::Pause() {
    paused = true;
    turn.Pause();
    fade.Pause();
}

void AnimatedPanel::Resume() {
    paused = false;
    turn.Resume();
    fade.Resume();
}

void AnimatedPanel::Cleanup() {
    turn.Cancel();
    fade.Cancel();
}

}  // namespace game
