#include "base/logging/Logs.h"

#include "base/logging/FatalSignals.h"
#include "base/logging/JXLogger.h"
#include "base/logging/LogQueue.h"
#include "base/logging/StructuredFileLogger.h"
#include "engine/log/LogListener.h"
#include "engine/log/StackTrace.h"
#include "engine/type/Enum.h"
#include "engine/world/Clock.h"
#include "engine/world/Time.h"

#include <array>
#include <cstdlib>

namespace Zanter {
namespace {

/// Never destroyed, because other threads may log while the process ends.
LogQueue& Queue() {
  static LogQueue& queue = *new LogQueue;
  return queue;
}

/// The arguments of Init, and the thread that called it.
struct Source {
  const Clock* m_clock;
  const Time* m_time;
  std::thread::id m_mainThread;
  std::string m_textFile;
};
Source s_source = {};
std::atomic<bool> s_hasFiles = false;

/// True while this thread is logging. Lines that the outputs and listeners log themselves are dropped.
thread_local bool t_logging = false;
struct Inside {
  Inside() { t_logging = true; }
  ~Inside() { t_logging = false; }
};

LogKind KindOf(Logs::Level level) {
  if (level == Logs::Level::ERROR) return LogKind::Error;
  return level == Logs::Level::WARNING ? LogKind::Warning : LogKind::Message;
}

// Lines of the engine's log that contain one of these texts are left out.
std::mutex s_exclusionLock;
std::vector<std::string> s_EngineLogExclusions;

bool IsExcluded(std::string_view text) {
  const std::lock_guard lock(s_exclusionLock);
  return std::any_of(s_EngineLogExclusions.begin(), s_EngineLogExclusions.end(),
                     [&](const std::string& part) { return text.find(part) != text.npos; });
}

}  // namespace

/// The category DEBUGONLY is only written to the console, and not to files.
template <size_t... I> constexpr Logs::Categories Logs::FirstCategories(std::index_sequence<I...>) {
  return {(Cat(I) == Cat::DEBUGONLY ? LogCategory{Level::WARNING, true, false, false, true}
                                    : InitCategory(GetDefaultLevel(Cat(I))))...};
}
constinit Logs::Categories Logs::s_Categories = FirstCategories(std::make_index_sequence<size_t(Cat::CAMERA) + 1>());
constinit std::atomic<bool> Logs::s_enable = true;

std::string_view PrefixOf(Logs::Cat category) {
  // Never destroyed, because the last lines are written while the process ends.
  static const auto& prefixes = *new auto([] {
    std::vector<std::string> all;
    for (const auto& entry : EnumNamesOf<Logs::Cat>()) all.push_back(Format("{0,-6}", entry.m_name));
    return all;
  }());
  return prefixes[size_t(category)];
}

void Logs::SetLogCatActive(Cat category, bool active) {
  LogCategory settings = Settings(category);
  settings.m_IsEnabled = active;
  s_Categories[size_t(category)] = settings;
}

void Logs::SetLogLevel(Cat category, Level level) {
  LogCategory settings = Settings(category);
  settings.m_MinimumLevelOutput = level;
  s_Categories[size_t(category)] = settings;
}

void Logs::ApplyOverrides(std::span<const std::pair<Cat, Level>> overrides) {
  for (const auto& [category, level] : overrides) s_Categories[size_t(category)] = InitCategory(level);
}

void Logs::Init(const Options& options) {
  static const SystemClock computer;
  Teardown();
  if (!options.m_enableLog) return;
  s_enable = true;
  AddLogListener(HandleEngineLog);
  s_source = {options.m_clock ? options.m_clock : &computer, options.m_time, std::this_thread::get_id()};

  LogQueue::Outputs outputs;
  if (options.m_enableJXLogger) {
    auto text = std::make_unique<JXLogger>(options.m_folder, options.m_id);
    s_source.m_textFile = text->FileName();
    outputs.push_back(std::move(text));
  }
  if (options.m_enableJournal) {
    outputs.push_back(std::make_unique<StructuredFileLogger>(options.m_folder, options.m_id));
  }
  if (outputs.empty()) return;
  Queue().Open(std::move(outputs));
  s_hasFiles = true;
  BeforeFatalSignals([] { Queue().FlushAfterCrash(); });
  static const bool whenExiting [[maybe_unused]] = std::atexit(Teardown) == 0;
}

void Logs::InitializeEngineLogExclusions(std::string_view texts) {
  if (texts.empty()) return;
  for (size_t begin = 0, end = 0; end != texts.npos; begin = end + 2) {
    end = texts.find("\r\n", begin);
    const std::string_view text = texts.substr(begin, end - begin);
    LogInfo(Cat::SYSTEM, "Ecluding Engine logs that contain: {0}", text);
    const std::lock_guard lock(s_exclusionLock);
    s_EngineLogExclusions.emplace_back(text);
  }
}

void Logs::HandleEngineLog(const LogEntry& entry) {
  const bool isException = entry.m_kind == LogKind::Exception;
  if (!isException && IsExcluded(entry.m_text)) return;
  const Level level = entry.m_kind == LogKind::Message   ? Level::INFO
                      : entry.m_kind == LogKind::Warning ? Level::WARNING
                                                         : Level::ERROR;
  if (!Passes(Cat::ENGINE, level)) return;
  const std::string text = (entry.m_kind == LogKind::Assert ? "Assert: " : "") + entry.m_text;
  InternalLog({.m_category = Cat::ENGINE, .m_level = level, .m_isException = isException, .m_calls = &entry.m_stack},
              text, {});
}

void Logs::Flush() { Queue().Flush(); }

void Logs::Teardown() {
  s_enable = false;
  RemoveLogListener(HandleEngineLog);
  if (s_hasFiles.exchange(false)) Queue().Close();
}

std::string Logs::TextFile() { return s_source.m_textFile; }

void Logs::InternalLog(const Message& message, std::string_view format, std::span<const FormatArgument> arguments) {
  if (t_logging) return;
  const Inside inside;
  const LogCategory outputs = Settings(message.m_category);
  if (s_hasFiles && (outputs.m_LogToJXlogger || outputs.m_LogToJournal)) {
    AddToFiles(message, outputs, format, arguments);
  }
  if (!outputs.m_LogToConsole && !OnLogMessage.HasListeners()) return;
  const std::string text = arguments.empty() ? std::string(format) : FormatAll(format, arguments);
  const std::string line = Format("{0} - {1}", PrefixOf(message.m_category), text);
  if (outputs.m_LogToConsole) Engine::Log(KindOf(message.m_level), line, message.m_context);
  OnLogMessage.Raise(message.m_category, message.m_level, line, message.m_isException);
}

bool Logs::IsMainThread() { return std::this_thread::get_id() == s_source.m_mainThread; }
int32_t Logs::FrameCount() { return IsMainThread() && s_source.m_time ? int32_t(s_source.m_time->Frame()) : -1; }

void Logs::AddToTextFile(const Message& message, std::string_view format, std::span<const FormatArgument> arguments) {
  if (t_logging || !s_hasFiles) return;
  const Inside inside;
  AddToFiles(message, {.m_LogToJXlogger = true}, format, arguments);
}

void Logs::AddToFiles(const Message& message, const LogCategory& outputs, std::string_view format,
                      std::span<const FormatArgument> arguments) {
  LogLine line = {.m_date = s_source.m_clock->Date(),
                  .m_frame = FrameCount(),
                  .m_category = message.m_category,
                  .m_level = message.m_level,
                  .m_isException = message.m_isException && message.m_level == Level::ERROR,
                  .m_toJXLogger = outputs.m_LogToJXlogger,
                  .m_toJournal = outputs.m_LogToJournal,
                  .m_hasCategory = message.m_hasCategory,
                  .m_text = format,
                  .m_stack = message.m_stack};
  if (message.m_level != Level::ERROR || !message.m_stack.empty()) return Queue().Add(line, arguments);
  const StackTrace taken = message.m_calls      ? StackTrace()
                           : message.m_isCaught ? StackTrace::OfCurrentException()
                                                : StackTrace::CaptureFrom(__builtin_return_address(0));
  line.m_isStackCaptured = !message.m_calls;
  line.m_calls = message.m_calls ? message.m_calls : &taken;
  Queue().Add(line, arguments);
}

}  // namespace Zanter
