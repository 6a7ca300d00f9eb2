#pragma once
#include "base/logging/LogFile.h"
#include "base/logging/LogLine.h"

namespace Zanter {

/// The text file, for people. A line tells its kind (V I W E X A), local time, frame, category and message; errors are
/// followed by their stack in lines that begin with S:
///
///     E 2024-05-17 01-05-09-47 00042 ONLINE - No answer from the service
class JXLogger : public ILogOutput {
public:
  JXLogger(const std::string& folder, int32_t id);

  enum class MSGTYPE : int32_t { VERBOSE, NORMAL, WARNING, ERROR, EXCEPTION, ALWAYS };

  // Lines for this file alone, without a category and whatever the levels are. They go nowhere while it isn't open.
  template <class... A> static void LOG(std::string_view text, const A&... arguments) {
    Queue(MSGTYPE::NORMAL, text, {arguments...});
  }
  template <class... A> static void LOGINFO(std::string_view text, const A&... arguments) { LOG(text, arguments...); }
  template <class... A> static void LOGAlways(std::string_view text, const A&... arguments) {
    Queue(MSGTYPE::ALWAYS, text, {arguments...});
  }
  template <class... A> static void LOGWarning(std::string_view text, const A&... arguments) {
    Queue(MSGTYPE::WARNING, text, {arguments...});
  }
  template <class... A> static void LOGVerbose(std::string_view text, const A&... arguments) {
    Queue(MSGTYPE::VERBOSE, text, {arguments...});
  }
  template <class... A> static void LOGError(std::string_view text, const A&... arguments) {
    Queue(MSGTYPE::ERROR, text, {arguments...});
  }
  template <class... A> static void LOGException(std::string_view text, const A&... arguments) {
    Queue(MSGTYPE::EXCEPTION, text, {arguments...});
  }
  static void LOGItemAdvanced(MSGTYPE type, std::string_view stackTrace, std::string_view text) {
    Queue(type, text, {}, stackTrace);
  }

  /// Stacks that are taken for errors begin above the functions of that class.
  static void AddStackFilter(std::string typeName);
  static std::string FilterStack(std::string stack);
  /// The thread that opened the logs.
  static bool AreWeInMainThread() { return Logs::IsMainThread(); }
  /// -1 on other threads.
  static int32_t GetFrameCount() { return Logs::FrameCount(); }
  /// True when the folder is there afterwards.
  static bool MakeDirectory(const std::string& path);

  const std::string& FileName() const { return m_file.Path(); }

  void Add(const LogLine& line) override;
  std::string Write() override;

private:
  using Hundredths = std::chrono::duration<int64_t, std::centi>;

  static void Queue(MSGTYPE type, std::string_view text, std::initializer_list<FormatArgument> arguments,
                    std::string_view stack = {});
  void AddStamp(const LogLine& line);
  void AddText(std::string_view text);
  void AddStack(const LogLine& line);
  void AddTakenCall(std::string_view call);

  LogFile m_file;
  std::string m_lines;
  // Date and frame as text, which many lines share.
  char m_stamp[64];
  size_t m_stampLength = 0;
  std::chrono::sys_time<Hundredths> m_stampDate;
  int32_t m_stampFrame = 0;
};

}  // namespace Zanter
