#pragma once
#include "shared/telemetry/GameplayTelemetryDefinitions.h"

#include <array>

namespace Zanter {

class PawnProto;

/// Counts how often a skater does each kind of thing, and for how long. It counts nothing before it is initialized,
/// which only the player's own is.
class GameplayTelemetry {
public:
  using Definitions = Ref<const GameplayTelemetryDefinitions>;

  /// Begins at 0. An ability counts once for each entry of the two that lists it.
  void Initialize(Definitions definitionsCommon, Definitions definitions);
  /// Initializes with the pawn's definitions, and listens to its abilities. The pawn must go first.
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
