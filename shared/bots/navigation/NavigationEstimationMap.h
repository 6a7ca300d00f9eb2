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

/// Estimates the length of a path quickly, from distances between a few anchor points that were calculated in advance.
/// A bot can thus compare many targets without searching a path to each.
class NavigationEstimationMap {
public:
  static constexpr std::string_view EstimationMapDirectory = "NavigationEstimations";
  static constexpr int INVALID_INDEX = -1;

  NavigationEstimationMap() = default;
  /// Calculates the distances between all nodes. If there is no path, the distance is the largest float.
  NavigationEstimationMap(std::vector<Vec3> nodes, const NavigationMesh& mesh);

  /// Returns the distance between the nodes nearest to both points, optionally including the distances to these nodes.
  /// If both points have the same nearest node, returns the straight distance between the points.
  float GetEvaluationDistance(Vec3 start, Vec3 end, bool includeDistanceToNodes) const;

  struct Closest {
    int m_index;
    float m_distance;
  };
  /// Returns INVALID_INDEX and the largest float if there are no nodes.
  Closest EvaluateClosestNodeIndex(Vec3 position) const;

  /// Returns the map in the format of its file.
  std::string ToJson() const;
  /// Returns nullopt unless the text contains a distance for each pair of nodes.
  static std::optional<NavigationEstimationMap> FromJson(const std::string& json);

private:
  std::vector<Vec3> m_Nodes;
  std::vector<std::vector<float>> m_DistanceEstimationMap;  // distances from each node to the nodes after it
};

}  // namespace Zanter
