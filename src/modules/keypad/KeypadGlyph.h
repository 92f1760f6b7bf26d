#pragma once

#include "engine/render/MeshRenderer.h"
#include "engine/text/Text.h"

namespace game {

/// The sign on one key of the keypad. It comes from the same font as the manual's, unless the language brings a
/// picture of its own for the sign's term.
class KeypadGlyph : public engine::Component {
public:
    engine::Ptr<engine::Text> Letter;
    engine::Ptr<engine::MeshRenderer> Picture;

    void Show(const std::string& symbol, engine::Color colour);

private:
    void ShowPictureOfTerm();

    BOOST_DESCRIBE_CLASS(KeypadGlyph, (engine::Component), (Letter, Picture), (), ())
};

}  // namespace game
