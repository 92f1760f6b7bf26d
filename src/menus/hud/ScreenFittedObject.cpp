#include "menus/hud/ScreenFittedObject.h"

#include "engine/data/TypeOf.h"
#include "engine/render/Screen.h"
#include "input/pointer/MouseControls.h"
#include "platform/AbstractPlatformUtil.h"

namespace game {

namespace {

using engine::Screen;
using engine::Vec2;
using engine::Vec3;

/// From the middle of the screen to its upper right corner.
Vec2 HalfScreen(int width, int height) {
    return {0.5f + ScreenFittedObject::ExtraWidth(width, height) / 2, 0.5f};
}

void Pin(engine::GameObject& object, HorizAnchor horizontal, VertAnchor vertical, Vec2 reach) {
    const Vec2 side(static_cast<int>(horizontal) - 1, 1 - static_cast<int>(vertical));
    object.SetLocalPosition(Vec3(side * reach, object.LocalPosition().z));
}

}  // namespace

ENGINE_REGISTER(AnchoredHUDObject);
ENGINE_REGISTER(SizedAndAnchoredHUDObject);
ENGINE_REGISTER(StretchWidth);

void ScreenFittedObject::OnStarted() {
    OnLateStep();
    AbstractPlatformUtil::Instance().OnResolutionChange.Add(this, [this](int width, int height, bool) {
        if (height > 0) OnResolutionChange(width, height);
    });
}

void ScreenFittedObject::OnLateStep() {
    if (screenSize == Screen::Size()) return;
    screenSize = Screen::Size();
    OnResolutionChange(Screen::Width(), Screen::Height());
}

void AnchoredHUDObject::OnStarted() {
    ScreenFittedObject::OnStarted();
    AbstractPlatformUtil::Instance().OnTitleSafePercentageChange.Add(
        this, [this] { Position(Screen::Width(), Screen::Height()); });
}

void AnchoredHUDObject::Position(int width, int height) {
    const Vec2 safe = RespectPlatformTitleSafe ? AbstractPlatformUtil::Instance().GetTitleSafePercentage() : Vec2(1);
    Pin(Owner(), HorizontalAnchor, VerticalAnchor, HalfScreen(width, height) * safe);
}

void SizedAndAnchoredHUDObject::OnResolutionChange(int width, int height) {
    Scale(width, height);
    Position(width, height);
}

void SizedAndAnchoredHUDObject::Scale(int, int) {
    Owner().SetLocalScale(Vec3(MouseControls::SCREEN_BOUNDARY_PERCENT));
}

void SizedAndAnchoredHUDObject::Position(int width, int height) {
    Pin(Owner(), HorizontalAnchor, VerticalAnchor, HalfScreen(width, height) - Owner().LocalScale().y / 2);
}

void StretchWidth::Position(int width, int height) {
    Vec3 scale = Owner().LocalScale();
    scale.x = static_cast<float>(width) / height;
    Owner().SetLocalScale(scale);
}

}  // namespace game
