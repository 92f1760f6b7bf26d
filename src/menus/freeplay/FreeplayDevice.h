#pragma once

#include "engine/text/Text.h"
#include "progress/FreeplaySettings.h"

namespace game {

class DifficultyIndicator;
class FreeplayScreen;
class KeypadButton;
class ToggleSwitch;

/// The field case on which the player dials a bomb of their own and starts it. Its lid is open while it is held.
class FreeplayDevice : public engine::Component {
public:
    static constexpr int MIN_MODULE_COUNT = 3;
    static constexpr int MAX_MODULE_COUNT = 11;  ///< a mod's case may hold more
    static constexpr float MIN_SECONDS_TO_SOLVE = 30;
    static constexpr float MAX_SECONDS_TO_SOLVE = 600;  ///< and a minute more for each of those further slots
    static constexpr float TIMER_INCREMENT = 30;

    engine::Ptr<KeypadButton> TimeIncrement;
    engine::Ptr<KeypadButton> TimeDecrement;
    engine::Ptr<engine::Text> TimeText;
    engine::Ptr<KeypadButton> ModuleCountIncrement;
    engine::Ptr<KeypadButton> ModuleCountDecrement;
    engine::Ptr<engine::Text> ModuleCountText;
    engine::Ptr<ToggleSwitch> NeedyToggle;
    engine::Ptr<engine::Text> NeedyText;
    engine::Ptr<ToggleSwitch> HardcoreToggle;
    engine::Ptr<engine::Text> HardcoreText;
    engine::Ptr<KeypadButton> StartButton;
    engine::Ptr<game::DifficultyIndicator> DifficultyIndicator;
    engine::Ptr<ToggleSwitch> ModsOnly;
    engine::Ptr<engine::GameObject> ModsOnlyLabel;
    engine::Ptr<FreeplayScreen> Screen;
    std::vector<engine::Ptr<engine::GameObject>> ObjectsToDisableOnLidClose;

    const FreeplaySettings& CurrentSettings() const { return settings; }
    bool IsOpen() const { return isOpen; }
    void StartGame();

    // The lid's animations call these.
    void PlayBriefcaseOpenSfx();
    void PlayBriefcaseCloseSfx();
    void HideContents();

private:
    void OnStarted() override;
    void OnStep() override { UpdateMaxModules(); }

    void TakeSettings();
    void ConnectKeys();
    void ConnectSwitch(ToggleSwitch& toggle, bool FreeplaySettings::* setting);
    void ConnectModsOnly();
    void ConnectScreen();

    bool PickUp();
    void OnLetGo();
    void SetOpen(bool open);
    void ShowContents();

    void StepTime(float seconds);
    void StepModuleCount(int count);
    void UpdateMaxModules();
    void OnSettingsChanged();
    void RefreshText();

    FreeplaySettings settings;
    /// The settings are those of the last game, and every change is one to those too.
    bool editsLastSettings = false;
    bool isOpen = false;
    int maxModules = MAX_MODULE_COUNT;

    BOOST_DESCRIBE_CLASS(FreeplayDevice, (engine::Component),
                         (TimeIncrement, TimeDecrement, TimeText, ModuleCountIncrement, ModuleCountDecrement,
                          ModuleCountText, NeedyToggle, NeedyText, HardcoreToggle, HardcoreText, StartButton,
                          DifficultyIndicator, ModsOnly, ModsOnlyLabel, Screen, ObjectsToDisableOnLidClose,
                          PlayBriefcaseOpenSfx, PlayBriefcaseCloseSfx, HideContents),
                         (), ())
};

}  // namespace game
