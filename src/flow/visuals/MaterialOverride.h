#pragma once

#include "input/AbstractVRDevice.h"
#include "platform/AbstractPlatformUtil.h"

namespace game {

/// Gives its object the material that suits the platform and the controls, such as a poster of the right controller.
class MaterialOverride : public engine::Component {
public:
    std::string PathToMaterial;
    /// One of the paths below counts instead, anew when the controls change.
    bool InputBasedOverride = false;
    std::string PathToGamepadMaterial;
    std::string PathToGamepadNonVRMaterial;
    std::string PathToGazeMaterial;
    std::string PathToDaydreamMaterial;
    std::string PathToMouseMaterial;
    std::string PathToOSXMouseMaterial;
    std::string PathToOculusTouchMaterial;
    std::string PathToSteamVRControllerMaterial;
    std::string PathToGearVRThreeDOFMaterial;
    std::string PathToOculusGoThreeDOFMaterial;
    std::string PathToOculusQuestMotionMaterial;
    std::string PathToOculusQuest2MotionMaterial;
    std::string PathToMobileTouchMaterial;

    /// The material's name, below materials/.
    std::string GetPath(const std::string& resourcesPath, ControlType controlType,
                        AbstractPlatformUtil::PlatformSubtypeEnum subtype, bool isVRMode,
                        AbstractVRDevice::VRDeviceType deviceType) const;

private:
    void OnCreated() override;
    void Apply();

    BOOST_DESCRIBE_CLASS(MaterialOverride, (engine::Component),
                         (PathToMaterial, InputBasedOverride, PathToGamepadMaterial, PathToGamepadNonVRMaterial,
                          PathToGazeMaterial, PathToDaydreamMaterial, PathToMouseMaterial, PathToOSXMouseMaterial,
                          PathToOculusTouchMaterial, PathToSteamVRControllerMaterial, PathToGearVRThreeDOFMaterial,
                          PathToOculusGoThreeDOFMaterial, PathToOculusQuestMotionMaterial,
                          PathToOculusQuest2MotionMaterial, PathToMobileTouchMaterial),
                         (), ())
};

}  // namespace game
