#pragma once
#include "engine/object/Object.h"

#include <cstdint>
#include <vector>

namespace Zanter {

using namespace Engine;

/// Actions in the menu of a party slot.
enum class DropdownOption : uint32_t {
  Profile = 1,
  Promote = 2,
  Kick = 4,
  Options = 8,
  Leave = 16,
  Invite = 32,
  CancelInvite = 64,
  Settings = 128,
  ExitGame = 256,
};

struct DropdownOptionData {
  DropdownOption m_dropdownOptions{};  // combination of flags

  std::vector<DropdownOption> GetOptions() const;
  static void Describe(Schema<DropdownOptionData>& schema);
};

}  // namespace Zanter
