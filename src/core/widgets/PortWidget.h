#pragma once

#include <boost/describe/enum.hpp>

#include "core/widgets/Widget.h"

namespace game {

class Port;

/// A plate with some, all or none of the ports of one group.
class PortWidget : public Widget {
public:
    enum class PortType { DVI = 1, Parallel = 2, PS2 = 4, RJ45 = 8, Serial = 16, StereoRCA = 32 };
    BOOST_DESCRIBE_NESTED_ENUM(PortType, DVI, Parallel, PS2, RJ45, Serial, StereoRCA)

    /// Each has below it the ports that fit on the plate together, all active in the template.
    std::vector<engine::Ptr<engine::GameObject>> PortGroups;

    /// Whether it shows every port of these flags.
    bool IsPortPresent(PortType port) const;

    void InitWidget(WidgetManager& widgetManager) override;
    std::string GetQueryResponse(std::string_view queryKey, std::string_view queryInfo) const override;

private:
    void OnCreated() override;

    std::vector<std::string> PresentPortNames() const;

    std::vector<std::vector<engine::Ptr<Port>>> portsByGroup;
    int presentPorts = 0;

    BOOST_DESCRIBE_CLASS(PortWidget, (Widget), (PortGroups), (), ())
};

/// One socket of a port plate.
class Port : public engine::Component {
public:
    PortWidget::PortType PortType = PortWidget::PortType::DVI;

    BOOST_DESCRIBE_CLASS(Port, (engine::Component), (PortType), (), ())
};

}  // namespace game
