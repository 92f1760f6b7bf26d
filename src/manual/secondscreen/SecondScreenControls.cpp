#include "manual/secondscreen/SecondScreenControls.h"

#include "engine/Engine.h"
#include "engine/headset/Headset.h"
#include "input/QvInputManager.h"
#include "manual/secondscreen/SecondScreenInteractiveManual.h"
#include "manual/secondscreen/SecondScreenManager.h"
#include "manual/viewer/InteractiveManual.h"
#include "manual/viewer/InteractiveManualControls.h"

namespace game {

ENGINE_REGISTER(SecondScreenControls);

void SecondScreenControls::SetDevices(const std::vector<engine::SharedDevice>& devices) {
    InteractiveManualControls->ReplaceWithNewDevices(devices);
}

void SecondScreenControls::OnStarted() {
    InteractiveManualControls->SelectableManager = SecondScreenManager::Instance->SelectableManager;
    SetDevices(QvInputManager::CurrentSecondScreenDevices);
}

void SecondScreenControls::OnStep() {
    const SecondScreenManager& manager = *SecondScreenManager::Instance;
    // While the window stands in for a simulated headset, mouse and keys are the defuser's.
    const bool isSeen = !engine::Headset::Current() || engine::Headset::Current()->IsWindowTheMonitor();
    const bool listens = isSeen && manager.CurrentMode() == SecondScreenModeEnum::InteractiveManual;
    if (listens)
        InteractiveManualControls->SetInteractiveManual(*manager.InteractiveManualSecondScreen->InteractiveManual);
    InteractiveManualControls->SetEnabled(listens);
}

}  // namespace game
