#include "mods/api/JxFramework.h"
#include "progress/missions/ComponentTypeEnum.h"
#include "support/GameTest.h"

namespace game {
namespace {

using Kind = JxComponentPool::ComponentTypeEnum;
using ModApiTest = GameTest;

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

}  // namespace
}  // namespace game
