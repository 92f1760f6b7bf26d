#include "engine/render/gl/OffScreen.h"

#define EGL_NO_X11
#include <epoxy/egl.h>
#include <epoxy/gl.h>

#include <stdexcept>

namespace engine::gl {
namespace {

/// Of OpenGL, the core profile is the default.
EGLContext CreateContext(EGLDisplay display, EGLenum kind, EGLint minorVersion) {
    const EGLint wanted[] = {EGL_CONTEXT_MAJOR_VERSION, 3, EGL_CONTEXT_MINOR_VERSION, minorVersion, EGL_NONE};
    return eglBindAPI(kind) ? eglCreateContext(display, EGL_NO_CONFIG_KHR, EGL_NO_CONTEXT, wanted) : EGL_NO_CONTEXT;
}

}  // namespace

OffScreen::OffScreen() {
    if (!epoxy_has_egl() || !epoxy_has_egl_extension(EGL_NO_DISPLAY, "EGL_MESA_platform_surfaceless"))
        throw std::runtime_error("Nothing can be drawn off screen: this machine has no surfaceless EGL");
    display = eglGetPlatformDisplayEXT(EGL_PLATFORM_SURFACELESS_MESA, nullptr, nullptr);

    if (eglInitialize(display, nullptr, nullptr)) context = CreateContext(display, EGL_OPENGL_API, 3);
    if (!context) context = CreateContext(display, EGL_OPENGL_ES_API, 0);
    if (!context || !eglMakeCurrent(display, EGL_NO_SURFACE, EGL_NO_SURFACE, context))
        throw std::runtime_error("Nothing can be drawn off screen: there is no driver for OpenGL 3.3 or OpenGL ES 3.0");
}

OffScreen::~OffScreen() {
    eglMakeCurrent(display, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
    eglDestroyContext(display, context);
}

void OffScreen::EndFrame() {
    glFinish();  // no display holds the frames back, and they would pile up
}

}  // namespace engine::gl
