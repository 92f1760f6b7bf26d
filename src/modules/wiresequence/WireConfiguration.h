#pragma once

#include <vector>

#include "engine/scene/Ptr.h"
#include "rules/Colors.h"

namespace game {

class WireSequenceWire;

/// One numbered plug of a wire sequence, and the wire that leaves it.
struct WireConfiguration {
    bool NoWire = true;
    WireColor Color = WireColor::black;
    int Number = 0;  ///< how many wires of its colour come before it in the whole sequence
    int To = 0;      ///< 0 for A, 1 for B, 2 for C
    bool IsSnipped = false;
    engine::Ptr<WireSequenceWire> Wire = nullptr;  ///< once its page is built

    /// Whether the rules want a wire cut here.
    bool ShouldBeSnipped() const;
};

/// Draws the plugs of all pages from the global stream. The first page always has a wire.
std::vector<WireConfiguration> DrawWireSequence();

}  // namespace game
