#include "engine/app/EndSignals.h"

#include <csignal>
#include <initializer_list>

namespace Engine {
namespace {

volatile std::sig_atomic_t s_isAsked = 0;
void Ask(int) { s_isAsked = 1; }
void GoOn(int) {}

}  // namespace

void CatchEndSignals() {
  // Writing to a closed pipe or a file of the maximum size then only fails. These signals aren't ignored, because
  // programs that this one starts, such as a browser, would inherit that.
  for (const int signal : {SIGPIPE, SIGXFSZ}) std::signal(signal, GoOn);
  std::signal(SIGINT, Ask);
  std::signal(SIGTERM, Ask);
  if (std::signal(SIGHUP, Ask) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
}

bool IsAskedToEnd() { return s_isAsked != 0; }

}  // namespace Engine
