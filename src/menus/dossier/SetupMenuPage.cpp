#include "menus/dossier/SetupMenuPage.h"

#include "engine/Engine.h"
#include "flow/SceneManager.h"
#include "input/QvInputManager.h"
#include "menus/dossier/CommonMenuUtil.h"
#include "menus/dossier/MenuEntry.h"
#include "platform/AbstractPlatformUtil.h"
#include "platform/localization/Localization.h"
#include "progress/DemoManager.h"

namespace game {

ENGINE_REGISTER(SetupMenuPage);

void SetupMenuPage::CreateEntries() {
    const AbstractPlatformUtil& platform = AbstractPlatformUtil::Instance();
    const bool mayOfferLanguages = !std::exchange(DisableLanguageSelectionOnNextInitialize, false);

    AddPageEntry("Options", "Dossier/button_options", MenuPageEnum::OptionsMenu);
    if (mayOfferLanguages && Localization::GetAllLanguageCodes().size() > 1) {
        LanguageEntry = &AddEntry("Language", "Dossier/button_language_sel", [this] { return ShowLanguageScreen(); });
        LanguageEntry->Sign = &engine::Instantiate(*LanguageSignTemplate, &LanguageEntry->Owner());
    }
    AddPageEntry("DemoOptions", "Dossier/button_demoOptions", MenuPageEnum::DemoMenu);
    if (QvInputManager::IsMotionControlMode())
        AddEntry("ResetRoom", "Dossier/button_resetRoom", &CommonMenuUtil::ResetRoom);
    if (platform.ShowChangeUserInDossierMenu()) AddCurrentProfileEntry("ChangeProfile", &CommonMenuUtil::ChangeUser);
    if (DemoManager::Instance().Settings.ShowRestartDemoLabels)
        AddEntry("RestartDemo", "Dossier/button_restartDemo", &CommonMenuUtil::RestartDemo);
    else if (platform.ShowQuitButton())
        AddEntry("QuitGame", "Dossier/button_quitGame", &CommonMenuUtil::ReturnToLauncher);
}

bool SetupMenuPage::GoToModManagerState() const {
    Log("GoToModManagerState");
    SceneManager::Instance->EnterModManagerStateFromSetup();
    return false;
}

}  // namespace game
