#pragma once

#include "engine/math/Shapes.h"
#include "engine/scene/Component.h"
#include "engine/text/TextStyle.h"

namespace engine {

class RectTransform;

/// What an object asks of the layout group above it.
class LayoutElement : public Component {
public:
    /// A negative side is left to the object's rectangle, or where that is 0, to its text or its own group.
    Vec2 PreferredSize{-1};
    float Flexible = 0;  ///< its share of the room that is left over along a row or column
    bool IgnoresLayout = false;

private:
    BOOST_DESCRIBE_CLASS(LayoutElement, (Component), (PreferredSize, Flexible, IgnoresLayout), (), ())
};

/// Places the active children of its object, in sibling order. A side of its own rectangle that is 0 and does not
/// stretch grows to hold them.
class LayoutGroup : public Component {
public:
    Vec2 Padding{0};  ///< left and right, top and bottom
    TextAlignment ChildAlignment = TextAlignment::Center;

    /// The object's group, if it has an enabled one.
    static const LayoutGroup* On(const GameObject& object);
    static bool TakesPart(const GameObject& child);
    /// The place of a rectangle that no group arranges, grown to hold the children of its own group.
    static Rect FittedPlace(const RectTransform& rect, Vec2 parentSize);

    /// A rectangle for each child that takes part, from the lower left corner of a group of this size.
    virtual std::vector<Rect> Arrange(Vec2 size) const = 0;
    /// What the children need, with the padding. The width is 0 where it is not settled.
    virtual Vec2 NeededSize(float width) const = 0;

protected:
    std::vector<const GameObject*> Members() const;

    BOOST_DESCRIBE_CLASS(LayoutGroup, (Component), (Padding, ChildAlignment), (), ())
};

/// A row or a column. Children that need more room than there is are squeezed evenly.
class LinearLayoutGroup : public LayoutGroup {
public:
    float Spacing = 0;
    bool StretchesChildren = true;  ///< across the row or column

    std::vector<Rect> Arrange(Vec2 size) const override;
    Vec2 NeededSize(float width) const override;

protected:
    explicit LinearLayoutGroup(int axis) : along(axis), across(1 - axis) {}

private:
    std::vector<Vec2> PreferredSizes(float width) const;
    Vec2 ExtentOf(const std::vector<Vec2>& sizes) const;
    void FitLengths(std::vector<Vec2>& sizes, float room) const;

    int along, across;

    BOOST_DESCRIBE_CLASS(LinearLayoutGroup, (LayoutGroup), (Spacing, StretchesChildren), (), ())
};

/// From left to right.
class HorizontalLayoutGroup : public LinearLayoutGroup {
public:
    HorizontalLayoutGroup() : LinearLayoutGroup(0) {}

    BOOST_DESCRIBE_CLASS(HorizontalLayoutGroup, (LinearLayoutGroup), (), (), ())
};

/// From top to bottom.
class VerticalLayoutGroup : public LinearLayoutGroup {
public:
    VerticalLayoutGroup() : LinearLayoutGroup(1) {}

    BOOST_DESCRIBE_CLASS(VerticalLayoutGroup, (LinearLayoutGroup), (), (), ())
};

/// Equal cells, row by row from the top left.
class GridLayoutGroup : public LayoutGroup {
public:
    Vec2 CellSize{100};
    Vec2 Spacing{0};
    int Columns = 0;  ///< with 0, as many as fit
    bool StartsOnTheRight = false;

    std::vector<Rect> Arrange(Vec2 size) const override;
    Vec2 NeededSize(float width) const override;

private:
    int ColumnsIn(float width) const;

    BOOST_DESCRIBE_CLASS(GridLayoutGroup, (LayoutGroup), (CellSize, Spacing, Columns, StartsOnTheRight), (), ())
};

}  // namespace engine
