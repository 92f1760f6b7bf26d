#include "mods/loading/ModCheck.h"

#include <strings.h>

#include "engine/Engine.h"
#include "engine/data/ContentError.h"
#include "engine/formats/PictureFile.h"
#include "engine/localization/Localizer.h"
#include "mods/api/JxBombModule.h"
#include "mods/api/JxNeedyModule.h"
#include "mods/api/JxSelectable.h"
#include "mods/loading/Mod.h"
#include "mods/loading/ModAssets.h"
#include "mods/loading/ModFiles.h"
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
                if (const auto* needy = read.Root->GetComponent<JxNeedyModule>())
                    needyTypes.push_back(needy->ModuleType);
                inside.Try([&] { ModAssets::RequireKnown(*read.Root); });
                if (HasPartsOutOfReach(*read.Root))
                    inside.Fail(read.Root->Name + ": a module needs a JxSelectable above those of its parts");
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
                engine::At(file, [&] { ModAssets::RequireSureToEnd(mission, needyTypes); });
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
    std::set<std::string> missions, sounds, claimedTerms;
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
