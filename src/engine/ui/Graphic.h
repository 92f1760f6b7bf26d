#pragma once

#include "engine/scene/Component.h"

namespace engine {

class Overlay;
struct UiElement;

/// A component that fills the rectangle of its object below a canvas, to be seen or to be pointed at.
class Graphic {
public:
    virtual void Draw(const UiElement& element, Overlay& overlay) = 0;
    /// Whether the pointer stops here instead of reaching what is behind.
    virtual bool StopsPointer() const = 0;

protected:
    ~Graphic() = default;
};

/// The enabled components of an object that have an interface such as `Graphic`.
template <class Interface>
std::vector<Interface*> EnabledComponents(const GameObject& object) {
    std::vector<Interface*> found;
    for (Component* component : object.GetComponents<Component>())
        if (auto* match = dynamic_cast<Interface*>(component); match && component->IsEnabled()) found.push_back(match);
    return found;
}

}  // namespace engine
