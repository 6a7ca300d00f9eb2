#include "engine/app/EndSignals.h"

#include <csignal>

namespace Engine {
namespace {

volatile std::sig_atomic_t s_isAsked = 0;
void Ask(int) { s_isAsked = 1; }

}  // namespace

void CatchEndSignals() {
  for (const int signal : {SIGPIPE, SIGXFSZ}) std::signal(signal, SIG_IGN);  // the write fails instead
  std::signal(SIGINT, Ask);
  std::signal(SIGTERM, Ask);
  if (std::signal(SIGHUP, Ask) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
}

bool IsAskedToEnd() { return s_isAsked != 0; }

}  // namespace Engine
