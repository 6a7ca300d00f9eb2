#pragma once
#include "base/utils/Utils.h"
#include "engine/object/Node.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"

namespace Zanter {

/// Returns the camera that rendering effects should use. If Main has no active camera, returns the renderer's main
/// camera. This is the case in worlds without Main, such as the gallery's, and while an arena is preloaded behind the
/// menus, because its camera is still inactive.
inline Ref<Camera> GameCameraIn(World& world) {
  const Ref<Camera> camera = Utils::MainZanterCamera();
  return camera && camera->GetNode().IsActive() ? camera : Renderer::Of(world).MainCamera();
}

}  // namespace Zanter
