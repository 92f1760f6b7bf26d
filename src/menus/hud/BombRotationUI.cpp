#include "menus/hud/BombRotationUI.h"

#include "core/interaction/SelectableManager.h"
#include "engine/Engine.h"
#include "engine/audio/Audio.h"
#include "engine/ui/RectTransform.h"
#include "input/QvInputManager.h"
#include "input/pointer/TouchControls.h"
#include "progress/PlayerSettingsManager.h"

namespace game {

namespace {

/// Within this many degrees of edge-on, a side faces the player.
constexpr float SIDE_TOLERANCE = 10;

const SelectableManager* Selection() {
    return QvInputManager::Instance ? QvInputManager::Instance->SelectableManager.Get() : nullptr;
}

void UpdateButtonPosition(const engine::Button& arrow, ButtonPosition& place) {
    if (!place.IsDirty) return;
    place.IsDirty = false;
    arrow.Owner().GetOrAddComponent<engine::RectTransform>().Position = place.Position();
}

}  // namespace

ENGINE_REGISTER(BombRotationUI);

void BombRotationUI::OnEnabled() {
    if (const SelectableManager* selection = Selection()) {
        HandlePitchChanged(selection->GetHeldObjectTiltEulerAngles().x);
        HandleYawChanged(selection->GetZSpin());
    }
    HandleStateChanged();
}

void BombRotationUI::OnStarted() {
    Connect(*UpArrow, OnUp, OnUp);
    Connect(*DownArrow, OnDown, OnDown);
    Connect(*LeftArrow, OnLeft, OnRight);
    Connect(*RightArrow, OnRight, OnLeft);
    Connect(*RollLeftArrow, OnRollLeft, OnRollRight);
    Connect(*RollRightArrow, OnRollRight, OnRollLeft);
}

void BombRotationUI::Connect(engine::Button& arrow, const Request& usually, const Request& fromBelow) {
    arrow.OnClick.Add(this, [this, &usually, &fromBelow] {
        if (!usually || !fromBelow) return;
        engine::Audio::Play("selectiontick");
        (pitchState == PitchState::Bottom ? fromBelow : usually)();
    });
}

void BombRotationUI::ConnectTo(TouchControls& touch) {
    OnUp.Add(&touch, &TouchControls::HandleRotateUpPressed);
    OnDown.Add(&touch, &TouchControls::HandleRotateDownPressed);
    OnLeft.Add(&touch, &TouchControls::HandleRotateLeftPressed);
    OnRight.Add(&touch, &TouchControls::HandleRotateRightPressed);
    OnRollLeft.Add(&touch, &TouchControls::HandleRollLeftPressed);
    OnRollRight.Add(&touch, &TouchControls::HandleRollRightPressed);

    SelectableManager* selection = QvInputManager::Instance->SelectableManager;
    selection->OnHeldObjectTiltChangedExternally.Add(this, [this, selection](engine::Vec3 tilt) {
        HandlePitchChanged(tilt.x);
        HandleYawChanged(selection->GetZSpin());
    });
}

void BombRotationUI::HandlePitchChanged(float pitch) {
    if (IsFadingOrFadedOut()) return;
    if (Selection() && Selection()->StartedOnBackFace()) pitch = -pitch;
    pitchState = PitchState::Middle;
    if (std::abs(pitch) > PITCH_STATE_THRESHOLD) pitchState = pitch > 0 ? PitchState::Bottom : PitchState::Top;
    HandleStateChanged();
}

void BombRotationUI::HandleYawChanged(float yaw) {
    if (IsFadingOrFadedOut()) return;
    const bool isSide = std::abs(yaw - 90) < SIDE_TOLERANCE || std::abs(yaw - 270) < SIDE_TOLERANCE;
    yawState = isSide ? YawState::Side : YawState::Face;
    HandleStateChanged();
}

void BombRotationUI::HandleStateChanged() {
    const bool isWanted = PlayerSettingsManager::Instance().PlayerSettings().ShowRotationUI;
    const auto show = [isWanted](const engine::Button& arrow, bool shown) {
        arrow.Owner().SetActive(isWanted && shown);
    };
    show(*UpArrow, pitchState != PitchState::Bottom && yawState != YawState::Side);
    show(*DownArrow, pitchState != PitchState::Top && yawState != YawState::Side);
    show(*LeftArrow, pitchState == PitchState::Middle);
    show(*RightArrow, pitchState == PitchState::Middle);
    show(*RollLeftArrow, pitchState != PitchState::Middle);
    show(*RollRightArrow, pitchState != PitchState::Middle);
}

void BombRotationUI::SetButtonPositions(RotationButtonPositions& data) {
    UpdateButtonPosition(*UpArrow, data.Up);
    UpdateButtonPosition(*DownArrow, data.Down);
    UpdateButtonPosition(*LeftArrow, data.Left);
    UpdateButtonPosition(*RightArrow, data.Right);
    UpdateButtonPosition(*RollLeftArrow, data.RollLeft);
    UpdateButtonPosition(*RollRightArrow, data.RollRight);
}

}  // namespace game
