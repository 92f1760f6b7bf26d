#include "mods/loading/Mod.h"

#include "engine/Application.h"
#include "engine/Engine.h"
#include "engine/data/ContentError.h"
#include "engine/localization/Localizer.h"
#include "engine/render/MeshRenderer.h"
#include "engine/text/Font.h"
#include "engine/text/TextBlock.h"
#include "flow/batching/TexturePacker.h"
#include "mods/adapters/AdapterTable.h"
#include "mods/adapters/ModSelectable.h"
#include "mods/api/JxBombModule.h"
#include "mods/api/JxModSettings.h"
#include "mods/api/JxNeedyModule.h"
#include "mods/api/JxRoom.h"
#include "mods/api/JxSelectable.h"
#include "mods/loading/CodeLibrary.h"
#include "mods/loading/ModAssets.h"
#include "mods/loading/ModFiles.h"
#include "mods/loading/ModManager.h"
#include "mods/loading/ModMission.h"
#include "mods/loading/ModProblem.h"
#include "mods/loading/ModShaders.h"
#include "mods/loading/ModSource.h"
#include "platform/files/FileUtilityHelper.h"
#include "platform/localization/Localization.h"
#include "platform/logging/LogMan.h"

namespace game {

namespace fs = std::filesystem;

namespace {

/// Nobody could defuse such a module, and such a room would stay dark.
bool NeedsItsCode(const ModAssets::Template& read) {
    return read.Root->GetComponent<JxBombModule>() || read.Root->GetComponent<JxNeedyModule>() ||
           read.Root->GetComponent<JxRoom>();
}

}  // namespace

Mod::Mod(const ModInfo& info)
    : ModID(info.ID),
      Title(info.Title),
      Version(info.Version),
      ModuleManualPaths(ModFiles::FilesIn(info.FilePath + "/Manual/Modules", ".pdf")),
      NeedyModuleManualPaths(ModFiles::FilesIn(info.FilePath + "/Manual/NeedyModules", ".pdf")),
      AppendixManualPaths(ModFiles::FilesIn(info.FilePath + "/Manual/Appendix", ".pdf")),
      logger("Mod-" + ModID),
      modDirectory(info.FilePath),
      modSettingsPath(SettingsFolder() / (ModID + "-settings.txt")),
      modEngineVersion(info.EngineVersion) {
    terms->AddLanguage({"English", "en"});
    OpenBundle({});
    LogMan::CopyLevel("Mod", logger.Name());
    logger.Info("Mod at path \"{0}\" has ID:\"{1}\"", modDirectory, ModID);
}

fs::path Mod::SettingsFolder() {
    return engine::Application::PersistentDataPath / "Modsettings";
}

void Mod::LoadSettingsAndAssemblies() {
    try {
        LoadModSettings();
        LoadModAssemblies();
        logger.Info("Load of settings and assemblies for mod \"{0}\" complete.", modDirectory);
    } catch (...) {
        ReportModProblem(logger, engine::LogLevel::Error, "Load of settings and assemblies for mod \"{0}\" failed: {1}",
                         modDirectory, ModSource::DescribeException());
        IsWhole = false;
    }
    for (const std::string& warning : bundles.front()->Warnings)
        ReportModProblem(logger, engine::LogLevel::Warn, "{0}: {1}", ModID, warning);
}

void Mod::LoadModSettings() {
    const fs::path source = modDirectory + "/modSettings.json";
    std::error_code toldByTheSave;
    if (!FileUtilityHelper::OnlyReads) fs::create_directories(SettingsFolder(), toldByTheSave);
    if (!fs::exists(source) || fs::exists(modSettingsPath, toldByTheSave)) return;
    const std::string text = ModFiles::Read(source, /*mostMegabytes=*/1);
    if (FileUtilityHelper::OnlyReads ||
        !FileUtilityHelper::SaveText(modSettingsPath, text, /*usePersistentDataPath=*/false))
        modSettingsPath = source;
}

void Mod::LoadModAssemblies() {
    logger.Info("Loading assemblies...");
    const std::string own = fs::path(modDirectory) / (ModID + CodeLibrary::EXTENSION);
    for (const std::string& path : ModFiles::FilesIn(modDirectory, CodeLibrary::EXTENSION)) {
        if (path == own) continue;
        logger.Info("Loading \"{0}\"...", path);
        CodeLibrary::Load(path, CodeLibrary::Kind::Helper, *bundles.front());
    }
    if (!fs::exists(own)) return logger.Info("No mod assembly ({0}) found for \"{1}\"", own, ModID);
    logger.Info("Loading mod assembly \"{0}\"", own);
    CodeLibrary::Load(own, CodeLibrary::Kind::ModsOwn, *bundles.front());
}

std::vector<std::string> Mod::GetAssetBundlePaths() const {
    return ModFiles::FilesIn(modDirectory, ".bundle");
}

engine::Bundle& Mod::OpenBundle(engine::Bundle::Files files) {
    engine::Bundle& parent = bundles.empty() ? engine::Bundle::Game() : *bundles.back();
    engine::Bundle& bundle = *bundles.emplace_back(std::make_unique<engine::Bundle>(std::move(files), parent, ModID));
    bundle.IsStrangers = true;
    return bundle;
}

void Mod::LoadBundle(engine::Bundle& bundle) {
    const engine::Bundle::Scope scope(bundle);
    logger.Info("Loading SceneObjects...");
    logger.Info("ModEngineVersion: {0} Game: {1}", modEngineVersion.empty() ? "Not set" : modEngineVersion,
                CodeLibrary::GameVersion());
    const std::vector<ModAssets::Template> templates = ModAssets::ReadTemplates();
    for (const std::string& warning : bundle.Warnings)
        ReportModProblem(logger, engine::LogLevel::Warn, "{0}: {1}", ModID, warning);
    if (!bundle.Warnings.empty()) IsWhole = false;
    if (!bundle.Warnings.empty() && std::ranges::any_of(templates, NeedsItsCode))
        throw engine::ContentError("its modules and rooms would lack some of their code");
    for (const auto& [root, isPart] : templates) {
        LoadSceneObject(*root, isPart);
        if (isPart) continue;
        Attempt([this, &root] {
            ModAssets::RequireKnown(*root);
            ModObjects.emplace_back(root);
        });
    }
    LoadMissions(bundle);
    LoadTables(bundle);
    LoadAudioClips();
    for (const std::string& file : bundle.List(ModAssets::LANGUAGES, ".json"))
        Attempt([&] { ModAssets::ReadTerms(file, *terms); });
}

/// One file's mistake costs that file.
void Mod::Attempt(const std::function<void()>& load) {
    try {
        load();
    } catch (...) {
        ReportModProblem(logger, engine::LogLevel::Error, "Load of mod \"{0}\" failed: {1}", ModID,
                         ModSource::DescribeException());
        IsWhole = false;
    }
}

void Mod::CloseBundles() {
    for (const auto& bundle : bundles) bundle->ReleaseFiles();
    // What its missions and tables say goes when the mod goes.
    const auto adopt = [this](const std::string& term) {
        if (auto text = Localization::TakeModTermData(term)) terms->Terms[term].Translations["en"] = std::move(*text);
    };
    for (const auto& mission : missions) {
        adopt(mission->DisplayNameTerm);
        adopt(mission->DescriptionTerm);
    }
    for (const auto& table : tocs) {
        adopt(table->DisplayNameTerm);
        for (const SectionMetaData& section : table->Sections) adopt(section.TitleTerm);
    }
    engine::Localizer::Sources().push_back(terms);
}

void Mod::LoadSceneObject(engine::GameObject& root, bool isPart) {
    logger.Debug("Loading SceneObject: {0}", root.Name);
    root.GetOrAddComponent<ModSource>().ModName = ModID;
    for (engine::Component* component : root.GetComponentsInChildren<engine::Component>(engine::Search::WithInactive)) {
        AdapterTable::AddAdapterBeside(*component, ModID);
        if (dynamic_cast<JxSelectable*>(component)) component->Owner().GetOrAddComponent<ModSelectable>();
        if (dynamic_cast<engine::MeshRenderer*>(component))
            component->Owner().GetOrAddComponent<ExcludeFromTexturePack>();
        if (auto* text = dynamic_cast<engine::TextBlock*>(component))
            text->Font = engine::Font::LastingName(text->Font);
        if (auto* settings = dynamic_cast<JxModSettings*>(component)) settings->SettingsPath = modSettingsPath;
        if (!isPart && typeid(*component) == typeid(JxSoundOverride))
            sounds.AddOverride(static_cast<JxSoundOverride&>(*component));
    }
    ModShaders::ReplaceShaders(root, logger);
}

void Mod::LoadMissions(const engine::Bundle& bundle) {
    logger.Info("Loading JxMissions...");
    std::vector<std::string> needyTypes;
    for (const JxNeedyModule* needy : GetModObjects<JxNeedyModule>()) needyTypes.push_back(needy->ModuleType);
    for (const std::string& file : bundle.List(ModAssets::MISSIONS, ".json"))
        Attempt([&] {
            const JxMission proxy = ModAssets::ReadMission(file, needyTypes);
            logger.Debug("Loading JxMission: {0}", proxy.ID());
            if (std::ranges::count(missions, ModMission::GetModMissionName(proxy.ID(), ModID), &ModMission::ID) > 0)
                throw engine::ContentError(file, "another mission has this name");
            const auto mission = std::make_shared<ModMission>();
            mission->ConfigureFrom(proxy, ModID);
            ModManager::Instance->ModMissions.push_back(missions.emplace_back(mission));
        });
}

void Mod::LoadTables(const engine::Bundle& bundle) {
    logger.Info("Loading JxMissionTableOfContents...");
    for (const std::string& file : bundle.List(ModAssets::TABLES, ".json")) {
        const int number = tableCount++;  // also of one that is left out, so that the others keep theirs
        Attempt([&] {
            const JxMissionTableOfContents proxy = ModAssets::ReadTable(file, tableLines);
            logger.Debug("Loading JxMissionTableOfContents: {0}", proxy.Title);
            const auto table = std::make_shared<ModTableOfContentsMetaData>();
            table->ConfigureFrom(proxy, ModID, number);
            ModManager::Instance->ModMissionToCs.push_back(tocs.emplace_back(table));
        });
    }
}

void Mod::LoadAudioClips() {
    logger.Info("Loading AudioClips...");
    for (const engine::AudioClip& clip : ModAssets::ListSounds()) {
        const std::string group = ModID + "_" + clip.Name();
        logger.Debug("Loading AudioClip: {0}", group);
        Attempt([&] { sounds.AddClip(group, clip); });
    }
}

void Mod::RemoveServiceObjects() const {
    for (engine::GameObject* object : serviceObjects) engine::Destroy(object);
}

void Mod::Unload() const {
    sounds.RemoveSoundGroups();
    sounds.RemoveSoundOverrides();
    for (const auto& mission : missions) std::erase(ModManager::Instance->ModMissions, mission);
    for (const auto& table : tocs) std::erase(ModManager::Instance->ModMissionToCs, table);
    std::erase(engine::Localizer::Sources(), terms);
}

void Mod::Reload() const {
    sounds.AddSoundGroups();
    sounds.AddSoundOverrides();
    std::ranges::copy(missions, std::back_inserter(ModManager::Instance->ModMissions));
    std::ranges::copy(tocs, std::back_inserter(ModManager::Instance->ModMissionToCs));
    engine::Localizer::Sources().push_back(terms);
}

}  // namespace game
