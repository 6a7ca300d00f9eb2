#pragma once
#include "shared/abilities/effects/GameplayEffectData.h"
#include "shared/abilities/effects/GameplayEffectRuntimeData.h"

#include <array>
#include <memory>

namespace Zanter {

class PawnProto;
struct GameplayAttributes;

/// Effects that wait for their pawn's next tick.
class GameplayEffectRequest {
public:
  static constexpr size_t MaxGameplayEffectDataCount = 10;

  void BuildGameplayEffectRequest(double time, GameplayEffectSpan effects, PawnProto* instigator);
  // False when it is full. The first form takes the amount of the asset.
  bool AddGameplayEffectData(const GameplayEffectData* data) { return Add({data, data ? data->m_Value : 0}); }
  bool Add(const GameplayEffectRuntimeData& effect);
  /// The first record of that effect, or none.
  GameplayEffectRuntimeData* GetGameplayEffectRequest(const GameplayEffectData* data);
  /// Replaces or multiplies the amounts of those of the effects that change the attribute.
  void SetGameplayEffectRuntimeValue(GameplayEffectSpan effects, GameplayAttributeType attribute, float value,
                                     bool isMultiplier);

  std::span<const GameplayEffectRuntimeData> RequestedEffects() const {
    return std::span(m_RequestedEffectsRuntimeData).first(m_NextGameplayEffectIndexToAdd);
  }
  PawnProto* Instigator() const { return m_Instigator; }
  double RequestTime() const { return m_RequestTime; }

  // For its pool
  static auto InitGameplayEffectRequest(int) { return std::make_unique<GameplayEffectRequest>(); }
  static void ResetGameplayEffectRequest(GameplayEffectRequest& request) { request.m_NextGameplayEffectIndexToAdd = 0; }

private:
  size_t m_NextGameplayEffectIndexToAdd = 0;
  double m_RequestTime = 0;  // engine time
  std::array<GameplayEffectRuntimeData, MaxGameplayEffectDataCount> m_RequestedEffectsRuntimeData;
  PawnProto* m_Instigator = nullptr;
};

/// An effect at work on a pawn. Effects neither stack nor merge: each has its own timer.
class GameplayEffect {
public:
  /// The instigator may be none. Otherwise it outlives the effect: on a client it is the owner, and a server's pawns
  /// stay for the whole match.
  void Activate(const GameplayEffectRuntimeData& effect, GameplayAttributes& attributes, PawnProto& owner,
                PawnProto* instigator);
  void Deactivate() { m_Alive = false; }
  void Tick(float deltaTime);

  bool Alive() const { return m_Alive; }
  const GameplayEffectData& Data() const { return *m_EffectRuntimeData.m_GameplayEffectData; }
  AbilityTags GetTags() const { return Data().m_AbilityTags; }
  PawnProto* Owner() const { return m_Owner; }
  PawnProto* Instigator() const { return m_Instigator; }

  // For its pool
  static auto InitGameplayEffect(int) { return std::make_unique<GameplayEffect>(); }
  static void ResetGameplayEffect(GameplayEffect& effect) { effect = {}; }

private:
  void Apply() const;
  bool IsFriendlyFire() const;

  GameplayEffectRuntimeData m_EffectRuntimeData;
  bool m_Alive = false;
  double m_StartTime = 0;  // engine time
  float m_TickTimer = 0;   // seconds since it was last applied
  GameplayAttributes* m_AttributesToAffect = nullptr;
  PawnProto *m_Owner = nullptr, *m_Instigator = nullptr;
};

/// Whether these effects, at the amounts of their assets, would take all the health that the pawn has left.
bool WillPawnDie(const PawnProto& pawn, GameplayEffectSpan effects);

}  // namespace Zanter
