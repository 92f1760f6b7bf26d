#include "engine/scene/GameObject.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "engine/scene/Component.h"
#include "engine/scene/World.h"

namespace engine {

GameObject& GameObject::Create(std::string name, GameObject* parent) {
    GameObject& object = *new GameObject;
    object.Name = std::move(name);
    object.isPrototype = parent && parent->isPrototype;
    object.Link(parent);
    object.SpreadActivity();
    return object;
}

GameObject::~GameObject() {
    for (const GameObject* child : children) delete child;
}

void GameObject::SetActive(bool active) {
    isActiveSelf = active;
    RefreshActivity();
}

void GameObject::SetParent(GameObject* newParent, Keep keep) {
    if (newParent == parent || isBeingDestroyed) return;
    if (newParent && (newParent->IsInside(*this) || newParent->isPrototype != isPrototype))
        throw std::logic_error(Path() + " cannot become a child of " + newParent->Path());

    const Vec3 position = Position();
    const Quat rotation = Rotation();
    const Vec3 scale = WorldScale();
    isKept = !newParent && World::IsKept(*this);
    Unlink();
    Link(newParent);
    MarkMoved();
    if (keep == Keep::WorldPose) {
        SetPosition(position);
        SetRotation(rotation);
        const Vec3 above = parent ? parent->WorldScale() : Vec3(1);
        if (above.x * above.y * above.z != 0) SetLocalScale(scale / above);
    }
    RefreshActivity();
}

int GameObject::SiblingIndex() const {
    return static_cast<int>(std::ranges::find(Siblings(), this) - Siblings().begin());
}

void GameObject::SetSiblingIndex(int index) {
    std::vector<GameObject*>& siblings = Siblings();
    if (std::erase(siblings, this))
        siblings.insert(siblings.begin() + std::clamp(index, 0, static_cast<int>(siblings.size())), this);
}

bool GameObject::IsInside(const GameObject& other) const {
    return this == &other || (parent && parent->IsInside(other));
}

GameObject* GameObject::Find(std::string_view path) const {
    auto* object = const_cast<GameObject*>(this);
    while (object && !path.empty()) {
        const std::string_view step = path.substr(0, path.find('/'));
        path.remove_prefix(std::min(step.size() + 1, path.size()));
        if (step == "..") {
            object = object->parent;
        } else if (!step.empty() && step != ".") {
            const auto child = std::ranges::find(object->children, step, &GameObject::Name);
            object = child == object->children.end() ? nullptr : *child;
        }
    }
    return object;
}

std::string GameObject::Path() const {
    return parent ? parent->Path() + "/" + Name : Name;
}

void GameObject::SetLocalPosition(Vec3 position) {
    localPosition = position;
    MarkMoved();
}

void GameObject::SetLocalRotation(Quat rotation) {
    localRotation = glm::normalize(rotation);
    MarkMoved();
}

void GameObject::SetLocalScale(Vec3 scale) {
    localScale = scale;
    MarkMoved();
}

Quat GameObject::Rotation() const {
    return parent ? parent->Rotation() * localRotation : localRotation;
}

Vec3 GameObject::WorldScale() const {
    return parent ? parent->WorldScale() * localScale : localScale;
}

void GameObject::SetPosition(Vec3 position) {
    SetLocalPosition(parent ? parent->InverseTransformPoint(position) : position);
}

void GameObject::SetRotation(Quat rotation) {
    SetLocalRotation(parent ? glm::conjugate(parent->Rotation()) * rotation : rotation);
}

const Mat4& GameObject::WorldMatrix() const {
    if (!isMatrixStale) return worldMatrix;
    const glm::mat3 axes = glm::mat3_cast(localRotation);
    worldMatrix = Mat4(Vec4(axes[0] * localScale.x, 0), Vec4(axes[1] * localScale.y, 0),
                       Vec4(axes[2] * localScale.z, 0), Vec4(localPosition, 1));
    if (parent) worldMatrix = parent->WorldMatrix() * worldMatrix;
    isMatrixStale = false;
    return worldMatrix;
}

Vec3 GameObject::InverseTransformPoint(Vec3 world) const {
    const glm::mat3 axes(WorldMatrix());
    return glm::determinant(axes) == 0 ? Vec3(0) : glm::inverse(axes) * (world - Position());
}

Component& GameObject::AddComponent(const Type& type) {
    std::unique_ptr<Object> made(type.Create ? type.Create() : nullptr);
    if (!dynamic_cast<Component*>(made.get())) throw std::logic_error(type.Name + " is no component that can be made");
    Component& component = Attach(std::unique_ptr<Component>(static_cast<Component*>(made.release())), &type);
    Wake(component);
    return component;
}

void GameObject::ThrowMissing(const std::type_info& wanted, const char* place) const {
    throw std::logic_error(fmt::format("{} needs a {}{}", Path(), SimpleNameOf(wanted), place));
}

Component& GameObject::Attach(std::unique_ptr<Component> component, const Type* type) {
    component->owner = this;
    component->type = type;
    return *components.emplace_back(std::move(component));
}

void GameObject::Wake(Component& component) {
    component.Refresh();
}

void GameObject::Link(GameObject* newParent) {
    parent = newParent;
    Siblings().push_back(this);
}

void GameObject::Unlink() {
    std::erase(Siblings(), this);
}

std::vector<GameObject*>& GameObject::Siblings() const {
    return parent ? parent->children : isPrototype ? World::prototypes : World::roots;
}

void GameObject::RefreshActivity() {
    const bool was = isActiveInHierarchy;
    SpreadActivity();
    if (was != isActiveInHierarchy) RefreshComponents();
}

void GameObject::SpreadActivity() {
    const bool active = isActiveSelf && !isPrototype && !isBeingDestroyed && (!parent || parent->isActiveInHierarchy);
    if (std::exchange(isActiveInHierarchy, active) == active) return;
    for (GameObject* child : children) child->SpreadActivity();
}

void GameObject::RefreshComponents() {
    // Over a snapshot, since a hook may add, move and destroy. Refreshing twice does no harm.
    for (Component* component : GetComponentsInChildren<Component>(Search::WithInactive)) component->Refresh();
}

void GameObject::MarkMoved() {
    if (std::exchange(isMatrixStale, true)) return;
    for (GameObject* child : children) child->MarkMoved();
}

}  // namespace engine
