#include "manual/secondscreen/SecondScreenTerm.h"

#include "engine/data/TypeOf.h"
#include "platform/AbstractPlatformUtil.h"
#include "platform/localization/Localization.h"
#include "progress/PlayerSettingsManager.h"

namespace game {

ENGINE_REGISTER(SecondScreenTerm);

void SecondScreenTerm::OnStarted() {
    if (!AbstractPlatformUtil::Instance().IsSecondScreenSupported()) return;
    if (PlayerSettingsManager::Instance().PlayerSettings().SecondScreenMode == SecondScreenModeEnum::InteractiveManual)
        Localization::SetTerm(Term, Owner());
}

}  // namespace game
