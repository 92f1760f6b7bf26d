#include <set>
#include <span>

#include "core/widgets/BatteryWidget.h"
#include "core/widgets/IndicatorWidget.h"
#include "core/widgets/PortWidget.h"
#include "core/widgets/SerialNumber.h"
#include "core/widgets/WidgetGenerator.h"
#include "core/widgets/WidgetHelpers.h"
#include "core/widgets/WidgetZone.h"
#include "engine/text/Text.h"
#include "support/BombTest.h"

namespace game {
namespace {

using testing::MatchesRegex;
using WidgetTest = BombTest;

TEST_F(WidgetTest, EveryKindComesUpAndAnswersInItsExactForm) {
    std::map<std::string, std::set<std::string>> answers;
    for (int seed = 0; seed < 200; ++seed) {
        const WidgetManager& widgets = Build({}, seed).WidgetManager;
        ASSERT_EQ(widgets.GetWidgets().size(), 6u);
        EXPECT_THAT(widgets.GetWidgetQueryResponses("serial"),
                    testing::ElementsAre(MatchesRegex(R"(\{"serial":"[A-NP-XZ0-9]{2}[0-9][A-NP-XZ]{2}[0-9]"\})")));
        for (const char* key : {"batteries", "indicator", "ports"})
            for (const std::string& answer : widgets.GetWidgetQueryResponses(key)) answers[key].insert(answer);
    }
    EXPECT_THAT(answers["batteries"], testing::ElementsAre(R"({"numbatteries":1})", R"({"numbatteries":2})"));
    EXPECT_EQ(answers["indicator"].size(), 22u);
    EXPECT_THAT(answers["indicator"],
                testing::IsSupersetOf({R"({"label":"BOB","on":"True"})", R"({"label":"FRK","on":"False"})"}));
    EXPECT_THAT(answers["ports"],
                testing::IsSupersetOf({R"({"presentPorts":[]})", R"({"presentPorts":["Parallel","Serial"]})",
                                       R"({"presentPorts":["DVI","PS2","RJ45","StereoRCA"]})"}));
}

TEST_F(WidgetTest, ACrowdedCaseHasNoOverlapAndRepeatsOnlyNLL) {
    Generator->GetComponent<WidgetGenerator>()->Widgets = {
        engine::Templates::Get("bomb/widgets/Indicator").GetComponent<Widget>()};
    Setting.OptionalWidgetCount = 60;
    const WidgetManager& manager = Build({}).WidgetManager;

    std::vector<std::string> labels = WidgetHelpers::GetIndicatorLabels(manager);
    ASSERT_GT(labels.size(), 12u);
    EXPECT_THAT(std::span(labels).first(11), testing::UnorderedElementsAreArray(IndicatorWidget::Labels));
    EXPECT_THAT(std::span(labels).subspan(11), testing::Each("NLL"));
    EXPECT_EQ(engine::World::FindComponents<Widget>().size(), manager.GetWidgets().size());

    for (const Widget* a : manager.GetWidgets()) {
        for (const Widget* b : manager.GetWidgets()) {
            const engine::Vec3 apart = abs(a->Owner().InverseTransformPoint(b->Owner().Position()));
            EXPECT_TRUE(a == b || apart.x > 0.119f || apart.z > 0.059f || apart.y > 0.01f);
        }
    }
}

TEST_F(WidgetTest, NothingCanBeReadBeforeTheRoundStarts) {
    Setting.OptionalWidgetCount = 12;
    BuildInactive({});
    const SerialNumber& serial = *Bomb->WidgetManager.GetBehavior<SerialNumber>();
    const auto indicators = Bomb->GetComponentsInChildren<IndicatorWidget>();
    ASSERT_TRUE(std::ranges::any_of(indicators, &IndicatorWidget::On));
    EXPECT_FALSE(serial.SerialTextMesh->IsEnabled());
    for (const auto* indicator : indicators) EXPECT_FALSE(indicator->LEDOn->IsActiveSelf());

    Activate();
    EXPECT_TRUE(serial.SerialTextMesh->IsEnabled());
    EXPECT_EQ(serial.SerialTextMesh->Content, Bomb->WidgetManager.GetSerialNumber());
    for (const auto* indicator : indicators) {
        EXPECT_EQ(indicator->LEDOn->IsActiveSelf(), Bomb->WidgetManager.HasLitIndicator(indicator->Label));
        EXPECT_EQ(indicator->LabelText->Content, indicator->Label);
    }
    for (const auto* holder : Bomb->GetComponentsInChildren<BatteryWidget>())
        EXPECT_EQ(holder->Owner().Find("TwoCells")->IsActiveSelf(), holder->GetNumberOfBatteries() == 2);
    for (const auto* widget : Bomb->GetComponentsInChildren<PortWidget>())
        for (const Port* port : widget->GetComponentsInChildren<Port>(engine::Search::WithInactive)) {
            EXPECT_EQ(port->Name(), engine::NameOf(port->PortType));
            EXPECT_EQ(port->Owner().IsActiveSelf(), widget->IsPortPresent(port->PortType));
        }
}

TEST_F(WidgetTest, AWidgetLiesInTheMiddleOfItsCells) {
    const engine::Vec3 place = WidgetZone{nullptr, 0, 0, 2, 1, 4, 2}.LocalPosition();
    EXPECT_EQ(place, engine::Vec3(-0.25f, 0, -0.25f));
}

TEST_F(WidgetTest, ReadersPassOverAnswersThatMakeNoSense) {
    Widgets = {.Batteries = 3,
               .LitIndicators = {"CAR"},
               .UnlitIndicators = {"FRK"},
               .Ports = {PortWidget::PortType::Parallel}};
    const WidgetManager& widgets = Build({}).WidgetManager;
    for (const char* key : {"serial", "batteries", "indicator", "ports"})
        for (const char* answer : {"no JSON", "[1]", "null", "{}", R"({"numbatteries":"7"})",
                                   R"({"label":5,"on":"True"})", R"({"presentPorts":"DVI"})"})
            AddAnswer(key, answer);
    AddAnswer("batteries", R"({"kind":"9V","numbatteries":1})");

    EXPECT_EQ(widgets.GetSerialNumber(), "AB3DE7");
    EXPECT_EQ(widgets.GetTotalBatteries(), 4);
    EXPECT_TRUE(widgets.HasLitIndicator("CAR"));
    EXPECT_FALSE(widgets.HasLitIndicator("FRK"));
    EXPECT_THAT(WidgetHelpers::GetIndicatorLabels(widgets), testing::ElementsAre("CAR", "FRK"));
    EXPECT_TRUE(widgets.HasParallelPort());
    EXPECT_FALSE(WidgetHelpers::IsPortPresent(widgets, PortWidget::PortType::DVI));
    EXPECT_EQ(WidgetManager().GetSerialNumber(), "");
}

}  // namespace
}  // namespace game
