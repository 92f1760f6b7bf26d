#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Text;
}

namespace game {

/// A number on a backing that is lit while the display is on.
class SevenSegDisplay : public engine::Component {
public:
    engine::Ptr<engine::Text> DisplayText;
    int NumDigits = 2;  ///< shorter numbers get zeros in front
    engine::Ptr<engine::GameObject> DisplayActiveBacking;
    engine::Ptr<engine::GameObject> DisplayInactiveBacking;

    int DisplayValue() const { return displayValue; }
    void SetDisplayValue(int value);
    bool On() const { return on; }
    void SetOn(bool value);

private:
    void OnCreated() override { Redraw(); }

    void Redraw();

    int displayValue = 0;
    bool on = false;

    BOOST_DESCRIBE_CLASS(SevenSegDisplay, (engine::Component),
                         (DisplayText, NumDigits, DisplayActiveBacking, DisplayInactiveBacking), (), ())
};

}  // namespace game
