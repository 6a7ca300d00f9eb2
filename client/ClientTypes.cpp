/*
 * Passes one type table through every folder's list in turn, so a single call fills it. A new top
 * folder needs its function declared in the header and called here, or its classes stay out of the
 * table.
 */
#include "client/ClientTypes.h"

namespace Zanter {

void AddClientTypes(Engine::Types& types) {
  AddFoundationTypes(types);
  AddStartupTypes(types);
  AddNetcodeTypes(types);
  AddPawnTypes(types);
  AddAbilitiesTypes(types);
  AddMatchTypes(types);
  AddClientInputTypes(types);
  AddBotsTypes(types);
  AddUiToolkitTypes(types);
  AddBindingTypes(types);
  AddFlowTypes(types);
  AddHudTypes(types);
  AddOnlineTypes(types);
  AddVfxTypes(types);
  AddAudioTypes(types);
  AddCustomizationTypes(types);
  AddTelemetryTypes(types);
  AddDevtoolsTypes(types);
  AddStreamingTypes(types);
}

}  // namespace Zanter
