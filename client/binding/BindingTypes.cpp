#include "client/ClientTypes.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddBindingTypes(Engine::Types& types) { types.Module("Binding"); }

}  // namespace Zanter
