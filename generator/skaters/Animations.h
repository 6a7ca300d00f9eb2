#pragma once
#include "generator/common/Output.h"
#include "generator/skaters/Moves.h"

namespace Generator {

/// Describes what a skater's clips animate besides the bones.
struct Props {
  bool m_hasSecondGrip = false, m_hasBow = false, m_throws = false;
  float m_bladeTip = 0;  // distance of the blade's tip from the grip in metres; 0 if the weapon leaves no streak
  bool m_isHeard = true;
};

/// Writes `Animations/FOLDER/Graph` and its clips. Layer 0 contains skating, layer 1 the actions that play over it.
void WriteAnimations(Output& out, const std::string& folder, const MoveSet& moves, View view, const Props& props);
std::string StateName(const Move& move);

/// Returns the texts separated by commas.
std::string Joined(const std::vector<std::string>& texts);

}  // namespace Generator
