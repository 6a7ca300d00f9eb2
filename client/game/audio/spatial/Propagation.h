#pragma once
#include "client/game/audio/spatial/PortalGraph.h"
#include "engine/object/Component.h"

namespace Engine {
class Line;
}

namespace AudioPropagation {

/// The functions of the sound system that propagation uses. Events and parameters are given by name. An emitter is
/// added to nodes that have none.
struct AudioWrapper {
  static void PlaySound(std::string_view eventName, Node& source);
  /// Stops the event on all emitters.
  static void StopSound(std::string_view eventName);
  static void SetRTPCValue(const std::string& parameterName, float value);
  static void SetRTPCValue(std::string_view parameterName, float value, Node& target);
  static void StopAll();
  static void SetState(const std::string& groupName, const std::string& stateName);
};

/// A sound that can be heard through the openings between rooms.
class PropagationSource : public Component {
public:
  /// Index of the virtual source in Propagation, or -1 if the scene has no Propagation.
  int VirtualSourceIndex() const { return m_virtualSourceIndex; }

  static void Describe(Schema<PropagationSource>& schema);

private:
  void WhenStarted() override;

  std::string m_soundEventName;
  bool m_playOnStart = true;
  int m_virtualSourceIndex = -1;
};

/// Lets sound travel around corners. Each source has a virtual source that plays the sound. It is placed in the
/// direction of the first portal on the path to the real source, at a distance equal to the length of the path. The
/// longer the detour, the more the sound is obstructed. If a second path is nearly as short, the virtual source is
/// placed between the two directions.
///
/// Rooms and portals use the local space of this node. While the listener isn't in a room, virtual sources don't move.
class Propagation : public Component, public PortalGraph {
public:
  /// The instance that woke up last.
  static inline Ref<Propagation> Instance;

  /// Registers a source permanently. Returns the index of its virtual source.
  int RegisterSource(const PropagationSource& source);
  /// These return 0 and null if the index doesn't exist.
  float GetVirtualSourceObstructionPercentage(int index) const;
  Ref<Node> GetVirtualSourceTransform(int index) const;

  // These throw if there is no such room or space.
  bool IsPositionInRoom(Vec3 worldPosition, int roomIndex) const;
  bool IsPositionInSpace(Vec3 localPosition, int roomIndex, int spaceIndex) const;

  static void Describe(Schema<Propagation>& schema);

private:
  struct VirtualSource {
    Ref<Node> m_source, m_transform;
    Vec3 m_currentDampVelocity;
    float m_obstructionPercentage = 0;
    std::array<Ref<Line>, 3> m_debugLines;
  };

  void WhenWoken() override { Instance = this; }
  void WhenStarted() override { Connect(); }
  void EachFrame() override;
  Vec3 ToLocal(Vec3 worldPosition) const;
  void UpdateSource(VirtualSource& virtualSource, const Location& listener);
  /// Calculates the position of a virtual source from the paths in m_best and m_second.
  Vec3 ApparentPosition(Vec3 listener, Vec3 source) const;
  void DisplayPath(Ref<Line>& line, Vec3 from, const Path& path, Vec3 to, Colour colour);

  bool m_displayDebug = false;
  float m_virtualSourcesSmoothTime = 0.2f;          // seconds
  float m_multiPathAcceptablePathObstRatio = 0.8f;  // minimum ratio of the two detours at which the second path is used
  float m_pathDiffToObstructionPercentage = 5;      // percent per metre of detour
  std::string m_sourceObstructionPercentageRTPC = "RTPC_ObstructionPercentage";
  Ref<Node> m_listener;  // if not set in the file, the listener of the sound controller

  std::vector<VirtualSource> m_virtualSources;
  Path m_best, m_second;
};

}  // namespace AudioPropagation
