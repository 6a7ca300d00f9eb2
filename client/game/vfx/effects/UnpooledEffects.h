// Effects that are made when they are needed, outside the pools of a match.
#pragma once
#include "base/core/ZanterBehaviour.h"
#include "client/game/vfx/effects/TrailsAndLights.h"
#include "engine/content/Asset.h"

#include <map>

namespace Engine {
class Content;
class Particles;
}  // namespace Engine

namespace Zanter {

struct VFXBaseType {
  Ref<Node> m_VFX;            // a template
  bool m_IsAttached = false;  // it goes along with who has played it
  Vec3 m_Offset;              // when attached: along the direction, up and to the right
  float m_Duration = 1;       // seconds
  int32_t m_id = 0;

  int32_t GetID() const { return m_id; }
};

struct VFXEvent : VFXBaseType {
  void Play(Node& emitter, Vec3 direction) const;
  static void Describe(Schema<VFXEvent>& schema);
};

class VFXControllerData : public Asset {
public:
  VFXEvent m_PlayerAttackTry, m_PlayerAttackHit, m_PlayerGrabFX;

  /// The game's own. Throws when two of its events have one id.
  static Ref<VFXControllerData> GetVFXDataAsset(Content& content);
  /// None for an unknown id.
  const VFXEvent* GetVFXEventByID(int32_t id) const;

  static void Describe(Schema<VFXControllerData>& schema);

private:
  void RebuildDictionnary();

  std::map<int32_t, const VFXEvent*> m_events;
};

/// Moves what an event has made, and destroys it when its time is over.
class VFXInstance : public ZanterBehaviour {
public:
  /// Without an owner it stays where it is, plus the offset.
  void Initialize(float lifeTime, Node* owner, Vec3 offset, Vec3 direction);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, false, 1000); }
  void OnDestroying() override {}
  void OnUpdate(float deltatime) override;
  void FollowOwner();

  float m_maxLifeTime = 1, m_timer = 0;  // seconds
  Ref<Node> m_owner;
  Vec3 m_offset, m_targetDirection;
};

/// One instance of a template, which its owner plays again and again.
class ZanterVFX {
public:
  /// It begins stopped. With a trail end time below 0, trails keep their own.
  void InitializeVFX(const Ref<Node>& original, Node& location, float trailEndTime = -1);
  void Play();
  void Stop();
  /// Stops one that doesn't loop when its duration is over.
  void Update(float deltaTime);
  bool IsRunning() const { return m_isRunning; }

private:
  std::vector<Ref<Particles>> m_childrenParticleSystems;
  TrailsAndLights m_trailsAndLights;
  bool m_isLooping = false, m_isRunning = false;
  float m_initialDuration = 0, m_duration = 0, m_trailEndTime = -1;  // seconds
};

}  // namespace Zanter
