#pragma once
#include "base/core/ZanterBehaviour.h"
#include "engine/content/Asset.h"
#include "engine/math/Vec3.h"

#include <span>
#include <vector>

namespace Zanter {

/// The points of a closed loop. Several objects may share them.
class PolyLineData : public Asset {
public:
  std::vector<Vec3> m_points;
  static void Describe(Schema<PolyLineData>& schema);
};

/// A closed loop in the scene, for objects that move along it. Without points, every position is the origin.
class PolyLine : public ZanterBehaviour {
public:
  Ref<PolyLineData> m_lineDataContainer;
  int32_t m_offset = 0;      // index of the start point; wraps around
  Ref<Node> m_refTransform;  // transforms the loop into the world; null: this node

  /// CalcLength and GetWrappedNodeWS use world space.
  float CalcLength() const;
  Vec3 GetWrappedNodeWS(int node) const;
  /// Returns a point in the loop's own space. Index 0 is the start point.
  Vec3 GetNodeWithOffset(int node) const { return NodeAt(int64_t(node) + m_offset); }
  /// Returns the world position at a fraction of the loop's length from the start point: 0.5 is halfway round. The sign
  /// of `percentage` is ignored.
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
