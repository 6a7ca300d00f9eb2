// Executes arbitrary console lines. They must not crash the parser, the line in the history must have the same result
// when it is executed again, and no output may depend on a password.
#include "base/debug/ZanterConsole.h"
#include "tests/common/LogCapture.h"

#include <iomanip>
#include <sstream>

using namespace Zanter;
using ZanterDevConsole::ZanterConsole;

namespace {

void Login(std::string, std::string) {}
void Say(std::string text) { ZanterConsole::Log(text); }
void Mix(int integer, float real, bool flag, Logs::Level level) {
  ZanterConsole::LogWarning(Format("{0} {1} {2} {3}", integer, real, flag, level));
}
void Grow() { ZanterConsole::Add("Grow", Grow); }

/// Executes a line and returns all that is printed or logged.
std::string OutputOf(const std::string& line) {
  const LogCapture log;
  std::string output;
  ZanterConsole::Written.Add(Bind(&output, [&](const ZanterConsole::Entry& entry) { output += entry.m_text + '\n'; }));
  ZanterConsole::Execute(line);
  ZanterConsole::Written.RemoveAllOf(&output);
  EventBase::FreeReplaced();
  return output + log.Lines();
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  Logs::SetLogLevel(Logs::Cat::SYSTEM, Logs::Level::INFO);
  ZanterConsole::Add("Login", Login, 1);
  ZanterConsole::Add("Say", Say);
  ZanterConsole::Add("Mix", Mix);
  Grow();
  const std::string text(reinterpret_cast<const char*>(data), size);

  const std::string output = OutputOf(text);
  const bool wasTaken =
      !output.empty() && output.find("***") == output.npos && output.find("no command") == output.npos;
  if (wasTaken && OutputOf(std::string(ZanterConsole::History().back())) != output) __builtin_trap();

  const std::string password = (std::ostringstream() << std::quoted(text)).str();
  for (const std::string start : {"Login ann ", "Login ", "Lgoin ann ", "Login ann again "}) {
    if (OutputOf(start + password) != OutputOf(start + "x")) __builtin_trap();
  }
  return 0;
}
