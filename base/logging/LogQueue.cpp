#include "base/logging/LogQueue.h"

#include "base/logging/JXLogger.h"
#include "engine/log/Log.h"

#include <unistd.h>

#include <algorithm>
#include <cstring>

namespace Zanter {
namespace {

using namespace std::chrono_literals;

/// True while this thread writes to the files.
thread_local bool t_isWriting = false;

/// Copies the arguments and their texts to `buffer`. Returns the size used, or 0 if they don't fit.
size_t Keep(std::span<const FormatArgument> arguments, std::span<char> buffer) {
  if (arguments.size_bytes() > buffer.size()) return 0;
  auto* kept = reinterpret_cast<FormatArgument*>(buffer.data());
  std::uninitialized_copy(arguments.begin(), arguments.end(), kept);
  std::span<char> texts = buffer.subspan(arguments.size_bytes());
  for (size_t i = 0; i < arguments.size(); ++i) {
    if (!kept[i].StoreIn(texts)) return 0;
  }
  return buffer.size() - texts.size();
}

/// Tries to lock for a limited time.
bool TryLock(std::unique_lock<std::mutex>& lock, int milliseconds) {
  while (!lock.try_lock()) {
    if (milliseconds-- == 0) return false;
    usleep(1000);
  }
  return true;
}

}  // namespace

char* LogQueue::Batch::Add(size_t size) {
  size = Aligned(size);
  if (m_size + size > m_capacity) {
    const size_t capacity = std::max(m_size + size, MaxBytes + MaxBytes / 8);
    std::unique_ptr<char[]> larger(new char[capacity]);
    m_capacity = capacity;
    std::copy_n(m_memory.get(), m_size, larger.get());
    m_memory = std::move(larger);
  }
  return m_memory.get() + std::exchange(m_size, m_size + size);
}

/// The form in which a line waits in a batch. In memory it is followed by its arguments with their texts, its format
/// string, its stack as text, and the calls of its stack.
struct LogQueue::Entry {
  LogLine m_line;
  size_t m_argumentCount;
  const char* m_kept;  // address of the arguments when their texts were copied
  size_t m_keptSize;
  size_t CallsSize() const { return m_line.m_calls ? sizeof(StackTrace) : 0; }
  size_t Size() const { return sizeof *this + m_keptSize + m_line.m_text.size() + m_line.m_stack.size() + CallsSize(); }
};

void LogQueue::Add(const LogLine& line, std::span<const FormatArgument> arguments) {
  alignas(FormatArgument) char kept[1024];
  Entry entry{line, arguments.size(), kept, Keep(arguments, kept)};
  std::string formatted;
  if (entry.m_keptSize == 0 && !arguments.empty()) {
    formatted = FormatAll(line.m_text, arguments);
    entry.m_line.m_text = formatted;
    entry.m_argumentCount = 0;
  }

  std::unique_lock lock(m_lock);
  if (!m_isOpen) return;
  char* to = m_adding.Add(entry.Size());
  const auto put = [&](std::string_view bytes) { to = std::copy(bytes.begin(), bytes.end(), to); };
  put({reinterpret_cast<const char*>(&entry), sizeof entry});
  put({kept, entry.m_keptSize});
  put(entry.m_line.m_text);
  put(entry.m_line.m_stack);
  put({reinterpret_cast<const char*>(line.m_calls), entry.CallsSize()});
  if (line.m_calls) ++m_unwrittenStacks;

  const bool isFull = m_adding.Size() > MaxBytes || !m_isWorking;
  if (!m_isUrgent && (line.m_level == Logs::Level::ERROR || m_adding.Size() > MaxBytes / 2)) {
    m_isUrgent = true;
    m_wake.notify_one();
  }
  lock.unlock();
  if (isFull) Flush();
}

void LogQueue::WriteLine() {
  auto& entry = *reinterpret_cast<Entry*>(m_writing.Next());
  LogLine line = entry.m_line;
  char* kept = reinterpret_cast<char*>(&entry + 1);
  const char* format = kept + entry.m_keptSize;
  line.m_stack = {format + line.m_text.size(), line.m_stack.size()};
  line.m_text = {format, line.m_text.size()};
  m_writing.Take(entry.Size());  // taken off first, so that a crash in the following code only loses this line
  StackTrace calls;
  if (line.m_calls) {
    std::memcpy(&calls, line.m_stack.data() + line.m_stack.size(), sizeof calls);
    line.m_calls = &calls;
  }

  std::string large;
  if (entry.m_argumentCount > 0) {
    const std::span arguments(reinterpret_cast<FormatArgument*>(kept), entry.m_argumentCount);
    for (FormatArgument& argument : arguments) argument.Relocate(kept - entry.m_kept);
    const std::string_view text = FormatAllTo(m_text, line.m_text, arguments);
    // A text is never cut inside a character, so up to 3 bytes may be unused.
    const bool isCut = text.size() + 4 > sizeof m_text;
    if (isCut) large = FormatAll(line.m_text, arguments);
    line.m_text = isCut ? large : text;
  }
  if (m_hasCrashed) line.m_calls = nullptr;  // looking up names needs locks and memory, which may not be available now
  if (line.m_calls) return WriteError(line);
  for (auto& output : m_outputs) output->Add(line);
}

/// Writes an error with its stack, or without it if the error has occurred before. The line itself is written first,
/// because looking up the first names takes a third of a second, on a busy machine much longer, and the process may be
/// killed.
void LogQueue::WriteError(LogLine& line) {
  const auto [count, isNew] = m_errors.Count(line.m_text, *line.m_calls, line.m_date);
  if (count == 0) return;
  if (count > 1) {
    m_counted = Format("{0} ({1} times)", line.m_text, count);
    line.m_text = m_counted;
  }
  if (!isNew) line.m_calls = nullptr;
  for (auto& output : m_outputs) output->Add(line);
  if (!line.m_calls) return;
  WriteFiles();
  m_functions = line.m_calls->ToString();
  if (line.m_isStackCaptured) m_functions = JXLogger::FilterStack(std::move(m_functions));
  line.m_stack = m_functions;
  for (auto& output : m_outputs) output->AddStack(line);
}

void LogQueue::WriteFiles() {
  for (auto& output : m_outputs) m_failures += output->Write();
}

/// Code in here must not log, because the lock is held.
void LogQueue::WriteBatch() {
  while (!m_writing.IsEmpty() && !m_isLate) {
    const bool hasCalls = reinterpret_cast<const Entry*>(m_writing.Next())->m_line.m_calls;
    try {
      WriteLine();
    } catch (const std::bad_alloc&) {}  // without memory, this line or its stack is missing
    if (hasCalls) --m_unwrittenStacks;
  }
  m_writing.Clear();
  WriteFiles();
}

void LogQueue::WaitForStacks(int milliseconds) const {
  for (; milliseconds > 0 && m_unwrittenStacks > 0; --milliseconds) usleep(1000);
}

void LogQueue::Flush() {
  std::string failures;
  {
    std::lock_guard writing(m_writingLock);
    {
      std::lock_guard lock(m_lock);
      std::swap(m_adding, m_writing);
    }
    t_isWriting = true;
    WriteBatch();
    t_isWriting = false;
    failures.swap(m_failures);
  }
  if (!failures.empty()) Engine::Log(LogKind::Warning, failures);
}

void LogQueue::FlushAfterCrash() {
  if (!t_isWriting) WaitForStacks(2000);
  m_hasCrashed = true;
  std::unique_lock writing(m_writingLock, std::defer_lock), lock(m_lock, std::defer_lock);
  // Another thread can hold m_writingLock for long while it waits for the disk. m_lock is only held for long if this
  // thread crashed while holding it, so this function goes on without it.
  if (!t_isWriting && !TryLock(writing, 1000)) return;
  TryLock(lock, 100);
  WriteBatch();  // lines that this thread hadn't finished
  std::swap(m_adding, m_writing);
  WriteBatch();
}

void LogQueue::Open(Outputs outputs) {
  std::lock_guard writing(m_writingLock);
  std::lock_guard lock(m_lock);
  m_outputs = std::move(outputs);
  m_isLate = false;
  m_unwrittenStacks = 0;
  m_isOpen = m_isWorking = true;
  try {
    m_worker = std::thread([this] { Work(); });
  } catch (const std::system_error&) {
    m_isWorking = false;  // the system allows no more threads, so those that log write the lines
  }
}

void LogQueue::Work() {
  for (bool isOpen = true; isOpen;) {
    {
      std::unique_lock lock(m_lock);
      m_wake.wait_for(lock, 100ms, [this] { return m_isUrgent || !m_isOpen; });
      m_isUrgent = false;
      isOpen = m_isOpen;
    }
    Flush();
  }
  std::lock_guard lock(m_lock);
  m_isWorking = false;
  m_ended.notify_one();
}

void LogQueue::Close() {
  WaitForStacks(10'000);
  std::unique_lock lock(m_lock);
  if (!m_isOpen) return;
  m_isOpen = false;
  m_wake.notify_one();
  m_isLate = !m_ended.wait_for(lock, 256ms, [this] { return !m_isWorking; });
  lock.unlock();
  if (m_isLate) return m_worker.detach();  // it ends after its current line, when the disk responds
  if (m_worker.joinable()) m_worker.join();
  std::unique_lock writing(m_writingLock, std::defer_lock);  // other threads may be in Flush
  m_isLate = !TryLock(writing, 256);
  if (!m_isLate) m_outputs.clear();
}

}  // namespace Zanter
