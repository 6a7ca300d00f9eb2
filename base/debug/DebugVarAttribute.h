#pragma once
#include <cstdint>

namespace Zanter {

/// An attribute for a component's field. The debug panel shows the field's latest values:
/// `schema.Fields<&Gate::m_angle>().Annotate<&Gate::m_angle>(DebugVarAttribute{8});`
struct DebugVarAttribute {
  uint32_t NumHistory = 1;
};

}  // namespace Zanter
