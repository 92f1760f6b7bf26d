#include "engine/render/SortingGroup.h"

#include "engine/data/TypeOf.h"
#include "engine/render/Renderer.h"
#include "engine/scene/GameObject.h"

namespace engine {
namespace {

const SortingGroup* WorkingGroupOn(const GameObject& object) {
    const auto* group = object.GetComponent<SortingGroup>();
    return group && group->IsActiveAndEnabled() ? group : nullptr;
}

void AddGroupMembers(const GameObject& object, std::vector<Renderer*>& members) {
    for (Renderer* renderer : object.GetComponents<Renderer>())
        if (renderer->IsActiveAndEnabled()) members.push_back(renderer);
    for (const GameObject* child : object.Children())
        if (child->IsActiveSelf() && !WorkingGroupOn(*child)) AddGroupMembers(*child, members);
}

}  // namespace

ENGINE_REGISTER_FOR_ALL(SortingGroup);

int SortingGroup::OrderInWorld() const {
    const SortingGroup* outer = Outer();
    return Order + (outer ? outer->OrderInWorld() : 0);
}

float SortingGroup::OpacityInWorld() const {
    const SortingGroup* outer = Outer();
    return Clamp01(Opacity) * (outer ? outer->OpacityInWorld() : 1);
}

std::vector<Renderer*> SortingGroup::Members() const {
    std::vector<Renderer*> members;
    AddGroupMembers(Owner(), members);
    return members;
}

const SortingGroup* SortingGroup::Outer() const {
    for (const GameObject* above = Owner().Parent(); above; above = above->Parent())
        if (const SortingGroup* group = WorkingGroupOn(*above)) return group;
    return nullptr;
}

}  // namespace engine
