#include "client/game/vfx/feedback/StatusEffectHandler.h"

#include "base/events/GameplayEvents.h"
#include "base/logging/Logs.h"
#include "client/game/pawn/animation/AnimationEventPresets.h"
#include "client/game/vfx/effects/PlayerVFXManager.h"
#include "client/game/vfx/effects/ZanterFXBase.h"
#include "engine/render/Camera.h"
#include "engine/type/Enum.h"
#include "shared/assets/GlobalConfigsAsset.h"
#include "shared/pawn/core/PawnProto.h"
#include "shared/pawn/data/PawnUtils.h"
#include "shared/ui_toolkit/localization/LocalizationDB.h"

namespace Zanter {
namespace {

/// Aspect ratio of the pictures for which the vignettes are made. In others they are moved to the borders.
constexpr float VignetteAspect = 16.0f / 9;

}  // namespace

void StatusEffects::Describe(Schema<StatusEffects>& schema) {
  using T = StatusEffects;
  schema.Fields<&T::m_DisplayStatusText, &T::m_StatusTextTevraLineID, &T::m_DisplayVignette, &T::m_Priority,
                &T::m_HasDuration, &T::m_Duration>();
  schema.Optional<&T::m_Vignette>();
}

void StatusEffectSettings::Describe(Schema<StatusEffectSettings>& schema) {
  schema.Fields<&StatusEffectSettings::m_PlayerStatusVignettes>();
}

StatusEffectHandler* StatusEffectHandler::Of(const PawnProto& pawn) {
  return static_cast<StatusEffectHandler*>(pawn.GetHandler(HandlerID::StatusEffect));
}

void StatusEffectHandler::OnInitialize(PawnProto& owner) {
  m_camera = owner.ProtoBB().m_PlayerCamera;
  const Ref<GlobalConfigsAsset> configs = owner.World().Tables().m_GlobalConfigs;
  m_StatusEffects = m_camera && configs ? configs->m_StatusEffectSettings : nullptr;
  if (!m_StatusEffects) return;
  for (const auto& [identifier, effect] : m_StatusEffects->m_PlayerStatusVignettes) m_PlayingVFXPresets[identifier];
  for (auto& byPriority : m_CurrentStatusEffects) {
    for (Requests& requests : byPriority) requests.reserve(m_CurrentStatusEffectMaxCount);
  }
}

const StatusEffects* StatusEffectHandler::Find(FeedbackTableIdentifier identifier) const {
  if (!m_StatusEffects || identifier == FeedbackTableIdentifier::None) return nullptr;
  const auto found = m_StatusEffects->m_PlayerStatusVignettes.find(identifier);
  return found == m_StatusEffects->m_PlayerStatusVignettes.end() ? nullptr : &found->second;
}

bool StatusEffectHandler::AddStatusEffect(FeedbackTableIdentifier identifier) {
  const StatusEffects* effect = Find(identifier);
  if (!effect || size_t(effect->m_Priority) >= PriorityCount) return false;
  StatusEffectData request{identifier};
  if (effect->m_HasDuration) request = {identifier, effect->m_Duration, m_PawnProto->World().CommandTime().m_tick};
  const auto add = [&](StatusEffectType type) {
    m_CurrentStatusEffects[size_t(type)][size_t(effect->m_Priority)].push_back(request);
  };
  if (effect->m_DisplayStatusText) add(StatusEffectType::Text);
  if (effect->m_DisplayVignette) add(StatusEffectType::Vignette);
  Refresh();
  return effect->m_HasDuration;
}

void StatusEffectHandler::RemoveStatusEffect(FeedbackTableIdentifier identifier) {
  for (auto& byPriority : m_CurrentStatusEffects) {
    for (Requests& requests : byPriority) {
      const auto oldest = std::ranges::find(requests, identifier, &StatusEffectData::FeedbackIdentifier);
      if (oldest != requests.end()) requests.erase(oldest);
    }
  }
  Refresh();
}

void StatusEffectHandler::OnUpdate(float, PawnContext&) {
  for (size_t type = 0; type < TypeCount; ++type) {
    for (size_t round = 0; round < PriorityCount; ++round) {
      const StatusEffectData* shown = Foremost(type);
      if (shown && shown->HasEnded(m_PawnProto->World().CommandTime())) RemoveStatusEffect(shown->FeedbackIdentifier);
    }
  }
}

const StatusEffectHandler::StatusEffectData* StatusEffectHandler::Foremost(size_t type) const {
  for (const Requests& requests : m_CurrentStatusEffects[type]) {
    if (!requests.empty()) return &requests.back();
  }
  return nullptr;
}

void StatusEffectHandler::Refresh() {
  for (size_t type = 0; type < TypeCount; ++type) {
    const StatusEffectData* foremost = Foremost(type);
    const FeedbackTableIdentifier identifier = foremost ? foremost->FeedbackIdentifier : FeedbackTableIdentifier::None;
    const FeedbackTableIdentifier before = std::exchange(m_CurrentStatusEffectDisplayed[type], identifier);
    if (before != identifier) Display(StatusEffectType(type), before, identifier);
  }
}

void StatusEffectHandler::Display(StatusEffectType type, FeedbackTableIdentifier before,
                                  FeedbackTableIdentifier identifier) {
  const std::lock_guard lock(m_StatusEffects->m_Lock);
  switch (type) {
    case StatusEffectType::Text: return ShowText(identifier);
    case StatusEffectType::Vignette: StopVignette(before); return StartVignette(identifier);
    default: Logs::LogError(Logs::Cat::GAMEPLAY, "Display of Status Effect type {0} not supported!", type);
  }
}

void StatusEffectHandler::ShowText(FeedbackTableIdentifier identifier) const {
  const StatusEffects* effect = Find(identifier);
  EventsContainer::Gameplay::FireStatusTextChanged(
      m_PawnProto->NetworkID(),
      effect ? Tessaryn::Localization::LocalizationDB::Localize(effect->m_StatusTextTevraLineID) : "");
}

void StatusEffectHandler::StartVignette(FeedbackTableIdentifier identifier) {
  const StatusEffects* status = Find(identifier);
  if (!status || !m_camera || m_PlayingVFXPresets[identifier].m_effect) return;
  const Ref<ZanterFXBase> effect = status->m_Vignette ? m_PawnProto->ProtoBB().m_PlayerVFXManager->Play(
                                                            *status->m_Vignette, &m_camera->GetNode(), nullptr)
                                                      : nullptr;
  if (!effect) {
    return Logs::LogError(Logs::Cat::GAMEPLAY, "Failed to launch status effect vignette! {0}", NameOf(identifier));
  }
  const Vec2 picture = m_camera->PictureSize();
  effect->GetNode().SetLocalScale({picture.x / picture.y / VignetteAspect, 1, 1});
  m_PlayingVFXPresets[identifier] = {effect, effect->PlayNumber()};
}

void StatusEffectHandler::StopVignette(FeedbackTableIdentifier identifier) {
  if (!Find(identifier)) return;
  const auto [effect, playNumber] = std::exchange(m_PlayingVFXPresets[identifier], {});
  if (effect && effect->PlayNumber() == playNumber) effect->Stop(true);
}

}  // namespace Zanter
