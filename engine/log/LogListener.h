#pragma once
#include "engine/event/Call.h"
#include "engine/log/Log.h"
#include "engine/log/Stack.h"

#include <string>

namespace Engine {

class Inbox;

struct LogEntry {
  LogKind m_kind;
  std::string m_text;
  Stack m_stack;  // empty for warnings and messages
  Ref<const Object> m_context;
};
using LogListener = Call<void(const LogEntry&)>;

/// The listener is called on the thread that logs, several at a time if need be. Scene objects use an inbox instead.
/// What a listener logs goes to the error stream only. Any thread may add and remove.
void AddLogListener(const LogListener& listener);
/// The listener is called on the main thread, when the inbox is delivered.
void AddLogListener(const LogListener& listener, Inbox& inbox);
/// Waits for calls on other threads to end, so that the listener's owner may go. (From inside a listener it can't
/// wait.)
void RemoveLogListener(const LogListener& listener);

/// Returns when all entries so far have reached the error stream, where those with a stack arrive a moment late.
void FlushErrorStream();

/// Whether plain messages go to the error stream, as they do at first. Listeners get them either way.
void PrintLogMessages(bool prints);

}  // namespace Engine
