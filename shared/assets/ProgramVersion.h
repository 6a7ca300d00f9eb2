#pragma once

namespace Zanter {

/// The version that `--version` prints.
#ifdef RETAIL
constexpr const char* ProgramVersion = "1.0";
#else
constexpr const char* ProgramVersion = "1.0 (development build)";
#endif

}  // namespace Zanter
