/*
 * Computes the rectangles of children in rows, columns and grids, and the size that a group needs
 * to hold them. Sizes are found from the inside out: a side left at 0 is filled in from the
 * object's own group or text, which can lead through several nested groups. Rectangles come out in
 * the order of `Members`, so whoever applies them has to match them to the children that pass
 * `TakesPart`. The origin is the lower left corner with y up, so columns and grids count down from
 * the top.
 */
#include "engine/ui/LayoutGroup.h"

#include <algorithm>

#include "engine/data/TypeOf.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"

namespace engine {
namespace {

/// Fills in the sides that are 0 with what the object's group or text needs.
Vec2 GrownToContent(Vec2 size, const GameObject& object) {
    if (size.x > 0 && size.y > 0) return size;
    Vec2 needed(0);
    if (const LayoutGroup* group = LayoutGroup::On(object))
        needed = group->NeededSize(size.x);
    else if (const Label* label = object.GetComponent<Label>())
        needed = label->NeededSize(size.x);
    // Each side is settled by itself: (80, 0) with a need of (75, 30) becomes (80, 30).
    return {size.x > 0 ? size.x : needed.x, size.y > 0 ? size.y : needed.y};
}

Vec2 AuthoredSize(const GameObject& object) {
    const auto* rect = object.GetComponent<RectTransform>();
    Vec2 size = rect ? rect->Size : Vec2(0);
    // A preferred side of 0 also replaces the rectangle's, and so asks for the size of the
    // content.
    if (const auto* element = object.GetComponent<LayoutElement>())
        for (const int axis : {0, 1})
            if (element->PreferredSize[axis] >= 0) size[axis] = element->PreferredSize[axis];
    return size;
}

}  // namespace

ENGINE_REGISTER_FOR_ALL(LayoutElement);
ENGINE_REGISTER_FOR_ALL(HorizontalLayoutGroup);
ENGINE_REGISTER_FOR_ALL(VerticalLayoutGroup);
ENGINE_REGISTER_FOR_ALL(GridLayoutGroup);

const LayoutGroup* LayoutGroup::On(const GameObject& object) {
    const auto* group = object.GetComponent<LayoutGroup>();
    return group && group->IsEnabled() ? group : nullptr;
}

bool LayoutGroup::TakesPart(const GameObject& child) {
    const auto* element = child.GetComponent<LayoutElement>();
    return child.IsActiveSelf() && !(element && element->IgnoresLayout);
}

Rect LayoutGroup::FittedPlace(const RectTransform& rect, Vec2 parentSize) {
    const Rect place = rect.PlaceIn(parentSize);
    const Vec2 size = GrownToContent(place.Size, rect.Owner());
    // Growth spreads around the pivot. With a pivot at the top (y = 1), growing from 0 to 40 moves
    // the corner down by 40 and the top edge stays.
    return {place.Position - (size - place.Size) * rect.Pivot, size};
}

std::vector<const GameObject*> LayoutGroup::Members() const {
    std::vector<const GameObject*> members;
    for (const GameObject* child : Owner().Children())
        if (TakesPart(*child)) members.push_back(child);
    return members;
}

std::vector<Rect> LinearLayoutGroup::Arrange(Vec2 size) const {
    const Vec2 room = size - 2.0f * Padding;
    std::vector<Vec2> sizes = PreferredSizes(size.x);
    FitLengths(sizes, room[along]);

    const Vec2 share = AnchorOf(ChildAlignment);
    const float length = ExtentOf(sizes)[along];
    const float start = Padding[along] + (room[along] - length) * share[along];
    std::vector<Rect> places;
    float used = 0;
    for (Vec2 own : sizes) {
        if (StretchesChildren) own[across] = room[across];
        Vec2 corner = Padding + (room - own) * share;
        // A column fills from the top: with a length of 100, a first child of 30 starts 100 - 0 -
        // 30 = 70 above `start`.
        corner[along] = start + (along == 0 ? used : length - used - own.y);
        places.push_back({corner, own});
        used += own[along] + Spacing;
    }
    return places;
}

Vec2 LinearLayoutGroup::NeededSize(float width) const {
    return ExtentOf(PreferredSizes(width)) + 2.0f * Padding;
}

std::vector<Vec2> LinearLayoutGroup::PreferredSizes(float width) const {
    std::vector<Vec2> sizes;
    for (const GameObject* member : Members()) {
        Vec2 size = AuthoredSize(*member);
        // A column knows its children's width before their heights, so text can be measured at the
        // width that it will get.
        if (across == 0 && StretchesChildren && width > 0) size.x = width - 2 * Padding.x;
        sizes.push_back(GrownToContent(size, *member));
    }
    return sizes;
}

Vec2 LinearLayoutGroup::ExtentOf(const std::vector<Vec2>& sizes) const {
    Vec2 extent(0);
    for (const Vec2 size : sizes) {
        extent[along] += size[along] + Spacing;
        extent[across] = std::max(extent[across], size[across]);
    }
    // The loop adds a gap after every child, one too many: three of 20 with gaps of 5 give 75 - 5
    // = 70.
    if (!sizes.empty()) extent[along] -= Spacing;
    return extent;
}

void LinearLayoutGroup::FitLengths(std::vector<Vec2>& sizes, float room) const {
    const float spare = room - ExtentOf(sizes)[along];
    std::vector<float> weights;
    float total = 0;
    for (const GameObject* member : Members()) {
        const auto* element = member->GetComponent<LayoutElement>();
        // When room is short, the lengths are the weights, so all shrink by the same proportion:
        // 40 and 80 in a room of 90 become 30 and 60. The index relies on `sizes` having the order
        // of `Members`.
        weights.push_back(spare < 0 ? sizes[weights.size()][along] : element ? element->Flexible : 0);
        total += weights.back();
    }
    // With nothing flexible the lengths stay, and `Arrange` aligns the row within the spare room.
    if (total <= 0) return;
    for (std::size_t i = 0; i < sizes.size(); ++i)
        sizes[i][along] = std::max(0.0f, sizes[i][along] + spare * weights[i] / total);
}

std::vector<Rect> GridLayoutGroup::Arrange(Vec2 size) const {
    const int columns = ColumnsIn(size.x);
    const Vec2 needed = NeededSize(size.x);
    const Vec2 corner = (size - needed) * AnchorOf(ChildAlignment);
    const Vec2 first = corner + Vec2(Padding.x, needed.y - Padding.y - CellSize.y);
    std::vector<Rect> places(Members().size());
    // With two children and room for five columns, starting on the right mirrors them within the
    // two columns in use.
    const int lastColumn = std::min<int>(columns, std::ssize(places)) - 1;
    for (int i = 0; i < std::ssize(places); ++i) {
        const int column = StartsOnTheRight ? lastColumn - i % columns : i % columns;
        places[i] = {first + Vec2(column, -(i / columns)) * (CellSize + Spacing), CellSize};
    }
    return places;
}

Vec2 GridLayoutGroup::NeededSize(float width) const {
    const int count = Members().size();
    const int columns = ColumnsIn(width);
    // Rows are rounded up: 7 children in 3 columns take (7 + 2) / 3 = 3.
    const Vec2 cells(std::min(count, columns), (count + columns - 1) / columns);
    return glm::max(cells * (CellSize + Spacing) - Spacing, 0.0f) + 2.0f * Padding;
}

int GridLayoutGroup::ColumnsIn(float width) const {
    if (Columns > 0) return Columns;
    // A width of 320 with cells of 100 and gaps of 10 fits 330 / 110 = 3. The small addition keeps
    // a rounding error from making that 2.
    const float fitting = (width - 2 * Padding.x + Spacing.x) / std::max(CellSize.x + Spacing.x, 1.0f) + 0.001f;
    // An unsettled width puts all children in one row. At least 1, because callers divide by the
    // result.
    return std::max(1, width > 0 ? static_cast<int>(fitting) : static_cast<int>(Members().size()));
}

}  // namespace engine
