#pragma once

namespace engine {
class GameObject;
}

namespace game {

class Selectable;

/// In a right-to-left language, mirrors the places and the alignments of everything below the object. Call it once, on
/// the parent of all that changes sides; what is made later is placed by its own code.
void MirrorForLanguage(const engine::GameObject& parent);

/// Likewise for a grid that code has filled with whole rows: each runs the other way, and begins at its other end.
void MirrorRowsForLanguage(Selectable& grid);

}  // namespace game
