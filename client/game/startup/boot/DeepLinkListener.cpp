#include "client/game/startup/boot/DeepLinkListener.h"

#include "engine/device/Device.h"
#include "engine/type/Value.h"
#include "engine/world/World.h"

namespace Zanter {

void DeepLinkListener::Init(std::string_view node, std::string_view method) {
  m_world.Call(node, method, {m_world.Get<Engine::Device>()->Phone().m_launchLink});
}

}  // namespace Zanter
