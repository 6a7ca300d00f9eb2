#pragma once

namespace Engine {
class Types;
}

namespace Zanter {

/// Registers all classes of the client that content files name. Every program that reads them calls it at its start.
void AddClientTypes(Engine::Types& types);

// One list for each top folder, a class a line: client/match/MatchTypes.cpp is one.
void AddFoundationTypes(Engine::Types& types);
void AddStartupTypes(Engine::Types& types);
void AddNetcodeTypes(Engine::Types& types);
void AddPawnTypes(Engine::Types& types);
void AddAbilitiesTypes(Engine::Types& types);
void AddMatchTypes(Engine::Types& types);
void AddClientInputTypes(Engine::Types& types);
void AddBotsTypes(Engine::Types& types);
void AddUiToolkitTypes(Engine::Types& types);
void AddBindingTypes(Engine::Types& types);
void AddFlowTypes(Engine::Types& types);
void AddHudTypes(Engine::Types& types);
void AddOnlineTypes(Engine::Types& types);
void AddVfxTypes(Engine::Types& types);
void AddAudioTypes(Engine::Types& types);
void AddCustomizationTypes(Engine::Types& types);
void AddTelemetryTypes(Engine::Types& types);
void AddDevtoolsTypes(Engine::Types& types);
void AddStreamingTypes(Engine::Types& types);

}  // namespace Zanter
