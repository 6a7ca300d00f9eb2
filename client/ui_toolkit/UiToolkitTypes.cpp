#include "client/ClientTypes.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddUiToolkitTypes(Engine::Types& types) { types.Module("UiToolkit"); }

}  // namespace Zanter
