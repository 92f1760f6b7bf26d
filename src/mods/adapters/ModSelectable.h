#pragma once

#include "core/interaction/Selectable.h"

namespace engine {
class BoxCollider;
class Collider;
}  // namespace engine

namespace game {

class JxSelectable;

/// The game's node for a mod's `JxSelectable`. It passes the player's moves on to the mod's handlers.
class ModSelectable : public Selectable {
public:
    /// What a module or a thing on the table does when it is created.
    static void CopyAllSettingsBelow(const engine::GameObject& root);
    void CopySettingsFromProxy();

    void CreateSelectableArea() override;
    void CreateSelectableArea(const std::vector<engine::Ptr<engine::Collider>>& colliders);
    Highlightable::HighlightTypeEnum GetHighlightType() const override;
    void OnInteractEnded() override;

private:
    void OnCreated() override;
    void OnStarted() override;
    void OnDisabled() override;
    void OnStep() override;

    void ForwardEvents(const JxSelectable& proxy);
    /// Where the author has named nothing to point at, a mouse finds all of it.
    void LetPointAt();
    void CopyChildren();
    void FitHitBox() const;
    void OnAddInteractionPunch(float intensityModifier) const;
    void OnUpdateChildren(JxSelectable* childToSelect);

    bool isInteracting = false;
    bool isPressed = false;                   ///< since it was last lit
    engine::Ptr<engine::BoxCollider> hitBox;  ///< round what the highlight shows

    BOOST_DESCRIBE_CLASS(ModSelectable, (Selectable), (), (), (hitBox))
};

/// The game's outline for a mod's `JxHighlightable`.
class ModHighlightable : public Highlightable {
public:
    std::vector<Part> Parts(engine::Search search) const override;
    /// What lies below its object may change at any time, as the mod's code likes.
    bool FollowsParts() const override { return Shape || Highlightable::FollowsParts(); }

private:
    void OnCreated() override;
    /// Unless others below it show in its place.
    void CreateOutline() override;
    engine::Vec3 SizeOfMark() const;

    bool isMark = false;

    BOOST_DESCRIBE_CLASS(ModHighlightable, (Highlightable), (), (), ())
};

}  // namespace game
