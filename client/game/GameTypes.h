#pragma once

namespace Engine {
class Types;
}

namespace Zanter {

/// Registers all classes of the game layer that content files name.
void AddGameTypes(Engine::Types& types);

// One list for each topic, in its folder: client/game/match/MatchTypes.cpp is one.
void AddGameAbilitiesTypes(Engine::Types& types);
void AddGameAudioTypes(Engine::Types& types);
void AddGameBotsTypes(Engine::Types& types);
void AddGameCustomizationTypes(Engine::Types& types);
void AddGameInputTypes(Engine::Types& types);
void AddGameMatchTypes(Engine::Types& types);
void AddGameOnlineTypes(Engine::Types& types);
void AddGamePawnTypes(Engine::Types& types);
void AddGameStartupTypes(Engine::Types& types);
void AddGameStreamingTypes(Engine::Types& types);
void AddGameTelemetryTypes(Engine::Types& types);
void AddGameUiToolkitTypes(Engine::Types& types);
void AddGameVfxTypes(Engine::Types& types);

}  // namespace Zanter
