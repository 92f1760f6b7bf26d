// An OpenXR runtime for the tests. It has only the calls that the game makes, and is as awkward as real ones are known
// to be: lopsided eyes, sRGB pictures only, and no context left current after its calls for frames and swapchains.

#include <epoxy/glx.h>

#include <algorithm>
#include <cstring>
#include <glm/gtc/quaternion.hpp>
#include <regex>
#include <utility>

#define XR_USE_GRAPHICS_API_OPENGL
#define XR_USE_PLATFORM_XLIB
#include <openxr/openxr_platform.h>

#include "Stage.h"

namespace {

using testruntime::Stage;

constexpr XrDuration FRAME = 11'111'111;
constexpr int IMAGES = 3;
const std::string HANDS[] = {"/user/hand/left", "/user/hand/right"};

/// What the controllers have besides a pose and a motor, after the hand's name.
const std::map<std::string, std::string> PARTS{
    {"khr/simple_controller", ".*/(select|menu)/click"},
    {"oculus/touch_controller",
     "left/input/(x|y|menu)/click|right/input/(a|b)/click|.*/((trigger|squeeze)/value|thumbstick(/click|/touch)?)"},
    {"valve/index_controller", ".*/((a|b)/click|(trigger|squeeze)/value|thumbstick(/click|/touch)?|trackpad(/touch)?)"},
    {"htc/vive_controller", ".*/((squeeze|menu)/click|trigger/(click|value)|trackpad(/click|/touch)?)"},
    {"microsoft/motion_controller",
     ".*/((squeeze|menu)/click|trigger/value|thumbstick(/click)?|trackpad(/click|/touch)?)"},
};

enum SpaceName : std::uintptr_t { LOCAL = 1, VIEW, FLOOR, LEFT_HAND, RIGHT_HAND };

struct Swapchain {
    std::array<GLuint, IMAGES> Textures;
    int Image = 0;
    bool IsAcquired = false;
};

Stage stage;
XrGraphicsBindingOpenGLXlibKHR binding;
XrSessionState state = XR_SESSION_STATE_UNKNOWN;
bool wasAskedForRequirements = false, isRunning = false, isFrameOpen = false;
std::vector<std::string> paths{""};
std::uintptr_t actionCount = 0;
std::map<std::string, std::vector<XrActionSuggestedBinding>> suggestions;
std::deque<Swapchain> swapchains;

template <class Handle>
Handle HandleOf(std::uintptr_t number) {
    return reinterpret_cast<Handle>(number);
}

bool IsDead() {
    return stage.DiesAfter && stage.Frames >= *stage.DiesAfter;
}

XrResult Alive(XrResult result = XR_SUCCESS) {
    return IsDead() ? XR_ERROR_SESSION_LOST : result;
}

template <class Item>
XrResult List(const std::vector<Item>& all, std::uint32_t capacity, std::uint32_t* count, Item* items) {
    *count = all.size();
    if (capacity == 0) return XR_SUCCESS;
    if (capacity < all.size()) return XR_ERROR_SIZE_INSUFFICIENT;
    std::ranges::copy(all, items);
    return XR_SUCCESS;
}

/// The game's context for the length of a call, and none after it.
struct BorrowedContext {
    BorrowedContext() { glXMakeCurrent(binding.xDisplay, binding.glxDrawable, binding.glxContext); }
    ~BorrowedContext() { glXMakeCurrent(binding.xDisplay, 0, nullptr); }
};

// The instance.

XrResult EnumerateInstanceExtensionProperties(const char*, std::uint32_t capacity, std::uint32_t* count,
                                              XrExtensionProperties* items) {
    const XrExtensionProperties openGl{XR_TYPE_EXTENSION_PROPERTIES, nullptr, XR_KHR_OPENGL_ENABLE_EXTENSION_NAME, 1};
    return List({openGl}, capacity, count, items);
}

XrResult CreateInstance(const XrInstanceCreateInfo*, XrInstance* instance) {
    if (const char* frames = std::getenv("TEST_RUNTIME_DIES_AFTER")) stage.DiesAfter = std::atoi(frames);
    *instance = HandleOf<XrInstance>(1);
    return IsDead() ? XR_ERROR_RUNTIME_FAILURE : XR_SUCCESS;
}

XrResult DestroyInstance(XrInstance) {
    return XR_SUCCESS;
}

XrResult GetInstanceProperties(XrInstance, XrInstanceProperties* properties) {
    std::strcpy(properties->runtimeName, stage.Name.c_str());
    return XR_SUCCESS;
}

XrResult GetSystem(XrInstance, const XrSystemGetInfo*, XrSystemId* system) {
    *system = 1;
    return std::getenv("TEST_RUNTIME_HAS_NO_HEADSET") ? XR_ERROR_FORM_FACTOR_UNAVAILABLE : XR_SUCCESS;
}

XrResult EnumerateViewConfigurationViews(XrInstance, XrSystemId, XrViewConfigurationType, std::uint32_t capacity,
                                         std::uint32_t* count, XrViewConfigurationView* items) {
    const XrViewConfigurationView eye{
        XR_TYPE_VIEW_CONFIGURATION_VIEW, nullptr, Stage::EYE_WIDTH, 4096, Stage::EYE_HEIGHT, 4096, 1, 1};
    return List({eye, eye}, capacity, count, items);
}

XrResult GetOpenGLGraphicsRequirementsKHR(XrInstance, XrSystemId, XrGraphicsRequirementsOpenGLKHR* requirements) {
    requirements->minApiVersionSupported = XR_MAKE_VERSION(3, 3, 0);
    requirements->maxApiVersionSupported = XR_MAKE_VERSION(4, 6, 0);
    wasAskedForRequirements = true;
    return XR_SUCCESS;
}

XrResult StringToPath(XrInstance, const char* text, XrPath* path) {
    *path = std::ranges::find(paths, text) - paths.begin();
    if (*path == paths.size()) paths.push_back(text);
    return XR_SUCCESS;
}

XrResult PollEvent(XrInstance, XrEventDataBuffer* event) {
    if (IsDead()) return XR_ERROR_INSTANCE_LOST;
    const auto session = HandleOf<XrSession>(1);
    if (std::exchange(stage.HasRecentered, false)) {
        new (event)
            XrEventDataReferenceSpaceChangePending{XR_TYPE_EVENT_DATA_REFERENCE_SPACE_CHANGE_PENDING, nullptr, session,
                                                   XR_REFERENCE_SPACE_TYPE_LOCAL, (stage.Frames + 1) * FRAME};
        return XR_SUCCESS;
    }
    if (stage.NextStates.empty()) return XR_EVENT_UNAVAILABLE;
    state = stage.NextStates.front();
    stage.NextStates.pop_front();
    new (event) XrEventDataSessionStateChanged{XR_TYPE_EVENT_DATA_SESSION_STATE_CHANGED, nullptr, session, state};
    return XR_SUCCESS;
}

// The session and its spaces.

XrResult CreateSession(XrInstance, const XrSessionCreateInfo* info, XrSession* session) {
    if (!wasAskedForRequirements) return XR_ERROR_GRAPHICS_REQUIREMENTS_CALL_MISSING;
    binding = *static_cast<const XrGraphicsBindingOpenGLXlibKHR*>(info->next);
    if (!binding.xDisplay || !binding.glxFBConfig || !binding.glxContext) return XR_ERROR_GRAPHICS_DEVICE_INVALID;
    stage.NextStates = {XR_SESSION_STATE_IDLE, XR_SESSION_STATE_READY};
    *session = HandleOf<XrSession>(1);
    stage.HasSession = true;
    return XR_SUCCESS;
}

XrResult DestroySession(XrSession) {
    const BorrowedContext context;  // which must still be there
    for (const Swapchain& swapchain : std::exchange(swapchains, {}))
        glDeleteTextures(IMAGES, swapchain.Textures.data());
    stage.HasSession = false;
    return XR_SUCCESS;
}

XrResult BeginSession(XrSession, const XrSessionBeginInfo*) {
    if (state != XR_SESSION_STATE_READY) return XR_ERROR_SESSION_NOT_READY;
    stage.NextStates = {XR_SESSION_STATE_SYNCHRONIZED, XR_SESSION_STATE_VISIBLE, XR_SESSION_STATE_FOCUSED};
    isRunning = true;
    return Alive();
}

XrResult EndSession(XrSession) {
    if (state != XR_SESSION_STATE_STOPPING) return XR_ERROR_SESSION_NOT_STOPPING;
    stage.NextStates = {XR_SESSION_STATE_IDLE, XR_SESSION_STATE_EXITING};
    isRunning = false;
    return Alive();
}

XrResult EnumerateReferenceSpaces(XrSession, std::uint32_t capacity, std::uint32_t* count,
                                  XrReferenceSpaceType* items) {
    return List({XR_REFERENCE_SPACE_TYPE_VIEW, XR_REFERENCE_SPACE_TYPE_LOCAL, XR_REFERENCE_SPACE_TYPE_STAGE}, capacity,
                count, items);
}

XrResult CreateReferenceSpace(XrSession, const XrReferenceSpaceCreateInfo* info, XrSpace* space) {
    const XrReferenceSpaceType type = info->referenceSpaceType;
    *space = HandleOf<XrSpace>(type == XR_REFERENCE_SPACE_TYPE_VIEW    ? VIEW
                               : type == XR_REFERENCE_SPACE_TYPE_STAGE ? FLOOR
                                                                       : LOCAL);
    return Alive();
}

int SideOf(XrPath hand) {
    return paths.at(hand) == HANDS[1];
}

XrResult CreateActionSpace(XrSession, const XrActionSpaceCreateInfo* info, XrSpace* space) {
    *space = HandleOf<XrSpace>(LEFT_HAND + SideOf(info->subactionPath));
    return Alive();
}

XrResult LocateSpace(XrSpace space, XrSpace base, XrTime time, XrSpaceLocation* location) {
    if (base != HandleOf<XrSpace>(LOCAL)) return XR_ERROR_FEATURE_UNSUPPORTED;
    if (time <= 0) return XR_ERROR_TIME_INVALID;
    const auto name = reinterpret_cast<std::uintptr_t>(space);
    location->locationFlags = XR_SPACE_LOCATION_ORIENTATION_VALID_BIT | XR_SPACE_LOCATION_POSITION_VALID_BIT;
    location->pose = name == VIEW ? stage.Head : XrPosef{{0, 0, 0, 1}, {0.4f, Stage::FLOOR, 0.7f}};
    if (!stage.SeesTheRoom) location->locationFlags = XR_SPACE_LOCATION_ORIENTATION_VALID_BIT;
    if (name < LEFT_HAND) return Alive();

    const Stage::Hand& hand = stage.Hands[name - LEFT_HAND];
    location->pose = hand.Pose;
    if (!hand.IsOn) location->locationFlags = 0;
    if (auto* motion = static_cast<XrSpaceVelocity*>(location->next))
        *motion = {motion->type, nullptr, XR_SPACE_VELOCITY_LINEAR_VALID_BIT | XR_SPACE_VELOCITY_ANGULAR_VALID_BIT,
                   hand.Velocity, hand.AngularVelocity};
    return Alive();
}

XrResult LocateViews(XrSession, const XrViewLocateInfo*, XrViewState* viewState, std::uint32_t capacity,
                     std::uint32_t* count, XrView* items) {
    viewState->viewStateFlags = XR_VIEW_STATE_ORIENTATION_VALID_BIT;
    if (stage.SeesTheRoom) viewState->viewStateFlags |= XR_VIEW_STATE_POSITION_VALID_BIT;
    const auto [turn, head] = stage.Head;
    const glm::vec3 right = glm::quat(turn.w, turn.x, turn.y, turn.z) * glm::vec3(Stage::HALF_EYE_DISTANCE, 0, 0);
    const XrFovf left = Stage::LEFT_EYE, mirrored{-left.angleRight, -left.angleLeft, left.angleUp, left.angleDown};
    const std::vector<XrView> views{
        {XR_TYPE_VIEW, nullptr, {turn, {head.x - right.x, head.y - right.y, head.z - right.z}}, left},
        {XR_TYPE_VIEW, nullptr, {turn, {head.x + right.x, head.y + right.y, head.z + right.z}}, mirrored}};
    return Alive(List(views, capacity, count, items));
}

// Pictures and frames.

Swapchain& SwapchainOf(XrSwapchain handle) {
    return *reinterpret_cast<Swapchain*>(handle);
}

XrResult CreateSwapchain(XrSession, const XrSwapchainCreateInfo* info, XrSwapchain* handle) {
    if (info->format != GL_SRGB8_ALPHA8 || info->sampleCount != 1) return XR_ERROR_SWAPCHAIN_FORMAT_UNSUPPORTED;
    const BorrowedContext context;
    Swapchain& swapchain = swapchains.emplace_back();
    glGenTextures(IMAGES, swapchain.Textures.data());
    for (const GLuint texture : swapchain.Textures) {
        glBindTexture(GL_TEXTURE_2D, texture);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_SRGB8_ALPHA8, info->width, info->height, 0, GL_RGBA, GL_UNSIGNED_BYTE,
                     nullptr);
    }
    *handle = reinterpret_cast<XrSwapchain>(&swapchain);
    return Alive();
}

XrResult EnumerateSwapchainImages(XrSwapchain handle, std::uint32_t capacity, std::uint32_t* count,
                                  XrSwapchainImageBaseHeader* items) {
    std::vector<XrSwapchainImageOpenGLKHR> images;
    for (const GLuint texture : SwapchainOf(handle).Textures)
        images.push_back({XR_TYPE_SWAPCHAIN_IMAGE_OPENGL_KHR, nullptr, texture});
    return List(images, capacity, count, reinterpret_cast<XrSwapchainImageOpenGLKHR*>(items));
}

XrResult AcquireSwapchainImage(XrSwapchain handle, const XrSwapchainImageAcquireInfo*, std::uint32_t* image) {
    const BorrowedContext context;
    Swapchain& swapchain = SwapchainOf(handle);
    if (std::exchange(swapchain.IsAcquired, true)) return XR_ERROR_CALL_ORDER_INVALID;
    *image = swapchain.Image = (swapchain.Image + 1) % IMAGES;
    return Alive();
}

XrResult WaitSwapchainImage(XrSwapchain handle, const XrSwapchainImageWaitInfo*) {
    return Alive(SwapchainOf(handle).IsAcquired ? XR_SUCCESS : XR_ERROR_CALL_ORDER_INVALID);
}

XrResult ReleaseSwapchainImage(XrSwapchain handle, const XrSwapchainImageReleaseInfo*) {
    const BorrowedContext context;
    return Alive(std::exchange(SwapchainOf(handle).IsAcquired, false) ? XR_SUCCESS : XR_ERROR_CALL_ORDER_INVALID);
}

XrResult WaitFrame(XrSession, const XrFrameWaitInfo*, XrFrameState* frame) {
    if (!isRunning) return XR_ERROR_SESSION_NOT_RUNNING;
    frame->predictedDisplayTime = (stage.Frames + 1) * FRAME;
    frame->predictedDisplayPeriod = FRAME;
    frame->shouldRender = stage.ShouldRender && state >= XR_SESSION_STATE_VISIBLE;
    return Alive();
}

XrResult BeginFrame(XrSession, const XrFrameBeginInfo*) {
    const BorrowedContext context;
    return Alive(std::exchange(isFrameOpen, true) ? XR_FRAME_DISCARDED : XR_SUCCESS);
}

void KeepPicture(const Swapchain& swapchain, std::vector<unsigned char>& picture) {
    GLint before = 0;
    glGetIntegerv(GL_TEXTURE_BINDING_2D, &before);
    picture.resize(Stage::EYE_WIDTH * Stage::EYE_HEIGHT * 4);
    glBindTexture(GL_TEXTURE_2D, swapchain.Textures[swapchain.Image]);
    glGetTexImage(GL_TEXTURE_2D, 0, GL_RGBA, GL_UNSIGNED_BYTE, picture.data());
    glBindTexture(GL_TEXTURE_2D, before);
}

XrResult EndFrame(XrSession, const XrFrameEndInfo* info) {
    if (IsDead()) return XR_ERROR_SESSION_LOST;
    if (!std::exchange(isFrameOpen, false)) return XR_ERROR_CALL_ORDER_INVALID;
    const BorrowedContext context;
    ++stage.Frames;
    if (info->layerCount == 0) return XR_SUCCESS;
    const auto& layer = *reinterpret_cast<const XrCompositionLayerProjection*>(info->layers[0]);
    if (layer.viewCount != 2) return XR_ERROR_VALIDATION_FAILURE;
    for (const int eye : {0, 1}) {
        const Swapchain& swapchain = SwapchainOf(layer.views[eye].subImage.swapchain);
        if (swapchain.IsAcquired) return XR_ERROR_LAYER_INVALID;
        KeepPicture(swapchain, stage.Pictures[eye]);
    }
    ++stage.FramesWithPicture;
    return XR_SUCCESS;
}

// The controllers.

XrResult CreateActionSet(XrInstance, const XrActionSetCreateInfo*, XrActionSet* set) {
    *set = HandleOf<XrActionSet>(1);
    return XR_SUCCESS;
}

XrResult DestroyActionSet(XrActionSet) {
    return XR_SUCCESS;
}

XrResult CreateAction(XrActionSet, const XrActionCreateInfo*, XrAction* action) {
    *action = HandleOf<XrAction>(++actionCount);
    return XR_SUCCESS;
}

XrResult SuggestInteractionProfileBindings(XrInstance, const XrInteractionProfileSuggestedBinding* suggestion) {
    const std::string& profile = paths.at(suggestion->interactionProfile);
    const std::regex known("/user/hand/(.*/input/aim/pose|.*/output/haptic|" +
                           PARTS.at(profile.substr(std::strlen("/interaction_profiles/"))) + ")");
    const std::vector bindings(suggestion->suggestedBindings,
                               suggestion->suggestedBindings + suggestion->countSuggestedBindings);
    for (const XrActionSuggestedBinding& one : bindings)
        if (!std::regex_match(paths.at(one.binding), known)) return XR_ERROR_PATH_UNSUPPORTED;
    suggestions[profile] = bindings;
    return XR_SUCCESS;
}

XrResult AttachSessionActionSets(XrSession, const XrSessionActionSetsAttachInfo*) {
    return Alive();
}

XrResult SyncActions(XrSession, const XrActionsSyncInfo*) {
    return Alive(state == XR_SESSION_STATE_FOCUSED ? XR_SUCCESS : XR_SESSION_NOT_FOCUSED);
}

/// The greatest of the inputs that are bound to it; none while it is not active.
std::optional<float> ValueOf(const XrActionStateGetInfo& info, const char* axis = "") {
    const int side = SideOf(info.subactionPath);
    std::optional<float> value;
    if (state != XR_SESSION_STATE_FOCUSED || !stage.Hands[side].IsOn) return value;
    for (const auto& [action, path] : suggestions[stage.Profile])
        if (action == info.action && paths[path].starts_with(HANDS[side]))
            value = std::max(value, std::optional(stage.Inputs[paths[path] + axis]));
    return value;
}

XrResult GetActionStatePose(XrSession, const XrActionStateGetInfo* info, XrActionStatePose* pose) {
    pose->isActive = ValueOf(*info).has_value();
    return Alive();
}

XrResult GetActionStateFloat(XrSession, const XrActionStateGetInfo* info, XrActionStateFloat* amount) {
    amount->currentState = ValueOf(*info).value_or(0);
    return Alive();
}

XrResult GetActionStateBoolean(XrSession, const XrActionStateGetInfo* info, XrActionStateBoolean* press) {
    press->currentState = ValueOf(*info) > 0.5f;
    return Alive();
}

XrResult GetActionStateVector2f(XrSession, const XrActionStateGetInfo* info, XrActionStateVector2f* pad) {
    pad->currentState = {ValueOf(*info, "/x").value_or(0), ValueOf(*info, "/y").value_or(0)};
    return Alive();
}

/// A motor that fails must not end a round.
XrResult ApplyHapticFeedback(XrSession, const XrHapticActionInfo* info, const XrHapticBaseHeader* feedback) {
    stage.Hands[SideOf(info->subactionPath)].Vibration =
        reinterpret_cast<const XrHapticVibration*>(feedback)->amplitude;
    return XR_ERROR_RUNTIME_FAILURE;
}

XrResult StopHapticFeedback(XrSession, const XrHapticActionInfo* info) {
    stage.Hands[SideOf(info->subactionPath)].Vibration = 0;
    return XR_ERROR_RUNTIME_FAILURE;
}

XrResult GetInstanceProcAddr(XrInstance, const char* name, PFN_xrVoidFunction* function) {
#define CALL(name) {"xr" #name, reinterpret_cast<PFN_xrVoidFunction>(PFN_xr##name{name})}
    // clang-format off
    static const std::map<std::string, PFN_xrVoidFunction> CALLS{
        CALL(GetInstanceProcAddr), CALL(EnumerateInstanceExtensionProperties), CALL(CreateInstance),
        CALL(DestroyInstance), CALL(GetInstanceProperties), CALL(GetSystem), CALL(EnumerateViewConfigurationViews),
        CALL(GetOpenGLGraphicsRequirementsKHR), CALL(StringToPath), CALL(PollEvent), CALL(CreateSession),
        CALL(DestroySession), CALL(BeginSession), CALL(EndSession), CALL(EnumerateReferenceSpaces),
        CALL(CreateReferenceSpace), CALL(CreateActionSpace), CALL(LocateSpace), CALL(LocateViews),
        CALL(CreateSwapchain), CALL(EnumerateSwapchainImages), CALL(AcquireSwapchainImage), CALL(WaitSwapchainImage),
        CALL(ReleaseSwapchainImage), CALL(WaitFrame), CALL(BeginFrame), CALL(EndFrame), CALL(CreateActionSet),
        CALL(DestroyActionSet), CALL(CreateAction), CALL(SuggestInteractionProfileBindings),
        CALL(AttachSessionActionSets), CALL(SyncActions), CALL(GetActionStatePose), CALL(GetActionStateFloat),
        CALL(GetActionStateBoolean), CALL(GetActionStateVector2f), CALL(ApplyHapticFeedback), CALL(StopHapticFeedback)};
    // clang-format on
    const auto found = CALLS.find(name);
    *function = found == CALLS.end() ? nullptr : found->second;
    return *function ? XR_SUCCESS : XR_ERROR_FUNCTION_UNSUPPORTED;
}

/// What the loader asks a runtime to fill in. Its headers of this version do not declare it.
struct RuntimeRequest {
    std::uint32_t Type, Version;
    std::size_t Size;
    std::uint32_t InterfaceVersion;
    XrVersion ApiVersion;
    PFN_xrGetInstanceProcAddr Lookup;
};

}  // namespace

extern "C" XrResult xrNegotiateLoaderRuntimeInterface(const void* /*loaderInfo*/, void* answer) {
    auto& request = *static_cast<RuntimeRequest*>(answer);
    request.InterfaceVersion = 1;
    request.ApiVersion = XR_MAKE_VERSION(1, 0, 0);
    request.Lookup = GetInstanceProcAddr;
    return XR_SUCCESS;
}

extern "C" Stage* TestRuntimeStage() {
    return &stage;
}
