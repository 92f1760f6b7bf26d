#include "platform/AbstractPlatformUtil.h"

#include "engine/Engine.h"
#include "engine/render/Graphics.h"
#include "flow/loading/GenericSceneLoader.h"
#include "input/PlayerController.h"
#include "input/RumbleHapticUtil.h"
#include "input/TrackedControllerHapticUtil.h"
#include "platform/DesktopPlatformUtil.h"

namespace game {
namespace {

const engine::Logger platformLog("AbstractPlatformUtil");

std::unique_ptr<AbstractPlatformUtil> instance;

/// Gives the platform object its step in every frame.
class PlatformStep : public engine::Component {
    void OnStep() override { AbstractPlatformUtil::Instance().Step(); }
};

}  // namespace

AbstractPlatformUtil& AbstractPlatformUtil::Instance() {
    if (!instance) instance = std::make_unique<DesktopPlatformUtil>();
    return *instance;
}

void AbstractPlatformUtil::SetInstance(std::unique_ptr<AbstractPlatformUtil> platform) {
    instance = std::move(platform);
}

AbstractPlatformUtil::AbstractPlatformUtil() = default;
AbstractPlatformUtil::~AbstractPlatformUtil() = default;

void AbstractPlatformUtil::Initialize() {
    if (PlayerController) return platformLog.Warn("Tried to create a second PlayerController!");
    PlayerController = &CreatePlayerController();
    engine::World::KeepAcrossScenes(PlayerController->Owner());
    PlayerController->Owner().AddComponent<PlatformStep>();
}

PlayerController& AbstractPlatformUtil::CreatePlayerController() const {
    using engine::Templates;
    auto& player =
        engine::Instantiate(Templates::Get("input/PlayerController").NeedComponent<game::PlayerController>());
    if (const std::string rig = CameraRigTemplate(); !rig.empty())
        player.SetCameraRig(engine::Instantiate(Templates::Get(rig).NeedComponent<AbstractCameraRig>()));
    return player;
}

void AbstractPlatformUtil::SetQualityLevel(engine::QualityLevel level) const {
    if (!engine::Graphics::LacksCard()) engine::Quality::Level = level;
}

void AbstractPlatformUtil::RestoreQualityLevel() const {
    if (IsDynamicQualitySettingsSupported()) engine::Quality::Level = OriginalQualityLevel;
}

ControlType AbstractPlatformUtil::FirstControlType() const {
    return IsControlTypeSupported(ControlType::Touch) ? ControlType::Touch : DefaultControlType();
}

AbstractSceneLoader& AbstractPlatformUtil::GetSceneLoader() {
    if (!sceneLoader) {
        sceneLoader = &engine::GameObject::Create("GenericSceneLoader").AddComponent<GenericSceneLoader>();
        engine::World::KeepAcrossScenes(sceneLoader->Owner());
        sceneLoader->Initialize();
    }
    return *sceneLoader;
}

std::unique_ptr<AbstractHapticUtil> AbstractPlatformUtil::CreateHapticUtil() const {
    if (QvInputManager::IsMotionControlMode()) return std::make_unique<TrackedControllerHapticUtil>();
    return std::make_unique<GeneralHapticUtil>();
}

void AbstractPlatformUtil::SetTitleSafePercentage(engine::Vec2 newTitleSafePercentage) {
    titleSafePercentage = newTitleSafePercentage;
    OnTitleSafePercentageChange();
}

}  // namespace game
