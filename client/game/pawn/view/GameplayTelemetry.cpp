#include "client/game/pawn/view/GameplayTelemetry.h"

#include "base/logging/Logs.h"
#include "shared/abilities/data/GlobalAbilitySettings.h"
#include "shared/pawn/core/PawnProto.h"
#include "shared/pawn/data/PawnSettings.h"
#include "shared/pawn/data/PawnUtils.h"

namespace Zanter {

void GameplayTelemetry::Initialize(Definitions definitionsCommon, Definitions definitions) {
  if (!definitionsCommon) Logs::LogError(Logs::Cat::GAMEPLAY, "Missing Common Telemetry definitions!");
  if (!definitions) Logs::LogError(Logs::Cat::GAMEPLAY, "Missing Telemetry definitions in pawn settings!");
  m_CommonTelemetryDefinitions = definitionsCommon;
  m_TelemetryDefinitions = definitions;
  m_IsEnabled = true;
  m_TelemetryDatas = {};
}

void GameplayTelemetry::Follow(PawnProto& pawn) {
  if (!m_IsEnabled) {
    auto& events = pawn.AbilitySystem().Events();
    events.m_AbilityUsed.Add(Bind<&GameplayTelemetry::OnAbilityUsed>(this));
    events.m_AbilityEnded.Add(Bind<&GameplayTelemetry::OnAbilityEnded>(this));
    events.m_ShootStateEntered.Add(Bind<&GameplayTelemetry::OnShot>(this));
  }
  const auto configs = pawn.World().Tables().m_GlobalConfigs;
  const auto common = configs ? configs->m_GlobalAbilitySettings : nullptr;
  Initialize(common ? common->m_CommonGameplayTelemetryDefinitions : nullptr,
             pawn.Settings().m_GameplayTelemetryDefinitions);
}

void GameplayTelemetry::Count(GameplayTelemetryType type, GameplayTelemetryData more) {
  if (!m_IsEnabled || size_t(type) >= m_TelemetryDatas.size()) return;
  m_TelemetryDatas[size_t(type)].m_Count += more.m_Count;
  m_TelemetryDatas[size_t(type)].m_Duration += more.m_Duration;
}

void GameplayTelemetry::Count(const BaseAbilityData& ability, GameplayTelemetryData more) {
  for (const auto* definitions : {m_CommonTelemetryDefinitions.Get(), m_TelemetryDefinitions.Get()}) {
    if (!definitions) continue;
    for (const auto& entry : definitions->m_GameplayTelemetryDatas) {
      if (std::ranges::count(entry.m_BaseAbilityDatas, &ability, &Ref<BaseAbilityData>::Get)) Count(entry.m_Type, more);
    }
  }
}

}  // namespace Zanter
