#pragma once

#include <array>

#include "engine/headset/Controller.h"
#include "engine/headset/openxr/Calls.h"

namespace engine::xr {

/// The two controllers, as actions that the runtime binds to whatever the player holds.
class Actions {
public:
    /// Attaches them to the session, for good.
    Actions(XrInstance instance, XrSession session);

    /// A controller that is switched off, or in another program's use, is not connected.
    void Read(XrSpace space, XrTime time, std::array<ControllerState, 2>& hands) const;
    void Vibrate(Side side, float strength, float seconds) const;

private:
    void SuggestBindings() const;
    XrPath PathOf(const std::string& text) const;
    void ReadHand(int side, XrSpace space, XrTime time, ControllerState& hand) const;

    XrInstance instance;
    XrSession session;
    Owned<XrActionSet, xrDestroyActionSet> set;
    std::vector<XrAction> actions;
    std::array<XrPath, 2> handPaths;
    std::array<XrSpace, 2> handSpaces{};
};

}  // namespace engine::xr
