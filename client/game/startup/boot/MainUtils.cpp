// The functions of Utils that need Main.
#include "base/utils/Utils.h"
#include "client/game/startup/boot/Main.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"

namespace Zanter {

Ref<Camera> Utils::MainZanterCamera() {
  if (const Ref<Camera> camera = Main::CurrentCamera()) return camera;
  return Main::Instance ? Renderer::Of(Main::Instance->GetWorld()).MainCamera() : nullptr;
}

void Utils::DebugCrash() { Main::Instance->CrashOnNextUpdate(); }

}  // namespace Zanter
