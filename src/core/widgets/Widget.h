#pragma once

#include "engine/scene/Component.h"

namespace game {

class WidgetManager;

/// Base of the fixtures on the sides of a case that the manual's rules speak of. Nothing reads a widget directly: it
/// answers keyed queries with JSON text, so that the widgets of mods count like the game's own.
class Widget : public engine::Component {
public:
    /// One cell of a widget area, and the nominal height.
    static constexpr engine::Vec3 BaseSize{0.06f, 0.03f, 0.06f};

    int SizeX = 1;  ///< in cells
    int SizeZ = 1;

    /// It has found a place and is among the manager's widgets.
    virtual void InitWidget(WidgetManager& /*widgetManager*/) {}
    /// The round starts.
    virtual void Activate() {}
    /// Empty for a key that it does not answer.
    virtual std::string GetQueryResponse(std::string_view /*queryKey*/, std::string_view /*queryInfo*/) const {
        return {};
    }

    BOOST_DESCRIBE_CLASS(Widget, (engine::Component), (SizeX, SizeZ), (), ())
};

}  // namespace game
