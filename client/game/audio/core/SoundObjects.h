// What the sound controller updates in every frame, beside emitters.
#pragma once
#include "client/game/audio/core/SoundEmitter.h"

namespace Tessaryn::Sound {

/// Base of the sounds that a scene places. They are ticked also while their node is switched off, and notice that by
/// UpdateActiveState.
class SoundEmitterObject : public Component {
public:
  /// On waking, and at the end.
  virtual void Init();
  virtual void Shutdown();
  virtual void Tick() {}

  const Ref<SoundEmitter>& Emitter() const { return m_emitter; }

  static void Describe(Schema<SoundEmitterObject>& schema);

protected:
  /// Calls OnActivate or OnDeactivate when the node was switched since. Returns whether it is active.
  bool UpdateActiveState();
  virtual void OnActivate() {}
  virtual void OnDeactivate() {}

private:
  friend class Zanter::SoundController;
  void WhenWoken() override { Init(); }
  void WhenDestroyed() override { Shutdown(); }

  Ref<SoundEmitter> m_emitter;  // left out: that of its node
  bool m_isActive = false;
  int m_slot = -1;  // in the controller's registry
};

class SoundLogicObject : public Component {
public:
  virtual void Init() = 0;
  virtual void Shutdown() = 0;

private:
  void WhenWoken() override { Init(); }
  void WhenDestroyed() override { Shutdown(); }
};

/// Two of these with the same parameter form a pair, and keep its global value at the distance between them while both
/// are active. The one that came first leads, and does the work.
class SoundRtpcValueProvider : public SoundLogicObject {
public:
  void Init() override;
  void Shutdown() override;
  void OnUpdate();

  /// False, and a warning, when it has a partner already.
  bool LinkTo(SoundRtpcValueProvider& other);
  /// False, and a warning, when that isn't its partner.
  bool Unlink(SoundRtpcValueProvider& other);
  const SoundRTPC& RTPC() const { return m_rtpc; }

  static void Describe(Schema<SoundRtpcValueProvider>& schema);

private:
  void UpdateActiveState();
  void OnActivate() { m_isActive = true; }
  void OnDeactivate();

  SoundRTPC m_rtpc;
  Ref<SoundRtpcValueProvider> m_linkedValueProvider;
  bool m_isActive = false, m_isLeader = false;
};

}  // namespace Tessaryn::Sound
