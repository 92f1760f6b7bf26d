#pragma once

#include "core/widgets/Widget.h"
#include "rules/logic/WidgetRules.h"

namespace engine {
class Renderer;
class Text;
}  // namespace engine

namespace game {

/// A lamp, lit or not, beside a label of three letters. No label comes twice on a bomb until all are taken.
class IndicatorWidget : public Widget {
public:
    static constexpr auto Labels = INDICATOR_LABELS;
    static constexpr std::string_view FallbackLabel = "NLL";  ///< once the others are used up

    engine::OptionalPtr<engine::Renderer> LightGlow;
    engine::Ptr<engine::Text> LabelText;
    engine::Ptr<engine::GameObject> LEDOff;
    engine::Ptr<engine::GameObject> LEDOn;

    bool On = false;    ///< shows when the round starts
    std::string Label;  ///< empty until it is on a bomb

    /// The localization term of a label.
    static std::string TermOf(std::string_view label);

    void SetLED(bool on);

    void InitWidget(WidgetManager& widgetManager) override;
    void Activate() override { SetLED(On); }
    std::string GetQueryResponse(std::string_view queryKey, std::string_view queryInfo) const override;

    BOOST_DESCRIBE_CLASS(IndicatorWidget, (Widget), (LightGlow, LabelText, LEDOff, LEDOn), (), ())
};

}  // namespace game
