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

/// Tells pools which template an effect was made from.
class GuidContainer : public ZanterBehaviour {
public:
  const std::string& TemplateAssetPath() const { return m_templateAssetPath; }
  const std::string& TemplateGuid() const { return m_templateGuid; }
  /// That of the guid, unless the file names one. 0 without either: such a template can't be pooled.
  int32_t TemplateGuidHashCode() const;

  static void Describe(Schema<GuidContainer>& schema) {
    using T = GuidContainer;
    schema.Fields<&T::m_templateAssetPath, &T::m_templateGuid, &T::m_templateGuidHashCode>();
  }

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this); }
  void OnDestroying() override {}

  std::string m_templateAssetPath;
  std::string m_templateGuid;  // any text that no other template has
  mutable int32_t m_templateGuidHashCode = 0;
};

/// One effect: the particles, trails and lights of a tree, played together. The first particles are above all others.
class ZanterFXBase : public ZanterBehaviour {
public:
  enum class FxState : int32_t { Playing, Stopping, Stopped };

  // For effects that belong to a switch of the whole game
  virtual void GlobalEnable() {}
  virtual void GlobalDisable() {}

  /// It hangs on the referential, if there is one. The preset only counts together with an animator.
  virtual void Play(Node* referential, Animator* animator, const VFXPreset* preset);
  /// Its time is nearly over.
  virtual void Stopping();
  /// Leaves the state as it is: pools switch off what has stopped.
  virtual void Stop(bool forceClear);

  FxState CurFxState() const { return m_curFxState; }
  /// Changes with each Play and Stop. Who keeps a pooled effect keeps this too, or might stop somebody else's play.
  uint32_t PlayNumber() const { return m_playNumber; }
  bool IsPlaying(uint32_t playNumber) const { return playNumber == m_playNumber && m_curFxState == FxState::Playing; }
  bool IsFXEmitting() const;
  /// Works for templates, too.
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
  Ref<Node> m_referencial;  // where it plays

  TrailsAndLights m_trailsAndLights;
  Ref<Node> m_home;  // its first parent, which stands still

  FxState m_curFxState = FxState::Stopped;
  uint32_t m_playNumber = 0;
  float m_maxLifeTime = 0;  // seconds; 0: until nothing is emitted
  float m_stoppingTime = 0, m_timeCounter = 0, m_trailEndTime = -1;
};

}  // namespace Zanter
