#pragma once

/// The layers of scene objects that mean something to the game.
namespace game::layers {

/// Hit areas: what pointers, gaze and hands test.
inline constexpr int INTERACTIVE = 11;
/// The surface on which the cursor glides.
inline constexpr int CURSOR_SURFACE = 13;
/// A selectable on this layer leaves its hit area on the layer that it was given.
inline constexpr int KEEPS_AREA_LAYER = 14;
/// Floors and furniture on which a dropped holdable makes a sound.
inline constexpr int IMPACT_SURFACE = 19;

}  // namespace game::layers
