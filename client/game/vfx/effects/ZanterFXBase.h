#pragma once
#include "base/core/ZanterBehaviour.h"
#include "client/game/vfx/effects/TrailsAndLights.h"
#include "engine/event/Event.h"
#include "engine/type/Schema.h"

namespace Engine {
class Animator;
class Particles;
}  // namespace Engine

namespace Zanter {

struct VFXPreset;

/// Identifies the template from which an effect was created, so that pools can recognize it.
class GuidContainer : public ZanterBehaviour {
public:
  const std::string& TemplateAssetPath() const { return m_templateAssetPath; }
  const std::string& TemplateGuid() const { return m_templateGuid; }
  /// Returns the hash from the template's file, or else that of the guid. Returns 0 if neither exists; such a template
  /// can't be pooled.
  int32_t TemplateGuidHashCode() const;

  static void Describe(Schema<GuidContainer>& schema) {
    using T = GuidContainer;
    schema.Fields<&T::m_templateAssetPath, &T::m_templateGuid, &T::m_templateGuidHashCode>();
  }

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this); }
  void OnDestroying() override {}

  std::string m_templateAssetPath;
  std::string m_templateGuid;  // any text that is unique to the template
  mutable int32_t m_templateGuidHashCode = 0;
};

/// An effect that consists of particles, trails and lights, which are played together. The first particle system must
/// be the parent of all others.
class ZanterFXBase : public ZanterBehaviour {
public:
  enum class FxState : int32_t { Playing, Stopping, Stopped };

  // For effects that are switched on and off for the whole game.
  virtual void GlobalEnable() {}
  virtual void GlobalDisable() {}

  /// Attaches the effect to `referential`, unless that is null. The preset is only used if there is also an animator.
  virtual void Play(Node* referential, Animator* animator, const VFXPreset* preset);
  /// Called when the effect is about to end.
  virtual void Stopping();
  /// Doesn't deactivate the node: the pools do that with stopped effects.
  virtual void Stop(bool forceClear);

  FxState CurFxState() const { return m_curFxState; }
  /// Changes with each Play and Stop. Code that keeps a reference to a pooled effect must also store this number.
  /// Otherwise it might stop a playback that was started by other code.
  uint32_t PlayNumber() const { return m_playNumber; }
  bool IsPlaying(uint32_t playNumber) const { return playNumber == m_playNumber && m_curFxState == FxState::Playing; }
  bool IsFXEmitting() const;
  /// Can also be called for templates.
  bool HasParticleSystem() const;

  Event<ZanterFXBase&> m_fxStopping, m_fxStopped;

  static void Describe(Schema<ZanterFXBase>& schema) {
    schema.Fields<&ZanterFXBase::m_autoPlayOnStart>();
    schema.Optional<&ZanterFXBase::m_referencial>();
  }

protected:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override {}
  void OnStart() override;
  void OnUpdate(float deltatime) override;

  Ref<Particles> m_particleSystem;

private:
  void InitializeInternal(Node* referential, Animator* animator, const VFXPreset* preset);
  void Place(Node& bone, Animator& animator, const VFXPreset& preset);

  bool m_autoPlayOnStart = false;
  Ref<Node> m_referencial;  // node to which the effect is attached

  TrailsAndLights m_trailsAndLights;
  Ref<Node> m_home;  // the initial parent, which doesn't move

  FxState m_curFxState = FxState::Stopped;
  uint32_t m_playNumber = 0;
  float m_maxLifeTime = 0;  // in seconds; 0: until nothing is emitted any more
  float m_stoppingTime = 0, m_timeCounter = 0, m_trailEndTime = -1;
};

}  // namespace Zanter
