#include "client/vfx/GraphicsOptionsManager.h"

#include "engine/device/Device.h"
#include "engine/world/World.h"

namespace Zanter {

void GraphicsOptionsManager::SetVSync(int refreshes) { GetWorld().Get<Engine::Device>()->SetVerticalSync(refreshes); }

}  // namespace Zanter
