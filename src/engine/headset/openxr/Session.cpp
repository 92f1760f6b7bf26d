#include "engine/headset/openxr/Session.h"

#include <epoxy/glx.h>

#include <algorithm>

#define XR_USE_GRAPHICS_API_OPENGL
#define XR_USE_PLATFORM_XLIB
#include <openxr/openxr_platform.h>

namespace engine::xr {
namespace {

constexpr XrViewConfigurationType TWO_EYES = XR_VIEW_CONFIGURATION_TYPE_PRIMARY_STEREO;

XrGraphicsBindingOpenGLXlibKHR CurrentBinding() {
    XrGraphicsBindingOpenGLXlibKHR binding{.type = XR_TYPE_GRAPHICS_BINDING_OPENGL_XLIB_KHR,
                                           .xDisplay = glXGetCurrentDisplay(),
                                           .glxDrawable = glXGetCurrentDrawable(),
                                           .glxContext = glXGetCurrentContext()};
    if (!binding.glxContext) throw std::runtime_error("the window is not one of the X server");

    int configId = 0, screen = 0, count = 0, visualId = 0;
    glXQueryContext(binding.xDisplay, binding.glxContext, GLX_FBCONFIG_ID, &configId);
    glXQueryContext(binding.xDisplay, binding.glxContext, GLX_SCREEN, &screen);
    const int wanted[] = {GLX_FBCONFIG_ID, configId, 0};
    const std::unique_ptr<GLXFBConfig, Destroyer<XFree>> configs(
        glXChooseFBConfig(binding.xDisplay, screen, wanted, &count));
    if (count == 0) throw std::runtime_error("the window's pixel format is not known");
    binding.glxFBConfig = *configs;
    glXGetFBConfigAttrib(binding.xDisplay, *configs, GLX_VISUAL_ID, &visualId);
    binding.visualid = visualId;
    return binding;
}

}  // namespace

Session::Session(XrInstance instance, XrSystemId system, glm::ivec2 eyeSize)
    : context{glXGetCurrentDisplay(), glXGetCurrentContext(), glXGetCurrentDrawable()}, eyeSize(eyeSize) {
    Create(instance, system);
    localSpace = CreateSpace(XR_REFERENCE_SPACE_TYPE_LOCAL);
    headSpace = CreateSpace(XR_REFERENCE_SPACE_TYPE_VIEW);
    const auto spaces = Enumerate(XrReferenceSpaceType(),
                                  [this](auto... rest) { XR_CHECKED(xrEnumerateReferenceSpaces, Handle(), rest...); });
    if (std::ranges::count(spaces, XR_REFERENCE_SPACE_TYPE_STAGE) > 0)
        floorSpace = CreateSpace(XR_REFERENCE_SPACE_TYPE_STAGE);
    for (Swapchain& swapchain : swapchains) swapchain = CreateSwapchain();
    RestoreContext();
}

Session::~Session() {
    RestoreContext();
    glFinish();  // the card may still draw into the pictures that go with the session
    session.reset();
    RestoreContext();
}

void Session::Create(XrInstance instance, XrSystemId system) {
    // A runtime makes no session before it has been asked this. The answer changes nothing: the context is there.
    PFN_xrVoidFunction askRequirements = nullptr;
    XR_CHECKED(xrGetInstanceProcAddr, instance, "xrGetOpenGLGraphicsRequirementsKHR", &askRequirements);
    XrGraphicsRequirementsOpenGLKHR requirements{XR_TYPE_GRAPHICS_REQUIREMENTS_OPENGL_KHR};
    Check(reinterpret_cast<PFN_xrGetOpenGLGraphicsRequirementsKHR>(askRequirements)(instance, system, &requirements),
          "xrGetOpenGLGraphicsRequirementsKHR");

    const XrGraphicsBindingOpenGLXlibKHR binding = CurrentBinding();
    const XrSessionCreateInfo info{XR_TYPE_SESSION_CREATE_INFO, &binding, 0, system};
    XrSession created = XR_NULL_HANDLE;
    XR_CHECKED(xrCreateSession, instance, &info, &created);
    session.reset(created);
    RestoreContext();
}

XrSpace Session::CreateSpace(XrReferenceSpaceType type) const {
    const XrReferenceSpaceCreateInfo info{XR_TYPE_REFERENCE_SPACE_CREATE_INFO, nullptr, type, NO_OFFSET};
    XrSpace space = XR_NULL_HANDLE;
    XR_CHECKED(xrCreateReferenceSpace, Handle(), &info, &space);
    return space;
}

// Our shaders encode their colours themselves. Any other format would be taken for linear, and shown too bright.
Session::Swapchain Session::CreateSwapchain() const {
    const XrSwapchainCreateInfo info{
        .type = XR_TYPE_SWAPCHAIN_CREATE_INFO,
        .usageFlags = XR_SWAPCHAIN_USAGE_COLOR_ATTACHMENT_BIT | XR_SWAPCHAIN_USAGE_TRANSFER_DST_BIT,
        .format = GL_SRGB8_ALPHA8,
        .sampleCount = 1,
        .width = static_cast<std::uint32_t>(eyeSize.x),
        .height = static_cast<std::uint32_t>(eyeSize.y),
        .faceCount = 1,
        .arraySize = 1,
        .mipCount = 1};
    Swapchain swapchain;
    XR_CHECKED(xrCreateSwapchain, Handle(), &info, &swapchain.Handle);
    RestoreContext();
    const auto list = [&](std::uint32_t capacity, std::uint32_t* count, XrSwapchainImageOpenGLKHR* images) {
        XR_CHECKED(xrEnumerateSwapchainImages, swapchain.Handle, capacity, count,
                   reinterpret_cast<XrSwapchainImageBaseHeader*>(images));
    };
    for (const auto& image : Enumerate(XrSwapchainImageOpenGLKHR{XR_TYPE_SWAPCHAIN_IMAGE_OPENGL_KHR}, list))
        swapchain.Textures.push_back(image.image);
    return swapchain;
}

void Session::RestoreContext() const {
    if (glXGetCurrentContext() != context.Handle || glXGetCurrentDrawable() != context.Drawable)
        glXMakeCurrent(static_cast<::Display*>(context.Display), context.Drawable,
                       static_cast<GLXContext>(context.Handle));
}

void Session::Begin() {
    const XrSessionBeginInfo info{XR_TYPE_SESSION_BEGIN_INFO, nullptr, TWO_EYES};
    XR_CHECKED(xrBeginSession, Handle(), &info);
    isRunning = true;
}

void Session::End() {
    isRunning = isFrameOpen = false;
    XR_CHECKED(xrEndSession, Handle());
}

void Session::WaitForFrame() {
    XR_CHECKED(xrWaitFrame, Handle(), nullptr, &frame);
    XR_CHECKED(xrBeginFrame, Handle(), nullptr);
    isFrameOpen = true;
    RestoreContext();
}

bool Session::LocateHead(TrackedPose& head) const {
    XrSpaceLocation location{XR_TYPE_SPACE_LOCATION};
    XR_CHECKED(xrLocateSpace, headSpace, localSpace, DisplayTime(), &location);
    Update(head, location);
    return location.locationFlags & XR_SPACE_LOCATION_ORIENTATION_VALID_BIT;
}

void Session::LocateFloor(float& height) const {
    if (!floorSpace) return;
    XrSpaceLocation location{XR_TYPE_SPACE_LOCATION};
    XR_CHECKED(xrLocateSpace, floorSpace, localSpace, DisplayTime(), &location);
    if (location.locationFlags & XR_SPACE_LOCATION_POSITION_VALID_BIT) height = location.pose.position.y;
}

std::span<const HeadsetEye> Session::AcquireEyes(const TrackedPose& head) {
    if (!isFrameOpen || !frame.shouldRender) return {};
    const XrViewLocateInfo info{XR_TYPE_VIEW_LOCATE_INFO, nullptr, TWO_EYES, DisplayTime(), localSpace};
    XrViewState state{XR_TYPE_VIEW_STATE};
    std::uint32_t count = 0;
    views.fill({XR_TYPE_VIEW});
    XR_CHECKED(xrLocateViews, Handle(), &info, &state, views.size(), &count, views.data());
    if (!(state.viewStateFlags & XR_VIEW_STATE_ORIENTATION_VALID_BIT)) return {};

    for (std::size_t i = 0; i < eyes.size(); ++i) {
        std::uint32_t image = 0;
        const XrSwapchainImageWaitInfo wait{XR_TYPE_SWAPCHAIN_IMAGE_WAIT_INFO, nullptr, XR_INFINITE_DURATION};
        XR_CHECKED(xrAcquireSwapchainImage, swapchains[i].Handle, nullptr, &image);
        XR_CHECKED(xrWaitSwapchainImage, swapchains[i].Handle, &wait);
        TrackedPose fromHead = head.Inverse() * ToPose(views[i].pose);
        // A headset that has lost sight of the room still tells how it is turned, and its eyes stay in the head.
        if (!(state.viewStateFlags & XR_VIEW_STATE_POSITION_VALID_BIT)) fromHead.Position = eyes[i].FromHead.Position;
        const XrFovf& angles = views[i].fov;
        eyes[i] = {fromHead, glm::tan(Vec2(angles.angleLeft, angles.angleDown)),
                   glm::tan(Vec2(angles.angleRight, angles.angleUp)), eyeSize, swapchains[i].Textures.at(image)};
    }
    areEyesAcquired = true;
    RestoreContext();
    return eyes;
}

void Session::EndFrame() {
    if (!std::exchange(isFrameOpen, false)) return;
    const bool hasPicture = std::exchange(areEyesAcquired, false);
    std::array<XrCompositionLayerProjectionView, 2> pictures{};
    for (std::size_t i = 0; hasPicture && i < pictures.size(); ++i) {
        XR_CHECKED(xrReleaseSwapchainImage, swapchains[i].Handle, nullptr);
        RestoreContext();
        pictures[i] = {XR_TYPE_COMPOSITION_LAYER_PROJECTION_VIEW,
                       nullptr,
                       views[i].pose,
                       views[i].fov,
                       {swapchains[i].Handle, {{0, 0}, {eyeSize.x, eyeSize.y}}, 0}};
    }
    const XrCompositionLayerProjection layer{
        XR_TYPE_COMPOSITION_LAYER_PROJECTION, nullptr, 0, localSpace, pictures.size(), pictures.data()};
    const auto* header = reinterpret_cast<const XrCompositionLayerBaseHeader*>(&layer);
    const XrFrameEndInfo info{XR_TYPE_FRAME_END_INFO,           nullptr,    DisplayTime(),
                              XR_ENVIRONMENT_BLEND_MODE_OPAQUE, hasPicture, hasPicture ? &header : nullptr};
    XR_CHECKED(xrEndFrame, Handle(), &info);
    RestoreContext();
}

}  // namespace engine::xr
