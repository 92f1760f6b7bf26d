#include "mods/screens/ModManagerHoldable.h"

#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/Selectable.h"
#include "engine/Application.h"
#include "engine/Engine.h"
#include "engine/animation/Animator.h"
#include "engine/audio/Audio.h"
#include "engine/desktop/Desktop.h"
#include "flow/SceneManager.h"
#include "input/QvInputManager.h"
#include "input/pointer/DoubleClick.h"
#include "manual/web/FilePlaceNotice.h"
#include "mods/loading/Mod.h"
#include "mods/loading/ModManager.h"
#include "platform/AbstractPlatformUtil.h"
#include "progress/DemoManager.h"

namespace game {
namespace {

namespace fs = std::filesystem;

const engine::Logger catalogueLog("ModManagerHoldable");

/// Only links are removed, so whatever the player has put there stays.
void LinkPages(const fs::path& folder, const std::vector<std::string> Mod::* pages) {
    fs::create_directories(folder);
    for (const fs::directory_entry& entry : fs::directory_iterator(folder))
        if (entry.is_symlink()) fs::remove(entry);
    for (const auto& mod : ModManager::Instance->LoadedMods()) {
        for (const fs::path page : (*mod).*pages) {
            const fs::path link = folder / fmt::format("{} ({}).pdf", page.stem().string(), mod->ModID);
            if (!fs::exists(link)) fs::create_symlink(fs::absolute(page), link);
        }
    }
}

void RunWhenPressed(Selectable& button, void (*action)()) {
    button.OnInteract.Add([&button, action] {
        engine::Audio::PlayAt("dossieroptionpressed", button.Owner().Position());
        action();
        return false;
    });
}

}  // namespace

ENGINE_REGISTER(ModManagerHoldable);

void ModManagerHoldable::OnStarted() {
    const bool hasFolders = ModManager::Instance && ModManager::Instance->AreModsEnabled() &&
                            AbstractPlatformUtil::Instance().IsOpeningModFolderLocationsSupported();
    ModFoldersObjects->SetActive(hasFolders);
    ModFoldersNotAvailableObjects->SetActive(!hasFolders);
    RunWhenPressed(*OpenModManagerButton, GoToModManagerState);
    RunWhenPressed(*OpenModManualButton, OpenModManualFolder);
    RunWhenPressed(*OpenModSettingsButton, OpenModSettingsFolder);

    Selectable& node = NeedComponent<Selectable>();
    if (hasFolders) {
        node.Children = {nullptr, OpenModManualButton, nullptr, OpenModSettingsButton, OpenModManagerButton, nullptr};
        node.DefaultSelectableIndex = 4;
        OpenModManualButton->Parent = OpenModSettingsButton->Parent = &node;
        node.Init();
        if (QvInputManager::IsMotionControlMode()) node.ActivateMotionControls();
    }
    SetCoverOpen(false);
    node.OnInteract.Add(this, [this] {
        SetCoverOpen(true);
        return true;
    });
    NeedComponent<FloatingHoldable>().OnLetGo.Add(this, [this] { SetCoverOpen(false); });
}

void ModManagerHoldable::SetCoverOpen(bool open) const {
    NeedComponent<engine::Animator>().SetBool("IsOpen", open);
    if (!QvInputManager::IsMotionControlMode()) return;
    // Hands could press them through the cover.
    for (const Selectable* coupon :
         {OpenModManagerButton.Get(), OpenModManualButton.Get(), OpenModSettingsButton.Get()})
        coupon->Owner().SetActive(open);
}

void ModManagerHoldable::GoToModManagerState() {
    catalogueLog.Info("GoToModManagerState");
    SceneManager::Instance->EnterModManagerStateFromSetup();
}

void ModManagerHoldable::OpenModManualFolder() {
    catalogueLog.Info("OpenModManualFolder");
    const fs::path folder = engine::Application::PersistentDataPath / "ModManuals";
    try {
        LinkPages(folder / "Modules", &Mod::ModuleManualPaths);
        LinkPages(folder / "NeedyModules", &Mod::NeedyModuleManualPaths);
        LinkPages(folder / "Appendix", &Mod::AppendixManualPaths);
    } catch (const fs::filesystem_error& failure) {
        catalogueLog.Warn("The mods' pages could not be gathered: {0}", failure.what());
        return ShowFolder(ModManager::MOD_PATH);
    }
    ShowFolder(folder);
}

void ModManagerHoldable::OpenModSettingsFolder() {
    catalogueLog.Info("OpenModSettingsFolder");
    ShowFolder(Mod::SettingsFolder());
}

void ModManagerHoldable::ShowFolder(const fs::path& folder) {
    DoubleClick::Ignore();
    const fs::path path = fs::absolute(folder);
    const auto tellPlace = [path] { FilePlaceNotice::Show(path); };
    // A stand's visitor stays in the game.
    if (DemoManager::Instance().Settings.ShowRestartDemoLabels) return tellPlace();
    FilePlaceNotice::ShowUnlessOpened(path);
    engine::Desktop::Show(path, tellPlace);
}

}  // namespace game
