/*
 * Adds the netcode's type to the engine's types, under the module named just before it.
 */
#include "client/ClientTypes.h"
#include "client/netcode/replication/NetworkedTemplatePoolSettings.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddNetcodeTypes(Engine::Types& types) {
  types.Module("Netcode");
  types.Add<NetworkedTemplatePoolSettings>();
}

}  // namespace Zanter
