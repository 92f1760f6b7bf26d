#include "modules/morse/FreqMarker.h"

#include "engine/Engine.h"
#include "modules/morse/MorseCodeComponent.h"

namespace game {

ENGINE_REGISTER(FreqMarker);

void FreqMarker::OnCreated() {
    Owner().SetLocalPosition(StartPoint->LocalPosition());
}

void FreqMarker::OnStep() {
    const float target = static_cast<float>(MorseComponent->CurrentFrequency() - StartFreq) / (EndFreq - StartFreq);
    if (target == currentValue) return;
    const float reach = Speed * engine::Time::Delta();
    currentValue = std::clamp(target, currentValue - reach, currentValue + reach);
    Owner().SetLocalPosition(glm::mix(StartPoint->LocalPosition(), EndPoint->LocalPosition(), currentValue));
}

}  // namespace game
