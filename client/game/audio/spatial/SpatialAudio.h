#pragma once
#include "client/game/audio/core/SoundHandles.h"
#include "engine/math/Vec3.h"
#include "engine/object/Component.h"

#include <vector>

namespace Tessaryn::SimpleShape {
class SimpleShape;
}

namespace Tessaryn::Sound {

using ShapeList = std::vector<Ref<SimpleShape::SimpleShape>>;
bool IsInAny(const ShapeList& shapes, Vec3 point);

/// A room with its own reverb. It consists of the shapes on its node and below it. Where rooms overlap, the one with
/// the highest priority is used.
class SoundRoom : public Component {
public:
  int Priority() const { return m_priority; }
  const SoundAux& ReverbAuxBus() const { return m_reverbAuxBus; }
  bool Contains(Vec3 point) const { return IsActive() && IsInAny(m_shapes, point); }

  /// All enabled rooms.
  static const std::vector<Ref<SoundRoom>>& All() { return s_all; }
  /// Returns the room that contains the point, or null if there is none.
  static Ref<SoundRoom> At(Vec3 point);

  static void Describe(Schema<SoundRoom>& schema);

private:
  void WhenEnabled() override;
  void WhenDisabled() override { std::erase(s_all, this); }

  int m_priority = 0;
  SoundAux m_reverbAuxBus;
  ShapeList m_shapes;
  static inline std::vector<Ref<SoundRoom>> s_all;
};

/// Informs the sound controller about the rooms that the listener enters and leaves. It is on the listener's node.
class SpatialAudioListener : public Component {
public:
  void UpdateRooms();

private:
  std::vector<Ref<SoundRoom>> m_rooms;
};

/// Adds early reflections to the sounds of its node, and the reverb of the node's room, regardless of the listener's
/// position. The room is only determined once, in the controller's next update after the node was enabled.
///
/// Reflections are the effect of a bus and aren't traced along the walls of the arena, so there are no limits for the
/// length of their paths or for diffraction. Propagation lets sounds travel around corners.
class SpatialAudioEmitter : public Component {
public:
  /// Determines the room immediately.
  void DelayedRefresh();
  const Ref<SoundRoom>& Room() const { return m_room; }

  static void Describe(Schema<SpatialAudioEmitter>& schema);

private:
  void WhenWoken() override;
  void WhenEnabled() override;
  void WhenDisabled() override;
  void WhenDestroyed() override;
  void SetRoom(const Ref<SoundRoom>& room);

  SoundAux m_reflectAuxBus;
  float m_reflectionsAuxBusGain = 1;
  uint32_t m_reflectionsOrder = 1;  // 0: no reflections
  float m_roomReverbAuxBusGain = 1;

  bool m_RefreshRequested = false;
  Ref<SoundRoom> m_room;
};

}  // namespace Tessaryn::Sound
