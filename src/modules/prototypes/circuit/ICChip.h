#pragma once

#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace engine {
class Text;
}

namespace game {

/// What a chip does to the bits under its prongs, of which the first prong's is the highest. The n-th filter of each
/// list gives the output of the n-th prong: set when all bits of an AND filter are, or any of an OR filter.
struct ICChipType {
    std::string Label;
    std::vector<int> AndFilters, OrFilters;

    static ICChipType LS13() { return {"LS13", {}, {1, 4, 2}}; }
    static ICChipType RS13() { return {"RS13", {}, {1, 0, 4}}; }
    static ICChipType MN3() { return {"MN3", {0, 6, 0}, {0, 0, 1}}; }
    static ICChipType NM3() { return {"NM3", {}, {4, 2, 1}}; }
    static ICChipType S4() { return {"S4", {0, 3}, {}}; }
    static ICChipType X4() { return {"X4", {}, {0, 1}}; }
    static ICChipType Spacer() { return {"", {}, {1}}; }
};

/// A logic chip across up to three traces of the circuit, with its origin on the first. One of a single prong is
/// bare trace.
class ICChip : public engine::Component {
public:
    int NumProngs = 1;
    engine::Ptr<engine::GameObject> IC2, IC3;
    engine::Ptr<engine::Text> Label;
    int Position = 0;  ///< of its first prong, from the left
    ICChipType Type = ICChipType::Spacer();

    /// Draws its type, unless it has one prong.
    void SetNumProngs(int prongs);
    /// Its output, in its place among this many traces. The leftmost trace is the highest bit.
    int FilterSequence(int sequence, int sequenceLength) const;

    BOOST_DESCRIBE_CLASS(ICChip, (engine::Component), (IC2, IC3, Label), (), ())
};

}  // namespace game
