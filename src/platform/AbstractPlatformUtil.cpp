#include "platform/AbstractPlatformUtil.h"

#include "engine/scene/World.h"
#include "flow/loading/GenericSceneLoader.h"
#include "input/PlayerController.h"
#include "input/RumbleHapticUtil.h"
#include "platform/DesktopPlatformUtil.h"

namespace game {
namespace {

std::unique_ptr<AbstractPlatformUtil> instance;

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
    if (PlayerController) return;
    PlayerController = &CreatePlayerController();
    engine::World::KeepAcrossScenes(PlayerController->Owner());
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
    return std::make_unique<GeneralHapticUtil>();
}

void AbstractPlatformUtil::SetTitleSafePercentage(engine::Vec2 newTitleSafePercentage) {
    titleSafePercentage = newTitleSafePercentage;
    OnTitleSafePercentageChange();
}

}  // namespace game
