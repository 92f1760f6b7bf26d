#pragma once

#include "engine/scene/Component.h"

namespace game {

/// A bar that shows how near the end is. It grows from its +z end.
class DeathBar : public engine::Component {
public:
    /// Authored full: a mesh one unit long in its own y, scaled to the bar's length and laid along the bar's z.
    engine::Ptr<engine::GameObject> Fill;

    float Value() const { return value; }
    /// Held to 0 ... 1.
    void SetValue(float newValue);

private:
    void OnCreated() override;

    engine::Vec3 fullLocalPosition{0};
    engine::Vec3 zeroLocalPosition{0};
    float fullScale = 0;
    float value = -1;

    BOOST_DESCRIBE_CLASS(DeathBar, (engine::Component), (Fill), (), ())
};

/// The place of a `DeathBar`, which it makes from the scene's template.
class DeathBarParent : public engine::Component {
public:
    game::DeathBar* DeathBar() const { return deathBar; }

private:
    void OnCreated() override;

    engine::Ptr<game::DeathBar> deathBar;

    BOOST_DESCRIBE_CLASS(DeathBarParent, (engine::Component), (), (), ())
};

}  // namespace game
