#include "engine/animation/AnimatedProperty.h"

#include <bit>
#include <cstring>

#include "engine/data/Bundle.h"
#include "engine/data/ContentError.h"
#include "engine/data/TypeOf.h"
#include "engine/render/Renderer.h"
#include "engine/render/assets/Material.h"

namespace engine {
namespace {

/// The object before the colon, and the text after it.
std::pair<GameObject*, std::string> Locate(GameObject& root, const std::string& name) {
    const std::size_t colon = name.rfind(':');
    if (colon == std::string::npos) return {&root, name};
    GameObject* object = root.Find(name.substr(0, colon));
    if (!object || !object->IsInside(root)) throw ContentError(name, "no such object");
    return {object, name.substr(colon + 1)};
}

AnimatedProperty OfPose(GameObject* object, Vec3 rest, void (GameObject::*set)(Vec3)) {
    return {object, [=](Vec4 value) { (object->*set)(Vec3(value)); }, Vec4(rest, 1)};
}

/// For the types that are a row of up to four numbers.
template <class T>
AnimatedProperty OfNumbers(Component* component, void* field) {
    static_assert(std::is_trivially_copyable_v<T> && sizeof(T) <= sizeof(Vec4));
    Vec4 rest(0);
    std::memcpy(&rest.x, field, sizeof(T));
    return {component, [field](Vec4 value) { std::memcpy(field, &value, sizeof(T)); }, rest};
}

AnimatedProperty OfField(Component* component, const std::string& name) {
    if (name == "enabled")
        return {component, [=](Vec4 value) { component->SetEnabled(value.x); }, Vec4(component->IsEnabled()), true};

    const Field* described = component->Class()->FindField(name);
    if (!described) throw ContentError(component->Describe(), "has no described field " + name);
    void* field = described->In(dynamic_cast<void*>(component));
    const std::type_info& type = *described->Type().Id;
    if (type == typeid(float)) return OfNumbers<float>(component, field);
    if (type == typeid(Vec2)) return OfNumbers<Vec2>(component, field);
    if (type == typeid(Vec3)) return OfNumbers<Vec3>(component, field);
    if (type == typeid(Vec4)) return OfNumbers<Vec4>(component, field);
    if (type == typeid(Color)) return OfNumbers<Color>(component, field);
    if (type != typeid(bool)) throw ContentError(name, "a field of this type cannot be animated");
    bool* flag = static_cast<bool*>(field);
    return {component, [flag](Vec4 value) { *flag = value.x; }, Vec4(*flag), true};
}

AnimatedProperty OfMaterial(const GameObject& object, const std::string& name) {
    static const std::map<std::string, float Material::*> NUMBERS = {{"BlendAmount", &Material::BlendAmount},
                                                                     {"Glow", &Material::Glow},
                                                                     {"Halo", &Material::Halo},
                                                                     {"Outline", &Material::Outline}};
    static const std::map<std::string, Color Material::*> COLOURS = {{"Colour", &Material::Colour},
                                                                     {"Emission", &Material::Emission}};

    Renderer* renderer = object.GetComponent<Renderer>();
    const MaterialPtr material = renderer ? renderer->SharedMaterial() : nullptr;
    if (!material) throw ContentError(object.Path(), "has no material");
    if (NUMBERS.contains(name)) {
        const auto number = NUMBERS.at(name);
        return {renderer, [=](Vec4 value) { renderer->OwnMaterial().*number = value.x; }, Vec4((*material).*number)};
    }
    if (!COLOURS.contains(name)) throw ContentError(name, "no such value of a material can be animated");
    const auto colour = COLOURS.at(name);
    return {renderer, [=](Vec4 value) { renderer->OwnMaterial().*colour = std::bit_cast<Color>(value); },
            std::bit_cast<Vec4>((*material).*colour)};
}

bool MayName(const Type* type) {
    return type && Bundle::Current().MayHave(*type);
}

Component* FindComponent(const GameObject& object, const std::string& className) {
    const Type* wanted = Classes::Find(className);
    for (const auto& component : object.Components()) {
        const Type* type = component->Class();
        if (wanted && MayName(type) && (type == wanted || type->DerivesFrom(*wanted))) return component.get();
    }
    throw ContentError(object.Path(), "has no component " + className);
}

}  // namespace

AnimatedProperty AnimatedProperty::Find(GameObject& root, const std::string& name) {
    const auto located = Locate(root, name);
    GameObject* object = located.first;
    const std::string& property = located.second;
    if (property == "position") return OfPose(object, object->LocalPosition(), &GameObject::SetLocalPosition);
    if (property == "scale") return OfPose(object, object->LocalScale(), &GameObject::SetLocalScale);
    if (property == "rotation") {
        const Vec3 angles = object->LocalEulerAngles();
        const Vec3 nearestToZero(DeltaAngle(0, angles.x), DeltaAngle(0, angles.y), DeltaAngle(0, angles.z));
        return OfPose(object, nearestToZero, &GameObject::SetLocalEulerAngles);
    }
    if (property == "active")
        return {object, [=](Vec4 value) { object->SetActive(value.x); }, Vec4(object->IsActiveSelf()), true};

    const std::size_t dot = property.find('.');
    if (dot == std::string::npos) throw ContentError(name, "no such property");
    const std::string holder = property.substr(0, dot);
    const std::string field = property.substr(dot + 1);
    return holder == "Material" ? OfMaterial(*object, field) : OfField(FindComponent(*object, holder), field);
}

std::pair<Component*, std::string> FindAnimationCall(GameObject& root, const std::string& name) {
    const auto [object, method] = Locate(root, name);
    for (const auto& component : object->Components())
        if (MayName(component->Class()) && component->Class()->FindMethod(method)) return {component.get(), method};
    throw ContentError(name, "no component has such a described method");
}

}  // namespace engine
