#pragma once
#include "engine/math/Vec2.h"
#include "generator/skaters/Stance.h"

#include <functional>

namespace Generator {

struct Clip {
  float m_length;  // seconds
  std::function<Stance(float time)> m_stanceAt;
  Vec2 m_direction{};  // for which it is the right one of a blend
};

/// A state of the animator. On the layer of actions it plays while a parameter has a value.
struct Move {
  std::string m_parameter;
  int m_value = 1;
  std::vector<Clip> m_clips = {};
  float m_fadeIn = 0.05f;  // seconds
  bool m_loops = false;
  bool m_leavesLegs = false;    // they skate on
  std::string m_blendsBy = {};  // two parameters, with {0} for their X and Z
  struct {
    std::string m_name = {};
    float m_time = 0;
  } m_sound = {};
};

/// How one kind of skater moves.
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
