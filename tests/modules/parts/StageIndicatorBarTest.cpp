#include "modules/parts/StageIndicatorBar.h"

#include "support/GameTest.h"

using StageIndicatorBarTest = GameTest;

TEST_F(StageIndicatorBarTest, SpreadsItsLampsAndLightsTheFirstOnes) {
    AddResource("templates/Lamp.json", "{}");
    Make(
        R"({ "components": [ { "type": "SceneTemplates", "StageIndicatorLED_On": "@Lamp", "StageIndicatorLED_Off": "@Lamp" } ] })");
    engine::GameObject& bar = Make(R"({ "components": [ { "type": "StageIndicatorBar", "NumStages": 3 } ] })");
    bar.GetComponent<game::StageIndicatorBar>()->SetStage(2);

    std::vector<std::string> shown;
    for (const engine::GameObject* lamp : bar.Children())
        if (lamp->IsActiveSelf()) shown.push_back(lamp->Name);
    EXPECT_THAT(shown, testing::ElementsAre("LED_On_0", "LED_On_1", "LED_Off_2"));
    EXPECT_NEAR(bar.Find("LED_On_0")->LocalPosition().z, -0.02625f, 1e-6);
}
