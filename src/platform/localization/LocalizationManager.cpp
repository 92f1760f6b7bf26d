#include "platform/localization/LocalizationManager.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/data/Resources.h"
#include "engine/localization/LanguageSourceHolder.h"
#include "engine/localization/Localizer.h"
#include "platform/AbstractPlatformUtil.h"
#include "platform/localization/Localization.h"
#include "platform/localization/LocalizationPersistentStorage.h"
#include "platform/localization/QvLocalizationGlobalParameters.h"
#include "rules/RuleContentCheck.h"

namespace game {

namespace {

namespace fs = std::filesystem;
using engine::Localizer;

const engine::Logger languagesLog("LocalizationManager");

/// In one folder. The word lists of each are tried out as the game starts, which takes time.
constexpr std::size_t MOST_LANGUAGES = 50;

/// Sorted; none when it is no folder.
std::vector<fs::path> EntriesOf(const fs::path& folder) {
    std::error_code unreadable;
    std::vector<fs::path> entries(fs::directory_iterator(folder, unreadable), {});
    std::ranges::sort(entries);
    return entries;
}

/// Every language has pictures of the same names, so each gets a suffix of its folder.
void AddPictures(const fs::path& folder, engine::LanguageSource& source) {
    const std::string suffix = "_" + folder.string();
    const std::string& code = source.Languages.front().Code;
    source.Terms["imageSuffix"].Translations[code] = suffix;
    for (const fs::path& file : EntriesOf(folder))
        if (file.extension() == ".png") source.Assets[file.stem().string() + suffix] = file;
    for (auto& [name, term] : source.Terms)
        if (term.IsTexture && term.Translations.contains(code)) term.Translations[code] += suffix;
}

}  // namespace

ENGINE_REGISTER(LocalizationManager);

LocalizationManager& LocalizationManager::Create() {
    return Instance ? *Instance : engine::GameObject::Create("LocalizationManager").AddComponent<LocalizationManager>();
}

void LocalizationManager::OnCreated() {
    if (Instance) return engine::Destroy(&Owner());
    Instance = this;
    engine::World::KeepAcrossScenes(Owner());

    Localizer::SetStorage(std::make_unique<LocalizationPersistentStorage>());
    Localizer::OnBeforeLocalize.Add(this, [] {
        languagesLog.Debug("OnBeforeLocalizeEvent!");
        Localization::UpdateManualTextureAssets();
    });
    Localizer::OnLocalize.Add(this, [] {
        languagesLog.Debug("OnLocalizeEvent!");
        Localization::OnLocalizeEvent();
    });
    Owner().AddComponent<QvLocalizationGlobalParameters>();
}

void LocalizationManager::OnStarted() {
    if (AbstractPlatformUtil::Instance().IsLoadingLanguagesFromFileSupported()) LoadLanguagesFrom(LOCALIZATION_PATH);
}

engine::LanguageSource& LocalizationManager::CreateAndAddLanguageSource(const std::string& name) {
    return *engine::GameObject::Create(name, &Owner()).AddComponent<engine::LanguageSourceHolder>().Source;
}

void LocalizationManager::LoadLanguagesFrom(const fs::path& folder) {
    for (const fs::path& entry : EntriesOf(folder)) {
        try {
            if (fs::is_directory(entry)) LoadLanguage(entry);
        } catch (const std::exception& problem) {
            languagesLog.Error("Could not load the language in {0}: {1}", entry.string(), problem.what());
        }
    }
}

void LocalizationManager::LoadLanguage(const fs::path& folder) {
    const std::optional<std::string> table = engine::ReadFile(folder / "Localization.csv");
    if (!table) throw std::runtime_error("Localization.csv cannot be read");
    engine::LanguageSource source;
    source.ImportCsv(*table);
    if (source.Languages.size() > MOST_LANGUAGES)
        throw std::runtime_error(
            fmt::format("it names {0} languages, and at most {1} are taken", source.Languages.size(), MOST_LANGUAGES));
    AddPictures(folder, source);
    engine::LanguageSource& added = CreateAndAddLanguageSource(folder.parent_path().filename());
    added = source;
    for (const engine::Language& language : source.Languages) {
        const std::vector<std::string> faults = FaultsOfWordLists(language.Code);
        if (faults.empty()) continue;
        added = {};
        throw std::runtime_error(faults.front());
    }
    Localizer::LocalizeAll(/*force=*/false);
}

}  // namespace game
