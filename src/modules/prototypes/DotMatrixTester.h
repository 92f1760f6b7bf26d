#pragma once

#include "core/BombComponent.h"

namespace game {

class DotMatrixDisplay;
class KeypadButton;

/// Gives a `DotMatrixDisplay` a slot, and a key for each of its trial operations.
class DotMatrixTester : public BombComponent {
public:
    engine::Ptr<DotMatrixDisplay> Display;
    engine::Ptr<KeypadButton> PowerButton, ScrollButton, TextButton;

private:
    void OnStarted() override;

    BOOST_DESCRIBE_CLASS(DotMatrixTester, (BombComponent), (Display, PowerButton, ScrollButton, TextButton), (), ())
};

}  // namespace game
