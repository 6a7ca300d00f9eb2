#include "client/ClientTypes.h"
#include "client/streaming/chat/TwitchManager.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddStreamingTypes(Engine::Types& types) {
  types.Module("Streaming");
  types.Add<TwitchManager>();
}

}  // namespace Zanter
