#include "client/ClientTypes.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddDevtoolsTypes(Engine::Types& types) { types.Module("Devtools"); }

}  // namespace Zanter
