#pragma once

#include "engine/scene/Component.h"

namespace game {

/// The poster of the controls in the setup room. Its pictures and words follow the player's device by themselves;
/// this decides on the line about the manual.
class ControlsPoster : public engine::Component {
public:
    engine::Ptr<engine::GameObject> ManualText;
    engine::Ptr<engine::GameObject> ManualTextNoURL;  ///< never shown

    void Setup(bool showWallPosterURL, bool isVRMode, bool requiresURLInVR);

private:
    void OnCreated() override;

    BOOST_DESCRIBE_CLASS(ControlsPoster, (engine::Component), (ManualText, ManualTextNoURL), (), ())
};

/// The place on a wall where the poster hangs.
class ControlsPosterParent : public engine::Component {
public:
    engine::Ptr<engine::GameObject> ControlsPosterTemplate;

private:
    void OnCreated() override;

    BOOST_DESCRIBE_CLASS(ControlsPosterParent, (engine::Component), (ControlsPosterTemplate), (), ())
};

}  // namespace game
