#include "platform/localization/RTLInputTextFlipper.h"

#include "engine/data/TypeOf.h"
#include "platform/localization/Localization.h"

namespace game {

ENGINE_REGISTER(RTLInputTextFlipper);

void RTLInputTextFlipper::OnStarted() {
    (Localization::IsCurrentLanguageRTL() ? SourceTextField->Owner() : Owner()).SetActive(false);
}

void RTLInputTextFlipper::OnLateStep() {
    if (auto* text = GetComponent<engine::TextBlock>())
        text->Content = Localization::ApplyRTLFix(SourceTextField->Content);
}

}  // namespace game
