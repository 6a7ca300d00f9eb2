#pragma once
#include "client/root/devtools/scene/SceneTool.h"
#include "shared/abilities/data/BaseAbilityData.h"

namespace Zanter {

// Data for the server's cheats. The client neither sends nor applies cheats.

enum class CheatType : int32_t {
  Suicide,
  ModifySpeed,
  ModifyHealth,
  PauseGame,
  ChangeMap,
  ChangeGameStateSendRate,
  ChangeServerSimulatedLatency,
  GodModePlayer,
  GodModeBot,
  ToggleTacticDisplay,
  SendScrutelEvent,
  GhostMode,
  InfiniteResources,
  InfiniteGame,
  SetHealth,
  SetTeamPoints,
  SetTimeElapsed,
};

class Cheats : public Asset {
public:
  Ref<BaseAbilityData> m_SuicideAbilityData, m_GhostModeAbilityData;  // optional
  GameplayEffectList m_RemovePredefinedHealthEffectData, m_SetHealthEffectData;
  float m_SpeedModifier = 1;
  bool m_EnableGhostMode = false, m_EnableBotMode = false, m_EnableGodModePlayer = false, m_EnableGodModeBot = false;
  bool m_EnableInfiniteRessources = false, m_EnableInfiniteGame = false;

  static void Describe(Schema<Cheats>& schema);
};

class CheatManager : public SceneTool {
public:
  Ref<Cheats> m_DefaultCheats;

  static void Describe(Schema<CheatManager>& schema);
};

}  // namespace Zanter
