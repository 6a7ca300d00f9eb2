#include "client/online/ParametersModule.h"

namespace Zanter {

using Quillon::JsonValue;

const JsonValue& ParametersModule::GetGroup(std::string_view groupName) const {
  static const JsonValue none;
  const auto found = m_Groups.find(groupName);
  return found == m_Groups.end() ? none : found->second;
}

bool ParametersModule::IsModuleEnabled(std::string_view className) const {
  return GetGroup("tamsk-clientModuleSwitches")[className].AsFlag();
}

}  // namespace Zanter
