#include "client/ClientTypes.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddOnlineTypes(Engine::Types& types) { types.Module("Online"); }

}  // namespace Zanter
