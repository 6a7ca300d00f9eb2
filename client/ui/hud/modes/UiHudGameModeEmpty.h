#pragma once
#include "client/ui/hud/modes/GameModePanels.h"
#include "engine/canvas/widgets/Widget.h"

namespace Zanter {

/// An empty panel. It contains only the UI that the console command "DebugSpawnerUI" shows and hides.
class UiHudGameModeEmpty : public UiHudGameModeBase {
public:
  void Initialize(ScreenHud& screenHud) override;
  void DebugSpawnerUI() { m_debugSpawnersContainer->SetActive(!m_debugSpawnersContainer->IsSwitchedOn()); }
  /// Does nothing: only the server could move a skater, and the protocol has no such request.
  void GoToDebugSpawner(int32_t /*index*/) {}
  void RegisterEvents();
  void UnregisterEvents() { m_btnDebugSpawn0->m_clicked.Clear(); }
  static void Describe(Schema<UiHudGameModeEmpty>& schema);

private:
  Ref<Node> m_debugSpawnersContainer;
  Ref<Button> m_btnDebugSpawn0;
};

}  // namespace Zanter
