#include "engine/render/DrawList.h"

#include <span>
#include <unordered_set>

#include "engine/log/Console.h"
#include "engine/render/Renderer.h"
#include "engine/render/SortingGroup.h"
#include "engine/render/assets/Material.h"
#include "engine/render/assets/Mesh.h"

namespace engine {
namespace {

void SubmitGuarded(Renderer& renderer, DrawList& list) {
    Console::Guard([&] { renderer.Submit(list); }, [&] { return renderer.Describe(); });
}

void SubmitGroup(const SortingGroup& group, std::span<Renderer* const> members, DrawList& list) {
    const float opacity = group.OpacityInWorld();
    if (opacity <= 0) return;
    const std::size_t firstItem = list.Items.size(), firstGlow = list.Glows.size();
    for (Renderer* renderer : members) SubmitGuarded(*renderer, list);
    for (DrawGlow& glow : std::span(list.Glows).subspan(firstGlow)) glow.Colour.A *= opacity;
    if (list.Items.size() == firstItem) return;

    const DrawItem& paper = list.Items[firstItem];
    const DrawGroup place{firstItem, group.OrderInWorld() + paper.RenderOrder + paper.Material->RenderOrder,
                          paper.Matrix * Vec4(paper.Mesh->Bounds().Center, 1), opacity};
    for (DrawItem& item : std::span(list.Items).subspan(firstItem)) {
        item.Group = place;
        item.Tint.A *= opacity;
    }
}

}  // namespace

void DrawList::Collect(Vec3 eye) {
    Eye = eye;
    Items.clear();
    Glows.clear();
    std::unordered_set<const Renderer*> grouped;
    for (const SortingGroup* group : SortingGroup::All()) {
        const std::vector<Renderer*> members = group->Members();
        grouped.insert(members.begin(), members.end());
        SubmitGroup(*group, members, *this);
    }
    for (Renderer* renderer : Renderer::All())
        if (!grouped.contains(renderer)) SubmitGuarded(*renderer, *this);
}

}  // namespace engine
