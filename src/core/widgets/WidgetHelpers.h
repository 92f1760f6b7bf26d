#pragma once

#include "core/widgets/PortWidget.h"

namespace game {

/// Reads the answers of a bomb's widgets. One that is no JSON object, or has a member of the wrong type, is passed
/// over: it may come from a mod.
class WidgetHelpers {
public:
    /// Empty on a bomb without one.
    static std::string GetSerialNumber(const WidgetManager& widgets);
    static int GetTotalBatteries(const WidgetManager& widgets);
    static bool HasLitIndicator(const WidgetManager& widgets, std::string_view label);
    static std::vector<std::string> GetIndicatorLabels(const WidgetManager& widgets);
    /// Never true for a combination of flags.
    static bool IsPortPresent(const WidgetManager& widgets, PortWidget::PortType portType);
};

}  // namespace game
