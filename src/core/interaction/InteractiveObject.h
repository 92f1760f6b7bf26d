#pragma once

#include "engine/scene/Component.h"
#include "rules/Direction.h"

namespace game {

enum class MouseButtons { Interact };

using PushEvent = engine::Event<void()>;
using ToggleEvent = engine::Event<void(bool toggleState)>;

/// Base of the parts that react to input: buttons, wires, switches, knobs. The `Selectable` beside it passes on
/// interactions, analog values and directions.
class InteractiveObject : public engine::Component {
public:
    using InteractiveEvent = engine::Event<void(InteractiveObject&)>;
    using MouseEvent = engine::Event<void(InteractiveObject&, MouseButtons)>;
    using AnalogEvent = engine::Event<void(InteractiveObject&, float horizontal, float vertical)>;
    using DirectionEvent = engine::Event<bool(InteractiveObject&, Direction)>;

    InteractiveEvent OnInteract;
    InteractiveEvent OnInteractComplete;  ///< loses its handlers each time it is raised
    InteractiveEvent OnInteractEnded;
    MouseEvent OnMouseDown;
    MouseEvent OnMouseUp;
    AnalogEvent OnHandleAnalog;
    DirectionEvent OnHandleDirection;

    virtual void Interact();
    virtual void InteractEnded();
    virtual bool IsInteracting() const { return isInteracting; }
    virtual void InputMouseDown(MouseButtons button) { OnMouseDown(*this, button); }
    virtual void InputMouseUp(MouseButtons button) { OnMouseUp(*this, button); }
    virtual void HandleAnalog(float horizontal, float vertical) { OnHandleAnalog(*this, horizontal, vertical); }
    /// True when it used the direction up, so that the selection stays.
    virtual bool HandleDirection(Direction direction) { return OnHandleDirection(*this, direction); }

    /// A part calls this when its interaction is over. Does nothing for one whose interaction ends on release.
    void InvokeOnInteractComplete();

protected:
    bool isInteracting = false;

    BOOST_DESCRIBE_CLASS(InteractiveObject, (engine::Component), (), (), ())
};

}  // namespace game
