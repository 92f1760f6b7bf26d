#include "menus/dossier/CommonMenuUtil.h"

#include "engine/log/Logger.h"
#include "flow/SceneManager.h"
#include "input/QvInputManager.h"
#include "manual/secondscreen/SecondScreenManager.h"

namespace game {
namespace {

const engine::Logger commonMenuUtilLog("CommonMenuUtil");

}  // namespace

bool CommonMenuUtil::ReturnToLauncher() {
    commonMenuUtilLog.Info("ReturnToLauncher");
    SceneManager::Instance->Exit();
    return true;
}

bool CommonMenuUtil::RestartDemo() {
    commonMenuUtilLog.Info("RestartDemo");
    SceneManager::Instance->ReturnToSetupState();
    QvInputManager::Instance->ClearSelection();
    if (SecondScreenManager::Instance) SecondScreenManager::Instance->OnRestartDemo();
    return true;
}

bool CommonMenuUtil::Back() {
    QvInputManager::Instance->HandleCancel();
    return false;
}

bool CommonMenuUtil::ResetRoom() {
    AbstractControls* hands = QvInputManager::Instance->Scheme(ControlType::Motion);
    if (hands && QvInputManager::IsMotionControlMode()) hands->ReleaseObjects();
    SceneManager::Instance->ResetRoom();
    return false;
}

bool CommonMenuUtil::ChangeUser() {
    SceneManager::Instance->FadeOutAndReturnToEngagementScreen({});
    QvInputManager::Instance->ClearSelection();
    return false;
}

}  // namespace game
