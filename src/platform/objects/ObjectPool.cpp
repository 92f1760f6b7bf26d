#include "platform/objects/ObjectPool.h"

#include "core/Bomb.h"
#include "engine/Engine.h"
#include "flow/rooms/GameplayRoom.h"
#include "flow/rooms/SetupRoom.h"
#include "mods/loading/ModManager.h"

namespace game {

ENGINE_REGISTER(ObjectPool);

engine::GameObject* ObjectPool::GetRandomObject() {
    AddMods();
    return Objects.empty() ? Default : Objects[engine::Random::Logic().Index(Objects.size())];
}

void ObjectPool::AddMods() {
    const ModManager* mods = ModManager::Instance;
    if (std::exchange(modsAdded, true) || !mods || !Default) return;
    const auto add = [this](const auto& templates) {
        if (Objects.empty() && !templates.empty()) Objects.push_back(Default);  // or one mod would replace it for good
        for (const engine::Component* one : templates) Objects.emplace_back(&one->Owner());
    };
    if (Default->GetComponent<Bomb>()) add(mods->GetBombs());
    if (Default->GetComponent<GameplayRoom>()) add(mods->GetGameplayRooms());
    if (Default->GetComponent<SetupRoom>()) add(mods->GetSetupRooms());
}

}  // namespace game
