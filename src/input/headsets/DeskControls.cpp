#include "input/headsets/DeskControls.h"

#include "engine/Engine.h"
#include "engine/headset/SimulatedHeadset.h"
#include "engine/headset/TrackingSpace.h"
#include "engine/input/Cursor.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/ui/RectTransform.h"
#include "input/PlayerController.h"
#include "input/gaze/Crosshair.h"
#include "input/headsets/DeskHands.h"
#include "platform/localization/Localization.h"

namespace game {
namespace {

using engine::ControllerButton;
using engine::Input;
using engine::Key;
using engine::MouseButton;
using engine::Side;
using engine::SimulatedHeadset;
using engine::Vec2;
using engine::Vec3;

/// Degrees by which the gaze turns from the middle of the window to its edges.
constexpr Vec2 GAZE_REACH{70, 50};
constexpr float HEAD_DEGREES_A_SECOND = 70, HEAD_DEGREES_A_PIXEL = 0.12f, STEEPEST_LOOK = 80;
/// Near the line of sight, so that its ray meets the same thing first as the pointer's, but only its nose is in view.
constexpr Vec3 REMOTE_FROM_EYES{0.13f, -0.18f, 0.19f};
/// Where the remote points when nothing is under the pointer.
constexpr float FAR_AIM = 2;
/// From the middle of the touchpad to where a swipe begins and ends.
constexpr float SWIPE_REACH = 0.8f;

constexpr std::pair<Key, Vec2> SWIPE_KEYS[] = {
    {Key::W, {0, 1}}, {Key::A, {-1, 0}}, {Key::S, {0, -1}}, {Key::D, {1, 0}}};

SimulatedHeadset& Simulated() {
    return *SimulatedHeadset::Current();
}

bool HasHands() {
    return Simulated().Info().Controllers == engine::HeadsetInfo::ControllerKind::Hands;
}

bool IsGazing() {
    return !HasHands() && !Simulated().FedHand(Side::Right).IsConnected;
}

/// By which the pointer turns the gaze: right and up.
Vec2 PointedAngles() {
    return (Input::PointerPosition() / engine::Screen::Size() * 2.0f - 1.0f) * GAZE_REACH;
}

}  // namespace

ENGINE_REGISTER(DeskControls);

void DeskControls::Create() {
    engine::World::KeepAcrossScenes(engine::Instantiate(engine::Templates::Get("input/rigs/DeskControls")));
}

engine::Ray DeskControls::PointerRay() {
    const auto& camera = engine::TrackingSpace::Current()->Head->NeedComponent<engine::Camera>();
    return camera.ScreenPointToRay(Input::PointerPosition());
}

Vec3 DeskControls::OnBody(Vec3 offset) {
    const engine::GameObject& head = *engine::TrackingSpace::Current()->Head;
    return head.Position() + engine::TrackedPose{.Rotation = head.Rotation()}.Heading() * offset;
}

void DeskControls::OnStep() {
    if (!PlayerController::Current()) return;
    if (!SimulatedHeadset::Current()) return engine::Destroy(&Owner());
    if (legendTerm.empty()) Legend->Parent()->SetActive(true);
    HandleSwitches();
    const bool isGazing = IsGazing();
    const bool isWorn = !Simulated().IsWindowTheMonitor();
    engine::Cursor::IsVisible = !isGazing;
    const char* handsTerm = Simulated().Info().HasMonitor ? "hands_and_monitor" : "hands";
    const char* remoteTerm = Simulated().Info().HasTouchpad ? "remote_and_gaze" : "remote";
    ShowLegend(!isWorn ? "monitor" : HasHands() ? handsTerm : isGazing ? "gaze" : remoteTerm);
    if (!isWorn) return;

    if (isGazing) return Gaze();
    TurnHead();
    if (HasHands())
        Hands->Move();
    else
        AimRemote();
}

void DeskControls::HandleSwitches() {
    SimulatedHeadset& headset = Simulated();
    if (Input::WentDown(Key::Tab)) headset.ShowsMonitor = !headset.ShowsMonitor;
    // At the monitor F1 is the manual's help.
    if (Input::WentDown(Key::F1) && !headset.IsWindowTheMonitor())
        Legend->Parent()->SetActive(!Legend->Parent()->IsActiveSelf());
    if (Input::WentDown(Key::F2) && headset.Info().HasTouchpad) headset.FedHand(Side::Right).IsConnected ^= true;
    if (Input::WentDown(Key::F3)) {
        headset.FeedRecentering();
        gazeAhead = IsGazing() ? PointedAngles().x : 0;
    }
}

void DeskControls::ShowLegend(const std::string& term) {
    if (std::exchange(legendTerm, term) == term) return;
    Localization::SetTerm("Headsets/desk_" + term, *Legend);
    // At the monitor's foot the manual names its own buttons.
    auto& strip = Legend->Parent()->NeedComponent<engine::RectTransform>();
    strip.AnchorMin.y = strip.AnchorMax.y = strip.Pivot.y = Simulated().IsWindowTheMonitor() ? 1 : 0;
}

void DeskControls::TurnHead() {
    const auto way = [](Key less, Key more) { return static_cast<float>(Input::IsHeld(more) - Input::IsHeld(less)); };
    Vec2 turn = Vec2(way(Key::LeftArrow, Key::RightArrow), way(Key::DownArrow, Key::UpArrow)) *
                (HEAD_DEGREES_A_SECOND * engine::Time::RealDelta());
    if (Input::IsHeld(MouseButton::Middle)) turn += Input::PointerDelta() * HEAD_DEGREES_A_PIXEL;
    if (turn == Vec2(0)) return;

    const engine::TrackedPose head = Simulated().FedHeadInWorld();
    const Vec3 angles = engine::EulerAngles(head.Rotation);
    const float pitch = std::clamp(engine::DeltaAngle(0, angles.x) - turn.y, -STEEPEST_LOOK, STEEPEST_LOOK);
    Simulated().FeedHead({head.Position, engine::Euler(pitch, angles.y + turn.x, 0)});
}

void DeskControls::Gaze() {
    if (Input::IsPointerInside()) {
        const Vec2 angles = PointedAngles();
        Simulated().FeedHead(
            {Simulated().FedHeadInWorld().Position, engine::Euler(-angles.y, angles.x - gazeAhead, 0)});
    }
    engine::ControllerState& pad = Simulated().FedTouchpad();
    StartSwipe(pad);
    pad.Set(ControllerButton::Back, Input::IsHeld(MouseButton::Right));
    if (!isSwiping) pad.Set(ControllerButton::PadTouch, Input::IsHeld(MouseButton::Left));
}

void DeskControls::AimRemote() {
    if (Input::IsPointerInside()) {
        const engine::Ray ray = PointerRay();
        const auto hit = Crosshair::SurfaceAlong(ray);
        const Vec3 hand = OnBody(REMOTE_FROM_EYES);
        Simulated().FeedHand(Side::Right, {hand, engine::LookRotation(ray.At(hit ? hit->Distance : FAR_AIM) - hand)});
    }
    engine::ControllerState& remote = Simulated().FedHand(Side::Right);
    StartSwipe(remote);
    remote.Set(ControllerButton::Back, Input::IsHeld(MouseButton::Right));
    // One remote is pressed by its trigger, the other by its touchpad.
    for (const auto button : {ControllerButton::Trigger, ControllerButton::PadClick})
        remote.Set(button, Input::IsHeld(MouseButton::Left));
}

void DeskControls::StartSwipe(engine::ControllerState& pad) {
    // The headset's pad and a remote's turn a bomb opposite ways; a key always moves its front the key's way.
    const Vec2 sense(&pad == &Simulated().FedTouchpad() ? -1 : 1, 1);
    for (const auto& [key, direction] : SWIPE_KEYS)
        if (Input::WentDown(key) && !isSwiping) StartTask(Swipe(pad, direction * sense));
}

engine::Task DeskControls::Swipe(engine::ControllerState& pad, Vec2 direction) {
    isSwiping = true;
    pad.Set(ControllerButton::PadTouch, true);
    for (const float share : {-1.0f, 1.0f, 1.0f}) {
        pad.Pad = direction * (share * SWIPE_REACH);
        co_await engine::NextFrame();
    }
    pad.Set(ControllerButton::PadTouch, false);
    co_await engine::NextFrame();
    isSwiping = false;
}

}  // namespace game
