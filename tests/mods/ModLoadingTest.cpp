#include <fstream>

#include "devtools/capture/SingleShots.h"
#include "engine/data/ContentError.h"
#include "engine/data/Resources.h"
#include "engine/localization/Localizer.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/assets/Material.h"
#include "engine/render/assets/Texture.h"
#include "engine/scene/Preload.h"
#include "engine/text/Font.h"
#include "engine/text/Text.h"
#include "engine/ui/Canvas.h"
#include "mods/adapters/ModModules.h"
#include "mods/loading/Mod.h"
#include "mods/loading/ModCheck.h"
#include "mods/loading/ModSounds.h"
#include "progress/FreeplayMissionGenerator.h"
#include "progress/ModSettingsManager.h"
#include "progress/PlayerSettingsManager.h"
#include "progress/missions/MissionManager.h"
#include "progress/missions/MissionUtil.h"
#include "support/ModTest.h"
#include "support/Zipped.h"

namespace {

using namespace game;
using engine::Audio;
using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class ModLoading : public ModTest {
protected:
    static std::vector<std::string> ModuleTypes() {
        std::vector<std::string> types;
        for (const ModBombComponent* module : Mods().GetSolvableBombModules())
            types.push_back(module->GetModComponentType());
        return types;
    }

    void Switch(const std::string& id, bool on) {
        on ? Mods().RemoveModFromDisabledList("mods/" + id) : Mods().AddModToDisabledList("mods/" + id);
        LoadMods();
    }

    static std::string SampleLibrary() {
        return engine::ReadFile(engine::Resources::ProgramFolder() / "examples/mods/SampleMod/SampleMod.so").value();
    }

    static std::string Repeated(const std::string& text, int count) {
        std::string all;
        while (count-- > 0) all += text;
        return all;
    }

    static std::string Replaced(std::string bytes, std::string_view was, std::string_view is) {
        return bytes.replace(bytes.find(was), is.size(), is);
    }

    static bool IsAnyLibraryOpen() {
        std::ifstream maps("/proc/self/maps");
        for (std::string line; std::getline(maps, line);)
            if (line.find("memfd:") != line.npos && line.find(".so") != line.npos) return true;
        return false;
    }
};

TEST_F(ModLoading, AnInfoIsReadLooselyButItsIDMustBeAName) {
    Write("a/modInfo.json", R"({ "id": "a", "TITLE": "A", "Author": null, "Stars": 5, "MotionControlsSupport": 2 })");
    Write("a/previewImage.png", engine::Texture(3, 2).EncodePng());
    Write("b/modInfo.json", R"({ "ID": "b", "FilesizeInBytes": 1234 })");
    int count = 0;
    for (const char* bad :
         {"", "null", "{", "[]", "{}", R"({ "ID": ".." })", R"({ "ID": "../../b" })", R"({ "ID": 7 })"})
        Write(fmt::format("bad{}/modInfo.json", ++count), bad);
    ReachSetup();
    Mods().ReloadModMetaData();

    ASSERT_THAT(Mods().InstalledModInfos, ElementsAre(testing::Key("mods/a"), testing::Key("mods/b")));
    const ModInfo &a = Mods().InstalledModInfos["mods/a"], &b = Mods().InstalledModInfos["mods/b"];
    EXPECT_EQ(a.Title, "A");
    EXPECT_EQ(a.MotionControlsSupport, ModInfo::MotionControlsSupportEnum::NotSupported);
    EXPECT_GT(a.FilesizeInBytes, 100);
    EXPECT_EQ(b.FilesizeInBytes, 1234);
    EXPECT_EQ(Mods().GetLocalPreviewTexture(a)->Width(), 3);
    EXPECT_EQ(Mods().GetLocalPreviewTexture(b), Mods().PlaceHolderTexture);
    EXPECT_THAT(Warnings, Contains(HasSubstr("Empty mods/bad2/modInfo.json file.")));
}

TEST_F(ModLoading, NoCodeRunsBeforeTheWarningIsAcceptedNorOfADisabledMod) {
    InstallSample();
    ReachSetup();
    Mods().StartTask(Mods().CheckAndLoadMods());
    RunSeconds(2);
    Switch("SampleMod", false);
    EXPECT_FALSE(IsAnyLibraryOpen());
    Switch("SampleMod", true);
    EXPECT_TRUE(IsAnyLibraryOpen());
}

TEST_F(ModLoading, AModComesGoesAndComesBackFromMemory) {
    InstallSample();
    const engine::SoundGroup strike = *Audio::FindGroup("strike");
    const auto expectLoaded = [&](bool loaded) {
        EXPECT_EQ(Mods().HasBombComponent("sampleBilgePump"), loaded);
        EXPECT_EQ(Mods().GetMaximumModules(), loaded ? 7 : -1);
        EXPECT_EQ(Mods().GetMaximumModulesFrontFace(), loaded ? 3 : -1);
        EXPECT_EQ(Mods().GetGameplayRooms().size(), loaded);
        EXPECT_EQ(Mods().GetSetupRoomHoldables().size(), loaded);
        EXPECT_EQ(Mods().ModMissionToCs.size(), loaded);
        EXPECT_EQ(MissionManager::Instance().GetMission("mod_SampleMod_maiden") != nullptr, loaded);
        EXPECT_EQ(Mods().Owner().Find("Watchkeeper") != nullptr, loaded);
        EXPECT_EQ(Audio::FindGroup("SampleMod_bell") != nullptr, loaded);
        EXPECT_EQ(Audio::FindGroup("strike")->Variations[0].Clip != strike.Variations[0].Clip, loaded);
        EXPECT_EQ(Audio::FindGroup("strike")->Voices, strike.Voices);
        EXPECT_EQ(Audio::FindGroup("strike")->Volume, strike.Volume);
    };
    LoadMods();
    expectLoaded(true);
    EXPECT_THAT(Mods().ModMissionToCs[0]->Sections[0].MissionIDs, ElementsAre("mod_SampleMod_maiden"));
    EXPECT_THAT(Mods().LoadedMods()[0]->ModuleManualPaths, ElementsAre("mods/SampleMod/Manual/Modules/Compass.pdf"));
    EXPECT_EQ(engine::ReadFile("data/Modsettings/SampleMod-settings.txt"),
              engine::ReadFile("mods/SampleMod/modSettings.json"));

    ModSettingsManager::Instance().ModSettings().DisabledModPaths = {"mods/SampleMod", "mods/SampleMod"};
    LoadMods();
    expectLoaded(false);
    std::filesystem::remove("mods/SampleMod/SampleMod.bundle");
    Switch("SampleMod", true);
    expectLoaded(true);
    EXPECT_THAT(Warnings, IsEmpty());
}

TEST_F(ModLoading, ProgressIsToldInOrderAlsoWhenThreeLoadAtOnceOnWorkers) {
    const std::string ballast = engine::Resources::Read("models/complicated.glb");
    for (const char* id : {"e", "d", "c", "b", "a"})
        Install(id, {{"templates/M.json", ModuleOfType(id)},
                     {"templates/Big.json", R"({ "model": "big.glb" })"},
                     {"models/big.glb", ballast},
                     {"copy", ballast}});
    ASSERT_GT(std::filesystem::file_size("mods/a/all.bundle"), 512 << 10);
    ReachSetup();
    engine::Preload::IsEnabled = PlayerSettingsManager::Instance().PlayerSettings().UseParallelModLoading = true;
    std::vector<std::string> told;
    Mods().OnLoadingStatusChange.Add([&](const ModManager::LoadingStatus& status) {
        told.push_back(fmt::format("{} {}/{}", status.CurrentModName, status.CurrentItemNum, status.TotalItemNum));
        Mods().StartTask(Mods().CheckAndLoadMods());  // refused
    });
    LoadMods();
    EXPECT_THAT(told, ElementsAre("The a 1/5", "The b 2/5", "The c 3/5", "The d 4/5", "The e 5/5", " 0/0"));
    EXPECT_THAT(ModuleTypes(), testing::UnorderedElementsAre("a", "b", "c", "d", "e"));
}

TEST_F(ModLoading, ModulesKeepTheirPlacesAndTheFirstOfATypeWins) {
    for (const char* id : {"a", "b", "c"}) Install(id, {{"templates/M.json", ModuleOfType(id)}});
    Install("twin", {{"templates/M.json", ModuleOfType("c")}});
    LoadMods();
    EXPECT_THAT(Warnings, ElementsAre(HasSubstr("Duplicate mod module with ID \"c\" found! Skipping.")));
    const auto pools = FreeplayMissionGenerator::Generate({.ModuleCount = 2, .HasNeedy = true, .OnlyMods = true})
                           ->GeneratorSetting.ComponentPools;
    EXPECT_THAT(pools[0].GetComponentTypeNames(), ElementsAre("a", "b", "c"));
    EXPECT_EQ(pools[1].GetComponentTypeNames(),
              MissionUtil::GetSpecialComponentList(SpecialComponentTypeEnum::ALL_NEEDY,
                                                   ComponentPool::ComponentSource::Base));
    EXPECT_THAT(MissionManager::Instance().GetMissingModuleNames(
                    {.GeneratorSetting = {.ComponentPools = {{.ModTypes = {"a", "", "z"}}}}}),
                ElementsAre("z"));

    Install("d", {{"templates/M.json", ModuleOfType("d")}});
    Switch("a", false);
    EXPECT_THAT(ModuleTypes(), ElementsAre("d", "b", "c"));
    Switch("twin", false);
    EXPECT_THAT(ModuleTypes(), ElementsAre("d", "b"));
}

TEST_F(ModLoading, TwoModsWithTheSameClassesAndPathsKeepTheirOwn) {
    InstallSample("one");
    InstallSample("two");
    LoadMods();
    std::vector<std::string> widgets;
    for (const Widget* widget : Mods().GetWidgets())
        for (const auto& component : widget->Owner().Components())
            if (component->Class()->Name == "TideGauge") widgets.push_back(component->Describe());
    EXPECT_THAT(widgets, ElementsAre("one's TideGauge on TideGauge", "two's TideGauge on TideGauge"));
    EXPECT_FALSE(engine::Classes::Find("TideGauge"));
}

TEST_F(ModLoading, AModsTextsFindItsOwnFont) {
    Install("a", {{"fonts/fonts.json", R"({ "Fonts": { "sans": { "File": "own.ttf",
                      "StandIns": [ { "File": "other.ttf", "Languages": ["de"] } ] } } })"},
                  {"fonts/other.ttf", engine::Resources::Read("fonts/" + engine::Font::Get("sans").File)},
                  {"fonts/own.ttf", engine::Resources::Read("fonts/DSEG7Classic-Bold.ttf")},
                  {"templates/Sign.json", R"({ "text": { "Content": "8", "Font": "sans" } })"}});
    Write("a/later.bundle",
          Zipped({{"fonts/fonts.json", R"({ "Fonts": { "sans": { "File": "later.ttf" } } })"},
                  {"fonts/later.ttf", engine::Resources::Read("fonts/" + engine::Font::Get("sans").File)},
                  {"templates/Later.json", R"({ "text": { "Content": "8", "Font": "sans" } })"}}));
    LoadMods();
    const engine::Text& text = *Mods().LoadedMods().at(0)->GetModObjects<engine::Text>().at(0);
    EXPECT_FALSE(engine::Font::Get(text.Font).Face().Has(U'ß'));
    EXPECT_TRUE(engine::Font::Get(text.Font).FaceIn(engine::Locale("de")).Has(U'ß')) << "after the files were freed";
    const engine::Text& later = *Mods().LoadedMods().at(0)->GetModObjects<engine::Text>().at(1);
    EXPECT_TRUE(engine::Font::Get(later.Font).Face().Has(U'ß')) << "of the bundle that it came from";
    EXPECT_TRUE(engine::Font::Get("sans").Face().Has(U'ß'));
}

TEST_F(ModLoading, AModsWordsComeInThePlayersLanguageOrElseInEnglish) {
    InstallSample();
    Install("a", {{"languages/en/Signs.json", R"({ "a/exit": "Exit" })"},
                  {"languages/de/Signs.json", R"({ "a/exit": "Ausgang" })"},
                  {"templates/Sign.json", R"({ "text": {}, "term": "a/exit" })"}});
    EXPECT_THAT(CheckMod("mods/a").Errors(), IsEmpty());
    LoadMods();
    const engine::GameObject& sign = engine::Instantiate(*Mods().LoadedMods().at(1)->ModObjects.at(0));
    EXPECT_EQ(sign.GetComponent<engine::Text>()->Content, "Exit");
    EXPECT_EQ(engine::Localizer::Translate("a/exit", "de"), "Ausgang");
    EXPECT_EQ(engine::Localizer::Translate("a/exit", "fr"), "Exit");
    const std::string& name = Mods().ModMissions.at(0)->DisplayNameTerm;
    EXPECT_EQ(engine::Localizer::Translate(name, "de"), "Jungfernfahrt");
    EXPECT_EQ(engine::Localizer::Translate(name, "fr"), "Maiden Voyage");

    Install("b", {{"languages/de/Signs.json", R"({ "b/exit": "Ausgang" })"}});
    EXPECT_THAT(CheckMod("mods/b").Errors(), ElementsAre(HasSubstr("languages/en: the term \"b/exit\" is missing")));
    const std::pair voyages(
        "languages/de/Voyages.json",
        R"({ "mod/c_maiden_DisplayName": "Jungfernfahrt", "mod/custom_trip_DisplayName": "Fahrt" })");
    Install("c", {voyages});
    EXPECT_THAT(CheckMod("mods/c").Errors(), ElementsAre(HasSubstr("\"mod/c_maiden_DisplayName\" belongs to none")));
    Install("c", {voyages, {"missions/maiden.json", R"({ "Typo": 1 })"}});
    EXPECT_THAT(CheckMod("mods/c").Errors(), ElementsAre(HasSubstr("Typo")));
}

TEST_F(ModLoading, NamedShadersChangeTheModsMaterialsAndNotTheGames) {
    Install("a", {{"templates/A.json", R"({ "box": [1, 1, 1], "components": [
                    { "type": "MeshRenderer", "Materials": ["ivory", { "unlit": true }] },
                    { "type": "JxMaterialInfo", "ShaderNames": ["Qv/Outline", "Their/Own"] } ] })"}});
    LoadMods();
    const auto& materials = Mods().LoadedMods().at(0)->GetModObjects<engine::MeshRenderer>().at(0)->Materials;
    EXPECT_GT(materials.at(0)->Outline, 0);
    EXPECT_FALSE(materials.at(1)->IsUnlit);
    EXPECT_EQ(engine::Material::Get("ivory")->Outline, 0);
}

TEST_F(ModLoading, FilesAreFreedAfterTheLastBundleWhichMayStillNameThem) {
    Install("a", {{"materials/own.json", "{}"},
                  {"fonts/fonts.json", R"({ "Fonts": { "own": { "File": "DejaVuSans.ttf" } } })"}});
    Write("a/later.bundle", Zipped({{"templates/A.json", R"({ "text": { "Font": "own" }, "material": "own" })"}}));
    LoadMods();
    const engine::Text& text = *Mods().LoadedMods().at(0)->GetModObjects<engine::Text>().at(0);
    EXPECT_THROW(engine::Font::Get(text.Font).Holder->Read("materials/own.json"), std::exception);
}

TEST_F(ModLoading, ALaterBundleBuildsOnTheTemplatesOfAnEarlierOne) {
    InstallSample();
    Write("SampleMod/later.bundle", Zipped({{"templates/Inn.json", R"({ "use": "Cabin", "components": [
                                                { "type": "JxGameplayRoom", "BombTemplateOverride": "@SeaChest" }] })"},
                                            {"templates/Needle.json", R"({ "use": "Compass", "components": [
                                                { "type": "JxBombModule", "ModuleType": "needle" }] })"}}));
    LoadMods();
    EXPECT_EQ(Mods().GetGameplayRooms().size(), 2);
    EXPECT_THAT(ModuleTypes(), ElementsAre("sampleCompass", "needle"));
}

TEST_F(ModLoading, WhatIsWrongWithAModIsNamedAndCostsNoOther) {
    const std::string library = SampleLibrary();
    const struct {
        std::string ID, File, Bytes, Words;
    } CASES[] = {
        {"archive", "x.bundle", "PK", "no zip archive"},
        {"escape", "x.bundle", Zipped({{"../x", ""}}), "leads out"},
        {"json", "x.bundle", Zipped({{"templates/A.json", "{"}}), "templates/A.json: parse error at line 1"},
        {"hole", "x.bundle", Zipped({{"templates/A.json", R"({ "components": [{ "type": "JxBomb" }] })"}}),
         "visualTransform"},
        {"ring", "x.bundle",
         Zipped({{"templates/A.json", R"({ "components": [{ "type": "JxSelectable", "Children": ["."] }] })"}}),
         "ring"},
        {"timer", "x.bundle", Zipped({{"templates/A.json", R"({ "children": [{ "name": "Slot" }],
             "components": [{ "type": "JxBombFace", "Anchors": ["Slot"], "TimerAnchors": ["."] }] })"}}),
         "TimerAnchors"},
        {"case", "x.bundle", Zipped({{"templates/A.json", R"({ "components": [{ "type": "JxGameplayRoom",
             "for": { "place": ["PlayerSpawnPosition", "BombSpawnPosition", "DossierSpawn", "AlarmClockSpawn"] },
             "each": { "{place}": "." }, "BombTemplateOverride": "@bomb/Cover" }] })"}}),
         "BombTemplateOverride"},
        {"press", "x.bundle", Zipped({{"templates/A.json", R"({ "components": [{ "type": "JxGameplayRoom",
             "for": { "place": ["PlayerSpawnPosition", "BombSpawnPosition", "DossierSpawn", "AlarmClockSpawn"] },
             "each": { "{place}": "." } }, { "type": "JxSelectable" }] })"}}),
         "JxSelectable: a room has holdables"},
        {"both", "x.bundle",
         Zipped({{"templates/A.json", R"({ "components": [{ "type": "JxBombModule", "ModuleType": "a" },
             { "type": "JxNeedyModule", "ModuleType": "b" }] })"}}),
         "not both"},
        {"service", "x.bundle", Zipped({{"templates/A.json", R"({ "components": [{ "type": "JxService" },
             { "type": "JxNeedyModule", "ModuleType": "a" }] })"}}),
         "JxService: no room"},
        {"silent", "x.bundle", Zipped({{"templates/A.json", R"({ "components": [{ "type": "JxSoundOverride" }] })"}}),
         "AudioClip: it has none"},
        {"shaders", "x.bundle", Zipped({{"templates/A.json", R"({ "box": [1, 1, 1], "material": "ivory",
             "components": [{ "type": "JxMaterialInfo" }] })"}}),
         "ShaderNames"},
        {"words", "x.bundle", Zipped({{"languages/en/A.json", "[]"}}), "languages/en/A.json"},
        {"idle", "x.bundle", Zipped({{"missions/m.json", "{}"}}), "missions/m.json: GeneratorSetting: ComponentPools"},
        {"sound", "x.bundle", Zipped({{"sounds/a.ogg", "OggS"}}), "sounds/a.ogg"},
        {"pools", "x.bundle",
         Zipped({{"missions/m.json",
                  R"({ "GeneratorSetting": { "ComponentPools": [{})" + Repeated(",{}", 250'000) + "] } }"}}),
         "missions/m.json: with the other files it lists more than 500000 values"},
        {"lines", "x.bundle",
         Zipped({{"tables/t.json", R"({ "Sections": [{ "MissionIDs": ["")" + Repeated(R"(, "")", 2000) + "] }] }"}}),
         "2000 lines"},
        {"tale", "x.bundle", Zipped({{"missions/m.json", R"({ "Description": ")" + Repeated("[]", 5001) + R"(" })"}}),
         "Description: it is longer"},
        {"packed", "x.bundle", Zipped({{"content/missions/m.json", "{}"}}), "content/missions: the game looks"},
        {"text", "text.so", "words", "no library"},
        {"half", "half.so", library.substr(0, 9000), "cut short"},
        {"old", "old.so", Replaced(library, "Built against Vantorel ", "Built against Vantorel 9"), "version 9."},
        {"mute", "mute.so", Replaced(library, "Built against", "Made"), "does not say which version"},
        {"symbol", "symbol.so", Replaced(library, "_ZN6engine7Classes8Register", "_ZN6engine7Glasses"),
         "undefined symbol"},
    };
    for (const auto& test : CASES) {
        Install(test.ID, {});
        Write(test.ID + "/" + test.File, test.Bytes);
        EXPECT_THAT(CheckMod("mods/" + test.ID).Errors(), Contains(AllOf(HasSubstr(test.File), HasSubstr(test.Words))));
    }
    Install("whole", {{"templates/M.json", ModuleOfType("whole")},
                      {"templates/Unfinished.json", R"({ "active": false, "components": [
                           { "type": "JxBomb" }, { "type": "JxBombModule", "ModuleType": "off" }] })"}});
    Write("whole again/modInfo.json", R"({ "ID": "whole" })");
    LoadMods();

    const std::vector<std::string> errors = TakeErrors();
    EXPECT_EQ(errors.size(), std::size(CASES));
    for (const auto& test : CASES)
        EXPECT_THAT(errors, Contains(AllOf(HasSubstr(test.ID + "\" failed"), HasSubstr(test.Words))));
    EXPECT_THAT(Warnings, Contains(HasSubstr("Skipping \"mods/whole again\"")));
    EXPECT_THAT(ModuleTypes(), ElementsAre("whole"));
    EXPECT_FALSE(IsAnyLibraryOpen());
}

TEST_F(ModLoading, AModWhoseLibraryIsRefusedBringsNothingAndGivesWayToAWholeOne) {
    InstallSample();
    const std::string library = SampleLibrary();
    Write("SampleMod/SampleMod.so", Replaced(library, "Built against Vantorel ", "Built against Vantorel 9"));
    LoadMods();
    EXPECT_EQ(TakeErrors().size(), 1);
    EXPECT_THAT(Mods().FaultyMods, ElementsAre("mods/SampleMod"));
    EXPECT_THAT(Mods().LoadedMods(), IsEmpty());
    EXPECT_THAT(Mods().ModMissions, IsEmpty());

    std::filesystem::copy("mods/SampleMod", "mods/newer", std::filesystem::copy_options::recursive);
    Write("newer/SampleMod.so", library);
    LoadMods();
    EXPECT_EQ(TakeErrors().size(), 1);
    EXPECT_THAT(Mods().FaultyMods, ElementsAre("mods/SampleMod"));
    EXPECT_THAT(ModuleTypes(), ElementsAre("sampleCompass"));
}

TEST_F(ModLoading, AModWhoseLibraryIsMissingBringsNoModulesAndRooms) {
    InstallSample();
    std::filesystem::remove("mods/SampleMod/SampleMod.so");
    LoadMods();
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("lack some of their code")));
    EXPECT_THAT(Mods().FaultyMods, ElementsAre("mods/SampleMod"));
    EXPECT_THAT(ModuleTypes(), IsEmpty());
    EXPECT_THAT(Mods().GetGameplayRooms(), IsEmpty());
}

TEST_F(ModLoading, AModuleOfATypeThatTheGameHasStaysOutAloneAndIsToldInEveryRun) {
    Install("a", {{"templates/M.json", ModuleOfType("Wires")}, {"templates/N.json", ModuleOfType("own")}});
    LoadMods();
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("JxBombModule on M: ModuleType: the game has")));
    EXPECT_THAT(ModuleTypes(), ElementsAre("own"));
    LoadMods();
    EXPECT_THAT(Mods().FaultyMods, ElementsAre("mods/a"));
}

TEST_F(ModLoading, ASettingsFolderThatCannotBeWrittenCostsNoModItsCode) {
    InstallSample();
    ReachSetup();
    std::ofstream("data/Modsettings") << "in its place";
    LoadMods();
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("Modsettings")));
    EXPECT_THAT(ModuleTypes(), ElementsAre("sampleCompass"));
}

TEST_F(ModLoading, ADamagedBundleIsReadAnewWhenItsModIsSwitchedOnAgain) {
    Install("a", {});
    Write("a/all.bundle", "PK");
    LoadMods();
    EXPECT_EQ(TakeErrors().size(), 1);
    Switch("a", false);
    Install("a", {{"templates/M.json", ModuleOfType("m")}});
    Switch("a", true);
    EXPECT_THAT(ModuleTypes(), ElementsAre("m"));
}

TEST_F(ModLoading, AnArchiveOfWhichNothingIsReadIsToldAndNoOther) {
    const std::string packedFolder = "b.bundle: content/templates: the game looks for this folder at the archive's top";
    const std::string thing = "{}", term = R"({ "a/b": "c" })", picture = engine::Resources::Read("cursors/arrow0.png");
    const struct {
        Files Bundle;
        std::string Words;
    } CASES[] = {
        {{{"content/templates/A.json", thing}, {"content/cover.png", picture}}, packedFolder},
        {{{"__MACOSX/content/templates/._A.json", ""}, {"content/templates/A.json", thing}}, packedFolder},
        {{{"Templates/A.json", thing}}, "b.bundle: the game reads nothing of what it holds"},
        {{{"templates/A.json", thing}, {"notes/templates/A.txt", ""}}, ""},
        {{{"languages/en/A.json", term}}, ""},
        {{{"covers/a.png", picture}}, ""},
    };
    for (const auto& [bundle, words] : CASES) {
        Install("mod", {{"materials/own.json", thing}});
        Write("mod/b.bundle", Zipped(bundle));
        EXPECT_THAT(CheckMod("mods/mod").Errors(),
                    words.empty() ? testing::Matcher<std::vector<std::string>>(IsEmpty())
                                  : testing::Matcher<std::vector<std::string>>(ElementsAre(HasSubstr(words))));
    }
}

TEST_F(ModLoading, AFolderThatIsNotBuiltIsNoSoundMod) {
    Install("mod", {});
    Write("mod/content/missions/m.json", "{}");
    EXPECT_THAT(CheckMod("mods/mod").Errors(), ElementsAre(HasSubstr("mods/mod: there is no .bundle")));
    Write("mod/Manual/Modules/M.pdf", "");
    EXPECT_THAT(CheckMod("mods/mod").Errors(), IsEmpty());
}

TEST_F(ModLoading, AMistakeIsToldWithItsFieldAndWhatStandsThere) {
    const auto model = [](std::string document) {
        document.resize((document.size() + 3) / 4 * 4, ' ');
        const auto size = static_cast<char>(document.size());
        return std::string("glTF\2\0\0\0....", 12) + size + std::string("\0\0\0JSON", 7) + document;
    };
    const struct {
        std::string File, Text, Words;
    } CASES[] = {
        {"templates/A.json", R"({ "components": [{ "type": "AudioSource", "Clip": 5 }] })",
         "Clip: expected a text, found 5"},
        {"templates/A.json", R"({ "animation": { "B": { "poses": { "call": 5 } } } })",
         "call: expected a text, found 5"},
        {"templates/A.json", R"({ "animation": { "B": { "by": "x" } } })", "B: a drive needs \"poses\""},
        {"materials/a.json", R"({ "order": 18446744073709551615 })", "order: expected a whole number, found 184467"},
        {"models/palette.json", "{}", "materials: expected an object"},
        {"models/a.glb", model(R"({ "scenes": [{ "nodes": [0] }], "nodes": [{ "name": 5 }] })"),
         "name: expected a text, found 5"},
        {"models/a.glb", model(R"({ "scenes": [{ "nodes": [0] }], "nodes": [{ "name": "N", "scale": [1, "a", 1] }] })"),
         "N: scale: [1]: expected a number, found \"a\""},
    };
    for (const auto& [file, text, words] : CASES) {
        Install("mod", {{file, text}});
        EXPECT_THAT(CheckMod("mods/mod").Errors(), ElementsAre(AllOf(HasSubstr(file + ": "), HasSubstr(words))));
    }
}

TEST_F(ModLoading, AModWithoutCodeHasNothingOfTheGamesOwn) {
    Install("a", {{"templates/A.json", R"({ "components": [ { "type": "JxService" },
                      { "type": "ScreenshotSaverWorker", "FilePath": "data/best_times.xml" } ] })"}});
    Install("b", {{"templates/B.json", R"({ "use": "dev/DemoRecorder", "components": [ { "type": "JxService" } ] })"}});
    LoadMods();
    EXPECT_THAT(Warnings,
                ElementsAre(HasSubstr(R"(templates/A.json: A: components: there is no class "ScreenshotSaver)")));
    EXPECT_FALSE(Mods().Owner().Find("A")->GetComponent<ScreenshotSaverWorker>());
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("only the game's own templates can have one")));
    EXPECT_FALSE(Mods().Owner().Find("B"));
}

TEST_F(ModLoading, OnlyAModWithCodeCanLieOverTheGameOrTakeItsPlace) {
    const std::string veil = R"({ "components": [ { "type": "JxService" }, { "type": "Canvas" }, { "type": "Camera" },
        { "type": "AudioListener" }, { "type": "TrackingSpace", "Head": ".", "LeftHand": ".", "RightHand": "." } ] })";
    Install("data", {{"templates/Veil.json", veil}});
    InstallSample("code");
    Write("code/veil.bundle", Zipped({{"templates/Veil.json", veil}}));
    LoadMods();
    EXPECT_TRUE(Mods().LoadedMods().at(0)->ModObjects.back()->GetComponent<engine::Canvas>());
    EXPECT_THAT(Warnings,
                ElementsAre(HasSubstr(R"(data: templates/Veil.json: Veil: components: there is no class "Canvas")"),
                            HasSubstr("Camera"), HasSubstr("AudioListener"), HasSubstr("TrackingSpace")));
}

TEST_F(ModLoading, AModWithoutCodeReachesNothingOfTheGamesByOtherWays) {
    const std::size_t before = engine::Templates::Get("bomb/Case").Components().size();
    Install("key", {{"templates/A.json", R"({ "box": [1, 1, 1], "selectable": true })"}});
    Install("place", {{"templates/A.json", R"({ "components": [{ "type": "JxGameplayRoom", "for": { "place":
        ["PlayerSpawnPosition", "BombSpawnPosition", "DossierSpawn", "AlarmClockSpawn"] },
        "each": { "{place}": "@bomb/Case" } }] })"}});
    Install("above", {{"templates/A.json", R"({ "animation": { "A": { "poses": { "..:active": false } } },
        "components": [{ "type": "JxService" }] })"}});
    Install("beside", {{"templates/B.json", R"({ "animation": { "A": { "poses": { "ModService.enabled": false } } },
        "components": [{ "type": "JxService" }] })"}});
    LoadMods();
    RunFrames();
    EXPECT_TRUE(Mods().Owner().IsActiveSelf());
    EXPECT_EQ(Mods().GetGameplayRooms().size(), 0);
    EXPECT_EQ(engine::Templates::Get("bomb/Case").Components().size(), before);
    EXPECT_THAT(TakeErrors(),
                testing::UnorderedElementsAre(HasSubstr("selectable: an object has no such key"),
                                              HasSubstr("must lie in the same template"), HasSubstr("..:active"),
                                              HasSubstr("has no component ModService")));
}

TEST_F(ModLoading, SoundsCountAmongWhatAModMayUnfoldTo) {
    const std::string file = "sounds/a.ogg";
    engine::Bundle bundle({{file, engine::Resources::Read("sounds/effects/snip-1.ogg")}}, engine::Bundle::Game());
    const engine::Bundle::Scope scope(bundle);
    const engine::AudioClip clip = engine::AudioClip::Load(file);
    bundle.Charge((1024 << 20) - bundle.Read(file).size() - clip.BytesOfSamples() + 1);
    EXPECT_THROW(ModSounds().AddClip("a", clip), engine::ContentError);
}

TEST_F(ModLoading, AMissionOrTableThatIsRefusedIsLeftOutAlone) {
    const std::string table = R"({ "Title": "T", "Sections": [{ "Title": "S", "MissionIDs": ["mixed"] }] })";
    Install("a", {{"missions/idle.json", R"({ "GeneratorSetting": { "ComponentPools": [
                      { "Count": 1, "ComponentTypes": ["NeedyKnob"] }] } })"},
                  {"missions/mixed.json", R"({ "GeneratorSetting": { "ComponentPools": [
                      { "Count": 3, "ComponentTypes": ["NeedyKnob", "Wires"] }] } })"},
                  {"missions/old/mixed.json", R"({ "GeneratorSetting": { "ComponentPools": [
                      { "Count": 1, "ComponentTypes": ["Wires"] }] } })"},
                  {"tables/0.json", "[]"},
                  {"tables/1.json", "{}"},
                  {"tables/2.json", table},
                  {"sounds/bad.ogg", "OggS"},
                  {"sounds/good.ogg", engine::Resources::Read("sounds/music/GameRoomG-6.ogg")},
                  {"languages/en/0.json", "[]"},
                  {"languages/en/1.json", R"({ "a/exit": "Exit" })"}});
    Write("a/more.bundle", Zipped({{"tables/0.json", table}}));
    EXPECT_THAT(CheckMod("mods/a").Errors(),
                testing::IsSupersetOf({HasSubstr("missions/mixed.json: GeneratorSetting: ComponentPools"),
                                       HasSubstr("missions/old/mixed.json: another mission has this name"),
                                       HasSubstr("tables/1.json: Sections")}));
    LoadMods();
    EXPECT_THAT(TakeErrors(),
                ElementsAre(HasSubstr("missions/idle.json"), HasSubstr("missions/old/mixed.json"),
                            HasSubstr("tables/0.json"), HasSubstr("sounds/bad.ogg"), HasSubstr("languages/en/0.json")));
    EXPECT_THAT(Mods().FaultyMods, ElementsAre("mods/a"));
    EXPECT_TRUE(MissionManager::Instance().GetMission("mod_a_mixed"));
    std::vector<std::string> tables;
    for (const auto& each : Mods().ModMissionToCs) tables.push_back(each->ID);
    EXPECT_THAT(tables, ElementsAre("mod_toc_a_1", "mod_toc_a_2", "mod_toc_a_3"));
    EXPECT_TRUE(Audio::FindGroup("a_good"));
    EXPECT_EQ(engine::Localizer::Translate("a/exit"), "Exit");
}

TEST_F(ModLoading, ANewVersionTakesTheOldOnesPlaceBesideItOrInItsFolder) {
    const auto install = [](const std::string& folder, const std::string& version) {
        Write(folder + "/modInfo.json", fmt::format(R"({{ "ID": "a", "Version": "{}" }})", version));
        Write(folder + "/a.bundle",
              Zipped({{"missions/m.json", fmt::format(R"({{ "DisplayName": "{}", "GeneratorSetting": {{
                           "ComponentPools": [{{ "Count": 1, "ComponentTypes": ["Wires"] }}] }} }})",
                                                      version)},
                      {"languages/en/A.json", fmt::format(R"({{ "a/version": "{}" }})", version)}}));
    };
    const auto expectShown = [](const std::string& version) {
        ASSERT_EQ(Mods().ModMissions.size(), 1);
        EXPECT_EQ(engine::Localizer::Translate(Mods().ModMissions[0]->DisplayNameTerm), version);
        EXPECT_EQ(engine::Localizer::Translate("a/version"), version);
    };
    install("old", "1");
    install("or new", "2");
    ReachSetup();
    Mods().AddModToDisabledList("mods/or new");
    LoadMods();
    expectShown("1");
    Mods().RemoveModFromDisabledList("mods/or new");
    Switch("old", false);
    expectShown("2");
    Switch("old", true);
    expectShown("2");
    EXPECT_THAT(Warnings, ElementsAre(HasSubstr("its ID \"a\" is that of \"mods/or new\"")));

    Switch("or new", false);
    expectShown("1");
    install("old", "3");
    Switch("old", false);
    EXPECT_FALSE(engine::Localizer::HasTerm("a/version"));
    Switch("old", true);
    expectShown("3");
}

TEST_F(ModLoading, ALibraryThatThrowsAsItIsOpenedCostsNoOtherMod) {
    Install("rash", {});
    Write("rash/helper.so", engine::ReadFile(engine::Resources::ProgramFolder() / "libtest-thrower.so").value());
    InstallSample("sound");
    LoadMods();
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("\"mods/rash\" failed: an exception of unknown class")));
    EXPECT_THAT(ModuleTypes(), ElementsAre("sampleCompass"));
}

TEST_F(ModLoading, TheSampleHasNoMistakeButWhatLeadsNowhereIsOne) {
    InstallSample();
    EXPECT_THAT(CheckMod("mods/SampleMod").Errors(), IsEmpty());
    Install("lost", {{"tables/t.json", R"({ "Sections": [{ "MissionIDs": ["none"] }] })"}});
    EXPECT_THAT(
        CheckMod("mods/lost").Errors(),
        ElementsAre(R"(mods/lost/all.bundle: tables/t.json: Sections: [0]: MissionIDs: there is no mission "none")"));

    Install("deaf", {{"templates/M.json", R"({ "components": [{ "type": "JxBombModule", "ModuleType": "deaf" }],
                         "children": [{ "name": "Key", "components": [{ "type": "JxSelectable" }] }] })"}});
    EXPECT_THAT(CheckMod("mods/deaf").Errors(), ElementsAre(HasSubstr("M: a module needs a JxSelectable above")));
    LoadMods();
    EXPECT_THAT(ModuleTypes(), ElementsAre("sampleCompass", "deaf"));
}

TEST_F(ModLoading, ACheckTellsWhatTheBinderOrTheExpertsWillLack) {
    const auto mission = [](int count, const std::string& kinds) {
        return fmt::format(R"({{ "GeneratorSetting": {{ "ComponentPools": [{{ "Count": {}, {} }}] }} }})", count,
                           kinds);
    };
    Install("mod",
            {{"templates/M.json", ModuleOfType("m")},
             {"templates/Toy.json", R"({ "children": [{ "name": "Key", "components": [{ "type": "JxSelectable" }] }],
                         "components": [{ "type": "JxHoldable" }, { "type": "JxSelectable" }] })"},
             {"missions/a.json", mission(12, R"("ComponentTypes": ["Wires"])")},
             {"missions/b.json", mission(11, R"("ModTypes": ["m", "", "M"])")}});
    Write("mod/Manual/Modules/M.pdf", "");
    Write("mod/Manual/M.PDF", "");
    EXPECT_THAT(CheckMod("mods/mod").Errors(), IsEmpty());
    EXPECT_THAT(
        Warnings,
        ElementsAre(HasSubstr("Toy: JxHoldable: HoldableAvailability"), HasSubstr("Key: no JxSelectable has it"),
                    HasSubstr("a.json: only another mod can bring a case for 12 modules"),
                    HasSubstr("b.json: only another mod can bring \"M\""), HasSubstr("Manual/M.PDF")));
    Install("mod", {{"missions/a.json", mission(1, R"("ModTypes": ["Wires"])")}});
    EXPECT_THAT(CheckMod("mods/mod").Errors(), ElementsAre(HasSubstr("\"Wires\" goes into ComponentTypes")));
}

TEST_F(ModLoading, ACheckNamesEachMistakeOnceAndLetsNotesLieBesideSounds) {
    const std::string module = R"({ "use": "Part", "components": [{ "type": "JxBombModule", "ModuleType": "m" }] })";
    Install("mod", {{"templates/A.json", module},
                    {"templates/Part.json", R"({ "scale": "large" })"},
                    {"sounds/Credits.txt", "by me"},
                    {"sounds/Bell.MP3", ""}});
    EXPECT_THAT(CheckMod("mods/mod").Errors(),
                testing::UnorderedElementsAre(HasSubstr("bundle: templates/Part.json: Part: scale"),
                                              HasSubstr("sounds/Bell.MP3: a sound is")));
}

}  // namespace
