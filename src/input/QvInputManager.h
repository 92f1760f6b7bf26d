#pragma once

#include <map>

#include "engine/input/Gamepads.h"
#include "input/AbstractControls.h"
#include "input/AbstractHapticUtil.h"
#include "input/ControlType.h"

namespace game {

class GamepadControls;
class GazeControls;
class MotionControls;
class MouseControls;
class InteractiveManualControls;
class Selectable;
class SelectableManager;
class ThreeDOFControls;
class TouchControls;
class TouchpadControls;

/// Gives most of the game its input. It lives for the whole run and owns the selection managers, a control scheme for
/// each control type that the platform supports, the haptics and the current gamepad.
class QvInputManager : public engine::Component {
public:
    enum class DeviceTypeEnum { Primary, SecondScreen };
    using Devices = std::vector<engine::SharedDevice>;

    static inline engine::Ptr<QvInputManager> Instance;
    static inline engine::SharedDevice CurrentDevice = engine::Gamepads::NullDevice();
    static inline Devices CurrentSecondScreenDevices{engine::Gamepads::NullDevice()};

    engine::Ptr<engine::GameObject> GamepadControlsTemplate;
    engine::Ptr<engine::GameObject> GazeControlsTemplate;
    engine::Ptr<engine::GameObject> MouseControlsTemplate;
    engine::Ptr<engine::GameObject> MotionControlsTemplate;
    engine::Ptr<engine::GameObject> TouchControlsTemplate;
    engine::Ptr<engine::GameObject> SelectableManagerTemplate;
    engine::Ptr<engine::GameObject> InGameManualControlsTemplate;
    engine::Ptr<engine::GameObject> FlashTemplate;

    engine::Ptr<game::SelectableManager> SelectableManager;  ///< for the room, the bomb and the menus
    engine::Ptr<game::SelectableManager> ManualSelectableManager;
    /// The schemes; those that the platform lacks are empty, but for the gamepad's.
    engine::Ptr<game::GamepadControls> GamepadControls;
    engine::Ptr<game::MouseControls> MouseControls;
    engine::Ptr<game::TouchControls> TouchControls;
    engine::Ptr<game::GazeControls> GazeControls;
    engine::Ptr<game::ThreeDOFControls> ThreeDOFControls;
    engine::Ptr<game::MotionControls> MotionControls;
    engine::Ptr<game::TouchpadControls> TouchpadControls;         ///< the headset's own, where there is gaze
    engine::Ptr<InteractiveManualControls> InGameManualControls;  ///< enabled in manual mode only

    engine::Event<void()> OnControlTypeChanged;

    /// The instance, made from its template unless there is one.
    static QvInputManager& Create();

    static ControlType CurrentControlType() { return currentControlType; }
    static bool IsMotionControlMode() { return currentControlType == ControlType::Motion; }
    /// Refuses a type that the platform lacks, leaving `Motion`, and `Motion` unless it is the player's first choice.
    void SetControlType(ControlType type, bool firstSet = false);
    /// None when that scheme was not made.
    AbstractControls* Scheme(ControlType type) const;
    /// No scheme is while the in-game manual has the devices.
    bool IsActiveController(const AbstractControls* controls) const {
        return controls && controls == currentControls && !isExclusivelyManualMode;
    }
    void SetPlayerController(PlayerController& playerController);

    Selectable* RootSelectable() const { return rootSelectable; }
    bool IsBelowRoot(const Selectable* node) const;
    /// None clears the selection and forbids interaction.
    void SetRootSelectable(Selectable* root);
    Selectable* GetCurrentSelectable() const;
    void Select(Selectable* newSelectable);
    void SelectRootDefault();
    void HandleCancel();
    void UnlockSelection();
    void LetGo();
    void ClearSelection();

    engine::Quat GetControlRotation() const;
    void RotateBaseObject(engine::Quat startingRotation, engine::Quat targetRotation, float tweenTime);
    void RotateControlsToFocus(engine::Quat targetRotation, float tweenTime);
    bool ShouldRotateOnFocus() const { return true; }

    // These go to the active scheme; without one they do nothing and answer no.
    void ResetRotation();
    bool ShouldPushFloatingHoldablesBackFromCamera() const;
    bool HighlightOnInteraction() const;
    void SetControlsMode(AbstractControls::ControlsMode mode);
    /// These two also hold for a scheme that becomes active later.
    void EnableInteraction();
    void DisableInteraction();
    /// The scheme's menu button went down in this frame, or Escape did and had nothing to step back from.
    bool MenuHotkeyDown() const;

    void SetMaxLaserDistance(float newMaxLaserDistance);
    void ClearMaxLaserDistance();

    void Vibrate(HapticType type, float intensityModifier = 1);
    void AddExplosionVibration() { Vibrate(HapticType::Explosion, 1); }
    void StopVibrate();
    /// Once a frame, from the gamepad scheme.
    void UpdateVibrate();
    /// The feel of a press: the held object twitches and the controller vibrates.
    void AddInteractionPunch(engine::Vec3 pointOfContact, HapticType hapticType, float punchAmplitudeModifier = 1,
                             float punchDuration = 0.75f, float punchOscillationPeriod = 0.3f);
    /// A white flash over the whole view.
    void Flash();

    void SetCurrentDevice(engine::SharedDevice currentDevice);
    void SetCurrentSecondScreenDevices(Devices devices);
    /// Hands all devices to the in-game manual, or takes them back and restores the root and the selection.
    void SetManualMode(bool on, Selectable* root, Selectable* currentSelectable);
    void LogInputStatus() const;
    static void LogActiveDevice(DeviceTypeEnum deviceType);

private:
    void OnCreated() override;
    void OnDestroyed() override;
    void OnStep() override;

    void CreateSchemes();
    void CreateScheme(ControlType type, const engine::GameObject* schemeTemplate);
    template <class Action>
    void ForEachScheme(Action action) const;
    void Activate(AbstractControls* scheme);
    bool MaySwitchTo(ControlType type, bool firstSet) const;
    bool IsMotionSchemeActive() const { return IsActiveController(Scheme(ControlType::Motion)); }
    void OnDeviceAttached(const engine::SharedDevice& device);
    void OnDeviceDetached(const engine::SharedDevice& device);

    static inline ControlType currentControlType = ControlType::Gaze;

    engine::Ptr<Selectable> rootSelectable;
    std::map<ControlType, engine::Ptr<AbstractControls>> schemes;
    engine::Ptr<AbstractControls> currentControls;
    std::unique_ptr<AbstractHapticUtil> hapticUtil;
    bool isExclusivelyManualMode = false;
    bool isInteractionAllowed = false;
    bool hasEscapeSteppedBack = false;  ///< in this frame

    BOOST_DESCRIBE_CLASS(QvInputManager, (engine::Component),
                         (GamepadControlsTemplate, GazeControlsTemplate, MouseControlsTemplate, MotionControlsTemplate,
                          TouchControlsTemplate, SelectableManagerTemplate, InGameManualControlsTemplate,
                          FlashTemplate),
                         (), ())
};

}  // namespace game
