#pragma once

#include "engine/scene/Component.h"

namespace engine {

/// Copies an object with all below it. Of each component the described fields are copied, and the handles among
/// them that point into the original are turned to the copy.
class Cloner {
public:
    /// A copy in which no hook has run yet. It is a prototype if its parent is one.
    static GameObject& CloneAsleep(const GameObject& original, GameObject* parent);
    /// Gives a prototype the pose, components and children of the original; its name and parent stay.
    static void CloneInto(const GameObject& original, GameObject& prototype);
    static void Wake(GameObject& copy);

private:
    static void CopyObjects(const GameObject& original, GameObject& copy);
    static void CopyFields(const GameObject& original);
    static void TurnHandles(const Type& type, void* value);
    static void ForgetTwins(const GameObject& original);
};

/// A copy of a template or of a living object, with the same local pose, at the top of the scene unless it gets a
/// parent. `setUp` is given the copy first; then its hooks run, inside the call.
GameObject& Instantiate(const GameObject& original, GameObject* parent = nullptr,
                        const std::function<void(GameObject&)>& setUp = {});
/// The same at a pose in the world.
GameObject& Instantiate(const GameObject& original, Vec3 position, Quat rotation, GameObject* parent = nullptr);

/// A `setUp` for a copy that waits: its hooks run once it is first activated.
inline void Hide(GameObject& copy) {
    copy.SetActive(false);
}

/// Copies the component's object, and answers the component's copy.
template <std::derived_from<Component> T, class... Where>
T& Instantiate(const T& original, Where&&... where) {
    return Instantiate(original.Owner(), std::forward<Where>(where)...).template NeedComponent<T>();
}

}  // namespace engine
