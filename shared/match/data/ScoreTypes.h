#pragma once
#include <cstdint>
#include <span>

namespace Zanter {

enum class ScoreTypes : int32_t { TotalScore, Kills, Deaths, Captures, KillScore, CaptureScore, Defenses, Passive };

/// A kind of score that a game mode keeps.
struct ManagedScoreType {
  ScoreTypes m_type;
  bool m_isInternal = false;           // no scoreboard shows it
  bool m_isShownNotBelowZero = false;  // whatever it really is
};
/// A game mode's list lasts as long as the program.
using ManagedScoreTypes = std::span<const ManagedScoreType>;

}  // namespace Zanter
