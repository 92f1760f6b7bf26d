/*
 * Recognises a software driver by known names within the renderer's name, so a context must be
 * current when it is asked.
 */
#include "engine/render/gl/Handle.h"

#include <algorithm>
#include <array>
#include <string_view>

namespace engine::gl {

bool IsSoftwareDriver() {
    const std::string_view name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    return std::ranges::any_of(std::array{"llvmpipe", "softpipe", "SwiftShader"},
                               [name](const char* known) { return name.find(known) != name.npos; });
}

}  // namespace engine::gl
