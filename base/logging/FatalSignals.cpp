#include "base/logging/FatalSignals.h"

#include <signal.h>
#include <unistd.h>

#include <atomic>
#include <iterator>

namespace Zanter {
namespace {

constexpr int s_signals[] = {SIGABRT, SIGBUS, SIGFPE, SIGILL, SIGSEGV};
struct sigaction s_before[std::size(s_signals)];
void (*s_callback)() = nullptr;
std::atomic_flag s_isDying;

void HandleFatalSignal(int signal, siginfo_t* info, void*) {
  while (s_isDying.test_and_set()) pause();  // another thread has crashed first, and will end the process
  alarm(5);                                  // ends the process if one of the next steps hangs
  s_callback();
  for (size_t i = 0; i < std::size(s_signals); ++i) sigaction(s_signals[i], &s_before[i], nullptr);
  // A fault happens again when this function returns. A signal that was sent has to be raised again.
  if (info->si_code <= 0) raise(signal);
}

}  // namespace

void BeforeFatalSignals(void (*callback)()) {
  if (s_callback) return;
  s_callback = callback;
  // The handler gets a separate stack, because after a stack overflow there is no room on the normal one.
  static char spare[1 << 16];
  stack_t stack = {};
  if (sigaltstack(nullptr, &stack) == 0 && stack.ss_flags & SS_DISABLE) {
    stack = {.ss_sp = spare, .ss_flags = 0, .ss_size = sizeof spare};
    sigaltstack(&stack, nullptr);
  }
  struct sigaction action = {};
  action.sa_sigaction = HandleFatalSignal;
  action.sa_flags = SA_SIGINFO | SA_ONSTACK;
  for (size_t i = 0; i < std::size(s_signals); ++i) sigaction(s_signals[i], &action, &s_before[i]);
}

}  // namespace Zanter
