#include "client/game/vfx/effects/UnpooledEffects.h"

#include "base/logging/Logs.h"
#include "engine/content/Content.h"
#include "engine/particles/Particles.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace Zanter {

void VFXEvent::Play(Node& emitter, Vec3 direction) const {
  const Ref<Node> made = emitter.GetWorld()->Instantiate(m_VFX, {.m_pose = Pose{emitter.Position()}});
  if (made) made->Add<VFXInstance>()->Initialize(m_Duration, m_IsAttached ? &emitter : nullptr, m_Offset, direction);
}

void VFXEvent::Describe(Schema<VFXEvent>& schema) {
  schema
      .Fields<&VFXEvent::m_VFX, &VFXEvent::m_IsAttached, &VFXEvent::m_Offset, &VFXEvent::m_Duration, &VFXEvent::m_id>();
}

Ref<VFXControllerData> VFXControllerData::GetVFXDataAsset(Content& content) {
  const auto asset = content.Load<VFXControllerData>("VFXData/VFXControllerData");
  if (asset && asset->m_events.empty()) asset->RebuildDictionnary();
  return asset;
}

void VFXControllerData::RebuildDictionnary() {
  decltype(m_events) events;
  for (const VFXEvent* event : {&m_PlayerAttackTry, &m_PlayerAttackHit, &m_PlayerGrabFX}) {
    if (events.emplace(event->GetID(), event).second) continue;
    throw std::invalid_argument(Format("{0} has two events with the id {1}", Path(), event->GetID()));
  }
  m_events = std::move(events);
}

const VFXEvent* VFXControllerData::GetVFXEventByID(int32_t id) const {
  const auto found = m_events.find(id);
  return found == m_events.end() ? nullptr : found->second;
}

void VFXControllerData::Describe(Schema<VFXControllerData>& schema) {
  using T = VFXControllerData;
  schema.Fields<&T::m_PlayerAttackTry, &T::m_PlayerAttackHit, &T::m_PlayerGrabFX>();
}

// VFXInstance

void VFXInstance::Initialize(float lifeTime, Node* owner, Vec3 offset, Vec3 direction) {
  m_maxLifeTime = lifeTime;
  m_owner = owner;
  m_offset = offset;
  m_targetDirection = direction;
  if (!owner) return GetNode().SetPosition(GetNode().Position() + offset);
  GetNode().SetRotation(owner->Rotation());
  FollowOwner();
}

void VFXInstance::FollowOwner() {
  GetNode().SetPosition(m_owner->Position() + m_targetDirection * m_offset.x + m_owner->Up() * m_offset.y +
                        m_owner->Right() * m_offset.z);
}

void VFXInstance::OnUpdate(float deltatime) {
  m_timer += deltatime;
  if (m_timer > m_maxLifeTime) Destroy(GetNode());
  if (!m_owner) return;
  FollowOwner();
  GetNode().SetRotation(Quat::LookRotation(m_targetDirection, m_owner->Up() * m_offset.y));
}

// ZanterVFX

void ZanterVFX::InitializeVFX(const Ref<Node>& original, Node& location, float trailEndTime) {
  const Ref<Node> made = original ? location.GetWorld()->Instantiate(original, {.m_parent = &location}) : nullptr;
  if (!made) return Logs::LogError(Logs::Cat::SYSTEM, "VFX IS NULL, CRASH WILL OCCUR, PLEASE FIX DATA");
  m_childrenParticleSystems = made->FindAll<Particles>();
  m_trailsAndLights.Collect(*made);
  if (const Ref<Particles> root = made->Find<Particles>()) {
    m_initialDuration = root->m_duration;
    m_isLooping = root->m_loops;
  }
  m_trailEndTime = trailEndTime;
  Stop();
}

void ZanterVFX::Play() {
  for (const Ref<Particles>& particles : m_childrenParticleSystems) particles->Play();
  m_trailsAndLights.Start();
  m_isRunning = true;
}

void ZanterVFX::Stop() {
  for (const Ref<Particles>& particles : m_childrenParticleSystems) particles->Stop();
  m_trailsAndLights.Stop(m_trailEndTime);
  m_isRunning = false;
  m_duration = m_initialDuration;
}

void ZanterVFX::Update(float deltaTime) {
  if (!m_isRunning || m_isLooping) return;
  m_duration -= deltaTime;
  if (m_duration <= 0) Stop();
}

}  // namespace Zanter
