#pragma once
#include "shared/telemetry/GameplayTelemetryDefinitions.h"

#include <array>

namespace Zanter {

class PawnProto;

/// Counts how often and for how long a skater does certain things. It counts nothing until it is initialized, which
/// only happens for the local player's skater.
class GameplayTelemetry {
public:
  using Definitions = Ref<const GameplayTelemetryDefinitions>;

  /// Resets all counters to 0. An ability is counted once for each entry in either of the definitions that contains it.
  void Initialize(Definitions definitionsCommon, Definitions definitions);
  /// Initializes with the pawn's definitions and listens to its abilities. The pawn must be destroyed before this
  /// object.
  void Follow(PawnProto& pawn);

  void Add(GameplayTelemetryType type) { Count(type, {1, 0}); }
  void AddDuration(GameplayTelemetryType type, float duration) { Count(type, {0, duration}); }
  void Add(const BaseAbilityData& abilityData) { Count(abilityData, {1, 0}); }
  void AddDuration(const BaseAbilityData& abilityData, float duration) { Count(abilityData, {0, duration}); }

  uint32_t GetCount(GameplayTelemetryType type) const { return m_TelemetryDatas.at(size_t(type)).m_Count; }
  float GetDuration(GameplayTelemetryType type) const { return m_TelemetryDatas.at(size_t(type)).m_Duration; }

private:
  struct GameplayTelemetryData {
    uint32_t m_Count = 0;
    float m_Duration = 0;  // seconds
  };
  void Count(GameplayTelemetryType type, GameplayTelemetryData more);
  void Count(const BaseAbilityData& ability, GameplayTelemetryData more);
  void OnAbilityUsed(const BaseAbilityData& ability) { Add(ability); }
  void OnAbilityEnded(const BaseAbilityData& ability, float seconds) { AddDuration(ability, seconds); }
  void OnShot() { Add(GameplayTelemetryType::AttackAutoFire); }

  bool m_IsEnabled = false;
  Definitions m_CommonTelemetryDefinitions, m_TelemetryDefinitions;
  std::array<GameplayTelemetryData, size_t(GameplayTelemetryType::Count)> m_TelemetryDatas;
};

}  // namespace Zanter
