#include "flow/visuals/HideOnLightsChange.h"

#include "core/EnvironmentEvents.h"
#include "engine/Engine.h"
#include "engine/render/Renderer.h"

namespace game {
namespace {

const engine::Logger logger("HideOnLightsChange");

}  // namespace

ENGINE_REGISTER(HideOnLightsChange);

void HideOnLightsChange::OnEnabled() {
    if (!GetComponent<engine::Renderer>()) {
        logger.Error("No renderer found for HideOnLightsOff script. A renderer is required.");
        return;
    }
    EnvironmentEvents::OnLightsOn.Add(this, [this](bool) { Apply(true); });
    EnvironmentEvents::OnLightsOff.Add(this, [this](bool) { Apply(false); });
}

void HideOnLightsChange::OnDisabled() {
    EnvironmentEvents::OnLightsOn.Remove(this);
    EnvironmentEvents::OnLightsOff.Remove(this);
}

void HideOnLightsChange::Apply(bool lightsOn) {
    for (auto* renderer : GetComponentsInChildren<engine::Renderer>()) renderer->SetEnabled(lightsOn == ShowOnLightsOn);
}

}  // namespace game
