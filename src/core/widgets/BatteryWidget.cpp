#include "core/widgets/BatteryWidget.h"

#include "core/widgets/WidgetAnswers.h"
#include "engine/Engine.h"
#include "engine/data/Json.h"
#include "engine/render/MeshRenderer.h"
#include "mods/api/JxBombInfo.h"

namespace game {

const engine::Logger batteryWidgetLog("BatteryWidget");

ENGINE_REGISTER(BatteryWidget);

void BatteryWidget::OnCreated() {
    const int index = engine::Random::Logic().Index(Batteries.size());
    batteryType = static_cast<BatteryTypeEnum>(index);
    Batteries.at(index)->SetActive(true);
    ShowLEDs(false);
    batteryWidgetLog.Debug("Randomizing Battery Widget: {0}", GetNumberOfBatteries());
}

int BatteryWidget::GetNumberOfBatteries() const {
    switch (batteryType) {
        case BatteryTypeEnum::DoubleA: return 2;
        case BatteryTypeEnum::DCell: return 1;
        default: return 0;
    }
}

void BatteryWidget::ShowLEDs(bool shown) {
    for (const auto& led : LEDS)
        if (auto* renderer = led->GetComponent<engine::MeshRenderer>()) renderer->SetEnabled(shown);
}

std::string BatteryWidget::GetQueryResponse(std::string_view queryKey, std::string_view) const {
    if (queryKey != JxBombInfo::QUERYKEY_GET_BATTERIES) return {};
    return engine::ToJsonText(BatteryAnswer{GetNumberOfBatteries()});
}

}  // namespace game
