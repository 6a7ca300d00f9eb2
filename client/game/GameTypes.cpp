/*
 * Registers the game layer's classes by passing the same registry to the registration function of
 * each topic, one after the other.
 */
#include "client/game/GameTypes.h"

namespace Zanter {

void AddGameTypes(Engine::Types& types) {
  AddGameAbilitiesTypes(types);
  AddGameAudioTypes(types);
  AddGameBotsTypes(types);
  AddGameCustomizationTypes(types);
  AddGameInputTypes(types);
  AddGameMatchTypes(types);
  AddGameOnlineTypes(types);
  AddGamePawnTypes(types);
  AddGameStartupTypes(types);
  AddGameStreamingTypes(types);
  AddGameTelemetryTypes(types);
  AddGameUiToolkitTypes(types);
  AddGameVfxTypes(types);
}

}  // namespace Zanter
