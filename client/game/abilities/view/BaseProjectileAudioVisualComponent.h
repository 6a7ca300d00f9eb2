#pragma once
#include "base/core/ZanterBehaviour.h"
#include "client/game/audio/core/SoundEvent.h"
#include "engine/event/Event.h"
#include "shared/abilities/data/ProjectileStates.h"

namespace Zanter {

class PawnProto;
class ZanterFXBase;

/// What is seen and heard of a projectile, or of an ability in the arena: an effect and a sound for each event of its
/// life. One effect plays at a time; sounds overlap.
class BaseProjectileAudioVisualComponent : public ZanterBehaviour {
public:
  using SoundEvent = Tessaryn::Sound::SoundEvent;

  /// The owner is none while it isn't known.
  void Play(ProjectileEventType event, PawnProto* owner);
  /// Also comes when the visual is switched off.
  void Stop();

  // None for an event without one.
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
  bool m_ForceStopSound = false;  // its sounds end with it, as loops must
  bool m_ClusterAudio = false;    // it shares one emitter with its owner's other projectiles
  Ref<ZanterFXBase> m_OnStartPrevizTemplate, m_OnStartFXTemplate, m_LoopingFXTemplate, m_EventTriggeredFXTemplate,
      m_OnEndFXTemplate;
  // What shows while the player aims it, and once it is there. Null: the template looks the same.
  Ref<Node> m_PrevizLook, m_PlacedLook;
  SoundEvent m_OnStartPrevizSound, m_OnStartSound, m_LoopingSound, m_EventTriggeredSound, m_OnEndSound;

  Ref<ZanterFXBase> m_OnStartPrevizFX, m_OnStartFX, m_LoopingFX, m_EventTriggeredFX, m_OnEndFX;
  Ref<ZanterFXBase> m_PreviouslyPlayedFX;
  Ref<Tessaryn::Sound::SoundEmitter> m_SoundEmitter;
};

}  // namespace Zanter
