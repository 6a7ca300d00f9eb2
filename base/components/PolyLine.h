#pragma once
#include "base/core/ZanterBehaviour.h"
#include "engine/content/Asset.h"
#include "engine/math/Vec3.h"

#include <span>
#include <vector>

namespace Zanter {

/// The corners of a loop, which several objects may share.
class PolyLineData : public Asset {
public:
  std::vector<Vec3> m_points;
  static void Describe(Schema<PolyLineData>& schema);
};

/// A closed loop in the scene, along which something moves. Without points, all places are the origin.
class PolyLine : public ZanterBehaviour {
public:
  Ref<PolyLineData> m_lineDataContainer;
  int32_t m_offset = 0;      // the start node, counted round and round
  Ref<Node> m_refTransform;  // places the loop; none: this node

  /// In the world.
  float CalcLength() const;
  Vec3 GetWrappedNodeWS(int node) const;
  /// Counted from the start node, in the loop's own space.
  Vec3 GetNodeWithOffset(int node) const { return NodeAt(int64_t(node) + m_offset); }
  /// The point in the world that lies so many rounds from the start node. The sign doesn't matter.
  Vec3 GetPoint(float percentage, bool Reversed) const;

  static void Describe(Schema<PolyLine>& schema);

private:
  void WhenWoken() override;
  void OnAwake(ZanterBehaviourRegister&) override {}
  void OnDestroying() override {}
  Vec3 NodeAt(int64_t index) const;
  Vec3 ToWorld(Vec3 point) const;

  std::span<const Vec3> m_nodes;
};

}  // namespace Zanter
