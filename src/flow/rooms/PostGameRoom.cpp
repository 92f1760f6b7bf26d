#include "flow/rooms/PostGameRoom.h"

#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/HoldableTarget.h"
#include "core/interaction/SelectableManager.h"
#include "engine/Engine.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Rigidbody.h"
#include "engine/scene/PrototypeCheck.h"
#include "flow/lighting/LightmapRoom.h"
#include "input/QvInputManager.h"
#include "manual/binder/BombBinder.h"
#include "platform/Util.h"
#include "progress/RecordManager.h"
#include "progress/tournaments/TournamentManager.h"

namespace game {
namespace {

/// Seconds until a binder that has fallen is back in the hand.
constexpr float BINDER_RESET_DELAY = 0.1f;

void ForceIntoHand(engine::GameObject& object) {
    if (AbstractControls* hands = QvInputManager::Instance->Scheme(ControlType::Motion))
        hands->ForceGrab(object, /*allowRelease=*/false);
}

/// No hand can pick the binder up, so one that is knocked on to the table would lie there for good.
engine::Task KeepInHand(engine::GameObject& binder) {
    constexpr float SECONDS_BETWEEN_LOOKS = 1;
    for (;;) {
        ForceIntoHand(binder);
        co_await engine::Seconds(SECONDS_BETWEEN_LOOKS);
    }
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
    FloatingHoldable& holdable = *BombBinder->GetComponent<FloatingHoldable>();
    holdable.IgnoreMotionControls = true;
    holdable.ReturnToPositionTime = BombBinderDropDuration;
    holdable.PickupTime = BombBinderPickupDuration;
    if (QvInputManager::CurrentControlType() == ControlType::Touch) holdable.HoldableTarget = BombBinderHoldableTarget;
    FloorLight->SetActive(true);
}

void PostGameRoom::ShowResult(ResultPage::OnDismissEvent onDismiss) {
    const GameRecord& record = *RecordManager::Instance().GetCurrentRecord();
    const engine::Ptr lights = GetComponent<LightmapRoom>();
    if (record.Result == GameResultEnum::Defused)
        lights->SetConfig(lights->DefaultLightingConfig);
    else
        lights->SetConfig(LIGHTS_EXPLODED_NAME, /*isOverride=*/false);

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
    FloatingHoldable& holdable = *BombBinder->GetComponent<FloatingHoldable>();
    if (QvInputManager::IsMotionControlMode())
        keepingInHand = StartTask(KeepInHand(BombBinder->Owner()));
    else
        QvInputManager::Instance->SelectableManager->Hold(&holdable);
    SetReading(true);
    holdable.autoResetDelay = BINDER_RESET_DELAY;
    holdable.OnReset.Add(this, [this] { ForceIntoHand(BombBinder->Owner()); });
}

void PostGameRoom::PutBinderDown() {
    FloatingHoldable& holdable = *BombBinder->GetComponent<FloatingHoldable>();
    keepingInHand.Stop();
    holdable.OrigPosition = BombBinderDropPosition->Position();
    holdable.OrigRotation = BombBinderDropPosition->Rotation();
    QvInputManager::Instance->LetGo();
    SetReading(false);
    if (QvInputManager::IsMotionControlMode()) BombBinder->GetComponent<engine::Rigidbody>()->IsKinematic = true;
    StartTask(Util::PerformDelegateAfterDelayRoutine(BombBinderCloseDelay, [this] {
        bombBinderOpeningRoutine.Stop();
        BombBinder->CloseCover();
    }));
}

void PostGameRoom::SetReading(bool isReading) const {
    CameraAnimator->GetComponent<engine::Animator>()->SetBool("IsReading", isReading);
}

}  // namespace game
