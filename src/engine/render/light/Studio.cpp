#include "engine/render/light/Studio.h"

#include "engine/render/Camera.h"
#include "engine/render/Graphics.h"
#include "engine/render/Renderer.h"
#include "engine/render/light/Light.h"
#include "engine/render/light/ShadowFocus.h"
#include "engine/scene/Cloner.h"
#include "engine/scene/Templates.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

constexpr float FIELD_OF_VIEW = 30;
constexpr float MARGIN = 1.06f;
constexpr Color BACKDROP{0.07f, 0.075f, 0.085f};
/// The lights are made for something of this size, and move out for anything larger.
constexpr float LIT_SIZE = 1;

/// The box round what shows, along the axes of the view.
Bounds BoundsInView(const GameObject& subject, Quat view) {
    const Mat4 toView = glm::mat4_cast(glm::conjugate(view));
    std::optional<Bounds> all;
    for (const Renderer* renderer : subject.GetComponentsInChildren<Renderer>()) {
        if (!renderer->IsActiveAndEnabled() || renderer->LocalBounds().Size == Vec3(0)) continue;
        const Bounds one = renderer->LocalBounds().Transformed(toView * renderer->Owner().WorldMatrix());
        all = all ? all->With(one) : one;
    }
    if (!all) throw std::runtime_error("Nothing of " + subject.Path() + " can be seen");
    return *all;
}

GameObject& SetUpLights(Vec3 middle, Quat view, float size) {
    GameObject& lights = Instantiate(Templates::Get("lights/Studio"), middle, view);
    const float scale = std::max(size / LIT_SIZE, 1.0f);
    lights.SetLocalScale(Vec3(scale));
    for (Light* light : lights.GetComponentsInChildren<Light>()) light->Strength *= scale * scale;
    lights.AddComponent<ShadowFocus>().Radius = size / scale / 2;
    AmbientLight& room = lights.NeedComponent<AmbientLight>();
    room.ToDoor = view * room.ToDoor;
    return lights;
}

}  // namespace

Texture Studio::Portrait(const GameObject& subject, int width, int height, Vec2 turn) {
    const Quat posed = AngleAxis(turn.x, UP) * AngleAxis(turn.y - 90, RIGHT);
    const Quat view = subject.Rotation() * glm::conjugate(posed);
    const Bounds box = BoundsInView(subject, view);
    GameObject& lights = SetUpLights(view * box.Center, view, glm::length(box.Size));

    const float half = MARGIN * std::max(box.Size.y, box.Size.x * height / width) / 2;
    const float distance = half / std::tan(glm::radians(FIELD_OF_VIEW / 2)) + box.Size.z / 2;
    Camera& camera = GameObject::Create("Eye", &lights).AddComponent<Camera>();
    camera.Owner().SetPosition(view * (box.Center - FORWARD * distance));
    camera.FieldOfView = FIELD_OF_VIEW;
    camera.Near = distance / 20;
    camera.Far = distance * 2 + box.Size.z;
    camera.Background = BACKDROP;

    Texture picture = Graphics::Render(camera, width, height);
    Destroy(&lights);
    return picture;
}

}  // namespace engine
