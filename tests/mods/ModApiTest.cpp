#include <regex>
#include <set>

#include "engine/data/Resources.h"
#include "mods/api/JxFramework.h"
#include "mods/loading/CodeLibrary.h"
#include "progress/missions/ComponentTypeEnum.h"
#include "support/GameTest.h"

namespace game {
namespace {

using Kind = JxComponentPool::ComponentTypeEnum;
using ModApiTest = GameTest;

/// One number for the headers that mods are compiled against, without their comments and blanks.
std::uint64_t FingerprintOfHeaders(const std::filesystem::path& sources) {
    const std::regex meaningless(R"(//.*|/\*.*?\*/|\s+)");
    std::set<std::filesystem::path> headers;
    for (const char* folder : {"engine", "mods/api"})
        for (const auto& entry : std::filesystem::recursive_directory_iterator(sources / folder))
            if (entry.path().extension() == ".h") headers.insert(entry.path());
    std::uint64_t fingerprint = 0xcbf29ce484222325;  // FNV-1a
    for (const std::filesystem::path& header : headers)
        for (const char sign : std::regex_replace(engine::ReadFile(header).value(), meaningless, ""))
            fingerprint = (fingerprint ^ static_cast<unsigned char>(sign)) * 0x100000001b3;
    return fingerprint;
}

TEST_F(ModApiTest, CallsAnswerWithoutAGameAndThenWithTheLastHandler) {
    const engine::GameObject& mod = Make(R"({ "components": [{ "type": "JxNeedyModule" }, { "type": "JxBombInfo" },
        { "type": "JxGameInfo" }, { "type": "JxAudio" }] })");
    auto& bomb = *mod.GetComponent<JxBombInfo>();
    const auto& info = *mod.GetComponent<JxGameInfo>();
    EXPECT_EQ(mod.GetComponent<JxNeedyModule>()->GetNeedyTimeRemaining(), -1);
    EXPECT_EQ(mod.GetComponent<JxNeedyModule>()->GetRuleGenerationSeed(), -1);
    EXPECT_EQ(info.GetMaximumBombModules(), 11);
    EXPECT_EQ(info.GetMaximumModulesFrontFace(), 5);
    EXPECT_FALSE(info.GetAvailableModuleInfo());
    EXPECT_EQ(bomb.GetStrikes(), -1);

    bomb.StrikesHandler.Add([] { return 2; });
    bomb.StrikesHandler.Add([] { return 0; });
    EXPECT_EQ(bomb.GetStrikes(), 0);

    auto& audio = *mod.GetComponent<JxAudio>();
    EXPECT_EQ(audio.PlaySoundAtTransformWithRef("hum", audio.Owner()), nullptr);
    audio.HandlePlaySoundAtTransformWithRef.Add([](const std::string&, engine::GameObject&, bool loop) {
        return loop ? std::make_shared<JxAudio::JxAudioRef>() : nullptr;
    });
    EXPECT_NE(audio.PlaySoundAtTransformWithRef("hum", audio.Owner()), nullptr);
}

TEST_F(ModApiTest, KindsAreNumberedLikeTheGames) {
    for (const Kind kind : engine::ValuesOf<Kind>())
        EXPECT_EQ(engine::NameOf(kind), engine::NameOf(static_cast<ComponentTypeEnum>(kind)));
    EXPECT_EQ(engine::ValuesOf<Kind>().size(), static_cast<std::size_t>(ComponentTypeEnum::Mod))
        << "JxGeneratorSetting.h lists every kind that stands before Mod";
}

TEST_F(ModApiTest, ASettingsTextListsItsPoolsWithoutEmptyModTypes) {
    JxGeneratorSetting setting{.TimeLimit = 90.5f};
    setting.ComponentPools = {
        {.Count = 3, .ComponentTypes = {Kind::Wires, Kind::Maze}, .ModTypes = {"a", "", "b"}},
        {.Count = 2, .SpecialComponentType = JxComponentPool::SpecialComponentTypeEnum::ALL_NEEDY}};
    EXPECT_EQ(setting.ToString(),
              "Time: 90.5, NumStrikes: 3\n2 Pools:\n[Wires, Maze, a, b] Count: 3\n[ALL_NEEDY] Count: 2\n");
    EXPECT_THAT(setting.ComponentPools[0].ModTypes, testing::ElementsAre("a", "b"));
}

/// Only the version keeps out a mod's library that was built against other classes, and it could end the game.
TEST_F(ModApiTest, TheVersionGoesUpWithTheClassesThatModsAreBuiltAgainst) {
    const auto root = engine::Resources::Find("Manual").value() / "../..";
    EXPECT_EQ(engine::ReadFile(root / "tests/mods/fixtures/headers.txt"),
              fmt::format("{} {:016x}\n", CodeLibrary::GameVersion(), FingerprintOfHeaders(root / "src")))
        << "Headers in src/engine or src/mods/api have changed, or the version has. If a class has, raise VERSION in "
           "CMakeLists.txt and build again. Then write the expected line into tests/mods/fixtures/headers.txt.";
}

}  // namespace
}  // namespace game
