#pragma once

#include <boost/describe/enum.hpp>
#include <map>

#include "engine/scene/Component.h"

// These dress the poster and the dossier for other controls than the machine has.

namespace engine {
class MeshRenderer;
}

namespace game {

class MaterialOverride;
class SetupRoom;

BOOST_DEFINE_ENUM_CLASS(ControlsMockEnum, AndroidSamsungGamepad, AndroidGaze, AndroidDaydream, AndroidOculusGo,
                        AndroidOculusQuest, AndroidGearVRThreeDOF, PCGamepad, PCGamepadNonVR, PCMouse, PCMouseOSX,
                        PCSteamVR, PCOculusTouch, PS4Gamepad, SwitchGamepad, XboxOneGamepad)

/// Each object is shown only for its own controls.
using MockObjects = std::map<ControlsMockEnum, engine::OptionalPtr<engine::GameObject>>;

class ControlsPosterMockup : public engine::Component {
public:
    /// Its poster knows which picture is whose.
    engine::OptionalPtr<SetupRoom> SetupRoomTemplate;
    engine::Ptr<engine::MeshRenderer> MeshRenderer;
    MockObjects ControlsPosterTemplates;

    bool HasPoster(ControlsMockEnum type) const;
    /// Changes the pictures, and the words of every poster in the scene.
    void ChangeControlsMockType(ControlsMockEnum type);
    void ToggleMockObjects(ControlsMockEnum type);
    /// `ChangeControlsMockType` for the command line.
    void MockUp(const std::string& typeName);

private:
    void OnStarted() override { ChangeControlsMockType({}); }

    const MaterialOverride* FindMaterialOverride() const;
    void ShowPictures(ControlsMockEnum type, const std::string& path);

    BOOST_DESCRIBE_CLASS(ControlsPosterMockup, (engine::Component),
                         (SetupRoomTemplate, MeshRenderer, ControlsPosterTemplates, MockUp), (), ())
};

class DossierControlsMockup : public engine::Component {
public:
    MockObjects DossierControlsTemplates;

    /// Also shows and hides what the scene's dossier has only in a headset, or only outside one.
    void ChangeControlsMockType(ControlsMockEnum type);
    void ToggleMockObjects(ControlsMockEnum type);
    /// `ChangeControlsMockType` for the command line.
    void MockUp(const std::string& typeName);

    BOOST_DESCRIBE_CLASS(DossierControlsMockup, (engine::Component), (DossierControlsTemplates, MockUp), (), ())
};

}  // namespace game
