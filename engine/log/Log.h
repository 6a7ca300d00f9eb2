#pragma once
#include <string_view>

namespace Engine {

class Object;

enum class LogKind { Error, Assert, Warning, Message, Exception };

/// Writes an entry to the engine's log, which goes to the standard error stream and to all listeners
/// (engine/log/LogListener.h). Entries of the kinds Error and Assert contain the caller's stack. `context` is the
/// object that the entry is about. Thread-safe.
void Log(LogKind kind, std::string_view text, const Object* context = nullptr);

/// Logs the exception that is being handled, with the stack at which it was thrown. Call this in a catch block.
void LogCurrentException(const Object* context = nullptr) noexcept;

}  // namespace Engine
