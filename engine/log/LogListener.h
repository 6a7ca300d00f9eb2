#pragma once
#include "engine/event/Callback.h"
#include "engine/log/Log.h"
#include "engine/log/StackTrace.h"

#include <string>

namespace Engine {

class Inbox;

struct LogEntry {
  LogKind m_kind;
  std::string m_text;
  StackTrace m_stack;  // empty for warnings and messages
  Ref<const Object> m_context;
};
using LogListener = Callback<void(const LogEntry&)>;

/// Adds a listener that is called on the thread that logs, possibly by several threads at the same time. Objects of a
/// scene should use the version with an inbox instead. Entries logged by a listener only go to the error stream. All
/// functions for listeners are thread-safe.
void AddLogListener(const LogListener& listener);
/// Adds a listener that is called on the main thread, when the inbox is processed.
void AddLogListener(const LogListener& listener, Inbox& inbox);
/// Removes a listener. Waits until calls on other threads have returned, so that the listener's owner can then be
/// destroyed. It can't wait when it is called by a listener.
void RemoveLogListener(const LogListener& listener);

/// Waits until all previous entries were written to the error stream. Entries with a stack are written slightly later
/// than others.
void FlushErrorStream();

/// Sets whether plain messages are written to the error stream. The default is true. Listeners receive them in either
/// case.
void PrintLogMessages(bool prints);

}  // namespace Engine
