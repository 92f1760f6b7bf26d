#pragma once

#include <filesystem>

#include "engine/scene/Component.h"

namespace game {

class Selectable;

/// The catalogue on the setup room's table. It leads to the mod manager, and to the mods' pages and settings.
class ModManagerHoldable : public engine::Component {
public:
    engine::Ptr<engine::GameObject> ModFoldersObjects;
    engine::Ptr<engine::GameObject> ModFoldersNotAvailableObjects;  ///< shown instead while mods are off
    engine::Ptr<Selectable> OpenModManagerButton, OpenModManualButton, OpenModSettingsButton;

    static void GoToModManagerState();
    /// Shows "ModManuals" in the player's folder, after linking the pages of the loaded mods into it.
    static void OpenModManualFolder();
    static void OpenModSettingsFolder();

private:
    void OnStarted() override;
    void SetCoverOpen(bool open) const;
    static void ShowFolder(const std::filesystem::path& folder);

    BOOST_DESCRIBE_CLASS(ModManagerHoldable, (engine::Component),
                         (ModFoldersObjects, ModFoldersNotAvailableObjects, OpenModManagerButton, OpenModManualButton,
                          OpenModSettingsButton),
                         (), ())
};

}  // namespace game
