#pragma once
#include "engine/math/Gradient.h"
#include "engine/object/Object.h"

#include <string>
#include <vector>

namespace Engine {
class Node;
class Sprite;
}  // namespace Engine

namespace Zanter {
using namespace Engine;

/// A skater that can play in a team.
struct SkaterModel {
  Ref<Node> m_skaterPrefab;
  std::string m_defaultName = "PLAYER";
  Ref<Sprite> m_skaterPortrait;
  int32_t m_crowdModelId = 0;

  static void Describe(Schema<SkaterModel>& schema);
};

/// The look of a team in an arena.
struct TeamData {
  Colour m_color = Colour::White;
  Gradient m_BallGradientColor;
  std::vector<SkaterModel> m_SkaterModels;
  Colour m_LaserLinesColor{0, 0, 1}, m_LaserBeamColor{0, 0, 1};
  Colour m_EventLogMessageColor = Colour::White;

  static void Describe(Schema<TeamData>& schema);
};

}  // namespace Zanter
