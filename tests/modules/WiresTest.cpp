#include "core/interaction/Selectable.h"
#include "engine/render/Camera.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/assets/Material.h"
#include "engine/ui/Canvas.h"
#include "modules/complicated/VennWireComponent.h"
#include "modules/wires/TutorialWireSetComponent.h"
#include "modules/wires/WireSetComponent.h"
#include "support/BombTest.h"
#include "support/TestControls.h"

using namespace game;

namespace {

struct WiresTest : BombTest {
    WiresTest() {
        Setting.NumStrikes = 0;
        Widgets = {.Serial = "AB3DE7", .Batteries = 2};
    }
};

TEST_F(WiresTest, OnlyTheManualsWirePassesAndAnyOtherStrikesEvenAfterThat) {
    const struct {
        int Manual, Seed;
        const char* Colors;
        int Right;
    } cases[] = {
        {1, 3, "red white blue", 2},
        {1, 1, "black white blue white", 0},
        {1, 2, "blue white yellow yellow black", 3},
        {1, 7, "white blue yellow black black black", 5},
        {2, 3, "red white blue", 0},
        {2, 12, "yellow black red", 1},
        {2, 1, "black white blue white", 1},
        {2, 2, "blue white yellow yellow black", 2},
        {2, 4, "red yellow black white red red", 5},
    };
    for (const auto& [manual, seed, colors, right] : cases) {
        SCOPED_TRACE(colors);
        ManualSeed = manual;
        BuildInactive({ComponentTypeEnum::Wires}, seed);
        auto& module = Module<WireSetComponent>();
        ASSERT_EQ(module.DescribePuzzle(), fmt::format("wires: {}\ncut: {}", colors, right + 1));

        Press(module.wires[right]->Owner());
        EXPECT_EQ(Passes, 1);
        EXPECT_EQ(Strikes, 0);
        for (int round = 0; round < 2; ++round)
            for (const SnippableWire* wire : module.wires) Press(wire->Owner());
        EXPECT_EQ(Strikes, module.WireCount() - 1);
    }
}

TEST_F(WiresTest, DrawsCountThenGapsThenColoursAndCountsFromTheTop) {
    for (int seed = 1; seed <= 20; ++seed) {
        engine::Random::Logic().Seed(seed);
        auto& module = *Make(R"({ "use": "modules/Wires" })").GetComponent<WireSetComponent>();
        RunFrames();

        engine::Random replay(seed);
        const int count = std::min(3 + static_cast<int>(replay.Value() * 6), 6);
        std::vector places{0, 1, 2, 3, 4, 5};
        while (std::ssize(places) > count) places.erase(places.begin() + replay.Index(places.size()));
        ASSERT_EQ(module.WireCount(), count);
        for (int i = 0; i < count; ++i) {
            const SnippableWire& wire = *module.wires[i];
            EXPECT_EQ(wire.Name(), fmt::format("Wire{}", places[i]));
            EXPECT_EQ(static_cast<int>(wire.GetColor()), static_cast<int>(replay.Value() * 5));
            for (const auto& model : {wire.WholeModel, wire.SnippedModel})
                EXPECT_EQ(model->SharedMaterial()->Name, engine::NameOf(wire.GetColor()));
            EXPECT_EQ(module.GetComponent<Selectable>()->GetChild(0, i), wire.GetComponent<Selectable>());
        }
        EXPECT_GT(module.wires.front()->Owner().Position().z, module.wires.back()->Owner().Position().z);
        EXPECT_EQ(engine::Random::Logic().Draws(), 7);
    }
}

TEST_F(WiresTest, ComplicatedOnesPassWithTheLastThatIsToBeCut) {
    const struct {
        int Manual, Seed;
        const char* Puzzle;
        std::vector<int> ToCut;
        int ToLeave;
    } cases[] = {
        {1, 3, "Blue, lamp, star: leave\nRedWhite: leave\nWhite, star: cut\nRed, star: cut", {3, 2}, 0},
        {2,
         1,
         "RedBlue, star: leave\nWhite, star: cut\nRedBlue, lamp: cut\nBlueWhite, lamp: leave\nBlueWhite, lamp: leave",
         {1, 2},
         4},
    };
    for (const auto& [manual, seed, puzzle, toCut, toLeave] : cases) {
        ManualSeed = manual;
        Build({ComponentTypeEnum::Venn}, seed);
        auto& module = Module<VennWireComponent>();
        ASSERT_EQ(module.DescribePuzzle(), puzzle);
        for (const int index : toCut) {
            EXPECT_EQ(Passes, 0);
            Press(module.ActiveWires()[index]->Owner());
        }
        EXPECT_EQ(Passes, 1);
        EXPECT_EQ(Strikes, 0);
        Press(module.ActiveWires()[toLeave]->Owner());
        EXPECT_EQ(Strikes, 1);
    }
}

TEST_F(WiresTest, ComplicatedOnesAlwaysHaveOneToCutAndLightUpWithTheRound) {
    Widgets->Batteries = 0;  // with an odd serial number and no port, no condition holds
    for (int seed = 1; seed <= 40; ++seed) {
        BuildInactive({ComponentTypeEnum::Venn}, seed);
        auto& module = Module<VennWireComponent>();
        EXPECT_THAT(module.DescribePuzzle(), testing::HasSubstr(": cut"));
        for (const VennSnippableWire* wire : module.ActiveWires()) EXPECT_FALSE(wire->LEDOn->IsActiveSelf());
        Activate();
        for (const VennSnippableWire* wire : module.ActiveWires()) {
            EXPECT_EQ(wire->LEDOn->IsActiveSelf(), wire->IsLEDOn());
            EXPECT_TRUE(wire->Owner().Find(wire->Name() + engine::NameOf(wire->Color())));
        }
    }
}

TEST_F(WiresTest, ComplicatedOnesDrawEightNumbersAndThreeForEachWire) {
    for (int seed = 1; seed <= 10; ++seed) {
        engine::Random::Logic().Seed(seed);
        auto& module = *Make(R"({ "use": "modules/Venn" })").GetComponent<VennWireComponent>();
        RunFrames();
        const int count = std::min(4 + static_cast<int>(engine::Random(seed).Value() * 6), 6);
        EXPECT_EQ(std::ssize(module.ActiveWires()), count);
        EXPECT_EQ(engine::Random::Logic().Draws(), 8 + 3 * count);
    }
}

/// The input manager has to be there before the one that a `BombTest` would make.
struct TouchControlled {
    TouchControlled() { MakeTestInput(ControlType::Touch); }
};
struct TouchedWiresTest : TouchControlled, WiresTest {};

TEST_F(TouchedWiresTest, OnlyTheButtonOverAWireCutsIt) {
    Build({ComponentTypeEnum::Wires, ComponentTypeEnum::Venn});
    auto& camera = Make(R"({ "position": [0, 0, -1], "components": [{ "type": "Camera" }] })");
    for (ModuleTouchUI* overlay : Bomb->GetComponentsInChildren<ModuleTouchUI>(engine::Search::WithInactive))
        overlay->FadeIn();
    RunSeconds(0.5f);

    const std::vector<AbstractWire*> wires = Bomb->GetComponentsInChildren<AbstractWire>();
    ASSERT_EQ(Bomb->GetComponentsInChildren<engine::Button>().size(), wires.size());
    for (AbstractWire* wire : wires) {
        const engine::Vec2 place(
            camera.GetComponent<engine::Camera>()->WorldToScreenPoint(wire->TouchUIAnchor->Position()));
        EXPECT_LT(glm::distance(engine::Canvas::ElementOf(wire->TouchButton()->Owner())->MiddleOnScreen(), place), 1);
        Press(wire->Owner());
        EXPECT_FALSE(wire->Snipped());
        wire->TouchButton()->Click();
        EXPECT_TRUE(wire->Snipped());
    }
    EXPECT_THAT(Bomb->GetComponentsInChildren<engine::Button>(), testing::IsEmpty());
}

TEST_F(TouchedWiresTest, TheTutorialKeepsThreeWiresAndReportsTheBlueOneAsTheThird) {
    auto& module = *Make(R"({ "use": "modules/TutorialWires" })").GetComponent<TutorialWireSetComponent>();
    std::vector<int> cuts;
    module.OnWireSnipped.Add(this, [&](int index) { cuts.push_back(index); });
    RunFrames();

    std::string wires;
    for (const SnippableWire* wire : module.wires) wires += wire->Name() + engine::NameOf(wire->GetColor()) + " ";
    EXPECT_EQ(wires, "Wire0red Wire3yellow Wire5blue ");
    module.wires[2]->InteractFromUI();
    EXPECT_EQ(cuts, std::vector{2});
}

}  // namespace
