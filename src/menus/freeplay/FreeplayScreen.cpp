#include "menus/freeplay/FreeplayScreen.h"

#include "engine/Engine.h"
#include "modules/parts/LED.h"
#include "platform/localization/Localization.h"
#include "progress/PlayerSettingsManager.h"
#include "progress/missions/MissionUtil.h"

namespace game {
namespace {

const char* TermOf(FreeplayScreen::State state, bool hasVetos) {
    using enum FreeplayScreen::State;
    switch (state) {
        case Time: return "FreeplayDevice/screen_time";
        case Modules: return "FreeplayDevice/screen_modules";
        case Needy: return "FreeplayDevice/screen_needy";
        case Hardcore: return "FreeplayDevice/screen_hardcore";
        case ModsOnly: return "FreeplayDevice/screen_modsOnly";
        case Start: break;
    }
    return hasVetos ? "FreeplayDevice/screen_accessibilityVetos" : "General/EMPTY";
}

}  // namespace

ENGINE_REGISTER(FreeplayScreen);

void FreeplayScreen::SetCurrentState(State state) {
    currentState = state;
    UpdateText();
}

// The player may have ruled out others meanwhile, also beside a case that a hand has left open.
void FreeplayScreen::OnStep() {
    if (GetVetosString() != shownVetos) SetCurrentState(State::Start);
}

void FreeplayScreen::UpdateText() {
    TimeLED->SetState(currentState == State::Time);
    ModuleCountLED->SetState(currentState == State::Modules);
    NeedyLED->SetState(currentState == State::Needy);
    HardcoreLED->SetState(currentState == State::Hardcore);

    shownVetos = GetVetosString();
    Localization::SetParameter("VETOS", shownVetos, ScreenText->Owner());
    Localization::SetTerm(TermOf(currentState, !shownVetos.empty()), ScreenText->Owner());
}

std::string FreeplayScreen::GetVetosString() {
    std::string lines;
    const PlayerSettings& settings = PlayerSettingsManager::Instance().PlayerSettings();
    for (const ComponentTypeEnum kind : settings.AccessibilitySettings.AccessibilityVeto)
        if (kind != ComponentTypeEnum::Empty) lines += MissionUtil::GetLocalizedModuleName(kind) + "\n";
    return lines;
}

}  // namespace game
