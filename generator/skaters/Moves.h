#pragma once
#include "engine/math/Vec2.h"
#include "generator/skaters/Stance.h"

#include <functional>

namespace Generator {

struct Clip {
  float m_length;  // seconds
  std::function<Stance(float time)> m_stanceAt;
  Vec2 m_direction{};  // direction in which the clip is played, if the move blends several clips
};

/// A state of the animation graph. Actions are on layer 1, and play while their parameter has a certain value.
struct Move {
  std::string m_parameter;
  int m_value = 1;
  std::vector<Clip> m_clips = {};
  float m_fadeIn = 0.05f;  // seconds
  bool m_loops = false;
  bool m_leavesLegs = false;    // if true, the legs continue to skate
  std::string m_blendsBy = {};  // names of the two parameters that control the blend, with {0} in place of X and Z
  struct {
    std::string m_name = {};
    float m_time = 0;
  } m_sound = {};  // only for moves with one clip, because each clip plays it
};

/// All moves of one kind of skater.
struct MoveSet {
  Move m_skating;
  std::vector<Move> m_actions;
};

MoveSet UnarmedMoves();
MoveSet SwordAndShieldMoves();
MoveSet ArcherMoves();
MoveSet LongSwordMoves();
MoveSet AlchemistMoves();

}  // namespace Generator
