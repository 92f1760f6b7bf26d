#pragma once

#include "core/interaction/Highlightable.h"
#include "engine/scene/Component.h"
#include "rules/Direction.h"

namespace engine {
class BoxCollider;
}

namespace game {

class SelectableArea;

/// A node of the one tree of everything that the player can point at, move to or press. It lays out its children on
/// a grid, in which the `SelectableManager` moves the selection. docs/interaction.md tells how to author one.
class Selectable : public engine::Component {
public:
    static constexpr float DEFAULT_FOCUS_DISTANCE = 0.52f;

    /// None at a root. An authored child that names none gets the node that lists it.
    engine::OptionalPtr<Selectable> Parent;
    /// Row by row; a cell may be empty. Call `Init` after changing it.
    engine::OptionalPtrs<Selectable> Children;
    /// Never stays selected: the selection goes on to its child, or back to its parent.
    bool IsPassThrough = false;
    /// Moves among the children go row by row instead of to the nearest cell.
    bool UseRowBasedChildSelection = false;
    int ChildRowLength = 0;
    bool AllowSelectionWrapX = false;
    bool AllowSelectionWrapY = false;
    int x = 0, y = 0;  ///< column and row in the parent's grid

    engine::OptionalPtr<Highlightable> Highlight;  ///< without one the node gets no hit area either
    bool ForceSelectionHighlight = false;
    bool ForceInteractionHighlight = false;

    /// Interacting brings this node of the held object in front of the player.
    bool FocusOnInteraction = false;
    float FocusDistance = 0;  ///< metres; 0 is unset
    float TouchFocusDistance = 0;

    engine::Ptr<Selectable> LastSelectedChild;
    engine::OptionalPtr<game::SelectableArea> SelectableArea;

    engine::Event<void()> OnSelect;
    engine::Event<void(Selectable* newSelectable)> OnDeselect;
    engine::Event<bool()> OnCancel;    ///< false refuses the cancel
    engine::Event<bool()> OnInteract;  ///< true lets the selection go on into the children
    engine::Event<void()> OnHighlight;
    engine::Event<void()> OnHighlightEnded;
    engine::Event<void()> OnFocus;  ///< raised for modules only
    engine::Event<void()> OnDefocus;
    engine::Event<void()> OnLeft;
    engine::Event<void()> OnRight;

    int DefaultSelectableIndex = 0;
    bool StickyGaze = true;
    /// The interaction lasts while the button is held.
    bool HasInteractEnded = false;
    /// Boxes that become part of the hit area; their objects are destroyed then.
    engine::OptionalPtrs<engine::BoxCollider> AdditionalCrosshairColliders;
    /// The zoom that touch controls apply when this becomes the current parent.
    float DefaultZoom = 0;
    engine::OptionalPtrs<engine::GameObject> TouchOccluders;
    bool ShowTouchInteractionHint = true;

    /// Lays out the grid.
    void Init();
    Selectable* GetDefaultChild() const;
    /// The child selected last, else the default one.
    Selectable* GetCurrentChild() const;
    Selectable* GetChild(int cX, int cY) const;
    /// -1 when every cell is taken.
    int GetNextEmptyChildIndex() const;
    virtual bool IsLeafNode() const;
    bool IsLeafParent() const;
    /// The sibling that a move reaches, if any.
    Selectable* GetSelectable(Direction direction) const;

    bool IsInteracting() const;
    bool IsSelectableAreaActive() const;
    float GetFocusDistance() const;

    virtual void HandleSelect(bool playSound);
    void HandleDeselect(Selectable* newSelectable);
    /// True: go on into the children.
    bool HandleInteract();
    virtual void OnInteractEnded();
    /// False: stay.
    bool HandleCancel();
    /// The player leaves its children.
    void HandleDefocus();
    /// True: the direction is used up.
    virtual bool HandleDirection(Direction direction);
    virtual void HandleLeftPush() { OnLeft(); }
    virtual void HandleRightPush() { OnRight(); }
    void HandleAnalog(float horizontal, float vertical);

    virtual Highlightable::HighlightTypeEnum GetHighlightType() const;
    void SetHighlight(bool on);
    void ToggleHighlightScanlineActive(bool isActive);

    // Tracked hands, of which several may point at a node.
    void AddHighlight();
    void RemoveHighlight();
    void OnMotionHeld();
    void OnMotionReleased();

    /// Does nothing when there is an area already, or no highlight.
    virtual void CreateSelectableArea();
    void OnDrillTo() { ActivateChildSelectableAreas(); }
    void OnDrillAway(Selectable* newParent) { DeactivateChildSelectableAreas(newParent); }
    void ActivateChildSelectableAreas();
    /// Switches off the children's areas at every level from here up to the new parent.
    void DeactivateChildSelectableAreas(Selectable* newParent);
    void DeactivateImmediateChildSelectableAreas();
    /// Lets hands touch every leaf and every holdable of the tree at once.
    virtual void ActivateMotionControls();
    void DeactivateMotionControls();

protected:
    void OnCreated() override;
    void OnStarted() override;
    bool StartsLast() const override { return true; }

private:
    /// A copy, since handlers may change the grid.
    std::vector<Selectable*> PresentChildren() const;
    Selectable* GetNearestSelectable(Direction direction) const;
    Selectable* GetSelectableByRow(Direction direction) const;
    /// The sibling that far ahead and that far to either side.
    Selectable* Probe(Direction direction, int aside, int ahead) const;
    bool IsHeldByJoint() const;
    void SwitchArea(bool active);

    int highlightCount = 0;

    BOOST_DESCRIBE_CLASS(Selectable, (engine::Component),
                         (Parent, Children, IsPassThrough, UseRowBasedChildSelection, ChildRowLength,
                          AllowSelectionWrapX, AllowSelectionWrapY, Highlight, ForceSelectionHighlight,
                          ForceInteractionHighlight, FocusOnInteraction, FocusDistance, TouchFocusDistance,
                          SelectableArea, DefaultSelectableIndex, StickyGaze, HasInteractEnded,
                          AdditionalCrosshairColliders, DefaultZoom, TouchOccluders, ShowTouchInteractionHint),
                         (), ())
};

}  // namespace game
