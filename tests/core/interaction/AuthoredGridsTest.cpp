#include "core/interaction/Selectable.h"
#include "engine/data/Resources.h"
#include "support/GameTest.h"

namespace game {
namespace {

using AuthoredGrids = GameTest;

/// The same cells and rules, with nodes that do nothing.
Selectable& BareCopyOf(const Selectable& authored) {
    auto& grid = engine::GameObject::Create(authored.Name()).GetOrAddComponent<Selectable>();
    grid.ChildRowLength = authored.ChildRowLength;
    grid.UseRowBasedChildSelection = authored.UseRowBasedChildSelection;
    grid.AllowSelectionWrapX = authored.AllowSelectionWrapX;
    grid.AllowSelectionWrapY = authored.AllowSelectionWrapY;
    for (const Selectable* child : authored.Children) {
        auto& cell = grid.Children.emplace_back();
        if (!child || !child->IsEnabled() || child->IsPassThrough) continue;
        cell = &engine::GameObject::Create(child->Name(), &grid.Owner()).GetOrAddComponent<Selectable>();
        cell->Parent = &grid;
    }
    grid.Init();
    return grid;
}

/// As a player would go, and the automated defuser does: a step to the side, a step up or down, and again.
bool LeadsTo(const Selectable* at, const Selectable& goal) {
    const auto step = [&at](Direction direction) {
        if (const Selectable* next = at->GetSelectable(direction)) at = next;
    };
    for (std::size_t moves = goal.Parent->Children.size(); moves > 0; --moves) {
        if (at->x != goal.x) step(goal.x < at->x ? Direction::Left : Direction::Right);
        if (at->y != goal.y) step(goal.y < at->y ? Direction::Up : Direction::Down);
    }
    return at == &goal;
}

TEST_F(AuthoredGrids, LeadFromEachChildToEveryOther) {
    int walks = 0;
    for (const std::filesystem::path file : engine::Resources::List("templates", ".json")) {
        const std::string name = file.lexically_relative("templates").replace_extension().string();
        const engine::GameObject& prototype = engine::Templates::Read(file);
        for (const auto* authored : prototype.GetComponentsInChildren<Selectable>(engine::Search::WithInactive)) {
            const Selectable& grid = BareCopyOf(*authored);
            for (const Selectable* from : grid.Children) {
                for (const Selectable* to : grid.Children) {
                    if (!from || !to || from == to) continue;
                    EXPECT_TRUE(LeadsTo(from, *to)) << name << ": from " << from->Name() << " to " << to->Name();
                    ++walks;
                }
            }
        }
    }
    EXPECT_GT(walks, 100);
}

}  // namespace
}  // namespace game
