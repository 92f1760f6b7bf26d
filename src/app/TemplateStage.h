#pragma once

#include "engine/render/assets/Texture.h"
#include "engine/scene/GameObject.h"

namespace engine {
class ContentCheck;
}

namespace game {

/// Brings any template to life outside the game, with what it needs to show itself: a module gets a bomb around it,
/// and a piece of the screen interface a canvas.
class TemplateStage {
public:
    /// May run the game for some seconds, until the thing has settled.
    explicit TemplateStage(const engine::GameObject& prototype);

    /// Brings every module of the game to life, since what its parts lack is noticed only then.
    static void CheckModules(engine::ContentCheck& check);

    /// A manager, a light or a bare frame for other templates has nothing to see.
    bool ShowsAnything() const;
    /// Of the screen's size.
    engine::Texture TakePicture(engine::Vec2 turn) const;

private:
    engine::Ptr<engine::GameObject> subject;
    bool isInterface = false;
};

}  // namespace game
