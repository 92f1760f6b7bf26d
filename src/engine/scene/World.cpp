#include "engine/scene/World.h"

#include <algorithm>

#include "engine/log/Console.h"

namespace engine {
namespace {

std::vector<Ptr<Component>> waitingToStart;
std::array<std::vector<Ptr<Component>>, 3> stepping;  ///< by kind of step, in the order of starting
std::vector<std::unique_ptr<GameObject>> destroyedObjects;
std::vector<std::unique_ptr<Component>> destroyedComponents;
std::vector<Ptr<Component>> failedInAStep;

/// Tells of the exception that is being handled, but once for each component: it may come again in every frame.
void ReportFailedStep(Component& component) {
    std::erase(failedInAStep, nullptr);
    if (std::ranges::count(failedInAStep, &component, &Ptr<Component>::Get) > 0) return;
    failedInAStep.emplace_back(&component);
    Console::Guard([] { throw; }, [&component] { return component.Describe(); });
}

}  // namespace

// Never freed: whatever is still there when the process ends may refer to statics that are already gone.
std::vector<GameObject*>& World::roots = *new std::vector<GameObject*>;
std::vector<GameObject*>& World::prototypes = *new std::vector<GameObject*>;

void World::KeepAcrossScenes(GameObject& object) {
    object.SetParent(nullptr);
    object.isKept = true;
}

bool World::IsKept(const GameObject& object) {
    return object.parent ? IsKept(*object.parent) : object.isKept;
}

GameObject& World::CreatePrototype(std::string name) {
    GameObject& object = *new GameObject;
    object.Name = std::move(name);
    object.isPrototype = true;
    object.Link(nullptr);
    return object;
}

void World::Unpack(GameObject& holder) {
    const std::vector<GameObject*> objects = std::exchange(holder.children, {});
    std::vector<Component*> components;
    holder.Unlink();
    delete &holder;
    for (GameObject* object : objects) {
        object->Link(nullptr);
        object->SpreadActivity();
        object->AppendComponentsInChildren(components, Search::WithInactive);
    }
    for (Component* component : components) component->Refresh();
}

void World::ArrangeStart(Component& component) {
    waitingToStart.push_back(&component);
}

void World::StartComponents() {
    const auto start = [](Component* component) {
        if (!component) return;
        component->isStartArranged = component->isRunning;  // one that was disabled meanwhile comes again
        if (!component->isRunning) return;
        for (auto& list : stepping) list.push_back(component);
        component->RunHook(&Component::OnStarted);
    };
    for (std::size_t i = 0; i < waitingToStart.size(); ++i) {
        Component* component = std::exchange(waitingToStart[i], nullptr);
        if (component && component->StartsLast()) {
            for (std::size_t later = i + 1; later < waitingToStart.size(); ++later) {
                Component* other = waitingToStart[later];
                if (other && other->owner == component->owner && !other->StartsLast())
                    start(std::exchange(waitingToStart[later], nullptr));
            }
        }
        start(component);
    }
    waitingToStart.clear();
}

void World::Step() {
    RunSteps(Component::STEP, &Component::OnStep);
}

void World::LateStep() {
    RunSteps(Component::LATE_STEP, &Component::OnLateStep);
}

void World::PhysicsStep() {
    RunSteps(Component::PHYSICS_STEP, &Component::OnPhysicsStep);
}

void World::RunSteps(Component::StepKind kind, void (Component::*step)()) {
    std::vector<Ptr<Component>>& list = stepping[kind];
    std::size_t kept = 0;
    for (const Ptr<Component> handle : list) {
        Component* component = handle;
        if (!component) continue;
        try {
            if (component->isRunning) (component->*step)();
        } catch (...) {
            ReportFailedStep(*component);
        }
        if (component->takesStep[kind]) list[kept++] = handle;
    }
    list.resize(kept);
}

void World::Destroy(GameObject& object) {
    if (object.IsDestroyed() || std::exchange(object.isBeingDestroyed, true)) return;
    // Also when it counts as inactive: a hook may destroy it while its own "disabled" hooks are still to come.
    object.SpreadActivity();
    object.RefreshComponents();
    // It keeps its place in the world, since code that is still running may ask for it.
    const Mat4 matrix = object.WorldMatrix();
    object.localRotation = object.Rotation();
    object.localScale = object.WorldScale();
    object.localPosition = Vec3(matrix[3]);
    object.Unlink();
    object.parent = nullptr;
    SetDestroyed(object, true);
    destroyedObjects.emplace_back(&object);
}

void World::Destroy(Component& component) {
    if (component.IsDestroyed() || std::exchange(component.isBeingDestroyed, true)) return;
    component.Refresh();
    auto& siblings = component.owner->components;
    const auto own = std::ranges::find(siblings, &component, &std::unique_ptr<Component>::get);
    destroyedComponents.push_back(std::move(*own));
    siblings.erase(own);
    component.SetDestroyed(true);
}

void World::DestroyAll(bool keptOnesToo) {
    const auto isDoomed = [keptOnesToo](const GameObject* root) { return keptOnesToo || !root->isKept; };
    while (std::ranges::any_of(roots, isDoomed)) {
        // All is disabled before any handle reads empty, so that hooks can still reach the rest of the scene.
        std::vector<Ptr<GameObject>> doomed;
        std::ranges::copy_if(roots, std::back_inserter(doomed), isDoomed);
        for (GameObject* root : doomed)
            if (root) root->SetActive(false);
        for (GameObject* root : doomed) engine::Destroy(root);
        FreeDestroyed();
    }
    FreeDestroyed();
}

void World::SetDestroyed(GameObject& object, bool destroyed) {
    object.SetDestroyed(destroyed);
    object.isBeingDestroyed = true;
    for (const auto& component : object.components) {
        component->SetDestroyed(destroyed);
        component->isBeingDestroyed = true;
    }
    for (GameObject* child : object.children) SetDestroyed(*child, destroyed);
}

void World::FreeDestroyed() {
    std::vector<std::unique_ptr<GameObject>> objects;
    std::vector<std::unique_ptr<Component>> components;
    // The last hooks may destroy more; all of it is freed together, so that no hook meets a freed owner.
    while (!destroyedObjects.empty() || !destroyedComponents.empty()) {
        std::vector<Component*> leaving;
        for (auto& component : std::exchange(destroyedComponents, {})) {
            component->SetDestroyed(false);
            leaving.push_back(components.emplace_back(std::move(component)).get());
        }
        for (auto& object : std::exchange(destroyedObjects, {})) {
            SetDestroyed(*object, false);
            objects.emplace_back(std::move(object))->AppendComponentsInChildren(leaving, Search::WithInactive);
        }
        for (Component* component : leaving)
            if (component->isCreated) component->RunHook(&Component::OnDestroyed);
    }
    components.clear();
}

void Destroy(GameObject* object) {
    if (object) World::Destroy(*object);
}

void Destroy(Component* component) {
    if (component) World::Destroy(*component);
}

}  // namespace engine
