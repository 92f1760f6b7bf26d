#include "input/hands/QvSteamVRControllerList.h"

#include "engine/Engine.h"
#include "engine/headset/TrackingSpace.h"
#include "engine/render/Renderer.h"
#include "engine/render/assets/Material.h"
#include "input/QvInputManager.h"
#include "input/hands/MotionControls.h"
#include "input/hands/QvSteamVRController.h"
#include "input/hands/QvTrackedController.h"

namespace game {
namespace {

const engine::GameObject* TopOf(const QvTrackedController& hand) {
    return hand.NeedComponent<QvSteamVRController>().ControllerTop;
}

engine::Vec3 MiddleOf(const engine::GameObject& top) {
    return engine::Ptr(top.Find("Center"))->Position();
}

/// The rim is a line round the shell, and a renderer of its own below it.
void FadeTop(const engine::GameObject& top, float share, float fullOpacity) {
    for (engine::Renderer* part : top.GetComponentsInChildren<engine::Renderer>()) {
        part->OwnMaterial().Colour.A = &part->Owner() == &top ? share * fullOpacity : share;
        part->SetEnabled(share > 0);
    }
}

}  // namespace

ENGINE_REGISTER(QvSteamVRControllerList);

void QvSteamVRControllerList::LateInitialize(const engine::TrackingSpace& space) {
    if (!trackedControllers.empty()) return;
    for (const QvTrackedController* original : {LeftSteamVRControllerTemplate, RightSteamVRControllerTemplate})
        trackedControllers.push_back(&engine::Instantiate(*original, &space.Hand(original->Side())));
    QvInputManager::Instance->MotionControls->UpdateControllerList();
}

void QvSteamVRControllerList::OnStep() {
    if (trackedControllers.empty()) return;
    const engine::GameObject *left = TopOf(*trackedControllers.front()), *right = TopOf(*trackedControllers.back());
    float share = 0;
    if (left && right) {
        const float distance = glm::distance(MiddleOf(*left), MiddleOf(*right));
        share = engine::Clamp01(engine::InverseLerp(TopMaxDrawDistance, TopMinDrawDistance, distance));
    }
    for (const engine::GameObject* top : {left, right})
        if (top) FadeTop(*top, share, TopMaxOpacity);
}

}  // namespace game
