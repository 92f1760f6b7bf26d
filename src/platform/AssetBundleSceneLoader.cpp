#include "platform/AssetBundleSceneLoader.h"

#include <fmt/format.h>

#include "engine/data/ContentError.h"
#include "engine/data/Resources.h"

namespace game {

void AssetBundleSceneLoader::Initialize() {
    const std::string name = fmt::format("asset_bundles/{}", ASSET_BUNDLE_NAME);
    const auto bundle = engine::Resources::Find(name);
    if (!bundle) throw engine::ContentError(name, "there is no such bundle");
    engine::Resources::AddRoot(*bundle);
}

}  // namespace game
