#pragma once
#include "shared/pawn/data/PawnDescriptor.h"

#include <string>
#include <unordered_map>

namespace Zanter {

/// Name and appearance of a player, for scoreboards that are shown after their pawn has left.
struct CachedPlayer {
  std::string m_Name;
  WeaponClass m_Class{};
  std::string m_Skin;
};
using CachedPlayers = std::unordered_map<uint32_t, CachedPlayer>;  // the key is the network id

}  // namespace Zanter
