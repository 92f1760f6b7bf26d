#include "core/interaction/InteractionHint.h"

#include "core/interaction/SelectableManager.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/render/assets/Material.h"
#include "flow/visuals/Scanline.h"
#include "input/QvInputManager.h"
#include "platform/AbstractPlatformUtil.h"
#include "progress/PlayerSettingsManager.h"

namespace game {

ENGINE_REGISTER(InteractionHint);

InteractionHint& InteractionHint::Instance() {
    static engine::Ptr<InteractionHint> instance;
    if (!instance) instance = &engine::GameObject::Create("InteractionHint").AddComponent<InteractionHint>();
    return *instance;
}

float InteractionHint::ScanlineOffset() {
    return engine::Material::ScanlineOffset;
}

void InteractionHint::SetScanlineOffset(float offset) {
    engine::Material::ScanlineOffset = offset;
    Scanline::SetOffset(offset);
}

void InteractionHint::OnCreated() {
    engine::World::KeepAcrossScenes(Owner());
    engine::Material::ScanlineHeight = SCANLINE_HEIGHT;
    SetScanlineOffset(0);
}

void InteractionHint::StartHint() {
    if (!hintsEnabled || QvInputManager::CurrentControlType() != ControlType::Touch) return;
    if (AbstractPlatformUtil::Instance().IsVRMode() || !PlayerSettingsManager::Instance().PlayerSettings().ShowScanline)
        return;
    PlayHintOnce();
    const QvInputManager* input = QvInputManager::Instance;
    isLooping = input && input->RootSelectable() == input->SelectableManager->GetCurrentParent();
}

void InteractionHint::StopHint() {
    StopHintRoutine();
    isLooping = false;
}

void InteractionHint::OnStep() {
    if (!isLooping) return;
    timeSinceHint += engine::Time::Delta();
    if (!engine::Input::Touches().empty() || engine::Input::IsHeld(engine::MouseButton::Left))
        timeSinceHint = 0;
    else if (timeSinceHint > HINT_INTERVAL)
        PlayHintOnce();
}

void InteractionHint::PlayHintOnce() {
    StopHintRoutine();
    timeSinceHint = 0;
    sweep = StartTask(Sweep());
}

void InteractionHint::StopHintRoutine() {
    sweep.Stop();
    SetScanlineOffset(0);
}

engine::Task InteractionHint::Sweep() {
    co_await engine::Seconds(HINT_DELAY);
    for (float offset = 0; offset < 1;) {
        offset += engine::Time::Delta() / HINT_TIME;
        SetScanlineOffset(offset);
        co_await engine::NextFrame();
    }
    SetScanlineOffset(0);
}

}  // namespace game
