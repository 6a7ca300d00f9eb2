#pragma once
#include "client/game/audio/core/SoundEvent.h"
#include "client/game/vfx/effects/ZanterFXPool.h"
#include "engine/animation/AnimationState.h"

namespace Zanter {

class PlayerBHV;
class PlayerBlackboard;

struct PlayerSoundEventInfo {
  Tessaryn::Sound::SoundEvent m_soundEvent;
  bool m_localPlayerOnly = false;  // isn't played for other players

  static void Describe(Schema<PlayerSoundEventInfo>& schema);
};

/// Plays effects and sounds when the animator of a PlayerBHV (a player of the ball mode) enters or leaves a given
/// state. A component of the animator's node.
class PlayerAnimStateFXBehaviour : public Component {
public:
  void Initialize(PlayerBlackboard& blackboard);
  static void Describe(Schema<PlayerAnimStateFXBehaviour>& schema);

private:
  void OnStateEnter(const AnimationState& state);
  void OnStateExit(const AnimationState& state);
  /// Plays an effect from the pool. `OnStopped` returns it to the pool.
  template <auto OnStopped> void PlayFrom(ZanterFXPool& pool);
  void OnEnterFxStopped(ZanterFXBase& effect) { ReturnToPool(effect, m_onEnterZanterFXPool); }
  void OnExitFxStopped(ZanterFXBase& effect) { ReturnToPool(effect, m_onExitZanterFXPool); }
  void ReturnToPool(ZanterFXBase& effect, ZanterFXPool& pool);

  std::string m_state;  // name of the animator's state
  std::vector<PlayerSoundEventInfo> m_OnEnterSoundsEvent;
  std::vector<Tessaryn::Sound::SoundEvent> m_OnExitSoundsEvent;
  Ref<ZanterFXBase> m_onEnterZanterFXTemplate, m_onExitZanterFXTemplate;
  int32_t m_fxPoolSize = 5;

  ZanterFXPool m_onEnterZanterFXPool, m_onExitZanterFXPool;
  Ref<PlayerBHV> m_player;  // the owner of the blackboard
};

}  // namespace Zanter
