#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Text;
}

namespace game {

/// Shows the version of the game, as the parameter GAME_VERSION of its text's term.
class DossierGameVersion : public engine::Component {
public:
    engine::Ptr<engine::Text> GameVersionText;

private:
    void OnStarted() override;

    BOOST_DESCRIBE_CLASS(DossierGameVersion, (engine::Component), (GameVersionText), (), ())
};

}  // namespace game
