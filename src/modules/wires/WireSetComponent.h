#pragma once

#include "core/BombComponent.h"
#include "modules/parts/SnippableWire.h"
#include "rules/sets/WireRuleSet.h"

namespace game {

/// Wires: three to six plain ones, of which exactly one is to be cut.
class WireSetComponent : public BombComponent, public IWireParent, public IWireModule {
public:
    static constexpr int MIN_WIRES = WireRuleSet::MIN_WIRES;
    static constexpr int MAX_WIRES = WireRuleSet::MAX_WIRES;

    /// From the top. Authored with one for each place; from its start on, those that are there.
    std::vector<engine::Ptr<SnippableWire>> wires;

    int WireCount() const override { return static_cast<int>(wires.size()); }
    WireColor GetColorOfWireIndex(int index) const override { return wires.at(index)->GetColor(); }
    int GetSolutionIndex() const;

    void WireSnipped(int index) override;
    std::string DescribePuzzle() const override;

private:
    void OnStarted() override;

    void RemoveSpareWires();

    BOOST_DESCRIBE_CLASS(WireSetComponent, (BombComponent), (wires), (), ())
};

}  // namespace game
