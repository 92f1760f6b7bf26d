#include "flow/loading/FailureMessage.h"

#include "engine/Application.h"
#include "engine/Engine.h"
#include "engine/input/Input.h"
#include "engine/log/Console.h"
#include "input/QvInputManager.h"
#include "platform/localization/Localization.h"

namespace game {

ENGINE_REGISTER(FailureMessage);

bool FailureMessage::Show(const std::string& reason) {
    if (!HasReader) return false;
    if (engine::World::FindComponent<FailureMessage>()) return true;  // the first reason is the one that counts
    try {
        const auto& shown =
            engine::Instantiate(engine::Templates::Get("flow/FailureMessage")).NeedComponent<FailureMessage>();
        engine::World::KeepAcrossScenes(shown.Owner());
        Localization::SetTerm("Misc/cannotGoOn", *shown.Message);
        Localization::SetParameter("REASON", reason, *shown.Message);
        return true;
    } catch (const std::exception& alsoBroken) {
        engine::Console::Error(alsoBroken.what());
        return false;
    }
}

void FailureMessage::OnStep() {
    if (engine::Input::AnyKeyWentDown() || engine::Input::WentDown(engine::MouseButton::Left) ||
        QvInputManager::CurrentDevice->AnyButtonWasPressed())
        engine::Application::Quit();
}

}  // namespace game
