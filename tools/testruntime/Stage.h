#pragma once

#include <openxr/openxr.h>

#include <array>
#include <deque>
#include <map>
#include <optional>
#include <string>
#include <vector>

namespace testruntime {

/// What a test does to the runtime, and what the runtime has been given. All is in OpenXR's own terms: poses are in
/// its local space, whose z points backwards.
struct Stage {
    static constexpr int EYE_WIDTH = 160, EYE_HEIGHT = 180;
    static constexpr float HALF_EYE_DISTANCE = 0.032f, FLOOR = -1.5f;
    /// Left, right, up, down. The right eye's are these, mirrored.
    static constexpr XrFovf LEFT_EYE{-0.9f, 0.6f, 0.7f, -0.85f};

    struct Hand {
        bool IsOn = true;
        XrPosef Pose{{0, 0, 0, 1}, {0, -0.3f, -0.3f}};
        XrVector3f Velocity{}, AngularVelocity{};
        float Vibration = 0;
    };

    std::string Name = "Test runtime";
    std::string Profile = "/interaction_profiles/valve/index_controller";
    XrPosef Head{{0, 0, 0, 1}, {0, 0, 0}};
    /// Without it, the positions of head and eyes are not valid.
    bool SeesTheRoom = true;
    std::array<Hand, 2> Hands;
    /// By paths such as "/user/hand/left/input/trigger/value"; a stick has its ".../x" and ".../y".
    std::map<std::string, float> Inputs;
    /// The session enters these, as the game asks for events.
    std::deque<XrSessionState> NextStates;
    bool HasRecentered = false;
    bool ShouldRender = true;
    /// Its service dies when this many frames have ended.
    std::optional<int> DiesAfter;

    bool HasSession = false;
    int Frames = 0, FramesWithPicture = 0;
    /// The last picture of each eye: red, green, blue and alpha, from the bottom row up.
    std::array<std::vector<unsigned char>, 2> Pictures;
};

}  // namespace testruntime

/// For a test in the same process to look up. The environment's TEST_RUNTIME_DIES_AFTER sets `DiesAfter`, and with
/// TEST_RUNTIME_HAS_NO_HEADSET it finds none.
extern "C" testruntime::Stage* TestRuntimeStage();
