#include "client/game/vfx/effects/GameFXPooler.h"

#include "base/logging/Logs.h"
#include "client/game/pawn/animation/AnimationEventPresets.h"
#include "client/game/startup/boot/Main.h"
#include "client/game/vfx/effects/ZanterFXBaseSequence.h"

namespace Zanter {
namespace {

/// Logs an error and returns nullopt if the template has no GuidContainer.
std::optional<int32_t> PoolKeyOf(const Node& original) {
  if (const Ref<GuidContainer> guid = original.Find<GuidContainer>()) return guid->TemplateGuidHashCode();
  Logs::LogError(Logs::Cat::SYSTEM, "GameFXPooler.GetFXPool -> Invalid pool for prefab {0}! NO GUID CONTAINER!!",
                 original.Name());
  return {};
}

}  // namespace

GameFXPooler::GameFXPooler() = default;
GameFXPooler::~GameFXPooler() = default;

bool GameFXPooler::CreateFXPool(const Ref<ZanterFXBase>& original, int poolSize, bool addToExisting) {
  if (!original) {
    Logs::LogInfo(Logs::Cat::SYSTEM,
                  "GameFXPooler.CreateFXPool -> Invalid prefab! -> Needs to derive from ZanterFXBase");
    return false;
  }
  const std::string& name = original->GetNode().Name();
  if (!original->HasParticleSystem()) {
    Logs::LogError(Logs::Cat::VFX, "GameFXPooler.CreateFXPool -> Prefab {0} does not have a particle system!", name);
    return false;
  }
  const std::optional<int32_t> key = PoolKeyOf(original->GetNode());
  if (key == 0) Logs::LogInfo(Logs::Cat::VFX, "GameFXPooler.CreateFXPool -> Prefab {0} with GUID(0) invalid", name);
  if (!key || key == 0) return false;

  std::unique_ptr<ZanterFXPool>& pool = m_fxPools[*key];
  if (!pool) {
    pool = std::make_unique<ZanterFXPool>();
    pool->Initialize(original, poolSize, m_owner ? *m_owner : Main::Instance->GetNode());
    return true;
  }
  if (addToExisting) {
    pool->ExpandPool(poolSize - pool->PoolInfo().m_PoolSize);
    return true;
  }
  Logs::LogInfo(Logs::Cat::VFX, "GameFXPooler.CreateFXPool -> Prefab {0} with GUID {1} is already pooled!", name, *key);
  return false;
}

bool GameFXPooler::CreateFXPoolSequence(const AnimationEventVFXSequencePreset* preset) {
  if (!preset || !preset->IsValid()) {
    constexpr std::string_view Invalid = "GameFXPooler.CreateFXPoolSequence -> Invalid sequence!";
    preset ? Logs::LogError(Logs::Cat::VFX, Invalid) : Logs::LogInfo(Logs::Cat::SYSTEM, Invalid);
    return false;
  }
  std::unique_ptr<ZanterFXBaseSequencePool>& pool = m_fxSequencePools[preset];
  if (pool) {
    Logs::LogInfo(Logs::Cat::VFX, "GameFXPooler.CreateFXPoolSequence -> Sequence {0} is already pooled!",
                  preset->Name());
    return false;
  }
  pool = std::make_unique<ZanterFXBaseSequencePool>(preset);
  return true;
}

ZanterFXPool* GameFXPooler::GetFXPool(const Ref<Node>& original) const {
  if (!original) {
    Logs::LogError(Logs::Cat::SYSTEM, "GameFXPooler.GetFXPool -> Invalid prefab!");
    return nullptr;
  }
  const auto found = m_fxPools.find(PoolKeyOf(*original).value_or(0));
  return found == m_fxPools.end() ? nullptr : found->second.get();
}

ZanterFXBaseSequencePool* GameFXPooler::GetFXPoolSequence(const AnimationEventVFXSequencePreset* preset) const {
  if (!preset) Logs::LogError(Logs::Cat::VFX, "GameFXPooler.GetFXPoolSequence -> Operation failed!");
  const auto found = m_fxSequencePools.find(preset);
  return found == m_fxSequencePools.end() ? nullptr : found->second.get();
}

Ref<ZanterFXBase> GameFXPooler::GetFXInstance(const Ref<Node>& original) const {
  if (ZanterFXPool* pool = GetFXPool(original)) return pool->GetFromPool();
  Logs::LogInfo(Logs::Cat::SYSTEM, "GameFXPooler.GetFXInstance -> Invalid pool for prefab {0}!",
                original ? original->Name() : "Invalid Prefab");
  return {};
}

Ref<ZanterFXBase> GameFXPooler::TriggerZanterFX(const Ref<ZanterFXBase>& original, Node* referential,
                                                Animator* animator, const VFXPreset* preset) const {
  if (!original) {
    Logs::LogError(Logs::Cat::SYSTEM, "GameFXPooler.TriggerZanterFX -> Invalid prefab!");
    return {};
  }
  ZanterFXPool* pool = GetFXPool(&original->GetNode());
  return pool ? pool->TriggerFromPool(referential, animator, preset) : nullptr;
}

void GameFXPooler::PlayAt(Vec3 place, const Ref<ZanterFXBase>& original) const {
  const Ref<ZanterFXBase> effect = TriggerZanterFX(original, nullptr, nullptr, nullptr);
  if (!effect) return;
  effect->GetNode().SetPosition(place);
  effect->Play(nullptr, nullptr, nullptr);  // starts again, because it would emit its particles where it was before
}

ZanterFXBaseSequence* GameFXPooler::TriggerZanterFXSequence(Node* referential, Animator* animator,
                                                            const AnimationEventVFXSequencePreset* preset) const {
  ZanterFXBaseSequencePool* pool = GetFXPoolSequence(preset);
  return pool ? pool->Play(*this, referential, animator) : nullptr;
}

void GameFXPooler::Update() {
  for (const auto& [preset, pool] : m_fxSequencePools) pool->ReleaseOrphans();
}

int GameFXPooler::LentCount() const {
  int count = 0;
  for (const auto& [key, pool] : m_fxPools) count += pool->LentCount();
  return count;
}

}  // namespace Zanter
