#include "engine/log/Log.h"

#include <cstdio>
#include <exception>
#include <string>

namespace Engine {

void Log(LogKind kind, std::string_view text) {
  std::fprintf(stderr, "[%d] %.*s\n", int(kind), int(text.size()), text.data());
}

void ReportCaught() noexcept {
  std::string text = "unknown exception";
  try {
    throw;
  } catch (const std::exception& e) { text = e.what(); } catch (...) {
  }
  Log(LogKind::Exception, text);
}

}  // namespace Engine
