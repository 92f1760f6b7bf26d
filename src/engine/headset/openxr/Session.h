#pragma once

#include "engine/headset/Headset.h"
#include "engine/headset/openxr/Calls.h"

namespace engine::xr {

/// The runtime's hold on the window's OpenGL context: the spaces, the eyes' pictures, and the round of each frame.
/// It must end before that context does.
class Session {
public:
    Session(XrInstance instance, XrSystemId system, glm::ivec2 eyeSize);
    ~Session();

    XrSession Handle() const { return session.get(); }
    /// That in which everything is located.
    XrSpace Space() const { return localSpace; }
    /// When the frame that has begun will be seen.
    XrTime DisplayTime() const { return frame.predictedDisplayTime; }
    bool IsRunning() const { return isRunning; }

    void Begin();
    void End();

    // A frame of a running session, in its order.
    void WaitForFrame();
    /// Answers whether the head was found.
    bool LocateHead(TrackedPose& head) const;
    /// Left as it is by a runtime that knows no floor.
    void LocateFloor(float& height) const;
    /// Located anew, and told from the head as it was found earlier.
    std::span<const HeadsetEye> AcquireEyes(const TrackedPose& head);
    void EndFrame();

private:
    struct Swapchain {
        XrSwapchain Handle = XR_NULL_HANDLE;
        std::vector<unsigned> Textures;
    };
    /// GLX's names of our context, without its headers.
    struct Context {
        void *Display, *Handle;
        unsigned long Drawable;
    };

    void Create(XrInstance instance, XrSystemId system);
    XrSpace CreateSpace(XrReferenceSpaceType type) const;
    Swapchain CreateSwapchain() const;
    /// Some runtimes leave a context of their own current after their calls for frames and swapchains.
    void RestoreContext() const;

    Context context;
    glm::ivec2 eyeSize;
    Owned<XrSession, xrDestroySession> session;
    XrSpace localSpace = XR_NULL_HANDLE, headSpace = XR_NULL_HANDLE, floorSpace = XR_NULL_HANDLE;
    std::array<Swapchain, 2> swapchains;
    bool isRunning = false;

    XrFrameState frame{XR_TYPE_FRAME_STATE};
    bool isFrameOpen = false, areEyesAcquired = false;
    std::array<XrView, 2> views{};
    std::array<HeadsetEye, 2> eyes;
};

}  // namespace engine::xr
