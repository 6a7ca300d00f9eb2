#pragma once
#include "engine/math/Quat.h"
#include "engine/object/Component.h"

#include <vector>

namespace Engine {

/// A node that follows others, such as a bone that hangs between two. It does so after all animators and before the
/// game's late frame.
class Constraint : public Component {
public:
  static constexpr int Order = -10000;
  struct Source {
    Ref<Node> m_node;
    float m_weight = 1;  // compared with the others
    static void Describe(Schema<Source>&);
  };
  std::vector<Source> m_sources;
  /// 0 leaves the node as it is, 1 lets it follow all the way.
  float m_weight = 1;
  static void Describe(Schema<Constraint>&);
};

/// Stands where its sources are, on the average.
class PositionConstraint : public Constraint {
public:
  Vec3 m_offset;
  static void Describe(Schema<PositionConstraint>&);

private:
  void EachLateFrame() override;
};

/// Is turned as its sources are, on the average.
class RotationConstraint : public Constraint {
public:
  Vec3 m_offset;  // degrees
  static void Describe(Schema<RotationConstraint>&);

private:
  void EachLateFrame() override;
};

/// Points one of its axes at its sources.
class AimConstraint : public Constraint {
public:
  Vec3 m_axis = Vec3::Forward;
  Vec3 m_offset;  // degrees
  /// Where its head is: towards a node, or else in a direction of the world.
  Ref<Node> m_upNode;
  Vec3 m_up = Vec3::Up;
  static void Describe(Schema<AimConstraint>&);

private:
  void EachLateFrame() override;
};

}  // namespace Engine
