#include "menus/widgets/QvHorizontalLayoutGroup.h"

#include <algorithm>

#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "engine/ui/LayoutGroup.h"

namespace game {

namespace {

const engine::Logger horizontalLayoutGroupLog("QvHorizontalLayoutGroup");

/// The object's selectable, if it has one with a parent.
Selectable* GridMemberOn(const engine::GameObject& object) {
    auto* selectable = object.GetComponent<Selectable>();
    return selectable && selectable->Parent ? selectable : nullptr;
}

int IndexInGrid(const Selectable& selectable) {
    const auto& grid = selectable.Parent->Children;
    const auto cell = std::ranges::find(grid, &selectable, &engine::Ptr<Selectable>::Get);
    return cell == grid.end() ? -1 : cell - grid.begin();
}

std::string NameOrNull(const Selectable* selectable) {
    return selectable ? selectable->Name() : "null";
}

}  // namespace

ENGINE_REGISTER(QvHorizontalLayoutGroup);

void QvHorizontalLayoutGroup::OnCreated() {
    for (engine::GameObject* child : Owner().Children()) {
        const bool isArranged = child->GetComponentInParent<engine::HorizontalLayoutGroup>() ||
                                child->GetComponentInParent<engine::GridLayoutGroup>();
        childData.push_back({child, child->LocalPosition(), child->LocalRotation(), isArranged});
    }
    std::ranges::stable_sort(childData, {}, [](const CachedChildData& child) { return child.OriginalPosition.x; });
}

void QvHorizontalLayoutGroup::SetRTL() {
    const Row row = ChildrenOfTheRow();
    MirrorPlaces(row);
    MirrorGrid(row);
    for (CachedChildData* child : row)
        if (const Selectable* member = GridMemberOn(*child->GO)) child->SelectableIndex = IndexInGrid(*member);
}

QvHorizontalLayoutGroup::Row QvHorizontalLayoutGroup::ChildrenOfTheRow() {
    Row row;
    for (CachedChildData& child : childData) {
        if (!child.GO) continue;
        if (child.IsControlledByEngineLayoutGroup || GridMemberOn(*child.GO))
            row.push_back(&child);
        else
            horizontalLayoutGroupLog.Debug("Skipping {0} as it does not belong to this row", child.GO->Name);
    }
    return row;
}

void QvHorizontalLayoutGroup::MirrorPlaces(const Row& row) const {
    for (int i = 0, j = std::ssize(row) - 1; i < j; ++i, --j) {
        if (row[i]->IsControlledByEngineLayoutGroup) {
            row[i]->GO->SetSiblingIndex(j);
            row[j]->GO->SetSiblingIndex(i);
        } else {
            TakePlace(*row[i], *row[j]);
            TakePlace(*row[j], *row[i]);
        }
    }
}

void QvHorizontalLayoutGroup::TakePlace(const CachedChildData& child, const CachedChildData& partner) const {
    const engine::Vec3 mirrored = child.OriginalPosition * engine::Vec3(-1, 1, 1);
    child.GO->SetLocalPosition(MirrorOnXAxisInsteadOfSwapPositions ? mirrored : partner.OriginalPosition);
    child.GO->SetLocalRotation(partner.OriginalRotation);
}

void QvHorizontalLayoutGroup::MirrorGrid(const Row& row) {
    for (const CachedChildData* child : row) {
        const Selectable* member = GridMemberOn(*child->GO);
        const int index = member ? IndexInGrid(*member) : -1;
        if (index < 0 || index == child->SelectableIndex) continue;

        Selectable& parent = *member->Parent;
        if (cachedParentDefaultSelectableIndex == -1)
            cachedParentDefaultSelectableIndex = parent.DefaultSelectableIndex;
        if (parent.ChildRowLength > 0) ReverseRow(parent, index / parent.ChildRowLength);
        return;
    }
}

void QvHorizontalLayoutGroup::ReverseRow(Selectable& parent, int rowIndex) const {
    horizontalLayoutGroupLog.Debug("Reversing row index {0}", rowIndex);
    auto& grid = parent.Children;
    const int start = rowIndex * parent.ChildRowLength;
    const int end = start + parent.ChildRowLength;
    if (end > std::ssize(grid)) grid.resize(end);

    int& defaultIndex = parent.DefaultSelectableIndex;
    for (int a = start, b = end - 1; a < b; ++a, --b) {
        horizontalLayoutGroupLog.Debug("Swapping index {0} ({1}) and {2} ({3})", a, NameOrNull(grid[a]), b,
                                       NameOrNull(grid[b]));
        std::swap(grid[a], grid[b]);
        if (defaultIndex != cachedParentDefaultSelectableIndex) continue;

        horizontalLayoutGroupLog.Debug("DefaultSelectableIndex is {0}", defaultIndex);
        if (defaultIndex != a && defaultIndex != b) continue;
        defaultIndex = a + b - defaultIndex;
        horizontalLayoutGroupLog.Debug("Swapped! DefaultSelectableIndex is now {0}", defaultIndex);
    }
}

}  // namespace game
