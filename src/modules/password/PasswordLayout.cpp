#include "modules/password/PasswordLayout.h"

#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "engine/text/Text.h"
#include "engine/text/Unicode.h"
#include "modules/password/CharSpinner.h"
#include "platform/localization/Localization.h"

namespace game {

ENGINE_REGISTER(PasswordLayout);

std::string PasswordLayout::GetCurrentWord() const {
    std::u32string word;
    for (const auto& spinner : Spinners) word += spinner->GetCurrentChar();
    if (Localization::IsManualRTL()) std::ranges::reverse(word);
    return engine::EncodeUtf8(word);
}

void PasswordLayout::ShowDisplay(bool on) {
    for (const auto& spinner : Spinners) spinner->Display->SetEnabled(on);
    DisplayOn->SetActive(on);
    DisplayOff->SetActive(!on);
}

}  // namespace game
