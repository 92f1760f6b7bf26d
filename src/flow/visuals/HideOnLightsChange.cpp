#include "flow/visuals/HideOnLightsChange.h"

#include "core/EnvironmentEvents.h"
#include "engine/Engine.h"
#include "engine/render/Renderer.h"
#include "flow/SceneManager.h"
#include "flow/lighting/LightmapRoom.h"
#include "flow/rooms/Room.h"

namespace game {
namespace {

const engine::Logger hideOnLightsChangeLog("HideOnLightsChange");

}  // namespace

ENGINE_REGISTER(HideOnLightsChange);

void HideOnLightsChange::OnEnabled() {
    if (!GetComponent<engine::Renderer>()) {
        hideOnLightsChangeLog.Error("No renderer found for HideOnLightsOff script. A renderer is required.");
        return;
    }
    EnvironmentEvents::OnLightsOn.Add(this, [this](bool) { Apply(true); });
    EnvironmentEvents::OnLightsOff.Add(this, [this](bool) { Apply(false); });
    const Room* room = SceneManager::Instance ? SceneManager::Instance->CurrentRoom() : nullptr;
    if (const auto* lights = room ? room->GetComponent<LightmapRoom>() : nullptr) Apply(lights->LightsOn());
}

void HideOnLightsChange::OnDisabled() {
    EnvironmentEvents::OnLightsOn.Remove(this);
    EnvironmentEvents::OnLightsOff.Remove(this);
}

void HideOnLightsChange::Apply(bool lightsOn) {
    for (auto* renderer : GetComponentsInChildren<engine::Renderer>()) renderer->SetEnabled(lightsOn == ShowOnLightsOn);
}

}  // namespace game
