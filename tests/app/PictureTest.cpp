#include <boost/algorithm/string/replace.hpp>

#include "app/TemplateStage.h"
#include "core/BombComponent.h"
#include "engine/data/ContentCheck.h"
#include "engine/data/Resources.h"
#include "support/GameTest.h"
#include "support/RunProgram.h"

namespace {

using namespace engine;

class Pictures : public GameTest {
protected:
    Color MiddleOf(const std::string& subject) const {
        const std::filesystem::path file = Folder / "picture.png";
        const ProgramResult result =
            RunProgram(fmt::format("vantorel --data-dir {}/data --size 160x90 --quality 0 --picture {} {}",
                                   Folder.string(), file.string(), subject));
        EXPECT_EQ(result.ExitCode, 0) << subject;
        EXPECT_EQ(result.Output, "");
        return Texture::Decode(ReadFile(file).value())->Pixel(80, 45);
    }
};

TEST_F(Pictures, ASceneOfTheGameIsShownWithTheLightsOn) {
    const Color middle = MiddleOf("--scene gameplayScene --seed 1");
    EXPECT_GT(middle.R + middle.G + middle.B, 0.15f);
    EXPECT_TRUE(std::filesystem::is_empty(Folder / "data")) << "nobody has played";
}

TEST_F(Pictures, TheModManagersSceneIsShownOnceItStands) {
    const Color middle = MiddleOf("--scene modManagerScene");
    EXPECT_GT(middle.R + middle.G + middle.B, 0.15f);
}

TEST_F(Pictures, APanelIsShownThoughItWaitsHidden) {
    const Color middle = MiddleOf("--template hud/DefusedUI");
    EXPECT_GT(middle.G, middle.B) << "its green stamp hides the bluish backdrop";
}

TEST_F(Pictures, TheContentCheckNamesAComponentThatAPartOfAModuleLacks) {
    const std::string file = "templates/modules/WireSequence.json";
    std::string module = ReadFile(Resources::Find(file).value()).value();
    boost::replace_first(module, R"({ "type": "KeypadButton", "ButtonHeightOverride": 0.01 })", "");
    AddResource(file, module);
    ContentCheck check;
    game::TemplateStage::CheckModules(check);
    const std::string mistake = "Selectable on Bomb/Visual/WireSequence/UpButton needs a KeypadButton beside it";
    EXPECT_THAT(check.Errors(), testing::ElementsAre(file + ": " + mistake));
    EXPECT_THAT(TakeErrors(), testing::ElementsAre(mistake));
}

TEST_F(Pictures, EveryTemplateCanBeStagedWithoutAnError) {
    const std::filesystem::path folder = Resources::Find("templates/bomb/Case.json")->parent_path().parent_path();
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
        if (entry.path().extension() != ".json") continue;
        const std::string name = entry.path().lexically_relative(folder).replace_extension();
        const game::TemplateStage stage(Templates::Read("templates/" + name + ".json"));
        EXPECT_THAT(TakeErrors(), testing::IsEmpty()) << name;
        if (Templates::Read("templates/" + name + ".json").GetComponent<game::BombComponent>()) {
            EXPECT_TRUE(stage.ShowsAnything()) << name;
        }
        for (GameObject* root : std::vector(World::Roots()))
            if (!World::IsKept(*root)) Destroy(root);
    }
}

}  // namespace
