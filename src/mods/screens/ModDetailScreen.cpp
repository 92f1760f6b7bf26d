#include "mods/screens/ModDetailScreen.h"

#include "core/interaction/Selectable.h"
#include "engine/Engine.h"
#include "engine/physics/Collider.h"
#include "engine/render/MeshRenderer.h"
#include "engine/text/Text.h"
#include "menus/screens/MenuManager.h"
#include "menus/widgets/RightToLeft.h"
#include "mods/screens/SteamWorkshopUtil.h"
#include "platform/Util.h"
#include "platform/localization/Localization.h"

namespace game {
namespace {

/// In characters: more than the card holds in its smallest type.
constexpr std::size_t LONGEST_DESCRIPTION = 2500;
constexpr engine::Color DISABLED_COLOUR{0.9216f, 0.2392f, 0.1216f, 1};
constexpr float CHILD_ITEM_SPACING = 0.036f;

}  // namespace

ENGINE_REGISTER(ChildItemEntry);
ENGINE_REGISTER(ModDetailScreen);

void ModDetailScreen::OnCreated() {
    const auto handleBack = [this] { ParentMenuManager().PopScreen(); };
    OnPress(*BackButton, handleBack);
    CreateChildItemEntries();
    MirrorForLanguage(Owner());
    OnBack(handleBack);
}

void ModDetailScreen::CreateChildItemEntries() const {
    for (int index = 0; index < NUM_CHILD_ITEMS; ++index) {
        engine::GameObject& entry = engine::Instantiate(*ChildItemEntryTemplate, CollectionPanel.Get()).Owner();
        entry.Name = fmt::format("child_item_{}", index);
        entry.SetLocalPosition({index * CHILD_ITEM_SPACING, 0, 0});
    }
    MoreChildItemsText->SetSiblingIndex(NUM_CHILD_ITEMS);
}

void ModDetailScreen::SetData(const ModInfo& modInfo) const {
    using Convert = SteamWorkshopUtil;
    TitleText->Content = Convert::AsLine(modInfo.TitleOrID());
    AuthorText->Content = Convert::AsLine(modInfo.Author);
    VersionText->Content = Convert::AsLine(modInfo.Version);
    const std::string description = Convert::ConvertSteamTags(modInfo.Description);
    std::size_t most = LONGEST_DESCRIPTION;
    do {
        DescriptionText->Content = Convert::Shortened(description, most);
        most -= most / 8;
        // What has been shrunk to fit may be too high by a rounding error.
    } while (DescriptionText->Layout().Bounds.Size.y > DescriptionText->Box.y * 1.001f && most >= 8);
    DescriptionText->Owner().SetActive(!modInfo.Description.empty());
    NoDescriptionText->SetActive(modInfo.Description.empty());
    Convert::SetPreviewImagePreservingAspectRatio(PreviewImage, ModManager::Instance->GetLocalPreviewTexture(modInfo));
    for (const auto& part : SteamObjects) part->SetActive(false);
    RefreshItemState(modInfo);
}

void ModDetailScreen::RefreshItemState(const ModInfo& modInfo) const {
    const bool isOn = ModManager::Instance->IsModEnabled(modInfo.FilePath);
    Localization::SetTerm(isOn ? "ModManager/label_modStatusInstalled" : "ModManager/label_modStatusDisabled",
                          StatusText->Owner());
    StatusText->SetMaterial(isOn ? "print" : "typed ink");  // the second is white, so that the colour shows
    StatusText->Colour = isOn ? engine::WHITE : DISABLED_COLOUR;
    Util::SetTermForFileSize(*FileSizeText, static_cast<std::uint32_t>(modInfo.FilesizeInBytes));
}

}  // namespace game
