#pragma once
#include <string_view>

namespace Zanter::Server {

/// What a server does wrong from now on, because somebody wants to see how clients take it.
struct Faults {
  bool m_reject = false;         // nobody is let in
  bool m_full = false;           // and told that there is no seat left
  bool m_foreignKey = false;     // another server's key signs ours
  bool m_flipBit = false;        // encrypted messages arrive with a wrong bit
  bool m_unknownArena = false;   // nobody has the arena that is played
  bool m_noSpawns = false;       // no pawn takes part
  bool m_holdStart = false;      // the match never begins
  bool m_badDescriptor = false;  // the last pawn is of a kind that nobody knows
  bool m_badTeam = false;        // or in a team that doesn't exist

  /// By its name on the console, such as "unknown-arena". False when there is none of that name.
  bool Set(std::string_view name);
};

}  // namespace Zanter::Server
