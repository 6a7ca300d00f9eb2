#pragma once
#include "engine/math/Quat.h"
#include "engine/object/Component.h"

#include <vector>

namespace Engine {

/// Base class of components that make their node follow other nodes, such as a bone between two others. Constraints run
/// after all animators, and before other components' EachLateFrame.
class Constraint : public Component {
public:
  static constexpr int Order = -10000;
  struct Source {
    Ref<Node> m_node;
    float m_weight = 1;  // relative to the other sources
    static void Describe(Schema<Source>&);
  };
  std::vector<Source> m_sources;
  /// 0: has no effect; 1: follows completely
  float m_weight = 1;
  static void Describe(Schema<Constraint>&);
};

/// Follows the average position of its sources.
class PositionConstraint : public Constraint {
public:
  Vec3 m_offset;
  static void Describe(Schema<PositionConstraint>&);

private:
  void EachLateFrame() override;
};

/// Follows the average rotation of its sources.
class RotationConstraint : public Constraint {
public:
  Vec3 m_offset;  // in degrees
  static void Describe(Schema<RotationConstraint>&);

private:
  void EachLateFrame() override;
};

/// Points one axis of its node at the average position of its sources.
class AimConstraint : public Constraint {
public:
  Vec3 m_axis = Vec3::Forward;
  Vec3 m_offset;  // in degrees
  /// The node's up direction points to m_upNode or, if this is null, in the direction m_up in world space.
  Ref<Node> m_upNode;
  Vec3 m_up = Vec3::Up;
  static void Describe(Schema<AimConstraint>&);

private:
  void EachLateFrame() override;
};

}  // namespace Engine
