#include "client/game/abilities/view/Telegraph.h"

#include "base/logging/Logs.h"
#include "client/game/startup/boot/DataManager.h"
#include "client/game/vfx/effects/GameFXUtils.h"
#include "client/game/vfx/effects/ZanterFXBase.h"
#include "engine/particles/Particles.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"
#include "shared/abilities/data/ProjectileData.h"
#include "shared/assets/GlobalConfigsAsset.h"
#include "shared/netcode/replication/NetworkedTemplatePoolSettings.h"

namespace Zanter {

// TelegraphSettings

const EventVFXPreset* TelegraphDefinition::GetPreset(TelegraphPhase phase) const {
  switch (phase) {
    case TelegraphPhase::Intro: return &m_IntroPreset;
    case TelegraphPhase::Loop: return &m_LoopPreset;
    case TelegraphPhase::Outro: return &m_OutroPreset;
    default: return nullptr;
  }
}

void TelegraphDefinition::InitVfxPools(GameFXPooler& pooler, int poolSize) const {
  for (const EventVFXPreset* preset : {&m_IntroPreset, &m_LoopPreset, &m_OutroPreset}) {
    GameFXUtils::InitVfxPool(pooler, *preset, poolSize);
  }
}

void TelegraphDefinition::Describe(Schema<TelegraphDefinition>& schema) {
  using T = TelegraphDefinition;
  schema.Fields<&T::m_TelegraphType, &T::m_IntroPreset, &T::m_LoopPreset, &T::m_OutroPreset>();
}

const TelegraphDefinition* TelegraphSettings::GetTelegraphDefinition(TelegraphType type) const {
  const auto found = std::ranges::find(m_TelegraphDefinitions, type, &TelegraphDefinition::m_TelegraphType);
  return found == m_TelegraphDefinitions.end() ? nullptr : &*found;
}

Colour TelegraphSettings::ColorOf(TelegraphPerspective perspective) const {
  if (perspective == TelegraphPerspective::Neutral) return m_NeutralColor;
  return perspective == TelegraphPerspective::Positive ? m_PositiveColor : m_NegativeColor;
}

TelegraphType TelegraphSettings::GetTelegraphTypeForNetworkTemplate(NetworkedTemplatePoolID id) {
  using enum NetworkedTemplatePoolID;
  constexpr std::array Round{ArcherTrap, HeavyArrowExplosion, AcidPuddle, Flask, FlaskExplosion, HealingCircle};
  return std::ranges::count(Round, id) ? TelegraphType::Sphere : TelegraphType::Invalid;
}

void TelegraphSettings::InitVfxPools(GameFXPooler& pooler, const RuntimeNetworkedTemplatePoolSettings& visuals) const {
  for (const TelegraphDefinition& definition : m_TelegraphDefinitions) {
    int count = 0;
    for (size_t i = 0; i < visuals.m_RuntimePoolDefinitions.size(); ++i) {
      const TelegraphType type = GetTelegraphTypeForNetworkTemplate(NetworkedTemplatePoolID(i));
      if (type == TelegraphType::Invalid || type != definition.m_TelegraphType) continue;
      count += visuals.m_RuntimePoolDefinitions[i].m_PoolSize.InitialSize();
    }
    if (count > 0) definition.InitVfxPools(pooler, count);  // otherwise, no character in this match can show it
  }
}

void TelegraphSettings::Describe(Schema<TelegraphSettings>& schema) {
  using T = TelegraphSettings;
  schema.Fields<&T::m_TelegraphDefinitions, &T::m_PositiveColor, &T::m_NegativeColor, &T::m_NeutralColor>();
}

// TelegraphComponent

void TelegraphComponent::Describe(Schema<TelegraphComponent>& schema) {
  schema.Optional<&TelegraphComponent::m_Ring>();
}

void TelegraphComponent::Initialize(const BaseProjectileData* data, uint8_t ownerTeam) {
  StopPhase();
  const auto* zone = dynamic_cast<const AoEZoneProjectileData*>(data);
  if (!zone) {
    m_CurrentPhase = TelegraphPhase::Error;
    return Logs::LogError(Logs::Cat::VFX,
                          "TelegraphComponent - Trying to initialize a telegraph without a valid AoE data - Telegraphs "
                          "only support AoE for now.");
  }
  m_OwnerTeam = ownerTeam;
  m_Radius = zone->m_Radius;
  m_TelegraphData = zone->m_TelegraphData;
  m_settings = GetWorld().Get<GlobalConfigsAsset>()->m_TelegraphSettings;
  m_Definition = m_settings ? m_settings->GetTelegraphDefinition(m_TelegraphData.m_TelegraphType) : nullptr;
  m_Perspective = ComputeTelegraphPerspective();
  if (m_Ring && m_settings) m_Ring->SetValue("colour", m_settings->ColorOf(m_Perspective));
  m_StopRequested = false;
  const bool isShown = m_TelegraphData.GetVisibilityForPerspective(m_Perspective) == TelegraphData::Visibility::Show;
  StartPhase(isShown ? TelegraphPhase::Init : TelegraphPhase::Finished);
}

TelegraphPerspective TelegraphComponent::ComputeTelegraphPerspective() const {
  using enum TelegraphPerspective;
  const bool isFriendly = m_OwnerTeam == GetWorld().Get<DataManager>()->m_lastGameStartConfig.m_playerTeam;
  if (m_TelegraphData.m_TelegraphEffectType == TelegraphData::EffectType::Heal) return isFriendly ? Positive : Neutral;
  return isFriendly ? Neutral : Negative;
}

void TelegraphComponent::OnUpdate(float deltatime) {
  m_CurrentPhaseTimer += deltatime;
  if (!IsPhaseOver()) return;
  StopPhase();
  StartPhase(TelegraphPhase(int32_t(m_CurrentPhase) + 1));
}

bool TelegraphComponent::IsPhaseOver() const {
  switch (m_CurrentPhase) {
    case TelegraphPhase::Init: return m_CurrentPhaseTimer >= m_TelegraphData.m_DelayBeforeTelegraph;
    case TelegraphPhase::Loop: return m_StopRequested || m_CurrentPhaseTimer >= m_TelegraphData.m_TelegraphDuration;
    case TelegraphPhase::Intro:
    case TelegraphPhase::Outro: return !m_CurrentFX || !m_CurrentFX->IsPlaying(m_playNumber);
    default: return false;
  }
}

void TelegraphComponent::StartPhase(TelegraphPhase phase) {
  m_CurrentPhase = phase;
  m_CurrentPhaseTimer = 0;
  const EventVFXPreset* preset = m_Definition ? m_Definition->GetPreset(phase) : nullptr;
  const Ref<ZanterFXBase> original = preset ? GameFXUtils::EffectOf(*preset) : nullptr;
  const GameFXPooler* pooler = GetWorld().Get<GameFXPooler>();
  if (!original || !pooler) return;
  m_CurrentFX = pooler->TriggerZanterFX(original, &GetNode(), nullptr, preset);
  if (!m_CurrentFX) return;
  m_playNumber = m_CurrentFX->PlayNumber();
  Node& node = m_CurrentFX->GetNode();
  node.SetLocalPose({{0, TelegraphHeightOffset, 0}, Quat::Identity, Vec3::One * (m_Radius / TelegraphVisualScale)});
  for (const Ref<Particles>& particles : node.FindAll<Particles>()) {
    particles->SetColour(m_settings->ColorOf(m_Perspective));
  }
}

void TelegraphComponent::StopPhase() {
  const Ref<ZanterFXBase> effect = std::exchange(m_CurrentFX, {});
  if (effect && effect->PlayNumber() == m_playNumber) effect->Stop(false);
}

}  // namespace Zanter
