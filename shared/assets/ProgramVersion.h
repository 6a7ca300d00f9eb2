#pragma once

namespace Zanter {

/// What `--version` prints after the program's name.
#ifdef RETAIL
constexpr const char* ProgramVersion = "1.0";
#else
constexpr const char* ProgramVersion = "1.0 (development build)";
#endif

}  // namespace Zanter
