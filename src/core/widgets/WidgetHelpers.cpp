#include "core/widgets/WidgetHelpers.h"

#include "core/widgets/WidgetAnswers.h"
#include "core/widgets/WidgetManager.h"
#include "engine/data/Enums.h"
#include "engine/data/Json.h"
#include "engine/log/Logger.h"
#include "mods/api/JxBombInfo.h"

namespace game {
namespace {

const engine::Logger widgetHelpersLog("WidgetHelpers");

template <class Answer>
std::vector<Answer> Ask(const WidgetManager& widgets, std::string_view key) {
    std::vector<Answer> answers;
    for (const std::string& text : widgets.GetWidgetQueryResponses(key)) {
        try {
            answers.push_back(engine::FromJsonText<Answer>(text, {.SkipsUnknownFields = true}));
        } catch (const std::exception& problem) {
            widgetHelpersLog.Warn("Passing over a widget's answer to \"{0}\": {1}", key, problem.what());
        }
    }
    return answers;
}

}  // namespace

std::string WidgetHelpers::GetSerialNumber(const WidgetManager& widgets) {
    const auto answers = Ask<SerialAnswer>(widgets, JxBombInfo::QUERYKEY_GET_SERIAL_NUMBER);
    return answers.empty() ? "" : answers.front().serial;
}

int WidgetHelpers::GetTotalBatteries(const WidgetManager& widgets) {
    int total = 0;
    for (const auto& answer : Ask<BatteryAnswer>(widgets, JxBombInfo::QUERYKEY_GET_BATTERIES))
        total += answer.numbatteries;
    return total;
}

bool WidgetHelpers::HasLitIndicator(const WidgetManager& widgets, std::string_view label) {
    for (const auto& answer : Ask<IndicatorAnswer>(widgets, JxBombInfo::QUERYKEY_GET_INDICATOR))
        if (answer.label == label && answer.on == IndicatorAnswer::LIT) return true;
    return false;
}

std::vector<std::string> WidgetHelpers::GetIndicatorLabels(const WidgetManager& widgets) {
    std::vector<std::string> labels;
    for (const auto& answer : Ask<IndicatorAnswer>(widgets, JxBombInfo::QUERYKEY_GET_INDICATOR))
        if (answer.label) labels.push_back(*answer.label);
    return labels;
}

bool WidgetHelpers::IsPortPresent(const WidgetManager& widgets, PortWidget::PortType portType) {
    const char* name = boost::describe::enum_to_string(portType, nullptr);
    if (!name) return false;
    for (const auto& answer : Ask<PortAnswer>(widgets, JxBombInfo::QUERYKEY_GET_PORTS))
        if (std::ranges::count(answer.presentPorts, name) > 0) return true;
    return false;
}

}  // namespace game
