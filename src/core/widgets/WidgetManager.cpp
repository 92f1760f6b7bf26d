#include "core/widgets/WidgetManager.h"

#include "core/widgets/WidgetHelpers.h"

namespace game {

void WidgetManager::ActivateAllWidgets() {
    for (const auto& widget : widgets)
        if (widget) widget->Activate();
}

std::vector<std::string> WidgetManager::GetWidgetQueryResponses(std::string_view queryKey,
                                                                std::string_view queryInfo) const {
    std::vector<std::string> answers;
    for (const auto& widget : widgets)
        if (std::string answer = widget ? widget->GetQueryResponse(queryKey, queryInfo) : ""; !answer.empty())
            answers.push_back(std::move(answer));
    return answers;
}

std::string WidgetManager::GetSerialNumber() const {
    return WidgetHelpers::GetSerialNumber(*this);
}

int WidgetManager::GetTotalBatteries() const {
    return WidgetHelpers::GetTotalBatteries(*this);
}

bool WidgetManager::HasLitIndicator(const std::string& label) const {
    return WidgetHelpers::HasLitIndicator(*this, label);
}

bool WidgetManager::HasParallelPort() const {
    return WidgetHelpers::IsPortPresent(*this, PortWidget::PortType::Parallel);
}

}  // namespace game
