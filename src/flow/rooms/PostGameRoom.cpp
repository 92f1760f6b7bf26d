#include "flow/rooms/PostGameRoom.h"

#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/HoldableTarget.h"
#include "core/interaction/SelectableManager.h"
#include "engine/Engine.h"
#include "engine/animation/Animator.h"
#include "engine/physics/FixedJoint.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/PrototypeCheck.h"
#include "flow/lighting/LightmapRoom.h"
#include "input/QvInputManager.h"
#include "input/hands/MotionControls.h"
#include "input/hands/QvTrackedController.h"
#include "manual/binder/BombBinder.h"
#include "platform/Util.h"
#include "progress/RecordManager.h"
#include "progress/tournaments/TournamentManager.h"

namespace game {
namespace {

/// Metres above the table at which the left hand has left the lap, and below which it is there again.
constexpr float OUT_OF_LAP = 0.15f, IN_LAP = 0.1f;

/// Seconds. After a blast the binder rises and opens before anything can be seen, and hides nothing of the wreck.
constexpr float PICKUP_IN_THE_DARK = 0.4f;

/// The left hand holds what the right one presses. Lower than this, it would hold it where the table hides it.
bool CanHoldAndPress(const MotionControls& hands, float lowestHold) {
    return std::ranges::all_of(hands.Controllers, [lowestHold](const auto& hand) {
        const bool isTooLow = hand->Side() == engine::Side::Left && hand->Owner().Position().y < lowestHold;
        return hand->IsConnected() && !isTooLow;
    });
}

}  // namespace

ENGINE_REGISTER(PostGameRoom);

const bool CHECKS_POST_GAME_ROOM = engine::RegisterPrototypeCheck([](const engine::GameObject& object) {
    if (const auto* room = object.GetComponent<PostGameRoom>())
        engine::RequireReference(room->CameraAnimator, "PostGameRoom", "CameraAnimator");
});

void PostGameRoom::OnCreated() {
    BombBinder = &engine::Instantiate(*BombBinderTemplate, BombBinderSpawnPosition->Position(),
                                      BombBinderSpawnPosition->Rotation(), &Owner());
    BombBinder->CloseOnLetGo = false;
    FloatingHoldable& holdable = BombBinder->NeedComponent<FloatingHoldable>();
    holdable.IgnoreMotionControls = true;
    holdable.ReturnToPositionTime = BombBinderDropDuration;
    holdable.PickupTime = BombBinderPickupDuration;
    if (QvInputManager::CurrentControlType() == ControlType::Touch) holdable.HoldableTarget = BombBinderHoldableTarget;
    FloorLight->SetActive(true);
}

void PostGameRoom::ShowResult(ResultPage::OnDismissEvent onDismiss) {
    const GameRecord& record = *RecordManager::Instance().GetCurrentRecord();
    LightmapRoom& lights = NeedComponent<LightmapRoom>();
    if (record.Result == GameResultEnum::Defused) {
        lights.SetConfig(lights.DefaultLightingConfig);
    } else {
        lights.SetConfig(LIGHTS_EXPLODED_NAME, /*isOverride=*/false);
        BombBinder->NeedComponent<FloatingHoldable>().PickupTime = PICKUP_IN_THE_DARK;
        BombBinderOpenDelay = 0;
        CameraAnimator->NeedComponent<engine::Animator>().SetBool("IsWrecked", true);
    }

    ShowPageOf(record, [this, onDismiss = std::move(onDismiss)](ResultPage::UserAction action) {
        PutBinderDown();
        if (onDismiss) onDismiss(action);
    });
    bombBinderOpeningRoutine =
        StartTask(Util::PerformDelegateAfterDelayRoutine(BombBinderOpenDelay, [this] { BombBinder->OpenCover(); }));
    HandBinderToPlayer();
}

void PostGameRoom::ShowPageOf(const GameRecord& record, ResultPage::OnDismissEvent onDismiss) const {
    const bool isDefused = record.Result == GameResultEnum::Defused;
    if (TournamentManager::Instance().IsRunningTournament())
        BombBinder->ShowResultTournamentPage(std::move(onDismiss));
    else if (record.FreeplaySettings && isDefused)
        BombBinder->ShowResultFreeplayDefused(std::move(onDismiss));
    else if (record.FreeplaySettings)
        BombBinder->ShowResultFreeplayExploded(std::move(onDismiss));
    else if (isDefused)
        BombBinder->ShowResultDefused(std::move(onDismiss));
    else
        BombBinder->ShowResultExploded(std::move(onDismiss));
}

void PostGameRoom::HandBinderToPlayer() {
    if (QvInputManager::IsMotionControlMode())
        keepingWithinReach = StartTask(KeepBinderWithinReach());
    else
        QvInputManager::Instance->SelectableManager->Hold(&BombBinder->NeedComponent<FloatingHoldable>());
    SetReading(true);
}

engine::Task PostGameRoom::KeepBinderWithinReach() {
    MotionControls& hands = *QvInputManager::Instance->MotionControls;
    FloatingHoldable& holdable = BombBinder->NeedComponent<FloatingHoldable>();
    for (;;) {
        const bool isHeld = BombBinder->GetComponent<engine::FixedJoint>();
        const bool canBeHeld = CanHoldAndPress(hands, holdable.OrigPosition.y + (isHeld ? IN_LAP : OUT_OF_LAP));
        if (canBeHeld && !isHeld) hands.ForceGrab(BombBinder->Owner(), /*allowRelease=*/false);
        if (isHeld && !canBeHeld) {
            TakeBinderFromPlayer();
            holdable.Reset();
        }
        co_await engine::NextFrame();
    }
}

void PostGameRoom::TakeBinderFromPlayer() {
    QvInputManager::Instance->LetGo();
    if (QvInputManager::IsMotionControlMode()) BombBinder->NeedComponent<engine::Rigidbody>().IsKinematic = true;
}

void PostGameRoom::PutBinderDown() {
    FloatingHoldable& holdable = BombBinder->NeedComponent<FloatingHoldable>();
    keepingWithinReach.Stop();
    holdable.OrigPosition = BombBinderDropPosition->Position();
    holdable.OrigRotation = BombBinderDropPosition->Rotation();
    TakeBinderFromPlayer();
    SetReading(false);
    StartTask(Util::PerformDelegateAfterDelayRoutine(BombBinderCloseDelay, [this] {
        bombBinderOpeningRoutine.Stop();
        BombBinder->CloseCover();
    }));
}

void PostGameRoom::SetReading(bool isReading) const {
    CameraAnimator->NeedComponent<engine::Animator>().SetBool("IsReading", isReading);
}

}  // namespace game
