#pragma once

#include "core/widgets/Widget.h"

namespace game {

/// A holder of two thin batteries or of one thick one.
class BatteryWidget : public Widget {
public:
    enum class BatteryTypeEnum { DoubleA, DCell };

    engine::OptionalPtrs<engine::GameObject> LEDS;           ///< light up when the round starts
    std::vector<engine::Ptr<engine::GameObject>> Batteries;  ///< a model for each type, all inactive in the template

    int GetNumberOfBatteries() const;

    void Activate() override { ShowLEDs(true); }
    std::string GetQueryResponse(std::string_view queryKey, std::string_view queryInfo) const override;

private:
    void OnCreated() override;

    void ShowLEDs(bool shown);

    BatteryTypeEnum batteryType = BatteryTypeEnum::DoubleA;

    BOOST_DESCRIBE_CLASS(BatteryWidget, (Widget), (LEDS, Batteries), (), ())
};

}  // namespace game
