#include "client/game/GameTypes.h"

#include "client/game/flow/roots/EndMatch.h"
#include "client/game/flow/roots/LoadingCover.h"
#include "client/game/flow/roots/Menu.h"
#include "engine/type/Types.h"

namespace Zanter {

void AddGameFlowTypes(Engine::Types& types) {
  types.Module("Flow");
  types.Add<EndMatch>();
  types.Add<LoadingCover>();
  types.Add<LoadingCover_Basic>();
  types.Add<Menu>();
  types.Add<UiSetupBase>();
  types.Add<UiPostMatchSetupBase>();
  types.Add<UiPostMatchSetupLobby>();
  types.Add<UiPostMatchSetupPodium>();
}

}  // namespace Zanter
