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

/// A space with a reverb of its own: the shapes on its node and below it. Where rooms overlap, that of the highest
/// priority counts.
class SoundRoom : public Component {
public:
  int Priority() const { return m_priority; }
  const SoundAux& ReverbAuxBus() const { return m_reverbAuxBus; }
  bool Contains(Vec3 point) const { return IsActive() && IsInAny(m_shapes, point); }

  /// Those that are switched on.
  static const std::vector<Ref<SoundRoom>>& All() { return s_all; }
  /// None outside of all.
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

/// On the listener's node: tells the sound controller which rooms it enters and leaves.
class SpatialAudioListener : public Component {
public:
  void UpdateRooms();

private:
  std::vector<Ref<SoundRoom>> m_rooms;
};

/// Gives the sounds of its node early reflections, and the reverb of the room in which the node stands, wherever the
/// listener is. The room is looked up once, with the controller's next update after the node was switched on.
class SpatialAudioEmitter : public Component {
public:
  /// Looks the room up at once.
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
