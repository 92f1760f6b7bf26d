#pragma once

#include "engine/scene/Component.h"

namespace game {

class InteractiveManualGridView;

/// A page in the grid. The selected one grows, and comes in front of its neighbours.
class ManualPageThumbnail : public engine::Component {
public:
    engine::Ptr<engine::GameObject> Frame;  ///< shown while it is selected
    float ScaleWhenSelected = 0.3f;
    float SelectionScaleTimeIn = 0.35f;
    float SelectionScaleTimeOut = 0.15f;

    int Index = 0;
    int RowIndex = 0;

    /// Also makes its `Selectable` a child of the grid's.
    void SetGridViewParent(InteractiveManualGridView& gridView);
    void SetLocalPosition(engine::Vec3 position);
    /// Back to where it was laid out.
    void Reset() { Owner().SetLocalPosition(originalLocalPosition); }

private:
    void OnCreated() override;

    void OnSelect();
    void OnDeselect();
    void UpdateScale(float value);

    engine::Ptr<InteractiveManualGridView> gridViewParent;
    float currentScale = 1;
    float originalScale = 1;
    engine::Vec3 originalLocalPosition{0};

    BOOST_DESCRIBE_CLASS(ManualPageThumbnail, (engine::Component),
                         (Frame, ScaleWhenSelected, SelectionScaleTimeIn, SelectionScaleTimeOut), (), ())
};

}  // namespace game
