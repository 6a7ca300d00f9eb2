#include "client/game/audio/spatial/Propagation.h"

#include "client/game/audio/core/SoundController.h"
#include "client/game/audio/core/SoundEmitter.h"
#include "client/game/audio/core/SoundEvent.h"
#include "engine/render/Line.h"
#include "engine/type/Schema.h"
#include "engine/world/World.h"

namespace AudioPropagation {

using Tessaryn::Sound::SoundEmitter;
using Zanter::SoundController;

// AudioWrapper

namespace {

Ref<SoundEmitter> MovingEmitterOf(Node& node) {
  Ref<SoundEmitter> emitter = node.Find<SoundEmitter>();
  if (!emitter) emitter = node.Add<SoundEmitter>();
  emitter->SetIsDynamic(true);
  emitter->m_useObstruction = false;  // the path around the walls determines the obstruction
  return emitter;
}

}  // namespace

void AudioWrapper::PlaySound(std::string_view eventName, Node& source) {
  Tessaryn::Sound::SoundEvent::Play(eventName, MovingEmitterOf(source));
}
void AudioWrapper::StopSound(std::string_view eventName) {
  if (Sounds* sounds = SoundController::SoundEngine()) sounds->Act(eventName, {}, SoundAction::Stop);
}
void AudioWrapper::SetRTPCValue(const std::string& parameterName, float value) {
  Tessaryn::Sound::SoundRTPC{{parameterName}}.SetGlobalValue(value);
}
void AudioWrapper::SetRTPCValue(std::string_view parameterName, float value, Node& target) {
  MovingEmitterOf(target)->SetRTPC(SoundId(parameterName).Value(), value, 0);
}
void AudioWrapper::StopAll() { SoundController::RestartSequence(); }
void AudioWrapper::SetState(const std::string& groupName, const std::string& stateName) {
  Tessaryn::Sound::SoundState{{{stateName}, groupName}}.SetState();
}

// Sources

void PropagationSource::Describe(Schema<PropagationSource>& schema) {
  schema.Fields<&PropagationSource::m_soundEventName, &PropagationSource::m_playOnStart>();
}

void PropagationSource::WhenStarted() {
  if (!Propagation::Instance) return;
  m_virtualSourceIndex = Propagation::Instance->RegisterSource(*this);
  if (!m_playOnStart || m_soundEventName.empty()) return;
  AudioWrapper::PlaySound(m_soundEventName, *Propagation::Instance->GetVirtualSourceTransform(m_virtualSourceIndex));
}

void Propagation::Describe(Schema<Propagation>& schema) {
  using T = Propagation;
  schema.Fields<&T::m_rooms, &T::m_portals, &T::m_displayDebug, &T::m_virtualSourcesSmoothTime,
                &T::m_multiPathAcceptablePathObstRatio, &T::m_pathDiffToObstructionPercentage,
                &T::m_sourceObstructionPercentageRTPC>();
  schema.Optional<&T::m_listener>();
}

int Propagation::RegisterSource(const PropagationSource& source) {
  Node& node = source.GetNode();
  const Placement placement{&GetNode(), Pose{node.Position()}};
  m_virtualSources.push_back({&node, GetWorld().Create("VirtualSource_" + node.Name(), placement)});
  return int(m_virtualSources.size()) - 1;
}

float Propagation::GetVirtualSourceObstructionPercentage(int index) const {
  return size_t(index) < m_virtualSources.size() ? m_virtualSources[size_t(index)].m_obstructionPercentage : 0;
}

Ref<Node> Propagation::GetVirtualSourceTransform(int index) const {
  return size_t(index) < m_virtualSources.size() ? m_virtualSources[size_t(index)].m_transform : nullptr;
}

// Rooms

Vec3 Propagation::ToLocal(Vec3 position) const {
  return RelativePose(GetNode().WorldPose(), Pose{position}).m_position;
}

bool Propagation::IsPositionInRoom(Vec3 worldPosition, int roomIndex) const {
  return m_rooms.at(size_t(roomIndex)).Contains(ToLocal(worldPosition));
}

bool Propagation::IsPositionInSpace(Vec3 localPosition, int roomIndex, int spaceIndex) const {
  return m_rooms.at(size_t(roomIndex)).m_spaces.at(size_t(spaceIndex)).Contains(localPosition);
}

// Called in each frame

void Propagation::EachFrame() {
  const Location listener = Locate(ToLocal(m_listener ? m_listener->Position() : SoundController::ListenerPosition()));
  if (listener.m_room < 0) return;
  for (VirtualSource& source : m_virtualSources) {
    if (source.m_source && source.m_transform) UpdateSource(source, listener);
  }
}

void Propagation::UpdateSource(VirtualSource& virtualSource, const Location& listener) {
  const Location source = Locate(ToLocal(virtualSource.m_source->Position()));
  m_best.m_portals.clear();
  m_second.m_portals.clear();
  if (source.m_room != listener.m_room) GetShortestPath(listener, source, -1, m_best);
  Vec3 target = source.m_position;
  float& obstruction = virtualSource.m_obstructionPercentage = 0;
  if (!m_best.m_portals.empty()) {
    GetShortestPath(listener, source, m_best.m_portals.front(), m_second);
    target = ApparentPosition(listener.m_position, source.m_position);
    obstruction = Clamp(m_best.m_diff * m_pathDiffToObstructionPercentage, 0, 100);
  }

  Node& node = *virtualSource.m_transform;
  node.SetPosition(SmoothDamp(node.Position(), GetNode().WorldPose().TransformPoint(target),
                              virtualSource.m_currentDampVelocity, m_virtualSourcesSmoothTime,
                              GetWorld().GetTime().Delta()));
  AudioWrapper::SetRTPCValue(m_sourceObstructionPercentageRTPC, obstruction, node);
  if (!m_displayDebug) return;
  auto& [direct, best, second] = virtualSource.m_debugLines;
  DisplayPath(direct, listener.m_position, {}, ToLocal(node.Position()), {0, 0, 1, 1});
  DisplayPath(best, listener.m_position, m_best, source.m_position, {0, 1, 0, 1});
  DisplayPath(second, listener.m_position, m_second, source.m_position, {1, 0, 0, 1});
  best->SetEnabled(!m_best.m_portals.empty());
  second->SetEnabled(!m_second.m_portals.empty());
}

Vec3 Propagation::ApparentPosition(Vec3 listener, Vec3 source) const {
  const auto portal = [&](const Path& path, size_t i) -> const Portal& { return m_portals[size_t(path.m_portals[i])]; };
  Vec3 through =
      portal(m_best, 0).PassagePoint(listener, m_best.m_portals.size() > 1 ? portal(m_best, 1).m_position : source);
  const float ratio = m_multiPathAcceptablePathObstRatio;
  if (!m_second.m_portals.empty() && m_best.m_diff > ratio * m_second.m_diff) {
    const float weight = 1 - 0.5f * InverseLerp(ratio * m_second.m_diff, m_second.m_diff, m_best.m_diff);
    through = Lerp(portal(m_second, 0).m_position, through, weight);
  }
  return listener + (through - listener).Normalized() * m_best.m_distance;
}

void Propagation::DisplayPath(Ref<Line>& line, Vec3 from, const Path& path, Vec3 to, Colour colour) {
  if (!line) line = GetNode().AddChild("Path")->Add<Line>();
  std::vector<Vec3> points{from};
  for (const int portal : path.m_portals) points.push_back(m_portals[size_t(portal)].m_position);
  points.push_back(to);
  line->m_colours = {colour};
  line->SetPoints(std::move(points));
}

}  // namespace AudioPropagation
