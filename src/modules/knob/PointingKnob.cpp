#include "modules/knob/PointingKnob.h"

#include "core/Constants.h"
#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "engine/audio/Audio.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "input/FourWayDirectionHUD.h"
#include "modules/knob/Rotater.h"

namespace game {
namespace {

using engine::Vec3;

const engine::Logger pointingKnobLog("PointingKnob");

}  // namespace

ENGINE_REGISTER(PointingKnob);

Direction PointingKnob::CurrentRotation() const {
    const auto distance = [angle = Owner().LocalEulerAngles().y](Direction direction) {
        return std::abs(engine::DeltaAngle(angle, Constants::EulerAngleFromRotation(direction)));
    };
    return std::ranges::min({Direction::Up, Direction::Down, Direction::Left, Direction::Right}, {}, distance);
}

void PointingKnob::TurnBy(float degrees) {
    SetLocalYaw(Owner(), Constants::EulerAngleFromRotation(CurrentRotation()) + degrees);
}

void PointingKnob::EnableInteraction(bool enable) {
    Selectable& selectable = NeedComponent<Selectable>();
    selectable.SetEnabled(enable);
    selectable.Highlight->Owner().SetActive(enable);
    shouldInteract = enable;
}

void PointingKnob::Interact() {
    if (!shouldInteract) return;
    RotateRight();
    engine::Audio::PlayAt("press-in", Owner().Position());
    InvokeOnInteractComplete();
}

void PointingKnob::OnStep() {
    if (const engine::Camera* camera = trackMouse ? engine::Camera::Main() : nullptr)
        PointAlong(camera->ScreenPointToRay(engine::Input::PointerPosition()));
    if (HUD) HUD->Direction = CurrentRotation();
}

void PointingKnob::PointAlong(const engine::Ray& ray) {
    const Vec3 center = InteractionCenterPoint->Position();
    const Vec3 up = Interaction0AnglePoint->Position() - center;
    const Vec3 right = InteractionOrthogonalPlanePoint->Position() - center;
    const Vec3 normal = glm::cross(up, right);
    const float distance = glm::dot(center - ray.Origin, normal) / glm::dot(ray.Direction, normal);
    if (!std::isfinite(distance) || distance < 0) return;

    const Vec3 hit = ray.At(distance) - center;
    const float angle = engine::Angle(up, hit);
    Owner().SetLocalEulerAngles({0, glm::dot(hit, right) > 0 ? angle : 360 - angle, 0});
    pointingKnobLog.Debug("curent dot product: {0}", glm::dot(up, hit));
}

}  // namespace game
