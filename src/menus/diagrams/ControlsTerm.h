#pragma once

#include "input/AbstractVRDevice.h"
#include "platform/AbstractPlatformUtil.h"

namespace game {

/// All that decides which buttons a player has.
struct ControlsSetup {
    ControlType Type;
    AbstractPlatformUtil::PlatformSubtypeEnum Subtype;
    bool IsVRMode;
    AbstractVRDevice::VRDeviceType DeviceType;

    static ControlsSetup Current();
};

/// Words that name a real button. Its object's text shows the term that ends in the name of the player's controls,
/// such as "Controls/selectMouse", and follows when they take up others.
class ControlsTerm : public engine::Component {
public:
    std::string Stem;

    /// The stem itself when no term has the ending.
    static std::string TermFor(const std::string& stem, const ControlsSetup& controls = ControlsSetup::Current());
    /// For other controls than the player's, until those change.
    void ShowFor(const ControlsSetup& controls);

private:
    void OnCreated() override;
    void Show() { ShowFor(ControlsSetup::Current()); }

    BOOST_DESCRIBE_CLASS(ControlsTerm, (engine::Component), (Stem), (), ())
};

}  // namespace game
