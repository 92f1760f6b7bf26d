#include "input/UIFollowWorldSpace.h"

#include "engine/Engine.h"
#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"

namespace game {

using engine::Vec2;
using engine::Vec3;

ENGINE_REGISTER(UIFollowWorldSpace);

void UIFollowWorldSpace::OnLateStep() {
    const engine::Camera* camera = engine::Camera::Main();
    auto* rect = GetComponent<engine::RectTransform>();
    if (!TransformToFollow || !camera || !rect || !Owner().Parent()) return;
    const auto parent = engine::Canvas::ElementOf(*Owner().Parent());
    if (!parent) return;

    const Vec2 pixel(camera->WorldToScreenPoint(TransformToFollow->Position()));
    const Vec2 inParent(glm::inverse(parent->ToScreen) * Vec3(pixel, 1));
    rect->Position = inParent - rect->AnchorMin * parent->Size;
}

}  // namespace game
