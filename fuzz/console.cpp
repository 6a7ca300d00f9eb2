// Console lines of any kind: none may break the parser, what the history keeps of a command runs the same again, and
// nothing that comes back depends on a password.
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

/// All that anybody gets to see of a line.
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
