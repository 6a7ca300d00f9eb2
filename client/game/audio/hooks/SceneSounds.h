// Components that connect scenes, animations and particles to the sound system.
#pragma once
#include "client/game/audio/core/SoundData.h"
#include "client/game/audio/core/SoundObjects.h"

namespace Engine {
class Particles;
}

namespace Tessaryn::Sound {

/// Base of sounds that play as long as a scene exists.
class SoundSceneController : public Component {
public:
  virtual void Init() {}
  virtual void Shutdown() {}

private:
  void WhenWoken() override { Init(); }
  void WhenDestroyed() override { Shutdown(); }
};

class SoundArenaController : public SoundSceneController {
public:
  void Init() override;
  void Shutdown() override;

  static void Describe(Schema<SoundArenaController>& schema);

private:
  SoundEvent m_arenaAmbiance;
  SoundAux m_arenaReverb;
};

/// Receives the sound events of animation clips.
class SoundAnimationComponent : public Component {
public:
  void PlaySound(Ref<SoundEventData> data);

  static void Describe(Schema<SoundAnimationComponent>& schema);

protected:
  Ref<SoundEmitter> m_emitter;  // if not set in the file, the first emitter on its node or below it
  bool m_playOnDefaultEmitter = false;
};

/// The sound of a type of ground.
struct SoundMaterialData : Asset {
  SoundSwitch m_materialSwitch;
  static void Describe(Schema<SoundMaterialData>& schema) { schema.Fields<&SoundMaterialData::m_materialSwitch>(); }
};

/// Assigns a sound material to the ground. It is on the node of the ground's collider.
class SoundMaterial : public Component {
public:
  const Ref<SoundMaterialData>& MaterialData() const { return m_soundMaterialData; }
  /// Sets the switch of the ground that is up to 2 m below the emitter. If that ground has no material, the previous
  /// switch stays.
  static void ApplyGroundBelow(SoundEmitter& emitter, int layer);

  static void Describe(Schema<SoundMaterial>& schema);

private:
  Ref<SoundMaterialData> m_soundMaterialData;
};

/// An animated NPC. Its footsteps need an emitter that is set in the file.
class SoundAnimationComponentNPC : public SoundAnimationComponent {
public:
  void PlayFootstep();
  void UpdateSurfaceMaterial();

  static void Describe(Schema<SoundAnimationComponentNPC>& schema);

private:
  SoundEvent m_footstepSound;
};

/// Plays one sound at the start of each cycle of a particle effect, and another one whenever particles are emitted.
class SoundParticle : public SoundEmitterObject {
public:
  void Tick() override;

  static void Describe(Schema<SoundParticle>& schema);

private:
  SoundEvent m_startCycleSound, m_burstSound;
  Ref<Particles> m_particleSystem;
  float m_previousProgressTime = 0, m_previousRemainingTime = 0;  // seconds
};

}  // namespace Tessaryn::Sound
