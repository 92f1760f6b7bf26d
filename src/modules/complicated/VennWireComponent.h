#pragma once

#include "core/BombComponent.h"
#include "modules/complicated/VennSnippableWire.h"

namespace game {

/// Complicated wires: four to six, each to be cut or left by its colours, its lamp and its star. At least one of
/// them is to be cut on any bomb.
class VennWireComponent : public BombComponent, public IWireParent, public IVennWireModule {
public:
    using WireList = std::vector<engine::Ptr<VennSnippableWire>>;

    static constexpr int MIN_WIRES = 4;
    static constexpr int MAX_WIRES = 6;

    WireList Wires;  ///< one for each place, from the left

    /// Those that are there, by their `WireIndex`.
    const WireList& ActiveWires() const { return activeWires; }
    std::vector<VennWireFacts> ActiveWireFacts() const override;
    bool ShouldBeSnipped(int index, bool log = false) const;

    void Activate() override;
    void WireSnipped(int index) override;
    std::string DescribePuzzle() const override;

private:
    void OnStarted() override;

    void BindTouchButtons();
    void RemoveSpareWires();
    void DrawStates();
    void ForceWireToCut();
    bool IsAnyLeftToCut() const;
    void LogSolution() const;

    WireList activeWires;

    BOOST_DESCRIBE_CLASS(VennWireComponent, (BombComponent), (Wires), (), ())
};

}  // namespace game
