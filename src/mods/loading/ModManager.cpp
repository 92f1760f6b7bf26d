#include "mods/loading/ModManager.h"

#include "core/GameEvents.h"
#include "engine/Engine.h"
#include "engine/formats/PictureFile.h"
#include "engine/render/assets/Texture.h"
#include "manual/binder/BombBinder.h"
#include "menus/dossier/MainMenu.h"
#include "menus/freeplay/FreeplayDevice.h"
#include "mods/loading/Mod.h"
#include "mods/loading/ModDefaultTemplates.h"
#include "mods/loading/ModFiles.h"
#include "mods/loading/ModProblem.h"
#include "platform/AbstractPlatformUtil.h"
#include "platform/services/AbstractServices.h"
#include "progress/ModSettingsManager.h"
#include "progress/PlayerSettingsManager.h"

namespace game {
namespace {

const engine::Logger modManagerLog("ModManager");

ModManager::Paths& DisabledModPaths() {
    return ModSettingsManager::Instance().ModSettings().DisabledModPaths;
}

std::int32_t SizeOfFolder(const std::string& folder) {
    try {
        std::uintmax_t size = 0;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder))
            if (entry.is_regular_file()) size += entry.file_size();
        return static_cast<std::int32_t>(size);
    } catch (const std::exception& exception) {
        modManagerLog.Warn("Failed to calculate directory size for local mod: {0}", exception.what());
        return 0;
    }
}

}  // namespace

ENGINE_REGISTER(ModDefaultTemplates);
ENGINE_REGISTER(ModManager);

void ModManager::OnCreated() {
    Instance = this;
    engine::World::KeepAcrossScenes(Owner());
}

void ModManager::EnableMods() {
    modManagerLog.Info("EnableMods");
    ReloadModMetaData();
    const bool wereEnabled = std::exchange(modsEnabled, true);
    CreateDefaultTemplates();
    if (!wereEnabled) GameEvents::OnModsEnabled(true);
}

void ModManager::CreateDefaultTemplates() {
    if (ModDefaultTemplates) return;
    const std::string name =
        AbstractPlatformUtil::Instance().GetResourcesPath() + "/Templates/Mods/ModDefaultTemplates";
    ModDefaultTemplates =
        &engine::Instantiate(engine::Templates::Get(name), &Owner()).NeedComponent<game::ModDefaultTemplates>();
}

void ModManager::DisableMods() {
    modManagerLog.Info("DisableMods");
    if (std::exchange(modsEnabled, false)) GameEvents::OnModsEnabled(false);
}

bool ModManager::AreModsEnabled() const {
    return modsEnabled || PlayerSettingsManager::Instance().PlayerSettings().UseModsAlways;
}

bool ModManager::ModsFound() const {
    return AbstractPlatformUtil::Instance().AreModsSupported() &&
           (!GetModPathsFromFolder().empty() || !GetModPathsFromService().empty());
}

bool ModManager::ShouldShowModBrochure() const {
    return ModsFound() || AbstractServices::Instance().SupportsWorkshop();
}

void ModManager::ReloadModMetaData() {
    modManagerLog.Info("Loading all mod meta-data");
    InstalledModInfos.clear();
    for (const ModSourceEnum source : {ModSourceEnum::Local, AbstractServices::Instance().GetModSource()}) {
        for (const std::string& path : GetAllModPathsFromSource(source)) {
            if (const std::optional<ModInfo> info = GetModInfoFromPath(path, source))
                InstalledModInfos.emplace(path, *info);
            else
                modManagerLog.Warn("Could not load modInfo for {0}. Mod will not be loaded.", path);
        }
    }
    modManagerLog.Info("Mod meta-data load complete. {0} mods installed.", InstalledModInfos.size());
}

std::optional<ModInfo> ModManager::GetModInfoFromPath(const std::string& path, ModSourceEnum source) const {
    ModInfo info;
    try {
        info = ModInfo::Read(path);
    } catch (const std::exception& exception) {
        ReportModProblem(modManagerLog, engine::LogLevel::Warn, "Failed to read modInfo.json from path \"{0}\": {1}",
                         path, exception.what());
        return std::nullopt;
    }
    info.FilePath = path;
    info.ModSource = source;
    if (source != ModSourceEnum::Local) return info;
    info.PreviewTextureURL = std::filesystem::path(path) / "previewImage.png";
    if (info.FilesizeInBytes == 0) info.FilesizeInBytes = SizeOfFolder(path);
    return info;
}

std::string ModManager::GetModTitle(const std::string& modPath) const {
    if (InstalledModInfos.contains(modPath)) return InstalledModInfos.at(modPath).Title;
    const std::shared_ptr<Mod> mod = FindLoadedMod(modPath);
    return mod ? mod->Title : "Unknown";
}

engine::TexturePtr ModManager::GetLocalPreviewTexture(const ModInfo& info) {
    const auto [entry, isNew] = localPreviewImageCache.try_emplace(info.ID, PlaceHolderTexture);
    try {
        if (isNew && std::filesystem::exists(info.PreviewTextureURL))
            entry->second = std::make_shared<engine::Texture>(
                engine::PictureFile::Decode(ModFiles::Read(info.PreviewTextureURL, /*mostMegabytes=*/32)));
    } catch (const std::exception& exception) {
        modManagerLog.Warn("Failed to read previewImage.png from path \"{0}\": {1}", info.PreviewTextureURL,
                           exception.what());
    }
    return entry->second;
}

ModManager::Paths ModManager::GetAllModPathsFromSource(ModSourceEnum source) const {
    if (source == ModSourceEnum::Local) return GetModPathsFromFolder();
    const ModSourceEnum offered = AbstractServices::Instance().GetModSource();
    if (source != offered)
        throw std::logic_error(fmt::format("Requested mods from source {0} but the current services is for source {1}",
                                           engine::NameOf(source), engine::NameOf(offered)));
    return source == ModSourceEnum::SteamWorkshop ? GetModPathsFromService() : Paths();
}

ModManager::Paths ModManager::GetModPathsFromFolder() const {
    return ModFiles::FoldersIn(MOD_PATH);
}

ModManager::Paths ModManager::GetModPathsFromService() const {
    return AbstractServices::Instance().GetModFolders();
}

ModManager::Paths ModManager::GetEnabledModPaths(ModSourceEnum source) const {
    Paths enabled;
    for (const std::string& path : GetAllModPathsFromSource(source))
        if (InstalledModInfos.contains(path) && IsModEnabled(path) && std::ranges::count(enabled, path) == 0)
            enabled.push_back(path);
    return enabled;
}

ModManager::Paths ModManager::GetDisabledModPaths() const {
    return DisabledModPaths();
}

bool ModManager::IsModEnabled(const std::string& modPath) const {
    return std::ranges::count(DisabledModPaths(), modPath) == 0;
}

void ModManager::AddModToDisabledList(const std::string& modPath) {
    if (!IsModEnabled(modPath))
        return modManagerLog.Debug("Tried to add mod path \"{0}\" to disabled list, but it's already there.", modPath);
    modManagerLog.Debug("Adding mod path \"{0}\" to disabled list.", modPath);
    DisabledModPaths().push_back(modPath);
    ModSettingsManager::Instance().SaveModSettings();
}

void ModManager::RemoveModFromDisabledList(const std::string& modPath) {
    if (IsModEnabled(modPath))
        return modManagerLog.Debug("Tried to remove mod path \"{0}\" from disabled list, but it's not there.", modPath);
    modManagerLog.Debug("Removing mod path \"{0}\" from disabled list.", modPath);
    std::erase(DisabledModPaths(), modPath);
    ModSettingsManager::Instance().SaveModSettings();
}

}  // namespace game
