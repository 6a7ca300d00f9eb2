#pragma once
#include "client/game/audio/spatial/PortalGraph.h"
#include "engine/object/Component.h"

namespace Engine {
class Line;
}

namespace AudioPropagation {

/// What propagation asks of the sound layer, by names. A node that lacks an emitter gets one.
struct AudioWrapper {
  static void PlaySound(std::string_view eventName, Node& source);
  /// Wherever it plays.
  static void StopSound(std::string_view eventName);
  static void SetRTPCValue(const std::string& parameterName, float value);
  static void SetRTPCValue(std::string_view parameterName, float value, Node& target);
  static void StopAll();
  static void SetState(const std::string& groupName, const std::string& stateName);
};

/// A sound that is heard through the openings between rooms.
class PropagationSource : public Component {
public:
  /// -1 without a Propagation.
  int VirtualSourceIndex() const { return m_virtualSourceIndex; }

  static void Describe(Schema<PropagationSource>& schema);

private:
  void WhenStarted() override;

  std::string m_soundEventName;
  bool m_playOnStart = true;
  int m_virtualSourceIndex = -1;
};

/// Lets sound go round corners. Each source has a virtual one that does the sounding: it stands in the direction of the
/// first portal on the way to the source, as far away as that whole way is long, and is obstructed by the detour. With
/// a second way that is nearly as short, it stands between the two.
///
/// Rooms and portals lie in the space of this node. While the listener is in no room, nothing moves.
class Propagation : public Component, public PortalGraph {
public:
  /// The one that woke last.
  static inline Ref<Propagation> Instance;

  /// For good. Returns the index of its virtual source.
  int RegisterSource(const PropagationSource& source);
  /// 0 and none for an index that doesn't exist.
  float GetVirtualSourceObstructionPercentage(int index) const;
  Ref<Node> GetVirtualSourceTransform(int index) const;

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
  void UpdateSource(VirtualSource& virtualSource, const Place& listener);
  /// Of the paths that were just found.
  Vec3 ApparentPosition(Vec3 listener, Vec3 source) const;
  void DisplayPath(Ref<Line>& line, Vec3 from, const Path& path, Vec3 to, Colour colour);

  bool m_displayDebug = false;
  float m_virtualSourcesSmoothTime = 0.2f;          // seconds
  float m_multiPathAcceptablePathObstRatio = 0.8f;  // of the two detours, from which on the second way counts
  float m_pathDiffToObstructionPercentage = 5;      // for each metre of detour
  std::string m_sourceObstructionPercentageRTPC = "RTPC_ObstructionPercentage";
  Ref<Node> m_listener;  // left out: the sound controller's

  std::vector<VirtualSource> m_virtualSources;
  Path m_best, m_second;
};

}  // namespace AudioPropagation
