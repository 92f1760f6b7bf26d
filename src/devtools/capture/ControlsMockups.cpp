#include "devtools/capture/ControlsMockups.h"

#include "engine/Engine.h"
#include "engine/log/Console.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/assets/Material.h"
#include "flow/rooms/SetupRoom.h"
#include "flow/visuals/MaterialOverride.h"
#include "input/view/VRToggle.h"
#include "menus/diagrams/ControlsPoster.h"
#include "menus/diagrams/ControlsTerm.h"
#include "menus/dossier/MainMenu.h"

namespace game {
namespace {

using engine::Console;
constexpr auto ALSO_INACTIVE = engine::Search::WithInactive;

struct MockedPlatform {
    const char* ResourcesPath;
    ControlsSetup Controls;
    bool ShowsManualAddress = true;
};

const MockedPlatform* MockedPlatformOf(ControlsMockEnum type) {
    using enum ControlsMockEnum;
    using enum ControlType;
    using enum AbstractPlatformUtil::PlatformSubtypeEnum;
    using Device = AbstractVRDevice::VRDeviceType;
    static const std::map<ControlsMockEnum, MockedPlatform> PLATFORMS{
        {AndroidSamsungGamepad, {"Android", {Gamepad, GearVR, true, Device::Null}}},
        {AndroidGaze, {"Android", {Gaze, GearVR, true, Device::Null}}},
        {AndroidDaydream, {"Android", {ThreeDOF, Daydream, true, Device::Null}}},
        {AndroidOculusGo, {"Android", {ThreeDOF, OculusGo, true, Device::Null}}},
        {AndroidOculusQuest, {"Android", {Motion, OculusQuest, true, Device::Null}}},
        {AndroidGearVRThreeDOF, {"Android", {ThreeDOF, GearVR, true, Device::Null}}},
        {PCGamepad, {"Desktop", {Gamepad, Oculus, true, Device::Oculus}}},
        {PCGamepadNonVR, {"Desktop", {Gamepad, NotApplicable, false, Device::Null}}},
        {PCMouse, {"Desktop", {Mouse, NotApplicable, false, Device::Null}}},
        {PCMouseOSX, {"Desktop", {Mouse, OSX, false, Device::Null}}},
        {PCSteamVR, {"Desktop", {Motion, SteamVR, true, Device::OpenVR}}},
        {PCOculusTouch, {"Desktop", {Motion, Oculus, true, Device::Oculus}}},
        {PS4Gamepad, {"PS4", {Gamepad, NotApplicable, true, Device::Morpheus}, /*ShowsManualAddress=*/false}},
        {SwitchGamepad, {"Switch", {Gamepad, NotApplicable, false, Device::Null}}},
        {XboxOneGamepad, {"XboxOne", {Gamepad, NotApplicable, false, Device::Null}}},
    };
    const auto found = PLATFORMS.find(type);
    return found == PLATFORMS.end() ? nullptr : &found->second;
}

std::string MaterialPathOf(const MaterialOverride& materials, const MockedPlatform* platform) {
    if (!platform) return {};
    const auto [type, subtype, isVRMode, deviceType] = platform->Controls;
    return materials.GetPath(platform->ResourcesPath, type, subtype, isVRMode, deviceType);
}

ControlsMockEnum MockTypeNamed(const std::string& name) {
    if (const auto type = engine::ParseEnum<ControlsMockEnum>(name)) return *type;
    std::vector<std::string> names;
    for (const ControlsMockEnum type : engine::ValuesOf<ControlsMockEnum>()) names.push_back(engine::NameOf(type));
    throw std::invalid_argument(
        fmt::format("There are no controls \"{}\". There are: {}.", name, fmt::join(names, ", ")));
}

void ShowOnly(const MockObjects& objects, ControlsMockEnum type) {
    for (const auto& [key, object] : objects)
        if (object) object->SetActive(key == type);
}

}  // namespace

ENGINE_REGISTER(ControlsPosterMockup);
ENGINE_REGISTER(DossierControlsMockup);

const MaterialOverride* ControlsPosterMockup::FindMaterialOverride() const {
    if (!SetupRoomTemplate) return nullptr;
    const auto* holder = SetupRoomTemplate->GetComponentInChildren<ControlsPosterParent>(ALSO_INACTIVE);
    return holder ? holder->ControlsPosterTemplate->GetComponentInChildren<MaterialOverride>(ALSO_INACTIVE) : nullptr;
}

bool ControlsPosterMockup::HasPoster(ControlsMockEnum type) const {
    const MaterialOverride* materials = FindMaterialOverride();
    if (!materials) throw std::logic_error(Describe() + " has no setup room with a poster");
    return engine::Material::Exists(MaterialPathOf(*materials, MockedPlatformOf(type)));
}

void ControlsPosterMockup::ChangeControlsMockType(ControlsMockEnum type) {
    Console::Log("Mocking up Controls Poster: " + engine::NameOf(type));
    const MaterialOverride* materials = FindMaterialOverride();
    if (!materials) return Console::Error("Could not find material override in ControlsPosterParent in SetupRoom.");

    const MockedPlatform* platform = MockedPlatformOf(type);
    ShowPictures(type, MaterialPathOf(*materials, platform));
    const bool showsAddress = !platform || platform->ShowsManualAddress;
    for (ControlsPoster* poster : engine::World::FindComponents<ControlsPoster>()) {
        poster->Setup(showsAddress, platform && platform->Controls.IsVRMode, showsAddress);
        if (!platform) continue;
        for (ControlsTerm* words : poster->GetComponentsInChildren<ControlsTerm>()) words->ShowFor(platform->Controls);
    }
}

void ControlsPosterMockup::ShowPictures(ControlsMockEnum type, const std::string& path) {
    if (path.empty()) return Console::Error("No path to material found for " + engine::NameOf(type));
    Console::Log(fmt::format("Switch to material: {0}", path));
    if (!engine::Material::Exists(path))
        return Console::Error(
            fmt::format("Could not load material for MockType {0} at path {1}", engine::NameOf(type), path));
    MeshRenderer->OwnMaterial().Texture = engine::Material::Get(path)->Texture;
    ToggleMockObjects(type);
}

void ControlsPosterMockup::ToggleMockObjects(ControlsMockEnum type) {
    ShowOnly(ControlsPosterTemplates, type);
}

void ControlsPosterMockup::MockUp(const std::string& typeName) {
    ChangeControlsMockType(MockTypeNamed(typeName));
}

void DossierControlsMockup::ChangeControlsMockType(ControlsMockEnum type) {
    Console::Log("Mocking up Dossier Controls: " + engine::NameOf(type));
    ToggleMockObjects(type);

    const MockedPlatform* platform = MockedPlatformOf(type);
    const bool isVRMode = platform && platform->Controls.IsVRMode && type != ControlsMockEnum::PS4Gamepad;
    const MainMenu& dossier = *engine::Ptr(engine::World::FindComponent<MainMenu>());
    for (const VRToggle* toggle : dossier.GetComponentsInChildren<VRToggle>(ALSO_INACTIVE)) {
        const bool isHidden =
            isVRMode ? toggle->DestroyInVR || toggle->DisableInVR : toggle->DestroyInNonVR || toggle->DisableInNonVR;
        toggle->Owner().SetActive(!isHidden);
    }
}

void DossierControlsMockup::ToggleMockObjects(ControlsMockEnum type) {
    ShowOnly(DossierControlsTemplates, type);
}

void DossierControlsMockup::MockUp(const std::string& typeName) {
    ChangeControlsMockType(MockTypeNamed(typeName));
}

}  // namespace game
