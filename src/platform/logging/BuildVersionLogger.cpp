#include "engine/Engine.h"
#include "engine/log/Console.h"
#include "platform/BuildInfoManager.h"

namespace game {

/// Has the build information read, and writes the version to the console. It stands in the first scene, behind
/// the `Preloader`, which opens the console.
class BuildVersionLogger : public engine::Component {
    void OnCreated() override {
        engine::Console::Log("Initializing BuildInfoManager...");
        BuildInfoManager::Instance().Initialize();
        engine::Console::Log("Bundle Version: " + BuildInfoManager::Instance().BuildInfo.Version.value_or(""));
    }

    BOOST_DESCRIBE_CLASS(BuildVersionLogger, (engine::Component), (), (), ())
};

ENGINE_REGISTER(BuildVersionLogger);

}  // namespace game
