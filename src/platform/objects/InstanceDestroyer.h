#pragma once

#include <memory>

#include "engine/scene/Component.h"

namespace game {

/// Ties what was made at run time for a scene object, such as a copied mesh or material, to that object's life.
class InstanceDestroyer : public engine::Component {
public:
    /// Keeps `obj` until `go` is destroyed.
    static InstanceDestroyer& AddObjectToDestroy(engine::GameObject& go, std::shared_ptr<const void> obj);
    template <class T>
    static InstanceDestroyer& AddObjectToDestroy(engine::GameObject& go, const std::vector<std::shared_ptr<T>>& objs) {
        auto& destroyer = go.GetOrAddComponent<InstanceDestroyer>();
        destroyer.ObjectsToCleanUp.insert(destroyer.ObjectsToCleanUp.end(), objs.begin(), objs.end());
        return destroyer;
    }

    std::vector<std::shared_ptr<const void>> ObjectsToCleanUp;  ///< let go of in this order

private:
    void OnDestroyed() override;

    BOOST_DESCRIBE_CLASS(InstanceDestroyer, (engine::Component), (), (), ())
};

}  // namespace game
