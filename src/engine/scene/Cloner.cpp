#include "engine/scene/Cloner.h"

#include <stdexcept>

#include "engine/log/Console.h"

namespace engine {
namespace {

void RequireRegistered(const GameObject& object) {
    for (const auto& component : object.Components())
        if (!component->Class() || !component->Class()->Create)
            throw std::logic_error(component->Describe() + " cannot be copied: its class is not registered");
    for (const GameObject* child : object.Children()) RequireRegistered(*child);
}

bool MayHoldHandles(const Type& type) {
    if (type.Element) return MayHoldHandles(type.Element());
    return type.Is == Type::Kind::Reference || type.Is == Type::Kind::Record;
}

}  // namespace

GameObject& Cloner::CloneAsleep(const GameObject& original, GameObject* parent) {
    std::unique_ptr<GameObject> copy(new GameObject);
    copy->Name = original.Name;
    copy->isPrototype = parent && parent->isPrototype;
    CloneInto(original, *copy);
    copy->Link(parent);
    return *copy.release();
}

void Cloner::CloneInto(const GameObject& original, GameObject& prototype) {
    RequireRegistered(original);
    CopyObjects(original, prototype);
    CopyFields(original);
    ForgetTwins(original);
    prototype.MarkMoved();
}

void Cloner::Wake(GameObject& copy) {
    copy.RefreshActivity();
}

void Cloner::CopyObjects(const GameObject& original, GameObject& copy) {
    original.twin = &copy;
    copy.Layer = original.Layer;
    copy.localPosition = original.localPosition;
    copy.localRotation = original.localRotation;
    copy.localScale = original.localScale;
    copy.isActiveSelf = original.isActiveSelf;

    copy.components.reserve(original.components.size());
    for (const auto& component : original.components) {
        // A mod's constructor may throw; that costs the copy this one component.
        std::unique_ptr<Component> twin;
        Console::Guard([&] { twin.reset(static_cast<Component*>(component->type->Create())); },
                       [&] { return component->Describe(); });
        if (!twin) continue;
        twin->isEnabled = component->isEnabled;
        component->twin = &copy.Attach(std::move(twin), component->type);
    }
    copy.children.reserve(original.children.size());
    for (const GameObject* child : original.children) {
        GameObject& twin = *copy.children.emplace_back(new GameObject);
        twin.Name = child->Name;
        twin.parent = &copy;
        twin.isPrototype = copy.isPrototype;
        CopyObjects(*child, twin);
    }
}

void Cloner::CopyFields(const GameObject& original) {
    for (const auto& component : original.components) {
        if (!component->twin) continue;
        void* source = dynamic_cast<void*>(component.get());
        void* target = dynamic_cast<void*>(component->twin);
        for (const Field& field : component->type->Fields) {
            const Type& type = field.Type();
            void* value = field.In(target);
            type.Assign(value, field.In(source));
            TurnHandles(type, value);
        }
    }
    for (const GameObject* child : original.children) CopyFields(*child);
}

void Cloner::TurnHandles(const Type& type, void* value) {
    if (!MayHoldHandles(type)) return;
    if (type.Is == Type::Kind::Reference) {
        const Object* target = type.GetTarget(value);
        if (target && target->twin) type.SetTarget(value, target->twin);
    } else if (type.Is == Type::Kind::Record) {
        for (const Field& field : type.Fields) TurnHandles(field.Type(), field.In(value));
    } else {
        type.ForEach(value,
                     [&](auto, const void* element) { TurnHandles(type.Element(), const_cast<void*>(element)); });
    }
}

void Cloner::ForgetTwins(const GameObject& original) {
    original.twin = nullptr;
    for (const auto& component : original.components) component->twin = nullptr;
    for (const GameObject* child : original.children) ForgetTwins(*child);
}

GameObject& Instantiate(const GameObject& original, GameObject* parent, const std::function<void(GameObject&)>& setUp) {
    GameObject& copy = Cloner::CloneAsleep(original, parent);
    if (setUp) setUp(copy);
    Cloner::Wake(copy);
    return copy;
}

GameObject& Instantiate(const GameObject& original, Vec3 position, Quat rotation, GameObject* parent) {
    return Instantiate(original, parent, [&](GameObject& copy) {
        copy.SetPosition(position);
        copy.SetRotation(rotation);
    });
}

}  // namespace engine
