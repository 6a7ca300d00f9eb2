#include "shared/bots/navigation/NavigationEstimationMap.h"

#include "base/json/Json.h"
#include "engine/navigation/NavigationMesh.h"

#include <algorithm>
#include <limits>

namespace Zanter {

using Quillon::Json, Quillon::JsonValue;

namespace {

constexpr float Farthest = std::numeric_limits<float>::max();

/// Points are stored as strings that contain a JSON object.
struct JsonVector3Converter {
  static JsonValue WriteJson(Vec3 point) {
    JsonValue json;
    json["x"] = point.x;
    json["y"] = point.y;
    json["z"] = point.z;
    return Json::SerializeJsonObject(json);
  }
  static Vec3 ReadJson(const JsonValue& text) {
    const JsonValue json = Json::DeserializeJsonObject(std::string(text.AsString()));
    return {float(json["x"].AsNumber()), float(json["y"].AsNumber()), float(json["z"].AsNumber())};
  }
};

}  // namespace

NavigationEstimationMap::NavigationEstimationMap(std::vector<Vec3> nodes, const NavigationMesh& mesh)
    : m_Nodes(std::move(nodes)), m_DistanceEstimationMap(m_Nodes.size()) {
  for (size_t i = 0; i < m_Nodes.size(); ++i) {
    for (size_t j = i + 1; j < m_Nodes.size(); ++j) {
      m_DistanceEstimationMap[i].push_back(mesh.GetPathLength(m_Nodes[i], m_Nodes[j]).value_or(Farthest));
    }
  }
}

NavigationEstimationMap::Closest NavigationEstimationMap::EvaluateClosestNodeIndex(Vec3 position) const {
  Closest closest{INVALID_INDEX, Farthest};
  for (size_t i = 0; i < m_Nodes.size(); ++i) {
    const float distance = Distance(position, m_Nodes[i]);
    if (distance < closest.m_distance) closest = {int(i), distance};
  }
  return closest;
}

float NavigationEstimationMap::GetEvaluationDistance(Vec3 start, Vec3 end, bool includeDistanceToNodes) const {
  const Closest from = EvaluateClosestNodeIndex(start), to = EvaluateClosestNodeIndex(end);
  const bool isNowhere = from.m_index == INVALID_INDEX || to.m_index == INVALID_INDEX;
  if (isNowhere || from.m_index == to.m_index) return Distance(start, end);
  const auto [first, second] = std::minmax(from.m_index, to.m_index);
  const float between = m_DistanceEstimationMap[size_t(first)][size_t(second - first - 1)];
  return includeDistanceToNodes ? from.m_distance + between + to.m_distance : between;
}

std::string NavigationEstimationMap::ToJson() const {
  JsonValue json;
  for (Vec3 node : m_Nodes) json["Nodes"].Add(JsonVector3Converter::WriteJson(node));
  for (const std::vector<float>& row : m_DistanceEstimationMap) {
    JsonValue distances = JsonValue::Array();
    for (float distance : row) distances.Add(distance);
    json["DistanceEstimationMap"].Add(std::move(distances));
  }
  return Json::Prettify(Json::SerializeJsonObject(json));
}

std::optional<NavigationEstimationMap> NavigationEstimationMap::FromJson(const std::string& text) {
  const JsonValue json = Json::DeserializeJsonObject(text);
  NavigationEstimationMap map;
  for (const JsonValue& node : json["Nodes"].Items()) map.m_Nodes.push_back(JsonVector3Converter::ReadJson(node));
  for (const JsonValue& row : json["DistanceEstimationMap"].Items()) {
    std::vector<float>& distances = map.m_DistanceEstimationMap.emplace_back();
    for (const JsonValue& distance : row.Items()) distances.push_back(float(distance.AsNumber()));
  }
  map.m_DistanceEstimationMap.resize(map.m_Nodes.size());  // the file may omit the empty row of the last node
  for (size_t i = 0; i < map.m_Nodes.size(); ++i) {
    if (map.m_DistanceEstimationMap[i].size() != map.m_Nodes.size() - i - 1) return std::nullopt;
  }
  return map;
}

}  // namespace Zanter
