#include "menus/freeplay/FreeplayDevice.h"

#include "core/Bomb.h"
#include "core/interaction/FloatingHoldable.h"
#include "core/interaction/Selectable.h"
#include "core/interaction/SelectableArea.h"
#include "engine/Engine.h"
#include "engine/animation/Animator.h"
#include "engine/audio/Audio.h"
#include "flow/SceneManager.h"
#include "flow/rooms/GameplayRoom.h"
#include "flow/states/GameplayState.h"
#include "menus/freeplay/DifficultyIndicator.h"
#include "menus/freeplay/FreeplayScreen.h"
#include "mods/loading/ModManager.h"
#include "modules/parts/KeypadButton.h"
#include "modules/parts/ToggleSwitch.h"
#include "platform/localization/Localization.h"
#include "progress/DemoManager.h"
#include "progress/ProgressionManager.h"

namespace game {
namespace {

Selectable& NodeOf(const engine::Component& control) {
    return control.NeedComponent<Selectable>();
}

bool ConsumeLeftRightInputs(InteractiveObject&, Direction direction) {
    return direction == Direction::Left || direction == Direction::Right;
}

void ShowOnOrOff(const engine::Text& text, bool on) {
    Localization::SetTerm(on ? "FreeplayDevice/label_on" : "FreeplayDevice/label_off", text.Owner());
}

/// Of the case that the room chosen for the next round brings; 0 when it brings none.
int SlotsInChosenRoom() {
    const engine::GameObject* chosen = GameplayState::GameplayRoomTemplateOverride;
    const GameplayRoom* room = chosen ? chosen->GetComponent<GameplayRoom>() : nullptr;
    const engine::GameObject* bombCase = room ? room->CaseForRound() : nullptr;
    const Bomb* bomb = bombCase ? bombCase->GetComponent<Bomb>() : nullptr;
    return bomb ? bomb->GetMaxModules() : 0;
}

}  // namespace

ENGINE_REGISTER(FreeplayDevice);

void FreeplayDevice::OnStarted() {
    NodeOf(*this).OnInteract.Add(this, &FreeplayDevice::PickUp);
    NeedComponent<FloatingHoldable>().OnLetGo.Add(this, &FreeplayDevice::OnLetGo);

    TakeSettings();
    ConnectKeys();
    ConnectSwitch(*NeedyToggle, &FreeplaySettings::HasNeedy);
    ConnectSwitch(*HardcoreToggle, &FreeplaySettings::IsHardCore);
    NeedyToggle->OnHandleDirection.Add(this, &ConsumeLeftRightInputs);
    HardcoreToggle->OnHandleDirection.Add(this, &ConsumeLeftRightInputs);
    ConnectModsOnly();
    ConnectScreen();
    RefreshText();
    HideContents();
}

void FreeplayDevice::TakeSettings() {
    const auto last = ProgressionManager::Instance().GetLastFreeplaySettings();
    editsLastSettings = !DemoManager::Instance().Settings.ForgetLastGameSettings;
    settings = editsLastSettings && last ? *last : FreeplaySettings::CreateDefaultFreeplaySettings();
}

void FreeplayDevice::ConnectKeys() {
    TimeIncrement->OnPush.Add(this, [this] { StepTime(TIMER_INCREMENT); });
    TimeDecrement->OnPush.Add(this, [this] { StepTime(-TIMER_INCREMENT); });
    ModuleCountIncrement->OnPush.Add(this, [this] { StepModuleCount(1); });
    ModuleCountDecrement->OnPush.Add(this, [this] { StepModuleCount(-1); });
    StartButton->OnPush.Add(this, &FreeplayDevice::StartGame);
}

void FreeplayDevice::ConnectSwitch(ToggleSwitch& toggle, bool FreeplaySettings::* setting) {
    toggle.SetInitialState(settings.*setting);
    toggle.OnToggle.Add(this, [this, setting](bool on) {
        settings.*setting = on;
        OnSettingsChanged();
    });
}

// The key stands to the right of the start button. Without modules for it, it is in no cell, so that no move finds it.
void FreeplayDevice::ConnectModsOnly() {
    const ModManager* mods = ModManager::Instance;
    if (mods && mods->AreModsEnabled() && !mods->GetSolvableBombModules().empty()) {
        ConnectSwitch(*ModsOnly, &FreeplaySettings::OnlyMods);
        StartButton->OnHandleDirection.Add(this,
                                           [](InteractiveObject&, Direction way) { return way == Direction::Left; });
        return;
    }
    settings.OnlyMods = false;  // the last game may have had mods that are gone
    Selectable& key = NodeOf(*ModsOnly);
    key.SetEnabled(false);
    if (key.SelectableArea) key.SelectableArea->DeactivateSelectableArea();  // hands need no cell to find it
    for (auto& cell : NodeOf(*this).Children)
        if (cell.Get() == &key) cell = nullptr;
    ModsOnlyLabel->SetActive(false);
    StartButton->OnHandleDirection.Add(this, &ConsumeLeftRightInputs);
}

void FreeplayDevice::ConnectScreen() {
    using State = FreeplayScreen::State;
    const std::pair<const InteractiveObject*, State> topics[] = {{TimeIncrement, State::Time},
                                                                 {TimeDecrement, State::Time},
                                                                 {ModuleCountIncrement, State::Modules},
                                                                 {ModuleCountDecrement, State::Modules},
                                                                 {NeedyToggle, State::Needy},
                                                                 {HardcoreToggle, State::Hardcore},
                                                                 {ModsOnly, State::ModsOnly},
                                                                 {StartButton, State::Start}};
    for (const auto& [control, state] : topics)
        NodeOf(*control).OnHighlight.Add(this, [this, state] { Screen->SetCurrentState(state); });
}

bool FreeplayDevice::PickUp() {
    if (isOpen) return true;
    SetOpen(true);
    ShowContents();
    return true;
}

void FreeplayDevice::OnLetGo() {
    Screen->SetCurrentState(FreeplayScreen::State::Start);
    SetOpen(false);
    if (!IsActiveAndEnabled()) HideContents();  // no animation will
}

void FreeplayDevice::SetOpen(bool open) {
    isOpen = open;
    NeedComponent<engine::Animator>().SetBool("IsOpen", open);
}

void FreeplayDevice::ShowContents() {
    for (const auto& object : ObjectsToDisableOnLidClose) object->SetActive(true);
    RefreshText();
}

void FreeplayDevice::HideContents() {
    if (isOpen) return;
    for (const auto& object : ObjectsToDisableOnLidClose) object->SetActive(false);
}

void FreeplayDevice::PlayBriefcaseOpenSfx() {
    engine::Audio::PlayAt("briefcase_latch_open", Owner().Position());
}

void FreeplayDevice::PlayBriefcaseCloseSfx() {
    engine::Audio::PlayAt("briefcase_latch_close", Owner().Position());
}

void FreeplayDevice::StepTime(float seconds) {
    const float most = MAX_SECONDS_TO_SOLVE + 60 * static_cast<float>(maxModules - MAX_MODULE_COUNT);
    settings.Time = std::clamp(settings.Time + seconds, MIN_SECONDS_TO_SOLVE, most);
    OnSettingsChanged();
}

void FreeplayDevice::StepModuleCount(int count) {
    settings.ModuleCount = std::clamp(settings.ModuleCount + count, MIN_MODULE_COUNT, maxModules);
    OnSettingsChanged();
}

void FreeplayDevice::UpdateMaxModules() {
    maxModules = std::max(ModManager::LargestBomb(/*frontFaceOnly=*/false), SlotsInChosenRoom());
    if (settings.ModuleCount > maxModules) StepModuleCount(0);
}

void FreeplayDevice::OnSettingsChanged() {
    if (editsLastSettings) ProgressionManager::Instance().RecordLastFreeplaySettings(settings);
    RefreshText();
}

void FreeplayDevice::RefreshText() {
    const int seconds = static_cast<int>(settings.Time);
    TimeText->Content = fmt::format("{}:{:02}", seconds / 60, seconds % 60);
    ModuleCountText->Content = std::to_string(settings.ModuleCount);
    ShowOnOrOff(*NeedyText, settings.HasNeedy);
    ShowOnOrOff(*HardcoreText, settings.IsHardCore);
    // Under the shut lid the gauge's lamp could not blink.
    if (DifficultyIndicator->IsActiveAndEnabled())
        DifficultyIndicator->Configure(settings.Time, settings.ModuleCount, settings.HasNeedy, settings.IsHardCore);
}

void FreeplayDevice::StartGame() {
    ProgressionManager::Instance().RecordStartedAGame();
    ProgressionManager::Instance().RecordLastFreeplaySettings(settings);
    SceneManager::Instance->StartFreeplay(settings, GameplayState::BombSeedToUse);
}

}  // namespace game
