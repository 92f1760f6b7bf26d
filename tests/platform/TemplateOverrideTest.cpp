#include "platform/objects/TemplateOverride.h"

#include "input/QvInputManager.h"
#include "platform/AbstractPlatformUtil.h"
#include "support/GameTest.h"

using namespace game;
using namespace testing;

namespace {

using TemplateOverrides = GameTest;

TEST_F(TemplateOverrides, PlaceTheTemplateOfThePlatformAndTheControls) {
    const std::string folder = AbstractPlatformUtil::Instance().GetResourcesPath();
    AddResource("templates/" + folder + "/Sight.json", R"({"position": [1, 2, 3]})");
    const auto make = [](const std::string& fields) {
        return Make(R"({"components": [{"type": "TemplateOverride", )" + fields + "}]}")
            .GetComponent<TemplateOverride>();
    };

    ASSERT_EQ(QvInputManager::CurrentControlType(), ControlType::Gaze);
    const auto* placed = make(R"("InputBasedOverride": true, "PathToGazeTemplate": "Sight", "PathToTemplate": "Lost")");
    ASSERT_TRUE(placed->TemplateInstance());
    EXPECT_EQ(placed->TemplateInstance()->Parent(), &placed->Owner());
    EXPECT_EQ(placed->TemplateInstance()->LocalPosition(), engine::Vec3(0));

    EXPECT_FALSE(make(R"("PathToGazeTemplate": "Sight", "PathToTemplate": "Lost")")->TemplateInstance());
    EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr(folder + "/Lost")));
}

}  // namespace
