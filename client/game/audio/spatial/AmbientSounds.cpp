#include "client/game/audio/spatial/AmbientSounds.h"

#include "base/math/shapes/SimpleShape.h"
#include "client/game/audio/core/SoundController.h"
#include "engine/type/Schema.h"

#include <cfloat>

namespace Tessaryn::Sound {

using Zanter::SoundController;

namespace {

/// The point of a set of shapes that is nearest to the listener.
struct ZonePoint {
  Vec3 m_point;
  float m_distanceSqr = FLT_MAX;
  bool m_isInside = false;
};

ZonePoint FindZonePoint(const ShapeList& shapes) {
  const Vec3 listener = SoundController::ListenerPosition();
  ZonePoint best;
  for (const auto& shape : shapes) {
    if (!shape) continue;
    const auto [point, isInside] = shape->ProjectPointOnZone(listener);
    if (isInside) return {listener, 0, true};
    const float distanceSqr = (point - listener).SquaredLength();
    if (distanceSqr < best.m_distanceSqr) best = {point, distanceSqr};
  }
  return best;
}

void FaceListener(const Ref<SoundEmitter>& emitter, Vec3 from) {
  EmitterPose pose{from};
  if (const Vec3 listener = SoundController::ListenerPosition(); from != listener) {
    pose.m_forward = (listener - from).Normalized();
    if (pose.m_forward != Vec3::Up && pose.m_forward != -Vec3::Up) {
      pose.m_up = Cross(Cross(pose.m_forward, Vec3::Up), pose.m_forward).Normalized();
    }
  }
  if (emitter) emitter->SetPosition(pose.m_pos, pose.m_forward, pose.m_up);
}

void TakeOverPosition(const Ref<SoundEmitter>& emitter) {
  if (!emitter) return;
  emitter->m_positionHandledExternally = true;
  emitter->SetIsDynamic(true);
}

}  // namespace

// SoundAmbientSimpleSnap

void SoundAmbientSimpleSnap::Describe(Schema<SoundAmbientSimpleSnap>& schema) {
  schema.Fields<&SoundAmbientSimpleSnap::m_simpleShapes>();
}

void SoundAmbientSimpleSnap::Init() {
  SoundEmitterObject::Init();
  TakeOverPosition(Emitter());
}

void SoundAmbientSimpleSnap::Tick() { FaceListener(Emitter(), FindZonePoint(m_simpleShapes).m_point); }

// SoundAmbience and derived classes

void SoundAmbience::Describe(Schema<SoundAmbience>& schema) {
  using T = SoundAmbience;
  schema.Fields<&T::m_playEvent, &T::m_stopEvent, &T::m_useAttenuationAsRadius, &T::m_radius>();
}

float SoundAmbience::RadiusSqr() const {
  const float radius = m_useAttenuationAsRadius ? m_playEvent.GetMaxDistance() : m_radius;
  return radius == 0 ? FLT_MAX : radius * radius;
}

void SoundAmbience::PlayAmbience() {
  m_isPlaying = true;
  m_playEvent.Play(Emitter());
}

void SoundAmbience::StopAmbience(int fadeMs) {
  if (!std::exchange(m_isPlaying, false) || !Emitter() || !Emitter()->IsRegistered()) return;
  m_stopEvent.IsValid() ? void(m_stopEvent.Play(Emitter())) : m_playEvent.Stop(Emitter(), fadeMs);
}

void SoundAmbientZone::Describe(Schema<SoundAmbientZone>& schema) {
  using T = SoundAmbientZone;
  schema.Fields<&T::m_isVolumetric, &T::m_simpleShapes, &T::m_reverbAux, &T::m_reverbDistance>();
}

void SoundAmbientZone::Init() {
  SoundEmitterObject::Init();
  TakeOverPosition(Emitter());
}

void SoundAmbientZone::Shutdown() {
  StopAmbience();
  SoundEmitterObject::Shutdown();
}

void SoundAmbientZone::Tick() {
  if (!UpdateActiveState()) return;
  const ZonePoint nearest = FindZonePoint(m_simpleShapes);
  if (!(m_isVolumetric ? nearest.m_distanceSqr <= RadiusSqr() : nearest.m_isInside)) return StopAmbience();
  FaceListener(Emitter(), nearest.m_point);
  if (m_reverbAux.IsValid()) SendReverb(nearest.m_distanceSqr);
  if (!m_isPlaying) PlayAmbience();
}

void SoundAmbientZone::SendReverb(float distanceSqr) const {
  const float send = distanceSqr < 1e-10f ? 1 : 1 - distanceSqr / Max(m_reverbDistance * m_reverbDistance, 1e-10f);
  if (send > 0) SoundController::SetAmbientZoneAux(m_reverbAux.GetID(), send);
}

void SoundAmbient3D::Init() {
  SoundEmitterObject::Init();
  if (!Emitter()) return;
  Emitter()->m_externalDependencyOnPosition = true;
  if (Emitter()->IsRegistered() && Emitter()->ShouldKeepAwake()) Emitter()->WakeUp();
}

void SoundAmbient3D::Shutdown() {
  if (m_isPlaying) m_playEvent.Stop(Emitter(), FadeMs);
  SoundEmitterObject::Shutdown();
}

void SoundAmbient3D::Tick() {
  if (!UpdateActiveState() || !Emitter()) return;
  const float distanceSqr = (Emitter()->GetPosition() - SoundController::ListenerPosition()).SquaredLength();
  if (distanceSqr > RadiusSqr()) return StopAmbience(0);
  if (!m_isPlaying) PlayAmbience();
}

// SoundEventTrigger

void SoundEventTrigger::Describe(Schema<SoundEventTrigger>& schema) {
  using T = SoundEventTrigger;
  schema.Fields<&T::m_onEnterEvent, &T::m_onExitEvent, &T::m_triggerOnlyOnce>();
}

void SoundEventTrigger::Init() {
  SoundEmitterObject::Init();
  m_simpleShapes = GetNode().FindAll<SimpleShape::SimpleShape>(In::Children, With::ActiveOnly);
}

void SoundEventTrigger::Shutdown() {
  m_wasInside = false;
  SoundEmitterObject::Shutdown();
}

void SoundEventTrigger::Tick() {
  if (m_triggerOnlyOnce && m_hasTriggered) return;
  if (UpdateActiveState()) SetInside(IsInAny(m_simpleShapes, SoundController::ListenerPosition()));
}

void SoundEventTrigger::SetInside(bool isInside) {
  if (std::exchange(m_wasInside, isInside) == isInside) return;
  (isInside ? m_onEnterEvent : m_onExitEvent).Play(Emitter());
  m_hasTriggered |= !isInside;
}

}  // namespace Tessaryn::Sound
