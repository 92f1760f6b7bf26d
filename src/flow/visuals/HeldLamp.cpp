#include "flow/visuals/HeldLamp.h"

#include "core/interaction/FloatingHoldable.h"
#include "engine/Engine.h"
#include "engine/render/light/Light.h"
#include "flow/SceneManager.h"
#include "flow/lighting/LightmapRoom.h"
#include "flow/rooms/Room.h"

namespace game {

ENGINE_REGISTER(HeldLamp);

void HeldLamp::OnStep() {
    const Room* room = SceneManager::Instance ? SceneManager::Instance->CurrentRoom() : nullptr;
    const auto* lights = room ? room->GetComponent<LightmapRoom>() : nullptr;
    const auto* holdable = GetComponentInParent<FloatingHoldable>();
    NeedComponent<engine::Light>().SetEnabled(lights && lights->LightsOn() && holdable && holdable->IsHeld());
}

}  // namespace game
