#include "input/headsets/DeskHands.h"

#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/Layers.h"
#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableArea.h"
#include "engine/Engine.h"
#include "engine/headset/SimulatedHeadset.h"
#include "engine/headset/TrackingSpace.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/physics/FixedJoint.h"
#include "engine/physics/Physics.h"
#include "engine/physics/Rigidbody.h"
#include "input/AbstractVRDevice.h"
#include "input/Approach.h"
#include "input/headsets/DeskControls.h"
#include "menus/widgets/SpreadCentring.h"

namespace game {
namespace {

using engine::ControllerButton;
using engine::Input;
using engine::Key;
using engine::MouseButton;
using engine::Side;
using engine::TrackedPose;
using engine::Vec3;

constexpr Vec3 RIGHT_ELBOW{0.25f, -0.3f, 0.1f}, LEFT_HAND_AT_REST{-0.24f, -0.3f, 0.32f};
/// From the elbow. It is longer than a real arm, since nobody can walk or lean here.
constexpr float ARM_LENGTH = 2.2f;
/// With nothing to touch, the hand only points.
constexpr float BENT_ARM_LENGTH = 0.45f;
/// A laser must begin outside what it is to hit.
constexpr float TIP_GAP = 0.002f;
constexpr float GRAB_DEPTH = 0.005f;
constexpr float METRES_A_NOTCH = 0.04f, NEAREST_HOLD = 0.25f, FARTHEST_HOLD = 1.2f, SHARE_OF_FOCUS_DISTANCE = 0.85f;
constexpr float HELD_DEGREES_A_PIXEL = 0.4f, HELD_DEGREES_A_SECOND = 120;
/// A grip breaks when it is jerked.
constexpr float CARRY_SPEED = 8, FASTEST_CARRY = 1.5f;
constexpr float LONGEST_WAY = 2;
/// A thing that is turned lower than this above its place, or further than this below the eyes, knocks on the table.
constexpr float CLEAR_OF_TABLE = 0.26f, LOWEST_HOLD = 0.14f;

engine::SimulatedHeadset& Wearer() {
    return *engine::SimulatedHeadset::Current();
}

ControllerButton GrabButton() {
    const bool hasOneTrigger = AbstractVRDevice::GetCurrentDeviceType() == AbstractVRDevice::VRDeviceType::OpenVR;
    return hasOneTrigger ? ControllerButton::Trigger : ControllerButton::Grip;
}

TrackedPose WorldPoseOf(const engine::GameObject& object) {
    return {object.Position(), object.Rotation()};
}

/// Its hit area, or nothing.
const engine::Collider* ShapeOf(const FloatingHoldable& thing) {
    const Selectable* selectable = thing.GetComponent<Selectable>();
    const SelectableArea* area = selectable ? selectable->SelectableArea.Get() : nullptr;
    return area && !area->Colliders.empty() ? area->Colliders.front().Get() : nullptr;
}

engine::Bounds BoxOf(const FloatingHoldable& thing) {
    const engine::Collider* shape = ShapeOf(thing);
    return shape ? shape->WorldBounds() : engine::Bounds{thing.Owner().Position()};
}

/// From the middle of what is seen to the middle of the box: an open book has a page to the left of that.
Vec3 OffCentre(const FloatingHoldable& thing) {
    const auto* book = thing.Owner().GetComponentInChildren<SpreadCentring>();
    return engine::RIGHT * (book ? book->Openness * book->Shift : 0);
}

std::vector<engine::RaycastHit> HitsAlong(const engine::Ray& ray) {
    return engine::Physics::RaycastAll(ray, 100, engine::MaskOf(layers::INTERACTIVE));
}

/// The box round a holdable does not keep the tip from the parts inside it.
std::optional<float> DistanceToTouch(const engine::Ray& ray) {
    std::optional<float> toHoldable;
    for (const engine::RaycastHit& hit : HitsAlong(ray)) {
        const SelectableArea* area = hit.Collider->GetComponent<SelectableArea>();
        if (!area || !area->Selectable) continue;
        if (area->Selectable->GetComponent<FloatingHoldable>())
            toHoldable = toHoldable.value_or(hit.Distance);
        else if (!toHoldable || hit.Distance < *toHoldable + NEAREST_HOLD / 4)
            return hit.Distance;
    }
    return toHoldable;
}

FloatingHoldable* HoldableAlong(const engine::Ray& ray) {
    for (const engine::RaycastHit& hit : HitsAlong(ray))
        if (auto* thing = hit.Collider->GetComponentInParent<FloatingHoldable>()) return thing;
    return nullptr;
}

}  // namespace

ENGINE_REGISTER(DeskHands);

void DeskHands::Move() {
    if (Input::IsPointerInside()) MovePointingHand();
    MoveHoldingHand();
}

void DeskHands::MovePointingHand() {
    engine::ControllerState& hand = Wearer().FedHand(Side::Right);
    const engine::Ray ray = DeskControls::PointerRay();
    // What it holds is always under the pointer, and the hand would chase it.
    if (!hand.IsHeld(GrabButton())) {
        const std::optional<float> toTouch = DistanceToTouch(ray);
        const auto behind = engine::Physics::Raycast(ray, 100, engine::MaskOf(layers::INTERACTIVE));
        pointingDistance = toTouch.value_or(behind ? behind->Distance : ARM_LENGTH);
        reach = toTouch ? ARM_LENGTH : BENT_ARM_LENGTH;
    }

    const Vec3 elbow = DeskControls::OnBody(RIGHT_ELBOW), way = ray.At(pointingDistance - TIP_GAP) - elbow;
    Wearer().FeedHand(Side::Right, {engine::MoveTowards(elbow, elbow + way, reach), engine::LookRotation(way)});
    hand.Set(ControllerButton::Trigger, Input::IsHeld(MouseButton::Left));
    hand.Set(ControllerButton::Grip, Input::IsHeld(Key::F));
}

void DeskHands::MoveHoldingHand() {
    engine::ControllerState& hand = Wearer().FedHand(Side::Left);
    hand.Set(ControllerButton::Menu, Input::IsHeld(Key::M));
    FindHeld();
    if (isOnErrand) return;

    if (!held) {
        hand.Set(GrabButton(), false);
        Carry({}, {DeskControls::OnBody(LEFT_HAND_AT_REST), Wearer().FedHeadInWorld().Heading()});
        FloatingHoldable* wanted = Input::WentDown(Key::Space) ? HoldableAlong(DeskControls::PointerRay()) : nullptr;
        if (wanted) StartTask(Fetch(wanted));
        return;
    }
    TurnHeld();
    const engine::Quat facing = engine::AngleAxis(-90, engine::RIGHT) * held->BaseRotation;
    const TrackedPose eyes = WorldPoseOf(*engine::TrackingSpace::Current()->Head);
    TrackedPose shown =
        eyes * TrackedPose{engine::FORWARD * heldDistance + heldTurn * OffCentre(*held), heldTurn * facing};
    shown.Position.y = std::max(shown.Position.y, eyes.Position.y - LOWEST_HOLD);
    Carry(heldFromHand, shown);
    if (Input::WentDown(Key::Space)) StartTask(PutBack());
}

void DeskHands::FindHeld() {
    const engine::GameObject& hand = *engine::TrackingSpace::Current()->LeftHand;
    const auto isInHand = [&hand](const FloatingHoldable* thing) {
        const auto* joint = thing->GetComponent<engine::FixedJoint>();
        return joint && joint->ConnectedBody() && joint->ConnectedBody()->Owner().IsInside(hand);
    };
    if (held && isInHand(held)) return;
    const auto things = engine::World::FindComponents<FloatingHoldable>();
    const auto found = std::ranges::find_if(things, isInHand);
    held = found == things.end() ? nullptr : *found;
    if (!held) return;
    heldFromHand = WorldPoseOf(hand).Inverse() * TrackedPose{BoxOf(*held).Center, held->Owner().Rotation()};
    heldTurn = engine::NO_ROTATION;
    heldDistance = held->FocusDistance * SHARE_OF_FOCUS_DISTANCE;
}

void DeskHands::TurnHeld() {
    const auto way = [](Key less, Key more) { return static_cast<float>(Input::IsHeld(more) - Input::IsHeld(less)); };
    engine::Vec2 turn(way(Key::A, Key::D), way(Key::S, Key::W));
    turn *= HELD_DEGREES_A_SECOND * engine::Time::RealDelta();
    if (Input::IsHeld(MouseButton::Right)) turn += Input::PointerDelta() * HELD_DEGREES_A_PIXEL;
    heldTurn =
        Input::WentDown(Key::R) ? engine::NO_ROTATION : glm::normalize(engine::Euler(turn.y, -turn.x, 0) * heldTurn);
    heldDistance = std::clamp(heldDistance - Input::ScrollDelta().y * METRES_A_NOTCH, NEAREST_HOLD, FARTHEST_HOLD);
}

bool DeskHands::Carry(const TrackedPose& carried, const TrackedPose& goal) {
    const TrackedPose now = Wearer().FedHandInWorld(Side::Left) * carried;
    const float share = Approach(0, 1, CARRY_SPEED), distance = glm::distance(now.Position, goal.Position);
    const float step = std::min(distance * share, FASTEST_CARRY * engine::Time::Delta());
    const TrackedPose next{engine::MoveTowards(now.Position, goal.Position, step),
                           glm::normalize(engine::Slerp(now.Rotation, goal.Rotation, share))};
    Wearer().FeedHand(Side::Left, next * carried.Inverse());
    return distance < GRAB_DEPTH && engine::Angle(now.Rotation, goal.Rotation) < 1;
}

engine::Task DeskHands::CarryTo(TrackedPose carried, TrackedPose goal) {
    const double giveUp = engine::Time::Now() + LONGEST_WAY;
    while (!Carry(carried, goal) && engine::Time::Now() < giveUp) co_await engine::NextFrame();
}

// By its left edge, where the hand covers nothing, and at the far end of that: beside a line of an open binder, a hand
// with one trigger would press it. It lies along the edge: at a slant its palm would be nearer to whatever lies beside
// the thing, and take that.
engine::Task DeskHands::Fetch(engine::Ptr<FloatingHoldable> thing) {
    isOnErrand = true;
    const engine::Bounds box = BoxOf(*thing);
    TrackedPose grip{box.Center + Vec3(-1, 0, 1) * (box.Size / 2.0f - GRAB_DEPTH)};
    // What leans or lies askew does not fill its box.
    if (const engine::Collider* shape = ShapeOf(*thing)) grip.Position = shape->ClosestPoint(grip.Position);
    co_await CarryTo({}, grip);
    co_await engine::NextFrame();
    Wearer().FedHand(Side::Left).Set(GrabButton(), true);
    for (int frame = 0; frame < 2; ++frame) co_await engine::NextFrame();
    grip.Position.y += CLEAR_OF_TABLE;
    if (held) co_await CarryTo({}, grip);
    isOnErrand = false;
}

engine::Task DeskHands::PutBack() {
    isOnErrand = true;
    const TrackedPose origin = Wearer().FedHandInWorld(Side::Left).Inverse() * WorldPoseOf(held->Owner());
    const TrackedPose place{held->OrigPosition, held->OrigRotation};
    for (const float height : {CLEAR_OF_TABLE, GRAB_DEPTH}) {
        const TrackedPose above{place.Position + engine::UP * height, place.Rotation};
        co_await CarryTo(origin, above);
    }
    // What was put into the hand is held without the button, and only its release lets go.
    for (const bool isDown : {true, true, false, false}) {
        Wearer().FedHand(Side::Left).Set(GrabButton(), isDown);
        co_await engine::NextFrame();
    }
    isOnErrand = false;
}

}  // namespace game
