#pragma once
#include <string_view>

namespace Engine {

enum class LogKind { Error, Assert, Warning, Message, Exception };

/// Writes to the engine's log. Any thread.
void Log(LogKind kind, std::string_view text);

/// Logs the exception that is being handled, with the stack of its throw. Call it in a catch block.
void ReportCaught() noexcept;

}  // namespace Engine
