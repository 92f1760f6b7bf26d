#pragma once

#include "engine/scene/Component.h"
#include "input/ControlType.h"

namespace game {

/// The row on the title that shows with which devices one can play here. Paths begin below the platform's folder of
/// templates; an icon that is not there is left out.
class ControlsIcons : public engine::Component {
public:
    float Padding = 0.5f;  ///< from the middle of one icon to that of the next
    std::string PathToGamepadTemplate;
    std::string PathToGazeTemplate;
    std::string PathToDaydreamTemplate;
    std::string PathToMouseTemplate;
    std::string PathToOculusTouchTemplate;
    std::string PathToSteamVRControllerTemplate;
    std::string PathToGearVRThreeDOFTemplate;
    std::string PathToOculusGoThreeDOFTemplate;
    std::string PathToOculusQuestTemplate;
    std::string PathToOculusQuest2Template;

    void Initialize();

private:
    void CreateIcons();
    void LayoutIcons() const;
    const std::string& PathOf(ControlType type) const;

    std::vector<engine::Ptr<engine::GameObject>> icons;

    BOOST_DESCRIBE_CLASS(ControlsIcons, (engine::Component),
                         (Padding, PathToGamepadTemplate, PathToGazeTemplate, PathToDaydreamTemplate,
                          PathToMouseTemplate, PathToOculusTouchTemplate, PathToSteamVRControllerTemplate,
                          PathToGearVRThreeDOFTemplate, PathToOculusGoThreeDOFTemplate, PathToOculusQuestTemplate,
                          PathToOculusQuest2Template),
                         (), ())
};

}  // namespace game
