#include "mods/loading/ModCheck.h"

#include <strings.h>

#include "core/generation/BombFace.h"
#include "engine/Engine.h"
#include "engine/data/ContentError.h"
#include "engine/formats/PictureFile.h"
#include "engine/localization/Localizer.h"
#include "engine/log/Console.h"
#include "mods/api/JxBomb.h"
#include "mods/api/JxBombModule.h"
#include "mods/api/JxHoldable.h"
#include "mods/api/JxNeedyModule.h"
#include "mods/api/JxSelectable.h"
#include "mods/loading/Mod.h"
#include "mods/loading/ModAssets.h"
#include "mods/loading/ModFiles.h"
#include "mods/loading/ModManager.h"
#include "mods/loading/ModMission.h"
#include "platform/localization/Localization.h"

namespace game {
namespace {

constexpr const char* SOUND_ENDINGS[] = {".ogg", ".wav", ".mp3", ".flac", ".opus",
                                         ".m4a", ".aac", ".wma", ".aif",  ".aiff"};

class ModChecker {
public:
    ModChecker(const ModInfo& info, engine::ContentCheck& check) : mod(info), check(check) {
        terms->AddLanguage({"English", "en"});
        engine::Localizer::Sources().push_back(terms);
    }
    ModChecker(const ModChecker&) = delete;
    ~ModChecker() { std::erase(engine::Localizer::Sources(), terms); }

    void Run() {
        check.Try([&] { mod.LoadModAssemblies(); });
        const std::string preview = mod.GetModPath() + "/previewImage.png";
        if (std::filesystem::exists(preview))
            check.Try([&] {
                const std::string bytes = ModFiles::Read(preview, /*mostMegabytes=*/32);
                engine::At(preview, [&] { engine::PictureFile::Decode(bytes); });
            });
        const std::vector<std::string> bundles = mod.GetAssetBundlePaths();
        if (bundles.empty() && !HasManualPages())
            check.Fail(mod.GetModPath() + ": there is no .bundle here, so the mod brings nothing to the game");
        for (const std::string& path : bundles)
            check.Try([&] { CheckBundle(path, mod.OpenBundle(ModAssets::Unzip(path))); });
        for (const auto& [place, id] : listedMissions)
            if (!missions.contains(id)) check.Fail(fmt::format("{}: there is no mission \"{}\"", place, id));
        CheckTerms();
        if (!check.Errors().empty()) return;  // what the rest would tell may come from them
        for (const auto& [place, bomb] : bombs) WarnOfWhatIsMissing(place, bomb);
        WarnOfHiddenPages();
    }

private:
    bool HasManualPages() const {
        return !mod.ModuleManualPaths.empty() || !mod.NeedyModuleManualPaths.empty() ||
               !mod.AppendixManualPaths.empty();
    }

    void CheckBundle(const std::string& path, engine::Bundle& bundle) {
        const engine::Bundle::Scope scope(bundle);
        for (const std::string& file : bundle.List(ModAssets::LANGUAGES, ".json"))
            check.Try([&] { engine::At(path, [&] { ModAssets::ReadTerms(file, *terms); }); });
        engine::ContentCheck inside = engine::ContentCheck::Run(bundle);
        inside.Try([&] {
            for (const ModAssets::Template& read : ModAssets::ReadTemplates()) {
                if (read.IsPart) continue;
                if (const auto* module = read.Root->GetComponent<JxBombModule>())
                    moduleTypes.insert(module->ModuleType);
                if (const auto* needy = read.Root->GetComponent<JxNeedyModule>()) {
                    moduleTypes.insert(needy->ModuleType);
                    needyTypes.push_back(needy->ModuleType);
                }
                if (const auto* bombCase = read.Root->GetComponent<JxBomb>()) cases.push_back(bombCase);
                inside.Try([&] { ModAssets::RequireKnown(*read.Root); });
                if (HasPartsOutOfReach(*read.Root))
                    inside.Fail(read.Root->Name + ": a module needs a JxSelectable above those of its parts");
                WarnOfWhatNobodyReaches(*read.Root);
            }
        });
        for (const std::string& file : bundle.List(ModAssets::MISSIONS, ".json")) {
            if (!missions.insert(std::filesystem::path(file).stem()).second)
                inside.Fail(file + ": another mission has this name");
            inside.Try([&] {
                const JxMission mission = ModAssets::ReadMission(file, needyTypes);
                ModMission named;
                named.ConfigureFrom(mission, mod.ModID);
                ClaimTerm(named.DisplayNameTerm);
                ClaimTerm(named.DescriptionTerm);
                bombs.emplace_back(path + ": " + file, mission.GeneratorSetting);
                engine::At(file, [&] { ModAssets::RequireSureToPlay(mission, needyTypes); });
            });
        }
        for (const std::string& file : bundle.List(ModAssets::TABLES, ".json"))
            inside.Try([&, number = tableCount++] {
                const JxMissionTableOfContents table = ModAssets::ReadTable(file, tableLines);
                ModTableOfContentsMetaData named;
                named.ConfigureFrom(table, mod.ModID, number);
                ClaimTerm(named.DisplayNameTerm);
                for (const SectionMetaData& section : named.Sections) ClaimTerm(section.TitleTerm);
                NoteMissionsOf(table, path + ": " + file);
                engine::At(file, [&] { ModAssets::RequireSections(table); });
            });
        for (const std::string& file : bundle.List("sounds"))
            if (IsSoundThatIsNeverRead(file)) inside.Fail(file + ": a sound is an .ogg or a .wav");
        for (const engine::AudioClip& clip : ModAssets::ListSounds())
            if (!sounds.insert(clip.Name()).second) inside.Fail(clip.Resource() + ": another sound has this name");
        check.Include(inside, path);
    }

    /// The binder starts no mission that lacks a module or a case. But another mod may bring it, so this is no mistake.
    void WarnOfWhatIsMissing(const std::string& mission, const JxGeneratorSetting& bomb) const {
        int count = 0, most = ModManager::LargestBomb(bomb.FrontFaceOnly);
        for (const JxComponentPool& pool : bomb.ComponentPools) {
            count += pool.Count;
            for (const std::string& type : pool.ModTypes)
                if (!type.empty() && !moduleTypes.contains(type))
                    engine::Console::Warning(fmt::format(
                        "{}: only another mod can bring \"{}\": no module here has that ModuleType", mission, type));
        }
        for (const JxBomb* bombCase : cases) most = std::max(most, SlotsOf(*bombCase, bomb.FrontFaceOnly) - 1);
        if (count > most)
            engine::Console::Warning(
                fmt::format("{}: only another mod can bring a case for {} modules{}: the largest one here holds {}",
                            mission, count, bomb.FrontFaceOnly ? " on its front" : "", most));
    }

    /// Figures and the like may lie beside the pages.
    void WarnOfHiddenPages() const {
        const std::filesystem::path manual = mod.GetModPath() + "/Manual";
        const std::set shown{manual / "Modules", manual / "NeedyModules", manual / "Appendix"};
        std::error_code missing;
        for (const auto& entry : std::filesystem::recursive_directory_iterator(manual, missing))
            if (strcasecmp(entry.path().extension().c_str(), ".pdf") == 0 &&
                !shown.contains(entry.path().parent_path()))
                engine::Console::Warning(entry.path().string() +
                                         ": the game shows pages in Modules, NeedyModules and Appendix, and no others");
    }

    /// Notes and the like may lie beside the sounds.
    static bool IsSoundThatIsNeverRead(const std::string& file) {
        const std::string ending = std::filesystem::path(file).extension();
        const auto isIts = [&ending](const char* other) { return strcasecmp(other, ending.c_str()) == 0; };
        return !engine::AudioClip::IsSound(file) && std::ranges::any_of(SOUND_ENDINGS, isIts);
    }

    /// The player's selection comes to the root first.
    static bool HasPartsOutOfReach(const engine::GameObject& root) {
        const bool isModule = root.GetComponent<JxBombModule>() || root.GetComponent<JxNeedyModule>();
        return isModule && !root.GetComponent<JxSelectable>() &&
               root.GetComponentInChildren<JxSelectable>(engine::Search::WithInactive);
    }

    /// The mod's code may see to it, so this is no mistake yet.
    static void WarnOfWhatNobodyReaches(const engine::GameObject& root) {
        const auto* thing = root.GetComponent<JxHoldable>();
        if (thing && thing->HoldableAvailability == JxHoldable::HoldableAvailabilityEnum::NONE)
            engine::Console::Warning(root.Name + ": JxHoldable: HoldableAvailability: no room has it");
        if (!thing && !root.GetComponent<JxBombModule>() && !root.GetComponent<JxNeedyModule>()) return;
        const auto nodes = root.GetComponentsInChildren<JxSelectable>(engine::Search::WithInactive);
        for (const JxSelectable* node : root.GetComponentsInChildren<JxSelectable>(engine::Search::ActiveOnly)) {
            const auto lists = [node](const JxSelectable* other) {
                return std::ranges::count(other->Children, node) > 0;
            };
            if (&node->Owner() != &root && std::ranges::none_of(nodes, lists))
                engine::Console::Warning(node->Owner().Path() +
                                         ": no JxSelectable has it as a child, so only code can let it be pressed");
        }
    }

    /// The game makes it for a mission or a table, where its English stands.
    void ClaimTerm(const std::string& term) {
        Localization::TakeModTermData(term);
        claimedTerms.insert(term);
    }

    void CheckTerms() const {
        // After another mistake, a mission or a table may not have been read as far as its terms.
        const bool areAllClaimed = check.Errors().empty();
        const std::string ofMissionsThatCodeStarts = fmt::format("mod/{}_", ModMission::CUSTOM_MISSION_ID);
        for (const auto& [name, term] : terms->Terms) {
            if (claimedTerms.contains(name) || name.starts_with(ofMissionsThatCodeStarts)) continue;
            if (!name.starts_with("mod/") && !term.Translations.contains("en"))
                check.Fail(fmt::format("{}: languages/en: the term \"{}\" is missing", mod.GetModPath(), name));
            if (name.starts_with("mod/") && areAllClaimed)
                check.Fail(fmt::format("{}: languages: the term \"{}\" belongs to none of its missions and tables",
                                       mod.GetModPath(), name));
        }
    }

    void NoteMissionsOf(const JxMissionTableOfContents& table, const std::string& file) {
        for (std::size_t i = 0; i < table.Sections.size(); ++i)
            for (const std::string& id : table.Sections[i].MissionIDs)
                listedMissions.emplace_back(fmt::format("{}: Sections: [{}]: MissionIDs", file, i), id);
    }

    Mod mod;
    engine::ContentCheck& check;
    const std::shared_ptr<engine::LanguageSource> terms = std::make_shared<engine::LanguageSource>();
    std::vector<std::string> needyTypes;
    std::set<std::string> moduleTypes, missions, sounds, claimedTerms;
    std::vector<const JxBomb*> cases;
    std::vector<std::pair<std::string, JxGeneratorSetting>> bombs;  ///< with their missions' places
    int tableCount = 0;
    std::size_t tableLines = 0;
    std::vector<std::pair<std::string, std::string>> listedMissions;  ///< place and identifier
};

}  // namespace

engine::ContentCheck CheckMod(const std::string& folder) {
    engine::ContentCheck check;
    check.Try([&] {
        const std::string file = folder + "/" + ModInfo::FILE_NAME;
        if (!std::filesystem::exists(file)) throw engine::ContentError(file, "there is no such file");
        ModInfo info = engine::At(file, [&] { return ModInfo::Read(folder); });
        info.FilePath = folder;
        ModChecker(info, check).Run();
    });
    return check;
}

}  // namespace game
