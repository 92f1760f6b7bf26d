#pragma once

#include "flow/loading/GenericSceneLoader.h"

namespace game {

/// The scene loader of platforms whose scenes come as a bundle, as on no device of ours: a folder in the form of
/// `content/`, whose files hide the game's own. Opening a folder takes no time, so no load ever waits for the bundle.
class AssetBundleSceneLoader : public GenericSceneLoader {
public:
    static constexpr const char* ASSET_BUNDLE_NAME = "scenes";

    /// Throws when the bundle is missing.
    void Initialize() override;
};

}  // namespace game
