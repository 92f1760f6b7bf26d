#include "devtools/defuser/moves/RayMoves.h"

#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableManager.h"
#include "devtools/defuser/Attempts.h"
#include "devtools/defuser/moves/Wearing.h"
#include "engine/scene/World.h"
#include "input/QvInputManager.h"
#include "input/gaze/ThreeDOFControls.h"
#include "input/view/DisableTracking.h"
#include "platform/AbstractPlatformUtil.h"

namespace game {
namespace {

using engine::ControllerButton;
using engine::Side;
using engine::Task;
using engine::Vec3;

/// Metres in a frame that still count as being at rest.
constexpr float STEADY_METRES = 0.0005f;
constexpr float SWIPE_LENGTH = 0.8f;
constexpr Vec3 REMOTE_BELOW_EYES{0.1f, -0.15f, 0.1f};

ControllerButton ButtonOfRemote() {
    const auto subtype = AbstractPlatformUtil::Instance().PlatformSubtype;
    return subtype == AbstractPlatformUtil::PlatformSubtypeEnum::Daydream ? ControllerButton::PadClick
                                                                          : ControllerButton::Trigger;
}

void LetGoOf(engine::ControllerState& device) {
    const bool isConnected = device.IsConnected;
    device.Release();
    device.IsConnected = isConnected;
}

}  // namespace

Task RayMoves::Select() {
    co_await AimAndPress();
    co_await ReleaseHeldSelection();
}

Task RayMoves::SelectAndHold() {
    if (!Device().IsHeld(interactButton)) co_await AimAndPress();
    co_await engine::EndOfFrame();
}

Task RayMoves::ReleaseHeldSelection() {
    Device().Set(interactButton, false);
    co_await engine::EndOfFrame();
}

Task RayMoves::AimAndPress() {
    if (!QvInputManager::Instance->IsActiveController(&Scheme())) co_await Push(interactButton);
    const engine::Ptr target = Selection();
    Attempts attempts("aim at " + (target ? target->Owner().Path() : "nothing"));
    for (std::size_t tried = 0; target && attempts.Next(); ++tried) {
        const auto point = [&] {
            const std::vector<Vec3> points = PointsToAimAt(*target);
            return points[tried % points.size()];
        };
        const bool isThere = target->IsSelectableAreaActive();
        const Vec3 before = isThere ? point() : Vec3(0);
        if (isThere) PointAt(before);
        co_await engine::EndOfFrame();
        if (!isThere || !target || Scheme().CurrentSelectable() != target || Manager().IsRotatingToFocus()) continue;
        if (glm::distance(point(), before) > STEADY_METRES) continue;
        logger.Debug("Press: {0}", target->Name());
        Device().Set(interactButton, true);
        co_await engine::EndOfFrame();
        co_return;
    }
}

Task RayMoves::Push(ControllerButton button) {
    for (const bool down : {true, false}) {
        Device().Set(button, down);
        co_await engine::EndOfFrame();
    }
}

// Which way a remote's swipe turns it is all the same to the defuser, as long as the two differ.
Task RayMoves::Rotate(Direction direction) {
    Attempts attempts("let the held object come to rest");
    while (Manager().IsRotatingToFocus() && attempts.Next()) co_await engine::EndOfFrame();
    Device().Pad = {0, 0};
    Device().Set(ControllerButton::PadTouch, true);
    co_await engine::EndOfFrame();
    Device().Pad.x = direction == Direction::Left ? -SWIPE_LENGTH : SWIPE_LENGTH;
    co_await Push(ControllerButton::PadTouch);
}

GazeMoves::GazeMoves(const engine::Logger& logger) : RayMoves(logger, ControllerButton::PadTouch) {
    WornHeadset().FedHand(Side::Right).IsConnected = false;
}

GazeMoves::~GazeMoves() {
    if (engine::SimulatedHeadset::Current()) LetGoOf(Device());
}

engine::ControllerState& GazeMoves::Device() const {
    return WornHeadset().FedTouchpad();
}

const GazeControls& GazeMoves::Scheme() const {
    return *QvInputManager::Instance->GazeControls;
}

void GazeMoves::PointAt(Vec3 point) const {
    if (auto* brace = engine::World::FindComponent<DisableTracking>()) brace->SetEnabled(false);
    WornHeadset().LookAt(point);
}

RemoteMoves::RemoteMoves(const engine::Logger& logger) : RayMoves(logger, ButtonOfRemote()) {
    Device().IsConnected = true;
}

RemoteMoves::~RemoteMoves() {
    if (engine::SimulatedHeadset::Current()) LetGoOf(Device());
}

engine::ControllerState& RemoteMoves::Device() const {
    return WornHeadset().FedHand(Side::Right);
}

const GazeControls& RemoteMoves::Scheme() const {
    return *QvInputManager::Instance->ThreeDOFControls;
}

void RemoteMoves::PointAt(Vec3 point) const {
    const Vec3 hand = WornHeadset().FedHeadInWorld().Position + REMOTE_BELOW_EYES;
    WornHeadset().FeedHand(Side::Right, {hand, engine::LookRotation(point - hand)});
}

}  // namespace game
