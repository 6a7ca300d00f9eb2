#include "engine/log/Log.h"

#include "engine/event/ThreadEvent.h"
#include "engine/log/ErrorStream.h"
#include "engine/world/Inbox.h"

#include <algorithm>
#include <atomic>
#include <exception>
#include <memory>
#include <mutex>
#include <vector>

namespace Engine {
namespace {

using LogEvent = ThreadEvent<const LogEntry&>;

/// A listener on the main thread. It receives the entries through an inbox.
struct InboxListener {
  InboxListener(const LogListener& listener, Inbox& inbox) : m_listener(listener) {
    m_event->Add(listener);
    m_post = [event = m_event, &inbox](const LogEntry& entry) { inbox.Post([event, entry] { event->Raise(entry); }); };
  }
  LogListener m_listener, m_post;
  std::shared_ptr<LogEvent> m_event = std::make_shared<LogEvent>();
};

struct Listeners {
  LogEvent m_logged;
  std::mutex m_lock;
  std::vector<InboxListener> m_inboxListeners;
};
Listeners& AllListeners() {
  static Listeners& listeners = *new Listeners;  // never destroyed, as other threads can log until the process ends
  return listeners;
}

std::atomic<bool> s_printsMessages = true;

void Publish(const LogEntry& entry) {
  if (s_printsMessages || entry.m_kind != LogKind::Message) ErrorStream::Get().Write(entry);
  if (!LogEvent::IsInListener()) AllListeners().m_logged.Raise(entry);
}

std::string CurrentExceptionMessage() {
  try {
    throw;
  } catch (const std::exception& error) { return error.what(); } catch (...) {
    return "unknown exception";
  }
}

}  // namespace

void Log(LogKind kind, std::string_view text, const Object* context) {
  const bool wantsStack = kind != LogKind::Warning && kind != LogKind::Message;
  Publish({kind, std::string(text), wantsStack ? StackTrace::CaptureFrom(__builtin_return_address(0)) : StackTrace(),
           context});
}

void LogCurrentException(const Object* context) noexcept {
  Publish({LogKind::Exception, CurrentExceptionMessage(), StackTrace::OfCurrentException(), context});
}

void FlushErrorStream() { ErrorStream::Get().Flush(); }

void PrintLogMessages(bool prints) { s_printsMessages = prints; }

void AddLogListener(const LogListener& listener) { AllListeners().m_logged.Add(listener); }

void AddLogListener(const LogListener& listener, Inbox& inbox) {
  const InboxListener later(listener, inbox);
  AllListeners().m_logged.Add(later.m_post);
  std::lock_guard lock(AllListeners().m_lock);
  AllListeners().m_inboxListeners.push_back(later);
}

void RemoveLogListener(const LogListener& listener) {
  Listeners& all = AllListeners();
  all.m_logged.Remove(listener);
  std::vector<InboxListener> removed;
  {
    std::lock_guard lock(all.m_lock);
    const auto end = std::partition(all.m_inboxListeners.begin(), all.m_inboxListeners.end(),
                                    [&](const InboxListener& later) { return !(later.m_listener == listener); });
    removed.assign(end, all.m_inboxListeners.end());
    all.m_inboxListeners.erase(end, all.m_inboxListeners.end());
  }
  for (const InboxListener& later : removed) {
    all.m_logged.Remove(later.m_post);
    later.m_event->Remove(listener);  // entries that are still in the inbox don't reach the listener
  }
}

}  // namespace Engine
