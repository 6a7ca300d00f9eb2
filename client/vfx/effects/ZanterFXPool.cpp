/*
 * Lends out instances of effect templates and strings borrowed ones together as intro, loop and
 * outro. A triggered instance comes back through m_fxStopped, while a borrowed one stays out until
 * ReturnToPool. A sequence borrows all its elements in Start, moves on with each m_fxStopping and
 * gives them back when it passes the outro. Its pools must therefore live as long as it plays.
 */
#include "client/vfx/effects/ZanterFXPool.h"

#include "client/pawn/animation/AnimationEventPresets.h"
#include "client/vfx/effects/GameFXPooler.h"
#include "engine/animation/Animator.h"
#include "engine/world/World.h"

namespace Zanter {

// Single effects -----------------------------------------------------------------------------------------------------

ZanterFXPool::ZanterFXPool(const FXPoolInfo& info, Node& parent) : m_poolInfo(info), m_parent(&parent) {
  ExpandPool(info.m_PoolSize);
}

ZanterFXPool::~ZanterFXPool() {
  for (const Instance& instance : m_instances) {
    if (!instance.m_effect) continue;
    // The effect must not call a pool that is gone.
    instance.m_effect->m_fxStopped.RemoveAllOf(this);
    Destroy(instance.m_effect->GetNode());  // it may hang on something that outlives the match, such as the camera
  }
}

void ZanterFXPool::ExpandPool(int amount) {
  for (int i = 0; i < amount; ++i) {
    const Ref<ZanterFXBase> effect =
        m_parent->GetWorld()->Instantiate(m_poolInfo.m_ZanterFxTemplate, {.m_parent = m_parent});
    // Stopped before the pool listens, so this first stop is not reported to it.
    effect->Stop(false);
    effect->m_fxStopped.Add(Bind<&ZanterFXPool::OnFxStopped>(this));
    Rest(m_instances.emplace_back(effect));
  }
}

Ref<ZanterFXBase> ZanterFXPool::Lend(Use use) {
  // Destroyed instances go first, so that the sizes compare rightly. Of three with one destroyed
  // and two lent, two remain, both lent, and a new one is made. The search below relies on this:
  // it does not check whether it found an idle one.
  std::erase_if(m_instances, [](const Instance& instance) { return !instance.m_effect; });
  if (LentCount() == Size()) ExpandPool(1);
  Instance& instance = *std::ranges::find(m_instances, Use::Idle, &Instance::m_use);
  instance.m_use = use;
  return instance.m_effect;
}

int ZanterFXPool::LentCount() const {
  return int(std::ranges::count_if(m_instances, [](const Instance& i) { return i.m_effect && i.m_use != Use::Idle; }));
}

Ref<ZanterFXBase> ZanterFXPool::TriggerFromPool(Node* referential, Animator* animator, const VFXPreset* preset) {
  const Ref<ZanterFXBase> effect = Lend(Use::Triggered);
  effect->GetNode().SetActive(true);
  effect->Play(referential, animator, preset);
  return effect;
}

ZanterFXPool::Instance* ZanterFXPool::Find(const ZanterFXBase& effect) {
  const auto found = std::ranges::find(m_instances, &effect, [](const Instance& i) { return i.m_effect.Get(); });
  return found == m_instances.end() ? nullptr : &*found;
}

void ZanterFXPool::OnFxStopped(ZanterFXBase& effect) {
  // A borrowed instance stays with its borrower even when it stops; resting it here would let the
  // pool lend it twice.
  if (Instance* instance = Find(effect); instance && instance->m_use == Use::Triggered) Rest(*instance);
}

void ZanterFXPool::ReturnToPool(ZanterFXBase& effect) {
  // For a triggered instance this stop may already lead to Rest through the event; resting again
  // changes nothing.
  if (effect.CurFxState() != ZanterFXBase::FxState::Stopped) effect.Stop(false);
  if (Instance* instance = Find(effect)) Rest(*instance);
}

void ZanterFXPool::Rest(Instance& instance) const {
  instance.m_use = Use::Idle;
  Node& node = instance.m_effect->GetNode();
  node.SetActive(false);
  if (m_parent) node.SetParent(*m_parent, Keeping::LocalPose);
  // An effect that follows a bone adds its offset to the local pose it comes with. Without this
  // reset an offset of 1 would have grown to 2 at the second play.
  node.SetLocalPose({});
}

// Sequences ----------------------------------------------------------------------------------------------------------

ZanterFXBaseSequence::~ZanterFXBaseSequence() {
  // The effects are not given back here, only freed of listeners that would call a dead sequence.
  for (const Ref<ZanterFXBase>& effect : m_ZanterFXBases) {
    if (effect) Forget(*effect);
  }
}

// Only for an idle sequence: the slots are overwritten without giving back what they held. The
// presets must number at least three, one for each element.
void ZanterFXBaseSequence::Start(const GameFXPooler& pooler, Node* referential, Animator* animator) {
  ++m_playNumber;
  m_referential = referential;
  m_animator = animator;
  for (size_t i = 0; i < ElementCount; ++i) {
    const Ref<Node>& original = m_EventVFXPresets[i].m_ZanterVFXTemplate;
    m_ZanterFXPools[i] = original ? pooler.GetFXPool(original) : nullptr;
    m_ZanterFXBases[i] = m_ZanterFXPools[i] ? m_ZanterFXPools[i]->GetFromPool() : nullptr;
  }
  Play(EventVFXSequence::Intro);
}

void ZanterFXBaseSequence::Play(EventVFXSequence element) {
  m_CurrentSequenceElement = element;
  if (IsIdle()) return ReleaseResources();
  const Ref<ZanterFXBase> effect = m_ZanterFXBases[size_t(element)];
  // Steps over missing elements. With a loop alone, 0 leads to 1, which plays; with none at all,
  // 0, 1 and 2 lead to Count, and the sequence is idle again before Start returns.
  if (!effect) return Play(EventVFXSequence(int32_t(element) + 1));
  effect->GetNode().SetActive(true);
  effect->m_fxStopping.Add(Bind<&ZanterFXBaseSequence::OnFxSequenceElementStopping>(this));
  effect->m_fxStopped.Add(Bind<&ZanterFXBaseSequence::OnFxSequenceElementStopped>(this));
  effect->Play(m_referential.Get(), m_animator.Get(), &m_EventVFXPresets[size_t(element)]);
}

void ZanterFXBaseSequence::OnFxSequenceElementStopping(ZanterFXBase& effect) {
  // The stopped listener stays, so this effect can fade out while the next one already plays, and
  // is switched off afterwards.
  effect.m_fxStopping.RemoveAllOf(this);
  if (!IsIdle()) Play(EventVFXSequence(int32_t(m_CurrentSequenceElement) + 1));
}

void ZanterFXBaseSequence::Stop() {
  if (m_CurrentSequenceElement >= EventVFXSequence::Outro) return;
  if (const Ref<ZanterFXBase> effect = m_ZanterFXBases[size_t(m_CurrentSequenceElement)]) {
    // Stop comes before Forget, since the stopped listener is what switches the node off.
    effect->Stop(true);
    Forget(*effect);
  }
  Play(EventVFXSequence::Outro);
}

bool ZanterFXBaseSequence::IsFxSequenceElement(const ZanterFXBase& effect) const {
  return std::ranges::count(m_ZanterFXBases, &effect, &Ref<ZanterFXBase>::Get) > 0;
}

void ZanterFXBaseSequence::Forget(ZanterFXBase& effect) const {
  effect.m_fxStopping.RemoveAllOf(this);
  effect.m_fxStopped.RemoveAllOf(this);
}

void ZanterFXBaseSequence::ReleaseResources() {
  for (size_t i = 0; i < ElementCount; ++i) {
    const Ref<ZanterFXBase> effect = std::exchange(m_ZanterFXBases[i], {});
    if (!effect) continue;
    // Forget comes first, so that the stop inside ReturnToPool does not reach this sequence.
    Forget(*effect);
    m_ZanterFXPools[i]->ReturnToPool(*effect);
  }
}

ZanterFXBaseSequencePool::ZanterFXBaseSequencePool(const AnimationEventVFXSequencePreset& preset)
    : m_presets(preset.GetEventVFXPresets()) {
  for (int i = 0; i < m_PoolSize; ++i) m_FXSequencePool.emplace_back(m_presets);
}

ZanterFXBaseSequence& ZanterFXBaseSequencePool::Play(const GameFXPooler& pooler, Node* referential,
                                                     Animator* animator) {
  const auto idle = std::ranges::find_if(m_FXSequencePool, &ZanterFXBaseSequence::IsIdle);
  // A deque keeps its elements in place when it grows at the end. The returned reference and the
  // listeners bound to a sequence depend on that. Sequences are reused, so a caller who keeps one
  // should compare its PlayNumber.
  ZanterFXBaseSequence& sequence = idle == m_FXSequencePool.end() ? m_FXSequencePool.emplace_back(m_presets) : *idle;
  sequence.Start(pooler, referential, animator);
  return sequence;
}

}  // namespace Zanter
