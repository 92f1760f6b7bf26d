#pragma once

#include "engine/math/Color.h"
#include "engine/scene/Component.h"

namespace game {

/// A handle to something whose opacity the menus change: a text, a mesh with a `VertexColor`, an image on the screen.
/// It does nothing once that is destroyed.
class Fadeable {
public:
    /// Those on the object and below it.
    static std::vector<Fadeable> AllIn(const engine::GameObject& object, engine::Search search);

    engine::GameObject& Owner() const { return component->Owner(); }
    float Alpha() const { return component ? colour->A : 0; }
    void SetAlpha(float alpha) const;

private:
    Fadeable(engine::Component* component, engine::Color& colour) : component(component), colour(&colour) {}

    engine::Ptr<engine::Component> component;
    engine::Color* colour;  ///< a field of the component
};

/// Several fadeables on their way, each from its own alpha to its own other one.
class AlphaChange {
public:
    void Add(const Fadeable& fadeable, float from, float to) { parts.push_back({fadeable, from, to}); }
    bool IsEmpty() const { return parts.empty(); }
    /// As the step of a tween from 0 to 1.
    void operator()(float progress) const;

private:
    struct Part {
        game::Fadeable Fadeable;
        float From, To;
    };

    std::vector<Part> parts;
};

}  // namespace game
