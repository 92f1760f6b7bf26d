#pragma once

#include "modules/parts/AbstractWire.h"
#include "rules/Colors.h"

namespace engine {
class Button;
}

namespace game {

/// A wire on a page of the wire sequence, from one number to one letter. Its page judges the cut.
class WireSequenceWire : public AbstractWire {
public:
    engine::Ptr<engine::GameObject> SnippedModel, UnsnippedModel;

    engine::Event<void(WireSequenceWire&)> OnSnippedEvent;

    WireColor GetColor() const { return color; }
    /// Gives the sleeve the palette's material of that name.
    void SetColor(WireColor newColor);
    void RefreshModel() override;

    /// None without a touch overlay.
    engine::Button* TouchButton() const;
    /// From now on only this button of the touch overlay cuts it. The pages share their buttons.
    void SetTouchButton(engine::Button& button);
    /// Shows its button and listens to it, unless it is cut; or hides the button and leaves it to other wires.
    void ShowTouchButton(bool shown);

private:
    void OnSnipped() override;

    WireColor color = WireColor::black;
    engine::Ptr<engine::Button> touchButton;

    BOOST_DESCRIBE_CLASS(WireSequenceWire, (AbstractWire), (SnippedModel, UnsnippedModel), (), ())
};

}  // namespace game
