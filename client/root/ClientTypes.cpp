#include "client/root/ClientTypes.h"

#include "client/game/GameTypes.h"
#include "client/ui/UiTypes.h"
#include "shared/SharedTypes.h"

namespace Zanter {

void AddClientTypes(Engine::Types& types) {
  AddSharedTypes(types);
  AddGameTypes(types);
  AddUiTypes(types);
  AddDevtoolsTypes(types);
}

}  // namespace Zanter
