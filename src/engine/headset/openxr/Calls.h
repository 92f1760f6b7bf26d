#pragma once

#include <openxr/openxr.h>

#include <memory>
#include <stdexcept>
#include <vector>

#include "engine/headset/TrackedPose.h"

// What all calls into OpenXR need.

namespace engine::xr {

class Failure : public std::runtime_error {
public:
    const XrResult Result;

    Failure(XrResult result, const char* call);
};

/// Throws a `Failure` for an error, and hands on every other result.
inline XrResult Check(XrResult result, const char* call) {
    if (XR_FAILED(result)) throw Failure(result, call);
    return result;
}
#define XR_CHECKED(function, ...) ::engine::xr::Check(function(__VA_ARGS__), #function)

template <auto DESTROY>
struct Destroyer {
    void operator()(auto* handle) const { DESTROY(handle); }
};
/// Owns a handle. Destroying one also destroys all that was made from it.
template <class Handle, auto DESTROY>
using Owned = std::unique_ptr<std::remove_pointer_t<Handle>, Destroyer<DESTROY>>;

/// Asks `list(capacity, &count, items)` first for the count, then for the items.
template <class Item>
std::vector<Item> Enumerate(const Item& blank, auto list) {
    std::uint32_t count = 0;
    list(0, &count, static_cast<Item*>(nullptr));
    std::vector<Item> items(count, blank);
    list(count, &count, items.data());
    return items;
}

inline constexpr XrPosef NO_OFFSET{{0, 0, 0, 1}, {0, 0, 0}};

// OpenXR's z points backwards, so its turns go the other way round too.
inline Vec3 ToVector(const XrVector3f& vector) {
    return {vector.x, vector.y, -vector.z};
}
inline Vec3 ToSpin(const XrVector3f& spin) {
    return {-spin.x, -spin.y, spin.z};
}
inline TrackedPose ToPose(const XrPosef& pose) {
    const XrQuaternionf& turn = pose.orientation;
    return {ToVector(pose.position), Quat(turn.w, -turn.x, -turn.y, turn.z)};
}

/// Takes over the parts of a location that are known. A controller out of sight still tells how it is turned.
inline void Update(TrackedPose& pose, const XrSpaceLocation& location) {
    const TrackedPose found = ToPose(location.pose);
    if (location.locationFlags & XR_SPACE_LOCATION_POSITION_VALID_BIT) pose.Position = found.Position;
    if (location.locationFlags & XR_SPACE_LOCATION_ORIENTATION_VALID_BIT) pose.Rotation = found.Rotation;
}

}  // namespace engine::xr
