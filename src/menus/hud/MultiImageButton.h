#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Pointer.h"

namespace game {

/// Shows one picture while it is pressed with the pointer on it, and another otherwise.
class MultiImageButton : public engine::Component, public engine::PointerHandler {
public:
    engine::Ptr<engine::Image> TargetImage;
    engine::TexturePtr NormalSprite, PressedSprite;

private:
    void OnPointerDown() override { Show(isPressing = true); }
    void OnPointerUp() override { Show(isPressing = false); }
    void OnPointerEnter() override { Show(isPressing); }
    void OnPointerExit() override { Show(false); }

    void Show(bool pressed) const { TargetImage->Sprite = pressed ? PressedSprite : NormalSprite; }

    bool isPressing = false;

    BOOST_DESCRIBE_CLASS(MultiImageButton, (engine::Component), (TargetImage, NormalSprite, PressedSprite), (), ())
};

}  // namespace game
