#include "core/interaction/HoldableTarget.h"

#include "engine/Engine.h"
#include "engine/log/Console.h"
#include "input/QvInputManager.h"

namespace game {

ENGINE_REGISTER(HoldableTarget);

void HoldableTarget::OnStarted() {
    RecordPose();
    Initialize();
}

void HoldableTarget::RecordPose() {
    if (std::exchange(isPoseRecorded, true)) return;
    originalEulerAngles = engine::EulerAngles(Owner().Rotation());
    originalPosition = Owner().LocalPosition();
}

void HoldableTarget::Initialize() {
    if (!QvInputManager::Instance || std::exchange(isInitialized, true)) return;
    QvInputManager::Instance->OnControlTypeChanged.Add(this, &HoldableTarget::OnControlTypeChanged);
    OnControlTypeChanged();
}

void HoldableTarget::OnControlTypeChanged() {
    RecordPose();
    const ControlType type = QvInputManager::CurrentControlType();
    if (type == ControlType::Touch) {
        if (Settings)
            Owner().SetLocalPosition(originalPosition + Settings->PositionOffset);
        else
            engine::Console::Log(fmt::format("HoldableTarget: {0} doesn't have Settings assigned.", Name()));
    } else if (type == ControlType::ThreeDOF) {
        Owner().SetRotation(engine::Euler(ThreeDOFEulerX, originalEulerAngles.y, originalEulerAngles.z));
        Owner().SetLocalPosition(originalPosition + engine::UP * ThreeDOFPositionYOffset);
    } else {
        Owner().SetRotation(engine::Euler(originalEulerAngles));
        Owner().SetLocalPosition(originalPosition);
    }
}

}  // namespace game
