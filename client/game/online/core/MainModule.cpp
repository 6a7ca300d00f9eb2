#include "client/game/online/core/MainModule.h"

#include "client/game/online/core/OnlineManager.h"
#include "engine/world/World.h"

namespace Zanter {

void MainModule::EnterInit() { Context().m_requestMainScene(); }

Transition MainModule::UpdateInit(float) { return Context().m_world.FindScene("Main") ? Initialized() : Continue; }

}  // namespace Zanter
