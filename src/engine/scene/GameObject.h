#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Type.h"
#include "engine/math/Math.h"
#include "engine/scene/Ptr.h"

namespace engine {

class Component;

enum class Search { ActiveOnly, WithInactive };
/// Which pose an object keeps when it gets another parent.
enum class Keep { WorldPose, LocalPose };

/// A node of a scene: a name, a pose relative to its parent, children and components. The objects of a template are
/// prototypes: their fields can be read and edited, but no hook ever runs in them and no search of the scenes finds
/// them. Searches go in hierarchy order, by class, base class or interface, and leave out what is destroyed.
class GameObject final : public Object {
public:
    std::string Name;
    int Layer = 0;  ///< 0 to 31, for rays and cameras

    /// A new, empty, active object, at the top of the current scene unless it gets a parent.
    static GameObject& Create(std::string name, GameObject* parent = nullptr);
    ~GameObject() override;

    bool IsActiveSelf() const { return isActiveSelf; }
    bool IsActiveInHierarchy() const { return isActiveInHierarchy; }
    /// Immediate: the hooks of the whole subtree run inside the call, and deactivating stops its tasks.
    void SetActive(bool active);

    GameObject* Parent() const { return parent; }
    /// Changes while children come and go: copy it before a loop that adds, moves or destroys them.
    const std::vector<GameObject*>& Children() const { return children; }
    void SetParent(GameObject* newParent, Keep keep = Keep::WorldPose);
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    /// Whether it is the other object or lies below it.
    bool IsInside(const GameObject& other) const;
    /// Follows a path of names such as "Lamps/0/Lit"; ".." is the parent.
    GameObject* Find(std::string_view path) const;
    /// The names from the top down to this object.
    std::string Path() const;

    Vec3 LocalPosition() const { return localPosition; }
    Quat LocalRotation() const { return localRotation; }
    Vec3 LocalEulerAngles() const { return EulerAngles(localRotation); }
    Vec3 LocalScale() const { return localScale; }
    void SetLocalPosition(Vec3 position);
    void SetLocalRotation(Quat rotation);
    void SetLocalEulerAngles(Vec3 degrees) { SetLocalRotation(Euler(degrees)); }
    void SetLocalScale(Vec3 scale);

    Vec3 Position() const { return Vec3(WorldMatrix()[3]); }
    Quat Rotation() const;
    /// The product of the scales from the top down; exact unless it is turned inside something unevenly scaled.
    Vec3 WorldScale() const;
    void SetPosition(Vec3 position);
    void SetRotation(Quat rotation);
    Vec3 Right() const { return Rotation() * RIGHT; }
    Vec3 Up() const { return Rotation() * UP; }
    Vec3 Forward() const { return Rotation() * FORWARD; }

    const Mat4& WorldMatrix() const;
    Vec3 TransformPoint(Vec3 local) const { return Vec3(WorldMatrix() * Vec4(local, 1)); }
    Vec3 InverseTransformPoint(Vec3 world) const;

    /// Its hooks run inside the call if the object is active; `setUp` is given the component before that.
    template <class T, class SetUp>
    T& AddComponent(SetUp&& setUp) {
        T& component = static_cast<T&>(Attach(std::make_unique<T>(), Classes::Find(typeid(T))));
        setUp(component);
        Wake(component);
        return component;
    }
    template <class T>
    T& AddComponent() {
        return AddComponent<T>([](T&) {});
    }
    /// Adds a component of a registered class.
    Component& AddComponent(const Type& type);
    template <class T>
    T& GetOrAddComponent() {
        T* present = GetComponent<T>();
        return present ? *present : AddComponent<T>();
    }
    const std::vector<std::unique_ptr<Component>>& Components() const { return components; }

    template <class T>
    T* GetComponent() const {
        for (const auto& component : components)
            if (T* match = dynamic_cast<T*>(component.get())) return match;
        return nullptr;
    }
    template <class T>
    std::vector<T*> GetComponents() const {
        std::vector<T*> found;
        AppendComponents(found);
        return found;
    }
    /// On this object, active or not, and below it.
    template <class T>
    T* GetComponentInChildren(Search search = Search::ActiveOnly) const {
        if (T* own = GetComponent<T>()) return own;
        for (const GameObject* child : children)
            if (T* below = child->IsSearched(search) ? child->GetComponentInChildren<T>(search) : nullptr) return below;
        return nullptr;
    }
    template <class T>
    std::vector<T*> GetComponentsInChildren(Search search = Search::ActiveOnly) const {
        std::vector<T*> found;
        AppendComponentsInChildren(found, search);
        return found;
    }
    /// On this object and above it.
    template <class T>
    T* GetComponentInParent() const {
        T* own = GetComponent<T>();
        return own || !parent ? own : parent->GetComponentInParent<T>();
    }
    /// These three are for what must be there: they throw the names of the object and of the class that it lacks.
    template <class T>
    T& NeedComponent() const {
        if (T* found = GetComponent<T>()) return *found;
        ThrowMissing(typeid(T), "");
    }
    template <class T>
    T& NeedComponentInChildren(Search search = Search::ActiveOnly) const {
        if (T* found = GetComponentInChildren<T>(search)) return *found;
        ThrowMissing(typeid(T), " on it or below it");
    }
    template <class T>
    T& NeedComponentInParent() const {
        if (T* found = GetComponentInParent<T>()) return *found;
        ThrowMissing(typeid(T), " on it or above it");
    }

private:
    friend class Cloner;
    friend class World;

    GameObject() = default;

    [[noreturn]] void ThrowMissing(const std::type_info& wanted, const char* place) const;
    Component& Attach(std::unique_ptr<Component> component, const Type* type);
    void Wake(Component& component);
    /// Puts an object that stands nowhere among the children of the parent, or at the top.
    void Link(GameObject* newParent);
    void Unlink();
    std::vector<GameObject*>& Siblings() const;
    void RefreshActivity();
    void SpreadActivity();
    void RefreshComponents();
    void MarkMoved();

    bool IsSearched(Search search) const { return isActiveSelf || search == Search::WithInactive; }
    template <class T>
    void AppendComponents(std::vector<T*>& found) const {
        for (const auto& component : components)
            if (T* match = dynamic_cast<T*>(component.get())) found.push_back(match);
    }
    template <class T>
    void AppendComponentsInChildren(std::vector<T*>& found, Search search) const {
        AppendComponents(found);
        for (const GameObject* child : children)
            if (child->IsSearched(search)) child->AppendComponentsInChildren(found, search);
    }

    GameObject* parent = nullptr;
    std::vector<GameObject*> children;  ///< owned
    std::vector<std::unique_ptr<Component>> components;
    Vec3 localPosition{0};
    Quat localRotation = NO_ROTATION;
    Vec3 localScale{1};
    mutable Mat4 worldMatrix;
    mutable bool isMatrixStale = true;  ///< if so, then also for everything below
    bool isActiveSelf = true;
    bool isActiveInHierarchy = false;
    bool isPrototype = false;
    bool isBeingDestroyed = false;
    bool isKept = false;  ///< across scene loads; counts at the top only
};

}  // namespace engine
