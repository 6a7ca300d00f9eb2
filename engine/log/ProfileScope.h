#pragma once
#include <atomic>

namespace Engine {

/// A named sample for the profiler, from here to the end of the block: `const ProfileScope scope("Pawn.Tick");`. While
/// nothing is captured it costs one test.
class ProfileScope {
public:
  /// The name must live as long as the program: a literal.
  explicit ProfileScope(const char* name) : m_name(name), m_sink(s_sink.load(std::memory_order_relaxed)) {
    if (m_sink) [[unlikely]]
      m_sink(m_name, true);
  }
  ProfileScope(const ProfileScope&) = delete;
  ~ProfileScope() {
    if (m_sink) [[unlikely]]
      m_sink(m_name, false);
  }

  using Sink = void (*)(const char* name, bool begins);
  /// Set by whoever captures. It is called on the scope's thread, and also for the ends of scopes that outlast it.
  static inline std::atomic<Sink> s_sink = nullptr;

private:
  const char* m_name;
  Sink m_sink;
};

}  // namespace Engine
