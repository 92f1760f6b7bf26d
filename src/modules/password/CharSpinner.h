#pragma once

#include "engine/scene/Component.h"
#include "modules/parts/IButtonParent.h"

namespace engine {
class Text;
}

namespace game {

class KeypadButton;

/// One letter of the password: a drum that its two buttons turn, round and round.
class CharSpinner : public engine::Component, public IButtonParent {
public:
    engine::Ptr<KeypadButton> UpButton, DownButton;
    engine::Ptr<engine::Text> Display;

    /// The letters on the drum; none before the module is activated.
    const std::u32string& Options() const { return options; }
    void SetOptions(std::u32string letters);
    /// Throws while there are no letters.
    char32_t GetCurrentChar() const { return options.at(currentIndex); }

    /// Up shows the letter before, down the next.
    bool ButtonDown(int index) override;
    bool IsLocked() const override { return false; }

private:
    void OnStarted() override;

    void Turn(int steps);
    void ShowLetter();

    std::u32string options;
    int currentIndex = 0;
    engine::Vec3 displayRest{0};

    BOOST_DESCRIBE_CLASS(CharSpinner, (engine::Component), (UpButton, DownButton, Display), (), ())
};

}  // namespace game
