#include "client/game/audio/core/SoundEmitter.h"

#include "base/logging/Logs.h"
#include "client/game/audio/core/SoundController.h"
#include "client/game/audio/spatial/Obstruction.h"
#include "engine/object/Node.h"
#include "engine/sound/Sounds.h"
#include "engine/type/Schema.h"

namespace Tessaryn::Sound {

using Zanter::Logs;
using Zanter::SoundController;

namespace {

/// Stores a value unless the cache already has an equal one. Returns whether the value was stored.
template <class V, class F> bool Store(std::vector<std::pair<uint32_t, V>>& cache, uint32_t key, V value, F isSame) {
  const auto found = std::ranges::find(cache, key, &std::pair<uint32_t, V>::first);
  if (found == cache.end()) {
    cache.emplace_back(key, value);
    return true;
  }
  if (isSame(found->second, value)) return false;
  found->second = value;
  return true;
}

}  // namespace

void SoundEmitter::Describe(Schema<SoundEmitter>& schema) {
  using T = SoundEmitter;
  schema.Fields<&T::m_useEnvironment, &T::m_useObstruction, &T::m_isDynamic, &T::m_initSwitches, &T::m_initRtpcs,
                &T::m_keepAwake, &T::m_externalDependencyOnPosition, &T::m_positionHandledExternally>();
}

void SoundEmitter::Init(std::string_view name) {
  Sounds& sounds = Sounds::Of(GetWorld());
  if (IsRegistered() || !sounds.Add(&GetNode(), name.empty() ? GetNode().Name() : name)) return;
  m_sounds = &sounds;
  m_rtpcValues.reserve(8);
  m_switchValues.reserve(4);
  m_playing.reserve(64);
  m_pose = NodePose();
  RefreshPosition();
  for (const SoundSwitch& initial : m_initSwitches) initial.SetSwitch(this);
  for (const SoundRTPCValue& initial : m_initRtpcs) initial.m_RTPC.SetValue(this, initial.m_Value);
  if (ShouldKeepAwake()) RefreshBeforePlay();
}

void SoundEmitter::Shutdown() {
  if (!IsRegistered()) return;
  GoToSleep();
  std::exchange(m_sounds, nullptr)->Remove(&GetNode());
  m_rtpcValues.clear();
  m_switchValues.clear();
  m_isObstructed = false;
}

// Position

void SoundEmitter::SetIsDynamic(bool isDynamic) {
  if (std::exchange(m_isDynamic, isDynamic) == isDynamic || !m_isAwake) return;
  SoundController::RefreshDynamicSoundEmitterRegistration(this);
}

EmitterPose SoundEmitter::NodePose() const {
  const Pose pose = GetNode().WorldPose();
  return {pose.m_position, pose.m_rotation * Vec3::Forward, pose.m_rotation * Vec3::Up};
}

void SoundEmitter::UpdatePosition() { SetPositionInternal(m_positionHandledExternally ? m_externalPose : NodePose()); }

void SoundEmitter::SetPositionInternal(const EmitterPose& pose) {
  if (pose.m_pos == m_pose.m_pos && pose.m_forward == m_pose.m_forward) return;
  m_pose = pose;
  RefreshPosition();
}

void SoundEmitter::RefreshPosition() const {
  if (m_sounds) m_sounds->SetPose(&GetNode(), m_pose.m_pos, m_pose.m_forward, m_pose.m_up);
}

// Parameters and switches

void SoundEmitter::SetRTPC(uint32_t rtpcID, float value, int changeDuration) {
  const auto isNear = [](float a, float b) { return Abs(a - b) <= SoundRTPC::Tolerance; };
  if (!Store(m_rtpcValues, rtpcID, value, isNear) || !m_sounds) return;
  m_sounds->SetParameter(SoundId::Of(rtpcID), value, changeDuration, &GetNode());
}

void SoundEmitter::ResetRTPC(uint32_t rtpcID) {
  const bool wasSet = std::erase_if(m_rtpcValues, [&](const auto& entry) { return entry.first == rtpcID; });
  if (wasSet && m_sounds) m_sounds->ResetParameter(SoundId::Of(rtpcID), 0, &GetNode());
}

void SoundEmitter::SetSwitch(uint32_t switchGroup, uint32_t switchValue) {
  if (!Store(m_switchValues, switchGroup, switchValue, std::equal_to()) || !m_sounds) return;
  m_sounds->SetSwitch(&GetNode(), SoundId::Of(switchGroup), SoundId::Of(switchValue));
}

// Playing

void SoundEmitter::StopAll(int fadeTimeMS) {
  if (m_sounds) m_sounds->StopAll(&GetNode(), fadeTimeMS);
}

bool SoundEmitter::IsPlayingID(uint32_t playingID) const {
  return IsRegistered() && std::ranges::count(m_playing, playingID, &Instance::m_playingID);
}

bool SoundEmitter::IsEventPlaying(uint32_t eventID) const {
  return std::ranges::count(m_playing, eventID, &Instance::m_eventID);
}

void SoundEmitter::RefreshBeforePlay() {
  WakeUp();
  if (m_isDynamic && !m_externalDependencyOnPosition) UpdatePosition();
  if (!m_useEnvironment) return;
  SoundController::RefreshEmitterAuxValues(*this);
  if (!IsPlaying()) UpdateObstruction(*this, 0);
}

void SoundEmitter::NotifyEventFinished(uint32_t eventID, uint32_t playingID) {
  if (!std::erase_if(m_playing, [&](const Instance& instance) { return instance.m_playingID == playingID; })) {
    Logs::LogWarning(Logs::Cat::SOUND,
                     "NotifyEventFinished: Received end of event notification for an event the emitter was not "
                     "tracking. {0} - ID: {1}",
                     GetNode().Name(), eventID);
  }
  SleepIfIdle();
}

void SoundEmitter::SleepIfIdle() {
  if (m_playing.empty() && !ShouldKeepAwake()) GoToSleep();
}

void SoundEmitter::WakeUp() {
  if (!std::exchange(m_isAwake, true)) SoundController::RegisterSoundEmitter(this);
}

void SoundEmitter::GoToSleep() {
  if (!std::exchange(m_isAwake, false)) return;
  SoundController::UnregisterSoundEmitter(this);
  m_auxLastUpdateTime = 0;
}

// Clusters

bool ClusterSoundEmitter::AddReference(const Ref<Node>& object) {
  if (object) m_references.push_back({object.Id(), object->Position()});
  return bool(object);
}

bool ClusterSoundEmitter::RemoveReference(const Ref<Node>& object) {
  const auto found = std::ranges::find(m_references, object.Id(), &Reference::m_objectId);
  if (found == m_references.end()) return false;
  m_references.erase(found);
  return true;
}

bool ClusterSoundEmitter::UpdateReference(const Ref<Node>& object) {
  const auto found = std::ranges::find(m_references, object.Id(), &Reference::m_objectId);
  if (!object || found == m_references.end()) return false;
  found->m_position = object->Position();
  return true;
}

Vec3 ClusterSoundEmitter::NearestPoint(Vec3 listener) const {
  Vec3 best = m_references.front().m_position;
  for (size_t i = 1; i < m_references.size(); ++i) {
    const Vec3 from = m_references[i - 1].m_position, along = m_references[i].m_position - from;
    const Vec3 point = from + along * Clamp01(Dot(listener - from, along) / Max(along.SquaredLength(), 1e-10f));
    if ((point - listener).SquaredLength() < (best - listener).SquaredLength()) best = point;
  }
  return best;
}

void ClusterSoundEmitter::UpdatePosition() {
  if (!IsClusterEmpty()) {
    const EmitterPose pose{NearestPoint(SoundController::ListenerPosition())};
    SetPosition(pose.m_pos, pose.m_forward, pose.m_up);
  }
  SoundEmitter::UpdatePosition();
}

}  // namespace Tessaryn::Sound
