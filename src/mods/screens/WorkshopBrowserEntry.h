#pragma once

#include "engine/render/assets/Assets.h"
#include "engine/scene/Component.h"
#include "mods/loading/ModInfo.h"

namespace engine {
class MeshRenderer;
class Text;
}  // namespace engine

namespace game {

/// One mod in the list of a workshop's browser: a key that opens its details. No platform has such a browser yet.
class WorkshopBrowserEntry : public engine::Component {
public:
    engine::Ptr<engine::Text> Title, VoteUpCount, VoteDownCount;
    engine::Ptr<engine::Text> VoteUpImage, VoteDownImage;
    /// How the two signs look, and how the one looks that the player has voted for.
    engine::MaterialPtr VoteUpMaterial, VoteUpMaterialGreen, VoteDownMaterial, VoteDownMaterialRed;
    engine::Ptr<engine::MeshRenderer> PreviewImage;

    /// The picture stays black: it would have to be downloaded.
    void SetData(const ModInfo& info);

private:
    void OnCreated() override;
    bool OnInteract() const;

    ModInfo modInfo;

    BOOST_DESCRIBE_CLASS(WorkshopBrowserEntry, (engine::Component),
                         (Title, VoteUpCount, VoteDownCount, VoteUpImage, VoteDownImage, VoteUpMaterial,
                          VoteUpMaterialGreen, VoteDownMaterial, VoteDownMaterialRed, PreviewImage),
                         (), ())
};

}  // namespace game
