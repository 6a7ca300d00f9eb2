// The marking on the ground that warns players of an area effect.
#pragma once
#include "base/core/ZanterBehaviour.h"
#include "client/game/pawn/animation/EventVFXPreset.h"
#include "engine/content/Asset.h"
#include "engine/math/Colour.h"
#include "shared/abilities/data/TelegraphData.h"
#include "shared/netcode/replication/NetworkedTemplatePoolID.h"

namespace Engine {
class Drawable;
}

namespace Zanter {

class BaseProjectileData;
class GameFXPooler;
struct RuntimeNetworkedTemplatePoolSettings;
class ZanterFXBase;

enum class TelegraphPhase : int32_t { Init, Intro, Loop, Outro, Finished, Error };

struct TelegraphDefinition {
  TelegraphType m_TelegraphType = TelegraphType::Invalid;
  EventVFXPreset m_IntroPreset, m_LoopPreset, m_OutroPreset;

  /// Returns null if nothing is shown in this phase.
  const EventVFXPreset* GetPreset(TelegraphPhase phase) const;
  void InitVfxPools(GameFXPooler& pooler, int poolSize) const;

  static void Describe(Schema<TelegraphDefinition>& schema);
};

class TelegraphSettings : public Asset {
public:
  std::vector<TelegraphDefinition> m_TelegraphDefinitions;
  Colour m_PositiveColor{0, 0, 0, 1}, m_NegativeColor{0, 0, 0, 1}, m_NeutralColor{0, 0, 0, 1};

  /// Returns the first definition of this type, or null if there is none.
  const TelegraphDefinition* GetTelegraphDefinition(TelegraphType type) const;
  Colour ColorOf(TelegraphPerspective perspective) const;
  static TelegraphType GetTelegraphTypeForNetworkTemplate(NetworkedTemplatePoolID id);
  /// Creates as many effects as there are visuals that can show a telegraph.
  void InitVfxPools(GameFXPooler& pooler, const RuntimeNetworkedTemplatePoolSettings& visuals) const;

  static void Describe(Schema<TelegraphSettings>& schema);
};

/// Displays the telegraph of a zone: an intro, a loop and an outro. Its size is that of the zone, and its colour shows
/// whether the zone is good, bad or neutral for the player.
class TelegraphComponent : public ZanterBehaviour {
public:
  static constexpr float TelegraphVisualScale = 3;  // radius in metres for which the effects were designed
  static constexpr float TelegraphHeightOffset = 0.01f;
  static constexpr uint8_t UnknownTeam = 255;

  /// Must be called each time that the zone appears, whether or not it is armed.
  void Initialize(const BaseProjectileData* data, uint8_t ownerTeam);
  /// Ends the loop. If the intro is still playing, the loop ends as soon as it begins.
  void RequestStop() { m_StopRequested = true; }
  void OnZoneTriggered() { m_StopRequested |= m_TelegraphData.m_StopWhenTriggered; }
  /// Ends the telegraph immediately, in any phase, because the zone has disappeared.
  void Finish() {
    StopPhase();
    StartPhase(TelegraphPhase::Finished);
  }

  TelegraphPerspective ComputeTelegraphPerspective() const;
  TelegraphPhase CurrentPhase() const { return m_CurrentPhase; }

  static void Describe(Schema<TelegraphComponent>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, false, 1000); }
  void OnDestroying() override { StopPhase(); }
  void OnUpdate(float deltatime) override;
  bool IsPhaseOver() const;
  void StartPhase(TelegraphPhase phase);
  void StopPhase();

  Ref<Drawable> m_Ring;  // the border of the zone, which has the same colour
  TelegraphPhase m_CurrentPhase = TelegraphPhase::Finished;
  TelegraphData m_TelegraphData;
  float m_Radius = 0;
  uint8_t m_OwnerTeam = UnknownTeam;
  TelegraphPerspective m_Perspective = TelegraphPerspective::Neutral;
  bool m_StopRequested = false;
  Ref<TelegraphSettings> m_settings;
  const TelegraphDefinition* m_Definition = nullptr;
  Ref<ZanterFXBase> m_CurrentFX;
  uint32_t m_playNumber = 0;  // identifies the playback of m_CurrentFX
  float m_CurrentPhaseTimer = 0;
};

}  // namespace Zanter
