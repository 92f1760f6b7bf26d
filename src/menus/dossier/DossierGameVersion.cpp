#include "menus/dossier/DossierGameVersion.h"

#include "engine/Engine.h"
#include "engine/text/Text.h"
#include "platform/BuildInfoManager.h"
#include "platform/localization/Localization.h"

namespace game {

ENGINE_REGISTER(DossierGameVersion);

void DossierGameVersion::OnStarted() {
    BuildInfoManager::Instance().Initialize();
    std::string version = BuildInfoManager::Instance().BuildInfo.Version.value_or("");
    GameVersionText->Content = version;
    GameVersionText->Owner().SetActive(true);
    if (version.empty()) version = Localization::GetLocalizedString("Dossier/label_notAvailable");
    Localization::SetParameter("GAME_VERSION", version, GameVersionText->Owner());
}

}  // namespace game
