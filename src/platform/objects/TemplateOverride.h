#pragma once

#include <optional>

#include "engine/scene/Component.h"

namespace game {

/// Puts below its object the template that suits the platform and, if asked, the controls in the player's hands: a
/// diagram of the buttons, for example. Paths begin below the platform's folder of templates.
class TemplateOverride : public engine::Component {
public:
    std::string PathToTemplate;
    bool InputBasedOverride = false;  ///< one of the paths below is taken instead, anew when the controls change
    std::string PathToGamepadTemplate;
    std::string PathToGamepadNonVRTemplate;
    std::string PathToGazeTemplate;
    std::string PathToDaydreamTemplate;
    std::string PathToMouseTemplate;
    std::string PathToOculusTouchTemplate;
    std::string PathToSteamVRControllerTemplate;  ///< below "SteamVR"
    std::string PathToGearVR3DOFTemplate;
    std::string PathToOculusGo3DOFTemplate;
    std::string PathToOculusQuestMotionTemplate;
    std::string PathToOculusQuest2MotionTemplate;

    /// None when there is no template for this set-up.
    engine::GameObject* TemplateInstance() const { return templateInstance; }

private:
    void OnCreated() override;
    void Replace();
    std::optional<std::string> ChoosePath() const;

    engine::Ptr<engine::GameObject> templateInstance;

    BOOST_DESCRIBE_CLASS(TemplateOverride, (engine::Component),
                         (PathToTemplate, InputBasedOverride, PathToGamepadTemplate, PathToGamepadNonVRTemplate,
                          PathToGazeTemplate, PathToDaydreamTemplate, PathToMouseTemplate, PathToOculusTouchTemplate,
                          PathToSteamVRControllerTemplate, PathToGearVR3DOFTemplate, PathToOculusGo3DOFTemplate,
                          PathToOculusQuestMotionTemplate, PathToOculusQuest2MotionTemplate),
                         (), ())
};

}  // namespace game
