#pragma once

#include "engine/scene/Component.h"

namespace game {

/// Words that name a real button. Its object's text shows the term that ends in the name of the player's controls,
/// such as "Controls/selectMouse", and follows when they take up others.
class ControlsTerm : public engine::Component {
public:
    std::string Stem;

    /// The stem itself when no term has the ending.
    static std::string TermFor(const std::string& stem);

private:
    void OnCreated() override;
    void Show();

    BOOST_DESCRIBE_CLASS(ControlsTerm, (engine::Component), (Stem), (), ())
};

}  // namespace game
