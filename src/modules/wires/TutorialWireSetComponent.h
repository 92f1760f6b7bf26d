#pragma once

#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/IFocusable.h"
#include "modules/wires/WireSetUI.h"

namespace game {

/// The wires of the controls tutorial: their colours are always the same, and no cut is judged. The third is blue.
class TutorialWireSetComponent : public engine::Component, public IWireParent, public IFocusable {
public:
    using WireSnippedDelegate = engine::Event<void(int wireIndex)>;

    WireSnippedDelegate OnWireSnipped;
    engine::Ptr<engine::GameObject> TouchUITemplate;
    std::vector<engine::Ptr<SnippableWire>> wires;
    engine::OptionalPtr<FloatingHoldable> Bomb;  ///< whose focus brings up the touch overlay

    void WireSnipped(int index) override { OnWireSnipped(index); }
    void Focused() override {}
    void Defocused() override { HideTouchUI(); }

private:
    void OnCreated() override;
    void OnStarted() override;

    void RemoveSpareWires();
    void ShowTouchUI();
    void HideTouchUI();

    engine::Ptr<WireSetUI> touchUI;

    BOOST_DESCRIBE_CLASS(TutorialWireSetComponent, (engine::Component), (TouchUITemplate, wires, Bomb), (), ())
};

}  // namespace game
