#pragma once
#include "base/events/HubSubscriber.h"
#include "client/game/pawn/animation/AnimationEventHandler.h"

#include <span>
#include <unordered_map>

namespace Zanter {

class AnimationEventVFXPresetOverride;
class AnimationEventVFXSequencePreset;
class PawnProto;
class Preset;
class ZanterFXBase;
class ZanterFXBaseSequence;
struct EventVFXPreset;

/// Plays a skater's effects from the pools of the match. What he wears may add some and replace others.
class PlayerVFXManager final : public IAnimationEventVFXPlayer, public HubSubscriber {
public:
  /// Once he has a body. Of several replacements for one preset the first counts.
  void Setup(std::span<const Ref<Preset>> presets, const PawnProto& pawn);
  /// For who has subscribed its always-on effects to the moment when all players are ready.
  void Destroy();

  // None when it can't be played.
  Ref<ZanterFXBase> Play(const AnimationEventVFXPreset& preset, Node* referential, Animator* animator) const;
  ZanterFXBaseSequence* PlaySequence(const AnimationEventVFXSequencePreset& preset, Node* referential,
                                     Animator* animator) const;
  void Play(const AnimationEventVFXPreset& preset, Animator& animator) override { Play(preset, nullptr, &animator); }

private:
  bool CreatePresetFXPool(const AnimationEventVFXPreset& preset) const;
  void AddOverride(const AnimationEventVFXPresetOverride* replacement, const Preset& cosmetic);
  void StartVFXs();

  const PawnProto* m_PawnProto = nullptr;
  std::vector<Ref<AnimationEventVFXPreset>> m_itemVFX;  // always on
  std::unordered_map<const AnimationEventVFXPreset*, Ref<AnimationEventVFXPreset>> m_itemVFXOverride;
};

}  // namespace Zanter
