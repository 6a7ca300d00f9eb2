/*
 * Lends effects made from one template and takes them back. A usable effect is either held by the
 * object pool or listed in m_lent, and each carries a stop listener to this pool. One from
 * TriggerFromPool comes back through OnFxStopped, whereas one from GetFromPool stays lent until
 * ReturnToPool is called. Both ways end in TakeBack, which puts the node at rest. Initialize must
 * run first, because lending uses the object pool that it creates.
 */
#include "client/game/vfx/effects/ZanterFXPool.h"

#include "base/logging/Logs.h"
#include "engine/world/World.h"

namespace Zanter {

ZanterFXPool::Instance::~Instance() {
  if (!m_effect) return;
  m_effect->m_fxStopped.RemoveAllOf(m_pool);
  Destroy(m_effect->GetNode());
}

void ZanterFXPool::Initialize(const FXPoolInfo* info, Node& parent) {
  if (!info) return Logs::LogInfo(Logs::Cat::VFX, "ZanterFXPool.Initialize -> Invalid FXPoolInfo");
  Initialize(info->m_ZanterFxTemplate, info->m_PoolSize, parent);
}

void ZanterFXPool::Initialize(const Ref<ZanterFXBase>& original, int size, Node& parent) {
  m_poolInfo = {original, size};
  m_parent = &parent;
  // m_poolInfo keeps the requested size, but the pool is made for at least one effect, so 0 or -3
  // becomes 1 here.
  size = std::max(size, 1);
  m_lent.reserve(size_t(size));
  m_templateFXPool.emplace(
      "ZanterFXPool_" + (original ? original->GetNode().Name() : "<invalid_prefab"), size,
      [this] { return OnCreatePoolFXInstance(); }, 1);
}

std::unique_ptr<ZanterFXPool::Instance> ZanterFXPool::OnCreatePoolFXInstance() {
  if (!m_poolInfo.m_ZanterFxTemplate) {
    Logs::LogError(Logs::Cat::VFX, "ZanterFXPool.CreatePoolInstance() -> invalid zanter FX Prefab!");
    return nullptr;
  }
  auto instance = std::make_unique<Instance>();
  instance->m_pool = this;
  instance->m_effect = m_parent->GetWorld()->Instantiate(m_poolInfo.m_ZanterFxTemplate, {.m_parent = m_parent});
  instance->m_effect->Stop(false);
  // Added only once, because adding a listener allocates memory.
  instance->m_effect->m_fxStopped.Add(Bind<&ZanterFXPool::OnFxStopped>(this));
  Rest(instance->m_effect->GetNode());
  return instance;
}

Ref<ZanterFXBase> ZanterFXPool::Lend(bool returnsWhenStopped) {
  // An effect that was destroyed while lent can't come back through TakeBack, so its entry is
  // dropped here.
  std::erase_if(m_lent, [](const auto& instance) { return !instance->m_effect; });
  std::unique_ptr<Instance> instance = m_templateFXPool->GetFromPool();
  if (!instance) return {};
  // An effect can also be destroyed while it rests. Its empty instance is dropped and another one
  // is taken.
  if (!instance->m_effect) return Lend(returnsWhenStopped);
  instance->m_returnsWhenStopped = returnsWhenStopped;
  instance->m_effect->SetEnabled(true);
  return m_lent.emplace_back(std::move(instance))->m_effect;
}

int ZanterFXPool::LentCount() const {
  return int(std::ranges::count_if(m_lent, [](const auto& instance) { return bool(instance->m_effect); }));
}

Ref<ZanterFXBase> ZanterFXPool::TriggerFromPool(Node* referential, Animator* animator, const VFXPreset* preset) {
  const Ref<ZanterFXBase> effect = Lend(true);
  if (!effect) return {};
  effect->GetNode().SetActive(true);
  effect->Play(referential, animator, preset);
  return effect;
}

ZanterFXPool::Instances::iterator ZanterFXPool::FindLent(const ZanterFXBase& effect) {
  return std::ranges::find(m_lent, &effect, [](const auto& instance) { return instance->m_effect.Get(); });
}

void ZanterFXPool::OnFxStopped(ZanterFXBase& effect) {
  if (const auto lent = FindLent(effect); lent != m_lent.end() && (*lent)->m_returnsWhenStopped) TakeBack(lent);
}

void ZanterFXPool::ReturnToPool(ZanterFXBase& effect) {
  // For an effect from TriggerFromPool, this stop can already take it back through OnFxStopped.
  // The search comes afterwards for that reason, and then finds nothing.
  if (effect.CurFxState() != ZanterFXBase::FxState::Stopped) effect.Stop(false);
  if (const auto lent = FindLent(effect); lent != m_lent.end()) TakeBack(lent);
}

void ZanterFXPool::TakeBack(Instances::iterator lent) {
  // Fetched first, because the move leaves *lent null.
  Node& node = (*lent)->m_effect->GetNode();
  m_templateFXPool->ReturnToPool(std::move(*lent));
  m_lent.erase(lent);
  Rest(node);
}

void ZanterFXPool::Rest(Node& effect) const {
  effect.SetActive(false);
  if (m_parent) effect.SetParent(*m_parent, Keeping::LocalPose);
  effect.SetLocalPose({});
}

}  // namespace Zanter
