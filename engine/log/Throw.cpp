// Stores the stack of each throw, so that a catch block can log where the exception was thrown.
#include "engine/log/StackTrace.h"

#include <dlfcn.h>

#include <algorithm>
#include <cstring>
#include <exception>
#include <mutex>

namespace Engine {
namespace {

/// The last exceptions thrown by all threads. They are identified by the address of the thrown object, as an exception
/// can be caught on another thread, or after others were thrown.
struct Throws {
  static constexpr size_t Kept = 64;
  struct Throw {
    const void* m_object = nullptr;
    StackTrace m_stack;
  };
  std::mutex m_lock;
  Throw m_last[Kept];
  size_t m_count = 0;
};
constinit Throws s_throws;

void KeepThrow(const void* object, const void* returnAddress) {
  const StackTrace stack = StackTrace::CaptureFrom(returnAddress);
  std::lock_guard lock(s_throws.m_lock);
  s_throws.m_last[s_throws.m_count++ % Throws::Kept] = {object, stack};
}

}  // namespace

StackTrace StackTrace::OfCurrentException() {
  const std::exception_ptr caught = std::current_exception();
  const void* object = nullptr;
  static_assert(sizeof caught == sizeof object);  // std::exception_ptr contains only a pointer to the thrown object
  std::memcpy(&object, static_cast<const void*>(&caught), sizeof object);
  std::lock_guard lock(s_throws.m_lock);
  for (size_t i = 1; i <= std::min(s_throws.m_count, Throws::Kept); ++i) {
    const Throws::Throw& last = s_throws.m_last[(s_throws.m_count - i) % Throws::Kept];
    if (last.m_object == object) return last.m_stack;
  }
  return CaptureFrom(__builtin_return_address(0));
}

}  // namespace Engine

#if defined(__SANITIZE_ADDRESS__)
#define ADDRESS_SANITIZER 1
#elif defined(__has_feature)
#if __has_feature(address_sanitizer)
#define ADDRESS_SANITIZER 1
#endif
#endif
#if ADDRESS_SANITIZER
extern "C" void __asan_handle_no_return();
#endif

/// Replaces the function of the C++ library that is called by every `throw`, also inside libraries.
extern "C" [[noreturn]] void ThrowAndKeepStack(void* object, void* type, void (*destroy)(void*)) __asm__("__cxa_throw");
void ThrowAndKeepStack(void* object, void* type, void (*destroy)(void*)) {
  static const auto next = reinterpret_cast<decltype(&ThrowAndKeepStack)>(dlsym(RTLD_NEXT, "__cxa_throw"));
  Engine::KeepThrow(object, __builtin_return_address(0));
#if ADDRESS_SANITIZER
  __asan_handle_no_return();  // the sanitizer's own replacement may not be reached, so do its work here
#endif
  next(object, type, destroy);
  __builtin_unreachable();
}
