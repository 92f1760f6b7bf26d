#pragma once

#include "engine/scene/Component.h"

namespace game {

/// Makes an object of a mod a fixture for the sides of a case.
class JxWidget : public engine::Component {
public:
    using JxWidgetActivateDelegate = engine::Event<void()>;
    using JxWidgetQueryDelegate = engine::Event<std::string(const std::string& queryKey, const std::string& queryInfo)>;

    int SizeX = 0;  ///< in cells
    int SizeZ = 0;
    JxWidgetActivateDelegate OnWidgetActivate;  ///< the round starts
    /// Answers with JSON text, or with none. Modules ask from `OnStarted` on, so add it in `OnCreated`.
    JxWidgetQueryDelegate OnQueryRequest;

    /// One cell, and the nominal height.
    static constexpr engine::Vec3 BaseSize{0.06f, 0.03f, 0.06f};

    BOOST_DESCRIBE_CLASS(JxWidget, (engine::Component), (SizeX, SizeZ), (), ())
};

}  // namespace game
