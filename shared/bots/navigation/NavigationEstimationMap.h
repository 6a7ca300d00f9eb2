#pragma once
#include "engine/math/Vec3.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {
class NavigationMesh;
}

namespace Zanter {
using namespace Engine;

/// How far it is from here to there, roughly but at once: the ways between a few anchors are measured beforehand. So a
/// bot can compare many targets without looking for a way to each.
class NavigationEstimationMap {
public:
  static constexpr std::string_view EstimationMapDirectory = "NavigationEstimations";
  static constexpr int INVALID_INDEX = -1;

  NavigationEstimationMap() = default;
  /// Measures the ways. Where none leads, it is as far as a number can say.
  NavigationEstimationMap(std::vector<Vec3> nodes, const NavigationMesh& mesh);

  /// By way of the nodes nearest to both ends; the ways to those count only when asked for. When that is one and the
  /// same node, the straight line counts.
  float GetEvaluationDistance(Vec3 start, Vec3 end, bool includeDistanceToNodes) const;

  struct Closest {
    int m_index;
    float m_distance;
  };
  /// INVALID_INDEX, and the largest distance, without nodes.
  Closest EvaluateClosestNodeIndex(Vec3 position) const;

  /// As it is stored.
  std::string ToJson() const;
  /// None for a text that doesn't hold a distance for each two nodes.
  static std::optional<NavigationEstimationMap> FromJson(const std::string& json);

private:
  std::vector<Vec3> m_Nodes;
  std::vector<std::vector<float>> m_DistanceEstimationMap;  // from each node to those after it
};

}  // namespace Zanter
