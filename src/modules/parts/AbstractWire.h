#pragma once

#include "core/interaction/InteractiveObject.h"
#include "engine/ui/Button.h"
#include "modules/parts/IWireParent.h"

namespace game {

/// What all wires share: a press cuts them once, with a snip, and tells their owner. The outline of their
/// `Selectable` follows whichever model shows: its `Shape` is that model, or the object above both.
class AbstractWire : public InteractiveObject {
public:
    bool Interactive = true;  ///< otherwise a press only raises `OnInteract`
    IWireParent* ParentComponent = nullptr;
    int WireIndex = 0;
    /// Where its button of the touch overlay stands.
    engine::Ptr<engine::GameObject> TouchUIAnchor;

    /// Becomes the wire with this index of the owner, and that child of the owner's `Selectable`.
    template <class Module>
    void Join(Module& module, int index) {
        ParentComponent = &module;
        TakePlace(module.Owner(), index);
    }

    bool Snipped() const { return snipped; }
    /// Becoming true tells the owner. The model stays as it is until `RefreshModel`.
    void SetSnipped(bool isSnipped);
    /// Shows the whole model or the cut one.
    virtual void RefreshModel() = 0;

    void Interact() override;
    /// Also cuts a wire that takes no direct presses.
    void InteractFromUI();
    /// The button of the touch overlay that cuts it, if there is one.
    engine::Button* TouchButton() const { return touchButton; }
    /// From now on only this button cuts it. The button stays over the wire while that is there and whole.
    void SetTouchButton(engine::Button& button);

protected:
    /// From now on only `InteractFromUI` cuts it, and it has neither outline nor hit area.
    void LeaveToTouchUI();
    /// After the owner was told.
    virtual void OnSnipped() {}

    /// Shows its button and listens to it, unless it is cut; or hides the button and leaves it to other wires.
    void ShowTouchButton(bool shown);

private:
    void TakePlace(const engine::GameObject& module, int index);
    void Cut();

    engine::Ptr<engine::Button> touchButton;
    bool snipped = false;
    bool onlyInteractFromUI = false;

    BOOST_DESCRIBE_CLASS(AbstractWire, (InteractiveObject), (Interactive, WireIndex, TouchUIAnchor), (), ())
};

}  // namespace game
