#pragma once

namespace engine {
class GameObject;
class Logger;
}  // namespace engine

/// A bundle brings no shaders: the game draws everything with its own, in the manner that a material's fields ask for.
/// A model's file knows few of those manners, so a `JxMaterialInfo` can name them.
namespace game::ModShaders {

/// Gives each renderer that has a `JxMaterialInfo` beside it materials of its own, in the manners that are named there.
void ReplaceShaders(engine::GameObject& root, const engine::Logger& logger);

}  // namespace game::ModShaders
