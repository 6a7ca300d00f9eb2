// Objects that the sound controller updates in each frame, in addition to emitters.
#pragma once
#include "client/game/audio/core/SoundEmitter.h"

namespace Tessaryn::Sound {

/// Base of the sounds that are placed in a scene. They are also updated while their node is inactive, which they detect
/// with UpdateActiveState.
class SoundEmitterObject : public Component {
public:
  /// Init is called when the component wakes up, Shutdown when it is destroyed.
  virtual void Init();
  virtual void Shutdown();
  virtual void Tick() {}

  const Ref<SoundEmitter>& Emitter() const { return m_emitter; }

  static void Describe(Schema<SoundEmitterObject>& schema);

protected:
  /// Calls OnActivate or OnDeactivate if the node was activated or deactivated since the last call. Returns whether it
  /// is active.
  bool UpdateActiveState();
  virtual void OnActivate() {}
  virtual void OnDeactivate() {}

private:
  friend class Zanter::SoundController;
  void WhenWoken() override { Init(); }
  void WhenDestroyed() override { Shutdown(); }

  Ref<SoundEmitter> m_emitter;  // if not set in the file, the emitter of its node
  bool m_isActive = false;
  int m_slot = -1;  // index in the controller's registry
};

class SoundLogicObject : public Component {
public:
  virtual void Init() = 0;
  virtual void Shutdown() = 0;

private:
  void WhenWoken() override { Init(); }
  void WhenDestroyed() override { Shutdown(); }
};

/// Two of these with the same parameter form a pair. While both are active, they set the parameter's global value to
/// the distance between them. The one that was created first does the work.
class SoundRtpcValueProvider : public SoundLogicObject {
public:
  void Init() override;
  void Shutdown() override;
  void OnUpdate();

  /// Makes two providers a pair. Returns false and logs a warning if this one already has a partner.
  bool LinkTo(SoundRtpcValueProvider& other);
  /// Separates a pair. Returns false and logs a warning if `other` isn't this one's partner.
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
