#pragma once

#include "engine/math/Color.h"
#include "engine/scene/Component.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace game {

/// A chapter in the web manual's contents. Its object has the `engine::Button`.
class WebManualButton : public engine::Component {
public:
    engine::Ptr<engine::Image> underline;
    engine::Ptr<engine::Label> label, numberLabel;
    engine::Color defaultColor{115 / 255.0f, 132 / 255.0f, 175 / 255.0f};

    engine::Event<void(const std::string& anchor)> OnButtonPressed;

    /// The identifier of an element of the page.
    void SetAnchorLink(std::string anchor) { anchorLink = std::move(anchor); }
    void SetLabelText(std::string text);
    void SetNumber(int number);
    /// For the canvas as it is now.
    void FixLabelWidth();

private:
    void OnCreated() override;

    std::string anchorLink;

    BOOST_DESCRIBE_CLASS(WebManualButton, (engine::Component), (underline, label, numberLabel, defaultColor), (), ())
};

}  // namespace game
