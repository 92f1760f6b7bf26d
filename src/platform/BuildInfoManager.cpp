#include "platform/BuildInfoManager.h"

#include "engine/data/Resources.h"
#include "engine/data/Xml.h"
#include "engine/log/Logger.h"
#include "platform/files/AbstractFileUtility.h"

namespace game {
namespace {

const engine::Logger buildInfoLog("BuildInfoManager");

}  // namespace

BuildInfoManager& BuildInfoManager::Instance() {
    static BuildInfoManager instance;
    return instance;
}

void BuildInfoManager::Initialize() {
    if (std::exchange(initialized, true)) return;
    try {
        if (const auto text = engine::Resources::TryRead(BUILD_INFO_PATH))
            BuildInfo = engine::FromXmlText<game::BuildInfo>(*text);
    } catch (const std::exception& failure) {
        buildInfoLog.Warn("The build information in {0} is broken: {1}", BUILD_INFO_PATH, failure.what());
    }
}

void BuildInfoManager::SaveBuildInfo(const std::string& path) const {
    buildInfoLog.Info("Saving build info.");
    AbstractFileUtility::Instance().Save(path, BuildInfo, false);
}

}  // namespace game
