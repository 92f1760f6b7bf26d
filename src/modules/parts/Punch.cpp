#include "modules/parts/Punch.h"

#include "input/QvInputManager.h"

namespace game {

void Punch(const engine::GameObject& part, HapticType type, float amplitude) {
    if (QvInputManager::Instance) QvInputManager::Instance->AddInteractionPunch(part.Position(), type, amplitude);
}

}  // namespace game
