#include "modules/prototypes/rhythm/RhythmSubComponent.h"

#include "engine/Engine.h"
#include "modules/parts/SnippableWire.h"

namespace game {

ENGINE_REGISTER(RhythmSubComponent);
ENGINE_REGISTER(KnobRhythmSubComponent);
ENGINE_REGISTER(SwitchRhythmSubComponent);
ENGINE_REGISTER(WireRhythmSubComponent);

void RhythmSubComponent::SetInteracted(bool value) {
    if (std::exchange(interacted, value) == value) return;
    if (interacted)
        HandleInteraction();
    else
        HandleReset();
}

void WireRhythmSubComponent::ShowSnipped(bool snipped) const {
    SnippableWire& wire = NeedComponentInChildren<SnippableWire>();
    wire.SetSnipped(snipped);
    wire.RefreshModel();
}

}  // namespace game
