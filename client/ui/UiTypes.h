#pragma once

namespace Engine {
class Types;
}

namespace Zanter {

/// Registers all classes of the UI layer that content files name.
void AddUiTypes(Engine::Types& types);

// Each of these registers the classes of one folder, for example client/ui/hud/HudTypes.cpp.
void AddUiBindingTypes(Engine::Types& types);
void AddUiCustomizationTypes(Engine::Types& types);
void AddUiDiagnosticsTypes(Engine::Types& types);
void AddUiFlowTypes(Engine::Types& types);
void AddUiHudTypes(Engine::Types& types);
void AddUiInputTypes(Engine::Types& types);
void AddUiKitTypes(Engine::Types& types);
void AddUiOnlineTypes(Engine::Types& types);
void AddUiSoundTypes(Engine::Types& types);
void AddUiWidgetsTypes(Engine::Types& types);

}  // namespace Zanter
