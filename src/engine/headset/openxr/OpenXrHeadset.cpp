#include "engine/headset/openxr/OpenXrHeadset.h"

#include <SDL_hints.h>
#include <fmt/format.h>

#include <optional>
#include <thread>

#include "engine/Application.h"
#include "engine/headset/openxr/Actions.h"
#include "engine/headset/openxr/Session.h"
#include "engine/log/Console.h"

namespace engine {
namespace xr {
namespace {

constexpr const char* OPENGL_EXTENSION = "XR_KHR_opengl_enable";
/// OpenXR does not tell it before the first frame, and it only sets the step of the physics.
constexpr float USUAL_HEADSET_RATE = 90;
/// The length of a frame while the runtime sets no pace.
constexpr std::chrono::milliseconds IDLE_FRAME{11};

const char* AdviceFor(XrResult result) {
    switch (result) {
        case XR_ERROR_RUNTIME_UNAVAILABLE: return "no OpenXR runtime is installed, or none is the active one";
        case XR_ERROR_EXTENSION_NOT_PRESENT: return "the OpenXR runtime cannot show OpenGL";
        case XR_ERROR_FORM_FACTOR_UNAVAILABLE:
        case XR_ERROR_FORM_FACTOR_UNSUPPORTED: return "the OpenXR runtime finds none; is it plugged in?";
        default: return "the OpenXR runtime does not answer; is it running?";
    }
}

class OpenXrHeadset : public Headset {
public:
    explicit OpenXrHeadset(const std::string& applicationName);

    void Vibrate(Side side, float strength, float seconds) override {
        if (HasFocus()) Attempt([&] { actions->Vibrate(side, strength, seconds); });
    }

    bool HasDisplay() const override { return true; }
    void OpenDisplay() override;
    std::span<const HeadsetEye> BeginFrame() override;
    void EndFrame() override {
        Attempt([this] { session->EndFrame(); });
    }
    void CloseDisplay() override {
        actions.reset();
        session.reset();
    }

private:
    void CreateInstance(const std::string& applicationName);
    void WaitForFrame() override;
    void Track(Tracking& values) override;
    void Handle(const XrEventDataBuffer& event);
    void Enter(XrSessionState newState);
    /// Does nothing without a living session. A failure ends the run.
    void Attempt(const std::function<void()>& calls);

    Owned<XrInstance, xrDestroyInstance> instance;
    XrSystemId system = XR_NULL_SYSTEM_ID;
    std::optional<Session> session;
    std::optional<Actions> actions;
    XrSessionState state = XR_SESSION_STATE_UNKNOWN;
    /// The runtime's origin may be anywhere in the room, so the first pose of a worn headset counts as a recentring.
    std::optional<XrTime> recenteredAt = 0;
};

OpenXrHeadset::OpenXrHeadset(const std::string& applicationName) {
    CreateInstance(applicationName);
    XrInstanceProperties runtime{XR_TYPE_INSTANCE_PROPERTIES};
    XR_CHECKED(xrGetInstanceProperties, instance.get(), &runtime);
    const XrSystemGetInfo wanted{XR_TYPE_SYSTEM_GET_INFO, nullptr, XR_FORM_FACTOR_HEAD_MOUNTED_DISPLAY};
    XR_CHECKED(xrGetSystem, instance.get(), &wanted, &system);

    const auto views = Enumerate(XrViewConfigurationView{XR_TYPE_VIEW_CONFIGURATION_VIEW}, [this](auto... rest) {
        XR_CHECKED(xrEnumerateViewConfigurationViews, instance.get(), system, XR_VIEW_CONFIGURATION_TYPE_PRIMARY_STEREO,
                   rest...);
    });
    info = {.Runtime = runtime.runtimeName,
            .RefreshRate = USUAL_HEADSET_RATE,
            .HasMonitor = true,
            .EyeSize = {views.at(0).recommendedImageRectWidth, views.at(0).recommendedImageRectHeight}};
    // The session needs the context of an X window, though some desktops tell every program to use Wayland.
    SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "x11", SDL_HINT_OVERRIDE);
}

void OpenXrHeadset::CreateInstance(const std::string& applicationName) {
    setenv("XR_LOADER_DEBUG", "none", /*overwrite=*/0);  // it would say a dozen lines where we say one
    XrInstanceCreateInfo wanted{.type = XR_TYPE_INSTANCE_CREATE_INFO,
                                .applicationInfo = {.apiVersion = XR_MAKE_VERSION(1, 0, 0)},
                                .enabledExtensionCount = 1,
                                .enabledExtensionNames = &OPENGL_EXTENSION};
    applicationName.copy(wanted.applicationInfo.applicationName, XR_MAX_APPLICATION_NAME_SIZE - 1);
    XrInstance created = XR_NULL_HANDLE;
    XR_CHECKED(xrCreateInstance, &wanted, &created);
    instance.reset(created);
}

void OpenXrHeadset::OpenDisplay() {
    try {
        session.emplace(instance.get(), system, ScaledEyeSize());
        actions.emplace(instance.get(), session->Handle());
    } catch (const std::runtime_error& error) {
        CloseDisplay();
        throw std::runtime_error(fmt::format("The headset cannot be used: {}", error.what()));
    }
}

void OpenXrHeadset::WaitForFrame() {
    Attempt([this] {
        for (XrEventDataBuffer event{XR_TYPE_EVENT_DATA_BUFFER};
             XR_CHECKED(xrPollEvent, instance.get(), &event) == XR_SUCCESS; event = {XR_TYPE_EVENT_DATA_BUFFER})
            Handle(event);
        if (session->IsRunning())
            session->WaitForFrame();
        else
            std::this_thread::sleep_for(IDLE_FRAME);
    });
}

void OpenXrHeadset::Handle(const XrEventDataBuffer& event) {
    if (event.type == XR_TYPE_EVENT_DATA_INSTANCE_LOSS_PENDING) Check(XR_ERROR_INSTANCE_LOST, "xrPollEvent");
    if (event.type == XR_TYPE_EVENT_DATA_SESSION_STATE_CHANGED)
        Enter(reinterpret_cast<const XrEventDataSessionStateChanged&>(event).state);
    if (event.type != XR_TYPE_EVENT_DATA_REFERENCE_SPACE_CHANGE_PENDING) return;
    const auto& change = reinterpret_cast<const XrEventDataReferenceSpaceChangePending&>(event);
    if (change.referenceSpaceType == XR_REFERENCE_SPACE_TYPE_LOCAL) recenteredAt = change.changeTime;
}

void OpenXrHeadset::Enter(XrSessionState newState) {
    state = newState;
    if (state == XR_SESSION_STATE_READY) session->Begin();
    if (state == XR_SESSION_STATE_STOPPING) session->End();
    if (state == XR_SESSION_STATE_EXITING) Application::Quit();
    if (state == XR_SESSION_STATE_LOSS_PENDING) Check(XR_ERROR_SESSION_LOST, "xrPollEvent");
}

void OpenXrHeadset::Track(Tracking& values) {
    values.HasFocus = session && state == XR_SESSION_STATE_FOCUSED;
    for (ControllerState& hand : values.Hands) hand.Release();
    Attempt([&] {
        if (!session->IsRunning()) return;
        const bool isHeadFound = session->LocateHead(values.Head);
        session->LocateFloor(values.FloorHeight);
        actions->Read(session->Space(), session->DisplayTime(), values.Hands);
        const bool isWorn = isHeadFound && state >= XR_SESSION_STATE_VISIBLE;
        values.WasRecentered = isWorn && recenteredAt && *recenteredAt <= session->DisplayTime();
        if (values.WasRecentered) recenteredAt.reset();
    });
}

std::span<const HeadsetEye> OpenXrHeadset::BeginFrame() {
    std::span<const HeadsetEye> eyes;
    Attempt([&] { eyes = session->AcquireEyes(Tracked().Head); });
    return eyes;
}

void OpenXrHeadset::Attempt(const std::function<void()>& calls) {
    if (!session || state == XR_SESSION_STATE_LOSS_PENDING) return;
    try {
        calls();
    } catch (const Failure& failure) {
        // The session is closed with the display, once all is saved: a broken runtime may crash over it.
        state = XR_SESSION_STATE_LOSS_PENDING;
        Console::Warning(fmt::format("The headset's runtime has gone away ({}).", failure.what()));
        Application::Quit(EXIT_FAILURE);
    }
}

}  // namespace
}  // namespace xr

std::unique_ptr<Headset> FindOpenXrHeadset(const std::string& applicationName) {
    try {
        return std::make_unique<xr::OpenXrHeadset>(applicationName);
    } catch (const xr::Failure& failure) {
        throw std::runtime_error(
            fmt::format("There is no headset: {} ({})", xr::AdviceFor(failure.Result), failure.what()));
    }
}

}  // namespace engine
