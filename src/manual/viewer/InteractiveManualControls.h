#pragma once

#include <map>

#include "engine/scene/Component.h"
#include "input/gamepad/InteractiveManualActions.h"
#include "input/gamepad/StickPush.h"
#include "manual/viewer/ManualPointer.h"

namespace game {

class InteractiveManual;
class SelectableManager;

/// Turns the gamepads that it is given, the keyboard and the mouse into the operations of one page viewer. Each pad has
/// actions of its own, and the keyboard has one set beside them, so a key acts once however many pads there are.
/// Its owner enables it for as long as the viewer is to listen.
class InteractiveManualControls : public engine::Component {
public:
    float ZoomScaleFactor = 2;  ///< per second, at full trigger
    float ZoomThreshold = 0.2f;
    float PanScaleFactor = 1.5f;  ///< pages a second, at full stick

    /// The same as the viewer's; its owner sets it.
    engine::Ptr<game::SelectableManager> SelectableManager;

    void SetInteractiveManual(InteractiveManual& viewer);
    /// The press that assigns the very first device does not act in the viewer.
    void ReplaceWithNewDevices(const std::vector<engine::SharedDevice>& newDevices);
    /// False when it is assigned already.
    bool AddDevice(const engine::SharedDevice& device);
    void RemoveDevice(const engine::SharedDevice& device) { devices.erase(device); }
    void RemoveAllDevices() { devices.clear(); }

private:
    struct DeviceActionsAndData {
        InteractiveManualActions Actions;
        StickPush Push;
    };

    void OnCreated() override;
    void OnEnabled() override;
    void OnStep() override;

    engine::Task WaitAfterDeviceChange();
    void NoteDeviceInUse() const;
    void Read(DeviceActionsAndData& device);
    void ReadPages(const InteractiveManualActions& actions) const;
    void ReadPan(const InteractiveManualActions& actions) const;
    /// Out of the help, the pages or the viewer, whichever is uppermost.
    void GoBack();

    engine::Ptr<InteractiveManual> manual;
    std::map<engine::SharedDevice, DeviceActionsAndData> devices;
    DeviceActionsAndData keyboard;
    ManualPointer pointer;
    bool firstDeviceAssigned = false;
    bool waitAfterFirstDevice = false;
    bool hasExited = false;  ///< in this frame

    BOOST_DESCRIBE_CLASS(InteractiveManualControls, (engine::Component),
                         (ZoomScaleFactor, ZoomThreshold, PanScaleFactor), (), ())
};

}  // namespace game
