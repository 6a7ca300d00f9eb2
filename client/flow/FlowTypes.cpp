#include "client/ClientTypes.h"
#include "client/flow/roots/EndMatch.h"
#include "client/flow/roots/LoadingCover.h"
#include "client/flow/roots/Menu.h"
#include "client/flow/screens/ScreenManager.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddFlowTypes(Engine::Types& types) {
  types.Module("Flow");
  types.Add<EndMatch>();
  types.Add<LoadingCover>();
  types.Add<Menu>();
  types.Add<ScreenManager>();
}

}  // namespace Zanter
