#pragma once

#include "engine/scene/Component.h"

namespace engine {

/// All objects of the loaded scenes, and their lives from frame to frame.
class World {
public:
    /// The objects without a parent, new ones last.
    static const std::vector<GameObject*>& Roots() { return roots; }

    template <class T>
    static T* FindComponent(Search search = Search::ActiveOnly) {
        for (const GameObject* root : roots)
            if (T* found = root->IsSearched(search) ? root->GetComponentInChildren<T>(search) : nullptr) return found;
        return nullptr;
    }
    template <class T>
    static std::vector<T*> FindComponents(Search search = Search::ActiveOnly) {
        std::vector<T*> found;
        for (const GameObject* root : roots)
            if (root->IsSearched(search)) root->AppendComponentsInChildren(found, search);
        return found;
    }

    /// Lets an object outlive every scene. One that has a parent moves to the top.
    static void KeepAcrossScenes(GameObject& object);
    static bool IsKept(const GameObject& object);

    /// An empty prototype, for a template that is read or put together by code.
    static GameObject& CreatePrototype(std::string name);

private:
    friend class Application;
    friend class Component;
    friend class GameObject;
    friend class Scenes;
    friend void Destroy(GameObject* object);
    friend void Destroy(Component* component);

    /// Moves the children of a sleeping object to the top, wakes them together, and does away with the object.
    static void Unpack(GameObject& holder);

    static void ArrangeStart(Component& component);
    static void StartComponents();
    static void Step();
    static void LateStep();
    static void PhysicsStep();
    static void RunSteps(Component::StepKind kind, void (Component::*step)());

    static void Destroy(GameObject& object);
    static void Destroy(Component& component);
    static void DestroyAll(bool keptOnesToo);
    static void SetDestroyed(GameObject& object, bool destroyed);
    static void FreeDestroyed();

    static std::vector<GameObject*>& roots;       ///< owned
    static std::vector<GameObject*>& prototypes;  ///< owned
};

/// Deactivates the object and takes it out of the scene: every handle to it or to anything below it reads empty from
/// now on. `OnDestroyed` runs, and the memory goes, at the end of the frame. Nothing happens for none.
void Destroy(GameObject* object);
/// The same for one component; its object stays.
void Destroy(Component* component);

}  // namespace engine
