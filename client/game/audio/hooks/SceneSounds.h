// What ties scenes, animations and particles to the sound layer.
#pragma once
#include "client/game/audio/core/SoundData.h"
#include "client/game/audio/core/SoundObjects.h"

namespace Engine {
class Particles;
}

namespace Tessaryn::Sound {

/// What sounds for as long as a scene is there.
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

/// The target of the sound events of animation clips.
class SoundAnimationComponent : public Component {
public:
  void PlaySound(Ref<SoundEventData> data);

  static void Describe(Schema<SoundAnimationComponent>& schema);

protected:
  Ref<SoundEmitter> m_emitter;  // left out: the first on its node or below it
  bool m_playOnDefaultEmitter = false;
};

/// What a kind of ground sounds like.
struct SoundMaterialData : Asset {
  SoundSwitch m_materialSwitch;
  static void Describe(Schema<SoundMaterialData>& schema) { schema.Fields<&SoundMaterialData::m_materialSwitch>(); }
};

/// Beside a collider of the ground.
class SoundMaterial : public Component {
public:
  const Ref<SoundMaterialData>& MaterialData() const { return m_soundMaterialData; }
  /// Sets the switch of the ground within 2 m below the emitter. Over ground without a material, the last one stays.
  static void ApplyGroundBelow(SoundEmitter& emitter, int layer);

  static void Describe(Schema<SoundMaterial>& schema);

private:
  Ref<SoundMaterialData> m_soundMaterialData;
};

/// Its footsteps need an emitter that is named in the file.
class SoundAnimationComponentNPC : public SoundAnimationComponent {
public:
  void PlayFootstep();
  void UpdateSurfaceMaterial();

  static void Describe(Schema<SoundAnimationComponentNPC>& schema);

private:
  SoundEvent m_footstepSound;
};

/// Plays one sound at each round of a particle effect, and another whenever particles are born.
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
