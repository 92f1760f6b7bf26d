#pragma once

#include <optional>

#include "core/widgets/WidgetManager.h"
#include "core/widgets/WidgetZone.h"

namespace game {

/// Scatters widgets over the widget areas of a case, with draws from the global random stream.
class WidgetGenerator : public engine::Component {
public:
    std::vector<engine::Ptr<Widget>> RequiredWidgets;  ///< on every bomb, in this order
    std::vector<engine::Ptr<Widget>> Widgets;          ///< what the optional ones are drawn from
    /// For a generator that works on its own, outside a bomb: it fills these when it starts.
    engine::OptionalPtrs<engine::GameObject> Areas;

    /// Makes all of these areas free.
    void Init(const std::vector<engine::Ptr<engine::GameObject>>& areas);
    /// A widget that finds no room is left out.
    void GenerateWidgets(WidgetManager& widgetManager, int optionalWidgetsToGenerate);

private:
    void OnStarted() override;

    void CreateWidget(const Widget& widgetTemplate, WidgetManager& widgetManager);
    /// Cuts a rectangle of this size out of one of the free ones.
    std::optional<WidgetZone> TakeZone(int width, int depth);

    std::vector<WidgetZone> zones;  ///< free; the draws depend on their order
    WidgetManager ownManager;

    BOOST_DESCRIBE_CLASS(WidgetGenerator, (engine::Component), (RequiredWidgets, Widgets, Areas), (), ())
};

}  // namespace game
