#pragma once

#include "menus/widgets/Fadeable.h"

namespace game {

/// One alpha for all that can fade on and below its object, active or not.
class ChildTransparency : public engine::Component {
public:
    /// 1 is fully seen. -1 until it is first set.
    float Transparency() const { return transparency; }
    void SetTransparency(float value);
    /// Also switches the object off while nothing of it is seen.
    void SetVisibility(float value);

private:
    void OnCreated() override;

    std::vector<Fadeable> children;
    float transparency = -1;

    BOOST_DESCRIBE_CLASS(ChildTransparency, (engine::Component), (), (), ())
};

}  // namespace game
