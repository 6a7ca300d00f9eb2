#pragma once
#include "base/logging/LogFile.h"
#include "base/logging/LogLine.h"

namespace Zanter {

/// Writes the log as a text file for people. Each line has its kind (V I W E X A, in the order of MSGTYPE), date, time,
/// frame, category and message. The time is local, on a 12-hour clock without AM or PM, and ends with hundredths of a
/// second. The stack of an error follows in lines that begin with S:
///
///     E 2024-05-17 01-05-09-47 00042 ONLINE - No response from the service
class JXLogger : public ILogOutput {
public:
  /// `id` becomes part of the file's name.
  JXLogger(const std::string& folder, int32_t id);

  enum class MSGTYPE : int32_t { VERBOSE, NORMAL, WARNING, ERROR, EXCEPTION, ALWAYS };

  // These write a line only to the open text log, without a category and regardless of the log levels. They do nothing
  // while no text log is open.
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

  /// Hides the functions of a class, such as a logging helper, at the top of captured stacks.
  static void AddStackFilter(std::string typeName);
  static std::string FilterStack(std::string stack);
  /// Returns whether this is the thread that opened the logs.
  static bool AreWeInMainThread() { return Logs::IsMainThread(); }
  /// The number of the current frame, or -1 on other threads.
  static int32_t GetFrameCount() { return Logs::FrameCount(); }
  /// Creates a folder. Returns true if the folder exists afterwards.
  static bool MakeDirectory(const std::string& path);

  const std::string& FileName() const { return m_file.Path(); }

  void Add(const LogLine& line) override;
  void AddStack(const LogLine& line) override;
  std::string Write() override;

private:
  using Hundredths = std::chrono::duration<int64_t, std::centi>;

  static void Queue(MSGTYPE type, std::string_view text, std::initializer_list<FormatArgument> arguments,
                    std::string_view stack = {});
  void AddStamp(const LogLine& line);
  void AddText(std::string_view text);
  void AddCapturedCall(std::string_view call);

  LogFile m_file;
  std::string m_lines;
  // The date and frame of the last line as text. Many lines share them.
  char m_stamp[64];
  size_t m_stampLength = 0;
  std::chrono::sys_time<Hundredths> m_stampDate;
  int32_t m_stampFrame = 0;
};

}  // namespace Zanter
