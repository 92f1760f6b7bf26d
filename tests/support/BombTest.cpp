#include "support/BombTest.h"

#include "core/BombEvents.h"
#include "core/TimerComponent.h"
#include "core/generation/SampleBomb.h"
#include "core/interaction/Selectable.h"
#include "core/widgets/WidgetAnswers.h"
#include "engine/data/Json.h"
#include "mods/api/JxBombInfo.h"
#include "rules/RuleManager.h"

using namespace game;

namespace {

struct CannedWidget : Widget {
    std::string Key, Answer;

    std::string GetQueryResponse(std::string_view key, std::string_view) const override {
        return key == Key ? Answer : "";
    }
};

Selectable& SelectableOf(const engine::GameObject& part) {
    return part.NeedComponent<Selectable>();
}

}  // namespace

BombTest::BombTest() : Generator(&SampleBomb::CreateGenerator()) {
    BombComponentEvents::OnComponentPass.Add(this, [this](BombComponent&, bool) { ++Passes; });
    BombComponentEvents::OnComponentStrike.Add(this, [this](BombComponent&, bool) { ++Strikes; });
}

BombTest::~BombTest() {
    BombComponentEvents::OnComponentPass.Remove(this);
    BombComponentEvents::OnComponentStrike.Remove(this);
}

Bomb& BombTest::Build(const std::vector<ComponentTypeEnum>& kinds, int seed) {
    BuildInactive(kinds, seed);
    Activate();
    return *Bomb;
}

Bomb& BombTest::BuildInactive(const std::vector<ComponentTypeEnum>& kinds, int seed) {
    if (Bomb) engine::Destroy(&Bomb->Owner());
    Passes = Strikes = 0;

    RuleManager& rules = RuleManager::Instance();
    if (ManualMetaData edition = rules.CurrentManualMetaData(); ManualSeed && edition.Seed != *ManualSeed) {
        edition.Seed = *ManualSeed;
        rules.CurrentRules = RuleManager::GenerateBombRules(edition);
    }

    GeneratorSetting setting = Setting;
    for (const ComponentTypeEnum kind : kinds) setting.ComponentPools.push_back({.Count = 1, .ComponentTypes = {kind}});
    Bomb = &SampleBomb::Build(*Generator, setting, seed);
    if (Widgets) Force(*Widgets);
    RunFrames();
    return *Bomb;
}

void BombTest::Activate() {
    Bomb->WidgetManager.ActivateAllWidgets();
    Bomb->ActivateComponents();
    if (Bomb->GetTimer()) Bomb->GetTimer()->StartTimer();
}

void BombTest::Press(const engine::GameObject& part) {
    Hold(part);
    Release(part);
}

void BombTest::Hold(const engine::GameObject& part) {
    SelectableOf(part).HandleInteract();
}

void BombTest::Release(const engine::GameObject& part) {
    SelectableOf(part).OnInteractEnded();
}

void BombTest::AddAnswer(const std::string& key, const std::string& answer) {
    auto& widget = Bomb->Owner().AddComponent<CannedWidget>();
    widget.Key = key;
    widget.Answer = answer;
    Bomb->WidgetManager.AddWidget(widget);
}

void BombTest::Force(const ForcedWidgets& widgets) {
    using engine::ToJsonText;
    Bomb->WidgetManager = {};
    AddAnswer(JxBombInfo::QUERYKEY_GET_SERIAL_NUMBER, ToJsonText(SerialAnswer{widgets.Serial}));
    AddAnswer(JxBombInfo::QUERYKEY_GET_BATTERIES, ToJsonText(BatteryAnswer{widgets.Batteries}));
    for (const std::string& label : widgets.LitIndicators)
        AddAnswer(JxBombInfo::QUERYKEY_GET_INDICATOR, ToJsonText(IndicatorAnswer{label, IndicatorAnswer::LIT}));
    for (const std::string& label : widgets.UnlitIndicators)
        AddAnswer(JxBombInfo::QUERYKEY_GET_INDICATOR, ToJsonText(IndicatorAnswer{label, IndicatorAnswer::UNLIT}));
    for (const PortWidget::PortType port : widgets.Ports)
        AddAnswer(JxBombInfo::QUERYKEY_GET_PORTS, ToJsonText(PortAnswer{{engine::NameOf(port)}}));
}
