#include "engine/headset/openxr/Actions.h"

#include <fmt/format.h>

#include <cstdio>

namespace engine::xr {
namespace {

enum Action { AIM, TRIGGER, GRIP, ONE, TWO, MENU, PAD, PAD_CLICK, PAD_TOUCH, VIBRATION };

struct ActionKind {
    const char* Name;
    const char* Title;  ///< in the runtime's own page of bindings
    XrActionType Type;
};

/// In the order of `Action`.
constexpr ActionKind ACTION_KINDS[] = {
    {"aim", "Hand", XR_ACTION_TYPE_POSE_INPUT},
    {"trigger", "Interact", XR_ACTION_TYPE_FLOAT_INPUT},
    {"grip", "Grab", XR_ACTION_TYPE_FLOAT_INPUT},
    {"one", "First button", XR_ACTION_TYPE_BOOLEAN_INPUT},
    {"two", "Second button", XR_ACTION_TYPE_BOOLEAN_INPUT},
    {"menu", "Menu", XR_ACTION_TYPE_BOOLEAN_INPUT},
    {"pad", "Stick or touchpad", XR_ACTION_TYPE_VECTOR2F_INPUT},
    {"pad_click", "Stick or touchpad pressed", XR_ACTION_TYPE_BOOLEAN_INPUT},
    {"pad_touch", "Stick or touchpad touched", XR_ACTION_TYPE_BOOLEAN_INPUT},
    {"vibration", "Vibration", XR_ACTION_TYPE_VIBRATION_OUTPUT},
};

constexpr std::pair<Action, ControllerButton> BUTTON_ACTIONS[] = {{ONE, ControllerButton::One},
                                                                  {TWO, ControllerButton::Two},
                                                                  {MENU, ControllerButton::Menu},
                                                                  {PAD_CLICK, ControllerButton::PadClick},
                                                                  {PAD_TOUCH, ControllerButton::PadTouch}};

constexpr const char* HAND_NAMES[] = {"/user/hand/left", "/user/hand/right"};

struct Binding {
    Action To;
    const char* Left;
    const char* Right = Left;  ///< none where that hand lacks it
};

struct Profile {
    const char* Name;
    std::vector<Binding> Inputs;
};

// clang-format off
const Profile PROFILES[] = {
    // Its one button has to grab as well.
    {"khr/simple_controller", {{TRIGGER, "select/click"}, {GRIP, "select/click"}, {MENU, "menu/click"}}},
    // Some runtimes keep its menu button for themselves, so the upper buttons call the menu too.
    {"oculus/touch_controller",
     {{TRIGGER, "trigger/value"}, {GRIP, "squeeze/value"}, {ONE, "x/click", "a/click"}, {TWO, "y/click", "b/click"},
      {MENU, "menu/click", nullptr}, {MENU, "y/click", "b/click"},
      {PAD, "thumbstick"}, {PAD_CLICK, "thumbstick/click"}, {PAD_TOUCH, "thumbstick/touch"}}},
    {"valve/index_controller",
     {{TRIGGER, "trigger/value"}, {GRIP, "squeeze/value"}, {ONE, "a/click"}, {TWO, "b/click"}, {MENU, "b/click"},
      {PAD, "thumbstick"}, {PAD_CLICK, "thumbstick/click"}, {PAD_TOUCH, "thumbstick/touch"}}},
    {"htc/vive_controller",
     {{TRIGGER, "trigger/value"}, {GRIP, "squeeze/click"}, {MENU, "menu/click"},
      {PAD, "trackpad"}, {PAD_CLICK, "trackpad/click"}, {PAD_TOUCH, "trackpad/touch"}}},
    {"microsoft/motion_controller",
     {{TRIGGER, "trigger/value"}, {GRIP, "squeeze/click"}, {MENU, "menu/click"},
      {PAD, "trackpad"}, {PAD_CLICK, "trackpad/click"}, {PAD_TOUCH, "trackpad/touch"}}},
};
// clang-format on

template <std::size_t SIZE>
void CopyName(char (&field)[SIZE], const char* name) {
    std::snprintf(field, SIZE, "%s", name);
}

}  // namespace

Actions::Actions(XrInstance instance, XrSession session)
    : instance(instance), session(session), handPaths{PathOf(HAND_NAMES[0]), PathOf(HAND_NAMES[1])} {
    XrActionSetCreateInfo setInfo{XR_TYPE_ACTION_SET_CREATE_INFO};
    CopyName(setInfo.actionSetName, "hands");
    CopyName(setInfo.localizedActionSetName, "Hands");
    XrActionSet created = XR_NULL_HANDLE;
    XR_CHECKED(xrCreateActionSet, instance, &setInfo, &created);
    set.reset(created);

    for (const ActionKind& kind : ACTION_KINDS) {
        XrActionCreateInfo info{.type = XR_TYPE_ACTION_CREATE_INFO,
                                .actionType = kind.Type,
                                .countSubactionPaths = 2,
                                .subactionPaths = handPaths.data()};
        CopyName(info.actionName, kind.Name);
        CopyName(info.localizedActionName, kind.Title);
        XR_CHECKED(xrCreateAction, created, &info, &actions.emplace_back());
    }
    SuggestBindings();

    for (const int side : {0, 1}) {
        const XrActionSpaceCreateInfo info{XR_TYPE_ACTION_SPACE_CREATE_INFO, nullptr, actions[AIM], handPaths[side],
                                           NO_OFFSET};
        XR_CHECKED(xrCreateActionSpace, session, &info, &handSpaces[side]);
    }
    const XrSessionActionSetsAttachInfo attachment{XR_TYPE_SESSION_ACTION_SETS_ATTACH_INFO, nullptr, 1, &created};
    XR_CHECKED(xrAttachSessionActionSets, session, &attachment);
}

void Actions::SuggestBindings() const {
    for (const Profile& profile : PROFILES) {
        std::vector<XrActionSuggestedBinding> bindings;
        for (const int side : {0, 1}) {
            const auto bind = [&](Action action, const char* way, const char* part) {
                if (!part) return;
                bindings.push_back({actions[action], PathOf(fmt::format("{}/{}/{}", HAND_NAMES[side], way, part))});
            };
            bind(AIM, "input", "aim/pose");
            bind(VIBRATION, "output", "haptic");
            for (const Binding& input : profile.Inputs) bind(input.To, "input", side == 0 ? input.Left : input.Right);
        }
        const XrInteractionProfileSuggestedBinding suggestion{
            XR_TYPE_INTERACTION_PROFILE_SUGGESTED_BINDING, nullptr,
            PathOf(fmt::format("/interaction_profiles/{}", profile.Name)), static_cast<std::uint32_t>(bindings.size()),
            bindings.data()};
        // A runtime that does not know one maker's controllers can still be played with another's.
        const XrResult result = xrSuggestInteractionProfileBindings(instance, &suggestion);
        if (result != XR_ERROR_PATH_UNSUPPORTED) Check(result, "xrSuggestInteractionProfileBindings");
    }
}

XrPath Actions::PathOf(const std::string& text) const {
    XrPath path = XR_NULL_PATH;
    XR_CHECKED(xrStringToPath, instance, text.c_str(), &path);
    return path;
}

void Actions::Read(XrSpace space, XrTime time, std::array<ControllerState, 2>& hands) const {
    const XrActiveActionSet active{set.get(), XR_NULL_PATH};
    const XrActionsSyncInfo sync{XR_TYPE_ACTIONS_SYNC_INFO, nullptr, 1, &active};
    XR_CHECKED(xrSyncActions, session, &sync);
    for (const int side : {0, 1}) ReadHand(side, space, time, hands[side]);
}

void Actions::ReadHand(int side, XrSpace space, XrTime time, ControllerState& hand) const {
    const auto read = [&]<class State>(Action action, State state, auto get) {
        const XrActionStateGetInfo info{XR_TYPE_ACTION_STATE_GET_INFO, nullptr, actions[action], handPaths[side]};
        Check(get(session, &info, &state), "reading a controller");
        return state;
    };
    hand.Release();
    hand.IsConnected = read(AIM, XrActionStatePose{XR_TYPE_ACTION_STATE_POSE}, xrGetActionStatePose).isActive;
    if (!hand.IsConnected) return;

    const XrActionStateFloat amount{XR_TYPE_ACTION_STATE_FLOAT};
    hand.Trigger = read(TRIGGER, amount, xrGetActionStateFloat).currentState;
    hand.Grip = read(GRIP, amount, xrGetActionStateFloat).currentState;
    const XrActionStateVector2f pad{XR_TYPE_ACTION_STATE_VECTOR2F};
    const auto [x, y] = read(PAD, pad, xrGetActionStateVector2f).currentState;
    hand.Pad = {x, y};
    const XrActionStateBoolean press{XR_TYPE_ACTION_STATE_BOOLEAN};
    for (const auto& [action, button] : BUTTON_ACTIONS)
        hand.Set(button, read(action, press, xrGetActionStateBoolean).currentState);

    XrSpaceVelocity motion{XR_TYPE_SPACE_VELOCITY};
    XrSpaceLocation location{XR_TYPE_SPACE_LOCATION, &motion};
    XR_CHECKED(xrLocateSpace, handSpaces[side], space, time, &location);
    Update(hand.Pose, location);
    if (motion.velocityFlags & XR_SPACE_VELOCITY_LINEAR_VALID_BIT) hand.Velocity = ToVector(motion.linearVelocity);
    if (motion.velocityFlags & XR_SPACE_VELOCITY_ANGULAR_VALID_BIT)
        hand.AngularVelocity = ToSpin(motion.angularVelocity);
}

/// Unchecked, since a hand that feels nothing must not end the round.
void Actions::Vibrate(Side side, float strength, float seconds) const {
    const XrHapticActionInfo info{XR_TYPE_HAPTIC_ACTION_INFO, nullptr, actions[VIBRATION],
                                  handPaths[static_cast<int>(side)]};
    if (strength <= 0 || seconds <= 0) {
        xrStopHapticFeedback(session, &info);
        return;
    }
    const XrHapticVibration vibration{XR_TYPE_HAPTIC_VIBRATION, nullptr, static_cast<XrDuration>(seconds * 1e9),
                                      XR_FREQUENCY_UNSPECIFIED, Clamp01(strength)};
    xrApplyHapticFeedback(session, &info, reinterpret_cast<const XrHapticBaseHeader*>(&vibration));
}

}  // namespace engine::xr
