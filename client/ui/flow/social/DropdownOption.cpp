/*
 * Splits a combination of option flags into a list of single options, in the order of the enum's
 * name table.
 */
#include "client/ui/flow/social/DropdownOption.h"

#include "engine/type/Enum.h"
#include "engine/type/Schema.h"

namespace Zanter {

std::vector<DropdownOption> DropdownOptionData::GetOptions() const {
  std::vector<DropdownOption> options;
  for (const auto& option : EnumNamesOf<DropdownOption>()) {
    // For example, the combination 129 gives Profile (1) and Settings (128).
    if (option.m_value & int64_t(m_dropdownOptions)) options.push_back(DropdownOption(option.m_value));
  }
  return options;
}

void DropdownOptionData::Describe(Schema<DropdownOptionData>& schema) {
  schema.Fields<&DropdownOptionData::m_dropdownOptions>();
}

}  // namespace Zanter
