#pragma once

#include "core/BombComponent.h"
#include "modules/parts/IWireParent.h"

namespace game {

class ICChip;
class SnippableWire;
class StatusLight;

/// The circuit: a pattern of lights runs down through three rows of chips. Every wire that comes out hot is to be cut.
class ICPathComponent : public BombComponent, public IWireParent {
public:
    static constexpr int TRACES_PER_ROW = 7;

    engine::Ptr<ICChip> ChipTemplate;
    engine::Ptr<engine::GameObject> TopLeft;  ///< a child of the module, where the first chip stands
    float ChipHSpacing = 0, ChipVSpacing = 0;
    // From left to right, so the last has the lowest bit.
    std::vector<engine::Ptr<StatusLight>> HotLights;
    std::vector<engine::Ptr<SnippableWire>> Wires;

    void WireSnipped(int index) override;

private:
    using Row = std::vector<engine::Ptr<ICChip>>;

    void OnStarted() override;

    void AddChips();
    ICChip& AddChip(int row, int position, int availableTraces);
    void CreatePattern();
    void SetupWires();
    static int ProcessLayer(const Row& row, int lastSequence);
    /// The bits that reach the wires.
    int CheckLayers() const;

    int startPattern = 0;
    std::vector<Row> chips;
    int finalHotWires = 0;  ///< not yet cut

    BOOST_DESCRIBE_CLASS(ICPathComponent, (BombComponent),
                         (ChipTemplate, TopLeft, ChipHSpacing, ChipVSpacing, HotLights, Wires), (), ())
};

}  // namespace game
