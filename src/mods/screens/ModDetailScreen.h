#pragma once

#include "mods/screens/ModManagerScreens.h"

namespace engine {
class MeshRenderer;
}

namespace game {

/// All that a mod says of itself. It is filled before it is shown.
class ModDetailScreen : public ModButtonScreen {
public:
    engine::Ptr<engine::Text> TitleText, AuthorText, VersionText, DescriptionText, StatusText;
    engine::Ptr<engine::GameObject> NoDescriptionText, FileSizeText;
    engine::Ptr<engine::MeshRenderer> PreviewImage;
    engine::Ptr<Selectable> BackButton;

    void SetData(const ModInfo& modInfo) const;

private:
    void OnCreated() override;
    void RefreshItemState(const ModInfo& modInfo) const;

    BOOST_DESCRIBE_CLASS(ModDetailScreen, (ModButtonScreen),
                         (TitleText, AuthorText, VersionText, DescriptionText, StatusText, NoDescriptionText,
                          FileSizeText, PreviewImage, BackButton),
                         (), ())
};

}  // namespace game
