#pragma once

#include "engine/physics/Collider.h"
#include "engine/scene/Component.h"

namespace game {

/// Has the object's mesh outlined while its `JxSelectable` is selected, or those below it if it has none of its own.
class JxHighlightable : public engine::Component {
public:
    engine::Vec3 HighlightScale{0};  ///< zero lets the game choose
    float OutlineAmount = 0;

    BOOST_DESCRIBE_CLASS(JxHighlightable, (engine::Component), (HighlightScale, OutlineAmount), (), ())
};

/// A node of a mod's selection tree: something that the player can point at, move to or press.
class JxSelectable : public engine::Component {
public:
    using Action = engine::Event<void()>;
    using OnInteractHandler = engine::Event<bool()>;
    using OnCancelHandler = engine::Event<bool()>;
    using JxOnAddInteractionPunchDelegate = engine::Event<void(float intensityModifier)>;
    using JxOnUpdateChildrenDelegate = engine::Event<void(JxSelectable* childToSelect)>;

    engine::OptionalPtr<JxSelectable> Parent;
    engine::OptionalPtrs<JxSelectable> Children;  ///< a grid, row by row; cells may be empty
    bool IsPassThrough = false;
    int ChildRowLength = 0;  ///< 0 puts all children in one row
    engine::OptionalPtr<JxHighlightable> Highlight;
    engine::OptionalPtrs<engine::Collider> SelectableColliders;  ///< without any, the highlight is the area
    int DefaultSelectableIndex = 0;                              ///< not read by the game
    Action OnSelect;
    Action OnDeselect;
    OnCancelHandler OnCancel;      ///< false refuses the cancel
    OnInteractHandler OnInteract;  ///< true lets the selection move into the children
    Action OnInteractEnded;
    Action OnHighlight;
    Action OnHighlightEnded;
    Action OnFocus;  ///< of modules only
    /// Also when a child is pressed, unless its `OnInteract` answers false, or a thing put down other than by a hand.
    Action OnDefocus;
    Action OnLeft;
    Action OnRight;
    bool AllowSelectionWrapX = false;
    bool AllowSelectionWrapY = false;
    bool ForceSelectionHighlight = false;
    bool ForceInteractionHighlight = false;

    // Filled by the game.
    JxOnAddInteractionPunchDelegate OnInteractionPunch;
    JxOnUpdateChildrenDelegate OnUpdateChildren;

    /// Lets the held object twitch and the controller rumble.
    void AddInteractionPunch(float intensityModifier = 1) const { OnInteractionPunch(intensityModifier); }
    /// Tells the game that `Children` has changed.
    void UpdateChildren(JxSelectable* childToSelect = nullptr) const { OnUpdateChildren(childToSelect); }

    BOOST_DESCRIBE_CLASS(JxSelectable, (engine::Component),
                         (Parent, Children, IsPassThrough, ChildRowLength, Highlight, SelectableColliders,
                          DefaultSelectableIndex, AllowSelectionWrapX, AllowSelectionWrapY, ForceSelectionHighlight,
                          ForceInteractionHighlight),
                         (), ())
};

}  // namespace game
