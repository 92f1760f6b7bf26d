#pragma once

/// The layers of scene objects that mean something to the game.
namespace game::layers {

/// Hit areas: what pointers, gaze and hands test.
inline constexpr int INTERACTIVE = 11;
/// What a crosshair rests on between the hit areas, such as a bomb's case. It keeps no ray from a part that lies
/// deeper.
inline constexpr int CROSSHAIR_SURFACE = 12;
/// The surface on which the cursor glides.
inline constexpr int CURSOR_SURFACE = 13;
/// A selectable on this layer leaves its hit area on the layer that it was given.
inline constexpr int KEEPS_AREA_LAYER = 14;
/// Floors and furniture on which a dropped holdable makes a sound.
inline constexpr int IMPACT_SURFACE = 19;

}  // namespace game::layers
