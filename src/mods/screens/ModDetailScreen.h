#pragma once

#include "mods/screens/ModManagerScreens.h"

namespace engine {
class MeshRenderer;
}

namespace game {

/// The place of one item of a workshop's collection.
class ChildItemEntry : public engine::Component {
    BOOST_DESCRIBE_CLASS(ChildItemEntry, (engine::Component), (), (), ())
};

/// All that a mod says of itself. It is filled before it is shown.
class ModDetailScreen : public ModButtonScreen {
public:
    static constexpr int NUM_CHILD_ITEMS = 14;

    engine::Ptr<engine::Text> TitleText, AuthorText, VersionText, DescriptionText, StatusText;
    engine::Ptr<engine::GameObject> NoDescriptionText, FileSizeText;
    engine::Ptr<engine::MeshRenderer> PreviewImage;
    engine::Ptr<Selectable> BackButton;
    /// What only a workshop could fill: votes, tags, subscribing, a collection. Hidden for every mod.
    std::vector<engine::Ptr<engine::GameObject>> SteamObjects;
    engine::Ptr<Selectable> SubscribeButton;
    engine::Ptr<engine::GameObject> CollectionPanel, MoreChildItemsText;
    engine::Ptr<ChildItemEntry> ChildItemEntryTemplate;

    void SetData(const ModInfo& modInfo) const;

private:
    void OnCreated() override;
    void CreateChildItemEntries() const;
    void RefreshItemState(const ModInfo& modInfo) const;

    BOOST_DESCRIBE_CLASS(ModDetailScreen, (ModButtonScreen),
                         (TitleText, AuthorText, VersionText, DescriptionText, StatusText, NoDescriptionText,
                          FileSizeText, PreviewImage, BackButton, SteamObjects, SubscribeButton, CollectionPanel,
                          MoreChildItemsText, ChildItemEntryTemplate),
                         (), ())
};

}  // namespace game
