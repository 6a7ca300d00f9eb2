#include "client/game/vfx/effects/PlayerVFXManager.h"

#include "base/events/NetworkEvents.h"
#include "base/logging/Logs.h"
#include "client/game/pawn/animation/AnimationEventPresets.h"
#include "client/game/vfx/effects/GameFXUtils.h"
#include "client/game/vfx/effects/VFXComponents.h"
#include "client/game/vfx/effects/ZanterFXBase.h"
#include "engine/animation/Animator.h"
#include "engine/world/World.h"
#include "shared/customization/Preset.h"
#include "shared/pawn/core/PawnProto.h"

namespace Zanter {
namespace {

bool HasTemplate(const Ref<AnimationEventVFXPreset>& preset) {
  return preset && preset->m_EventVFXPreset.m_ZanterVFXTemplate;
}

/// Logs an error and returns null if the preset has no effect.
Ref<ZanterFXBase> RequireEffect(const AnimationEventVFXPreset& preset) {
  const Ref<ZanterFXBase> original = GameFXUtils::EffectOf(preset.m_EventVFXPreset);
  if (original) return original;
  Logs::LogError(Logs::Cat::VFX,
                 preset.m_EventVFXPreset.m_ZanterVFXTemplate
                     ? "Event VFX Preset {0} doesn't have a ZanterVFXTemplate with a ZanterFXBase."
                     : "Event VFX Preset {0} doesn't have a ZanterVFXTemplate.",
                 preset.Name());
  return {};
}

/// Returns the effects of the match that the pawn takes part in, or null outside of matches.
GameFXPooler* PoolerOf(const PawnProto& pawn) { return pawn.GetNode().GetWorld()->Get<GameFXPooler>(); }

Ref<ZanterFXBase> TriggerPreset(const PawnProto& pawn, const AnimationEventVFXPreset& preset, Node* referential,
                                Animator* animator) {
  const Ref<ZanterFXBase> original = RequireEffect(preset);
  const GameFXPooler* pooler = PoolerOf(pawn);
  if (!original || !pooler) return {};
  return pooler->TriggerZanterFX(original, referential, animator, &preset.m_EventVFXPreset);
}

}  // namespace

void PlayerVFXManager::Setup(std::span<const Ref<Preset>> presets, const PawnProto& pawn) {
  m_PawnProto = &pawn;
  for (const Ref<Preset>& cosmetic : presets) {
    if (!cosmetic) continue;
    for (const Ref<AnimationEventVFXPreset>& added : cosmetic->m_ItemAdditionalVFXPresets) {
      if (!HasTemplate(added)) {
        Logs::LogError(Logs::Cat::VFX, "The preset {0} has null additional VFX preset.", cosmetic->Name());
      } else if (CreatePresetFXPool(*added)) {
        m_itemVFX.push_back(added);
      }
    }
    for (const auto& replacement : cosmetic->m_ItemOverrideVFXPresets) AddOverride(replacement.Get(), *cosmetic);
  }
  Logs::LogVerbose(Logs::Cat::VFX, "{0} effects are replaced", m_itemVFXOverride.size());
  StartVFXs();
}

void PlayerVFXManager::Destroy() {
  EventsContainer::Network::AllPlayersReady.Unsubscribe<&PlayerVFXManager::StartVFXs>(this);
}

void PlayerVFXManager::AddOverride(const AnimationEventVFXPresetOverride* replacement, const Preset& cosmetic) {
  if (!replacement || !HasTemplate(replacement->m_EventVFXPresetBase) ||
      !HasTemplate(replacement->m_EventVFXPresetOverride)) {
    return Logs::LogError(Logs::Cat::VFX, "The preset {0} has null override VFX preset.", cosmetic.Name());
  }
  const AnimationEventVFXPreset* standard = replacement->m_EventVFXPresetBase.Get();
  if (!CreatePresetFXPool(*replacement->m_EventVFXPresetOverride)) return;
  Logs::LogVerbose(Logs::Cat::VFX, "{0}",
                   replacement->m_EventVFXPresetOverride->m_EventVFXPreset.m_ZanterVFXTemplate->Name());
  if (m_itemVFXOverride.emplace(standard, replacement->m_EventVFXPresetOverride).second) return;
  Logs::LogWarning(Logs::Cat::VFX, "The preset {0} replaces {1}, which is already replaced.", cosmetic.Name(),
                   standard->Name());
}

bool PlayerVFXManager::CreatePresetFXPool(const AnimationEventVFXPreset& preset) const {
  const Ref<ZanterFXBase> original = RequireEffect(preset);
  GameFXPooler* pooler = PoolerOf(*m_PawnProto);
  if (original && pooler) pooler->CreateFXPool(original, preset.m_EventVFXPreset.m_PoolSize, true);
  return bool(original);
}

void PlayerVFXManager::StartVFXs() {
  const ProtoVisual& body = m_PawnProto->ProtoBB().CurrentVisual();
  for (const auto& preset : m_itemVFX) {
    const Ref<ZanterFXBase> effect =
        TriggerPreset(*m_PawnProto, *preset, body.m_Root.Get(), body.m_AnimController.Get());
    const auto mirror = effect ? effect->GetNode().Find<VFXAnimationController>() : nullptr;
    if (mirror) mirror->Setup(*m_PawnProto);
  }
}

Ref<ZanterFXBase> PlayerVFXManager::Play(const AnimationEventVFXPreset& preset, Node* referential,
                                         Animator* animator) const {
  const auto replaced = m_itemVFXOverride.find(&preset);
  return TriggerPreset(*m_PawnProto, replaced == m_itemVFXOverride.end() ? preset : *replaced->second, referential,
                       animator);
}

ZanterFXBaseSequence* PlayerVFXManager::PlaySequence(const AnimationEventVFXSequencePreset& preset, Node* referential,
                                                     Animator* animator) const {
  const GameFXPooler* pooler = PoolerOf(*m_PawnProto);
  return pooler ? pooler->TriggerZanterFXSequence(referential, animator, &preset) : nullptr;
}

}  // namespace Zanter
