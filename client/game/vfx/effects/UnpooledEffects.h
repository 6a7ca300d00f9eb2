// Effects that are created when they are needed, instead of being taken from the pools of a match.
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
  Ref<Node> m_VFX;            // template of the effect
  bool m_IsAttached = false;  // moves with the node that has played it
  Vec3 m_Offset;              // offset of an attached effect: x along its direction, y upwards, z to the right
  float m_Duration = 1;       // in seconds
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

  /// Returns the game's own data. Throws if two of its events have the same id.
  static Ref<VFXControllerData> GetVFXDataAsset(Content& content);
  /// Returns null if there is no event with this id.
  const VFXEvent* GetVFXEventByID(int32_t id) const;

  static void Describe(Schema<VFXControllerData>& schema);

private:
  void RebuildDictionnary();

  std::map<int32_t, const VFXEvent*> m_events;
};

/// Moves the effect that an event has created, and destroys it after its duration.
class VFXInstance : public ZanterBehaviour {
public:
  /// If `owner` is null, the effect is moved by the offset once and then stays there.
  void Initialize(float lifeTime, Node* owner, Vec3 offset, Vec3 direction);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, false, 1000); }
  void OnDestroying() override {}
  void OnUpdate(float deltatime) override;
  void FollowOwner();

  float m_maxLifeTime = 1, m_timer = 0;  // in seconds
  Ref<Node> m_owner;
  Vec3 m_offset, m_targetDirection;
};

/// A single instance of a template that its owner plays repeatedly.
class ZanterVFX {
public:
  /// Creates the instance, which is initially stopped. If `trailEndTime` is negative, trails keep their own duration.
  void InitializeVFX(const Ref<Node>& original, Node& location, float trailEndTime = -1);
  void Play();
  void Stop();
  /// Stops an effect that doesn't loop after its duration.
  void Update(float deltaTime);
  bool IsRunning() const { return m_isRunning; }

private:
  std::vector<Ref<Particles>> m_childrenParticleSystems;
  TrailsAndLights m_trailsAndLights;
  bool m_isLooping = false, m_isRunning = false;
  float m_initialDuration = 0, m_duration = 0, m_trailEndTime = -1;  // in seconds
};

}  // namespace Zanter
