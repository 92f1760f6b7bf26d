#include "input/pointer/QvMouseCursor.h"

#include "core/interaction/Layers.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/render/assets/Texture.h"
#include "input/PlayerController.h"

namespace game {
namespace {

using engine::Cursor;

constexpr engine::Vec2 POINTER_HOTSPOT{3, 1};
constexpr float QUAD_REACH = 100;

std::shared_ptr<const Cursor::Image> PictureOf(const engine::Texture& texture, glm::ivec2 hotspot) {
    const auto bytes = texture.Bytes();
    return std::make_shared<Cursor::Image>(
        Cursor::Image{texture.Width(), texture.Height(), {bytes.begin(), bytes.end()}, hotspot.x, hotspot.y});
}

}  // namespace

ENGINE_REGISTER(QvMouseCursor);

void QvMouseCursor::OnCreated() {
    for (std::size_t i = 0; i < ArrowTextures.size(); ++i)
        arrows.push_back(PictureOf(*ArrowTextures[i], ArrowTextureHotspots.at(i)));
    if (CursorTexture) pointer = PictureOf(*CursorTexture, POINTER_HOTSPOT);
    EnableCursor();
}

void QvMouseCursor::EnableCursor() {
    SetCursor(CursorModeEnum::Plain);
    Cursor::IsVisible = UseHardwareCursor;
    ShowQuad(!UseHardwareCursor);
}

void QvMouseCursor::DisableCursor() {
    Cursor::Picture = nullptr;
    Cursor::IsVisible = false;
    ShowQuad(false);
}

void QvMouseCursor::ShowQuad(bool shown) const {
    if (auto* quad = GetComponent<engine::Renderer>()) quad->SetEnabled(shown);
}

void QvMouseCursor::SetCursor(CursorModeEnum mode, float angle) {
    const bool isArrow = mode == CursorModeEnum::Arrow;
    if (!UseHardwareCursor) {
        Owner().SetLocalEulerAngles({0, 0, angle});
        if (auto* quad = GetComponent<engine::Renderer>()) quad->SetMaterial(isArrow ? ArrowMaterial : CursorMaterial);
    } else if (isArrow && !arrows.empty()) {
        const auto octant = static_cast<std::size_t>(engine::Repeat(angle + 180 + 22.5f, 360) / 45);
        Cursor::Picture = arrows[std::min(octant, arrows.size() - 1)];
    } else {
        Cursor::Picture = pointer;
        Cursor::Shape = mode == CursorModeEnum::Hand      ? Cursor::SystemShape::Hand
                        : mode == CursorModeEnum::Turning ? Cursor::SystemShape::Move
                                                          : Cursor::SystemShape::Arrow;
    }
}

void QvMouseCursor::OnLateStep() {
    const PlayerController* player = PlayerController::Current();
    if (UseHardwareCursor || !player) return;
    const engine::Ray ray = player->GetMainCamera().ScreenPointToRay(engine::Input::PointerPosition());
    if (const auto hit = engine::Physics::Raycast(ray, QUAD_REACH, engine::MaskOf(layers::CURSOR_SURFACE)))
        Owner().SetPosition(hit->Point);
}

}  // namespace game
