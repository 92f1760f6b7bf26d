#include "modules/prototypes/circuit/ICPathComponent.h"

#include "core/StatusLight.h"
#include "engine/Engine.h"
#include "modules/prototypes/circuit/ICChip.h"
#include "modules/wires/WireSetUI.h"

namespace game {
namespace {

constexpr int CHIP_ROWS = 3;
constexpr int MOST_PRONGS = 3;

bool IsHot(int pattern, int trace, int traceCount) {
    return (pattern >> ((traceCount - 1 - trace) & 31) & 1) != 0;
}

}  // namespace

ENGINE_REGISTER(ICPathComponent);

void ICPathComponent::OnStarted() {
    BombComponent::OnStarted();
    AddChips();
    CreatePattern();
    SetupWires();
}

void ICPathComponent::AddChips() {
    // The last trace always has a spacer, also where a chip reaches over it, so the last wire is always hot.
    constexpr int LAST = TRACES_PER_ROW - 1;
    for (int row = 0; row < CHIP_ROWS; ++row) {
        Row& placed = chips.emplace_back();
        for (int position = 0; position < LAST; position += placed.back()->NumProngs)
            placed.push_back(&AddChip(row, position, LAST - position));
        placed.push_back(&AddChip(row, LAST, 1));
    }
}

ICChip& ICPathComponent::AddChip(int row, int position, int availableTraces) {
    ICChip& chip = engine::Instantiate(*ChipTemplate, &Owner());
    chip.Owner().SetLocalPosition(TopLeft->LocalPosition() +
                                  engine::Vec3(position * ChipHSpacing, 0, -row * ChipVSpacing));
    chip.SetNumProngs(availableTraces < 2 ? 1 : engine::Random::Logic().Range(1, MOST_PRONGS + 1));
    chip.Position = position;
    return chip;
}

void ICPathComponent::CreatePattern() {
    startPattern = engine::Random::Logic().Range(0, 1 << TRACES_PER_ROW) | 1;
    for (int i = 0; i < std::ssize(HotLights); ++i)
        if (IsHot(startPattern, i, std::ssize(HotLights))) HotLights[i]->SetPass();
}

void ICPathComponent::SetupWires() {
    const int result = CheckLayers();
    for (int i = 0; i < std::ssize(Wires); ++i) {
        Wires[i]->SetColor(WireColor::red);
        Wires[i]->Join(*this, i);
        finalHotWires += IsHot(result, i, std::ssize(Wires));
    }
    if (auto* overlay = dynamic_cast<WireSetUI*>(touchUI.Get())) overlay->ConfigureForComponent(Wires);
}

int ICPathComponent::ProcessLayer(const Row& row, int lastSequence) {
    int sequence = 0;
    for (const ICChip* chip : row) sequence |= chip->FilterSequence(lastSequence, TRACES_PER_ROW);
    return sequence;
}

int ICPathComponent::CheckLayers() const {
    int sequence = startPattern;
    for (const Row& row : chips) sequence = ProcessLayer(row, sequence);
    return sequence;
}

void ICPathComponent::WireSnipped(int index) {
    if (IsHot(CheckLayers(), index, std::ssize(Wires)))
        --finalHotWires;
    else
        HandleStrike(InteractionTypeEnum::CutWire);
    if (finalHotWires == 0) HandlePass();
}

}  // namespace game
