#pragma once

#include "core/interaction/Selectable.h"
#include "engine/animation/Animator.h"

namespace game {

/// The guard over the big button, which is open while the player is at the module. It stands beside the module's
/// `Selectable`, and only looks the part: a closed one keeps no press from the button.
class ButtonLid : public engine::Component {
public:
    enum class OpenLidBehaviour { OnSelection, OnInteraction };
    BOOST_DESCRIBE_NESTED_ENUM(OpenLidBehaviour, OnSelection, OnInteraction)

    OpenLidBehaviour LidBehaviour = OpenLidBehaviour::OnInteraction;
    engine::Ptr<engine::Animator> LidAnimator;  ///< is given the boolean "IsLidOpen"
    engine::Ptr<Selectable> ButtonSelectable;
    engine::Event<void(bool open)> OnMoved;

    /// For tracked hands, which select nothing: it shows open while one of them is at the button.
    void FollowHighlight();

private:
    void OnStarted() override;

    void SetOpen(bool open);

    bool isLidOpen = false;

    BOOST_DESCRIBE_CLASS(ButtonLid, (engine::Component), (LidBehaviour, LidAnimator, ButtonSelectable), (), ())
};

}  // namespace game
