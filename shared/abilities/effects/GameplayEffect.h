#pragma once
#include "shared/abilities/effects/GameplayEffectData.h"
#include "shared/abilities/effects/GameplayEffectRuntimeData.h"

#include <array>
#include <memory>

namespace Zanter {

class PawnProto;
struct GameplayAttributes;

/// Gameplay effects that are requested for a pawn and start in its next tick.
class GameplayEffectRequest {
public:
  static constexpr size_t MaxGameplayEffectDataCount = 10;

  void BuildGameplayEffectRequest(double time, GameplayEffectSpan effects, PawnProto* instigator);
  // These return false if the request is full. The first one uses the amount stored in the asset.
  bool AddGameplayEffectData(const GameplayEffectData* data) { return Add({data, data ? data->m_Value : 0}); }
  bool Add(const GameplayEffectRuntimeData& effect);
  /// Returns the first record of that effect, or null if there is none.
  GameplayEffectRuntimeData* GetGameplayEffectRequest(const GameplayEffectData* data);
  /// For each listed effect that changes `attribute`, replaces its amount by `value` or multiplies it by `value`.
  void SetGameplayEffectRuntimeValue(GameplayEffectSpan effects, GameplayAttributeType attribute, float value,
                                     bool isMultiplier);

  std::span<const GameplayEffectRuntimeData> RequestedEffects() const {
    return std::span(m_RequestedEffectsRuntimeData).first(m_NextGameplayEffectIndexToAdd);
  }
  PawnProto* Instigator() const { return m_Instigator; }
  double RequestTime() const { return m_RequestTime; }

  // Callbacks of the object pool.
  static auto InitGameplayEffectRequest(int) { return std::make_unique<GameplayEffectRequest>(); }
  static void ResetGameplayEffectRequest(GameplayEffectRequest& request) { request.m_NextGameplayEffectIndexToAdd = 0; }

private:
  size_t m_NextGameplayEffectIndexToAdd = 0;
  double m_RequestTime = 0;  // engine time
  std::array<GameplayEffectRuntimeData, MaxGameplayEffectDataCount> m_RequestedEffectsRuntimeData;
  PawnProto* m_Instigator = nullptr;
};

/// An active effect on a pawn. Effects neither stack nor merge: each has its own timer.
class GameplayEffect {
public:
  /// The instigator may be null. Otherwise it must outlive the effect. It does: on a client the instigator is the owner
  /// itself, and a server keeps its pawns for the whole match.
  void Activate(const GameplayEffectRuntimeData& effect, GameplayAttributes& attributes, PawnProto& owner,
                PawnProto* instigator);
  void Deactivate() { m_Alive = false; }
  void Tick(float deltaTime);

  bool Alive() const { return m_Alive; }
  const GameplayEffectData& Data() const { return *m_EffectRuntimeData.m_GameplayEffectData; }
  AbilityTags GetTags() const { return Data().m_AbilityTags; }
  PawnProto* Owner() const { return m_Owner; }
  PawnProto* Instigator() const { return m_Instigator; }

  // Callbacks of the object pool.
  static auto InitGameplayEffect(int) { return std::make_unique<GameplayEffect>(); }
  static void ResetGameplayEffect(GameplayEffect& effect) { effect = {}; }

private:
  void Apply() const;
  bool IsFriendlyFire() const;

  GameplayEffectRuntimeData m_EffectRuntimeData;
  bool m_Alive = false;
  double m_StartTime = 0;  // engine time
  float m_TickTimer = 0;   // seconds since the effect was last applied
  GameplayAttributes* m_AttributesToAffect = nullptr;
  PawnProto *m_Owner = nullptr, *m_Instigator = nullptr;
};

/// Returns whether these effects, with the amounts stored in their assets, would take all of the pawn's remaining
/// health.
bool WillPawnDie(const PawnProto& pawn, GameplayEffectSpan effects);

}  // namespace Zanter
