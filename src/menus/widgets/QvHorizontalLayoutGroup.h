#pragma once

#include "core/interaction/IMirroredRow.h"
#include "engine/scene/Component.h"

namespace game {

class Selectable;

/// Turns the row of buttons below its object round for a right-to-left language: their places, and their order in
/// the grid of their parent selectable. It lays nothing out itself.
class QvHorizontalLayoutGroup : public engine::Component, public IMirroredRow {
public:
    bool MirrorOnXAxisInsteadOfSwapPositions = false;

    /// A second call changes nothing, unless the grid has been filled anew.
    void SetRTL() override;

private:
    struct CachedChildData {
        engine::Ptr<engine::GameObject> GO;
        engine::Vec3 OriginalPosition;
        engine::Quat OriginalRotation;
        bool IsControlledByEngineLayoutGroup;
        int SelectableIndex = -1;  ///< in its parent's grid after the last `SetRTL`
    };
    using Row = std::vector<CachedChildData*>;

    void OnCreated() override;

    Row ChildrenOfTheRow();
    void MirrorPlaces(const Row& row) const;
    void TakePlace(const CachedChildData& child, const CachedChildData& partner) const;
    void MirrorGrid(const Row& row);
    void ReverseRow(Selectable& parent, int rowIndex) const;

    std::vector<CachedChildData> childData;  ///< from left to right, as authored
    int cachedParentDefaultSelectableIndex = -1;

    BOOST_DESCRIBE_CLASS(QvHorizontalLayoutGroup, (engine::Component), (MirrorOnXAxisInsteadOfSwapPositions), (), ())
};

}  // namespace game
