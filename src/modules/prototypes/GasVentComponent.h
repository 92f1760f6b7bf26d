#pragma once

#include "core/BombComponent.h"
#include "modules/parts/KeypadButton.h"

namespace game {

class SevenSegDisplay;

/// A readout that counts up while a button is held, to 10 for the first, 20 for the second and so on, and back down
/// when it is let go. It neither passes nor strikes.
class GasVentComponent : public BombComponent, public IButtonParent {
public:
    std::vector<engine::Ptr<KeypadButton>> ReadButtons, VentButtons;
    engine::Ptr<SevenSegDisplay> Readout;
    float CountTime = 0.035f;  ///< seconds between two steps

    bool ButtonDown(int index) override;
    bool ButtonUp(int index) override;
    bool IsLocked() const override { return HasBombDetonated(); }

private:
    void OnStarted() override;

    engine::Task CountTo(int target);

    BOOST_DESCRIBE_CLASS(GasVentComponent, (BombComponent), (ReadButtons, VentButtons, Readout, CountTime), (), ())
};

}  // namespace game
