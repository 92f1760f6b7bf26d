#pragma once

#include "engine/scene/Component.h"

namespace game {

/// Interchangeable templates, such as rooms or bomb cases, from which one is drawn. The mods' templates of the same
/// sort as `Default` join the authored ones, once.
class ObjectPool : public engine::Component {
public:
    engine::Ptr<engine::GameObject> Default;  ///< stands in for an empty pool
    engine::OptionalPtrs<engine::GameObject> Objects;

    /// One draw of the global stream, unless the pool is empty.
    engine::GameObject* GetRandomObject();
    template <class T>
    T* GetRandomObject() {
        const engine::GameObject* drawn = GetRandomObject();
        return drawn ? drawn->GetComponent<T>() : nullptr;
    }
    void AddMods();

private:
    void OnCreated() override { AddMods(); }

    bool modsAdded = false;

    BOOST_DESCRIBE_CLASS(ObjectPool, (engine::Component), (Default, Objects), (), ())
};

}  // namespace game
