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
void Mix(int whole, float real, bool flag, Logs::Level level) {
  ZanterConsole::LogWarning(Format("{0} {1} {2} {3}", whole, real, flag, level));
}
void Grow() { ZanterConsole::Add("Grow", Grow); }

/// Executes a line and returns all that is printed or logged.
std::string Tell(const std::string& line) {
  const LogCapture log;
  std::string told;
  ZanterConsole::Written.Add(Bind(&told, [&](const ZanterConsole::Entry& entry) { told += entry.m_text + '\n'; }));
  ZanterConsole::Execute(line);
  ZanterConsole::Written.RemoveAllOf(&told);
  EventBase::FreeReplaced();
  return told + log.Lines();
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  Logs::SetLogLevel(Logs::Cat::SYSTEM, Logs::Level::INFO);
  ZanterConsole::Add("Login", Login, 1);
  ZanterConsole::Add("Say", Say);
  ZanterConsole::Add("Mix", Mix);
  Grow();
  const std::string text(reinterpret_cast<const char*>(data), size);

  const std::string told = Tell(text);
  const bool wasTaken = !told.empty() && told.find("***") == told.npos && told.find("no command") == told.npos;
  if (wasTaken && Tell(std::string(ZanterConsole::History().back())) != told) __builtin_trap();

  const std::string password = (std::ostringstream() << std::quoted(text)).str();
  for (const std::string start : {"Login ann ", "Login ", "Lgoin ann ", "Login ann again "}) {
    if (Tell(start + password) != Tell(start + "x")) __builtin_trap();
  }
  return 0;
}
