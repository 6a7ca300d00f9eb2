#pragma once
#include "base/utils/Utils.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"

namespace Zanter {

/// The camera that rendering effects follow, also in a world without Main, such as the gallery's. An arena that
/// is preloaded behind the menus has named its camera already, which sleeps.
inline Ref<Camera> GameCameraIn(World& world) {
  const Ref<Camera> camera = Utils::MainZanterCamera();
  return camera && camera->GetNode().IsActive() ? camera : Renderer::Of(world).MainCamera();
}

}  // namespace Zanter
