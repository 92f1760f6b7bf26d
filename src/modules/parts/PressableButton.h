#pragma once

#include "core/interaction/InteractiveObject.h"
#include "engine/animation/Animator.h"
#include "engine/render/MeshRenderer.h"
#include "engine/text/Text.h"
#include "rules/Colors.h"

namespace game {

/// The cap of the big button. It only reports press and release: its owner times the hold.
class PressableButton : public InteractiveObject {
public:
    class IParent {
    public:
        virtual ~IParent() = default;

        virtual void OnHold() = 0;
        virtual void OnRelease() = 0;
    };

    engine::Ptr<engine::Text> text;
    IParent* parentComponent = nullptr;
    /// Found on or below it when it starts. It is given the trigger "WasPressed" and the boolean "Pressed".
    engine::Ptr<engine::Animator> Animator;
    /// Its first material becomes the palette's material of the button's colour.
    engine::Ptr<engine::MeshRenderer> Cap;
    engine::Color LightTextColor = engine::WHITE;
    engine::Color DarkTextColor = engine::BLACK;

    /// A light label, as on red and blue, hides while the room is dark.
    void SetColor(ButtonColor color);
    void SetTerm(const std::string& term);

    void Interact() override;
    void InteractEnded() override;

private:
    void OnStarted() override;

    engine::Task CompleteLater();

    engine::TaskHandle completion;

    BOOST_DESCRIBE_CLASS(PressableButton, (InteractiveObject), (text, Cap, LightTextColor, DarkTextColor), (), ())
};

}  // namespace game
