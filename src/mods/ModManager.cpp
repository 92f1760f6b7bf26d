#include "mods/ModManager.h"

#include "engine/Engine.h"
#include "mods/api/JxBomb.h"
#include "progress/PlayerSettingsManager.h"

namespace game {

ENGINE_REGISTER(ModManager);

void ModManager::OnCreated() {
    Instance = this;
    engine::World::KeepAcrossScenes(Owner());
}

bool ModManager::AreModsEnabled() const {
    return WereModsEnabled || PlayerSettingsManager::Instance().PlayerSettings().UseModsAlways;
}

std::vector<ModManager::Module> ModManager::GetSolvableBombModules() const {
    std::vector<Module> solvable;
    std::ranges::remove_copy_if(Modules, std::back_inserter(solvable), &Module::IsNeedy);
    return solvable;
}

std::vector<ModManager::Module> ModManager::GetNeedyModules() const {
    std::vector<Module> needy;
    std::ranges::copy_if(Modules, std::back_inserter(needy), &Module::IsNeedy);
    return needy;
}

int ModManager::GetMaximumModules() const {
    int most = -1;
    for (const auto& bombCase : Bombs) {
        int slots = 0;
        for (const auto& face : engine::Ptr(bombCase->GetComponent<JxBomb>())->Faces) slots += face->Anchors.size();
        most = std::max(most, slots - 1);
    }
    return most;
}

bool ModManager::HasBombComponent(const std::string& type) const {
    return std::ranges::find(Modules, type, &Module::Type) != Modules.end();
}

int ModManager::GetMaximumModulesFrontFace() const {
    int most = -1;
    for (const auto& bombCase : Bombs) {
        const auto& faces = engine::Ptr(bombCase->GetComponent<JxBomb>())->Faces;
        if (!faces.empty()) most = std::max<int>(most, std::ssize(faces.front()->Anchors) - 1);
    }
    return most;
}

}  // namespace game
