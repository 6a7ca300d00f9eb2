#pragma once
#include "generator/common/Output.h"
#include "generator/skaters/Moves.h"

namespace Generator {

/// What a skater's clips move beside his bones.
struct Props {
  bool m_hasSecondGrip = false, m_hasBow = false, m_throws = false;
  float m_bladeTip = 0;  // where it leaves a streak; 0: nowhere
  bool m_isHeard = true;
};

/// Writes `Animations/FOLDER/Graph` and its clips. Layer 0 skates; layer 1 plays the actions over it.
void WriteAnimations(Output& out, const std::string& folder, const MoveSet& moves, View view, const Props& props);
std::string StateName(const Move& move);

/// With commas between.
std::string Joined(const std::vector<std::string>& texts);

}  // namespace Generator
