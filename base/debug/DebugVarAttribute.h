#pragma once
#include <cstdint>

namespace Zanter {

/// On a field of a component, shows its last values in the debug panel:
/// `schema.Fields<&Gate::m_angle>().Annotate<&Gate::m_angle>(DebugVarAttribute{8});`
struct DebugVarAttribute {
  uint32_t NumHistory = 1;
};

}  // namespace Zanter
