#include "platform/objects/ObjectPool.h"

#include "engine/Engine.h"
#include "mods/ModManager.h"

namespace game {
namespace {

/// Asks by the class's name, which spares this layer the headers of bombs and rooms.
bool Carries(const engine::GameObject& object, std::string_view className) {
    const engine::Type* wanted = engine::Classes::Find(className);
    return wanted && std::ranges::any_of(object.Components(), [wanted](const auto& component) {
               const engine::Type* type = component->Class();
               return type && (type == wanted || type->DerivesFrom(*wanted));
           });
}

}  // namespace

ENGINE_REGISTER(ObjectPool);

engine::GameObject* ObjectPool::GetRandomObject() {
    AddMods();
    return Objects.empty() ? Default : Objects[engine::Random::Logic().Index(Objects.size())];
}

void ObjectPool::AddMods() {
    const ModManager* mods = ModManager::Instance;
    if (std::exchange(modsAdded, true) || !mods || !Default) return;
    const auto addIfDefaultIs = [this](std::string_view className, const auto& templates) {
        if (Carries(*Default, className)) Objects.insert(Objects.end(), templates.begin(), templates.end());
    };
    addIfDefaultIs("Bomb", mods->Bombs);
    addIfDefaultIs("GameplayRoom", mods->GameplayRooms);
    addIfDefaultIs("SetupRoom", mods->SetupRooms);
}

}  // namespace game
