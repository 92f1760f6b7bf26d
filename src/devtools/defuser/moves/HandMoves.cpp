#include "devtools/defuser/moves/HandMoves.h"

#include "core/BombComponent.h"
#include "core/generation/BombFace.h"
#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/Selectable.h"
#include "devtools/defuser/Attempts.h"
#include "devtools/defuser/moves/Wearing.h"
#include "engine/time/Time.h"
#include "input/PlayerController.h"
#include "input/QvInputManager.h"
#include "input/hands/MotionControls.h"
#include "input/hands/QvTrackedController.h"
#include "menus/dossier/MainMenu.h"
#include "menus/dossier/MenuPage.h"

namespace game {
namespace {

using engine::ControllerButton;
using engine::Side;
using engine::Task;
using engine::TrackedPose;
using engine::Vec3;

constexpr float CARRY_METRES_A_SECOND = 1.5f, CARRY_DEGREES_A_SECOND = 360;
/// From the eyes. The held thing is clear of the table however it is turned.
constexpr Vec3 HELD_FROM_EYES{0, -0.05f, 0.5f}, RIGHT_HAND_FROM_EYES{0.2f, -0.25f, 0.1f};
constexpr Vec3 BESIDE_THE_CHAIR{-0.6f, -0.3f, -0.2f};
/// Above its place, where a thing is turned, and from where it is dropped.
constexpr float TURNING_HEIGHT = 0.3f, DROPPING_HEIGHT = 0.005f;

QvTrackedController& TrackedHand(Side side) {
    return *QvInputManager::Instance->MotionControls->Controllers.at(static_cast<int>(side));
}

Vec3 FromEyes(Vec3 offset) {
    return WornHeadset().FedHeadInWorld().Position + offset;
}

Task FeedButton(Side side, ControllerButton button, bool down) {
    WornHeadset().FedHand(side).Set(button, down);
    co_await engine::EndOfFrame();
}

Task FeedGrab(bool down, Side side = Side::Left) {
    const bool isSingle = TrackedHand(side).UseSingleTriggerForGrabbingAndInteracting;
    return FeedButton(side, isSingle ? ControllerButton::Trigger : ControllerButton::Grip, down);
}

/// What was put into the hand is held without the button, and only its release lets go.
Task OpenHand(Side side) {
    co_await FeedGrab(true, side);
    co_await FeedGrab(false, side);
}

/// Thrown so far, or fallen so deep, that it is better left to come back by itself.
bool IsLost(const FloatingHoldable& thing) {
    constexpr float FARTHEST_FETCH = 2, DEEPEST_FETCH = 0.5f;
    const Vec3 drift = thing.Owner().Position() - thing.OrigPosition;
    return thing.AutoReset && (glm::length(drift) > FARTHEST_FETCH || drift.y < -DEEPEST_FETCH);
}

/// By the buttons that do nothing else, on either family's controllers.
Task TakeTheLaser() {
    for (const bool down : {true, false}) {
        WornHeadset().FedHand(Side::Right).Set(ControllerButton::Two, down);
        co_await FeedButton(Side::Right, ControllerButton::PadClick, down);
    }
}

/// It is thin enough to slide under the other things.
Task CallTheDossier() {
    co_await FeedGrab(false);
    WornHeadset().FeedHand(Side::Left, {FromEyes(HELD_FROM_EYES)});
    for (const bool down : {false, true, false}) co_await FeedButton(Side::Left, ControllerButton::Menu, down);
}

/// The way back from the page at which a dossier is open. None on its first page, and for any other thing.
Selectable* BackEntryOf(const FloatingHoldable* held) {
    const MainMenu* dossier = held ? held->GetComponent<MainMenu>() : nullptr;
    const MenuPage* page = dossier ? dossier->CurrentPage() : nullptr;
    if (!page || page == dossier->Page(dossier->PageToShowOnPickup)) return nullptr;
    return &engine::Ptr(page->Owner().Find("Back"))->NeedComponent<Selectable>();
}

bool IsModule(const Selectable* node) {
    return node && node->GetComponent<BombComponent>();
}

}  // namespace

HandMoves::~HandMoves() {
    if (auto* headset = engine::SimulatedHeadset::Current())
        headset->FedHand(Side::Right).Set(ControllerButton::Trigger, false);
}

FloatingHoldable* HandMoves::Held() const {
    const engine::GameObject* held = TrackedHand(Side::Left).CurrentlyGrabbedObject();
    return held ? held->GetComponent<FloatingHoldable>() : nullptr;
}

bool HandMoves::IsAtHand(const Selectable* node) const {
    if (!node || !node->IsActiveAndEnabled() || !QvInputManager::Instance->RootSelectable()) return false;
    if (node->GetComponent<FloatingHoldable>()) return !Held();
    const auto* thing = node->GetComponentInParent<FloatingHoldable>();
    // What no hand can take, the results' binder, may lie on the table.
    return thing == Held() || (thing && thing->IgnoreMotionControls);
}

Selectable* HandMoves::Selection() const {
    if (IsAtHand(aimedAt)) return aimedAt;
    // A page may have turned, or a panel slid away.
    if (aimedAt && IsModule(aimedAt->Parent) && IsAtHand(aimedAt->Parent)) return aimedAt->Parent->GetCurrentChild();
    const FloatingHoldable* held = Held();
    Selectable* face = held ? held->GetFaceSelectable(spin == 180 ? FaceEnum::Rear : FaceEnum::Front) : nullptr;
    if (!face) return DefuserMoves::Selection();
    return face->IsLeafNode() ? face : face->GetCurrentChild();
}

Selectable* HandMoves::Grid() const {
    const Selectable* selection = Selection();
    return selection ? selection->Parent.Get() : nullptr;
}

bool HandMoves::IsWithinReach(const Selectable& target) const {
    return IsAtHand(&target) && (IsModule(&target) || target.IsSelectableAreaActive());
}

Task HandMoves::AimAt(const Selectable& target) {
    aimedAt = target.GetComponent<Selectable>();
    co_return;
}

Task HandMoves::Select() {
    const engine::Ptr target = Selection();
    if (IsModule(target)) {
        aimedAt = target->GetCurrentChild();
    } else if (target && target->GetComponent<FloatingHoldable>()) {
        co_await Take(target);
    } else {
        co_await TouchAndPress(target);
        co_await ReleaseHeldSelection();
    }
}

Task HandMoves::Continue() {
    co_await FeedButton(Side::Right, ControllerButton::Trigger, true);
    co_await ReleaseHeldSelection();
}

Task HandMoves::SelectAndHold() {
    if (!WornHeadset().FedHand(Side::Right).IsHeld(ControllerButton::Trigger)) co_await TouchAndPress(Selection());
    co_await engine::EndOfFrame();
}

Task HandMoves::ReleaseHeldSelection() {
    return FeedButton(Side::Right, ControllerButton::Trigger, false);
}

Task HandMoves::TouchAndPress(engine::Ptr<Selectable> target) {
    const QvTrackedController& hand = TrackedHand(Side::Right);
    if (hand.IsGrabbingObject()) co_await OpenHand(Side::Right);
    const bool isInMenu = hand.ControllerTip->TipMode() == TrackedControllerTip::TipModeEnum::Laser;
    if (isInMenu && !hand.IsLaserController()) co_await TakeTheLaser();

    Attempts attempts("touch " + (target ? target->Owner().Path() : "nothing"));
    for (std::size_t tried = 0; target && attempts.Next(); ++tried) {
        if (target->IsSelectableAreaActive()) {
            const std::vector<Vec3> points = PointsToAimAt(*target);
            const Vec3 point = points[tried % points.size()], elbow = FromEyes(RIGHT_HAND_FROM_EYES);
            WornHeadset().FeedHand(Side::Right, {isInMenu ? elbow : point, engine::LookRotation(point - elbow)});
        }
        co_await engine::EndOfFrame();
        if (!target || hand.CurrentSelectable() != target) continue;
        logger.Debug("Press: {0}", target->Name());
        co_await FeedButton(Side::Right, ControllerButton::Trigger, true);
        co_return;
    }
}

// By its left edge, or by the next one where no part is in the way of a single trigger.
Task HandMoves::Take(engine::Ptr<Selectable> thing) {
    co_await FeedGrab(false);
    if (TrackedHand(Side::Right).IsGrabbingObject()) co_await OpenHand(Side::Right);
    if (!thing || IsLost(thing->NeedComponent<FloatingHoldable>())) co_return;
    const engine::Bounds box = thing->Highlight->HitBounds();
    const auto isInHand = [&] { return thing && Held() && &Held()->Owner() == &thing->Owner(); };
    static constexpr Vec3 EDGES[] = {{-0.5f, 0, 0}, {0, 0, 0.5f}, {0.5f, 0, 0}, {0, 0, -0.5f}};
    for (std::size_t tried = 0; thing && tried < 2 * std::size(EDGES); ++tried) {
        const Vec3 edge =
            thing->Highlight->Owner().TransformPoint(box.Center + box.Size * EDGES[tried % std::size(EDGES)]);
        WornHeadset().FeedHand(Side::Left, {edge, engine::Euler(40, 0, 0)});
        co_await engine::EndOfFrame();
        co_await FeedGrab(true);
        // Another thing may be nearer to one edge. If it is at all of them, it has to go first.
        if (isInHand() || (Held() && tried >= std::size(EDGES))) break;
        co_await FeedGrab(false);
    }
    if (thing && thing->GetComponent<MainMenu>() && Held() && !isInHand()) co_await CallTheDossier();
    if (!Held()) co_return;
    aimedAt = nullptr;
    spin = 0;
    const bool isInTheWay = !isInHand();
    const TrackedPose lifted{Held()->Owner().Position() + engine::UP * TURNING_HEIGHT, Held()->Owner().Rotation()};
    co_await Carry(lifted);
    if (isInTheWay)
        co_await DropOnFloor();
    else
        co_await HoldUp();
}

// Put back to its place, it might push under the wanted thing again. From the floor it comes back in a while.
Task HandMoves::DropOnFloor() {
    co_await Carry({FromEyes(BESIDE_THE_CHAIR)});
    co_await OpenHand(Side::Left);
}

Task HandMoves::HoldUp() {
    return Carry({FromEyes(HELD_FROM_EYES), engine::Euler(-90, 0, 0) * engine::AngleAxis(spin, engine::FORWARD)});
}

Task HandMoves::PutBack() {
    if (!Held()) co_return;
    const TrackedPose place{Held()->OrigPosition, Held()->OrigRotation};
    for (const float height : {TURNING_HEIGHT, DROPPING_HEIGHT}) {
        if (!Held() || IsLost(*Held())) break;
        const TrackedPose above{place.Position + engine::UP * height, place.Rotation};
        co_await Carry(above);
    }
    co_await OpenHand(Side::Left);
}

Task HandMoves::Carry(TrackedPose goal) {
    if (!Held()) co_return;
    const TrackedPose start{Held()->Owner().Position(), Held()->Owner().Rotation()};
    const TrackedPose grip = start.Inverse() * WornHeadset().FedHandInWorld(Side::Left);
    const float seconds = std::max(glm::distance(start.Position, goal.Position) / CARRY_METRES_A_SECOND,
                                   engine::Angle(start.Rotation, goal.Rotation) / CARRY_DEGREES_A_SECOND);
    for (float time = 0; Held() && time < seconds;) {
        time += engine::Time::Delta();
        const float share = engine::SmoothStep(0, 1, engine::Clamp01(time / seconds));
        const TrackedPose pose{engine::Lerp(start.Position, goal.Position, share),
                               engine::Slerp(start.Rotation, goal.Rotation, share)};
        WornHeadset().FeedHand(Side::Left, pose * grip);
        co_await engine::EndOfFrame();
    }
    co_await engine::EndOfFrame();  // the thing follows the hand a frame later
}

Task HandMoves::LetGo() {
    Selectable* grid = Grid();
    if (IsModule(grid)) {
        aimedAt = grid;
    } else if (Selectable* back = BackEntryOf(Held())) {
        co_await TouchAndPress(back);
        co_await ReleaseHeldSelection();
    } else {
        co_await PutBack();
        co_await engine::EndOfFrame();
    }
}

Task HandMoves::Rotate(Direction direction) {
    spin = engine::Repeat(spin + (direction == Direction::Left ? 90 : -90), 360);
    aimedAt = nullptr;
    return HoldUp();
}

Task HandMoves::ChangeToFace(const BombFace& targetFace) {
    spin = Held() && Held()->GetFaceSelectable(FaceEnum::Rear) == targetFace.GetComponent<Selectable>() ? 180 : 0;
    aimedAt = nullptr;
    return HoldUp();
}

}  // namespace game
