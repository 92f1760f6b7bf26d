#pragma once

#include "engine/math/Math.h"

namespace game {

class Selectable;

/// Keeps the second press of a double click, or of a double tap, from working what has come there since the first: a
/// module, another page, or the neighbour of a key that sinks; and from opening a file or folder twice. A press counts
/// as the second one for a moment, while the player still points at the same place.
class DoubleClick {
public:
    /// Where the player points: in pixels or, by gaze and remote, in degrees.
    struct Aim {
        engine::Vec3 Place;
        float LeewayOnKeys;  ///< how far it may stray there, where one lies close to the next
        /// Whether it has moved on for good. A hand that only trembles must not get at what its press has brought.
        bool (*HasLeft)(engine::Vec3 travel, bool isOnModule);

        static Aim OfPointer();
    };

    /// A press that works something, and which node if it is one.
    static void NotePress(Selectable* node = nullptr, const Aim& aim = Aim::OfPointer());
    /// The last press has brought something new there. One on a module or a holdable always does.
    static void Ignore();
    /// Whether a press now would be the second one, and so must not work this node, or whatever else shows there.
    static bool IsIgnored(const Selectable* node = nullptr, const Aim& aim = Aim::OfPointer());
    /// What a press now is meant for, when this node shows there.
    static Selectable* Meant(Selectable* shown, const Aim& aim = Aim::OfPointer());
};

}  // namespace game
