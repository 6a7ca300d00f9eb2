#include "engine/render/gl/OffscreenContext.h"

#include <epoxy/egl.h>

#include <array>
#include <stdexcept>
#include <string_view>

namespace Engine {
namespace {

/// Finds the software driver, even if there is a GPU. Null if not found.
EGLDeviceEXT FindSoftwareDevice() {
  std::array<EGLDeviceEXT, 16> devices;
  EGLint count = 0;
  if (epoxy_has_egl_extension(EGL_NO_DISPLAY, "EGL_EXT_device_enumeration")) {
    eglQueryDevicesEXT(EGLint(devices.size()), devices.data(), &count);
  }
  for (size_t i = 0; i < size_t(count); ++i) {
    const char* extensions = eglQueryDeviceStringEXT(devices[i], EGL_EXTENSIONS);
    if (extensions && std::string_view(extensions).find("EGL_MESA_device_software") != std::string_view::npos) {
      return devices[i];
    }
  }
  return nullptr;
}

}  // namespace

struct OffscreenContext::Parts {
  EGLDisplay m_display = EGL_NO_DISPLAY;
  EGLContext m_context = EGL_NO_CONTEXT;
  ~Parts() {
    if (m_context == EGL_NO_CONTEXT) return;
    if (eglGetCurrentContext() == m_context) {
      eglMakeCurrent(m_display, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
    }
    eglDestroyContext(m_display, m_context);
  }
};

OffscreenContext::OffscreenContext() : m_parts(std::make_unique<Parts>()) {
  Parts& p = *m_parts;
  const EGLDeviceEXT device = FindSoftwareDevice();
  if (device) p.m_display = eglGetPlatformDisplayEXT(EGL_PLATFORM_DEVICE_EXT, device, nullptr);
  if (p.m_display == EGL_NO_DISPLAY || !eglInitialize(p.m_display, nullptr, nullptr)) {
    throw std::runtime_error("There is no software driver to draw with: the package libegl-mesa0 has one.");
  }
  eglBindAPI(EGL_OPENGL_API);
  constexpr EGLint attributes[] = {
      EGL_CONTEXT_MAJOR_VERSION,           4,       EGL_CONTEXT_MINOR_VERSION, 5, EGL_CONTEXT_OPENGL_PROFILE_MASK,
      EGL_CONTEXT_OPENGL_CORE_PROFILE_BIT, EGL_NONE};
  p.m_context = eglCreateContext(p.m_display, EGL_NO_CONFIG_KHR, EGL_NO_CONTEXT, attributes);
  if (p.m_context == EGL_NO_CONTEXT) throw std::runtime_error("The software driver has no OpenGL 4.5.");
  Use();
}

OffscreenContext::~OffscreenContext() = default;

void OffscreenContext::Use() {
  if (eglGetCurrentContext() == m_parts->m_context) return;
  eglMakeCurrent(m_parts->m_display, EGL_NO_SURFACE, EGL_NO_SURFACE, m_parts->m_context);
}

}  // namespace Engine
