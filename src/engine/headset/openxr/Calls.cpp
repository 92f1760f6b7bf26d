#include "engine/headset/openxr/Calls.h"

#include <fmt/format.h>
#include <openxr/openxr_reflection.h>

namespace engine::xr {
namespace {

/// The runtime's own function for this needs an instance, which a failure may not have.
std::string NameOfResult(XrResult result) {
#define NAME_IF_EQUAL(name, value) \
    if (result == name) return #name;
    XR_LIST_ENUM_XrResult(NAME_IF_EQUAL)
#undef NAME_IF_EQUAL
        return std::to_string(result);
}

}  // namespace

Failure::Failure(XrResult result, const char* call)
    : std::runtime_error(fmt::format("{} gave {}", call, NameOfResult(result))), Result(result) {}

}  // namespace engine::xr
