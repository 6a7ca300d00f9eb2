#pragma once
#include "base/core/ZanterBehaviour.h"
#include "engine/event/Callback.h"
#include "shared/pawn/data/ColliderSettings.h"

namespace Engine {
class Collider;
class Trigger;
struct Collision;
}  // namespace Engine

namespace Zanter {

class BaseAbility;
class PawnProto;

/// The box or sphere that detects what a weapon touches. It is enabled, and possibly resized, only during the collision
/// phases of abilities. It needs a `Trigger` or a `Body` on the same node, which reports the contacts.
class AttackCollisionComponent final : public ZanterBehaviour {
public:
  using TriggerHandler = Callback<void(Engine::Collider& other)>;
  using CollisionHandler = Callback<void(const Collision& collision)>;
  using SnapshotHandler = Callback<void(BaseAbility& ability, PawnProto& pawn, Engine::Collider& other)>;

  void Activate(const TriggerHandler& handler);
  void Activate(const CollisionHandler& handler);
  /// Moves and resizes the collider by these differences to its initial shape. Deactivate restores that shape.
  void Activate(const TriggerHandler& handler, Vec3 positionOffset, Vec3 sizeModifier, float radiusModifier);
  void Deactivate();

  Ref<Engine::Collider> Collider() const { return m_Collider; }

  bool m_IsTriggerStayActive = false;  // contacts are reported in each fixed step instead of only once
  /// For code that checks contacts against past poses by itself. While this is set, the component reports no contacts.
  SnapshotHandler m_SnapshotCollisionCallbackFunction;

  static void Describe(Schema<AttackCollisionComponent>& schema);

private:
  using ColliderType = Zanter::ColliderSettings::ColliderType;

  void OnAwake(ZanterBehaviourRegister& rbr) override;
  void OnDestroying() override {}
  void OnFixedUpdate(float deltatime) override;

  void FindCollider();
  void Reshape(Vec3 positionOffset, Vec3 sizeModifier, float radiusModifier);
  void SetColliderEnabled(bool isEnabled);
  bool ReportsContacts() const;
  void OnTrigger(Ref<Engine::Collider> other);
  void OnCollision(const Collision& collision);

  Ref<Engine::Collider> m_Collider;
  Ref<Trigger> m_Trigger;
  TriggerHandler m_TriggerCollisionCallbackFunction;
  CollisionHandler m_RigidbodyCollisionCallbackFunction;
  ColliderType m_ColliderType = ColliderType::Mesh;
  float m_InitialSphereColliderRadius = 0;
  Vec3 m_InitialBoxColliderSize, m_InitialColliderCenter;
};

/// Creates the collision object of the item in a hand. There is only one, so the index parameters are ignored.
class WeaponCollider final : public ZanterBehaviour {
public:
  int32_t m_WeaponColliderCount = 0;
  Ref<Node> m_ObjectCollider;  // the template of the collision object

  // These return null before the component has started.
  Ref<Node> GetTransform(int32_t /*index*/) const { return m_RuntimeObjectCollider; }
  Ref<AttackCollisionComponent> GetAttackCollisionComponent(int32_t /*index*/) const {
    return m_RuntimeAttackCollisionComponent;
  }

  static void Describe(Schema<WeaponCollider>& schema);

private:
  void OnAwake(ZanterBehaviourRegister& rbr) override { rbr.Set(this, true); }
  void OnStart() override;
  void OnDestroying() override;

  Ref<Node> m_RuntimeObjectCollider;
  Ref<AttackCollisionComponent> m_RuntimeAttackCollisionComponent;
};

}  // namespace Zanter
