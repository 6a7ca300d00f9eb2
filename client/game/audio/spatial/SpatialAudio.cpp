#include "client/game/audio/spatial/SpatialAudio.h"

#include "base/math/shapes/SimpleShape.h"
#include "client/game/audio/core/SoundController.h"
#include "client/game/audio/core/SoundEmitter.h"
#include "engine/type/Schema.h"

namespace Tessaryn::Sound {

using Zanter::SoundController;

bool IsInAny(const ShapeList& shapes, Vec3 point) {
  return std::ranges::any_of(shapes, [&](const auto& shape) { return shape && shape->IsGlobalPositionInZone(point); });
}

// Rooms

void SoundRoom::Describe(Schema<SoundRoom>& schema) {
  schema.Fields<&SoundRoom::m_priority, &SoundRoom::m_reverbAuxBus>();
}

void SoundRoom::WhenEnabled() {
  m_shapes = GetNode().FindAll<SimpleShape::SimpleShape>();
  s_all.push_back(this);
}

Ref<SoundRoom> SoundRoom::At(Vec3 point) {
  Ref<SoundRoom> best;
  for (const Ref<SoundRoom>& room : s_all) {
    if ((!best || room->m_priority > best->m_priority) && room->Contains(point)) best = room;
  }
  return best;
}

void SpatialAudioListener::UpdateRooms() {
  const Vec3 position = GetNode().Position();
  std::erase_if(m_rooms, [&](const Ref<SoundRoom>& room) {
    const bool hasLeft = !room || !room->Contains(position);
    if (hasLeft) SoundController::ExitedRoom(room);
    return hasLeft;
  });
  for (const Ref<SoundRoom>& room : SoundRoom::All()) {
    if (std::ranges::count(m_rooms, room) || !room->Contains(position)) continue;
    m_rooms.push_back(room);
    SoundController::EnteredRoom(room);
  }
}

// Emitters

void SpatialAudioEmitter::Describe(Schema<SpatialAudioEmitter>& schema) {
  using T = SpatialAudioEmitter;
  schema.Fields<&T::m_reflectAuxBus, &T::m_reflectionsAuxBusGain, &T::m_reflectionsOrder, &T::m_roomReverbAuxBusGain>();
}

void SpatialAudioEmitter::WhenWoken() {
  SetRoom({});
  if (const Ref<SoundEmitter> emitter = GetNode().Find<SoundEmitter>()) emitter->RefreshPosition();
}

void SpatialAudioEmitter::WhenEnabled() {
  SoundController::RefreshSpatialAudioEmitter(this);
  m_RefreshRequested = true;
}

void SpatialAudioEmitter::WhenDisabled() {
  if (std::exchange(m_RefreshRequested, false)) SoundController::CancelRefreshSpatialAudioEmitter(this);
  SetRoom({});
}

void SpatialAudioEmitter::WhenDestroyed() { Sounds::Of(GetWorld()).SetRoomSends(&GetNode(), {}); }

void SpatialAudioEmitter::DelayedRefresh() {
  m_RefreshRequested = false;
  SetRoom(SoundRoom::At(GetNode().Position()));
}

void SpatialAudioEmitter::SetRoom(const Ref<SoundRoom>& room) {
  m_room = room;
  const SoundSend sends[] = {{SoundId::Of(m_reflectAuxBus.GetID()), m_reflectionsOrder ? m_reflectionsAuxBusGain : 0},
                             {SoundId::Of(room ? room->ReverbAuxBus().GetID() : 0), m_roomReverbAuxBusGain}};
  Sounds::Of(GetWorld()).SetRoomSends(&GetNode(), sends);
}

}  // namespace Tessaryn::Sound
