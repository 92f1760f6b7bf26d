#pragma once

#include "flow/loading/GenericSceneLoader.h"

namespace game {

/// For platforms whose scenes come as a bundle, as yet none. A bundle is a folder in the form of `content/`, whose
/// files hide the game's own. Opening a folder takes no time, so no load ever waits for it.
class AssetBundleSceneLoader : public GenericSceneLoader {
public:
    static constexpr const char* ASSET_BUNDLE_NAME = "scenes";

    /// Throws when the bundle is missing.
    void Initialize() override;
};

}  // namespace game
