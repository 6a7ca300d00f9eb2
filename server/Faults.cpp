#include "server/Faults.h"

#include <algorithm>
#include <iterator>

namespace Zanter::Server {

bool Faults::Set(std::string_view name) {
  static constexpr struct {
    std::string_view m_name;
    bool Faults::*m_fault;
  } faults[] = {
      {"reject", &Faults::m_reject},
      {"full", &Faults::m_full},
      {"foreign-key", &Faults::m_foreignKey},
      {"flip-bit", &Faults::m_flipBit},
      {"unknown-arena", &Faults::m_unknownArena},
      {"no-spawns", &Faults::m_noSpawns},
      {"hold-start", &Faults::m_holdStart},
      {"bad-descriptor", &Faults::m_badDescriptor},
      {"bad-team", &Faults::m_badTeam},
  };
  const auto* found = std::ranges::find(faults, name, [](const auto& fault) { return fault.m_name; });
  if (found == std::end(faults)) return false;
  this->*found->m_fault = true;
  return true;
}

}  // namespace Zanter::Server
