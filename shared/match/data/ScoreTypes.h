#pragma once
#include <cstdint>
#include <span>

namespace Zanter {

enum class ScoreTypes : int32_t { TotalScore, Kills, Deaths, Captures, KillScore, CaptureScore, Defenses, Passive };

/// A score type that a game mode counts.
struct ManagedScoreType {
  ScoreTypes m_type;
  bool m_isInternal = false;   // not shown on any scoreboard
  bool m_clampAtZero = false;  // a negative value is shown as 0
};
/// Refers to a constant list of a game mode, which exists until the program ends.
using ManagedScoreTypes = std::span<const ManagedScoreType>;

}  // namespace Zanter
