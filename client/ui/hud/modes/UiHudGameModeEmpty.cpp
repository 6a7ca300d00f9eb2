#include "client/ui/hud/modes/UiHudGameModeEmpty.h"

#include "base/debug/ZanterConsole.h"

namespace Zanter {

void UiHudGameModeEmpty::Describe(Schema<UiHudGameModeEmpty>& schema) {
  schema.Fields<&UiHudGameModeEmpty::m_debugSpawnersContainer, &UiHudGameModeEmpty::m_btnDebugSpawn0>();
}

void UiHudGameModeEmpty::RegisterEvents() {
  m_btnDebugSpawn0->m_clicked.Add(Bind(this, [this] { GoToDebugSpawner(0); }));
}

void UiHudGameModeEmpty::Initialize(ScreenHud& screenHud) {
  static Ref<UiHudGameModeEmpty> latest;  // static, because console commands outlive matches
  UiHudGameModeBase::Initialize(screenHud);
  m_debugSpawnersContainer->SetActive(false);
  latest = this;
  ZanterDevConsole::ZanterConsole::Add(
      "DebugSpawnerUI", +[] {
        if (latest) latest->DebugSpawnerUI();
      });
}

}  // namespace Zanter
