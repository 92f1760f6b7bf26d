#include "core/widgets/PortWidget.h"

#include "core/widgets/WidgetAnswers.h"
#include "engine/Engine.h"
#include "engine/data/Json.h"
#include "mods/api/JxBombInfo.h"

namespace game {

const engine::Logger portWidgetLog("PortWidget");

ENGINE_REGISTER(Port);
ENGINE_REGISTER(PortWidget);

void PortWidget::OnCreated() {
    for (const auto& group : PortGroups) {
        const std::vector<Port*> ports = group->GetComponentsInChildren<Port>();
        portsByGroup.emplace_back(ports.begin(), ports.end());
    }
}

void PortWidget::InitWidget(WidgetManager&) {
    for (const auto& group : portsByGroup)
        for (const auto& port : group) port->Owner().SetActive(false);

    engine::Random& random = engine::Random::Logic();
    presentPorts = 0;
    for (const auto& port : portsByGroup.at(random.Index(portsByGroup.size()))) {
        if (random.Value() <= 0.5f) continue;
        port->Owner().SetActive(true);
        presentPorts |= static_cast<int>(port->PortType);
    }
    portWidgetLog.Debug("Randomizing Port Widget: {0}", fmt::join(PresentPortNames(), ", "));
}

bool PortWidget::IsPortPresent(PortType port) const {
    const int flags = static_cast<int>(port);
    return (presentPorts & flags) == flags;
}

std::vector<std::string> PortWidget::PresentPortNames() const {
    std::vector<std::string> names;
    for (const PortType port : engine::ValuesOf<PortType>())
        if (IsPortPresent(port)) names.push_back(engine::NameOf(port));
    return names;
}

std::string PortWidget::GetQueryResponse(std::string_view queryKey, std::string_view) const {
    return queryKey == JxBombInfo::QUERYKEY_GET_PORTS ? engine::ToJsonText(PortAnswer{PresentPortNames()}) : "";
}

}  // namespace game
