#pragma once
#include "base/core/ZanterBehaviour.h"
#include "client/game/audio/core/SoundEvent.h"
#include "engine/event/Event.h"
#include "shared/abilities/data/ProjectileStates.h"

namespace Zanter {

class PawnProto;
class ZanterFXBase;

/// Plays the effects and sounds of a projectile or an ability, one of each for every event of its life. Starting an
/// effect stops the previous one, while sounds can overlap. If the node has an animator, it plays the state with the
/// name of the event, such as OnStart.
class BaseProjectileAudioVisualComponent : public ZanterBehaviour {
public:
  using SoundEvent = Tessaryn::Sound::SoundEvent;

  /// `owner` is null while it isn't known.
  void Play(ProjectileEventType event, PawnProto* owner);
  /// Also called when the node is deactivated.
  void Stop();

  // These return null if nothing is defined for the event.
  Ref<ZanterFXBase> GetZanterFXForEvent(ProjectileEventType event) const;
  const SoundEvent* GetSoundForEvent(ProjectileEventType event) const;

  Event<ProjectileEventType, PawnProto*> m_Played;

  static void Describe(Schema<BaseProjectileAudioVisualComponent>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override {}
  void WhenDisabled() override;
  void PlayFx(ProjectileEventType event);
  void PlaySound(ProjectileEventType event, const PawnProto* owner);

  bool m_PlayVFX = true, m_PlaySound = true;
  bool m_ForceStopSound = false;  // stops the sounds with the visual, which is necessary for looping sounds
  bool m_ClusterAudio = false;    // shares one sound emitter with the owner's other projectiles
  Ref<ZanterFXBase> m_OnStartPrevizTemplate, m_OnStartFXTemplate, m_LoopingFXTemplate, m_EventTriggeredFXTemplate,
      m_OnEndFXTemplate;
  // Models for aiming and for the placed state. If they are null, the template looks the same in both.
  Ref<Node> m_PrevizLook, m_PlacedLook;
  SoundEvent m_OnStartPrevizSound, m_OnStartSound, m_LoopingSound, m_EventTriggeredSound, m_OnEndSound;

  Ref<ZanterFXBase> m_OnStartPrevizFX, m_OnStartFX, m_LoopingFX, m_EventTriggeredFX, m_OnEndFX;
  Ref<ZanterFXBase> m_PreviouslyPlayedFX;
  Ref<Tessaryn::Sound::SoundEmitter> m_SoundEmitter;
};

}  // namespace Zanter
