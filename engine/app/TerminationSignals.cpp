#include "engine/app/TerminationSignals.h"

#include <csignal>
#include <initializer_list>

namespace Engine {
namespace {

volatile std::sig_atomic_t s_isRequested = 0;
void Request(int) { s_isRequested = 1; }
void Ignore(int) {}

}  // namespace

void CatchTerminationSignals() {
  // Writing to a closed pipe or a file of the maximum size then only fails. These signals aren't ignored, because
  // programs that this one starts, such as a browser, would inherit that.
  for (const int signal : {SIGPIPE, SIGXFSZ}) std::signal(signal, Ignore);
  std::signal(SIGINT, Request);
  std::signal(SIGTERM, Request);
  if (std::signal(SIGHUP, Request) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
}

bool IsTerminationRequested() { return s_isRequested != 0; }

}  // namespace Engine
