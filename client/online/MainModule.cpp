#include "client/online/MainModule.h"

#include "client/online/OnlineManager.h"
#include "engine/world/World.h"

namespace Zanter {

void MainModule::EnterInit() { Surroundings().m_requestMainScene(); }

Transition MainModule::UpdateInit(float) {
  const Ref<Scene> active = Surroundings().m_world.ActiveScene();
  return active && active->Name() == "Main" ? Initialized() : Continue;
}

}  // namespace Zanter
