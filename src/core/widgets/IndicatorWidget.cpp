#include "core/widgets/IndicatorWidget.h"

#include "core/widgets/WidgetAnswers.h"
#include "core/widgets/WidgetHelpers.h"
#include "engine/Engine.h"
#include "engine/data/Json.h"
#include "engine/render/MeshRenderer.h"
#include "engine/text/Text.h"
#include "mods/api/JxBombInfo.h"
#include "platform/localization/Localization.h"

namespace game {
namespace {

const engine::Logger indicatorWidgetLog("IndicatorWidget");

constexpr float CHANCE_OF_UNLIT = 0.4f;

}  // namespace

ENGINE_REGISTER(IndicatorWidget);

std::string IndicatorWidget::TermOf(std::string_view label) {
    return fmt::format("IndicatorWidget/LABEL{}", std::find(Labels.begin(), Labels.end(), label) - Labels.begin() + 1);
}

void IndicatorWidget::InitWidget(WidgetManager& widgetManager) {
    std::vector<std::string_view> available(Labels.begin(), Labels.end());
    for (const std::string& taken : WidgetHelpers::GetIndicatorLabels(widgetManager)) std::erase(available, taken);

    engine::Random& random = engine::Random::Logic();
    Label = available.empty() ? FallbackLabel : available[random.Index(available.size())];
    const std::string term = TermOf(Label);
    Localization::SetTerm(term, LabelText->Owner());
    SetLED(false);
    On = random.Value() > CHANCE_OF_UNLIT;
    indicatorWidgetLog.Debug("Randomizing Indicator Widget: {0} {1} ({2})", On ? "lit" : "unlit", Label, term);
}

void IndicatorWidget::SetLED(bool on) {
    LEDOff->SetActive(!on);
    LEDOn->SetActive(on);
    if (LightGlow) LightGlow->SetEnabled(on);
}

std::string IndicatorWidget::GetQueryResponse(std::string_view queryKey, std::string_view) const {
    if (queryKey != JxBombInfo::QUERYKEY_GET_INDICATOR) return {};
    IndicatorAnswer answer{.on = On ? IndicatorAnswer::LIT : IndicatorAnswer::UNLIT};
    if (!Label.empty()) answer.label = Label;
    return engine::ToJsonText(answer);
}

}  // namespace game
