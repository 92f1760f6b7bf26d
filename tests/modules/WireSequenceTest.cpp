#include "core/interaction/Layers.h"
#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableArea.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"
#include "modules/parts/StageIndicatorBar.h"
#include "modules/wiresequence/WireSequenceComponent.h"
#include "modules/wiresequence/WireSequencePage.h"
#include "modules/wiresequence/WireSequenceWire.h"
#include "rules/RuleManager.h"
#include "rules/sets/WireSequenceRuleSet.h"
#include "support/BombTest.h"
#include "support/TestControls.h"

using namespace game;

namespace {

class WireSequenceTest : public BombTest {
protected:
    WireSequenceTest() { Setting.NumStrikes = 0; }

    WireSequenceComponent& Sequence() const { return Module<WireSequenceComponent>(); }
    Selectable& Grid() const { return *Sequence().GetComponent<Selectable>(); }
    std::span<WireConfiguration> Plugs() const {
        return std::span(Sequence().WireSequence).subspan(Sequence().CurrentPageIndex() * 3, 3);
    }
    void Up() const { Press(Sequence().UpButton->Owner()); }
    void Down() const { Press(Sequence().DownButton->Owner()); }
    static void AwaitPage() { RunSeconds(1.5f); }
    void CutWhatMustBeCut() const {
        for (const WireConfiguration& plug : Plugs())
            if (plug.ShouldBeSnipped()) Press(plug.Wire->Owner());
    }
};

TEST_F(WireSequenceTest, HasNineWiresOfWhichOneIsOnTheFirstPage) {
    std::set<std::int64_t> draws;
    for (int seed = 0; seed < 2000; ++seed) {
        engine::Random::Logic().Seed(seed);
        const std::vector<WireConfiguration> plugs = DrawWireSequence();
        draws.insert(engine::Random::Logic().Draws());
        ASSERT_EQ(plugs.size(), 12u);
        ASSERT_EQ(std::ranges::count(plugs, false, &WireConfiguration::NoWire), 9);
        ASSERT_FALSE(plugs[0].NoWire && plugs[1].NoWire && plugs[2].NoWire);
    }
    EXPECT_THAT(draws, testing::ElementsAre(64, 65));
}

TEST_F(WireSequenceTest, EachCutIsJudgedByColourOccurrenceAndLetter) {
    for (const int manual : {1, 2}) {
        ManualSeed = manual;
        Build({ComponentTypeEnum::WireSequence}, manual + 10);
        const auto rules = RuleManager::Instance().WireSequenceRuleSet();
        std::map<WireColor, int> seen;
        for (int page = 0; page < 4; ++page) {
            AwaitPage();
            EXPECT_EQ(Sequence().CurrentPage().ThreeText->Content, std::to_string(page * 3 + 3));
            for (int way = 0; way < 9; ++way) {
                const WireSequenceWire* wire = Sequence().CurrentPage().Wires[way];
                if (!wire) continue;
                EXPECT_EQ(wire->Name(), fmt::format("Wire{}", way));
                const bool isRight = rules->ShouldBeSnipped(wire->GetColor(), seen[wire->GetColor()]++, way % 3);
                Strikes = 0;
                if (isRight) Down();
                EXPECT_EQ(std::exchange(Strikes, 0), isRight) << "going on too early strikes";
                Press(wire->Owner());
                Press(wire->Owner());
                EXPECT_EQ(Strikes, !isRight);
            }
            EXPECT_EQ(Passes, 0);
            Down();
        }
        EXPECT_EQ(Passes, 1);
        AwaitPage();
        Up();
        EXPECT_FALSE(Sequence().IsChangingPage);
        EXPECT_LT(Sequence().PageAnchor->LocalPosition().y, 0);
    }
}

TEST_F(WireSequenceTest, KeysWaitForThePageAndGoingBackKeepsTheLamps) {
    BuildInactive({ComponentTypeEnum::WireSequence});
    Down();
    Activate();
    RunSeconds(1.3f);
    Down();
    EXPECT_EQ(Strikes + Sequence().CurrentPageIndex(), 0);

    AwaitPage();
    CutWhatMustBeCut();
    Down();
    Up();
    EXPECT_EQ(Sequence().CurrentPageIndex(), 1);
    EXPECT_THAT(Grid().Children, testing::SizeIs(2));
    AwaitPage();
    Up();
    AwaitPage();
    EXPECT_EQ(Sequence().CurrentPageIndex(), 0);
    EXPECT_TRUE(Sequence().CurrentPage().IsValid());
    EXPECT_TRUE(Sequence().StageIndicator->LED_On[0]->IsActiveSelf());
}

TEST_F(WireSequenceTest, APointerHitsTheWireThatItSeesOnceThePageIsUp) {
    SelectableManager& selection = *MakeTestInput(ControlType::Mouse).SelectableManager;
    Build({ComponentTypeEnum::WireSequence});
    selection.Select(Sequence().DownButton, false);
    const auto pointedAt = [&](engine::Vec3 point) -> engine::GameObject* {
        const engine::Vec3 out = Sequence().Owner().Up();
        const auto hit = engine::Physics::Raycast({point + out, -out}, 1.01f, engine::MaskOf(layers::INTERACTIVE));
        return hit ? &hit->Collider->GetComponent<SelectableArea>()->Selectable->Owner() : nullptr;
    };

    for (int page = 0; page < 4; ++page) {
        AwaitPage();
        engine::Vec3 start{0};
        for (const WireConfiguration& plug : Plugs()) {
            if (plug.NoWire) continue;
            start = plug.Wire->TouchUIAnchor->Position();
            EXPECT_EQ(pointedAt(start), &plug.Wire->Owner());
        }
        CutWhatMustBeCut();
        Down();
        EXPECT_EQ(pointedAt(start), nullptr);
    }
}

TEST_F(WireSequenceTest, UnderTouchEachRowsButtonCutsTheWireOfThePageThatIsUp) {
    MakeTestInput(ControlType::Touch);
    Build({ComponentTypeEnum::WireSequence});
    const auto buttons = Sequence().GetComponentsInChildren<engine::Button>(engine::Search::WithInactive);
    ASSERT_EQ(buttons.size(), 3u);

    for (int page = 0; page < 4; ++page) {
        AwaitPage();
        for (int row = 0; row < 3; ++row) {
            const WireConfiguration& plug = Plugs()[row];
            EXPECT_EQ(buttons[row]->Owner().IsActiveSelf(), !plug.NoWire);
            if (!plug.ShouldBeSnipped()) continue;
            Press(plug.Wire->Owner());
            EXPECT_FALSE(plug.IsSnipped);
            buttons[row]->OnClick();
            EXPECT_FALSE(buttons[row]->Owner().IsActiveSelf());
        }
        Down();
    }
    EXPECT_EQ(std::pair(Passes, Strikes), std::pair(1, 0));
}

TEST_F(WireSequenceTest, WorksAgainAfterBeingDisabledInAChangeOfPage) {
    Build({ComponentTypeEnum::WireSequence});
    AwaitPage();
    CutWhatMustBeCut();
    Down();
    RunSeconds(0.5f);
    Sequence().Owner().SetActive(false);
    Sequence().Owner().SetActive(true);
    RunFrames(2);

    EXPECT_FALSE(Sequence().IsChangingPage);
    EXPECT_THAT(Sequence().GetComponentsInChildren<WireSequencePage>(),
                testing::ElementsAre(&Sequence().CurrentPage()));
    EXPECT_THAT(Grid().Children, testing::SizeIs(11));
    EXPECT_GT(Sequence().PageAnchor->LocalPosition().y, 0.03f);
}

}  // namespace
