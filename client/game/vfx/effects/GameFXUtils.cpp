#include "client/game/vfx/effects/GameFXUtils.h"

#include "base/logging/Logs.h"
#include "client/game/pawn/animation/AnimationEventPresets.h"
#include "client/game/vfx/effects/CollisionSurfaces.h"
#include "client/game/vfx/effects/ZanterFXBase.h"
#include "engine/content/Content.h"
#include "shared/assets/GlobalConfigsAsset.h"

namespace Zanter {
namespace {

void InitSequencePools(GameFXPooler& pooler, const AnimationEventVFXSequencePreset& sequence) {
  const auto init = [&](const EventVFXPreset& preset, std::string_view element) {
    if (GameFXUtils::InitVfxPool(pooler, preset)) return;
    Logs::LogError(Logs::Cat::VFX,
                   "Issue loading the zanter fx base {1} in the sequence for the animation vfx preset {0}. Check "
                   "message log for more info",
                   sequence.Name(), element);
  };
  if (sequence.UseIntro()) init(sequence.EventVFXPresetIntro(), "intro");
  init(sequence.EventVFXPresetLoop(), "loop");
  if (sequence.UseOutro()) init(sequence.EventVFXPresetOutro(), "outro");
  if (pooler.CreateFXPoolSequence(&sequence)) return;
  Logs::LogError(Logs::Cat::VFX, "Issue loading animation vfx preset sequence {0}. Check message log for more info",
                 sequence.Name());
}

void InitPlainPools(GameFXPooler& pooler, const AnimationEventPresetBase& preset) {
  for (const EventVFXPreset& effect : preset.GetEventVFXPresets()) {
    if (GameFXUtils::InitVfxPool(pooler, effect)) continue;
    Logs::LogError(Logs::Cat::VFX,
                   "Issue loading the zanter fx base for the animation vfx preset {0}. Check message log for more info",
                   preset.Name());
  }
}

}  // namespace

Ref<ZanterFXBase> GameFXUtils::EffectOf(const EventVFXPreset& preset) {
  return preset.m_ZanterVFXTemplate ? preset.m_ZanterVFXTemplate->Find<ZanterFXBase>() : nullptr;
}

bool GameFXUtils::InitVfxPool(GameFXPooler& pooler, const EventVFXPreset& preset, int poolSize) {
  const Ref<Node>& original = preset.m_ZanterVFXTemplate;
  if (!original) return false;
  if (poolSize < 0) poolSize = preset.m_PoolSize;
  if (poolSize == 0) {
    Logs::LogError(Logs::Cat::VFX,
                   "InitVfxPools - Trying to initialize the pool for {0}, but the pool size is of 0, this is invalid "
                   "and should be fixed.",
                   original->Name());
  }
  return pooler.CreateFXPool(original->Find<ZanterFXBase>(In::Children), std::max(poolSize, 1), true);
}

void GameFXUtils::InitVfxPools(GameFXPooler& pooler, Content& content, const GlobalConfigsAsset& configs) {
  for (const auto& preset : content.LoadAll<AnimationEventPresetBase>("AnimationEventVFXPresets")) {
    const auto* sequence = dynamic_cast<const AnimationEventVFXSequencePreset*>(preset.Get());
    sequence ? InitSequencePools(pooler, *sequence) : InitPlainPools(pooler, *preset);
  }
  for (const GlobalConfigsAsset::ImpactVfxLevel& level : configs.m_ImpactVfxLevels) {
    const FXPoolInfo& impact = level.m_ImpactVfx;
    if (impact.m_ZanterFxTemplate) pooler.CreateFXPool(impact.m_ZanterFxTemplate, impact.m_PoolSize, false);
  }
  for (const auto& [type, surface] : CollisionSurfaceTypeMap::Value(content)->Data()) {
    const FXPoolInfo& thrownUp = surface.m_PlantAndTurnVFX;
    if (thrownUp.m_ZanterFxTemplate) pooler.CreateFXPool(thrownUp.m_ZanterFxTemplate, thrownUp.m_PoolSize, true);
  }
}

}  // namespace Zanter
