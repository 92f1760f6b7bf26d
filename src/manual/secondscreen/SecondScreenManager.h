#pragma once

#include "engine/scene/Component.h"
#include "manual/SecondScreenModeEnum.h"

namespace engine {
class Camera;
}

namespace game {

class MirroredDisplayOverlay;
class SecondScreenControls;
class SecondScreenInteractiveManual;
class SelectableManager;

/// Decides, for the whole run, what the monitor beside a headset shows to the others in the room.
class SecondScreenManager : public engine::Component {
public:
    /// None where there is no second screen.
    static inline engine::Ptr<SecondScreenManager> Instance;

    engine::Ptr<game::SelectableManager> SelectableManager;  ///< the experts' own
    engine::Ptr<game::SecondScreenControls> SecondScreenControls;
    engine::Ptr<game::MirroredDisplayOverlay> MirroredDisplayOverlay;
    engine::Ptr<engine::GameObject> StaticLogo;
    engine::Ptr<SecondScreenInteractiveManual> InteractiveManualSecondScreen;
    engine::Ptr<engine::Camera> SecondScreenOrthoCamera;

    /// The title is ready.
    bool IsInitialLoadComplete = false;

    SecondScreenModeEnum CurrentMode() const { return currentMode; }
    /// `Disabled` is final.
    void SwitchMode(SecondScreenModeEnum mode);
    /// Makes the manual ready for the next visitor.
    void OnRestartDemo();

private:
    void OnCreated() override;
    void OnStarted() override;

    SecondScreenModeEnum currentMode = SecondScreenModeEnum::Disabled;

    BOOST_DESCRIBE_CLASS(SecondScreenManager, (engine::Component),
                         (SelectableManager, SecondScreenControls, MirroredDisplayOverlay, StaticLogo,
                          InteractiveManualSecondScreen, SecondScreenOrthoCamera),
                         (), ())
};

}  // namespace game
