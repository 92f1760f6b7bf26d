#include "devtools/defuser/DefuseBot.h"
#include "mods/api/JxFramework.h"
#include "mods/loading/Mod.h"
#include "platform/Platforms.h"
#include "support/ModTest.h"

namespace {

using namespace game;

/// A module without keys of its own: its code makes each stage's from a template, and takes them away again.
class ModKeys : public ModTest, public testing::WithParamInterface<std::string> {
protected:
    void SetUp() override {
        AbstractPlatformUtil::SetInstance(Platforms::Create(GetParam()));
        Install("stages", {{"templates/Key.json", R"({ "box": 0.04, "components": [
                                { "type": "JxSelectable", "Highlight": "." }, { "type": "JxHighlightable" } ] })"},
                           {"templates/Stages.json", R"({
                                "children": [{ "name": "Plate", "plate": { "size": [0.19, 0.03, 0.19], "radius": 0.01 },
                                               "components": [{ "type": "JxHighlightable" }] }],
                                "components": [ { "type": "JxBombModule", "ModuleType": "stages" },
                                                { "type": "JxSelectable", "Highlight": "Plate" } ] })"}});
        LoadMods();
        bot = &engine::GameObject::Create("Bot").AddComponent<DefuseBot>();
        engine::World::KeepAcrossScenes(bot->Owner());
    }

    void Play(ControlType scheme) {
        Scene().ReturnToSetupState();
        ReachSetup();
        bot->PlayThrough(scheme);
        Mission.GeneratorSetting.FrontFaceOnly = true;
        Mission.GeneratorSetting.ComponentPools = {{.Count = 1, .ModTypes = {"stages"}}};
        StartRound({});
        module = Module(ComponentTypeEnum::Mod).GetComponent<JxSelectable>();
        left = 0;
        module->OnDefocus.Add([this] { ++left; });
    }

    /// The next stage's only key.
    void Show(float x) {
        const engine::GameObject& keyTemplate = *Mods().LoadedMods().at(0)->ModObjects.at(0);
        engine::GameObject& key = engine::Instantiate(keyTemplate, &module->Owner());
        key.SetLocalPosition({x, 0.03f, 0});
        module->Children = {key.GetComponent<JxSelectable>()};
        module->Children.front()->OnInteract.Add([this] { return ++presses < 0; });
        module->UpdateChildren();
    }
    void ShowNone() {
        engine::Destroy(&module->Children.at(0)->Owner());
        module->Children.clear();
        module->UpdateChildren();
    }

    void Do(engine::Task move) {
        const engine::TaskHandle run = bot->StartTask(std::move(move));
        EXPECT_TRUE(RunUntil([&run] { return !run.IsRunning(); }));
        Settle();
    }
    void PressKey() { Do(bot->ChangeToAndSelect(*module->Children.at(0)->GetComponent<Selectable>())); }

    engine::Ptr<DefuseBot> bot;
    engine::Ptr<JxSelectable> module;
    int presses = 0, left = 0;
};
// Android has no mods.
INSTANTIATE_TEST_SUITE_P(, ModKeys, testing::Values("desktop", "oculus"),
                         [](const auto& device) { return device.param; });

TEST_P(ModKeys, TakePressesAtOnceAndTheWayOutStaysOpenWithoutThem) {
    for (const ControlType scheme : DefuseBot::AvailableSchemes()) {
        SCOPED_TRACE(engine::NameOf(scheme));
        Play(scheme);
        presses = 0;
        Show(-0.05f);
        Do(bot->ChangeToAndSelect(*BombNode()));
        Do(bot->SelectComponent(Module(ComponentTypeEnum::Mod)));
        PressKey();
        EXPECT_EQ(presses, 1);

        ShowNone();
        Settle();
        Show(0.05f);
        const Selectable& key = *module->Children.at(0)->GetComponent<Selectable>();
        EXPECT_TRUE(scheme != ControlType::Gamepad || key.Highlight->IsOn());
        PressKey();
        EXPECT_EQ(presses, 2);

        ShowNone();
        if (QvInputManager::IsMotionControlMode()) continue;  // hands never go into a module
        EXPECT_EQ(left, 0);
        Do(bot->LetGo());
        EXPECT_EQ(left, 1);
        EXPECT_TRUE(IsSeenWhole());

        Do(bot->ChangeToAndSelect(*module->GetComponent<Selectable>()));
        EXPECT_FALSE(IsSeenWhole());
        Show(0);
        PressKey();
        EXPECT_EQ(presses, 3);
        ShowNone();
        Do(bot->LetGo());
        EXPECT_EQ(left, 2);
        EXPECT_TRUE(IsSeenWhole());
    }
}

}  // namespace
