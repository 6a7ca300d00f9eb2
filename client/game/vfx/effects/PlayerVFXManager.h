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

/// Plays a skater's effects from the pools of the match. The skater's clothing can add effects and replace others.
class PlayerVFXManager final : public IAnimationEventVFXPlayer, public HubSubscriber {
public:
  /// Must be called after the pawn's body was created. If several items replace the same preset, the first one is
  /// used.
  void Setup(std::span<const Ref<Preset>> presets, const PawnProto& pawn);
  /// Stops waiting for the event that all players are ready. Not needed: the constant effects start in Setup.
  void Destroy();

  // These return null if the effect can't be played.
  Ref<ZanterFXBase> Play(const AnimationEventVFXPreset& preset, Node* referential, Animator* animator) const;
  ZanterFXBaseSequence* PlaySequence(const AnimationEventVFXSequencePreset& preset, Node* referential,
                                     Animator* animator) const;
  void Play(const AnimationEventVFXPreset& preset, Animator& animator) override { Play(preset, nullptr, &animator); }

private:
  bool CreatePresetFXPool(const AnimationEventVFXPreset& preset) const;
  void AddOverride(const AnimationEventVFXPresetOverride* replacement, const Preset& cosmetic);
  void StartVFXs();

  const PawnProto* m_PawnProto = nullptr;
  std::vector<Ref<AnimationEventVFXPreset>> m_itemVFX;  // constant effects of the clothing
  std::unordered_map<const AnimationEventVFXPreset*, Ref<AnimationEventVFXPreset>> m_itemVFXOverride;
};

}  // namespace Zanter
