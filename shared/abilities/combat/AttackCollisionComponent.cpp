#include "shared/abilities/combat/AttackCollisionComponent.h"

#include "base/logging/Logs.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Trigger.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {

void AttackCollisionComponent::Describe(Schema<AttackCollisionComponent>& schema) {
  schema.Fields<&AttackCollisionComponent::m_IsTriggerStayActive>();
}

void AttackCollisionComponent::OnAwake(ZanterBehaviourRegister& rbr) {
  rbr.Set(this, false, -1, m_IsTriggerStayActive ? 1000 : -1);
  FindCollider();
  SetColliderEnabled(false);
  m_Trigger = GetNode().Find<Trigger>();
  if (m_Trigger) m_Trigger->m_entered.Add(Bind<&AttackCollisionComponent::OnTrigger>(this));
  if (const Ref<Body> body = GetNode().Find<Body>()) {
    body->Collided().Add(Bind<&AttackCollisionComponent::OnCollision>(this));
  }
}

void AttackCollisionComponent::FindCollider() {
  if (const Ref<BoxCollider> box = GetNode().Find<BoxCollider>()) {
    m_Collider = box;
    m_ColliderType = ColliderType::Box;
    m_InitialBoxColliderSize = box->Size();
  } else if (const Ref<SphereCollider> sphere = GetNode().Find<SphereCollider>()) {
    m_Collider = sphere;
    m_ColliderType = ColliderType::Sphere;
    m_InitialSphereColliderRadius = sphere->Radius();
  } else {
    m_Collider = GetNode().Find<Engine::Collider>();
    return Logs::LogError(Logs::Cat::GAMEPLAY, "You need box or sphere collider, Mesh only is not supported.");
  }
  m_InitialColliderCenter = m_Collider->Centre();
}

void AttackCollisionComponent::Activate(const TriggerHandler& handler) {
  m_TriggerCollisionCallbackFunction = handler;
  SetColliderEnabled(true);
}

void AttackCollisionComponent::Activate(const CollisionHandler& handler) {
  m_RigidbodyCollisionCallbackFunction = handler;
  SetColliderEnabled(true);
}

void AttackCollisionComponent::Activate(const TriggerHandler& handler, Vec3 positionOffset, Vec3 sizeModifier,
                                        float radiusModifier) {
  Reshape(positionOffset, sizeModifier, radiusModifier);
  Activate(handler);
}

void AttackCollisionComponent::Deactivate() {
  m_TriggerCollisionCallbackFunction = {};
  m_RigidbodyCollisionCallbackFunction = {};
  m_SnapshotCollisionCallbackFunction = {};
  SetColliderEnabled(false);
  Reshape({}, {}, 0);
}

void AttackCollisionComponent::Reshape(Vec3 positionOffset, Vec3 sizeModifier, float radiusModifier) {
  if (!m_Collider || m_ColliderType == ColliderType::Mesh) return;
  m_Collider->SetCentre(m_InitialColliderCenter + positionOffset);
  if (m_ColliderType == ColliderType::Box) {
    static_cast<BoxCollider&>(*m_Collider).SetSize(m_InitialBoxColliderSize + sizeModifier);
  } else {
    static_cast<SphereCollider&>(*m_Collider).SetRadius(m_InitialSphereColliderRadius + radiusModifier);
  }
}

void AttackCollisionComponent::SetColliderEnabled(bool isEnabled) {
  if (m_Collider) m_Collider->SetEnabled(isEnabled);
}

bool AttackCollisionComponent::ReportsContacts() const {
  return m_Collider && m_Collider->IsEnabled() && !m_SnapshotCollisionCallbackFunction;
}

// These call a copy of the handler, because the handler may call Deactivate.
void AttackCollisionComponent::OnTrigger(Ref<Engine::Collider> other) {
  if (other && ReportsContacts()) TriggerHandler{m_TriggerCollisionCallbackFunction}(*other);
}

void AttackCollisionComponent::OnCollision(const Collision& collision) {
  if (ReportsContacts()) CollisionHandler{m_RigidbodyCollisionCallbackFunction}(collision);
}

void AttackCollisionComponent::OnFixedUpdate(float) {
  for (size_t i = 0; m_Trigger && i < m_Trigger->Inside().size(); ++i) OnTrigger(m_Trigger->Inside()[i]);
}

void WeaponCollider::Describe(Schema<WeaponCollider>& schema) {
  schema.Fields<&WeaponCollider::m_WeaponColliderCount, &WeaponCollider::m_ObjectCollider>();
}

void WeaponCollider::OnStart() {
  if (!m_ObjectCollider) return;
  m_RuntimeObjectCollider = GetWorld().Instantiate(m_ObjectCollider, {.m_parent = &GetNode()});
  m_RuntimeAttackCollisionComponent = m_RuntimeObjectCollider->Find<AttackCollisionComponent>();
}

void WeaponCollider::OnDestroying() { Destroy(m_RuntimeObjectCollider); }

}  // namespace Zanter
