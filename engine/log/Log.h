#pragma once
#include <string_view>

namespace Engine {

class Object;

enum class LogKind { Error, Assert, Warning, Message, Exception };

/// Writes to the engine's log: the error stream, and everybody who listens (engine/log/LogListener.h). Any thread.
/// Errors and failed asserts carry the caller's stack. `context` is the object that it is about.
void Log(LogKind kind, std::string_view text, const Object* context = nullptr);

/// Logs the exception that is being handled, with the stack of its throw. Call it in a catch block.
void ReportCaught(const Object* context = nullptr) noexcept;

}  // namespace Engine
